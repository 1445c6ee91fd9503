// The toy wagon that carries the grid. It knows how the puzzle looks, and nothing of whose turn it is.
#pragma once

#include <map>
#include <vector>

#include "modes/puzzles/crossmath/Block.h"
#include "modes/puzzles/crossmath/Puzzle.h"

namespace abacoro::puzzles::crossmath {

class Wagon : public Component {
public:
    Event<Place> blankTapped;

    // Its blocks take the place of those before. The used part of the grid lies in the middle, and lines run in the
    // direction in which the child's language is read.
    void load(const Puzzle& puzzle);
    Routine dropBlocks(); // they fall into their places, one after the other

    Block& block(Place place) const { return *blocks_.at(place); }
    std::vector<Ref<Node>> blocks() const;

    // Frames the blank and lights the sum from which it follows, whose blocks nod in the order of reading.
    void select(Place blank, const Span& sum);
    void deselect();
    Routine paintSolved(Span sum);

protected:
    void frame() override;

private:
    Routine nod(Span sum);

    std::map<Place, Ref<Block>> blocks_;
    Child<Node> grid_{this, "QuestionContainer"};
    Child<Node> cells_{this, "QuestionContainer/QuestionsGrid"};
    Child<Node> light_{this, "QuestionContainer/Light"};
    Child<Node> selectedBlock_{this, "QuestionContainer/selectedBlock"};
    Child<Node> frontWheel_{this, "Wheel_1"};
    Child<Node> backWheel_{this, "Wheel_2"};
};

} // namespace abacoro::puzzles::crossmath
