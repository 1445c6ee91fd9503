#include "modes/racefishshop/race/CarModeUIHandler.h"

#include <algorithm>

#include "content/locale/ArabicLanguageController.h"
#include "content/locale/English.h"
#include "core/game/ParticleSpawner.h"
#include "core/navigation/GameUIController.h"
#include "stage/scene/Template.h"

namespace abacoro::racefishshop::race {
namespace {
const ComponentType<CarModeUIHandler> type{"CarModeUIHandler"};

constexpr float CountDownSeconds = 2.85f, EachLamp = 0.7f, LightsPopIn = 0.25f;
} // namespace

void CarModeUIHandler::created() {
    for (AnswerButton* answer : bottom_->node().allInChildren<AnswerButton>())
        answer->clicked().subscribe(*this, [this, answer] { answerClicked.raise(*answer); });
    bottom_->ended.subscribe(*this, [this](const std::string& state) {
        if (state == "Bottom_Exit") bottom_->node().setActive(false);
    });
}

Routine CarModeUIHandler::countDown() {
    growIn(*lights_, LightsPopIn);
    start(lightLamps());
    co_await seconds(CountDownSeconds);
    scaleTo(*lights_, 0, LightsPopIn).thenHide();
}

Routine CarModeUIHandler::lightLamps() {
    std::vector<Ref<Node>> lamps;
    for (int i = 0; i < lights_->childCount(); ++i) {
        lamps.emplace_back(lights_->child(i));
        ArabicLanguageController::showNumber(lamps.back()->need<Text>("Number"), lights_->childCount() - i);
    }
    co_await speech_.readAloud(lamps, "Count", EachLamp);
    for (const Ref<Node>& lamp : lamps) trigger(*lamp, "Go");
    if (isEnglish()) speech_.say(sounds().find("_letsGoSound"));
}

void CarModeUIHandler::ask(const Equation& equation, const std::vector<int>& answers) {
    top_->node().setActive(true);
    bottom_->node().setActive(true);
    ArabicLanguageController::showNumber(*first_, equation.first);
    ArabicLanguageController::showNumber(*second_, equation.second);
    ArabicLanguageController::showNumber(*sign_, equation.sign);
    right_->node().setActive(false);
    wrong_->node().setActive(false);
    for (std::size_t i = 0; i < answers.size(); ++i)
        bottom_->node().child(int(i)).need<AnswerButton>().show(answers[i]);
    top_->play("TopPanel");
    bottom_->play("BottomPanel");
    speech_.effect("_questionPop");
}

Node& CarModeUIHandler::answerWith(int number) const {
    const std::vector<AnswerButton*> answers = bottom_->node().allInChildren<AnswerButton>();
    return (*std::ranges::find(answers, number, &AnswerButton::value))->node();
}

void CarModeUIHandler::showAnswer(AnswerButton& pressed, bool isRight) {
    GameUIController::Instance().Object_Scale_Animation(&pressed.node());
    trigger(pressed.node().need("Button"), "Pressed");
    Text& slot = isRight ? *right_ : *wrong_;
    slot.node().setActive(true);
    ArabicLanguageController::showNumber(slot, pressed.value());
    top_->play(isRight ? "Number_Right" : "Number_Wrong");
}

void CarModeUIHandler::sparkle() { ParticleSpawner::Instance().Spawn("Right_Particle", right_->node()); }

void CarModeUIHandler::leave(std::string_view topState) {
    for (AnswerButton* answer : bottom_->node().allInChildren<AnswerButton>())
        trigger(answer->node().need("Button"), "Idle");
    top_->play(topState);
    bottom_->play("Bottom_Exit");
}

void CarModeUIHandler::showTimer(int secondsLeft) {
    timer_->setActive(true);
    ArabicLanguageController::showNumber(timer_->need<Text>("Number"), secondsLeft);
    trigger(*timer_, "Tick");
    speech_.effect("_raceTick");
}

} // namespace abacoro::racefishshop::race
