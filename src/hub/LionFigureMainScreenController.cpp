#include "hub/LionFigureMainScreenController.h"

#include <array>

#include "content/sound/AudioManager.h"
#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::hub {
namespace {
const ComponentType<LionFigureMainScreenController> type{"LionFigureMainScreenController"};

constexpr std::string_view Greeting = "Front_W_S_Hi", Entry = "Screen_Entry", Exit = "Screen_Exit";
constexpr int BreathsBetween = 3; // and one more before the next variety
constexpr float QuietVoice = 0.5f;
constexpr float WalkWidth = 500; // out of sight on the widest screen
} // namespace

void LionFigureMainScreenController::created() {
    if (!Instance) Instance = this;
}

void LionFigureMainScreenController::activated() {
    isPressedAnyMode = false;
    LionSkeletonView->clipCompleted.subscribe(*this, &LionFigureMainScreenController::onCompleted);
    LionSkeletonView->clipEvent.subscribe(*this, &LionFigureMainScreenController::onEvent);
    if (AnimationState != State::Normal) MainScreenLionIdleAnimation();
}

void LionFigureMainScreenController::deactivated() { Lion_StopIntroductionAnimation(); }

void LionFigureMainScreenController::play(std::string_view clip) { LionSkeletonView->play(clip); }

void LionFigureMainScreenController::walkIn() {
    const Vec2 home = node().anchored(); // as the shape of the screen wants it, each time he is shown
    play(Entry);
    node().setAnchored({home.x - WalkWidth, home.y});
    moveXTo(node(), home.x, LionSkeletonView->length(Entry));
}

void LionFigureMainScreenController::walkOut() {
    Lion_StopIntroductionAnimation();
    AnimationState = State::MainWalk; // nothing follows until he comes back
    play(Exit);
    moveXTo(node(), node().anchored().x - WalkWidth, LionSkeletonView->length(Exit)).ease(Ease::InQuad);
}

// ---- what he does next

void LionFigureMainScreenController::MainScreenLionIdleAnimation() {
    IdelCount = OtherObjectCount = 0;
    AnimationState = State::MainIdle;
    play("Idle");
}

void LionFigureMainScreenController::Lion_StopIntroductionAnimation() {
    if (!isShowIntroLionAnimation) return;
    isShowIntroLionAnimation = false;
    IdelCount = 0;
    AnimationState = State::MainIdle;
    play("Idle");
}

void LionFigureMainScreenController::onCompleted(const std::string& clip) {
    if (isShowIntroLionAnimation) {
        if (clip == Greeting)
            Lion_StopIntroductionAnimation();
        else
            play(Greeting);
    } else if (AnimationState == State::MainIdle) {
        idleStep();
    }
}

void LionFigureMainScreenController::idleStep() {
    static constexpr std::array<std::string_view, 3> Varieties{"Showing_Alphabets", "Idle_EB", Greeting};
    if (IdelCount == BreathsBetween) {
        ++IdelCount;
        play(Varieties[std::size_t(++OtherObjectCount % 3)]);
    } else {
        IdelCount = IdelCount > BreathsBetween ? 0 : IdelCount + 1;
        play("Idle");
    }
}

void LionFigureMainScreenController::MainLionWakeAnimation() {
    stop("MainWakeAnimation");
    start("MainWakeAnimation", MainWakeAnimation());
}

Routine LionFigureMainScreenController::MainWakeAnimation() {
    AnimationState = State::MainWalk;
    co_await seconds(1);
    for (int breath = 0; breath < 2; ++breath) {
        play("Idle");
        co_await seconds(1);
    }
    play("Showing_Alphabets");
    co_await seconds(2.8f);
    MainScreenLionIdleAnimation();
}

// ---- his voice

bool LionFigureMainScreenController::isMainScreenEnable() const {
    return !isPressedAnyMode && StackManager::Instance().GetPeekScreenName() == "MainScreen";
}

void LionFigureMainScreenController::onEvent(const std::string&, const std::string& event) {
    if (!isMainScreenEnable()) return;
    if (event == "Lion_Lipsing") start(PlayClip(LionIntrodSound, 0));
    if (event == "Lion_Smiling") start(PlayClip(LionLaughSound, 0));
}

Routine LionFigureMainScreenController::PlayClip(const SoundClip* clip, float delay) {
    if (!clip || !AudioManager::Instance().SoundStatus) co_return;
    if (delay > 0) co_await seconds(delay);
    if (isPressedAnyMode) co_return;
    if (clip == LionIntrodSound) voice_->output.setVolume(QuietVoice); // he stands beside the child from now on
    voice_->playOnce(clip);
}

} // namespace abacoro::hub
