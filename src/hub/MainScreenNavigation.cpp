#include "hub/MainScreenNavigation.h"

#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"

namespace abacoro::hub {
namespace {
const ComponentType<MainScreenNavigation> type{"MainScreenNavigation"};

constexpr float SettledAfter = 0.6f; // the first buttons have popped in
} // namespace

void MainScreenNavigation::created() {
    if (!Instance) Instance = this;
}

void MainScreenNavigation::activated() {
    StackManager::OnScreenStatusUpdatedEvent.subscribe(*this, &MainScreenNavigation::onScreenChanged);
}

// Beneath another screen the hub has no focus, or Enter would press its button there.
void MainScreenNavigation::onScreenChanged(bool, const std::string& top) {
    if (top == node().name()) return focusWhenSettled();
    cancelCalls("SelectFirstSelectable");
    Node* focus = world().input.focus();
    if (!focus || !focus->isInside(node()) || top == "Dropdown List") return;
    LastSelected = focus;
    DeselectSelectable();
}

void MainScreenNavigation::focusWhenSettled() { SelectFirstSelectableAfterDelay(SettledAfter); }

void MainScreenNavigation::started() {
    for (Button* button : node().allInChildren<Button>())
        lstOfExplicitSelectables.push_back({button->node(), button->node()});
    lstOfDefaultSelectables = lstOfExplicitSelectables;
    IsListLoaded = true;
    ExplicitKeyboardNavigation::started();
}

void MainScreenNavigation::AddDropDownChildIntoSelectable(const std::vector<Node*>& items) {
    for (Node* item : items) lstOfExplicitSelectables.push_back({item, item, true});
}

void MainScreenNavigation::ClearDropDownChild() {
    std::erase_if(lstOfExplicitSelectables, [](const Explicit_Selectable& one) { return one.IsDropDownChild; });
}

} // namespace abacoro::hub
