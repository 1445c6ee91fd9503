// Twelve balloons to pop between two tasks. Tovik shows how with one of his own; what the child leaves pops by itself.
#include <array>

#include "base/Chance.h"
#include "base/InputController.h"
#include "base/Lists.h"
#include "content/locale/English.h"
#include "content/sound/MotivationSoundsManager.h"
#include "core/game/Demonstration.h"
#include "core/game/GamePlayCloseHandling.h"
#include "core/game/ScreenManager.h"
#include "core/game/Speech.h"
#include "house/interludes/Interlude.h"
#include "stage/scene/Template.h"
#include "stage/widgets/Machine.h"

namespace abacoro::house {
namespace {

// Seconds
constexpr float TovikAfter = 1, BalloonsAfter = 0.5f, BalloonStep = 0.1f, BalloonGrows = 0.2f;
constexpr float OwnPopSounds = 4.8f, OwnPopShows = 4.9f;
constexpr float FirstTick = 2, Tick = 1, AutoPopStep = 0.2f;
constexpr float Praise = 1.5f, BeforeGame = 0.5f;

constexpr int PatientTicks = 10;
constexpr int LooksUpAt[] = {4, 10}; // pops
constexpr std::array lstPopSounds{"BalloonPop_1", "BalloonPop_2", "BalloonPop_3",
                                  "BalloonPop_4", "BalloonPop_5", "BalloonPop_6"};

// A balloon answers the finger as it comes down, whatever the input gate says.
class BalloonExplosionCC : public Component {
public:
    Event<> touched;

    bool isWhole() const { return imgBalloon->node().isSwitchedOn(); }
    void sway() { imgBalloon->trigger("Sway"); }
    void burst() {
        imgBalloon->node().setActive(false);
        correctParticle->setActive(true);
    }

    void onDown(const Pointer&) override { touched.raise(); }

private:
    Child<Machine> imgBalloon{this, "imgBalloon"};
    Child<Node> correctParticle{this, "correctParticle"};
};

class TovikBalloonPopScreen : public Interlude {
protected:
    void created() override;
    void started() override;
    void deactivated() override;

private:
    using Balloons = std::vector<Ref<BalloonExplosionCC>>;

    Routine StartAnimation();
    Routine AnimateBubbles();
    Routine SetBalloonIdleAnimation();
    Routine PlayDefaultBalloonSound();
    void SpawnCorrectParticle();
    void interruptTovik(const char* clip);

    void RightBalloonPop(BalloonExplosionCC& balloon, bool isAuto);
    void IdleTimerUpdate();
    Routine AutoPopAllBalloons();
    Routine OnCloseClick();

    const char* popSound() const { return lstPopSounds[popedBalloonsCount % lstPopSounds.size()]; }

    Speech speech_{*this};
    Balloons balloons_;
    std::size_t popedBalloonsCount = 0;
    int idleCounter = 0; // ticks since the last pop
    Child<Node> BalloonParent{this, "BalloonParent"};
    Child<Node> board_{this, "ModeGameplay/Main-Board"};
    Child<Node> stars_{this, "Stars"};
    Child<Machine> own_{this, "ModeGameplay/OwnBalloon"};
    Child<BalloonExplosionCC> ownBalloon_{this, "ModeGameplay/OwnBalloon/Balloon"};
};

const ComponentType<BalloonExplosionCC> balloonType{"BalloonExplosionCC"};
const ComponentType<TovikBalloonPopScreen> type{"TovikBalloonPopScreen"};
const Registered<RewardScreen> reward{{.place = 8, .name = "TovikBalloonPopScreen", .englishOnly = true}};

void TovikBalloonPopScreen::created() {
    for (BalloonExplosionCC* balloon : BalloonParent->allInChildren<BalloonExplosionCC>()) {
        balloons_.emplace_back(balloon);
        balloon->node().setScale(0);
    }
}

void TovikBalloonPopScreen::started() {
    InputController::EnableInput();
    start(StartAnimation());
}

void TovikBalloonPopScreen::deactivated() {
    Interlude::deactivated();
    if (Demonstration::isFromDemoScreen) call("destroy", 0, [this] { node().destroy(); });
}

// ---- the balloons come

Routine TovikBalloonPopScreen::StartAnimation() {
    endDance();
    co_await seconds(TovikAfter);
    host().OnInitCharacterInSpecificScreen_Tovik(_TovikState::BalloonPop, *board_);
    host().tovik().play("Intro/Tk_Woow_Pop_Bubble");
    if (isEnglish()) acts().PlayClip("balloonPop");
    start("OwnBalloon", PlayDefaultBalloonSound());
    start(AnimateBubbles());
    start(SetBalloonIdleAnimation());
    callEvery("IdleTimerUpdate", FirstTick, Tick, [this] { IdleTimerUpdate(); });
}

Routine TovikBalloonPopScreen::AnimateBubbles() {
    co_await seconds(BalloonsAfter);
    speech_.effect("BalloonsAppear");
    for (const Ref<BalloonExplosionCC>& balloon : balloons_) {
        scaleTo(balloon->node(), 1, BalloonGrows).ease(Ease::OutExpo);
        balloon->touched.subscribe(*this, [this, balloon] {
            if (isActive()) RightBalloonPop(*balloon, false);
        });
        co_await seconds(BalloonStep);
    }
}

// One after the other, so that no two sway alike.
Routine TovikBalloonPopScreen::SetBalloonIdleAnimation() {
    co_await seconds(BalloonsAfter);
    for (const Balloons all = shuffled(balloons_); const Ref<BalloonExplosionCC>& balloon : all) {
        co_await seconds(BalloonStep);
        balloon->sway();
    }
}

// ---- Tovik's own balloon

// It sinks from the sky to his finger.
Routine TovikBalloonPopScreen::PlayDefaultBalloonSound() {
    const float sinks = own_->length("Sink");
    co_await seconds(OwnPopSounds - sinks);
    own_->node().setPosition(acts().BalloonPop->position());
    own_->node().setActive(true);
    co_await seconds(sinks);
    speech_.effect(popSound());
    co_await seconds(OwnPopShows - OwnPopSounds);
    SpawnCorrectParticle();
}

void TovikBalloonPopScreen::SpawnCorrectParticle() {
    own_->frozen = true;
    ownBalloon_->burst();
}

// A quick child gives him something else to do, and his balloon must not wait for a finger that no longer comes.
void TovikBalloonPopScreen::interruptTovik(const char* clip) {
    stop("OwnBalloon");
    SpawnCorrectParticle();
    host().tovik().play(clip);
}

// ---- popping

void TovikBalloonPopScreen::RightBalloonPop(BalloonExplosionCC& balloon, bool isAuto) {
    if (!balloon.isWhole()) return;
    speech_.effect(popSound());
    balloon.burst();
    idleCounter = 0;
    ++popedBalloonsCount;
    if (!isAuto && has(LooksUpAt, int(popedBalloonsCount))) interruptTovik("Intro/Tk_Look_Bubble");
    if (popedBalloonsCount == balloons_.size()) start(OnCloseClick());
}

void TovikBalloonPopScreen::IdleTimerUpdate() {
    if (++idleCounter < PatientTicks) return;
    cancelCalls("IdleTimerUpdate");
    start(AutoPopAllBalloons());
}

Routine TovikBalloonPopScreen::AutoPopAllBalloons() {
    for (const Balloons all = shuffled(balloons_); const Ref<BalloonExplosionCC>& balloon : all) {
        co_await seconds(AutoPopStep);
        RightBalloonPop(*balloon, true);
    }
}

Routine TovikBalloonPopScreen::OnCloseClick() {
    acts().src_audio->output.stop(); // he may still be asking for it
    MotivationSoundsManager::Instance().PlayCorrectMotivationSound();
    interruptTovik("Intro/Tk_All_Popped");
    stars_->setActive(true);
    co_await seconds(Praise);
    host().DisableTovik();
    co_await seconds(BeforeGame);
    if (Demonstration::isFromDemoScreen)
        Demonstration::OnOver.raise();
    else if (GamePlayCloseHandling* frame = GamePlayCloseHandling::existing())
        frame->nextScreenShow();
}

} // namespace
} // namespace abacoro::house
