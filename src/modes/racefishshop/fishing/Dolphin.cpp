#include "modes/racefishshop/fishing/Dolphin.h"

#include <array>

#include "core/game/ParticleSpawner.h"
#include "stage/scene/Template.h"

namespace abacoro::racefishshop::fishing {
namespace {
const ComponentType<Dolphin> type{"FishingDolphin"};

constexpr float Surface = 70, DanceHeight = 38, DipHeight = -50, Further = 200;
constexpr float DanceFloor = -270;              // so far from the boat that the dance ends before its bow
constexpr float Cruising = 150, Hurrying = 200; // units a second
constexpr float DanceStep = 2.4f;               // seconds, of each of the two
constexpr std::array JumphappyClips{"Dolphin_Happy_1", "Dolphin_Happy_2"};
constexpr std::array Rotate1FastGoingClips{"Dolphin_Fast_1", "Dolphin_Fast_2"};
} // namespace

DolphinState Dolphin::perform(int turn) {
    using enum DolphinState;
    fish_->stopSwimming();
    const DolphinState trick =
        chooseTrick(fish_->heading() < 0, node().anchored().x, fish_->wayLeft(), world().canvasSize().x);
    if (trick == LowJump) start(jump(turn));
    if (trick == Dance) start(dance());
    if (trick == Rotate1) start(roll(turn));
    if (trick == Rotate2) start(loop());
    return trick;
}

// ---- the tricks

Routine Dolphin::jump(int turn) {
    machine_->play("LowJump");
    node().ownOrder = true; // it passes in front of the boat
    node().order = 1;
    speech_.effect(JumphappyClips[std::size_t(turn) % JumphappyClips.size()]);
    speech_.effect("Dolphin_JumpUP", 0.1f);
    DolphinTrail->setActive(true);
    splash(120, 0.2f);
    co_await forward(300, machine_->length() / 2).ease(Ease::Linear);
    splash(240, 0.3f);
    speech_.effect("Dolphin_JumpDown", 0.3f);
    co_await forward(250, 0.5f);
    node().ownOrder = false;
    bubbles_->setActive(true);
    co_await seconds(0.3f);
    co_await forward(250, 0.5f);
    SetMovingAnimation(0, Cruising);
}

// It stands on its tail and walks backwards over the water.
Routine Dolphin::dance() {
    speech_.effect("Dolphin_Dance", 0.6f);
    speech_.effect("Dolphin_JumpUP", 0.3f);
    splash(node().anchored().x - DanceFloor - 20, 0.45f);
    moveXTo(node(), DanceFloor, 0.6f).ease(Ease::InOutSine);
    moveYTo(node(), DanceHeight, 0.3f).delay(0.35f);
    co_await show("DanceP");

    DanceBubble->setActive(true);
    forward(-250, 2 * DanceStep).ease(Ease::InOutSine);
    machine_->play("Dance");
    co_await seconds(DanceStep);
    machine_->play("Dance_EB");
    co_await seconds(DanceStep);

    splash(100, 0.3f);
    speech_.effect("Dolphin_JumpDown", 0.3f);
    forward(200, 0.6f).delay(0.15f);
    start(dip(0.3f));
    co_await show("DanceR");
    SetMovingAnimation(0.2f, Cruising);
}

Routine Dolphin::roll(int turn) {
    speech_.effect(Rotate1FastGoingClips[std::size_t(turn) % Rotate1FastGoingClips.size()]);
    bubbles_->setActive(true);
    forward(350, 1);
    co_await show("Rotate1");
    SetMovingAnimation(0, Hurrying);
}

Routine Dolphin::loop() {
    speech_.effect("Dolphin_Loop");
    bubbles_->setActive(true);
    co_await show("Rotate2");
    start(dip(0.4f));
    co_await forward(250, 0.7f).ease(Ease::OutSine);
    SetMovingAnimation(0, Cruising);
}

// ---- their steps

Waiting Dolphin::show(std::string_view state) {
    machine_->play(state);
    return seconds(machine_->length());
}

Tween Dolphin::forward(float way, float seconds) {
    return moveXTo(node(), node().anchored().x + fish_->heading() * way, seconds);
}

Routine Dolphin::dip(float rises) {
    co_await moveYTo(node(), DipHeight, 0.25f);
    moveYTo(node(), fish_->lane(), rises);
}

void Dolphin::splash(float ahead, float delay) {
    const Vec2 at{node().anchored().x + fish_->heading() * ahead, Surface};
    call("splash", delay,
         [this, at] { ParticleSpawner::Instance().Spawn("Fishing/JumpSplash", *node().parent(), at); });
}

void Dolphin::SetMovingAnimation(float delay, float speed) {
    fish_->swimOff((fish_->wayLeft() + Further) / speed, delay, Further);
}

} // namespace abacoro::racefishshop::fishing
