#include "modes/learning/CountingGame.h"

#include "base/InputController.h"

namespace abacoro::learning {
namespace {

const ComponentType<CountingGame> type{"CountingGame"};

constexpr int FirstAnswerPlace = 0;
constexpr float BlockAfterWrongSum = 1;            // seconds
constexpr Color SubtractionPaper{1, 0.98f, 0.92f}; // cream, on which pale things show, too

} // namespace

// Sums take the next kind of thing each time, also from one visit to the next. In a subtraction the first number
// decides.
void CountingGame::drawQuestion() {
    static ThingPair coming;
    QuizGame::drawQuestion();
    if (adds())
        pair_ = std::exchange(coming, coming.next());
    else
        single_ = {questions.equation().first, variants_[questions.equation().first].draw()};
}

Routine CountingGame::showBoard() {
    layThings();
    bringSideBoard();
    things()->unroll();
    co_await showEquation();
    co_await things()->show(0);
    if (adds()) co_await things()->show(1);
    co_await offer(board().need("BlackBoard"), laidOut(questions.options(), FirstAnswerPlace));
    if (!adds()) things()->takeAway(questions.equation().second);
}

void CountingGame::layThings() {
    if (!adds()) return things()->lay({{single_.count, single_.picture(), SubtractionPaper, single_.variant}});
    sum().need<Text>("Number1/Text").style.color = pair_.color(0);
    sum().need<Text>("Number2/Text").style.color = pair_.color(1);
    things()->lay({{questions.equation().first, pair_.picture(0), pair_.paper(0)},
                   {questions.equation().second, pair_.picture(1), pair_.paper(1)}});
}

void CountingGame::answeredWrong() {
    QuizGame::answeredWrong();
    if (!adds()) return;
    rememberPlayed(); // for sums it is enough to have found out where numbers go
    InputController::DisableInputForDelay(BlockAfterWrongSum);
}

void CountingGame::clearBoard() { things()->hop(); }

} // namespace abacoro::learning
