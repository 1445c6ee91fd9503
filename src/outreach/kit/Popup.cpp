/*
 * Closes a popup a moment after an accepted press. A press counts only with input open, the popup
 * on top and no close pending, so a second press cannot close it twice.
 */
#include "outreach/kit/Popup.h"

#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"

namespace abacoro::outreach {
namespace {
const ComponentType<Popup> type{"Popup"};
} // namespace

void Popup::created() {
    if (closeButton_) closeButton_->clicked.subscribe(*this, [this] { onCloseButton(); });
}

void Popup::onCloseButton() {
    if (takesPress(PressBlocks)) closeAfter(PressClosesAfter);
}

bool Popup::takesPress(float blocks) {
    if (!InputController::canInput() || !StackManager::isOnTop(node()) || isCallPending("close")) return false;
    InputController::DisableInputForDelay(blocks);
    AudioManager::Instance().PlayButtonClickSound();
    return true;
}

void Popup::closeAfter(float delay, std::function<void()> then) {
    call("close", delay, [this, then = std::move(then)] {
        // Another screen may have come on top during the delay, and the back step would then take
        // that one away.
        if (!StackManager::isOnTop(node())) return;
        StackManager::Instance().OnBackButtonPressed(true);
        if (then) then();
    });
}

} // namespace abacoro::outreach
