#include "core/game/animals/ButterflyAnim.h"

#include <cmath>
#include <numbers>

#include "base/Chance.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro {
namespace {

const ComponentType<ButterflyAnim> type{"ButterflyAnim"};

constexpr float Outside = 80;      // beyond the edge of the screen
constexpr float ComesUpFrom = 260; // below its spot

// Just off the nearer side of the screen, at that height over the spot.
Vec2 outside(const Node& spot, float height) {
    const float x = spot.position().x;
    return {std::copysign(world().canvasSize().x / 2 + Outside, x) - x, height};
}

Tween fly(Node& node, std::vector<Vec2> points, float seconds) {
    return moveAlong(node, std::move(points), seconds).ease(Ease::Linear);
}
Tween flyIn(Node& node) {
    const Vec2 from = node.anchored();
    return fly(node, {from * Vec2{0.6f, 0.8f}, from * Vec2{0.25f, -0.1f}, {}}, 2.2f);
}
Tween circle(Node& node) {
    constexpr float r = 30;
    return fly(node, {{r, r / 2}, {r * 1.5f, -r / 3}, {0, -r}, {-r, -r / 3}, {}}, 5);
}
Tween flyAway(Node& node) {
    const Vec2 here = node.anchored(), gone = outside(*node.parent(), 500);
    const float side = std::copysign(1.f, gone.x);
    return fly(node, {here + Vec2{-90 * side, 60}, here + Vec2{-40 * side, 200}, gone}, 1.6f);
}

} // namespace

void ButterflyAnim::created() {
    ButterFly->need<Picture>().setImage("Texture/Butterfly/butterfly" + std::to_string(drawForShow(0, 3)));
    old_ = node().position();
}

void ButterflyAnim::GamePlayButterFly() { start("visit", visit()); }

Routine ButterflyAnim::visit() {
    node().setAnchored(outside(*node().parent(), -ComesUpFrom));
    old_ = node().position();
    wings("isFastFly");
    co_await flyIn(node());
    wings("isSlowFly");
    for (;;) co_await circle(node());
}

void ButterflyAnim::setVal() {
    stop("visit");
    start("setVal", flyOff());
}

Routine ButterflyAnim::flyOff() {
    wings("isFastFly");
    co_await seconds(0.5f);
    stopTweens(node());
    co_await flyAway(node());
    node().destroy();
}

void ButterflyAnim::wings(std::string_view state) { ButterFly->need<Machine>().play(state); }

// It looks where it flies; the drawings point upwards.
void ButterflyAnim::animate(float) {
    const Vec2 now = node().position(), moved = now - old_;
    old_ = now;
    if (moved.x == 0 && moved.y == 0) return;
    node().setTurn(std::atan2(moved.y, moved.x) * 180 / std::numbers::pi_v<float> - 90);
}

} // namespace abacoro
