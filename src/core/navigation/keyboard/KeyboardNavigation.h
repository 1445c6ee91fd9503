// Playing without touches: one focused button at a time carries a glowing frame. Arrow keys and Tab move it, Enter and
// Space press, Escape lets go. Whether the app is driven this way is a fact of the device ("keyboard") and holds for
// the whole run; without it everything here keeps still.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Singleton.h"
#include "stage/widgets/Controls.h"

namespace abacoro {

// Owns the frame, which rests hidden on the canvas or travels as a child of the focused button.
class KeyboardNavigationController : public Singleton<KeyboardNavigationController> {
public:
    static inline bool isKeyBoardNavigation = false;
    static bool isChromeBook();

    void SetHighlightImageForSelectedUI(Node& target);
    void ResetHighlightImageProperties();
    // Whether arrow keys move the focus by themselves: while a game runs, not where a screen has its own list.
    static void updateSendNavigationEventsFlag(bool isOn) { world().input.navigationOn = isOn; }

protected:
    void created() override;
    void activated() override;

private:
    void CheckInternetConnection();

    Child<Node> HighlightImage{this, "HighlightImage"};
    Child<Node> wifiObject{this, "wifiObject"};
    bool storelastStatus = true;
};

// An entry of a focus list.
struct Explicit_Selectable {
    Ref<Node> selectableObject; // what gets the focus
    Ref<Node> HighLightParent;  // what the frame is fitted to
    bool IsDropDownChild = false;
};

// The focus list of a screen; it sits on the screen's own node. Only what stands in the list gets the focus.
//     <ExplicitKeyboardNavigation elements="WindowContent/btn_No; WindowContent/btn_Yes"/>
// The first one that is shown gets the first focus. Screens that build their buttons in code fill the lists themselves.
class ExplicitKeyboardNavigation : public Component {
public:
    std::vector<Explicit_Selectable> lstOfExplicitSelectables;
    std::vector<Explicit_Selectable> lstOfDefaultSelectables; // for the first focus
    bool IsListLoaded = false;
    Ref<Node> LastSelected; // the first focus returns to it

    void SelectFirstSelectable();
    void SelectFirstSelectableAfterDelay(float delay);
    void DeselectSelectable();

    // What the template lists; a line in the log for each that is not there.
    std::vector<Node*> elements() const;

    void read(const Attributes& attributes) override;

protected:
    void started() override;
    void frame() override;
    void deactivated() override;
    virtual bool mayMove() const { return true; }

private:
    void move(std::string_view key);
    bool focus(const std::vector<Explicit_Selectable>& list, Node* target);

    std::string elements_;
};

// On the Next button of a game: gives it the focus when the game is solved.
class nextbuttonHiglight : public Component {
public:
    void SelectthisObject();
    void onSubmit() override;

protected:
    void created() override;
    void frame() override;
};

} // namespace abacoro
