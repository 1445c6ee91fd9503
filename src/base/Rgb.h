// A colour as drawing programs tell it, each part from 0 to 255.
#pragma once

#include "base/Stage.h"
#include "stage/base/Geometry.h"

namespace abacoro {

constexpr Color rgb(float red, float green, float blue) { return {red / 255, green / 255, blue / 255}; }

} // namespace abacoro
