// The clips of Tovik's dances, which he has in both of his rooms.
#pragma once

namespace abacoro::house {

inline constexpr const char* OwnDances[] = {"Intro/Dance/Tk_Dance_HipMove", "Intro/Dance/Tk_Dance_Kick",
                                            "Intro/Dance/Tk_Dance_Legs_Up_Penguin", "Intro/Dance/Tk_Dance_Roll_Over",
                                            "Intro/Dance/Tk_Jump_Dance"};

} // namespace abacoro::house
