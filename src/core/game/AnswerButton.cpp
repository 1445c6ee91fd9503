#include "core/game/AnswerButton.h"

#include "content/locale/ArabicLanguageController.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/Speech.h"
#include "stage/scene/Template.h"

namespace abacoro {
namespace {
const ComponentType<AnswerButton> type{"AnswerButton"};
}

void AnswerButton::show(int value) {
    value_ = value;
    ArabicLanguageController::showNumber(*text_, value);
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
