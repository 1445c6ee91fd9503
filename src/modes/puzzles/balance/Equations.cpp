#include "modes/puzzles/balance/Equations.h"

#include <algorithm>

#include "base/Chance.h"
#include "base/Lists.h"

namespace abacoro::puzzles::balance {
namespace {

constexpr int SmallestTotal = 2, LargestTotal = 9;

BalanceEquationData GenerateRandomEquation() {
    const int total = drawBetween(SmallestTotal, LargestTotal);
    const int right = drawBetween(1, total - 1);
    const int left = drawBetween(1, total - 1);
    return {left, total - left, right, total - right};
}

template <class Value> void addIfNew(std::vector<Value>& values, const Value& value) {
    if (!has(values, value)) values.push_back(value);
}

} // namespace

bool BalanceEquationData::LeftAndRightSidesMatch() const {
    return std::minmax(LeftA, LeftB) == std::minmax(RightA, Answer);
}

std::vector<BalanceEquationData> BuildLevelEquations(int level) {
    if (level == 1) return {{5, 2, 4, 3}, {4, 2, 3, 3}, {3, 4, 5, 2}};
    if (level == 2) return {{5, 2, 4, 3}, {4, 2, 3, 3}, {6, 1, 4, 3}};
    std::vector<BalanceEquationData> equations;
    while (equations.size() < QuestionsPerLevel)
        if (const auto drawn = GenerateRandomEquation(); !drawn.LeftAndRightSidesMatch()) addIfNew(equations, drawn);
    return equations;
}

std::vector<int> drawTileValues(int answer) {
    std::vector<int> values{answer};
    while (values.size() < TileCount) addIfNew(values, drawBetween(0, 9));
    return shuffled(values);
}

} // namespace abacoro::puzzles::balance
