// Mirel on the home screen: she hops in from the left to the place that she hangs under, says who she is, and hops off.
#pragma once

#include "base/Stage.h"
#include "stage/figure/Figure.h"

namespace abacoro::hub {

class MainScreenRabbitFigure : public Component {
public:
    // All of her visit. At its end her node is destroyed.
    void startCharacterAnimation();
    // She goes at once, in so many seconds, and her introduction counts as given.
    void endCharacterAnimation(float seconds);

private:
    Routine introduce();
    void hopTo(float x, float seconds);

    Child<Figure> RabbitSkeletonPlayer{this, ""};
};

} // namespace abacoro::hub
