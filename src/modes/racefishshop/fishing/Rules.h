// What is asked, which numbers the fish carry, and which trick the dolphin shows.
#pragma once

#include <string_view>
#include <vector>

#include "base/Bag.h"
#include "modes/racefishshop/StagedSums.h"

namespace abacoro::racefishshop::fishing {

// One question after the other, with a fun level after every five in which any fish will do.
class Questions {
public:
    static constexpr int funLevelInterVal = 5; // catches in either

    void GetCurrentQuestion(std::string_view range, int QuestionCompleteCount);
    const Equation& equation() const { return sums_.currentEquation(); }
    bool isRight(int number) const { return isFunLevel_ || number == RightAnswer; }

    // Of four fish, one carries the result, and two come from each side.
    struct Carrier {
        int number;
        bool fromRight;
    };
    Carrier nextFish();

    void countCatch() { ++localQuestionCount; }
    bool isFull() const { return localQuestionCount >= funLevelInterVal; }
    float progress() const { return float(localQuestionCount) / funLevelInterVal; }
    bool isFunLevel() const { return isFunLevel_; }
    void setFunLevel(bool on);

private:
    void GenerateWrongPossibilities();

    StagedSums sums_;
    int RightAnswer = 0; // 0 from the beginning of the fun level until the next question
    std::vector<int> lstWrongAnsPosibilities;
    Bag<int> lstRightAnsInterval{{1, 2, 3, 4}};
    int localQuestionCount = 0;
    bool isFunLevel_ = false;
};

enum class DolphinState { Dance, Rotate1, Rotate2, LowJump };

// A trick that there is room for, where the dolphin is tapped at `x` on a screen of this width, `wayLeft` before the
// end of its way.
DolphinState chooseTrick(bool swimsLeft, float x, float wayLeft, float width);

} // namespace abacoro::racefishshop::fishing
