#include "modes/racefishshop/race/PlayerController.h"

#include "content/sound/AudioManager.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"

namespace abacoro::racefishshop::race {
namespace {
const ComponentType<PlayerController> type{"PlayerController"};

struct Between {
    float least, most;
    float draw() const { return std::uniform_real_distribution(least, most)(world().chance); }
};
constexpr Between Step{50, 70}, FirstSway{2, 5}, SwayEvery{10, 12}, SwayPause{2, 5}, RivalWaits{5, 8};
constexpr float ToStart = 3, SwayForward = 2, SwayBack = 3, BoostAfter = 0.1f, Boost = 0.8f, Brake = 1, Away = 5;
constexpr int PlainRepeats = 5;
} // namespace

void PlayerController::created() { car_->played.subscribe(*this, &PlayerController::goOn); }

void PlayerController::goOn(std::string_view after) {
    if (after == car_->driver().victoryLoop) return car_->play(after);
    const bool drives = after.starts_with("Car_Drive");
    const std::string plain = drives ? "Car_Drive" : "Car_Idle";
    if (after.ends_with("_EB")) repeats_ = 0;
    car_->play(after == plain && repeats_++ >= PlainRepeats ? plain + "_EB" : plain);
}

void PlayerController::pose(float shift, float scale) {
    lane_->setAnchored({shift, 0});
    lane_->setScale(scale);
}

// ---- from the start to the stage

void PlayerController::driveToStart(float from, float start, bool isOwn) {
    isOwn_ = isOwn;
    points_ = TrackPoints(start, Step.draw());
    node().setAnchored({from, 0});
    node().setActive(true);
    light_->setActive(isOwn);
    car_->play("Car_Idle");
    car_->wheelsTurn = true;
    driveTo(start, ToStart).then([this] { car_->wheelsTurn = false; });
}

void PlayerController::OnCountDownComplete() {
    runEngine(true);
    exhaust_->setActive(true);
    car_->wheelsTurn = true;
    car_->play("Car_Drive_Start");
    AnimateCar();
}

void PlayerController::driveOff(float to) {
    runEngine(false);
    cancelCalls();
    driveTo(to, Away);
}

void PlayerController::celebrate() {
    standStill();
    node().setAnchored({});
    car_->play(car_->driver().victoryLoop);
    speech_.say(sounds().find(car_->driver().victory));
}

void PlayerController::park() {
    standStill();
    node().setActive(false);
}

void PlayerController::standStill() {
    cancelCalls();
    stopTweens(node());
    car_->wheelsTurn = false;
    light_->setActive(false);
    exhaust_->setActive(false);
    wearCrown(false);
}

void PlayerController::runEngine(bool on) {
    if (on && AudioManager::Instance().SoundStatus)
        engine_->play();
    else
        engine_->stop();
}

// ---- on the way

Tween PlayerController::driveTo(float to, float seconds) {
    stopTweens(node());
    return moveXTo(node(), to, seconds);
}

void PlayerController::AnimateCar() {
    cancelCalls("sway");
    const float first = FirstSway.draw();
    callEvery("sway", first, SwayEvery.draw(), [this] { sway(); });
}

void PlayerController::sway() {
    moveXTo(node(), points_.destination(), SwayForward).then([this] {
        moveXTo(node(), points_.source(), SwayBack).delay(SwayPause.draw()).then([this] {
            if (isOwn_) return;
            call("BoostOtherPlayers", RivalWaits.draw(),
                 [this] { driveTo(points_.BoostOtherPlayers(), Boost).then([this] { AnimateCar(); }); });
        });
    });
}

void PlayerController::SpeedBoost() {
    cancelCalls("sway");
    driveTo(points_.SpeedBoost(), Boost).delay(BoostAfter).then([this] { AnimateCar(); });
}

void PlayerController::ApplyBreak() {
    cancelCalls("sway");
    driveTo(points_.ApplyBreak(), Brake).then([this] { AnimateCar(); });
}

void PlayerController::OnRightAnswer() {
    speech_.effect("_carWroomForRight");
    car_->play("Car_Drive_Start");
    SpeedBoost();
}

void PlayerController::OnWrongAnswer() {
    speech_.effect("_carBreakForWrong");
    car_->play("Car_Drive_Stop_Break");
    ApplyBreak();
}

void PlayerController::takePower() {
    speech_.effect("_powerTaken");
    speech_.say(sounds().find(car_->driver().energy));
    car_->play("Car_Drive_Energy");
    car_->fireJet();
    SpeedBoost();
}

void PlayerController::hitHurdle() {
    speech_.effect("_hurdleHit");
    speech_.say(sounds().find(car_->driver().hurdle));
    car_->play("Car_Drive_Hurdle");
    ApplyBreak();
}

} // namespace abacoro::racefishshop::race
