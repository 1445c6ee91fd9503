/*
 * Turns a pose and the things in its hands into their mirror image in place, by negating what
 * points sideways and swapping the two sides.
 */
#include "stage/figure/FigurePose.h"

#include <utility>

namespace stage {

void mirror(FigurePose& p, FigureHands& hands) {
    // Feet need both steps: x of -30 and 50 becomes 30 and -50 here, then -50 and 30 after the
    // swap.
    for (float* number : {&p.x, &p.turn, &p.hipX, &p.lean, &p.bow, &p.facing, &p.headX, &p.tilt, &p.lookX, &p.gazeX,
                          &p.ears, &p.hair, &p.feet[0].x, &p.feet[1].x})
        *number = -*number;
    // Arms are only swapped: toGround, for one, counts its x outwards on either side.
    std::swap(p.arms[0], p.arms[1]);
    std::swap(p.feet[0], p.feet[1]);
    std::swap(p.eyes[0], p.eyes[1]);
    std::swap(hands.shapes[0], hands.shapes[1]);
    std::swap(hands.grips[0], hands.grips[1]);
    for (FigureProp& thing : hands.held()) {
        using enum FigureProp::Place;
        // A thing held in neither hand keeps its place and is only flipped.
        thing.place = thing.place == LeftHand ? RightHand : thing.place == RightHand ? LeftHand : thing.place;
        for (float* number : {&thing.x, &thing.turn, &thing.narrow}) *number = -*number;
    }
}

} // namespace stage
