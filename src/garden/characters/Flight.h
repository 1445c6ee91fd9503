// How a character who was let go comes down. Plain values in the garden's coordinates.
#pragma once

#include "base/Stage.h"
#include "stage/base/Geometry.h"

namespace abacoro::garden {

// Of who is carried: further back is higher up, and smaller.
float scaleAtHeight(float y);

// Of a throw that covered `way` in so many seconds. Wild ones are tamed, most of all those from high up.
Vec2 throwVelocity(Vec2 way, float seconds, bool aboveAllBands);

struct Flight {
    Vec2 at, velocity;
    Rect room; // it bounces off the sides and the top, and lands on the bottom

    // True once it has landed.
    bool advance(float seconds);
};

} // namespace abacoro::garden
