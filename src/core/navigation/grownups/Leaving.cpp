/*
 * Opens a link at once or after the grown-ups' gate. For the gate, leaveBy leaves the link in
 * GameUIController, and OpenShop, registered for both shop targets, reads it back from there.
 * LeadsTo ties this to a button.
 */
#include "core/navigation/grownups/Leaving.h"

#include <algorithm>

#include "core/navigation/GameUIController.h"
#include "core/navigation/StackManager.h"
#include "core/navigation/grownups/GrownUpPanel.h"
#include "core/navigation/grownups/GrownUpTaps.h"
#include "data/Addresses.h"
#include "data/ShopController.h"
#include "stage/scene/Template.h"

namespace abacoro {
namespace {

constexpr float Blocks = 0.9f;

void OpenShop() {
    closeGate();
    const std::string& link = GameUIController::Instance().ShopUrlToRedirect;
    if (!link.empty()) ShopController::OpenExternalURL(link);
}

const Registered<GateTarget> shop{{Target::ShopStore, OpenShop}}, books{{Target::ShopStoreBook, OpenShop}};
const ComponentType<LeadsTo> type{"LeadsTo"};

} // namespace

void leaveBy(const std::string& link) {
    if (link.empty()) return;
    if (GrownUpPanel::currentActiveScreen) return ShopController::OpenExternalURL(link);
    // Must be set before the gate is asked, for OpenShop takes no argument and finds the link only
    // here.
    GameUIController::Instance().ShopUrlToRedirect = link;
    askGrownUp(Target::ShopStore);
}

void LeadsTo::read(const Attributes& attributes) { address_ = attributes.text("address"); }

std::string LeadsTo::link() const { return address(address_); }

bool LeadsTo::isWorthShowing(const Node& page) {
    const std::vector<LeadsTo*> all = page.allInChildren<LeadsTo>();
    return all.empty() || std::ranges::any_of(all, [](const LeadsTo* one) { return !one->link().empty(); });
}

void LeadsTo::created() {
    button_->clicked.subscribe(*this, [this] {
        if (!StackManager::isOnTop(node())) return;
        // Looked up at each press, so a screen may set it after creation. It replaces the click
        // and the delay as well.
        if (instead) return instead();
        actsAfterTap(node(), Blocks, [this] { leaveBy(link()); });
    });
    if (link().empty()) node().setActive(false);
}

} // namespace abacoro
