#include "modes/practice/duel/Half.h"

#include <algorithm>

#include "content/locale/ArabicLanguageController.h"
#include "content/locale/CurrentLanguage.h"
#include "content/locale/LocaleTexts.h"
#include "core/game/ParticleSpawner.h"
#include "core/game/TextWidth.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Layout.h"
#include "stage/widgets/Machine.h"

namespace abacoro::practice::duel {
namespace {
const ComponentType<Half> type{"DuelHalf"};

constexpr float DigitIn = 0.5f, DigitOut = 0.2f, Grow = 0.35f, Shrink = 0.25f, Shot = 0.45f; // seconds
constexpr float PopScale = 1.1f, PopUp = 0.3f, PopBack = 0.15f;
constexpr Vec2 ScorePunch{0.5f, 0.5f};

Tween shrink(Node& node) { return scaleTo(node, 0, Shrink).ease(Ease::InBack); }
Tween grow(Node& node) { return scaleTo(node, 1, Grow).ease(Ease::OutBack); }

} // namespace

void Half::read(const Attributes& attributes) { side_ = attributes.text("side"); }

void Half::created() {
    equation_ = boards_->need("Board/Equation" + side_);
    score_ = boards_->need<Text>("Score/txtCorrect" + side_);
    counter_ = boards_->need<Text>("Board/Counter/txtQueComplete" + side_);
    countdown_ = node().need<Text>("CountDown/txtCountDown_" + side_);
    answers_ = node().need("AnsPanel_" + side_);
    equation_->need<Arrangement>().reversed = ArabicLanguageController::IsArabicLanguage;
    for (std::size_t i = 0; i < shirts_.size(); ++i) {
        shirts_[i] = answers_->need("Option_" + std::to_string(i + 1) + "/Ans");
        shirts_[i]->need<Button>().clicked.subscribe(*this, [this, i] { tapped.raise(*shirts_[i]); });
    }
}

int Half::valueOf(const Node& shirt) { return std::stoi(shirt.need<Text>("Text").plain()); }

// ---- before the first sum

void Half::openCountdown() {
    for (Text* text : equation_->allInChildren<Text>()) text->setText("");
    for (const Ref<Node>& shirt : shirts_) shirt->setScale(0);
    Node& digit = countdown_->node();
    digit.setScale(0);
    digit.setOpacity(0);
    waitingBall_->setScale(1);
    digit.parent()->setActive(true);
    grow(*digit.parent());
    keepOn("Duel/WarmsUp");
}

void Half::showCountdown(int number) {
    scaleTo(*waitingBall_, 0, DigitOut);
    ArabicLanguageController::showNumber(*countdown_, number);
    scaleTo(countdown_->node(), 1, DigitIn).ease(Ease::OutBack);
    fadeTo(countdown_->node(), 1, DigitIn);
}

void Half::hideCountdown() {
    scaleTo(countdown_->node(), 0, DigitOut);
    fadeTo(countdown_->node(), 0, DigitOut);
}

void Half::kickOff() {
    Node& panel = *countdown_->node().parent();
    shrink(panel).thenHide();
    answers_->setScale(1);
    answers_->setActive(true);
    boards_->setActive(true);
    grow(*boards_);
    keepOn("Duel/Watches");
}

// ---- a sum

void Half::showScore(int won) { ArabicLanguageController::showNumber(*score_, won); }

void Half::showCounter(std::size_t number) {
    counter_->setText(std::to_string(number) + "/" + std::to_string(TotalQuestions));
    ArabicLanguageController::SetTablenamelocalization(*counter_, currentLanguage());
}

void Half::sparkle() {
    ParticleSpawner& pool = ParticleSpawner::Instance();
    for (const Ref<Node>& shirt : shirts_) {
        pool.Spawn("Duel/NewChangeQue", *shirt);
        trigger(shirt->need("Text"), "Change");
    }
    for (const char* part : {"D1", "D2", "D3"}) pool.Spawn("Duel/NewChangeQue", equation_->need(part));
    trigger(*equation_, "Change");
}

void Half::ask(const Equation& sum, const Options& options) {
    ArabicLanguageController::showNumber(equation_->need<Text>("D1"), sum.first);
    ArabicLanguageController::showNumber(equation_->need<Text>("D2"), sum.sign);
    ArabicLanguageController::showNumber(equation_->need<Text>("D3"), sum.second);
    equation_->need<Text>("Equals").setText("=");
    // The question mark keeps the room that the answer needs, so that nothing moves when it comes.
    Text& answer = equation_->need<Text>("Answer");
    showAnswer(sum.result());
    const float room = widenToText(answer);
    questionMarkUpdater::show(answer);
    answer.node().setSize({std::max(room, widenToText(answer)), answer.node().size().y});
    fitEquation();
    for (std::size_t i = 0; i < shirts_.size(); ++i)
        ArabicLanguageController::showNumber(shirts_[i]->need<Text>("Text"), options[i]);
}

// A long sum gets smaller as a whole: its numbers are all of one size.
void Half::fitEquation() {
    const float gap = equation_->need<Arrangement>().gap.x;
    float width = equation_->need("Answer").size().x;
    for (const char* part : {"D1", "D2", "D3", "Equals"}) width += widenToText(equation_->need<Text>(part)) + gap;
    equation_->setScale(std::min(1.f, equation_->size().x / width));
}

void Half::popShirts() {
    for (const Ref<Node>& shirt : shirts_)
        scaleTo(*shirt, PopScale, PopUp).then([shirt] { scaleTo(*shirt, 1, PopBack); });
}

// A ball flies from the shirt into the score.
void Half::answerRight(Node& shirt) {
    trigger(*shirt.parent(), "Correct");
    ParticleSpawner::Instance().Spawn("Right_Particle", shirt);
    react("Duel/Cheers");
    ball_->setPosition(shirt.position());
    ball_->setActive(true);
    moveCanvasTo(*ball_, goal_->position(), Shot).ease(Ease::InOutSine).then([this] {
        ball_->setActive(false);
        ParticleSpawner::Instance().Spawn("Right_Particle", *goal_);
        punchScale(score_->node(), ScorePunch, Shot, 3);
    });
}

void Half::answerWrong(Node& shirt) {
    trigger(*shirt.parent(), "Wrong");
    ParticleSpawner::Instance().Spawn("Wrong_Particle", shirt);
    react("Duel/Oops");
}

void Half::showAnswer(int answer) { ArabicLanguageController::showNumber(equation_->need<Text>("Answer"), answer); }

void Half::react(const std::string& clip) { friend_->playInTurn({clip, "Duel/Watches"}, true); }
void Half::keepOn(const std::string& clip) { friend_->play(clip, true); }

void Half::clear() {
    for (Node* part : {boards_.get(), answers_.get()}) shrink(*part).thenHide();
}

} // namespace abacoro::practice::duel
