// The six games in which an answer is dragged to its place: counting with things, quiz and equation puzzle, each for
// addition and for subtraction.
//
// This class is their life: a board comes in, the child plays, the solved equation is read aloud, the next board
// follows. What differs between the six stands in one table (DragGames.cpp). What is on a board, and where its pieces
// belong, is said by the three classes derived from this one.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Singleton.h"
#include "core/game/ButterflyAnim.h"
#include "modes/learning/Questions.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro::learning {

// How the six games differ.
struct DragGameKind {
    const char *screenName, *modeName;
    char sign;
    const char* panel; // template of the board
    float panelX;      // where the board rests
    const char *counterKey, *helpKey;
    int certificate;
    const char *intro, *handPicture;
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

// The frame of all six. A derived class fills the board and judges where pieces are let go; touches, hints, the way on
// and the child's report are looked after here.
class DragGame : public Component {
public:
    // The way on: after Next, a reward or the certificate's notice. It counts once for every solved board.
    void OnNextScreen();
    void OnReplay(); // the same question again
    Routine OnClose();

    void read(const Attributes& attributes) override; // mode="Adding Puzzle"

protected:
    void created() override;
    void activated() override;
    void deactivated() override;
    void frame() override;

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
    // A tap on something that is no piece.
    virtual void tapped(Node& hit);
    virtual void pickedUp(Piece&) {}
    // What Tovik says while a board fills that is not the first one.
    virtual const char* announcement() const { return nullptr; }

    // ---- for the boards
    const DragGameKind& kind() const { return *kind_; }
    Node& board() const { return *MainPanel; }
    bool hasPlayedBefore() const; // at least one right answer, ever
    void rememberPlayed();
    void PlayClip(const char* clip, float delay = 0);
    void PlayObjectSound(std::string_view number); // a number or a sign, as it is spoken
    void popUp(Node& thing);
    // A finger shows a child who has never played what to do with this piece.
    void showHand(const Piece& piece, Node& target);
    void hideHand();
    Routine pointAt(Ref<Node> thing); // the hand taps it a few times
    void startHints();
    void stopHints();
    // The piece sits at its target, flashes and melts into it.
    Routine settle(Ref<Node> piece, Ref<Node> target);
    // The solved equation moves to the middle of the screen. On tall screens it is large and stays above Tovik's head.
    Routine lowerBoard(Ref<Node> equation, float y);
    // A dragged piece is reached by a target this far away.
    static constexpr float Reach = 2 * WorldUnit, Near = 0.6f * WorldUnit;

    Questions questions{'+', 50, false};
    std::vector<Piece> pieces;
    int solvedCount = 0; // the child's progress in this game

private:
    enum class Phase { Building, Playing, Celebrating, WaitingForNext, Notice, Reward };

    Node* outside(const char* path) const; // of what all games share: scenery, Tovik
    void showSurroundings(bool shown);
    void saveProgress();
    Node* makePanel(float x);
    void sendAway(Node& panel);
    void endCelebration();
    Routine nextBoard();
    Routine build(bool isReplay);
    Routine introduce();
    Routine OnComplete();
    Routine readAloud();
    Routine wave();

    void OnTouchStart(const Touch& touch);
    void takeUpEarlyTouch();
    Piece* pieceAt(const Node& hit);
    void OnTouchEnd();
    void putBack(bool withSound);
    void sendHome(Piece& piece);
    Routine lead(Ref<Node> hand, Ref<Node> piece, Ref<Node> target);
    void lift(Piece& piece);
    void lower();

    const DragGameKind* kind_ = nullptr;
    Phase phase_ = Phase::Building;
    Ref<ButterflyAnim> butterfly_; // until the first piece is let go
    Ref<Node> MainPanel, Confitti, HelpObject, Toy_Trail;
    Piece* held_ = nullptr;
    int targetFingerId = -1;
    std::optional<Touch> early_; // began while the last tap was still being answered
    int RetryCount = 0;
    bool IsGameLoadFirst = false;

    Child<Node> NxtBtn{this, "GamePlayClose/NextButton"};
    Child<Node> ReplayBtn{this, "GamePlayClose/ReplayButton"};
    Child<Node> closeBtn{this, "GamePlayClose/Slider"};
};

} // namespace abacoro::learning
