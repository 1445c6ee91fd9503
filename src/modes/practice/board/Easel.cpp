#include "modes/practice/board/Easel.h"

#include <algorithm>

#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"

namespace abacoro::practice {
namespace {

const ComponentType<Easel> type{"Easel"};

constexpr float OneDigitSize = 112, TwoDigitsSize = 76; // all numbers of a board are equally large
constexpr float OneDigitOnPiece = 104;
constexpr float LineAfter = 0.2f, LineSeconds = 0.3f;
constexpr float RowsAfter = 0.5f, RowFades = 0.8f, PairStep = 0.25f;
constexpr float TrayComesAfter = 0.8f, TraySeconds = 0.4f, TrayWaitsAt = -200;
constexpr float ShrinkSeconds = 0.3f;
constexpr int RowsInColumn = Sheet::RowCount / 2;

} // namespace

void Easel::present(const Sheet& sheet) {
    const bool isNarrow = std::ranges::all_of(
        sheet.rows(), [](const Equation& equation) { return equation.first < 10 && equation.result() < 10; });
    for (EquationRow* found : MainBoard->allInChildren<EquationRow>()) arrOfQuestions.emplace_back(found);
    for (int i = 0; i < Sheet::RowCount; ++i) {
        row(i).write(sheet.row(i), isNarrow ? OneDigitSize : TwoDigitsSize);
        sheet.isAsked(i) ? row(i).setColorEnable() : row(i).setColorDisable();
    }
    start(displayBoardLine());
    start(displayQuestionObjAnim());
    OptionsPanel->setAnchored({OptionsPanel->anchored().x, TrayWaitsAt});
    OptionsPanel->setActive(true);
    moveYTo(*OptionsPanel, 0, TraySeconds).delay(TrayComesAfter).ease(Ease::OutBack);
}

Routine Easel::displayBoardLine() {
    co_await seconds(LineAfter);
    boardCenterLine->setOpacity(0);
    growIn(*boardCenterLine, LineSeconds).ease(Ease::OutQuad);
    fadeTo(*boardCenterLine, 1, LineSeconds);
}

Routine Easel::displayQuestionObjAnim() {
    co_await seconds(RowsAfter);
    for (int left = 0; left < RowsInColumn; ++left) {
        for (const int index : {left, left + RowsInColumn}) {
            fadeTo(row(index).node(), 1, RowFades);
            punchScale(row(index).node(), {0.07f, 0.07f}, 0.5f, 1, 1);
        }
        speech_.effect("ObjectPopSound");
        co_await seconds(PairStep);
    }
}

std::vector<Ref<Node>> Easel::answerBoxes() const {
    std::vector<Ref<Node>> boxes;
    for (const Ref<EquationRow>& each : arrOfQuestions) boxes.emplace_back(each->answerBox());
    return boxes;
}

// ---- the strip

void Easel::setAnsOptionPanel(const std::vector<int>& numbers) {
    if (filling_) filling_->destroy();
    filling_ = options_->copy(*OptionsPanel);
    filling_->setName("Strip");
    filling_->setActive(true);
    pieces_.clear();
    for (const int number : numbers) {
        Node& piece = filling_->child(int(pieces_.size())).child(0);
        writeNumber(piece.need<Text>("txt"), number, number < 10 ? OneDigitOnPiece : TwoDigitsSize);
        pieces_.emplace_back(piece);
    }
}

void Easel::popUpAllPieces() {
    speech_.effect("ObjectPopSound");
    for (const Ref<Node>& piece : pieces_) {
        piece->setActive(true);
        trigger(*piece, "Intro-HighLight");
    }
}

int Easel::numberOn(const Node& piece) { return std::stoi(piece.need<Text>("txt").plain()); }

void Easel::shrinkPiecesBut(const Node& kept) {
    for (const Ref<Node>& piece : std::exchange(pieces_, {}))
        if (piece != &kept) scaleTo(*piece, 0, ShrinkSeconds);
}

void Easel::hideStrip() { moveYTo(*OptionsPanel, TrayWaitsAt, TraySeconds).ease(Ease::InBack).thenHide(); }

} // namespace abacoro::practice
