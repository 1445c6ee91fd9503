// How a hand writes digits and signs: the way of the chalk through a sum, stroke by stroke.
#pragma once

#include <string>
#include <vector>

#include "base/Stage.h"
#include "stage/base/Geometry.h"

namespace abacoro::hub {

struct ChalkStep {
    Vec2 at;
    int sign;     // which of the sum's signs it belongs to, or is on the way to
    bool touches; // false between two strokes
};

// Whether there are strokes for this digit or sign, such as "5", "٥" or "+". A language may write it in a way of its
// own: "۴UR".
bool canChalk(const std::string& sign);
// Steps of equal length through these signs, which stand in a line around the origin, from left to right. For a slate
// that is seen `mirrored`, each sign is turned round, so that it reads rightly there.
std::vector<ChalkStep> chalkWay(const std::vector<std::string>& signs, bool mirrored);

} // namespace abacoro::hub
