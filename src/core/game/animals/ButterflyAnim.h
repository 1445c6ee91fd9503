// A butterfly that visits each new board and flies off when the child begins to play. It circles around the middle
// of its parent, and so goes wherever the board puts that.
#pragma once

#include <string_view>

#include "base/Stage.h"
#include "stage/scene/Component.h"

namespace abacoro {

class ButterflyAnim : public Component {
public:
    void GamePlayButterFly(); // in from the side, and about until it is sent away
    void setVal();            // away with it

protected:
    void created() override;
    void animate(float seconds) override;

private:
    Routine visit();
    Routine flyOff();
    void wings(std::string_view state);

    Vec2 old_; // on the canvas, a frame ago
    Child<Node> ButterFly{this, "ButterFly"};
};

} // namespace abacoro
