#include "modes/practice/board/EquationRow.h"

#include <algorithm>

#include "base/Rgb.h"
#include "content/locale/ArabicLanguageController.h"
#include "content/locale/LocaleTexts.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"

namespace abacoro::practice {
namespace {

const ComponentType<EquationRow> type{"EquationRow"};

constexpr Color whiteColor = rgb(255, 255, 255), greenColor = rgb(135, 252, 100), YellowColor = rgb(252, 230, 37),
                DisableColor = rgb(19, 74, 53);
constexpr float QuestionMarkSize = 92, LaneFades = 0.3f, WaitingBoxOpacity = 0.3f;
constexpr float Narrowest = 0.55f; // of the signs' own width

Text& textOf(const Node& slot) { return slot.need<Text>("txt"); }
Node& boxOf(const Node& slot) { return slot.need("ansBg"); }

} // namespace

void writeNumber(Text& text, int number, float size) {
    ArabicLanguageController::showNumber(text, number);
    text.style.size = size;
    text.setLines(text.text(), text.plain());
    const float room = text.node().size().x / text.block().needed().x;
    const float narrowed = std::clamp(room, Narrowest, 1.f);
    text.style.size *= std::min(1.f, room / narrowed);
    text.node().setScale({narrowed, 1});
}

void EquationRow::write(const EquationDetail& equation, float digitSize) {
    Node* const slots[] = {Num1.get(), Num2.get(), Num3.get()};
    for (int place = 1; place <= 3; ++place)
        if (place != equation.hiddenPlace) writeNumber(textOf(*slots[place - 1]), equation.number(place), digitSize);
    ArabicLanguageController::showNumber(textOf(*Sign), equation.sign);

    QuestionmarObj = slots[equation.hiddenPlace - 1];
    questionMarkUpdater::show(textOf(*QuestionmarObj));
    textOf(*QuestionmarObj).style.size = QuestionMarkSize;
    boxOf(*QuestionmarObj).setActive(true);
    writeNumber(textOf(*Ans), equation.hidden(), digitSize);
    boxOf(*Ans).setActive(true);
    Ans->setAnchored(QuestionmarObj->anchored());
}

void EquationRow::paint(Color first, Color second, Color rest) {
    textOf(*Num1).style.color = first;
    textOf(*Num2).style.color = second;
    for (const Node* slot : {Sign.get(), Sign2.get(), Num3.get(), Ans.get()}) textOf(*slot).style.color = rest;
}

void EquationRow::setColorEnable() {
    paint(greenColor, YellowColor, whiteColor);
    fadeTo(*lane_, 1, LaneFades);
    fadeTo(*wash_, 0, LaneFades);
    fadeTo(boxOf(*QuestionmarObj), 1, LaneFades);
    trigger(*QuestionmarObj, "Question");
}

void EquationRow::setColorDisable() {
    paint(DisableColor, DisableColor, DisableColor);
    wash_->setOpacity(1); // dark chalk needs a light ground
    boxOf(*QuestionmarObj).setOpacity(WaitingBoxOpacity);
}

void EquationRow::showAnswer() {
    QuestionmarObj->setActive(false);
    Ans->setActive(true);
}

void EquationRow::markSolved() {
    paint(whiteColor, whiteColor, whiteColor);
    boxOf(*Ans).setActive(false);
    fadeTo(*lane_, 0, LaneFades);
    star_->setActive(true);
}

} // namespace abacoro::practice
