#include "core/display/SetObjectivePosition.h"

#include <sstream>

#include "stage/scene/Template.h"

namespace abacoro {
namespace {
const ComponentType<SetObjectivePosition> type{"SetObjectivePosition"};
} // namespace

void SetObjectivePosition::read(const Attributes& attributes) {
    PositionOfObjects.clear();
    std::istringstream places(attributes.text("places"));
    for (Vec2 place; places >> place.x >> place.y; places.ignore(1, ',')) PositionOfObjects.push_back(place);
    if (PositionOfObjects.empty()) attributes.complain("it has no places");
}

void SetObjectivePosition::OnSetPosition(int Id) {
    if (Id >= 1 && Id <= int(PositionOfObjects.size())) node().setLocal(PositionOfObjects[std::size_t(Id - 1)]);
}

} // namespace abacoro
