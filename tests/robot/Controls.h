// What a finger could touch at this moment, found without knowing any screen.
#pragma once

#include <vector>

#include "stage/scene/Node.h"

namespace robot {

struct Control {
    stage::Node* node; // that takes the touch
    stage::Vec2 at;    // a point of the canvas where nothing else lies over it
    bool answers;      // to pointer events; else it only stops touches, or its game asks what is under the finger
    bool isDragged;
};

// The topmost first.
std::vector<Control> controlsInReach();
// The middles of everything on the screen that takes what is dropped on it, or notices what is moved over it.
std::vector<stage::Vec2> dropPlaces();

} // namespace robot
