// The rules of the addition pyramid: four given numbers, and on every two neighbours a stone with their sum.
//
//           9
//         7   8
//       4   5   6
//     0   1   2   3
#pragma once

#include <array>
#include <cstddef>
#include <vector>

namespace abacoro::column::pyramid {

inline constexpr std::size_t StoneCount = 10, GivenCount = 4;
using PyramidValues = std::array<int, StoneCount>;

// One sum: the stone that is asked, and the two on which it stands.
struct Step {
    std::size_t asked, first, second;
};
// In the order in which they are asked.
inline constexpr std::array<Step, 6> Steps{{{4, 0, 1}, {5, 1, 2}, {6, 2, 3}, {7, 4, 5}, {8, 5, 6}, {9, 7, 8}}};

// The given numbers all differ: up to 5 in the first three levels, up to 9 from then on.
PyramidValues GeneratePyramidValues(int level);

// So many different numbers, nine at most, in random order; one of them is the sum. A sum of one digit gets company of
// one digit, a larger one numbers that are no more than 20 away.
std::vector<int> GenerateAnswerOptions(int sum, std::size_t count);

} // namespace abacoro::column::pyramid
