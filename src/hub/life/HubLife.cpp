#include "hub/life/HubLife.h"

#include "stage/scene/Template.h"

namespace abacoro::hub {
namespace {
const ComponentType<HubLife> type{"HubLife"};
}

void HubLife::comeIn() {
    LionFigure->node().setActive(true);
    LionFigure->walkIn();
}

void HubLife::leave() { LionFigure->walkOut(); }

void HubLife::hide() { LionFigure->node().setActive(false); }

void HubLife::characterBehindTree(Node& characterObject, std::string_view AnimationPlaceName) {
    while (!AnimationPlaceName.empty() && AnimationPlaceName.front() == ' ') AnimationPlaceName.remove_prefix(1);
    while (!AnimationPlaceName.empty() && AnimationPlaceName.back() == ' ') AnimationPlaceName.remove_suffix(1);
    for (const std::string_view place : {"Main_Left", "Bottom_Left", "Bottom_Right"})
        if (place == AnimationPlaceName) characterObject.setParent(node().need(place));
}

} // namespace abacoro::hub
