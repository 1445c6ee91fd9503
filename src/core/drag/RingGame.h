// A drag game with one open place, a ring with a question mark, and three pieces of which one belongs there. If its
// board has `Things`, the child can count them by tapping.
#pragma once

#include "core/drag/DragGame.h"
#include "core/drag/Things.h"

namespace abacoro {

class RingGame : public DragGame {
protected:
    // ---- what a game adds
    // It has a machine and a "ResultRing"; its first child holds the "Text".
    virtual Node& ring() const = 0;
    // How a value looks on a piece and in the ring.
    virtual void write(Text& text, const std::string& value) const;

    // ---- steps of `showBoard`
    // The pieces in these holders pop up.
    Routine offer(Ref<Node> holders, std::vector<std::string> values);
    // Of three numbers, the answer first: mixed, or for a child who has never played with the answer in that place.
    std::vector<std::string> laidOut(std::vector<int> options, int firstPlace) const;
    // A board that has its pieces on a "BlackBoard" at its side brings that in; it leaves with the right answer.
    void bringSideBoard();

    Ref<Things> things() const { return board().getInChildren<Things>(); }

    Node& target() const override { return ring(); }
    Drop judge(const Piece& piece) override;
    void place(Piece& piece) override;
    bool isSolved() const override;
    Routine hint() override;
    void playBegins() override;
    void tapped(Node& hit) override;

private:
    void clearPieces(const Piece& kept);

    Ref<Node> sideBoard_;
    int HintCount = 0;
    bool ISObjectClicked = false; // the child has found out that things can be tapped
};

} // namespace abacoro
