// Marks what is meant: it has several places, and the game says at which one it stands.
//     <SetObjectivePosition places="-240 80, 0 80, 240 80"/>
#pragma once

#include <vector>

#include "stage/Component.h"

namespace abacoro {
using namespace stage;

class SetObjectivePosition : public Component {
public:
    void OnSetPosition(int Id); // counted from 1

    std::vector<Vec2> PositionOfObjects; // from the middle of the parent

    void read(const Attributes& attributes) override;
};

} // namespace abacoro
