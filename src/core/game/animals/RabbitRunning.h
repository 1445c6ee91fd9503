// Mirel on the reward screens: she dances, looks out from behind the stickers, and skates past with confetti when a
// present is opened. She does not come while she is still at the board of the game (see Rabbit_Gameplay).
#pragma once

#include "base/Singleton.h"
#include "core/game/Speech.h"
#include "stage/figure/Figure.h"

namespace abacoro {

class RabbitRunning : public Singleton<RabbitRunning> {
public:
    void GoodJobDance(); // until she is told to go on
    void RabbitMoveAfterGoodJOb();
    void StickerCollectScreenRabit();
    void RabbitWithSketing();
    void RabbitPassWithJump();
    void HideRabbit();

    Child<Figure> RabbitSkelaton{this, "Rabbit"};

protected:
    void started() override;

private:
    void begin(Vec2 at, float scale, int order, Routine what);
    Routine act(const char* clip); // to its end
    void throwConfetti();

    Routine dance();
    Routine danceOff();
    Routine lookOut();
    Routine skate();
    Routine hopPast();

    Speech speech_{*this};
};

} // namespace abacoro
