// The rules of the picture sums. Two things stand for two numbers: the first row holds only the first thing, which
// gives its value away, and the second row holds both.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace abacoro::puzzles::picturesums {

// Both totals lie in it.
struct Range {
    int minSum, maxSum;
};
Range rangeOf(std::string_view GameModeType);

// How often each thing stands in the rows.
struct Shape {
    int countRow1, firstInRow2, secondInRow2;
};

struct Puzzle {
    Shape shape{};
    std::array<int, 2> values{};      // of the two things; never the same
    std::array<int, 3> optionsList{}; // both values and a near miss, mixed

    int ansRow1() const { return shape.countRow1 * values[0]; }
    int ansRow2() const { return shape.firstInRow2 * values[0] + shape.secondInRow2 * values[1]; }
};

// `usedSums` are the second totals that the child has met lately: they are avoided, and the new one joins them.
Puzzle GeneratePuzzleValues(Range range, std::vector<int>& usedSums);

// A line as it is read: things, numbers and signs.
using Line = std::vector<std::string>;
inline const std::array<std::string, 2> Things{"first", "second"};
// 0 or 1; -1 for a number or a sign.
int thingOf(std::string_view word);

// What is added up in row 0 or 1.
Line termsOf(const Puzzle& puzzle, int row);
// Step by step from the two rows to the two values. A step that begins with one thing alone ends with its value.
std::vector<Line> workedSolution(const Puzzle& puzzle);

} // namespace abacoro::puzzles::picturesums
