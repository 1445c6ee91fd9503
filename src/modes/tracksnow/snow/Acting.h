// What everybody on the hill has in common: idling, sounds and snow.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/game/Speech.h"
#include "stage/figure/Figure.h"
#include "stage/scene/Tween.h"

namespace abacoro::tracksnow::snow {

bool evenOdds();

// A burst of "Objects/Particles/Snow". It stays where it began, and outlives the thing that it comes from.
void puff(std::string_view effect, const Node& at, Vec2 offset = {});
// A snowball flies from a point of the canvas to that node, and is gone when it arrives.
Tween throwBall(Vec2 from, Node& to, float seconds);

// Keeps the figure beside it busy: the base clip five times, then one of the variants, and so on. It takes over
// whenever one of them ends. Attributes: base, variants (separated by blanks).
class IdleRotation : public Component {
public:
    Event<> variantEnded;
    void countAnew() { count_ = 0; }

    void read(const Attributes& attributes) override;
    void activated() override;

private:
    void goOn(const std::string& ended);

    Child<Figure> figure_{this, ""};
    std::string base_;
    std::vector<std::string> variants_;
    int count_ = 0;
};

// Plays the sounds that the clips of the figure beside it name in their events, while the figure is on the screen.
// A laugh or a cry is left out while somebody speaks.
class ClipSounds : public Component {
public:
    Event<std::string_view> sounded;
    void utter(std::string_view name);

    void activated() override;

private:
    Child<Figure> figure_{this, ""};
    Speech speech_{*this};
};

// On a node that is the size of a figure.
bool isInView(const Node& node);

} // namespace abacoro::tracksnow::snow
