// A number to tap, and how it answers. "Templates/GamePlay/AnswerButton" is one; a game's own template needs the
// children "Button", with a machine that knows the states of "AnswerButton", and "Button/Ans_Text".
#pragma once

#include <span>
#include <vector>

#include "base/Stage.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Machine.h"

namespace abacoro {

class AnswerButton : public Component {
public:
    Event<>& clicked() const { return button_->clicked; } // the game asks the input gate
    int value() const { return value_; }
    void show(int value); // in the digits that the child plays with
    // A row to choose from: its digits are all of one size, so that none stands out.
    static void show(const std::vector<Ref<AnswerButton>>& row, std::span<const int> values);

    void enter();
    void leave();
    void wiggle(); // calls for attention
    // With stars or a puff, and the sound.
    void answerRight();
    void answerWrong();

private:
    int value_ = 0;
    float largestDigits_ = 0;
    Child<Button> button_{this, "Button"};
    Child<Machine> machine_{this, "Button"};
    Child<Text> text_{this, "Button/Ans_Text"};
};

} // namespace abacoro
