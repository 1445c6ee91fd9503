// The row of snowballs. Five stand in it, and every few seconds all hop on: one leaves on the right, and the sixth
// comes in on the left with a new number. A ball that is taken bursts, and the penguin throws a new one in its place.
#pragma once

#include <vector>

#include "core/game/HelpingHand.h"
#include "modes/tracksnow/snow/JumpHelper.h"
#include "modes/tracksnow/snow/QuestionAnswerGeneration.h"

namespace abacoro::tracksnow::snow {

class AnswerPanelAnimation : public Component {
public:
    // The first five balls hop in, for the sums of this sign. `penguin` waits behind the hill.
    void InitialAnim(QuestionAnswerGeneration& sums, Node& penguin);
    // After each tap that counted: whether the number was taken.
    Event<bool> answered;

    // From left to right, without those that have burst.
    std::vector<int> answerList() const;
    JumpHelper* ballWith(int number) const;

protected:
    void created() override;

private:
    Routine roll();
    Routine step();
    bool spawnHelp();
    void SnowBallClick(JumpHelper& ball);
    Routine RightAnimation(Ref<JumpHelper> ball);
    Routine WrongAnimation(Ref<JumpHelper> ball);
    Routine rest();
    Routine callPenguin(Ref<JumpHelper> ball);
    Node& penguinPoint() const;
    void StopAllAniamtions();

    Ref<QuestionAnswerGeneration> sums_;
    Ref<Node> penguin_;
    std::vector<Ref<JumpHelper>> balls_; // the first one waits outside
    std::vector<float> places_;
    Speech speech_{*this};
    HelpingHand hand_{*this};
    int IdleCount_ = 0;     // steps since the last tap
    int mistakes_ = 0;      // since a ball was taken
    bool IdleHelp_ = false; // the row stands still for the hand
    bool allowInput_ = false, hasEntered_ = false;
};

} // namespace abacoro::tracksnow::snow
