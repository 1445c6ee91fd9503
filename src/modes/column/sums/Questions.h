// The sums of the two column games, and the digits that a child writes to solve them. Every addition carries once and
// stays below a hundred; every subtraction borrows once.
#pragma once

#include <functional>
#include <vector>

namespace abacoro::column {

constexpr int GetOnes(int number) { return number % 10; }
constexpr int GetTens(int number) { return number / 10; }

// Where a digit stands on the paper.
enum class Cell {
    TopTens,
    TopOnes,
    BottomTens,
    BottomOnes,
    AboveTens,   // the carry, or the tens that are left when one is borrowed
    BorrowedTen, // above the ones, the first digit
    OldOnes,     // and the second
    ResultOnes,
    ResultTens,
};
constexpr int CellCount = int(Cell::ResultTens) + 1;

// A question of either game as it is worked on paper.
struct ColumnSum {
    struct Step {
        Cell cell;
        int digit;
    };
    int top = 0, bottom = 0;
    bool borrows = false;
    std::vector<Step> steps; // in the order of writing

    // What stands there in the end; 0 where nothing does.
    int digitAt(Cell cell) const;
    // One of the three small digits that rewrite the upper number.
    bool isBorrow(Cell cell) const { return borrows && cell >= Cell::AboveTens && cell <= Cell::OldOnes; }
};

struct AddQuestion {
    int Addend1 = 0, Addend2 = 0;

    int OnesSum() const { return GetOnes(Addend1) + GetOnes(Addend2); }
    int Carry() const { return GetTens(OnesSum()); }
    int OnesPlaceDigit() const { return GetOnes(OnesSum()); }
    int TensSum() const { return GetTens(Addend1) + GetTens(Addend2) + Carry(); }
    ColumnSum worked() const;
};

// Of a question that needs a borrow.
struct SubQuestion {
    int Minuend = 0, Subtrahend = 0;

    int Borrow_Tense() const { return GetTens(Minuend) - 1; }
    int OnesAfterBorrow() const { return GetOnes(Minuend) + 10; }
    int OnesResult() const { return OnesAfterBorrow() - GetOnes(Subtrahend); }
    int TensResult() const { return Borrow_Tense() - GetTens(Subtrahend); }
    ColumnSum worked() const;
};

bool IsValidAddQuestion(int a, int b);
bool IsValidSubQuestion(int minuend, int subtrahend);

struct QuestionGenerator {
    struct Pair {
        int top, bottom;
    };
    std::vector<Pair> fixedTutorialQuestions;
    Pair fallback; // when chance gives nothing that fits
    bool (*isValid)(int top, int bottom);
    ColumnSum (*work)(Pair);

    // Gives a whole number between two, both included.
    using Chance = std::function<int(int least, int most)>;
    // Level 1 begins with the tutorial's questions; all others are drawn.
    ColumnSum GetQuestionByLevel(int level, int questionIndex, const Chance& chance) const;
};
extern const QuestionGenerator AddQuestionGenerator, SubQuestionGenerator;

} // namespace abacoro::column
