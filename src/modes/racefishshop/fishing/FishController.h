// One fish of any kind. It swims straight across the screen, and is destroyed beyond the far edge. Its picture looks to
// the left. Template attributes: kind, and mouth: where the hook takes it.
#pragma once

#include "base/Stage.h"
#include "stage/scene/Event.h"
#include "stage/scene/Tween.h"

namespace abacoro::racefishshop::fishing {

class FishController : public Component {
public:
    enum class FishType { Normal, Dark, Electric, Crab, Puffer, Whale, Dolphin };
    FishType fishType = FishType::Normal;
    Event<> arrived; // at the far side, just before it is destroyed

    // From beyond one edge, at this height.
    void StartMoving(bool fromRight, float lane);
    // Its way does not end while the hook is after it.
    void hold() { isCatched = true; }
    void stopSwimming() { moveTween.stop(); }
    // From where it is to the end of its way, or so much `further`.
    void swimOff(float seconds, float delay = 0, float further = 0);
    float wayLeft() const { return std::abs(goal_.x - node().anchored().x); }
    float lane() const { return goal_.y; }
    float heading() const { return goal_.x < 0 ? -1 : 1; } // along x

    void carry(int number);
    int number() const { return number_; }
    void hideNumber(float seconds);

    void refuseTaps();
    bool takesTaps() const { return node().catchesTouches; }
    Vec2 mouth() const { return node().toCanvas()(mouth_); } // on the canvas
    Node& picture() const { return *picture_; }
    // It keeps the side to which it looks.
    Tween resize(float size, float seconds);

    void read(const Attributes& attributes) override;

private:
    void arrive();

    Vec2 mouth_, goal_;
    int number_ = 0;
    bool isCatched = false;
    Tween moveTween;
    Child<Node> picture_{this, "Fish_Image"};
    Child<Node> AnsVal{this, "AnsVal", Need::Optional};
};

} // namespace abacoro::racefishshop::fishing
