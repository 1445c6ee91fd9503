// What the popups about children have in common: their buttons act only while the popup is on top, so nothing happens
// twice, and the keyboard's frame comes back when a popup above has closed.
#pragma once

#include <string>

#include "base/Stage.h"
#include "stage/widgets/Controls.h"

namespace abacoro::parents {

class ChildrenPopup : public Component {
protected:
    void created() override;

    bool isOnTop() const;
    // Whether a press counts now; if so it clicks, and closes the input gate for so long.
    bool takesPress(float blockSeconds = 0);
    void close();
    // Gives the part of the popup that a button of it opens.
    template <class Popup> Popup* open(const std::string& screen) {
        Node* const opened = openScreen(screen);
        return opened ? opened->get<Popup>() : nullptr;
    }

private:
    static Node* openScreen(const std::string& screen);
};

// Asks before something is deleted. Its template is made of Templates/Children/Question.
class DeleteQuestion : public ChildrenPopup {
public:
    std::function<void()> onYes;

protected:
    void created() override;
};

} // namespace abacoro::parents
