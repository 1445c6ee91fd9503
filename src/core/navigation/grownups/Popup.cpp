/*
 * Closes a popup through a delayed call named "close", which also serves as the lock: while it is
 * pending, takesPress refuses further presses.
 */
#include "core/navigation/grownups/Popup.h"

#include "core/navigation/grownups/GrownUpTaps.h"
#include "stage/scene/Template.h"

namespace abacoro {
namespace {
const ComponentType<Popup> type{"Popup"};
} // namespace

void Popup::created() {
    if (closeButton_) closeButton_->clicked.subscribe(*this, [this] { onCloseButton(); });
}

void Popup::onCloseButton() {
    if (takesPress(PressBlocks)) closeAfter(PressClosesAfter);
}

bool Popup::takesPress(float blocks) { return !isCallPending("close") && takesTap(node(), blocks, usualClick); }

void Popup::closeAfter(float delay, std::function<void()> then) {
    call("close", delay, [this, then = std::move(then)] {
        // `then` runs only if this popup was on top and has just been closed; if another screen
        // covers it, both are dropped.
        if (closeIfOnTop(node()) && then) then();
    });
}

} // namespace abacoro
