// The rug in front of the pyramid, with the numbers to choose from.
#pragma once

#include <vector>

#include "core/game/AnswerButton.h"

namespace abacoro::column::pyramid {

class AnswerPanel : public Component {
public:
    const std::vector<Ref<AnswerButton>>& buttons() const { return buttons_; }
    // New numbers, one of which is this sum.
    void offer(int sum);
    AnswerButton& rightButton() const { return *right_; }

    // The rug slides in from below, and the buttons pop up on it in any order. They are pale until the child has its
    // turn.
    Routine enter();
    void giveTurn();
    void popButtons(); // all at once, for new numbers
    void leave();

protected:
    void created() override;

private:
    std::vector<Ref<AnswerButton>> buttons_;
    Ref<AnswerButton> right_;
    Child<Node> rug_{this, "answerPanel"};
};

} // namespace abacoro::column::pyramid
