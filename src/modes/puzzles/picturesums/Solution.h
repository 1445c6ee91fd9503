// The chalkboard that shows how a puzzle is solved. It covers the stall, and its steps appear one after the other.
#pragma once

#include "core/game/Speech.h"
#include "modes/puzzles/picturesums/Puzzle.h"
#include "modes/puzzles/picturesums/Stock.h"

namespace abacoro::puzzles::picturesums {

class Solution : public Component {
public:
    void open(const Puzzle& puzzle, const Pictures& pictures);
    void close();
    bool isOpen() const { return isOpen_; }

private:
    Routine revealSteps();

    bool isOpen_ = false; // no longer while it shrinks away
    Speech speech_{*this};
    Child<Node> steps_{this, "Steps"};
};

} // namespace abacoro::puzzles::picturesums
