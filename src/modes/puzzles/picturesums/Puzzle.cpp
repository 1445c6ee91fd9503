#include "modes/puzzles/picturesums/Puzzle.h"

#include <algorithm>
#include <optional>

#include "base/Chance.h"
#include "base/ExtentionMenthods.h"
#include "base/Lists.h"

namespace abacoro::puzzles::picturesums {
namespace {

using std::to_string;

constexpr std::array<Shape, 5> Shapes{{{3, 1, 2}, {4, 1, 3}, {3, 2, 1}, {4, 2, 2}, {4, 3, 1}}};
constexpr int Attempts = 100, NearMiss = 5;

int roundedUp(int amount, int parts) { return (amount + parts - 1) / parts; }

// Nothing if the first value leaves no room for a different second one.
std::optional<std::array<int, 2>> drawValues(Shape shape, Range range) {
    const int x = drawBetween(roundedUp(range.minSum, shape.countRow1), range.maxSum / shape.countRow1);
    const int taken = shape.firstInRow2 * x;
    const int least = std::max(1, roundedUp(range.minSum - taken, shape.secondInRow2));
    const int most = (range.maxSum - taken) / shape.secondInRow2;
    if (least > most || (least == most && least == x)) return std::nullopt;
    int y = drawBetween(least, most);
    if (y == x) y += y < most ? 1 : -1;
    return std::array{x, y};
}

// When about half of all totals have been used, they may come again.
bool takeIfFresh(int total, Range range, std::vector<int>& usedSums) {
    if (has(usedSums, total)) {
        if (int(usedSums.size()) < range.maxSum / 2) return false;
        usedSums.clear();
    }
    usedSums.push_back(total);
    return true;
}

int drawNearMiss(std::array<int, 2> values) {
    std::vector<int> misses;
    for (const int value : values)
        for (int miss = std::max(1, value - NearMiss); miss <= value + NearMiss; ++miss)
            if (miss != values[0] && miss != values[1]) misses.push_back(miss);
    return anyOf(misses);
}

Line added(int count, const std::string& term, Line line = {}) {
    for (int i = 0; i < count; ++i) {
        if (!line.empty()) line.push_back("+");
        line.push_back(term);
    }
    return line;
}

Line followed(Line line, const Line& rest) {
    line.insert(line.end(), rest.begin(), rest.end());
    return line;
}

} // namespace

Range rangeOf(std::string_view GameModeType) {
    if (GameModeType == "Medium") return {21, 50};
    if (GameModeType == "Hard") return {51, 100};
    return {1, 20};
}

// If no fresh total turns up, the last values that fit stand. Nearly every draw fits.
Puzzle GeneratePuzzleValues(Range range, std::vector<int>& usedSums) {
    Puzzle puzzle{.shape = anyOf(Shapes)};
    for (int attempt = 0; attempt < Attempts || puzzle.values[0] == 0; ++attempt) {
        const auto values = drawValues(puzzle.shape, range);
        if (!values) continue;
        puzzle.values = *values;
        if (takeIfFresh(puzzle.ansRow2(), range, usedSums)) break;
    }
    puzzle.optionsList = {puzzle.values[0], puzzle.values[1], drawNearMiss(puzzle.values)};
    ExtentionMenthods::Shuffle(puzzle.optionsList);
    return puzzle;
}

int thingOf(std::string_view word) { return word == Things[0] ? 0 : word == Things[1] ? 1 : -1; }

Line termsOf(const Puzzle& puzzle, int row) {
    if (row == 0) return added(puzzle.shape.countRow1, Things[0]);
    return added(puzzle.shape.secondInRow2, Things[1], added(puzzle.shape.firstInRow2, Things[0]));
}

std::vector<Line> workedSolution(const Puzzle& puzzle) {
    const int firsts = puzzle.shape.firstInRow2, seconds = puzzle.shape.secondInRow2;
    const int known = firsts * puzzle.values[0];
    const std::string x = to_string(puzzle.values[0]), total = to_string(puzzle.ansRow2());
    const std::string rest = to_string(puzzle.ansRow2() - known);
    std::vector<Line> steps{followed(termsOf(puzzle, 0), {"=", to_string(puzzle.ansRow1())}),
                            {Things[0], "=", x},
                            followed(termsOf(puzzle, 1), {"=", total}),
                            followed(added(seconds, Things[1], added(firsts, x)), {"=", total}),
                            followed(added(seconds, Things[1]), {"=", total, "−", to_string(known), "=", rest})};
    if (seconds > 1) steps.push_back({Things[1], "=", rest, "÷", to_string(seconds), "=", to_string(puzzle.values[1])});
    return steps;
}

} // namespace abacoro::puzzles::picturesums
