#include "modes/learning/QuizGame.h"

#include "base/Nodes.h"
#include "content/locale/LocaleTexts.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"

namespace abacoro::learning {
namespace {

const ComponentType<QuizGame> type{"QuizGame"};

constexpr int FirstAnswerPlace = 1;
constexpr float SolvedBoardY = -72;

} // namespace

Routine QuizGame::showBoard() {
    co_await showEquation();
    co_await seconds(kind_->piecesAfter);
    co_await offer(board().need("MainBoard/ObjectPanel"), laidOut(questions.options(), FirstAnswerPlace));
}

Routine QuizGame::showEquation() {
    const std::vector<std::string> tokens = questions.equation().tokens();
    const std::vector<Text*> texts = sum().allInChildren<Text>();
    for (std::size_t i = 0; i < texts.size(); ++i) {
        write(*texts[i], tokens[i]);
        texts[i]->node().setOpacity(0);
    }
    evenOut(texts); // with the result that is to come
    questionMarkUpdater::show(*texts.back());
    co_await seconds(kind_->fillsAfter);
    for (std::size_t i = 0; const Ref<Node>& part : equation()) {
        if (i > 0) co_await seconds(0.12f);
        fadeTo(texts[i++]->node(), 1, 0.5f);
        trigger(*part, "Question");
    }
}

std::vector<Ref<Node>> QuizGame::equation() const { return childrenOf(sum()); }

void QuizGame::clearBoard() { lowerBoard(board().need("MainBoard/MainBoardContent"), SolvedBoardY); }

} // namespace abacoro::learning
