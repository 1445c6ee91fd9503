// The lawn as the characters know it. Its coordinates count x from the left end and y from the middle of the screen.
#pragma once

#include <algorithm>

#include "garden/BackGroundMoving.h"

namespace abacoro::garden {

struct GroundBand {
    float y;
    int order; // of who stands on it
    float scale;
};
inline constexpr GroundBand Bands[] = {
    {Band::Layer4, 10, 0.85f}, {Band::Layer2, 16, 0.92f}, {Band::Layer1, 22, 0.96f}, {Band::BGLayer, 25, 1}};
inline constexpr int CarriedOrder = 26;

// The first that something at this height would fall on.
inline GroundBand bandUnder(float y) {
    return *std::find_if(Bands, std::end(Bands) - 1, [y](const GroundBand& band) { return y >= band.y; });
}

// Feet may stand a little below the line of their band.
inline GroundBand bandOfFeet(float y) { return bandUnder(y + 20); }

// A part of the lawn, from the left to the right.
struct Stretch {
    float from, to;
    bool holds(float x) const { return x > from && x < to; }
};

// Behind the painting board nobody could be seen or reached: there they keep to the front band.
inline constexpr Stretch Board{5000, 5600};

inline constexpr float HouseEnds = 320;

// As far back as one can stand there. Higher up at the house there is only its wall.
inline float furthestBack(float x) {
    if (Board.holds(x)) return Band::BGLayer;
    return x < HouseEnds ? Band::Layer2 : Band::Layer4;
}

inline Node& gardenContent() { return BackGroundMoving::Instance().content(); }
inline Rect gardenView() { return BackGroundMoving::Instance().viewport().canvasRect(); }

inline Vec2 inGarden(Vec2 onCanvas) {
    const Rect lawn = gardenContent().canvasRect();
    return onCanvas - Vec2{lawn.x, lawn.middle().y};
}

} // namespace abacoro::garden
