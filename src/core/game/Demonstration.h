// Shows and rewards can also run on the stage of Tovik's older room. There is no game around them then: no Tovik
// beside a board, and nobody who waits to go on.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Event.h"

namespace abacoro {

struct Demonstration {
    static inline bool isFromDemoScreen = false; // from the first one until the room closes
    static inline Event<> OnOver;                // instead of handing back to a game
};

} // namespace abacoro
