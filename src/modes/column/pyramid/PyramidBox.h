// One stone of the pyramid. It knows its number from the start; its machine decides whether a child can see it.
#pragma once

#include "base/Stage.h"
#include "modes/column/pyramid/Entry.h"
#include "stage/text/Text.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::column::pyramid {

class PyramidBox : public Component {
public:
    // Plain and out of sight. The number of a given stone shows as soon as the stone does.
    void prepare(int value, bool isGiven);
    // Into its place, beginning in so many seconds.
    Routine drop(EntryStyle style, float after);

    void ask();
    void wiggle();
    void bringIntoPlay(); // golden, and its number jumps
    void answerRight();
    void answerWrong(int tapped); // shows that number for a moment, then asks again

private:
    int correctValue_ = 0;
    Child<Picture> picture_{this, ""};
    Child<Machine> face_{this, "Question_Mark_Parent"};
    Child<Text> number_{this, "Question_Mark_Parent/CorrectAns"};
    Child<Node> dust_{this, "Dust"};
    Child<Node> glitter_{this, "Right_Particle"};
};

} // namespace abacoro::column::pyramid
