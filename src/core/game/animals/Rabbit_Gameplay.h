// Mirel, Tovik's friend: she looks in at the board to praise the child.
//
// There is one rabbit for the child, although there are two for us (see RabbitRunning): while one of them is to be
// seen, the other does not come.
#pragma once

#include <optional>

#include "base/Singleton.h"
#include "core/game/Speech.h"
#include "stage/figure/Figure.h"

namespace abacoro {

class Rabbit_Gameplay : public Singleton<Rabbit_Gameplay> {
public:
    static Rabbit_Gameplay& Instance() = delete; // there is none without a game: ask existing()

    // She leans in from the side with a board and says "Good Job" or "well done", in turn. Where something lies in her
    // way there, she comes to a spot that the game knows to be free.
    struct Spot {
        Vec2 from, at; // counted from the middle of the lower edge
    };
    void RabbitEnterWithBoard(std::optional<Spot> free);
    // After so many seconds she waits in the corner with a star, until the next right match.
    void RabbitEntry(float time);
    void OnRightMatch();

    // She stands in that node, so far from its lower left corner, and does only what the borrower plays, until she is
    // sent home or the node is hidden or removed. Her size counts in the same units as Tovik's.
    static constexpr float UsualScale = 25;
    Figure& lendTo(Node& borrower, Vec2 at, float scale = UsualScale);
    void goHome(); // as she was at the start: hidden, and free for her next act

    static bool IsRabbitInScreen();

private:
    Routine lookIn(std::optional<Spot> free);
    Routine wait(float time);
    Routine leave();
    Routine act(const char* clip); // to its end

    static inline int GoodJobCount = 0; // goes on from game to game
    Speech speech_{*this};
    bool waits_ = false;
    Child<Figure> RabbitSkeletonPlayer{this, "Rabbit_Gameplay"};
};

} // namespace abacoro
