// One numbered snowball of the row. It gets everywhere by hopping.
#pragma once

#include <vector>

#include "base/Stage.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Machine.h"

namespace abacoro::tracksnow::snow {

class JumpHelper : public Component {
public:
    static constexpr float ShakeSeconds = 0.8f;

    // What it counts for; 0 once it has burst or left.
    int number = 0;
    Event<>& tapped() { return button_->clicked; }
    void press() { button_->press(); }

    // Each of these moves ends the one before, and can be waited for.
    // From outside over these places of the row, to the last of them.
    RunningRoutine enter(std::vector<float> places, float delay);
    RunningRoutine join(float place);
    RunningRoutine moveOn(float place, float delay);
    RunningRoutine leave();

    void burst();
    void appear(); // with its number
    void shake();
    void fadeNumber(bool isPale);
    // Out of sight, at the point where balls come from.
    void putAway();

private:
    RunningRoutine move(Routine way);
    Routine hop(float x, float airSeconds);
    Routine entering(std::vector<float> places, float delay, bool isFirstEntry);
    Routine movingOn(float place, float delay);
    Routine leaving();
    void show(bool on);

    Child<Machine> machine_{this, ""};
    Child<Button> button_{this, "Snowball_image"};
    Child<Text> text_{this, "Snowball_image/Text"};
    Child<Node> shadow_{this, "Shadow"};
    bool isOnItsWay_ = false; // into the row or out of it
};

} // namespace abacoro::tracksnow::snow
