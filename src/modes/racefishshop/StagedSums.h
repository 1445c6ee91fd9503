// The sums and differences of the car race, the fishing game and the card reader. Their numbers grow in stages.
#pragma once

#include <string_view>
#include <vector>

#include "core/game/Equation.h"

namespace abacoro::racefishshop {

// A pool of equations, no two alike, and the question of the moment with wrong answers near its result. Each game has
// its own. `range` is "1-5", "1-10", "1-20" or "1-50" (anything else counts as "1-10") and is read, like the number of
// completed questions, only when the pool is empty.
class StagedSums {
public:
    // The next of the pool's first five sums and five differences, which come round again in a new order.
    void GetCurrentQuestion(std::string_view range);
    // Takes the first equation out of the pool.
    void takeHead(std::string_view range, int QuestionCompleteCount);

    const Equation& currentEquation() const { return current_; }
    int RightAnswer() const { return current_.result(); }
    // Four or more different numbers, newly shuffled at each call; the result is not among them.
    std::vector<int> GenerateWrongPossibilities() const;
    // The result and two wrong answers.
    std::vector<int> GetAnswer() const;
    const std::vector<Equation>& lstEquations() const { return pool_; }

private:
    void fill(std::string_view range, int completed);
    void GenerateEquation(std::vector<int> lstNumbers1, std::vector<int> lstNumbers2, int NoOfEqu);

    std::vector<Equation> pool_, lstEquationsInGame;
    Equation current_;
    int RandomNumberEndRange = 0;
};

} // namespace abacoro::racefishshop
