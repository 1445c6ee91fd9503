// Finds the sign and the numbers of one sum, around those that crossing sums have put there already.
#pragma once

#include <array>
#include <optional>

namespace abacoro::puzzles::crossmath {

// First number, second number, result. Where a sum is asked for, 0 stands for one that is still free.
using Numbers = std::array<int, 3>;

struct Equation {
    Numbers numbers;
    char sign; // '+' or '-'
};

// The signs take turns: of every two sums that follow each other, one adds and one takes away.
class Filler {
public:
    void beginPuzzle() { signs_ = {'+', '-'}; }
    // A true sum of numbers from 1 to 99 that keeps the known ones. With none known there always is one.
    std::optional<Equation> GenerateQuestions(Numbers known);

private:
    std::array<char, 2> signs_{'+', '-'};
    std::size_t operatorIndex_ = 0;
};

} // namespace abacoro::puzzles::crossmath
