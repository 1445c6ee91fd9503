#include "modes/practice/board/Sheet.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <optional>

#include "base/Chance.h"
#include "base/ExtentionMenthods.h"
#include "base/Lists.h"

namespace abacoro::practice {
namespace {

constexpr int SmallestOfTwoDigits = 10, LargestOfTwoDigits = 50;
constexpr int LargestAddend = 39, LargestMinuend = 29; // of two digits

// Numbers stay below the end of their range.
int largestOf(std::string_view range) { return range == "1-5" ? 4 : range == "1-20" ? 19 : range == "1-50" ? 49 : 9; }

std::optional<Equation> tryPlain(char sign, int largest) {
    const int first = drawBetween(1, largest);
    const Equation drawn{first, drawBetween(1, sign == '+' ? largest : first), sign};
    if (drawn.result() < 1 || drawn.result() > largest) return std::nullopt;
    return drawn;
}

std::optional<Equation> tryTwoDigits(char sign) {
    const int first = drawBetween(SmallestOfTwoDigits, sign == '+' ? LargestAddend : LargestMinuend);
    const int second = drawBetween(SmallestOfTwoDigits, sign == '+' ? LargestAddend : first);
    const Equation drawn{first, second, sign};
    const bool crossesTen = sign == '+' ? first % 10 + second % 10 > 9 : first % 10 < second % 10;
    if (crossesTen || drawn.result() < SmallestOfTwoDigits || drawn.result() > LargestOfTwoDigits) return std::nullopt;
    return drawn;
}

} // namespace

Level levelNamed(std::string_view name) {
    const auto is = [&](std::string_view lower) {
        return std::ranges::equal(name, lower, {}, [](unsigned char letter) { return char(std::tolower(letter)); });
    };
    return is("advance") ? Level::Advance : is("intermediate") ? Level::Intermediate : Level::Beginner;
}

Sheet::Sheet(Exercise exercise) : exercise_(std::move(exercise)) {
    GenerateEquationAndSet();
    for (const EquationDetail& equation : lstEquations) lstOfBottomAns.push_back(equation.hidden());
    fillStrip();
}

// The search ends: even the narrowest range has six equations of either sign.
void Sheet::GenerateEquationAndSet() {
    std::array<int, RowCount> places{1, 1, 2, 2, 3, 3};
    if (exercise_.level == Level::Advance)
        ExtentionMenthods::Shuffle(places);
    else
        places.fill(3);
    while (lstEquations.size() < places.size()) {
        const std::optional<Equation> drawn = exercise_.hasTwoDigits
                                                  ? tryTwoDigits(exercise_.sign)
                                                  : tryPlain(exercise_.sign, largestOf(exercise_.range));
        if (drawn && isNew(*drawn)) lstEquations.push_back({*drawn, places[lstEquations.size()]});
    }
}

bool Sheet::isNew(const Equation& candidate) const {
    return std::ranges::none_of(lstEquations, [&](const Equation& known) {
        return known.result() == candidate.result() && (exercise_.hasTwoDigits || known.first == candidate.first);
    });
}

void Sheet::fillStrip() {
    // The narrowest range has too few numbers of its own to fill a strip.
    const int least = exercise_.hasTwoDigits ? SmallestOfTwoDigits : 1;
    const int most = exercise_.hasTwoDigits ? LargestOfTwoDigits : std::max(largestOf(exercise_.range), 9);
    while (lstOfBottomAns.size() < StripLength) {
        const int filler = drawBetween(least, most);
        if (!has(lstOfBottomAns, filler)) lstOfBottomAns.push_back(filler);
    }
    ExtentionMenthods::Shuffle(lstOfBottomAns);
}

void Sheet::leadWithFirstAnswer() {
    const auto found = std::ranges::find(lstOfBottomAns, row(0).hidden());
    if (found != lstOfBottomAns.end()) std::iter_swap(lstOfBottomAns.begin(), found);
}

int Sheet::solvedCount() const { return int(std::ranges::count(lstEquations, true, &EquationDetail::isSolved)); }

bool Sheet::isAsked(int index) const {
    return exercise_.level == Level::Beginner ? index == solvedCount() : !row(index).isSolved;
}

Sheet::Verdict Sheet::answer(int index, int number) {
    if (row(index).isSolved) return Verdict::NotAsked;
    if (row(index).hidden() != number) return Verdict::Wrong;
    if (!isAsked(index)) return Verdict::NotAsked;
    lstEquations[std::size_t(index)].isSolved = true;
    lstOfBottomAns.erase(std::ranges::find(lstOfBottomAns, number));
    fillStrip();
    return Verdict::Right;
}

} // namespace abacoro::practice
