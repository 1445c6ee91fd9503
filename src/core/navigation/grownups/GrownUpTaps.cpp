/*
 * Turns a press into an action only while the input gate is open and the button's screen is on
 * top. onTap subscribes a button and asks takesTap, while code with a press handler of its own
 * calls takesTap, bouncesAtTap or actsAfterTap directly. The delayed ways look at the stack a
 * second time before they act.
 */
#include "core/navigation/grownups/GrownUpTaps.h"

#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpPanel.h"

namespace abacoro {

void usualClick() { AudioManager::Instance().PlayButtonClickSound(); }

void grownUpClick() { GrownUpPanel::currentActiveScreen ? GrownUpPanel::click() : usualClick(); }

void onTap(Button& button, const TapStyle& style, std::function<void()> action) {
    button.clicked.subscribe(button, [&button, style, action = std::move(action)] {
        Node& node = button.node();
        // The pending call is tested first, so a second tap during the wait neither clicks nor
        // closes the gate anew.
        if (button.isCallPending("act") || !takesTap(node, style.blocks, style.click)) return;
        if (style.bounces) GameUIController::Instance().Object_Scale_Animation(&node);
        if (style.after == 0) return action();
        button.call("act", style.after, [&node, action] {
            if (StackManager::isOnTop(node)) action();
        });
    });
}

void closeAtTap(Button& button, const TapStyle& style) {
    onTap(button, style, [&button] { closeIfOnTop(button.node()); });
}

bool takesTap(const Node& place, float blocks, Click click) {
    if (!InputController::canInput() || !StackManager::isOnTop(place)) return false;
    if (blocks > 0) InputController::DisableInputForDelay(blocks);
    click();
    return true;
}

bool bouncesAtTap(Node& button, float blocks, Click click) {
    if (!takesTap(button, blocks, click)) return false;
    GameUIController::Instance().Object_Scale_Animation(&button);
    return true;
}

bool actsAfterTap(Node& button, float blocks, std::function<void()> action, float delay, Click click) {
    // The button is held by a Ref, not a plain reference, as it may be gone when this runs.
    const auto act = [pressed = Ref<Node>(&button), action = std::move(action)] {
        if (pressed && pressed->isShown() && StackManager::isOnTop(*pressed)) action();
    };
    // The click follows only once press has accepted, so a refused press stays silent.
    if (!StackManager::isOnTop(button) || !GameUIController::Instance().press(button, blocks, act, delay)) return false;
    click();
    return true;
}

bool closeIfOnTop(const Node& place) {
    if (!StackManager::isOnTop(place)) return false;
    // The back press closes whatever is on top, so without the test above it could close another
    // screen.
    StackManager::Instance().OnBackButtonPressed(true);
    return true;
}

} // namespace abacoro
