#include "modes/column/sums/Questions.h"

#include <algorithm>

namespace abacoro::column {
namespace {

constexpr int Least = 10, Most = 99, Tries = 500;

bool IsTwoDigit(int number) { return number >= Least && number <= Most; }

template <class Question> ColumnSum workAs(QuestionGenerator::Pair pair) {
    return Question{pair.top, pair.bottom}.worked();
}

} // namespace

const QuestionGenerator AddQuestionGenerator{{{26, 17}, {37, 29}}, {34, 28}, IsValidAddQuestion, workAs<AddQuestion>};
const QuestionGenerator SubQuestionGenerator{{{33, 14}, {56, 28}}, {33, 14}, IsValidSubQuestion, workAs<SubQuestion>};

int ColumnSum::digitAt(Cell cell) const {
    if (cell == Cell::TopTens) return GetTens(top);
    if (cell == Cell::TopOnes) return GetOnes(top);
    if (cell == Cell::BottomTens) return GetTens(bottom);
    if (cell == Cell::BottomOnes) return GetOnes(bottom);
    const auto step = std::ranges::find(steps, cell, &Step::cell);
    return step == steps.end() ? 0 : step->digit;
}

ColumnSum AddQuestion::worked() const {
    return {.top = Addend1,
            .bottom = Addend2,
            .steps = {{Cell::ResultOnes, OnesPlaceDigit()}, {Cell::AboveTens, Carry()}, {Cell::ResultTens, TensSum()}}};
}

ColumnSum SubQuestion::worked() const {
    return {.top = Minuend,
            .bottom = Subtrahend,
            .borrows = true,
            .steps = {{Cell::AboveTens, Borrow_Tense()},
                      {Cell::BorrowedTen, GetTens(OnesAfterBorrow())},
                      {Cell::OldOnes, GetOnes(Minuend)},
                      {Cell::ResultOnes, OnesResult()},
                      {Cell::ResultTens, TensResult()}}};
}

bool IsValidAddQuestion(int a, int b) { return AddQuestion{a, b}.Carry() == 1 && IsTwoDigit(a + b); }

bool IsValidSubQuestion(int minuend, int subtrahend) {
    return IsTwoDigit(minuend) && IsTwoDigit(subtrahend) && GetOnes(minuend) != 0 &&
           GetOnes(minuend) < GetOnes(subtrahend) && IsTwoDigit(minuend - subtrahend);
}

ColumnSum QuestionGenerator::GetQuestionByLevel(int level, int questionIndex, const Chance& chance) const {
    if (level == 1 && std::size_t(questionIndex) < fixedTutorialQuestions.size())
        return work(fixedTutorialQuestions[std::size_t(questionIndex)]);
    for (int tried = 0; tried < Tries; ++tried)
        if (const Pair drawn{chance(Least, Most), chance(Least, Most)}; isValid(drawn.top, drawn.bottom))
            return work(drawn);
    return work(fallback);
}

} // namespace abacoro::column
