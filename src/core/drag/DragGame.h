// The life of the games in which an answer is dragged to its place: a board comes in, the child plays, all celebrate,
// the next board follows. What is asked, what is on a board and where its pieces belong is said by the classes derived
// from this one.
#pragma once

#include <string>
#include <vector>

#include "core/game/PieceGame.h"
#include "core/game/TextWidth.h"

namespace abacoro {

// How these games differ.
struct DragGameKind {
    const char* screenName;
    const char* panel; // template of the board
    float panelX = 0;  // where the board rests
    const char *counterKey, *helpKey;
    int certificate; // that its boards count towards; 0: none
    const char* intro;
    // Seconds from a new board to the game's name, on later boards to the name of what lies there, and from one piece
    // to the next. What a name is about has to be seen first.
    float introAfter = 0.4f, announcedAfter = 1.2f, pieceEvery = 0.15f;
    // Seconds between two hints, at first and once a piece has been let go; 0: ConstantData::HintDelay.
    float hintEvery = 0, hintAfterDrop = 0;
    // For how many seconds input rests while the right piece calls, after a drop, and once the board is solved.
    float blockWhileHinting = 1.45f, blockAfterDrop = 0.5f, blockWhenSolved = 2;
    float missHeardAfter = 0;  // seconds until the sound of a piece that was let go far from any place
    float quietWithin = 0;     // a piece that is let go so near its holder goes home without a sound
    bool countsPieces = false; // progress grows with every right piece, not with every solved board
    bool asksForAdult = false; // when a certificate comes
};

class DragGame : public PieceGame {
protected:
    void created() override;
    void activated() override;

    // Something that can be picked up and let go.
    struct Piece {
        Ref<Node> node; // what moves; it lies in a holder of its own, at its middle
        std::string value;
        bool isPlaced = false;
    };

    // ---- what a game adds
    virtual const DragGameKind& kind() const = 0;
    virtual void drawQuestion() = 0;
    // Puts the question on the new board. Once Tovik has spoken the child may begin, even if the last things are still
    // on their way.
    virtual Routine showBoard() = 0;
    virtual void playBegins() {}
    // What Tovik says while a board fills that is not the first one.
    virtual const char* announcement() const { return nullptr; }
    // Where the piece belongs that would be right now.
    virtual Node& target() const = 0;
    enum class Drop { Right, Wrong, Elsewhere };
    // What it means that a piece lies where it does.
    virtual Drop judge(const Piece& piece) = 0;
    // Where it would be right, or null.
    virtual Node* placeOf(const Piece& piece) const { return piece.value == rightAnswer() ? &target() : nullptr; }
    virtual void answeredWrong();
    // A right piece sets out for its place.
    virtual void place(Piece& piece) = 0;
    virtual bool isSolved() const = 0;
    // From the last right piece to the Next button.
    virtual Routine celebrate() = 0;
    // What the piece shows that would be right now.
    virtual std::string rightAnswer() const = 0;
    // Lets that piece call for attention.
    virtual Routine hint();
    void tapped(Node& hit) override;
    void pickedUp(Node& node) override;
    void slipped(Node& node) override;
    // From now on hints are due. A pause of 0 is the usual one.
    virtual void startHints(float every);

    // ---- for the boards
    Node& board() const { return *MainPanel; }
    bool hasPlayedBefore() const; // at least one right answer, ever
    void rememberPlayed();
    // What is solved moves to the middle of the screen. On tall screens it is large and stays above Tovik's head.
    static void lowerBoard(Node& solved, float y);
    // A dragged piece is reached by a target this far away.
    static constexpr float Reach = 2 * WorldUnit;

    std::vector<Piece> pieces;
    int solvedCount = 0; // the child's progress in this game
    int RetryCount = 0;  // wrong answers on this board

private:
    Routine nextRound(From from) override;
    Node* pieceAt(Node& hit) override;
    void dropped(Node& node) override;
    bool isRight(Node& node) override { return judge(pieceOf(node)) == Drop::Right; }
    Node* placeFor(Node& node) override { return placeOf(pieceOf(node)); }

    Piece& pieceOf(const Node& node);
    void makePanel();
    Routine build();
    Routine fill();
    Routine introduce();
    void countSolved();
    Routine OnComplete();

    Ref<Node> MainPanel;
    bool IsGameLoadFirst = false;
    bool isFilled_ = false; // the board is complete
};

} // namespace abacoro
