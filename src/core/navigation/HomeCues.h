// What the start of the app, the language screens and the settings ask of the home screen. Neither knows the other.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Event.h"

namespace abacoro {

struct HomeCues {
    // No first-launch screen is coming in this launch: the friends may introduce themselves.
    static inline Event<> OnCharacterIntroDue;
    // A language screen has gone: if the language has digits of its own, now is the time to point them out.
    static inline Event<> OnNumberHelpDue;
    // A grown-up has chosen which games the child sees.
    static inline Event<> OnGamesChosen;
    // A grown-up has hidden or shown a side button: ConstantData::isMoreApps, isOurStory or isTovikRoom has changed.
    static inline Event<> OnSideButtonsChosen;
};

} // namespace abacoro
