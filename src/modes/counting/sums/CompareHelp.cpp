#include "modes/counting/sums/CompareHelp.h"

#include <algorithm>

#include "base/InputController.h"
#include "base/Nodes.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/sound/AudioManager.h"
#include "modes/counting/sums/Writing.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"

namespace abacoro::counting::sums {
namespace {

const ComponentType<CompareHelp> type{"CompareHelp"};

constexpr float ShoalsAfter = 0.3f, ShoalGathers = 0.9f, FishGrows = 0.25f;
constexpr float TellsAfter = 1.7f, SnapEvery = 3, BackBlock = 1;

// Both shoals swim in the same rows, from the bottom up, so that the larger one stands higher.
struct Formation {
    int holds, columns;
    Vec2 cell;
    float fishScale;
};
constexpr Formation Formations[] = {{20, 5, {55, 52}, 1}, {50, 10, {28, 40}, 0.53f}, {100, 10, {28, 21.5f}, 0.5f}};

const Formation& formationFor(int count) {
    return *std::ranges::find_if(Formations, [count](const Formation& one) { return count <= one.holds; });
}

void fill(Node& side, Addition addition, int largerSum) {
    SetExpressionText(side.need<Text>("QuestionBox"), addition);
    ArabicLanguageController::showNumber(side.need<Text>("SumOfQuestionBox"), addition.sum());
    Node& shoal = side.need("Pond/Shoal");
    destroyChildren(shoal);
    const Formation& formation = formationFor(largerSum);
    for (int i = 0; i < addition.sum(); ++i) {
        Node* fish =
            spawn(i < addition.first ? "Templates/CompareSums/Goldfish" : "Templates/CompareSums/Redfish", shoal);
        if (!fish) return;
        const int column = i % formation.columns, line = i / formation.columns;
        fish->setAnchored({(float(column) - float(formation.columns - 1) / 2) * formation.cell.x,
                           (float(line) + 0.5f) * formation.cell.y});
        fish->setScale(0);
        const float turn = ShoalsAfter + ShoalGathers * float(i) / float(largerSum);
        scaleTo(*fish, formation.fishScale, FishGrows).ease(Ease::OutBack).delay(turn);
    }
}

} // namespace

void tellAbout(CompareOperatorType sign, Speech& speech) {
    speech.say(sign == CompareOperatorType::EqualTo ? "Both_sides_are_the_same" : "The_crocodile_eats_more");
}

void CompareHelp::created() { closeBtnHelp->clicked.subscribe(*this, &CompareHelp::CloseHelpContentDirect); }

void CompareHelp::show(const CompareRowData& row) {
    node().setActive(true);
    const int largerSum = std::max(row.left.sum(), row.right.sum());
    fill(*left_, row.left, largerSum);
    fill(*right_, row.right, largerSum);
    showCrocodile(*crocodile_, row.CorrectOperator());
    Operator->setText(GetOperatorSymbol(row.CorrectOperator()));
    start(explain(row.CorrectOperator()));
}

Routine CompareHelp::explain(CompareOperatorType sign) {
    speech_.effect("ShoalBubbles", ShoalsAfter);
    co_await seconds(TellsAfter);
    speech_.effect("CrocodileSnap");
    tellAbout(sign, speech_);
    for (;;) {
        snap(*crocodile_);
        co_await seconds(SnapEvery);
    }
}

void CompareHelp::CloseHelpContent() {
    InputController::DisableInputForDelay(BackBlock);
    AudioManager::Instance().PlayButtonClickSound();
    CloseHelpContentDirect();
}

void CompareHelp::CloseHelpContentDirect() {
    speech_.hush();
    node().setActive(false);
}

} // namespace abacoro::counting::sums
