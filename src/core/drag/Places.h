// Where things to count lie, so that a child sees at a glance how many there are and can tap each one. Up to ten lie
// in patterns like the dots on a domino, more in lines. None lies quite straight, as if put there by hand.
#pragma once

#include <vector>

#include "base/Stage.h"
#include "stage/base/Geometry.h"

namespace abacoro {

struct Places {
    struct Place {
        Vec2 at; // from the middle of the area
        float turn = 0;
    };
    float size = 0;            // of one thing
    std::vector<Place> places; // row by row, from the left
};

// The things are as large as fits, but no larger than `largest`. Two to ten have five layouts; the first
// one adapts itself to the shape of the area.
Places placeThings(int count, Vec2 area, float largest, int layout);

// How much of the area's width the first of two groups gets (0 to 1), so that all things can be large.
float shareOfFirst(int first, int second, Vec2 area, float largest);

} // namespace abacoro
