// All that a script can ask of the camera, of figures and of things.
#pragma once

#include "Script.h"
#include "stage/scene/Node.h"

namespace abacoro::studio {

// Throws std::runtime_error, which names the cue's file and line.
void follow(const Cue& cue, Node& set);

} // namespace abacoro::studio
