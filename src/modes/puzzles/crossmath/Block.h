// One cell of the grid: a wooden block with a number or a sign, or the hollow in which a block is missing.
#pragma once

#include <string>

#include "base/Stage.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro::puzzles::crossmath {

class Block : public Component {
public:
    Event<>& clicked() const { return button_->clicked; } // only a blank is ever tapped

    void show(const std::string& symbol);
    void showBlank(bool isAsked);
    void stopAsking() { question_->setActive(false); } // a wrong number stays
    void showWrong(int number);                        // red and struck out, so that it is not read as part of a sum
    void showRight(int number);
    void showSolved(); // green

private:
    void showFace(const std::string& face);

    Child<Button> button_{this, ""};
    Child<Machine> machine_{this, ""};
    Child<Picture> face_{this, "Face"};
    Child<Picture> sign_{this, "Sign"};
    Child<Text> number_{this, "Txt"};
    Child<Node> question_{this, "Question"};
    Child<Node> strike_{this, "RedLine"};
};

} // namespace abacoro::puzzles::crossmath
