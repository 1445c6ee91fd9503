// The smallest game there can be: one piece, one target. It registers like a real one, so that the tests of the screen
// stack, the game frame and the back key need no other.
#pragma once

#include "base/Singleton.h"
#include "core/game/Draggable.h"

class SmallGame : public abacoro::Singleton<SmallGame> {
public:
    void OnNext();
    abacoro::Routine OnClose();

    int rounds = 1;
    bool saysGoodbye = false;

protected:
    void activated() override;

private:
    abacoro::Child<abacoro::Node> next_{this, "GamePlayClose/NextButton"};
};
