// Nine balloons to pop in front of the honeycomb. What the child leaves pops by itself; then the celebration says that
// it is over and removes itself. The game goes on from board to board without it.
#pragma once

#include "base/Singleton.h"
#include "core/game/effects/BalloonPanel.h"

namespace abacoro::puzzles::additup {

class AddItUpFun : public Singleton<AddItUpFun> {
public:
    static inline Event<> over;

    // Pops what is left, without waiting for the child any longer.
    void OnNextButtonClick() { finishAfter(0); }

protected:
    void started() override;
    void deactivated() override;

private:
    Routine StartAnimation();
    void PopBalloon(int balloon);
    void finishAfter(float patience);
    Routine OnAutoNextButton(float patience);

    int popped_ = 0;
    bool fromAutoNext = false;
    Speech speech_{*this};
    Child<BalloonPanel> balloons_{this, "BalloonPanel"};
};

} // namespace abacoro::puzzles::additup
