// The sea, which is never empty: each fish that leaves is followed by another. There are six with numbers, four dark
// ones far behind, and in the fun level two special ones.
#pragma once

#include "modes/racefishshop/fishing/FishController.h"
#include "modes/racefishshop/fishing/Rules.h"

namespace abacoro::racefishshop::fishing {

class FishingModeContent : public Component {
public:
    Questions questions;
    Event<FishController&> tapped;

    // The first fish come one by one.
    Routine fill();
    // After a catch or for one that has left: a special one if the fun level lacks one, else one with a number.
    void sendFish(float delay = 0);

    std::vector<FishController*> swimming() const { return FishPanel->allInChildren<FishController>(); }
    // Those who are left after the fun level have no numbers: they swim off, behind all who have one.
    void sendAway();
    // A fish that was on the hook is in the water again.
    void takeBack(FishController& fish) { fish.node().setParent(*FishPanel); }

protected:
    void created() override;

private:
    Routine GenerateFish();
    Routine GenerateSpecialFish(float delay);
    void GenerateDarkFish();
    FishController& launch(const Node& pattern, bool fromRight, float lane);
    float freeLane(bool fromRight);
    void ManageBubbleParticle();

    Bag<float> lanes_;
    Bag<Ref<Node>> numbered_, dark_, special_;
    double quietUntil_ = 0; // fish keep their distance
    Child<Node> FishPanel{this, "FishPanel"};
    Child<Node> darkPanel_{this, "DarkFishPanel"}, leavingPanel_{this, "LeavingPanel"};
    Child<Node> lstBubbles{this, "SeaBed/lstBubbles"};
};

} // namespace abacoro::racefishshop::fishing
