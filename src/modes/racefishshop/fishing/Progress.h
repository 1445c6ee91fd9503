// The bar of the fun level, along which a little fish swims to its bowl.
#pragma once

#include "core/game/Speech.h"
#include "stage/widgets/Picture.h"

namespace abacoro::racefishshop::fishing {

class Progress : public Component {
public:
    void comeDown();
    // To this part of its length, in a second.
    Routine advance(float share);
    // The fish leaps into the bowl, which shows itself large and then goes to the aquarium in the boat. Three seconds;
    // afterwards the bar is empty and out of sight.
    Routine deliver(Ref<Node> aquarium);

private:
    Routine leap();
    void ResetProgressBar();

    Speech speech_{*this};
    Child<Picture> filImage{this, "ProgressBar/filImage"};
    Child<Node> fillObject{this, "ProgressBar/Track/fillObject"};
    Child<Node> ProgressAquarium{this, "ProgressBar/ProgressAquarium"};
};

} // namespace abacoro::racefishshop::fishing
