#include "modes/column/pyramid/PyramidBox.h"

#include "base/Nodes.h"
#include "content/locale/ArabicLanguageController.h"
#include "core/game/Speech.h"
#include "stage/scene/Template.h"

namespace abacoro::column::pyramid {
namespace {

const ComponentType<PyramidBox> type{"PyramidBox"};

constexpr float EntryHeight = 100, ThudAfter = 0.5f;
constexpr float WrongNumberStays = 1;

} // namespace

void PyramidBox::prepare(int value, bool isGiven) {
    correctValue_ = value;
    node().setOpacity(0);
    picture_->setImage("Texture/Pyramid/stone_plain");
    face_->trigger(isGiven ? "Given" : "Idle");
    ArabicLanguageController::showNumber(*number_, value);
}

Routine PyramidBox::drop(EntryStyle style, float after) {
    const float place = node().anchored().y;
    node().setAnchored(node().anchored() + Vec2{0, EntryHeight});
    moveYTo(node(), place, style.move).ease(style.moveEase).delay(after);
    fadeTo(node(), 1, style.fade).ease(style.fadeEase).delay(after + style.fadeDelay);
    co_await seconds(after + ThudAfter);
    Speech(*this).effect("BlockEntry");
    showAnew(*dust_);
}

void PyramidBox::ask() {
    face_->trigger("QuestionMark_Entry");
    Speech(*this).effect("SelectBoxEntry");
}

void PyramidBox::wiggle() { face_->trigger("QuestionMark_Action"); }

void PyramidBox::bringIntoPlay() {
    face_->trigger("QuestionEntry");
    picture_->setImage("Texture/Pyramid/stone_in_play");
}

void PyramidBox::answerRight() {
    ArabicLanguageController::showNumber(*number_, correctValue_);
    bringIntoPlay();
    showAnew(*glitter_);
}

void PyramidBox::answerWrong(int tapped) {
    face_->trigger("QuestionMark_Wrong");
    ArabicLanguageController::showNumber(*number_, tapped);
    Speech(*this).effect("SelectBoxEntry", lengthOf(sounds().find("WrongAnswer")));
    // In game time, as the machine that hides the number: on a slow device the answer must not show.
    call("refill", WrongNumberStays, [this] { ArabicLanguageController::showNumber(*number_, correctValue_); });
}

} // namespace abacoro::column::pyramid
