#include "modes/counting/sums/CompareRow.h"

#include "content/locale/ArabicLanguageController.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/Speech.h"
#include "core/game/TextWidth.h"
#include "modes/counting/sums/Writing.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"

namespace abacoro::counting::sums {
namespace {

const ComponentType<CompareRow> type{"CompareRow"};

constexpr float Faint = 0.45f, FadeSeconds = 0.3f;
constexpr float FishAfter = 0.25f, SnapAfter = 0.7f;
constexpr float LargeFish = 0.88f, EqualFish = 0.78f, SmallFish = 0.66f;
constexpr float ChipReach = 0.95f; // the part of a chip that has to touch the gap

void load(Node& raft, Text& expression, Addition addition, Addition other) {
    trigger(raft, "Asking");
    SetExpressionText(expression, addition);
    ArabicLanguageController::showNumber(raft.need<Text>("Fish/Badge/Sum"), addition.sum());
    const int lead = addition.sum() - other.sum();
    raft.need("Fish").setScale(lead == 0 ? EqualFish : lead > 0 ? LargeFish : SmallFish);
}

} // namespace

void CompareRow::created() { largestDigits_ = leftText_->style.largest; }

void CompareRow::write(const CompareRowData& row) {
    load(*left_, *leftText_, row.left, row.right);
    load(*right_, *rightText_, row.right, row.left);
    evenOut({leftText_.get(), rightText_.get()}, largestDigits_);
    showCrocodile(*crocodile_, row.CorrectOperator());
    placed_->setActive(false);
    trigger(*gap_, "Waiting");
    fade(Faint);
}

void CompareRow::ask() {
    fade(1);
    trigger(*gap_, "Asking");
}

void CompareRow::refuse() { punchTurn(*gap_, 14, 0.5f, 6); }

void CompareRow::solve() { start(feedCrocodile()); }

Routine CompareRow::feedCrocodile() {
    trigger(*gap_, "Solved");
    placed_->setActive(true);
    ParticleSpawner::Instance().Spawn("CompareSums/ParticleOnSuccess", node());
    co_await seconds(FishAfter);
    Speech(*this).effect("FishLeap");
    trigger(*left_, "Solved");
    trigger(*right_, "Solved");
    co_await seconds(SnapAfter);
    Speech(*this).effect("CrocodileSnap");
    snap(*crocodile_);
}

void CompareRow::stepBack() { fade(Faint); }

void CompareRow::fade(float opacity) {
    for (Node* part : {&left_->need("Expression"), gap_.get(), &right_->need("Expression")})
        fadeTo(*part, opacity, FadeSeconds);
}

bool CompareRow::isUnder(const Node& chip) const {
    const Rect area = chip.canvasRect();
    return area.grown(area.size() * ((ChipReach - 1) / 2)).overlaps(gap_->canvasRect());
}

} // namespace abacoro::counting::sums
