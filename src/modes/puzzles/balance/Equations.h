// What the balance asks: two numbers on one side, and on the other one number and the one that is missing.
#pragma once

#include <cstddef>
#include <vector>

namespace abacoro::puzzles::balance {

constexpr std::size_t QuestionsPerLevel = 3, TileCount = 5;

// LeftA + LeftB = RightA + Answer
struct BalanceEquationData {
    int LeftA = 0, LeftB = 0, RightA = 0, Answer = 0;

    // Both sides hold the same pair, so the answer could be copied without adding.
    bool LeftAndRightSidesMatch() const;
    friend bool operator==(const BalanceEquationData&, const BalanceEquationData&) = default;
};

// The questions of a level, all different. Those of the first two levels are the same for every child.
std::vector<BalanceEquationData> BuildLevelEquations(int level);

// The answer and other digits, all different, in any order.
std::vector<int> drawTileValues(int answer);

} // namespace abacoro::puzzles::balance
