#include "modes/racefishshop/fishing/Rules.h"

#include "base/Chance.h"
#include "base/ExtentionMenthods.h"
#include "data/ConstantData.h"

namespace abacoro::racefishshop::fishing {

void Questions::GetCurrentQuestion(std::string_view range, int QuestionCompleteCount) {
    sums_.takeHead(range, QuestionCompleteCount);
    RightAnswer = sums_.RightAnswer();
    GenerateWrongPossibilities();
}

// The next question's result is among them twice, so that it may be swimming already when it is asked for.
void Questions::GenerateWrongPossibilities() {
    std::vector<int>& band = lstWrongAnsPosibilities;
    band = sums_.GenerateWrongPossibilities();
    if (!sums_.lstEquations().empty()) band.insert(band.end(), 2, sums_.lstEquations().front().result());
    ExtentionMenthods::Shuffle(band);
}

Questions::Carrier Questions::nextFish() {
    const int turn = lstRightAnsInterval.draw();
    const bool fromRight = turn % 2 == 1;
    if (turn == 1) return {RightAnswer != 0 ? RightAnswer : drawBetween(1, 9), fromRight};
    if (lstWrongAnsPosibilities.empty()) GenerateWrongPossibilities();
    const int number = lstWrongAnsPosibilities.back();
    lstWrongAnsPosibilities.pop_back();
    return {number, fromRight};
}

void Questions::setFunLevel(bool on) {
    isFunLevel_ = on;
    localQuestionCount = 0;
    RightAnswer = 0;
}

DolphinState chooseTrick(bool swimsLeft, float x, float wayLeft, float width) {
    using enum DolphinState;
    const float half = width / 2;
    const bool canJump = swimsLeft ? wayLeft > half + 350 : wayLeft > half + 100 && x > -300;
    const bool canDance = swimsLeft && x > 150 && x < half - 200;
    if (canDance) return canJump && ConstantData::GetRandomBoolean() ? LowJump : Dance;
    if (canJump) return LowJump;
    return wayLeft < 100 || ConstantData::GetRandomBoolean() ? Rotate2 : Rotate1;
}

} // namespace abacoro::racefishshop::fishing
