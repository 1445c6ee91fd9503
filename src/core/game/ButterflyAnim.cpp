#include "core/game/ButterflyAnim.h"

#include <array>
#include <cmath>
#include <numbers>

#include "base/ExtentionMenthods.h"
#include "core/navigation/StackManager.h"
#include "stage/scene/Template.h"
#include "stage/scene/Tween.h"
#include "stage/widgets/Machine.h"
#include "stage/widgets/Picture.h"

namespace abacoro {
namespace {

const ComponentType<ButterflyAnim> type{"ButterflyAnim"};

// From the middle of the board: beside its upper left and upper right corner there is room.
constexpr Vec2 LeftTop{-365, 200}, RightTop{468, 262};
constexpr float Outside = 800, UsualHeight = 640;
// On these the right corner is taken.
constexpr std::array<std::string_view, 3> OnlyLeft{"MinMax_Gameplay", "AddLearningMode", "SubLearning_GamePlay"};

Tween fly(Node& node, std::vector<Vec2> points, float seconds) {
    return moveAlong(node, std::move(points), seconds).ease(Ease::Linear);
}
Tween flyIn(Node& node, Vec2 spot) {
    const Vec2 from = node.anchored(), way = spot - from;
    return fly(node, {from + way * Vec2{0.4f, 0.2f}, from + way * Vec2{0.75f, 1.1f}, spot}, 2.2f);
}
Tween circle(Node& node, Vec2 spot) {
    constexpr float r = 30;
    return fly(
        node, {spot + Vec2{r, r / 2}, spot + Vec2{r * 1.5f, -r / 3}, spot + Vec2{0, -r}, spot + Vec2{-r, -r / 3}, spot},
        5);
}
Tween flyAway(Node& node) {
    const Vec2 here = node.anchored();
    const float side = here.x < 0 ? -1.f : 1.f;
    return fly(node, {here + Vec2{-90 * side, 60}, here + Vec2{-40 * side, 200}, {side * Outside, 700}}, 1.6f);
}

} // namespace

void ButterflyAnim::created() {
    ButterFly->get<Picture>()->setImage("Texture/Butterfly/butterfly" +
                                        std::to_string(ExtentionMenthods::drawForShow(0, 3)));
    old_ = node().position();
}

void ButterflyAnim::GamePlayButterFly() {
    const std::string screen = StackManager::Instance().GetPeekScreenName();
    const bool hasBoth = std::find(OnlyLeft.begin(), OnlyLeft.end(), screen) == OnlyLeft.end();
    // On tall screens there is room above the board, which reaches further to the left there.
    const float higher = hasBoth ? (world().canvasSize().y - UsualHeight) / 2 : 0;
    if (hasBoth && ExtentionMenthods::drawForShow(0, 1) == 1)
        start("visit", visit({Outside, -60}, RightTop + Vec2{0, higher}));
    else
        start("visit", visit({-Outside, -60}, LeftTop + Vec2{higher, higher} * 1.7f));
}

Routine ButterflyAnim::visit(Vec2 from, Vec2 spot) {
    node().setAnchored(from);
    old_ = node().position();
    wings("isFastFly");
    co_await flyIn(node(), spot);
    wings("isSlowFly");
    for (;;) co_await circle(node(), spot);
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

void ButterflyAnim::wings(std::string_view state) { ButterFly->get<Machine>()->play(state); }

// It looks where it flies; the drawings point upwards.
void ButterflyAnim::animate(float) {
    const Vec2 now = node().position(), moved = now - old_;
    old_ = now;
    if (moved.x == 0 && moved.y == 0) return;
    node().setTurn(std::atan2(moved.y, moved.x) * 180 / std::numbers::pi_v<float> - 90);
}

} // namespace abacoro
