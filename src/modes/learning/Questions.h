// Draws the sums and differences of the six games.
#pragma once

#include <string_view>
#include <vector>

#include "core/game/Equation.h"

namespace abacoro::learning {

// The question of the moment, with the answers to choose from. It remembers what was asked; each game has its own.
class Questions {
public:
    // Numbers never exceed `largest`. Some games throw away half a pool when the widest stage begins.
    Questions(char sign, int largest, bool renewsAtWidest)
        : now_{0, 0, sign}, largest_(largest), renews_(renewsAtWidest) {}

    // The next question, never the same twice in a row, of a child who has solved so many. `range` is "1-5", "1-10",
    // "1-20" or "1-50".
    void draw(std::string_view range, int solved);

    const Equation& equation() const { return now_; }
    // Three different numbers, the result first.
    const std::vector<int>& options() const { return options_; }

private:
    Equation now_;
    int largest_;
    bool renews_;
    std::vector<int> options_;
    std::vector<Equation> pool_; // subtractions that have not been asked yet
};

} // namespace abacoro::learning
