// What the three rooms have in common: who lives there, what each of them answers to a tap, and how a clip is put on.
// The answers stand beside the room's component, one line a figure, named like the figure's node:
//
//     <Reactions of="Baby" clips="Room_Game/BG_N1_Giggle; Hi/Hi_Loop" lines="BabyGiggle"/>
//
// Each tap takes the next clip and the next line; the two lists go round each for itself. "Tovik" is the house's own.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "house/rooms/TovikRoomAudioController.h"
#include "stage/figure/Figure.h"

namespace abacoro::house {

// "a; b" as a template writes a list whose names may hold blanks.
std::vector<std::string> listOf(const Attributes& attributes, const char* name);

class CharacterManager : public Component {
public:
    static Figure& tovik();
    static TovikRoomAudioController& sound() { return TovikRoomAudioController::Instance(); }

    // The next answer of the figure of that name. How long it takes; 0 if the room has none for it.
    float ChacterButtonClick(std::string_view name);

    // Of the clip that it plays; 0 without one.
    static float GetAnimationDuartion(const Figure& figure) { return figure.length(figure.current()); }

    // Turns a picture frame over, unless the input gate is closed; see ChangeSpriteOnEvent.cpp.
    static void ChangeSpriteOnButtonClick(Node& frame);
};

} // namespace abacoro::house
