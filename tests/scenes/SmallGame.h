// The smallest game there can be: two pieces, one target. It is built and registered like a real one, so that the tests
// of the screen stack, the game frame and the back key need no other.
#pragma once

#include "core/game/PieceGame.h"

namespace abacoro {

class SmallGame : public PieceGame {
public:
    int rounds = 0;

private:
    void created() override;
    void started() override { start(ask()); }
    Routine ask();
    Node* pieceAt(Node& hit) override;
    void dropped(Node& piece) override;
    bool isRight(Node& piece) override { return isOnTarget(piece) && &piece == right_.get(); }
    bool isOnTarget(const Node& piece) const;
    Routine solve();
    Routine nextRound(From from) override;

    Child<Node> board_{this, "Board"}, target_{this, "Board/Target"};
    Child<Node> right_{this, "Board/Left/Piece_3"}, wrong_{this, "Board/Right/Piece_4"};
};

} // namespace abacoro
