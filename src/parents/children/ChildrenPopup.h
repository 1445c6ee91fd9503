// A popup about children. It closes at once, and the keyboard's frame comes back when a popup above has closed.
#pragma once

#include <string>

#include "core/navigation/grownups/Popup.h"

namespace abacoro::parents {

class ChildrenPopup : public Popup {
protected:
    void created() override;
    void onCloseButton() override;

    void close();
    // Gives the part of the popup that a button of it opens.
    template <class Opened> Opened* open(const std::string& screen) {
        Node* const opened = openScreen(screen);
        return opened ? opened->get<Opened>() : nullptr;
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
