// The six games in which an answer is dragged to its place: counting with things, quiz and equation puzzle, each for
// addition and for subtraction.
//
// This class is their life: a board comes in, the child plays, the solved equation is read aloud, the next board
// follows. What differs between the six stands in one table (DragGames.cpp). What is on a board, and where its pieces
// belong, is said by the three classes derived from this one.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/game/PieceGame.h"
#include "modes/learning/Questions.h"
#include "stage/text/Text.h"

namespace abacoro::learning {

// How the six games differ.
struct DragGameKind {
    const char *screenName, *modeName;
    char sign;
    const char* panel; // template of the board
    float panelX;      // where the board rests
    const char *counterKey, *helpKey;
    int certificate;
    const char* intro;
    int largestNumber;
    float hintEvery;   // seconds; 0: ConstantData::HintDelay
    float waitForNext; // seconds from the fireworks to the Next button
    bool countsPieces; // progress grows with every right piece, not with every solved board

    const char* group() const { return sign == '+' ? "Add" : "Sub"; }
    static const DragGameKind& of(std::string_view modeName);
};

// Something that can be picked up and let go.
struct Piece {
    Ref<Node> node; // what moves; it lies in a holder of its own, at its middle
    std::string value;
    bool isPlaced = false;
};

// The story of all six. A derived class fills the board and judges where pieces are let go.
class DragGame : public PieceGame {
public:
    void OnReplay(); // the same question again

    void read(const Attributes& attributes) override; // mode="Adding Puzzle"

protected:
    void created() override;
    void activated() override;

    // ---- what a board adds
    // Puts the question on the new board, with the input gate closed. On a replay the answers keep their order.
    virtual Routine showBoard(bool isReplay) = 0;
    enum class Drop { Right, Wrong, Elsewhere };
    // Where a piece was let go. A right one is on its way to its place when this returns.
    virtual Drop judge(Piece& piece) = 0;
    virtual bool isSolved() const = 0;
    // It is solved: puts away what is in the way, so that the equation can be read aloud.
    virtual Routine clearBoard() = 0;
    // The parts of the equation in the order of reading; each has a machine and shows a text.
    virtual std::vector<Ref<Node>> equation() const = 0;
    // What the piece shows that would be right now.
    virtual std::string rightAnswer() const = 0;
    // Lets that piece call for attention. The child may take it at once: the gate stays open.
    virtual Routine hint();
    void tapped(Node& hit) override;
    void pickedUp(Node& node) override;
    // What Tovik says while a board fills that is not the first one.
    virtual const char* announcement() const { return nullptr; }

    // ---- for the boards
    const DragGameKind& kind() const { return *kind_; }
    Node& board() const { return *MainPanel; }
    bool hasPlayedBefore() const; // at least one right answer, ever
    void rememberPlayed();
    // The solved equation moves to the middle of the screen. On tall screens it is large and stays above Tovik's head.
    Routine lowerBoard(Ref<Node> equation, float y);
    // A dragged piece is reached by a target this far away.
    static constexpr float Reach = 2 * WorldUnit, Near = 0.6f * WorldUnit;

    Questions questions{'+', 50, false};
    std::vector<Piece> pieces;
    int solvedCount = 0; // the child's progress in this game

private:
    Routine nextRound(From from) override;
    void saveProgress() override;
    Node* pieceAt(Node& hit) override;
    void dropped(Node& node) override;
    void slipped(Node&) override { startHints(); }

    Piece& pieceOf(const Node& node);
    void makePanel();
    Routine build(bool isReplay);
    Routine introduce();
    void startHints();
    Routine OnComplete();

    const DragGameKind* kind_ = nullptr;
    Ref<Node> MainPanel;
    int RetryCount = 0;
    bool IsGameLoadFirst = false;
};

} // namespace abacoro::learning
