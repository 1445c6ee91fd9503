// The mushroom and the flower: a finger carries them anywhere, and they settle on the ground below.
#include <algorithm>

#include "garden/characters/Ground.h"
#include "garden/grounds/Landing.h"
#include "stage/scene/Template.h"

namespace abacoro::garden {
namespace {

constexpr float CarriedScale = 1.12f, LiftSeconds = 0.12f, SlideSeconds = 0.3f, LeftEnd = 300;
// What its foot keeps from the window's edges.
constexpr float FromLeft = WorldUnit, FromRight = 0.8f * WorldUnit, FromTop = 1.5f * WorldUnit;

// The rectangle of something on the lawn, in the measures of the bands.
Rect areaOf(const Node& node) {
    const Rect area = node.canvasRect();
    const Vec2 corner = inGarden({area.x, area.y});
    return {corner.x, corner.y, area.w, area.h};
}

// Of the stations that span at.x and begin no higher than the point, the one with the highest top
// wins, if that top is above the band. With the band at 100, the point at 300 and tops at 180 and
// 250, the second is found. On equal tops the earlier piece stays.
std::optional<Obstacle> SeeTheObstacles(Vec2 at) {
    std::optional<Obstacle> first;
    float highest = bandBelow(at.y);
    for (const Ref<Node>& piece : BackGroundMoving::Instance().pieces()) {
        const Rect area = areaOf(*piece);
        if (at.x < area.x || at.x > area.x + area.w || area.y > at.y || area.y + area.h <= highest) continue;
        highest = area.y + area.h;
        first = {piece->name(), at - area.middle()};
    }
    return first;
}

// A piece of equal order counts as covering too, so the prop's order must be higher than that of
// each piece over its middle.
bool isHidden(Vec2 middle, int order) {
    return std::ranges::any_of(BackGroundMoving::Instance().pieces(), [&](const Ref<Node>& piece) {
        return piece->order >= order && areaOf(*piece).contains(middle);
    });
}

class MovableProp : public Component {
public:
    void onBeginDrag(const Pointer& pointer) override {
        if (finger_) return;
        finger_ = pointer.finger;
        // A prop caught while it still lands must drop both the routine and its tweens, or they
        // would go on moving it against the finger.
        stop("land");
        stopTweens(node());
        node().setTurn(0); // it may have been shaking
        // Measured from where the finger went down, so the prop does not jump: at 500 and pressed
        // at 480, it stays 20 ahead of the finger.
        offset_ = node().position() - pointer.pressed;
        setOrder(node(), CarriedOrder);
        node().toFront();
        scaleTo(node(), CarriedScale, LiftSeconds);
    }
    void onDrag(const Pointer& pointer) override {
        if (finger_ != pointer.finger) return;
        const Rect window = BackGroundMoving::Instance().viewport().canvasRect();
        const Vec2 to = pointer.position + offset_;
        node().setPosition({std::clamp(to.x, window.x + FromLeft, window.x + window.w - FromRight),
                            std::clamp(to.y, window.y, window.y + window.h - FromTop)});
    }
    void onEndDrag(const Pointer& pointer) override {
        if (finger_ != pointer.finger) return;
        finger_.reset();
        start("land", SetpositionAndLayer());
    }

private:
    Routine SetpositionAndLayer() {
        // Near the left end it also moves sideways: an x of 250 becomes 300, and obstacles are
        // looked for there, where it will stand.
        const Vec2 at{std::max(node().anchored().x, LeftEnd), node().anchored().y};
        Landing landing = landingOf(at, SeeTheObstacles(at));
        // Behind a station the child would never get it back.
        if (isHidden({at.x, landing.rest + node().size().y / 2}, landing.order)) landing = landingInFront();

        scaleTo(node(), 1, SlideSeconds);
        co_await moveTo(node(), {at.x, landing.band}, SlideSeconds).ease(Ease::Linear);
        // Until it reaches the band it keeps the order of a carried prop, and only then takes its
        // place among the stations.
        setOrder(node(), landing.order);
        if (landing.rest != landing.band) co_await moveYTo(node(), landing.rest, SlideSeconds).ease(Ease::Linear);
        punchScale(node(), {0.14f, -0.14f}, SlideSeconds, 4);
    }

    std::optional<int> finger_;
    Vec2 offset_;
};

const ComponentType<MovableProp> type{"MovableProp"};

} // namespace
} // namespace abacoro::garden
