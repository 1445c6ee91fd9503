// Tovik in his boat, with rod, hook and aquarium. When a clip ends he goes on by himself, and looks around now and
// then.
#pragma once

#include <deque>
#include <string>

#include "core/game/Speech.h"
#include "modes/racefishshop/fishing/FishController.h"
#include "stage/figure/Figure.h"

namespace abacoro::racefishshop::fishing {

class Boat : public Component {
public:
    // From beyond the edge to its place.
    Tween arrive(float seconds);
    // Back there, after the whale has pulled it away.
    void driftBack();

    // These clips one after the other.
    void act(std::deque<std::string> clips);
    void reel(); // until he is told something else
    void rest();

    // The hook flies to the fish, and stays at its mouth while it swims on.
    Tween cast(FishController& fish, float seconds);
    // From now on the fish hangs on the hook instead.
    void hookUp(FishController& fish);
    // The hook comes back, until this part of the way is left.
    Tween pullIn(float seconds, float left = 0);
    void unhook() { hanging_ = nullptr; }

    // The fish drops into the aquarium and takes the place of the one before.
    Routine keep(Ref<FishController> fish);
    Node& aquarium() const { return *aquarium_; }

    void showCurrent(bool on) { current_->setActive(on); }
    // Where the puffer fish spits from, on the canvas, and its water.
    Vec2 beforeHisFace() const { return pufferPlace_->position(); }
    void splashHisFace();

protected:
    void created() override;
    void arrange() override;

private:
    void onStarted(const std::string& clip);
    void onEvent(const std::string& event);
    void onCompleted(const std::string& clip);
    void BoatPushAnim();
    Tween moveHook(float out, float seconds);

    std::deque<std::string> waiting_;
    int IdelCount_Tk = 0;
    std::size_t idleAnimIndex_Tovik = 0;

    float out_ = 0; // 0: the hook is where the clip has it, 1: at the aim
    Vec2 aim_;      // on the canvas
    Ref<FishController> followed_, hanging_;

    Speech speech_{*this};
    Child<Figure> _FigureLion{this, "Hull/_FigureLion"};
    Child<Node> aquarium_{this, "Hull/Aquarium"};
    Child<Node> BB_Aquarium{this, "Hull/Aquarium/BB_Aquarium"};
    Child<Node> AudioRopeLoop{this, "AudioRopeLoop"};
    Child<Node> current_{this, "Hull/eleccurrent_to_tovik"};
    Child<Node> pufferPlace_{this, "Hull/pufferFistPos"};
    Child<Node> Splash_pufferFish{this, "Hull/Splash_pufferFish"};
};

} // namespace abacoro::racefishshop::fishing
