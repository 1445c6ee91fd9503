#include "modes/tracksnow/snow/AnswerPanelAnimation.h"

#include <algorithm>

#include "base/Chance.h"
#include "core/game/Hints.h"
#include "data/ConstantData.h"
#include "modes/tracksnow/snow/Acting.h"
#include "stage/figure/Figure.h"
#include "stage/scene/Template.h"

namespace abacoro::tracksnow::snow {
namespace {

const ComponentType<AnswerPanelAnimation> type{"AnswerPanelAnimation"};

constexpr float EntryDelays[BallsInRow] = {4.5f, 3.4f, 2.3f, 1.2f, 0};
constexpr float RestSeconds = 2, FollowSeconds = 0.4f, JoinAfter = 2;
constexpr int StepsWithoutHelp = 4, StepsAfterNoHelp = 3;
constexpr float BurstSeconds = 0.3f;
constexpr float PenguinComesIn = 0.05f, PenguinRises = 0.3f, PenguinAims = 1, BallFlies = 0.3f, PenguinDives = 500;
constexpr float ThrownScale = 0.18f;
constexpr Vec2 HandAside{40, 0};

} // namespace

void AnswerPanelAnimation::created() {
    for (JumpHelper* ball : node().allInChildren<JumpHelper>()) {
        if (!balls_.empty()) places_.push_back(ball->node().anchored().x);
        balls_.push_back(ball);
        ball->putAway();
        ball->tapped().subscribe(*this, [this, ball] { SnowBallClick(*ball); });
    }
}

std::vector<int> AnswerPanelAnimation::answerList() const {
    std::vector<int> numbers;
    for (const Ref<JumpHelper>& ball : balls_)
        if (ball->number > 0) numbers.push_back(ball->number);
    return numbers;
}

JumpHelper* AnswerPanelAnimation::ballWith(int number) const {
    const auto found = std::ranges::find(balls_, number, [](const Ref<JumpHelper>& ball) { return ball->number; });
    return found == balls_.end() ? nullptr : found->get();
}

// ---- the row

void AnswerPanelAnimation::InitialAnim(QuestionAnswerGeneration& sums, Node& penguin) {
    sums_ = sums;
    penguin_ = penguin;
    IdleCount_ = mistakes_ = 0;
    IdleHelp_ = hasEntered_ = false;
    allowInput_ = true;
    start(roll());
}

Routine AnswerPanelAnimation::roll() {
    const std::vector<int> numbers = firstNumbers(sums_->sum());
    RunningRoutine leader;
    for (std::size_t i = 0; i < BallsInRow; ++i) {
        balls_[i + 1]->number = numbers[i];
        leader = balls_[i + 1]->enter({places_.begin(), places_.begin() + long(i) + 1}, EntryDelays[i]);
    }
    co_await leader;
    co_await seconds(RestSeconds);
    hasEntered_ = true;
    if (sums_->sum().isTutorial && allowInput_) spawnHelp();
    co_await until([this] { return !sums_->sum().isTutorial; });

    while (true) {
        co_await seconds(RestSeconds);
        const bool isIdle = ++IdleCount_ > StepsWithoutHelp && ConstantData::isShowModeHint;
        const bool isHelpDue = isIdle || Hints::areDueAfter(mistakes_);
        if (isHelpDue && spawnHelp()) {
            IdleHelp_ = true;
            co_await until([this] { return !IdleHelp_; });
            continue;
        }
        // No ball helps: the next one may.
        if (isHelpDue) IdleCount_ = StepsAfterNoHelp;
        co_await step();
        co_await seconds(RestSeconds);
    }
}

// The new number is drawn at the last moment, for the sum as it stands then.
Routine AnswerPanelAnimation::step() {
    speech_.effect("Snow_Row_Hops");
    RunningRoutine leaving = balls_.back()->leave();
    for (std::size_t i = 1; i < BallsInRow; ++i) balls_[i]->moveOn(places_[i], FollowSeconds * float(BallsInRow - i));
    co_await seconds(JoinAfter);
    co_await leaving;
    JumpHelper& newcomer = *balls_.front();
    std::rotate(balls_.begin(), balls_.end() - 1, balls_.end());
    newcomer.number = newNumber(sums_->sum(), answerList());
    co_await newcomer.join(places_.front());
}

bool AnswerPanelAnimation::spawnHelp() {
    const std::optional<int> number = helpfulNumber(sums_->sum(), answerList());
    if (number) hand_.tap(ballWith(*number)->node(), HandAside);
    return number.has_value();
}

void AnswerPanelAnimation::StopAllAniamtions() {
    stopAll();
    for (const Ref<JumpHelper>& ball : balls_) {
        ball->burst();
        ball->putAway();
    }
}

// ---- taps

void AnswerPanelAnimation::SnowBallClick(JumpHelper& ball) {
    IdleCount_ = 0;
    if (!allowInput_ || sums_->isCelebrating()) return;
    allowInput_ = false;
    const bool isRight = sums_->ValidAnswer(ball.number);
    mistakes_ = isRight ? 0 : mistakes_ + 1;
    if (isRight && std::exchange(IdleHelp_, false)) hand_.hide();
    answered.raise(isRight);
    if (sums_->correctAnsCount() == TargetsPerClimb) {
        StopAllAniamtions();
        speech_.effect("Number_SnowBall_Blast");
    } else {
        start(isRight ? RightAnimation(ball) : WrongAnimation(ball));
    }
}

Routine AnswerPanelAnimation::WrongAnimation(Ref<JumpHelper> ball) {
    ball->shake();
    co_await seconds(JumpHelper::ShakeSeconds);
    allowInput_ = true;
}

Routine AnswerPanelAnimation::RightAnimation(Ref<JumpHelper> ball) {
    const int number = ball->number;
    const bool leavesNext = ball == balls_.back();
    hand_.hide();
    ball->burst();
    speech_.effect("Number_SnowBall_Blast");
    co_await seconds(BurstSeconds);
    const float spoken = speech_.sayNumber(number);
    if (sums_->isCelebrating()) {
        sums_->Resetter(spoken);
        start(rest());
    }
    if (!leavesNext || sums_->sum().isTutorial) {
        ball->number = penguinNumber(sums_->sum(), number, answerList());
        co_await callPenguin(ball);
    }
    allowInput_ = true;
    if (sums_->sum().isTutorial && hasEntered_) spawnHelp();
}

// Until the next target stands on its badge all numbers are pale, so that a child sees when its turn has come.
Routine AnswerPanelAnimation::rest() {
    for (const Ref<JumpHelper>& ball : balls_) ball->fadeNumber(true);
    co_await until([this] { return !sums_->isCelebrating(); });
    for (const Ref<JumpHelper>& ball : balls_) ball->fadeNumber(false);
}

// ---- the penguin

// He keeps away from the flag at which Tovik stands.
Node& AnswerPanelAnimation::penguinPoint() const {
    const Node& points = penguin_->parent()->need("penguinPoss");
    const int taken = sums_->correctAnsCount() - 1;
    int point = taken;
    while (point == taken) point = drawForShow(0, points.childCount() - 1);
    return points.child(point);
}

Routine AnswerPanelAnimation::callPenguin(Ref<JumpHelper> ball) {
    const Vec2 point = penguinPoint().anchored();
    Figure& figure = penguin_->need<Figure>("Figure");
    stopTweens(*penguin_);
    penguin_->setActive(true);
    penguin_->setAnchored(point - Vec2{0, penguin_->size().y});
    // He faces the gap that he is going to fill.
    penguin_->setScale({ball->node().position().x > penguin_->position().x ? 1.f : -1.f, 1});
    figure.play("Idle");
    co_await seconds(PenguinComesIn);
    speech_.effect("ObjectPopSound");
    co_await moveYTo(*penguin_, point.y, PenguinRises).ease(Ease::Linear);
    figure.play("Popup_Hit_2");
    co_await seconds(PenguinAims);

    Node& thrown = node().need("penguinSnowBall");
    thrown.setParent(ball->node());
    thrown.setPosition(figure.node().toCanvas()(figure.point("leftHand")));
    thrown.setScale(ThrownScale);
    thrown.setActive(true);
    scaleTo(thrown, 1, BallFlies).ease(Ease::Linear);
    co_await moveLocalTo(thrown, {}, BallFlies).ease(Ease::Linear);
    thrown.setActive(false);
    thrown.setParent(node());
    ball->appear();
    puff("Number_Snow_Blast_Penguin", ball->node());
    speech_.effect("Number_SnowBall_Blast");
    moveYTo(*penguin_, point.y - PenguinDives, PenguinRises).ease(Ease::Linear).thenHide();
}

} // namespace abacoro::tracksnow::snow
