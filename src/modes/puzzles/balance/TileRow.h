// The five weights to choose from. The finger takes a tile's piece along, and its twin stays in the row.
#pragma once

#include <vector>

#include "base/Stage.h"
#include "stage/scene/Node.h"

namespace abacoro::puzzles::balance {

class TileRow : public Component {
public:
    // The tiles grow or shrink away one after the other, in any order. Both tell how many seconds that takes.
    float popIn();
    float shrinkAway();

    void offer(std::vector<int> values);
    void clear();

    Node* pieceAt(const Node& hit) const;
    Node& pieceWith(int value) const; // one of those on offer
    int valueOf(const Node& piece) const;
    // The slot takes its look from this weight while it is empty.
    const Node& waitingLook() const;

    // The piece has gone into the slot: it lies on its twin again, at once.
    static void restock(Node& piece);
    static void refuse(const Node& piece); // its tile shakes its head

private:
    std::vector<Node*> shuffledTiles() const;

    std::vector<int> values_;
};

} // namespace abacoro::puzzles::balance
