// The focus list of the home screen: all its buttons, and the entries of the list of children while that is open.
#pragma once

#include "core/navigation/keyboard/KeyboardNavigation.h"
#include "stage/widgets/Layout.h"

namespace abacoro::hub {

class MainScreenNavigation : public ExplicitKeyboardNavigation {
public:
    static inline Ref<MainScreenNavigation> Instance; // the first one

    void focusWhenSettled();
    // The open list keeps the focus among its entries; closed, it hands it back to its button.
    void AddDropDownChildIntoSelectable(ScrollView& list);
    void ClearDropDownChild(Node& dropDown);

protected:
    void created() override;
    void activated() override;
    void started() override;
    bool mayMove() const override;

private:
    void onScreenChanged(bool, const std::string& top);
};

} // namespace abacoro::hub
