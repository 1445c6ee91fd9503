// The dolphin is never hooked: it shows one trick and swims on. Its machine bends it, and this moves it along.
#pragma once

#include "core/game/Speech.h"
#include "modes/racefishshop/fishing/FishController.h"
#include "modes/racefishshop/fishing/Rules.h"
#include "stage/widgets/Machine.h"

namespace abacoro::racefishshop::fishing {

class Dolphin : public Component {
public:
    // Begins the trick that suits its place, and tells which. Where a trick has two calls, `turn` picks one.
    DolphinState perform(int turn);

private:
    Routine jump(int turn);
    Routine dance();
    Routine roll(int turn);
    Routine loop();

    Waiting show(std::string_view state); // to its end
    Tween forward(float way, float seconds);
    Routine dip(float rises);
    void splash(float ahead, float delay);
    void SetMovingAnimation(float delay, float speed);

    Speech speech_{*this};
    Child<FishController> fish_{this, ""};
    Child<Machine> machine_{this, "Fish_Image"};
    Child<Node> DolphinTrail{this, "Fish_Image/DolphinTrail"};
    Child<Node> bubbles_{this, "Fish_Image/Dolphin_bubble"};
    Child<Node> DanceBubble{this, "DanceBubble"};
};

} // namespace abacoro::racefishshop::fishing
