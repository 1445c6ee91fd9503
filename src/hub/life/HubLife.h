// Who lives on the home screen: Tovik in the left column, at one pastime after the other, and Mirel, who looks in when
// he is at leisure. They make room while the games of a group are shown.
#pragma once

#include <string_view>

#include "hub/life/CharacterIntroController.h"
#include "hub/life/HubVoice.h"
#include "hub/life/MainScreenRabbitFigure.h"
#include "hub/life/Pastime.h"

namespace abacoro::hub {

class HubLife : public Component {
public:
    // The three groups come in: at the start, and after the home button. Tovik is at his next pastime.
    void comeIn();
    // A group has been tapped. 0.75 s later its games need the room, and `hide` is called.
    void leave();
    void hide();

    // The hub is back, or its helps are over: it is the friends' turn to introduce themselves.
    Event<> introductionsDue;

    // Takes a friend to one of the places: "Main_Left", "Bottom_Left" or "Bottom_Right".
    void characterBehindTree(Node& characterObject, std::string_view AnimationPlaceName);

protected:
    void created() override;
    void activated() override;
    void deactivated() override { sendOffVisitor(); }

private:
    Pastime& pastime() const;
    void beginAnew();
    Routine live();
    Routine visit();
    void sendOffVisitor();

    Child<Node> LionFigure{this, "Column/LionFigure"};
    Child<CharacterIntroController> introductions_{this, ""};
    Child<HubVoice> voice_{this, ""};
    Ref<MainScreenRabbitFigure> Current_Figure;
    int turn_ = 0; // counts his pastimes
};

} // namespace abacoro::hub
