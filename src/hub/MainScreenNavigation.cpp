#include "hub/MainScreenNavigation.h"

#include "hub/LionFigureMainScreenController.h"
#include "stage/scene/Template.h"

namespace abacoro::hub {
namespace {
const ComponentType<MainScreenNavigation> type{"MainScreenNavigation"};
}

void MainScreenNavigation::created() {
    if (!Instance) Instance = this;
}

void MainScreenNavigation::started() {
    for (Button* button : node().allInChildren<Button>()) {
        if (button->node().get<LionFigureMainScreenController>()) continue; // a toy, not a way to go
        lstOfExplicitSelectables.push_back({button->node(), button->node()});
    }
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
