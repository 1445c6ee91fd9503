// One racer on the road. It sways forward and back, is boosted and braked, and as a rival gets on by itself. Its node's
// x is how far it has come; each new move ends the one before.
#pragma once

#include "core/game/Speech.h"
#include "modes/racefishshop/race/RaceCar.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/SoundSource.h"

namespace abacoro::racefishshop::race {

class PlayerController : public Component {
public:
    float x() const { return node().anchored().x; }
    // Where its car is drawn, from the place on the road, and how large.
    void pose(float shift, float scale);

    void driveToStart(float from, float start, bool isOwn);
    void wearCrown(bool on) { crown_->setActive(on); }
    void OnCountDownComplete();
    void OnRightAnswer();
    void OnWrongAnswer();
    void takePower();
    void hitHurdle();
    void driveOff(float to);
    void celebrate();
    void park(); // out of sight

protected:
    void created() override;

private:
    void goOn(std::string_view after);
    void AnimateCar();
    void sway();
    Tween driveTo(float to, float seconds);
    void SpeedBoost();
    void ApplyBreak();
    void standStill();
    void runEngine(bool on);

    TrackPoints points_;
    bool isOwn_ = false;
    int repeats_ = 0; // of the plain clip, since the last one with a glance
    Speech speech_{*this};
    Child<RaceCar> car_{this, "Lane/Car"};
    Child<Node> lane_{this, "Lane"}, light_{this, "Lane/Own"}, exhaust_{this, "Lane/Exhaust"},
        crown_{this, "Lane/Crown"};
    Child<SoundSource> engine_{this, ""};
};

} // namespace abacoro::racefishshop::race
