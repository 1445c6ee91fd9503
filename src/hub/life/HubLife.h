// Who lives on the home screen: Tovik in the left column, and the friends who look in. They make room while the games
// of a group are shown.
#pragma once

#include <string_view>

#include "hub/LionFigureMainScreenController.h"

namespace abacoro::hub {

class HubLife : public Component {
public:
    // The three groups come in: at the start, and after the home button.
    void comeIn();
    // A group has been tapped. 0.75 s later its games need the room, and `hide` is called.
    void leave();
    void hide();

    // The hub is back, or its helps are over: it is the friends' turn to introduce themselves.
    Event<> introductionsDue;

    // Takes a friend to one of the places: "Main_Left", "Bottom_Left" or "Bottom_Right".
    void characterBehindTree(Node& characterObject, std::string_view AnimationPlaceName);

private:
    Child<LionFigureMainScreenController> LionFigure{this, "Column/LionFigure"};
};

} // namespace abacoro::hub
