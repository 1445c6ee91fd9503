// The focus list of the home screen: all its buttons, and the entries of the list of children while that is open.
#pragma once

#include <vector>

#include "core/navigation/KeyboardNavigation.h"

namespace abacoro::hub {

class MainScreenNavigation : public ExplicitKeyboardNavigation {
public:
    static inline Ref<MainScreenNavigation> Instance; // the first one

    // Screens give the focus back to the hub with it.
    void MainMenuSelectFirstSelectable() { SelectFirstSelectable(); }
    void focusWhenSettled();
    void AddDropDownChildIntoSelectable(const std::vector<Node*>& items);
    void ClearDropDownChild();

protected:
    void created() override;
    void activated() override;
    void started() override;

private:
    void onScreenChanged(bool, const std::string& top);
};

} // namespace abacoro::hub
