// The app is written in the stage's words: every folder above it says `Node`, not `stage::Node`.
#pragma once

namespace stage {}

namespace abacoro {
using namespace stage;
}
