// One of the painted blocks on the shelf, from which the child chooses.
#pragma once

#include "base/Stage.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro::puzzles::crossmath {

class Option : public Component {
public:
    Event<>& clicked() const { return button_->clicked; } // the game asks the input gate
    int value() const { return value_; }

    void ScaleUpAnimation(int value, float delay); // pops up with a new number
    void ScaleDownAnimation();
    void putAway(); // at once
    // Green or red for a moment.
    void HighlightAnimation();
    void WrongAnimation();

private:
    int value_ = 0;
    Child<Button> button_{this, ""};
    Child<Text> number_{this, "Txt"};
};

} // namespace abacoro::puzzles::crossmath
