// Voices, effects and music of a script, mixed.
#pragma once

#include <vector>

#include "Script.h"

namespace abacoro::studio {

inline constexpr int SampleRate = 44100;

struct Sample {
    float left = 0, right = 0;
};

// As long as the film. Throws std::runtime_error if a clip cannot be read.
std::vector<Sample> soundtrackOf(const Script& script);

} // namespace abacoro::studio
