// What the games ask of Tovik. How he goes on by himself stands in LionFigure_Sequels.cpp.
#include "core/game/LionFigure_GamePlay.h"

#include <array>

#include "base/App.h"
#include "content/packs/Voice.h"
#include "content/sound/AudioManager.h"
#include "content/sound/BgmusicChange.h"
#include "core/game/LionFigure_Ways.h"
#include "core/game/Loan.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/ScreenManager.h"
#include "data/ConstantData.h"
#include "stage/base/Log.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro {

using namespace lion;

namespace {

const ComponentType<LionFigure_GamePlay> type{"LionFigure_GamePlay"};
const Registered<ScenePart> part{placedScreen(ScenePlace::Characters, "Templates/Scenes/GameplayCharacters")};

// Where he waits outside, from the left edge, and how long he needs to get there.
constexpr float GroundY = 34;
constexpr float OutsideX = -240, SideStepSeconds = 0.5f;

} // namespace

void LionFigure_GamePlay::started() {
    LionSkeletonPlayer->clipCompleted.subscribe(*this, &LionFigure_GamePlay::LionAnimationsCompleteCallbacks);
    if (LionSkeletonPlayer->current().empty()) Idle();
}

// ---- the ways to play

// The tune of his walk ends with it, also when the child is quicker than he is.
void LionFigure_GamePlay::play(std::string_view clip) {
    if (clip.find("/Transition/") == clip.npos) thisAudioSource->output.stop();
    LionSkeletonPlayer->play(clip);
}
float LionFigure_GamePlay::react(std::string_view clip) {
    play(clip);
    IdelCount = 0;
    AnimationState = State::Normal;
    return LionSkeletonPlayer->length(clip);
}

// ---- answers

void LionFigure_GamePlay::WrongAnimationCall() {
    constexpr std::array<std::string_view, 3> ways{"Saying_No", "Saying_No_1", "Saying_No_2"};
    react(ways[std::size_t(WrongAnim)]);
    WrongAnim = (WrongAnim + 1) % int(ways.size());
    speech_.reply(sounds().find("LionNoNo"));
}
float LionFigure_GamePlay::WrongAnimationCall_WordProblem() {
    constexpr std::array<std::string_view, 2> ways{"Word_Problem/Wrong/Tk_N_Round and round it goes 03",
                                                   "Word_Problem/Wrong/Tk_N_Table Jingle_01"};
    // The counter is shared with the other games, which have one way more.
    const int way = WrongAnim < int(ways.size()) ? WrongAnim : 0;
    WrongAnim = (way + 1) % int(ways.size());
    speech_.reply(sounds().find("LionNoNo"));
    return react(ways[std::size_t(way)]);
}

void LionFigure_GamePlay::MotivateAnimation(int count) {
    if (MotivationAnimRunning) return;
    if (count % 2 != 0) speech_.effect("ClapSound");
    play(count % 2 != 0 ? "Clapping" : "Dance_Step");
    MotivationAnimRunning = true;
    IdelCount = 0;
}

float LionFigure_GamePlay::CorrectAnimationCall_WordProblem() {
    const int way = std::exchange(CorrectAnim, (CorrectAnim + 1) % 5);
    switch (way) {
    case 0:
        speech_.reply(sounds().find("Yes_Yes_Yes_Sound"));
        return react("Carry_Forward_Addition/Tk_N_Yes_Yes_Yes");
    case 1:
        speech_.reply(Voice::LoadAudioFromContentPack(ConstantData::GetRandomBoolean() ? "Good Job" : "Well done"));
        return react("Word_Problem/Correct/Tk_N_Best");
    case 2:
        speech_.effect("WhistleSound", 0.44f);
        return react("Blowing_Whistle");
    case 3:
        speech_.effect("ClapSound");
        return react("Clapping");
    default:
        speech_.effect("JumpSound", 0.2f);
        return react("Happy_Jumping");
    }
}
void LionFigure_GamePlay::DanceAnimationCall_WordProblem() {
    const Chain& dance = Chains[std::size_t(std::exchange(CorrectAnimDance, 1 - CorrectAnimDance))];
    react(std::string(dance.loop) + "_P");
    start(BgmusicChange::Instance().TaskCompleteWordProblem());
}

void LionFigure_GamePlay::HappyJump() {
    play("Happy_Jumping");
    speech_.effect("JumpSound", 0.2f);
    IdelCount = 0;
    AnimationState = State::Complete;
}
void LionFigure_GamePlay::LionWhistle() {
    play("Blowing_Whistle");
    speech_.effect("WhistleSound", 0.44f);
    IdelCount = 0;
    DanceLoop = 0;
    AnimationState = State::Complete;
}
void LionFigure_GamePlay::LionWhistle_AddSubUFOMode() {
    LionWhistle();
    AnimationState = State::Normal;
}

// ---- hints and waiting

void LionFigure_GamePlay::Idle() {
    node().ownOrder = true;
    node().order = besideBoard().order;
    backToIdle();
    AnimationState = State::Normal;
}
void LionFigure_GamePlay::backToIdle() {
    play("Idle");
    IdelCount = 0;
}

Routine LionFigure_GamePlay::ShowingAlphabats(float time) {
    co_await seconds(time);
    play("Showing_Alphabets");
    AnimationState = State::Normal;
    SketingCount = 0;
}

void LionFigure_GamePlay::ShowingAlphabatsforMotivation() {
    play("Showing_Alphabets");
    AnimationState = State::Normal;
    SketingCount = 0;
    const RewardScreen* reward = ScreenManager::Instance().current();
    if (reward && reward->invitation) {
        if (!reward->invitation->empty()) speech_.praise(*reward->invitation);
        return;
    }
    speech_.praise(MotivationCountForSound == 0 ? "I believe in you" : "You Can Do It");
    MotivationCountForSound = 1 - MotivationCountForSound;
}

void LionFigure_GamePlay::HelpMeSolvePuzzle() {
    react("Object_Puzzle/Tk_N_Help_me_solve_this_puzzle");
    speech_.say(sounds().find("HelpMeSolvePuzzleSound"), 0.44f);
}

// ---- rewards

void LionFigure_GamePlay::StickerCollect() {
    play("Clapping");
    speech_.effect("ClapSound");
    AnimationState = State::StickerCollect;
}
void LionFigure_GamePlay::GiftCollect() {
    play("Blowing_Whistle");
    speech_.effect("WhistleSound", 0.44f);
    DanceLoop = 0;
    AnimationState = State::GiftCollect;
}
Routine LionFigure_GamePlay::GoodJobAnimation() {
    AnimationState = State::Complete;
    play("Dance_Reverse");
    co_await seconds(1.2f);
    play("Showing_Alphabets");
    co_await seconds(1.9f);
    play("Dance_Pose");
    DanceLoop = 0;
}
Routine LionFigure_GamePlay::DanceReverse() {
    AnimationState = State::Complete;
    play("Dance_Reverse");
    co_await seconds(0.4f);
    play("Idle");
}

// ---- coming and going

void LionFigure_GamePlay::standBesideBoard() {
    goHome();
    node().setActive(true);
    Idle();
}

void LionFigure_GamePlay::lendTo(Node& borrower, Vec2 at, float scale) {
    goHome();
    Loan::begin(node(), borrower, [self = Ref<LionFigure_GamePlay>(this)] {
        if (self) self->goHome();
    });
    node().setAnchored(at);
    node().setScale(scale / UsualScale);
    node().setActive(true);
    Idle();
}

void LionFigure_GamePlay::goHome() {
    if (!home_) home_ = node().parent();
    node().setActive(false);
    stopTweens(node());
    cancelCalls();
    node().setParent(*home_, Node::Keep::LocalPlace);
    node().setAnchors({0, 0}, {0, 0});
    node().setAnchored({besideBoard().x, GroundY});
    node().setScale(1);
    node().setTurn(0);
    node().setOpacity(1);
    MotivationAnimRunning = false;
}

void LionFigure_GamePlay::SideStepOutCC() {
    play("Screen_Exit");
    moveXTo(node(), OutsideX, SideStepSeconds).ease(Ease::InQuad);
}
void LionFigure_GamePlay::SideStepInCC() {
    if (AnimationState != State::Transacrion) play("Screen_Entry"); // else he is walking already, and walks on
    moveXTo(node(), besideBoard().x, SideStepSeconds);
}

bool LionFigure_GamePlay::NewTransitionAnimation() const { return besideBoard().walks; }

Routine LionFigure_GamePlay::LionTransation() { return NewTransitionAnimation() ? walkOn() : foolAbout(); }

Routine LionFigure_GamePlay::walkOn() {
    AnimationState = State::Transacrion;
    const Chain& walk = Chains[std::exchange(NewLionTransationCount, 1 - NewLionTransationCount) == 0 ? 3 : 2];
    play(std::string(walk.loop) + "_P");
    thisAudioSource->setClip(sounds().find("Tovik_Transition_Jump_Walk_Sound"));
    if (AudioManager::Instance().isSoundEnabled()) thisAudioSource->play();
    co_await seconds(1);
}

Routine LionFigure_GamePlay::foolAbout() {
    const int act = std::exchange(LionTransationCount, (LionTransationCount + 1) % 3);
    if (ScreenManager::Instance().WasTovikDancing()) play("Dance_Reverse");
    co_await seconds(0.34f);
    AnimationState = State::Transacrion; // not before: what ends meanwhile is no part of the act
    node().order = 9;
    if (act == 0) {
        play("Fan_On_Head_All");
        speech_.effect("FanInOutSound");
        speech_.effect("FanSound", 0.05f);
        speech_.effect("VoiceWhileHelicopter", 0.78f);
        co_await seconds(3.75f);
    } else if (act == 1) {
        play("Running_Animation");
        speech_.effect("LionRun1", 0.1f);
        speech_.effect("LionRun2", 0.6f);
        speech_.effect("LionRun1", 1.1f);
        speech_.effect("SkidSound", 1.6f);
        call("SkidParticle", 1.58f, [this] {
            ParticleSpawner::Instance().Spawn("sket_smoke", node(), {-49.4f, 0.3f});
        });
        co_await seconds(1);
    } else {
        SketingCount = 0;
        co_await seconds(0.1f);
        play("Skateboard_1");
        co_await seconds(3.2f);
    }
}

// ---- clips that a game chooses itself

void LionFigure_GamePlay::AddItUpMode_LionAnimation(std::string animationName, float delay) {
    if (animationName.find("Saying_No") != std::string::npos) return WrongAnimationCall();
    if (animationName.find("Clapping") != std::string::npos) speech_.effect("ClapSound");
    start(playLater(std::move(animationName), delay));
}
Routine LionFigure_GamePlay::playLater(std::string clip, float delay) {
    co_await seconds(delay);
    if (clip.empty())
        log("[LionFigure_GamePlay] Animation name is empty");
    else
        play(clip);
}

} // namespace abacoro
