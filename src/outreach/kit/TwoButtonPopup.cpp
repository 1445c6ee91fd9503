/*
 * Runs a popup in which yes and no both end in a delayed close, and yes then leaves by a link. A
 * press passes takesPress first, which refuses it while a close is pending; closeAfter then takes
 * the popup off the stack before it runs what follows. Derived classes change the answers by
 * overriding onYes and onNo.
 */
#include "outreach/kit/TwoButtonPopup.h"

#include "base/InputController.h"
#include "content/sound/AudioManager.h"
#include "core/navigation/Leaving.h"
#include "core/navigation/StackManager.h"
#include "data/Addresses.h"
#include "stage/scene/Template.h"

namespace abacoro::outreach {
namespace {
constexpr float Blocks = 0.9f, ClosesAfter = 0.2f;
const ComponentType<TwoButtonPopup> type{"TwoButtonPopup"};
} // namespace

void TwoButtonPopup::read(const Attributes& attributes) { address_ = attributes.text("address"); }

void TwoButtonPopup::created() {
    yes_->clicked.subscribe(*this, [this] { onYes(); });
    no_->clicked.subscribe(*this, [this] { onNo(); });
}

void TwoButtonPopup::onYes() {
    // Looked up now and captured by value, because the popup no longer exists when the link is
    // used.
    const std::string link = address_.empty() ? "" : address(address_);
    if (takesPress(Blocks)) closeAfter(ClosesAfter, [link] { leaveBy(link); });
}

void TwoButtonPopup::onNo() {
    if (takesPress(Blocks)) closeAfter(ClosesAfter);
}

bool TwoButtonPopup::takesPress(float blocks) {
    if (!InputController::canInput() || !StackManager::isOnTop(node()) || isCallPending("close")) return false;
    InputController::DisableInputForDelay(blocks);
    AudioManager::Instance().PlayButtonClickSound();
    return true;
}

void TwoButtonPopup::closeAfter(float delay, std::function<void()> then) {
    call("close", delay, [this, then = std::move(then)] {
        if (!StackManager::isOnTop(node())) return;
        StackManager::Instance().OnBackButtonPressed(true);
        if (then) then();
    });
}

} // namespace abacoro::outreach
