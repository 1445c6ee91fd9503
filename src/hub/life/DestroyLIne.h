// The slate of the chalkboard on the home screen. It shows the chalk that is on it; whoever holds
// chalk and duster tells it how far they have come. Points count from its middle.
#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "hub/life/ChalkStrokes.h"
#include "stage/paint/Painter.h"
#include "stage/scene/Component.h"

namespace abacoro::hub {

struct BoardText {
    std::string_view sum;
    float secondsADot;
};

class DestroyLIne : public Component {
public:
    // One of these by chance, in the digits that the child plays with. Nothing of it is written yet.
    void chooseSum(std::span<const BoardText> texts);
    Vec2 beginning() const { return way_.front().at; }
    float writingSeconds() const;
    // From 0 to 1. Tells where the chalk is then.
    Vec2 writeUpTo(float share);
    int signsBegun() const { return written_ == 0 ? 0 : way_[written_ - 1].sign + 1; }
    // The duster takes off what it touches.
    void wipeAt(Vec2 duster);
    // A clean slate.
    void CallingAgain() { written_ = 0; }

    void draw(Painter& painter, const Affine& place, Color tint) override;

protected:
    void deactivated() override { grain_.reset(); }

private:
    std::vector<ChalkStep> way_;
    std::size_t written_ = 0; // so many of its steps
    float secondsADot_ = 0;
    TextureRef grain_;
};

} // namespace abacoro::hub
