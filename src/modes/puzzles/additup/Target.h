// What carries the number to be made: a soap bubble or a heart balloon. It rests in the middle of its parent.
#pragma once

#include "base/Stage.h"
#include "stage/text/Text.h"
#include "stage/widgets/Machine.h"

namespace abacoro::puzzles::additup {

class Target : public Component {
public:
    void write(int number);
    void hide() { node().setActive(false); }

    // Two ways to come: it swells at a point of the canvas and floats to its place, or rises from below the screen.
    void swellAt(Vec2 point);
    Tween rise(float takes);

    void changeNumber(); // the old one shrinks away, and what is written meanwhile grows
    void burst();

private:
    void showWhole();

    Child<Machine> machine_{this, "Animator"};
    Child<Text> number_{this, "Animator/Bubble/Text"};
    Child<Node> change_{this, "Change"};
    Child<Node> shreds_{this, "Shreds"};
};

} // namespace abacoro::puzzles::additup
