// Tovik's father or mother, who greet whoever comes to the screens for grown-ups.
#pragma once

#include "base/Stage.h"
#include "stage/figure/Figure.h"

namespace abacoro::parents {

// Raises the hand, waves, and lets it sink after so many seconds.
inline Routine wave(Ref<Figure> parent, float forSeconds) {
    parent->playInTurn({"Hi/Hi_Loop_P", "Hi/Hi_Loop"}, true);
    co_await seconds(forSeconds);
    parent->playInTurn({"Hi/Hi_Loop_R", "Idle"}, true);
}

} // namespace abacoro::parents
