// The twenty blocks in their columns, and all that they do together: they pop in, shake and drop when some have burst,
// and fill with honey in the end.
#pragma once

#include <vector>

#include "modes/puzzles/additup/Block.h"
#include "modes/puzzles/additup/Honeycomb.h"

namespace abacoro::puzzles::additup {

class Board : public Component {
public:
    Event<int> tapped;

    Block& block(int which) const { return *blocks_.at(std::size_t(which)); }
    // Whether the blocks answer a tap at all.
    void switchButtons(bool on);

    // What the cells hold runs out, one after the other; then the new numbers wait unseen.
    Routine prepare(Honeycomb comb);
    Routine AnimateGridTopToBottom(std::vector<int> order);
    // Everything is pushed away from the blocks that have burst, and what lay on them drops.
    Routine ShockwaveColumnAnimation(std::vector<int> burst, Honeycomb comb);
    Routine fillWithHoney();
    // The honey wobbles, column after column, until this is stopped.
    Routine wobble();

protected:
    void created() override;

private:
    Node& column(int which) const { return node().need("column" + std::to_string(which + 1)); }
    void sendHome(int which);

    std::vector<Ref<Block>> blocks_;
};

} // namespace abacoro::puzzles::additup
