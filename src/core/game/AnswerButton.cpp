#include "core/game/AnswerButton.h"

#include <algorithm>

#include "content/locale/ArabicLanguageController.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/Speech.h"
#include "core/game/TextWidth.h"
#include "stage/scene/Template.h"

namespace abacoro {
namespace {
const ComponentType<AnswerButton> type{"AnswerButton"};
}

void AnswerButton::show(int value) {
    value_ = value;
    largestDigits_ = std::max(largestDigits_, text_->style.largest); // a row may have lowered it
    text_->style.largest = largestDigits_;
    ArabicLanguageController::showNumber(*text_, value);
}

void AnswerButton::show(const std::vector<Ref<AnswerButton>>& row, std::span<const int> values) {
    std::vector<Text*> texts;
    for (std::size_t i = 0; i < row.size(); ++i) {
        row[i]->show(values[i]);
        texts.push_back(row[i]->text_.get());
    }
    evenOut(texts);
}

void AnswerButton::enter() {
    button_->node().setActive(true);
    machine_->trigger("Entry");
}
void AnswerButton::leave() { machine_->trigger("Exit"); }
void AnswerButton::wiggle() { machine_->trigger("Wiggle"); }

void AnswerButton::answerRight() {
    machine_->trigger("Correct");
    Speech(*this).effect("RightAnswer");
    ParticleSpawner::Instance().Spawn("Right_Particle", node());
}

void AnswerButton::answerWrong() {
    machine_->trigger("Wrong");
    Speech(*this).effect("WrongAnswer");
    ParticleSpawner::Instance().Spawn("Wrong_Particle", node());
}

} // namespace abacoro
