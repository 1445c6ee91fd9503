// What a duel asks: twenty sums of the kinds that were ticked, and four answers for each.
#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "core/game/Equation.h"

namespace abacoro::practice::duel {

constexpr std::size_t TotalQuestions = 20;

struct DualEquationDetails : Equation {
    bool isPlayerLeft_Correct = false, isPlayerRight_Correct = false;

    friend bool operator==(const DualEquationDetails&, const DualEquationDetails&) = default;
};
using Equations = std::vector<DualEquationDetails>;
using Options = std::array<int, 4>;

// One digit for each kind: 1 and 2 add, 3 and 4 subtract; 1 and 3 stay below ten. Any other sign counts as a 2. The
// kinds get even shares, and no sum comes twice.
Equations GenerateQuestions(std::string_view selectedDifficulty);

// Four different numbers in any order, the answer among them.
Options GenerateAnswerOptions(int currentAns);

} // namespace abacoro::practice::duel
