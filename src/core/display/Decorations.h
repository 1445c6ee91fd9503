// Small helpers for what only adorns a screen.
#pragma once

#include <vector>

#include "data/ConstantData.h"

namespace abacoro {

// Hides its node outside the themes that it belongs to: <ObjectThemeData themes="Easter SpringTheme"/>. Without the
// attribute that is "Regular".
class ObjectThemeData : public Component {
public:
    void read(const Attributes& attributes) override;

protected:
    void activated() override;

private:
    std::vector<Themes> themes_;
};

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
