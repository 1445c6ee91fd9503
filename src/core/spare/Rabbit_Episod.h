// A smaller Mirel who only looks in at the corner, and leaves at the next right match. A screen that wants her puts
// "Templates/GamePlay/Rabbit_Episod" into its template.
#pragma once

#include "base/Stage.h"
#include "stage/figure/Figure.h"

namespace abacoro {

class Rabbit_Episod : public Component {
public:
    void RabbitEntry(float time); // after so many seconds
    void OnRightMatch();

private:
    Routine lookIn(float time);
    Routine leave();

    Child<Figure> RabbitSkeletonEpisode{this, "Rabbit"};
};

} // namespace abacoro
