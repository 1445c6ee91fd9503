// One number of the honeycomb, as a child sees it. Whether a tap counts, and what comes of it, is up to the game.
#pragma once

#include "base/Stage.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::puzzles::additup {

// In the language's digits, and larger where those look small.
void writeNumber(Text& text, int number);

class Block : public Component {
public:
    // With a new number and one of the comb's colours. It is out of sight until it pops in.
    void prepare(int value, int colour);
    void popIn();

    void select();
    void deselect();
    void refuse(); // it was part of too much
    void burst();

    void fillWithHoney();
    void drain();

    Child<Button> button{this, ""};

protected:
    void created() override { perch_ = bee_->anchored(); }

private:
    void sendBeeOff();

    Vec2 perch_;
    Child<Machine> machine_{this, "Animator"};
    Child<Picture> picture_{this, "Animator"};
    Child<Text> number_{this, "Animator/Text"};
    Child<Node> bee_{this, "Flag"};
    Child<Node> blast_{this, "hexa_Item_Blast"};
};

} // namespace abacoro::puzzles::additup
