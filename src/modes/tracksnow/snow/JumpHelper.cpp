#include "modes/tracksnow/snow/JumpHelper.h"

#include "content/locale/ArabicLanguageController.h"
#include "modes/tracksnow/snow/Acting.h"
#include "stage/scene/Template.h"

namespace abacoro::tracksnow::snow {
namespace {

const ComponentType<JumpHelper> type{"JumpHelper"};

constexpr float WaitsAt = -200, LeavesTo = 1700;
constexpr float FirstEntrySpeed = 356, HopSeconds = 0.22f, CrouchSeconds = 0.08f, LandSeconds = 0.12f;
constexpr float RisePerSecond = 110, LeastRise = 18; // a long hop is a high one
constexpr int HopsIn = 3, HopsOut = 4;
constexpr Vec2 Ground{0, -56};
constexpr float Pale = 0.35f, FadeSeconds = 0.3f;

} // namespace

RunningRoutine JumpHelper::enter(std::vector<float> places, float delay) {
    return move(entering(std::move(places), delay, true));
}
RunningRoutine JumpHelper::join(float place) { return move(entering({place}, 0, false)); }
RunningRoutine JumpHelper::moveOn(float place, float delay) { return move(movingOn(place, delay)); }
RunningRoutine JumpHelper::leave() { return move(leaving()); }

RunningRoutine JumpHelper::move(Routine way) {
    stopAll();
    return start(std::move(way));
}

Routine JumpHelper::hop(float x, float airSeconds) {
    machine_->trigger("Jump");
    co_await seconds(CrouchSeconds);
    const float rise = LeastRise + RisePerSecond * airSeconds;
    moveYTo(button_->node(), rise, airSeconds / 2).loops(2, true);
    co_await moveXTo(node(), x, airSeconds).ease(Ease::Linear);
    machine_->trigger("Land");
    if (button_->isActive()) puff("particleJump", node(), Ground);
    co_await seconds(LandSeconds);
}

Routine JumpHelper::entering(std::vector<float> places, float delay, bool isFirstEntry) {
    isOnItsWay_ = true;
    if (delay > 0) co_await seconds(delay);
    appear();
    for (int done = 1; done < HopsIn + int(places.size()); ++done) {
        const float from = node().anchored().x;
        const float to =
            done < HopsIn ? mix(from, places.front(), float(done) / HopsIn) : places[std::size_t(done - HopsIn)];
        co_await hop(to, isFirstEntry ? (to - from) / FirstEntrySpeed : HopSeconds);
    }
    isOnItsWay_ = false;
    button_->interactable = true;
}

Routine JumpHelper::movingOn(float place, float delay) {
    co_await seconds(delay);
    co_await hop(place, HopSeconds);
}

Routine JumpHelper::leaving() {
    isOnItsWay_ = true;
    button_->interactable = false;
    number = 0;
    for (int done = 1; done <= HopsOut; ++done)
        co_await hop(mix(node().anchored().x, LeavesTo, float(done) / HopsOut), HopSeconds);
    show(false);
    node().setAnchored({WaitsAt, node().anchored().y});
}

void JumpHelper::putAway() {
    stopAll();
    stopTweens(node());
    stopTweens(button_->node());
    number = 0;
    show(false);
    button_->node().setAnchored({});
    node().setAnchored({WaitsAt, node().anchored().y});
}

void JumpHelper::burst() {
    if (button_->isActive()) puff("Number_Snow_Blast", button_->node());
    number = 0;
    show(false);
}

void JumpHelper::appear() {
    ArabicLanguageController::showNumber(*text_, number);
    show(true);
    button_->interactable = !isOnItsWay_;
    machine_->trigger("Land");
}

void JumpHelper::shake() {
    punchTurn(button_->node(), 14, ShakeSeconds, 7);
    punchMove(node(), {16, 0}, ShakeSeconds, 9);
}

void JumpHelper::fadeNumber(bool isPale) { fadeTo(text_->node(), isPale ? Pale : 1, FadeSeconds); }

void JumpHelper::show(bool on) {
    button_->node().setActive(on);
    shadow_->setActive(on);
}

} // namespace abacoro::tracksnow::snow
