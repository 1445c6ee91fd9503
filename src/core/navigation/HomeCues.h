// What the start of the app and the language screens ask of the home screen. Neither side knows the other.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Event.h"

namespace abacoro {

struct HomeCues {
    // No first-launch screen is coming in this launch: the friends may introduce themselves.
    static inline Event<> OnCharacterIntroDue;
    // A language screen has gone: if the language has digits of its own, now is the time to point them out.
    static inline Event<> OnNumberHelpDue;
};

} // namespace abacoro
