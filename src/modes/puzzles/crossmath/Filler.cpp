#include "modes/puzzles/crossmath/Filler.h"

#include <algorithm>

#include "base/Chance.h"
#include "base/ExtentionMenthods.h"

namespace abacoro::puzzles::crossmath {
namespace {

constexpr int RangeStart = 1, RangeEnd = 50; // of numbers that are drawn; those that follow from them may be larger
constexpr int Largest = 99, Tries = 100;

// From `least` to below `end`. If there is no such number it is `least`, and the sum is judged like any other.
int drawBelow(int least, int end) { return drawBetween(least, std::max(least, end - 1)); }

Numbers addition(Numbers known) {
    auto [a, b, c] = known;
    if (!a && !b && !c) {
        a = drawBelow(RangeStart, RangeEnd / 2);
        b = drawBelow(RangeStart, RangeEnd / 2);
    }
    if (!c) c = a && b ? a + b : drawBelow(a + b, RangeEnd);
    if (!a) a = b ? c - b : drawBelow(RangeStart, c - 1);
    return {a, b ? b : c - a, c};
}

Numbers subtraction(Numbers known) {
    auto [a, b, c] = known;
    if (!a && !b && !c) {
        a = drawBelow(RangeStart, RangeEnd);
        b = drawBelow(RangeStart, RangeEnd);
        if (a == b) ++a;
        if (b > a) std::swap(a, b);
    }
    if (!a) a = b && c ? b + c : drawBelow(b + c, RangeEnd);
    if (!b) b = c ? a - c : drawBelow(RangeStart, a);
    return {a, b, c ? c : a - b};
}

bool holds(const Equation& equation) {
    const auto [a, b, c] = equation.numbers;
    return (equation.sign == '+' ? a + b : a - b) == c && std::min({a, b, c}) >= 1 && std::max({a, b, c}) <= Largest;
}

} // namespace

std::optional<Equation> Filler::GenerateQuestions(Numbers known) {
    if (operatorIndex_ >= signs_.size()) {
        operatorIndex_ = 0;
        ExtentionMenthods::Shuffle(signs_);
    }
    const char sign = signs_[operatorIndex_];
    for (int i = 0; i < Tries; ++i) {
        const Equation equation{sign == '+' ? addition(known) : subtraction(known), sign};
        if (!holds(equation)) continue;
        ++operatorIndex_;
        return equation;
    }
    return std::nullopt;
}

} // namespace abacoro::puzzles::crossmath
