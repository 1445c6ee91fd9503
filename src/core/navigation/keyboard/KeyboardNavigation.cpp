/*
 * Moves a focus and its frame between buttons on a device driven by keyboard. The controller lends
 * its one frame to the focused node as a child, so the frame must come home before that node goes;
 * several hooks here call ResetHighlightImageProperties for that. ExplicitKeyboardNavigation reads
 * the keys for its screen and focuses only nodes in its lists, while nextbuttonHiglight focuses
 * its own node. They read the static isKeyBoardNavigation, which the controller sets in created,
 * so the controller has to exist before they start.
 */
#include "core/navigation/keyboard/KeyboardNavigation.h"

#include <algorithm>
#include <array>

#include "base/App.h"
#include "base/InputController.h"
#include "core/navigation/StackManager.h"
#include "stage/base/Log.h"
#include "stage/device/Device.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Picture.h"

namespace abacoro {
namespace {

const Registered<ScenePart> part{placedScreen(ScenePlace::Navigation, "Templates/UI/KeyboardNavigation")};

constexpr std::string_view defaultCursor = "Texture/UI/cursor"; // large enough for a child to find
constexpr float FrameReach = 1.05f;                             // of the size of what it surrounds
constexpr float WidestReach = 16; // so that it fits into a list with the row that it surrounds
constexpr float FirstFocusAfter = 0.6f;
constexpr float FirstNetworkCheck = 4, NetworkCheck = 15, SignStays = 3;

// The frame's colour tells a game from a screen for grown-ups.
constexpr Color Sunny{1, 0.62f, 0.12f, 1}, Sky{0.16f, 0.6f, 0.95f, 1}, Grass{0.3f, 0.72f, 0.25f, 1};
struct ScreenColor {
    std::string_view screen;
    Color color;
};
constexpr std::array<ScreenColor, 11> Colors{{{"TovikFriendsmainscreen", Grass},
                                              {"Setting_ScreenNew", Grass},
                                              {"RateForGame", Grass},
                                              {"SelectLanguagePopup", Grass},
                                              {"OurStoryScreen", Grass},
                                              {"Dropdown List", Sky},
                                              {"WorksheetHelpPopup", Sky},
                                              {"workSheetPopup", Sky},
                                              {"WayToSupportShare", Sky},
                                              {"YoutubeWatchVideoScreen", Sky},
                                              {"OnBoardingHelpPopup", Sky}}};

// On the frame: takes the colour of the screen on top, and goes home before the button it sits on is hidden or gone.
class HighlightColorChange : public Component {
protected:
    void started() override {
        StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, &HighlightColorChange::change);
    }
    void deactivated() override { KeyboardNavigationController::Instance().ResetHighlightImageProperties(); }

private:
    void change(bool, const std::string& screenName) {
        // A screen that is not in the table gets Sunny. The name must match exactly.
        const auto found = std::ranges::find(Colors, screenName, &ScreenColor::screen);
        const Color color = found == Colors.end() ? Sunny : found->color;
        node().need<Picture>().tint = color;
        node().need<Picture>("glow").tint = color;
    }
};

const ComponentType<KeyboardNavigationController> controllerType{"KeyboardNavigationController"};
const ComponentType<HighlightColorChange> colorType{"HighlightColorChange"};
const ComponentType<ExplicitKeyboardNavigation> listType{"ExplicitKeyboardNavigation"};
const ComponentType<nextbuttonHiglight> nextType{"nextbuttonHiglight"};

} // namespace

// ---- the frame

bool KeyboardNavigationController::isChromeBook() { return Device::isOn("keyboard"); }

void KeyboardNavigationController::created() {
    Singleton::created();
    isKeyBoardNavigation = world().input.keyboardMode = isChromeBook();
    updateSendNavigationEventsFlag(isKeyBoardNavigation);
    world().input.cursor = defaultCursor;
}

void KeyboardNavigationController::activated() {
    // Brings the frame home before a back press can close the screen that holds it.
    StackManager::OnBeforeBack.subscribe(*this, &KeyboardNavigationController::ResetHighlightImageProperties);
    if (isKeyBoardNavigation)
        callEvery("CheckInternetConnection", FirstNetworkCheck, NetworkCheck, [this] { CheckInternetConnection(); });
}

void KeyboardNavigationController::SetHighlightImageForSelectedUI(Node& target) {
    // The frame keeps its local values when it changes parent, so place, size, scale and turn are
    // all set afresh below.
    HighlightImage->setParent(target, Node::Keep::LocalPlace);
    HighlightImage->setAnchored({0, 0});
    const Vec2 size = target.rect().size();
    // The width grows by 5 percent but by 16 at most: 200 becomes 210, while 776 becomes 792 and
    // not 814.8. The height has no such limit.
    HighlightImage->setSize({std::min(size.x * FrameReach, size.x + WidestReach), size.y * FrameReach});
    HighlightImage->setScale(1);
    HighlightImage->setTurn(0);
    HighlightImage->toFront();
    HighlightImage->setActive(true);
}

void KeyboardNavigationController::ResetHighlightImageProperties() {
    // Also ends a circle: hiding the frame can reach HighlightColorChange::deactivated, which
    // calls back here. By then the frame is already home, which is why it is moved before it is
    // hidden.
    if (!HighlightImage || HighlightImage->parent() == &node()) return;
    HighlightImage->setParent(node(), Node::Keep::LocalPlace);
    HighlightImage->setActive(false);
}

// Tells a grown-up that the network has gone, and for a moment that it is back.
void KeyboardNavigationController::CheckInternetConnection() {
    const bool online = Device::isOn("network");
    // Acts only on a change. As the stored status begins as true, a start with a network shows no
    // sign, and one without shows it at the first check.
    if (online == storelastStatus) return;
    storelastStatus = online;
    wifiObject->need("offline").setActive(!online);
    if (online) {
        StackManager& screens = StackManager::Instance();
        // Closed only if it is on top, since the back press below closes whatever is there.
        if (screens.GetPeekScreenName() == "NoInternetConnectionErrorPopup") {
            InputController::DisableInputForDelay(0.5f);
            screens.OnBackButtonPressed(true);
        }
        call("DisableWifiButton", SignStays, [this] { wifiObject->setActive(false); });
    } else {
        // If the network drops again within the 3 seconds, the pending call would otherwise hide
        // the offline sign.
        cancelCalls("DisableWifiButton");
        wifiObject->setActive(true);
    }
}

// ---- focus lists

void ExplicitKeyboardNavigation::read(const Attributes& attributes) { elements_ = attributes.text("elements"); }

// Splits at a semicolon followed by a space, so "a;b" would count as one path. With "a; b" the
// first round takes "a" and removes three characters; the second takes "b", and the min keeps the
// removal within the one character left.
std::vector<Node*> ExplicitKeyboardNavigation::elements() const {
    std::vector<Node*> found;
    for (std::string_view rest = elements_; !rest.empty();) {
        const std::string_view path = rest.substr(0, rest.find("; "));
        if (Node* element = node().find(path))
            found.push_back(element);
        else
            logOnce(node().origin + ": the keyboard's list names \"" + std::string(path) + "\", which is not there");
        rest.remove_prefix(std::min(path.size() + 2, rest.size()));
    }
    return found;
}

void ExplicitKeyboardNavigation::started() {
    for (Node* element : elements()) {
        lstOfExplicitSelectables.push_back({element, element});
        lstOfDefaultSelectables.push_back({element, element});
        // Set only when an element was found. A screen that fills its lists in code sets this
        // itself, or frame ignores the keys.
        IsListLoaded = true;
    }
    if (!KeyboardNavigationController::isKeyBoardNavigation) return;
    // This list moves the focus itself, so the arrows' own navigation is switched off.
    KeyboardNavigationController::updateSendNavigationEventsFlag(false);
    // Drops a focus left from before, so nothing has it until the first focus comes 0.6 s later.
    DeselectSelectable();
    if (IsListLoaded) SelectFirstSelectableAfterDelay(FirstFocusAfter);
}

void ExplicitKeyboardNavigation::deactivated() {
    KeyboardNavigationController::Instance().ResetHighlightImageProperties();
}

void ExplicitKeyboardNavigation::frame() {
    if (!KeyboardNavigationController::isKeyBoardNavigation || !IsListLoaded) return;
    const std::string top = StackManager::Instance().GetPeekScreenName();
    // The screen's name must equal this node's name. An open "Dropdown List" passes too, so the
    // keys still work while it is on top.
    if (top != node().name() && top != "Dropdown List") return;
    const Input& input = world().input;
    if (input.mouseWentDown()) KeyboardNavigationController::Instance().ResetHighlightImageProperties();
    const bool tab = input.wentDown("Tab"), back = input.isDown("Shift");
    const bool sideways = !input.writingAt; // else those arrows move the caret
    // Shift with Tab must be tested before Tab alone, for the next branch takes Tab whether or not
    // Shift is held.
    if ((sideways && input.wentDown("Left")) || (tab && back))
        move("Left");
    else if ((sideways && input.wentDown("Right")) || tab)
        move("Right");
    else if (input.wentDown("Up"))
        move("Up");
    else if (input.wentDown("Down"))
        move("Down");
    if (input.wentDown("Back") && !StackManager::Instance().isBackKeyResting()) DeselectSelectable();
}

void ExplicitKeyboardNavigation::move(std::string_view key) {
    if (!mayMove()) return;
    Node* now = world().input.focus();
    // A focus that has gone or been hidden has no useful neighbour, so the move starts afresh from
    // the first selectable.
    const Focusable* focused = now && now->isShown() ? now->get<Focusable>() : nullptr;
    if (!focused) return SelectFirstSelectable();
    // A neighbour that is null or not in the list is refused by focus, and the focus stays where
    // it was.
    focus(lstOfExplicitSelectables, focused->neighbour(key, &node()));
}

bool ExplicitKeyboardNavigation::focus(const std::vector<Explicit_Selectable>& list, Node* target) {
    const auto found = std::ranges::find_if(
        list, [&](const Explicit_Selectable& one) { return target && one.selectableObject == target; });
    if (found == list.end()) return false;
    world().input.setFocus(target);
    // Compared by address, so callers must pass the member itself and not a copy. A focus from the
    // default list leaves LastSelected as it was.
    if (&list == &lstOfExplicitSelectables) LastSelected = target;
    KeyboardNavigationController::Instance().SetHighlightImageForSelectedUI(*found->HighLightParent);
    return true;
}

void ExplicitKeyboardNavigation::SelectFirstSelectable() {
    if (!KeyboardNavigationController::isKeyBoardNavigation) return;
    // Falls through to the default list if the last one is gone, hidden or no longer listed.
    if (LastSelected && LastSelected->isShown() && focus(lstOfExplicitSelectables, LastSelected.get())) return;
    for (const Explicit_Selectable& one : lstOfDefaultSelectables)
        if (one.selectableObject && one.selectableObject->isShown()) {
            focus(lstOfDefaultSelectables, one.selectableObject.get());
            return;
        }
}

void ExplicitKeyboardNavigation::SelectFirstSelectableAfterDelay(float delay) {
    // A new request replaces the waiting one, so the delay counts from the latest.
    cancelCalls("SelectFirstSelectable");
    call("SelectFirstSelectable", delay, [this] { SelectFirstSelectable(); });
}

void ExplicitKeyboardNavigation::DeselectSelectable() {
    world().input.setFocus(nullptr);
    KeyboardNavigationController::Instance().ResetHighlightImageProperties();
}

// ---- the Next button

void nextbuttonHiglight::created() {
    // Coming back to the app takes the focus again after half a second; leaving it only sends the
    // frame home.
    world().focused.subscribe(*this, [this](bool isBack) {
        if (isBack)
            call("SelectthisObject", 0.5f, [this] { SelectthisObject(); });
        else if (KeyboardNavigationController::isKeyBoardNavigation)
            KeyboardNavigationController::Instance().ResetHighlightImageProperties();
    });
}

void nextbuttonHiglight::SelectthisObject() {
    // The button waits below the screen until the game is solved.
    const bool isThere = isActive() && node().canvasRect().overlaps(world().canvas().canvasRect());
    if (!KeyboardNavigationController::isKeyBoardNavigation || !isThere) return;
    // A screen with its own list may have switched this off, and it stays off until someone
    // switches it on.
    KeyboardNavigationController::updateSendNavigationEventsFlag(true);
    world().input.setFocus(&node());
    KeyboardNavigationController::Instance().SetHighlightImageForSelectedUI(node());
}

void nextbuttonHiglight::onSubmit() { KeyboardNavigationController::Instance().ResetHighlightImageProperties(); }

void nextbuttonHiglight::frame() {
    if (!KeyboardNavigationController::isKeyBoardNavigation) return;
    const Input& input = world().input;
    // An arrow or a mouse press brings the focus back to this button, but SelectthisObject ignores
    // it while the button is outside the canvas.
    if (input.wentDown("Up") || input.wentDown("Down") || input.wentDown("Left") || input.wentDown("Right") ||
        input.mouseWentDown())
        SelectthisObject();
}

} // namespace abacoro
