// The pyramid on the screen: its stones, the wall behind them, the arrows between the rows, and the plus signs and the
// red frame that show which two stones make the one above.
#pragma once

#include <vector>

#include "modes/column/pyramid/PyramidBox.h"

namespace abacoro::column::pyramid {

class PyramidBoard : public Component {
public:
    PyramidBox& box(std::size_t index) const { return *boxes_.at(index); }
    std::vector<Ref<Node>> stones() const;

    // Back at its place with new numbers, and nothing of it is seen.
    void prepare(const PyramidValues& values);
    void dropStones(const EntryStyle& style);
    void raiseWall();
    void growArrows();

    // `step` counts the Steps.
    void ask(std::size_t step);
    Routine markPair(std::size_t step);
    void unmarkPair(std::size_t step);

    void fadeAway();
    void stayBehind(float after); // passes with the ground, when the desert begins to move in so many seconds

protected:
    void created() override;

private:
    void dip();

    std::vector<Ref<PyramidBox>> boxes_;
    std::vector<Ref<Node>> arrows_, signs_;
    Child<Node> wall_{this, "ShadowBox"};
    Child<Node> frame_{this, "RedBox"};
};

} // namespace abacoro::column::pyramid
