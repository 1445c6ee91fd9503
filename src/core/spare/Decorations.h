// Small helpers for what only adorns a screen.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Node.h"

namespace abacoro {

// Takes its node away after a while: <DeleteObject delay="2"/>.
class DeleteObject : public Component {
public:
    void read(const Attributes& attributes) override;

protected:
    void started() override;

private:
    float Delay = 0;
};

// Flies its node in an arc between two points of the canvas, head first; the head is the top of its picture.
class SlerpTest5 : public Component {
public:
    void startAnimation(Vec2 sPos, Vec2 ePos);

private:
    Routine fly(Vec2 from, Vec2 to);
};

} // namespace abacoro
