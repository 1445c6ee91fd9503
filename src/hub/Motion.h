// How things come onto the home screen: nothing just appears.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Node.h"

namespace abacoro::hub {

// Grows from nothing, a little too large, and settles. `wait` seconds from now.
void popIn(Node& node, float wait = 0);
// Shrinks away, before it is hidden; popIn brings it back.
void popOut(Node& node, float wait);
// Comes down from above the screen to where it is, and swings.
void dropIn(Node& node);
// Goes back up, and is hidden from then on.
void pullUp(Node& node, float wait);

} // namespace abacoro::hub
