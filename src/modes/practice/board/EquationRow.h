// One equation on a practice board, written in chalk, with a box in the place of its hidden number.
#pragma once

#include "base/Stage.h"
#include "modes/practice/board/Sheet.h"
#include "stage/scene/Component.h"
#include "stage/text/Text.h"

namespace abacoro::practice {

// On one line. A number that is wider than its node is made narrow before it is made small: Tamil has three signs
// for 24.
void writeNumber(Text& text, int number, float size);

class EquationRow : public Component {
public:
    void write(const EquationDetail& equation, float digitSize);
    void setColorEnable();  // it can be answered
    void setColorDisable(); // it waits for its turn

    // Where the piece belongs. It is hidden until the row is solved, but always in its place.
    Node& answerBox() const { return *Ans; }
    void showAnswer();
    void markSolved(); // the box goes, and the row earns its star

private:
    void paint(Color first, Color second, Color rest);

    Ref<Node> QuestionmarObj;
    Child<Node> Num1{this, "Num1"}, Sign{this, "Sign"}, Num2{this, "Num2"}, Sign2{this, "Sign2"}, Num3{this, "Num3"};
    Child<Node> Ans{this, "Ans"}, lane_{this, "Lane"}, wash_{this, "Wash"}, star_{this, "Star"};
};

} // namespace abacoro::practice
