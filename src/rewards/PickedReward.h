// A reward that the child picks: a sticker or a stamp. Both have a board on legs with a ribbon on top, and both end
// with the game's Next button. This class brings the board, and sends it off when the game removes the reward.
#pragma once

#include "core/game/HelpingHand.h"
#include "core/game/Speech.h"
#include "stage/scene/Node.h"

namespace abacoro::rewards {

class PickedReward : public Component {
protected:
    static constexpr float HelpsAfter = 12; // seconds, for a child who has picked before and hesitates

    void deactivated() override;

    // The open game does not wait for the reward to slide in.
    static bool isQuick();
    // The board rises from below, and the ribbon follows.
    void raiseBoard(float seconds);
    // What the child has won last glints; only one thing does.
    void shineOn(Node& thing);

    Speech speech{*this};
    HelpingHand hand{*this};

private:
    Ref<Node> shine_;
    Child<Node> MainPanel{this, "MainPanel"};
    Child<Node> Logo{this, "MainPanel/Board/Logo"};
};

} // namespace abacoro::rewards
