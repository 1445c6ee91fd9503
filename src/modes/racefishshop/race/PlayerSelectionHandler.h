// The four garages, in which the child picks a racer before each race. The device remembers the choice.
#pragma once

#include "core/game/HelpingHand.h"
#include "core/game/Hints.h"
#include "core/game/Speech.h"
#include "modes/racefishshop/race/RaceCar.h"
#include "stage/widgets/Controls.h"

namespace abacoro::racefishshop::race {

class PlayerSelectionHandler : public Component {
public:
    Event<> startPressed;
    Event<CharacterType> OnGameStart; // once each time it is shown; it is hidden by then
    // The back key starts the race, too, with the racer that is marked.
    void ForceQuit();

protected:
    void created() override;
    void activated() override;

private:
    RaceCar& car(int index) const { return players_->child(index).need<RaceCar>("Car"); }
    Routine dropGarages();
    void mark(int index); // as chosen or not
    void OnPlayerSelected(int index);
    void goOn(int index, std::string_view after);
    Routine OnClose();

    std::array<int, Friends.size()> idleCounts_{}, idleMaxima_{};
    bool isLeaving_ = false;
    Speech speech_{*this};
    Hints hints_{*this};
    HelpingHand hand_{*this};
    Child<Node> players_{this, "Players"};
    Child<Button> start_{this, "Start/btn_Start"};
};

} // namespace abacoro::racefishshop::race
