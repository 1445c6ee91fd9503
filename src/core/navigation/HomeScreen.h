// What other screens ask of the home screen, without knowing it: `HomeScreen::adjustmainmenualpha.raise(0, false)`.
//
// Nobody needs to tell it that a setting, a child, a name, a badge or the digits have changed: it looks at all of them
// whenever another screen opens or closes.
#pragma once

#include <string_view>

#include "base/Stage.h"
#include "stage/scene/Event.h"

namespace abacoro {

struct HomeScreen {
    // Fades its buttons and figures to this opacity, and says whether they answer. The meadow stays.
    static inline Event<float, bool> adjustmainmenualpha;
    // The helps and notices of a launch are over: the friends may introduce themselves.
    static inline Event<> EnableChracterIntroFlow;
    // Offers the choice of digits, if the language has its own and they have never been offered.
    static inline Event<> CallNumberHelp;

    // One of its buttons, for a spotlight: "btn-showcase", "Worksheet-Button", "btn_SelectLanguage", "Number_change",
    // "btn-settings". Null if it is not shown.
    static Node* button(std::string_view name);
};

} // namespace abacoro
