// What the vending machine asks, and what there is to pay at the till.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "modes/racefishshop/StagedSums.h"

namespace abacoro::racefishshop::shopping {

constexpr int ItemsOfATrip = 3;

// A child's first three questions stay below ten and differ from each other, and the first two of them are sums. Later
// ones are any of the chosen range. `solved` counts those of all trips.
class VendingQuestions {
public:
    Equation GetCurrentQuestion(std::string_view range, int solved);
    // This result and two other numbers below the end of the range, shuffled.
    std::vector<int> optionsFor(int RightAnswer) const;

private:
    void fill(int largest);

    std::vector<Equation> lstEquations;
    int RandomNumberEndRange = 0;
};

int drawPrice();

// It is paid exactly: there is no change.
class Bill {
public:
    // Tells how the till works it out: {"12"} for the first price, then {"12", "+", "7", "=", "19"}.
    std::vector<std::string> add(int price);
    // False, and nothing is counted, if that is more than is still owed.
    bool pay(int value);

    int total() const { return total_; }
    int paid() const { return paid_; }
    int owed() const { return total_ - paid_; }
    bool isSettled() const { return owed() == 0; }

private:
    int total_ = 0, paid_ = 0;
};

} // namespace abacoro::racefishshop::shopping
