// How the plank moves, as lists of tilts. Positive degrees lower the side of the two given numbers.
#pragma once

#include <vector>

#include "stage/scene/Tween.h"

namespace abacoro::puzzles::balance {

struct Tilt {
    float degrees, seconds;
    stage::Ease ease;
};
using Swing = std::vector<Tilt>;

// While a weight is missing, the other side is the heavier one.
Swing swingToWaiting();
// It levels out and trembles so many times. Unless it stays level, it then tips for the next question.
Swing swingForRight(int times, bool staysLevel);
// The heavier side goes down: that of the weight, further for a large one, or the other one where the weight is too
// light. The plank bobs so many times, and tips back.
Swing swingForWrong(int times, int picked, int answer);

} // namespace abacoro::puzzles::balance
