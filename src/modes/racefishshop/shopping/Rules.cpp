#include "modes/racefishshop/shopping/Rules.h"

#include <algorithm>

#include "base/Chance.h"
#include "base/ExtentionMenthods.h"
#include "base/Lists.h"

namespace abacoro::racefishshop::shopping {
namespace {

constexpr int GentleQuestions = 3, GentleLargest = 9, SumsFirst = 2;
constexpr std::size_t Options = 3;
constexpr int HighestPrice = 25;

int endOf(std::string_view range) { return range == "1-5" ? 5 : range == "1-20" ? 20 : range == "1-50" ? 50 : 10; }

} // namespace

Equation VendingQuestions::GetCurrentQuestion(std::string_view range, int solved) {
    if (solved >= GentleQuestions)
        fill(endOf(range));
    else if (lstEquations.empty())
        fill(std::min(endOf(range), GentleLargest));
    ExtentionMenthods::Shuffle(lstEquations);
    const auto taken =
        solved < SumsFirst ? std::ranges::find(lstEquations, '+', &Equation::sign) : lstEquations.begin();
    const Equation question = *taken;
    lstEquations.erase(taken);
    return question;
}

void VendingQuestions::fill(int largest) {
    RandomNumberEndRange = largest;
    lstEquations.clear();
    for (int a = 1; a <= largest; ++a)
        for (int b = 1; b <= largest; ++b) {
            if (a + b <= largest) lstEquations.push_back({a, b, '+'});
            if (a > b) lstEquations.push_back({a, b, '-'});
        }
}

std::vector<int> VendingQuestions::optionsFor(int RightAnswer) const {
    std::vector<int> options{RightAnswer};
    while (options.size() < Options) {
        const int drawn = drawBetween(1, RandomNumberEndRange - 1);
        if (!has(options, drawn)) options.push_back(drawn);
    }
    return shuffled(options);
}

int drawPrice() { return drawBetween(1, HighestPrice); }

std::vector<std::string> Bill::add(int price) {
    const int before = std::exchange(total_, total_ + price);
    if (before == 0) return {std::to_string(price)};
    return {std::to_string(before), "+", std::to_string(price), "=", std::to_string(total_)};
}

bool Bill::pay(int value) {
    if (value > owed()) return false;
    paid_ += value;
    return true;
}

} // namespace abacoro::racefishshop::shopping
