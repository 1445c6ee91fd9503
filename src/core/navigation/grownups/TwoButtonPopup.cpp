/*
 * Closes the popup at either button, and after yes leaves by the link. Both handlers go through
 * takesPress and closeAfter, so once a close is pending neither button counts.
 */
#include "core/navigation/grownups/TwoButtonPopup.h"

#include "core/navigation/grownups/Leaving.h"
#include "data/Addresses.h"
#include "stage/scene/Template.h"

namespace abacoro {
namespace {
const ComponentType<TwoButtonPopup> type{"TwoButtonPopup"};
} // namespace

void TwoButtonPopup::read(const Attributes& attributes) { address_ = attributes.text("address"); }

void TwoButtonPopup::created() {
    Popup::created();
    yes_->clicked.subscribe(*this, [this] { onYes(); });
    no_->clicked.subscribe(*this, [this] { onNo(); });
}

void TwoButtonPopup::onYes() {
    // Looked up now and captured by value, as address_ is gone with the popup when leaveBy runs.
    // An empty link makes leaveBy do nothing.
    const std::string link = address_.empty() ? "" : address(address_);
    if (takesPress(PressBlocks)) closeAfter(PressClosesAfter, [link] { leaveBy(link); });
}

void TwoButtonPopup::onNo() {
    if (takesPress(PressBlocks)) closeAfter(PressClosesAfter);
}

} // namespace abacoro
