// Where the mushroom or the flower comes to stand when it is let go.
#pragma once

#include <optional>
#include <string>

#include "base/Stage.h"
#include "stage/base/Geometry.h"

namespace abacoro::garden {

// The station that lies straight below the prop, if that comes before the next band.
struct Obstacle {
    std::string name;
    Vec2 distance; // of the prop from its middle
};

// It slides down to a band, and from there sometimes a little further.
struct Landing {
    float band, rest;
    int order;
    friend bool operator==(const Landing&, const Landing&) = default;
};

// Points count from the garden's left end and from the middle of the screen's height.
Landing landingOf(Vec2 at, const std::optional<Obstacle>& below);
// On the path, before everything.
Landing landingInFront();
float bandBelow(float y);

} // namespace abacoro::garden
