// What stands on one practice board: six equations with one number hidden in each, and the strip of seven numbers to
// choose from. The number of every open row is always on the strip.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/game/Equation.h"

namespace abacoro::practice {

enum class Level {
    Beginner,     // results are asked, one row after the other
    Intermediate, // results are asked, in any order
    Advance,      // any of the three numbers is asked, in any order
};
// By the name that the level popup gives it, in any letter case; beginner if there is no such name.
Level levelNamed(std::string_view name);

struct EquationDetail : Equation {
    int hiddenPlace = 3; // 1 and 2 are the operands, 3 is the result
    bool isSolved = false;

    int number(int place) const { return place == 1 ? first : place == 2 ? second : result(); }
    int hidden() const { return number(hiddenPlace); }
};

struct Exercise {
    char sign = '+';
    Level level = Level::Beginner;
    bool hasTwoDigits = false; // then nothing is carried or borrowed, and the range does not count
    std::string range;         // "1-5", "1-10", "1-20" or "1-50"
};

class Sheet {
public:
    static constexpr int RowCount = 6, StripLength = 7;

    explicit Sheet(Exercise exercise);

    const std::vector<EquationDetail>& rows() const { return lstEquations; }
    const EquationDetail& row(int index) const { return lstEquations.at(std::size_t(index)); }
    const std::vector<int>& strip() const { return lstOfBottomAns; }
    int solvedCount() const;
    bool isSolved() const { return solvedCount() == RowCount; }
    // It is open, and the level lets the child answer it now.
    bool isAsked(int row) const;

    enum class Verdict { Right, Wrong, NotAsked };
    // A number is offered to a row. A right one solves it; the strip gets another number in its place and is mixed.
    Verdict answer(int row, int number);
    // Brings the first row's number to the front of the strip, where the helping hand starts.
    void leadWithFirstAnswer();

private:
    void GenerateEquationAndSet();
    bool isNew(const Equation& candidate) const;
    void fillStrip();

    Exercise exercise_;
    std::vector<EquationDetail> lstEquations;
    std::vector<int> lstOfBottomAns;
};

} // namespace abacoro::practice
