// Marks what is meant: it has several places, and the game says at which one it stands.
//     <SetObjectivePosition places="-240 80, 0 80, 240 80"/>
#pragma once

#include <vector>

#include "base/Stage.h"
#include "stage/scene/Component.h"

namespace abacoro {

class SetObjectivePosition : public Component {
public:
    void OnSetPosition(int Id); // counted from 1

    std::vector<Vec2> PositionOfObjects; // from the middle of the parent

    void read(const Attributes& attributes) override;
};

} // namespace abacoro
