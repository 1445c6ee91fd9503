#include "modes/racefishshop/fishing/Boat.h"

#include <array>

#include "base/Chance.h"
#include "base/Nodes.h"
#include "core/game/ParticleSpawner.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::racefishshop::fishing {
namespace {
const ComponentType<Boat> type{"FishingBoat"};

constexpr float boatStopPos = 243, BeyondEdge = 215, Pulled = 20, PulledIn = 1, DriftsBackIn = 0.3f;
constexpr Vec2 HookAboveTip{-2, 19.5f}, SplashAt{0, 30};
constexpr float KeptSize = 0.42f, DropsIn = 0.3f;

constexpr const char *Idle = "Common/Tk_N_Idle", *Reeling = "Fish/Tk_N_Collect_Right_Loop",
                     *Landing = "Fish/Tk_N_Collect_Right_R";
constexpr int PlainIdles = 5, HappyCalls = 6;
constexpr std::array Pastimes{"Common/Tk_N_Lookaround_Wow", "Common/Tk_N_Look_Down", "Common/Tk_N_Point_Fishing",
                              "Common/Tk_N_Look_Left", "Common/Tk_N_Look_Right"};

const char* either(const char* one, const char* other) { return drawForShow(0, 1) ? one : other; }
} // namespace

void Boat::created() {
    node().setAnchored({world().canvasSize().x / 2 + BeyondEdge, node().anchored().y});
    _FigureLion->clipStarted.subscribe(*this, [this](const std::string& clip) { onStarted(clip); });
    _FigureLion->clipCompleted.subscribe(*this, [this](const std::string& clip) { onCompleted(clip); });
    _FigureLion->clipEvent.subscribe(*this, [this](const std::string&, const std::string& event) { onEvent(event); });
}

// ---- the boat

Tween Boat::arrive(float seconds) { return moveXTo(node(), boatStopPos, seconds).ease(Ease::Linear); }

void Boat::driftBack() { moveXTo(node(), boatStopPos, DriftsBackIn); }

void Boat::BoatPushAnim() {
    trigger(node(), "push");
    const bool toRight = followed_ && (followed_->heading() > 0 || aim_.x > node().position().x);
    moveXTo(node(), boatStopPos + (toRight ? Pulled : -Pulled), PulledIn);
}

Routine Boat::keep(Ref<FishController> fish) {
    unhook();
    fish->node().setParent(*BB_Aquarium);
    speech_.effect("Fish jump in Aquarium water Splash");
    ParticleSpawner::Instance().Spawn("Fishing/aquarium_Splash", *aquarium_, SplashAt);
    trigger(fish->picture(), "Swim");
    fish->resize(KeptSize, DropsIn);
    turnTo(fish->node(), 0, DropsIn);
    co_await moveTo(fish->node(), {}, DropsIn);
    if (BB_Aquarium->childCount() > 1) BB_Aquarium->child(0).destroy();
}

void Boat::splashHisFace() { showAnew(*Splash_pufferFish); }

// ---- Tovik

void Boat::act(std::deque<std::string> clips) {
    IdelCount_Tk = 0;
    waiting_ = std::move(clips);
    const std::string first = waiting_.front();
    waiting_.pop_front();
    _FigureLion->play(first, first == Reeling);
}

void Boat::reel() { act({Reeling}); }

void Boat::rest() { act({Idle}); }

void Boat::onStarted(const std::string& clip) {
    AudioRopeLoop->setActive(clip == Reeling);
    if (clip == Landing) speech_.say(sounds().find("Fish_Happy_" + std::to_string(drawForShow(1, HappyCalls))));
}

// Each event of his clips is the name of a sound.
void Boat::onEvent(const std::string& event) {
    if (event != "BigFish_Push") return void(speech_.say(sounds().find(event)));
    speech_.effect(event);
    BoatPushAnim();
}

void Boat::onCompleted(const std::string& clip) {
    if (clip == Reeling) return;
    if (!waiting_.empty()) return act(waiting_);
    if (clip == Landing) return act({either("Fish/Tk_N_Right", "Common/Tk_N_Yes")});
    if (clip == "Fish/Tk_N_BigFish_Push" || clip == "Fish/Tk_N_Water_Face")
        return act({either("Common/Tk_N_Laugh", Idle)});
    if (++IdelCount_Tk <= PlainIdles) return _FigureLion->play(Idle);
    if (IdelCount_Tk == PlainIdles + 1) return _FigureLion->play("Common/Tk_N_Idle_EB");
    act({Pastimes[idleAnimIndex_Tovik++ % Pastimes.size()]});
}

// ---- the hook

Tween Boat::moveHook(float out, float seconds) {
    stopTweens(node(), "hook");
    return valueTo(node(), out_, out, seconds, [this](float now) { out_ = now; }).named("hook");
}

Tween Boat::cast(FishController& fish, float seconds) {
    followed_ = fish;
    speech_.effect("Fishing_Cast");
    return moveHook(1, seconds).ease(Ease::InOutSine);
}

void Boat::hookUp(FishController& fish) {
    followed_ = nullptr;
    hanging_ = fish;
    fish.stopSwimming();
    fish.node().setParent(node().parent()->need("BB_Fish"));
}

Tween Boat::pullIn(float seconds, float left) {
    followed_ = nullptr;
    return moveHook(left, seconds);
}

// After boat, rod and fish have moved, so that nothing lags a frame behind.
void Boat::arrange() {
    _FigureLion->release("hook");
    if (out_ == 0 && !hanging_) return;
    if (followed_) aim_ = followed_->mouth();
    const Affine& toCanvas = _FigureLion->node().toCanvas();
    const Vec2 tip = mix(toCanvas(_FigureLion->point("hook")), aim_, out_);
    _FigureLion->place("hook", toCanvas.inverse()(tip) + HookAboveTip);
    if (hanging_) hanging_->node().setPosition(hanging_->node().position() + tip - hanging_->mouth());
}

} // namespace abacoro::racefishshop::fishing
