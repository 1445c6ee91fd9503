// Mirel on the reward screens: she looks out from behind the stickers, and skates past with confetti when a present is
// opened. She does not come while she is still at the board of the game (see Rabbit_Gameplay).
#pragma once

#include "core/Singleton.h"
#include "stage/Figure.h"

namespace abacoro {

class RabbitRunning : public Singleton<RabbitRunning> {
public:
    void StickerCollectScreenRabit();
    void RabbitWithSketing();
    void HideRabbit();

    Child<Figure> RabbitSkelaton{this, "Rabbit"};

protected:
    void started() override;

private:
    void place(Vec2 at, float scale, int order);
    void play(const char* clip);
    void effect(const char* clip, float delay = 0);
    void throwConfetti();
    Routine lookOut();
    Routine skate();
};

} // namespace abacoro
