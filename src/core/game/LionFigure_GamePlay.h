// Tovik beside every game: he says no, claps, dances, whistles, shows his board and fools about between two tasks.
//
// No clip of his is looped. Each is played once, and at its end the next one follows from its name and from what is
// going on (AnimationState). Games only say what has happened.
#pragma once

#include <string>
#include <string_view>

#include "base/Singleton.h"
#include "core/game/Speech.h"
#include "stage/figure/Figure.h"
#include "stage/widgets/SoundSource.h"

namespace abacoro {

class LionFigure_GamePlay : public Singleton<LionFigure_GamePlay> {
public:
    // ---- answers
    void WrongAnimationCall();
    float WrongAnimationCall_WordProblem(); // how long it takes, in seconds
    // Claps at odd counts, dances at even ones; does nothing while he still praises or thinks.
    void MotivateAnimation(int count);
    void MotivateAnimationPuzzle(int count) { MotivateAnimation(count); }
    float CorrectAnimationCall_WordProblem(); // the next of five ways to say yes; how long it takes
    void DanceAnimationCall_WordProblem();
    void HappyJump();
    void LionWhistle(); // a dance without end follows
    void LionWhistle_AddSubUFOMode();

    // ---- hints and waiting
    void Idle();
    Routine ShowingAlphabats(float time); // shows his board after so many seconds
    void ShowingAlphabatsforMotivation(); // with a line that fits what is on the screen
    void HelpMeSolvePuzzle();

    // ---- rewards
    void StickerCollect();
    void GiftCollect();
    Routine GoodJobAnimation();
    Routine DanceReverse();

    // ---- coming and going
    // Games give his size in these units; beside a board he has the usual one.
    static constexpr float UsualScale = 25;
    void standBesideBoard(); // at home, on the left, and shown
    // He stands in a game's own screen, so far from the lower left corner of that node, until he is sent home or the
    // node is hidden or removed.
    void lendTo(Node& borrower, Vec2 at, float scale = UsualScale);
    void goHome(); // as he was at the start, and hidden
    void SideStepOutCC();
    void SideStepInCC();
    // What he does between two tasks; the game runs it as a routine of its own.
    Routine LionTransation();
    bool NewTransitionAnimation() const; // the open game has him walk

    // ---- clips that a game chooses itself
    void AddItUpMode_LionAnimation(std::string animationName, float delay);
    void AddSubUFOMode_LionAnimation(std::string animationName, float delay) {
        AddItUpMode_LionAnimation(std::move(animationName), delay);
    }

    // The child drags something: he waits quietly.
    bool isObjectiveMove = false;

    Child<Figure> LionSkeletonPlayer{this, ""};
    Child<SoundSource> thisAudioSource{this, ""};

protected:
    void started() override;
    void activated() override { isObjectiveMove = false; }

private:
    enum class State { Normal, Complete, Transacrion, StickerCollect, GiftCollect };

    void play(std::string_view clip);   // at once and once
    float react(std::string_view clip); // the same as an answer to the child; its length
    void backToIdle();
    Routine playLater(std::string clip, float delay);
    Routine walkOn();
    Routine foolAbout();

    // ---- what follows at the end of a clip
    void LionAnimationsCompleteCallbacks(const std::string& ended);
    void afterAnswer(const std::string& ended);
    void climbIdleLadder(const std::string& ended);
    void afterTask(const std::string& ended);
    void danceOn(const std::string& ended, bool holdsLast);
    void afterTransition(const std::string& ended);
    bool goOnInChain(const std::string& ended);

    Ref<Node> home_;
    Speech speech_{*this};
    State AnimationState = State::Normal;
    int IdelCount = 0;   // how far he is on the idle ladder
    int DanceLoop = 0;   // of the celebration
    int chainLoops_ = 0; // of a lead-in, loops and ending
    int SketingCount = 0;
    bool MotivationAnimRunning = false;

    // Whose turn it is; they go on from game to game.
    int WrongAnim = 0, CorrectAnim = 0, CorrectAnimDance = 0, MotivationCountForSound = 0;
    int LionTransationCount = 0, NewLionTransationCount = 0;
};

inline LionFigure_GamePlay& tovik() { return LionFigure_GamePlay::Instance(); }

} // namespace abacoro
