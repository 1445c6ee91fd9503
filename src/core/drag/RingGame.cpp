#include "core/drag/RingGame.h"

#include <algorithm>

#include "base/Nodes.h"
#include "content/locale/ArabicLanguageController.h"
#include "core/drag/Numbers.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"

namespace abacoro {
namespace {

constexpr float QuestionEvery = 4;
constexpr float SideBoardRests = 375, SideBoardGone = 1000, SideBoardTakes = 1;
constexpr float ShrinkSeconds = 0.2f, SideBoardLeavesAfter = 0.12f;
constexpr float AnswerAfter = 0.2f; // the piece hides the question mark by then
constexpr float ThingsRestAfter = 0.7f;

} // namespace

// ---- the board

void RingGame::write(Text& text, const std::string& value) const { ArabicLanguageController::showNumber(text, value); }

void RingGame::bringSideBoard() {
    sideBoard_ = board().need("BlackBoard");
    speech.effect("SlideSound");
    moveXTo(*sideBoard_, SideBoardRests, SideBoardTakes).ease(Ease::OutCubic);
}

std::vector<std::string> RingGame::laidOut(std::vector<int> options, int firstPlace) const {
    if (hasPlayedBefore())
        drag::shuffleSlots(options);
    else
        std::swap(options.front(), options[std::size_t(firstPlace)]);
    std::vector<std::string> values;
    for (const int number : options) values.push_back(std::to_string(number));
    return values;
}

Routine RingGame::offer(Ref<Node> holders, std::vector<std::string> values) {
    std::vector<Text*> labels;
    for (const std::string& value : values) {
        Node& piece = holders->child(int(pieces.size())).child(0);
        labels.push_back(&piece.need<Text>("Text"));
        write(*labels.back(), value);
        pieces.push_back({piece, value});
    }
    evenOut(labels);
    for (const Piece& piece : pieces) {
        if (&piece != &pieces.front()) co_await seconds(kind().pieceEvery);
        if (isSolved()) co_return; // a quick child
        popUp(*piece.node);
    }
}

// The question mark nods, and its ring plays, since it is switched on anew.
void RingGame::playBegins() {
    cancelCalls("QuestionAnimRandom");
    callEvery("QuestionAnimRandom", QuestionEvery, QuestionEvery, [this] {
        Node& glow = ring().need("ResultRing");
        showAnew(glow);
        trigger(ring(), "Question");
    });
}

// ---- counting

void RingGame::tapped(Node& hit) {
    const Ref<Things> all = things();
    if (all && hit.isInside(ring()))
        all->pulse();
    else if (all && hit.isInside(all->node()))
        ISObjectClicked |= all->count(hit);
    else
        DragGame::tapped(hit);
}

// First a hand taps the things, as long as the child has not tried it; then the right piece calls. A hand that shows
// how to drag is not called away.
Routine RingGame::hint() {
    const bool isDue = HintCount++ % 2 == 0 && !ISObjectClicked && !showsWay();
    const bool showsCounting = isDue && things() && things()->canBeCounted;
    if (showsCounting)
        co_await hand.pointAt(things()->first());
    else
        co_await DragGame::hint();
}

// ---- the answer

DragGame::Drop RingGame::judge(const Piece& piece) {
    if (distance(piece.node->position(), ring().position()) >= Reach) return Drop::Elsewhere;
    return piece.value == rightAnswer() ? Drop::Right : Drop::Wrong;
}

void RingGame::place(Piece& piece) {
    cancelCalls("QuestionAnimRandom");
    start(settle(piece.node, ring()));
    call("ShowResult", AnswerAfter, [this] { write(ring().child(0).need<Text>("Text"), rightAnswer()); });
    if (things()) things()->restAfter(ThingsRestAfter);
    clearPieces(piece);
}

void RingGame::clearPieces(const Piece& kept) {
    for (const Piece& piece : pieces)
        if (&piece != &kept) scaleTo(*piece.node, 0, ShrinkSeconds).thenHide();
    if (!sideBoard_) return;
    speech.effect("SlideSound", SideBoardLeavesAfter);
    moveXTo(*sideBoard_, SideBoardGone, SideBoardTakes).delay(SideBoardLeavesAfter).ease(Ease::InQuad).thenHide();
}

bool RingGame::isSolved() const { return std::ranges::any_of(pieces, &Piece::isPlaced); }

} // namespace abacoro
