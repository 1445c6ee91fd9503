#include "modes/learning/QuizGame.h"

#include <algorithm>

#include "content/locale/ArabicLanguageController.h"
#include "content/locale/LocaleTexts.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"

namespace abacoro::learning {
namespace {

const ComponentType<QuizGame> type{"QuizGame"};

constexpr float QuestionEvery = 4;
constexpr float SolvedBoardY = -72;

} // namespace

Routine QuizGame::showBoard(bool /*isReplay*/) {
    co_await seconds(0.2f);
    co_await showEquation();
    co_await showThings();
    co_await showOptions();
    // The question mark nods, and its ring plays, since it is switched on anew.
    callEvery("QuestionAnimRandom", QuestionEvery, QuestionEvery, [this] {
        Node& ring = *result().find("ResultRing");
        ring.setActive(false);
        ring.setActive(true);
        trigger(result(), "Question");
    });
}

Routine QuizGame::showEquation() {
    const std::vector<std::string> tokens = questions.tokens();
    for (int i = 0; i < int(tokens.size()); ++i) {
        Text& text = *part(i).getInChildren<Text>();
        if (i == 4)
            questionMarkUpdater::show(text);
        else
            ArabicLanguageController::showNumber(text, tokens[std::size_t(i)]);
        text.node().setOpacity(0);
        fadeTo(text.node(), 1, 0.5f);
        trigger(part(i), "Question");
        co_await seconds(0.12f);
    }
}

Routine QuizGame::showOptions() {
    std::vector<int> numbers = questions.options();
    if (hasPlayedBefore())
        shuffleSlots(numbers);
    else
        std::swap(numbers.front(), numbers[std::size_t(firstPlace())]);
    Node& holders = *board().find(optionsPath_);
    for (int i = 0; i < int(numbers.size()); ++i) {
        Node& piece = holders.child(i).child(0);
        const std::string number = std::to_string(numbers[std::size_t(i)]);
        ArabicLanguageController::showNumber(*piece.find("Text")->get<Text>(), number);
        pieces.push_back({piece, number});
        popUp(piece);
        co_await seconds(0.2f);
    }
    if (!hasPlayedBefore()) hand.lead(*pieces[std::size_t(firstPlace())].node, result());
}

// ---- the answer

DragGame::Drop QuizGame::judge(Piece& piece) {
    if (distance(piece.node->position(), result().position()) >= Reach) return Drop::Elsewhere;
    if (piece.value != rightAnswer()) return Drop::Wrong;
    cancelCalls("QuestionAnimRandom");
    start(settle(piece.node, result()));
    // The piece hides the question mark by then.
    call("ShowResult", 0.2f,
         [this] { ArabicLanguageController::showNumber(*result().getInChildren<Text>(), rightAnswer()); });
    return Drop::Right;
}

bool QuizGame::isSolved() const {
    return std::any_of(pieces.begin(), pieces.end(), [](const Piece& piece) { return piece.isPlaced; });
}

std::vector<Ref<Node>> QuizGame::equation() const {
    std::vector<Ref<Node>> parts;
    for (int i = 0; i < 5; ++i) parts.emplace_back(part(i));
    return parts;
}

Routine QuizGame::clearBoard() {
    for (const Piece& piece : pieces)
        if (!piece.isPlaced) scaleTo(*piece.node, 0, 0.2f);
    co_await lowerBoard(board().find("MainBoard/MainBoardContent"), SolvedBoardY);
}

} // namespace abacoro::learning
