#pragma once

#include <string_view>

#include "garden/CharacterName.h"

namespace abacoro::garden {

// All that differs between the two.
struct Traits {
    CharacterName name;
    std::string_view figure, prefix;
    std::string_view brave;                                 // the clip
    std::string_view ownName, hello, jump, pickUp, giggles; // sounds
    float walkSpeed[2][2];                                  // world units a second: [happy][towards smaller x]
    bool firstWalkIsHappy, waitsForFirstDrag;
    float belowLayer1; // where it settles on that band
};

// clang-format off
inline constexpr Traits Cast[] = {
    {CharacterName::Tovik, "Tovik", "Tk_", "Tk_Brave",
     "Hi_i_am_Tovik", "Hello4", "Tovik_Jump", "Tovik_Pick_up", "TovikpickUpSounds",
     {{1, 1.2f}, {2, 2.2f}}, false, true, 15},
    {CharacterName::Mirel, "Mirel", "Mx_", "Brave",
     "Mx_Hi_i_am_Mirel", "Mx_Hello4", "Mx_Jump", "Mx_Pick_up", "Mx_pickUpSounds",
     {{1, 1}, {2, 2}}, true, false, 0},
};
// clang-format on

} // namespace abacoro::garden
