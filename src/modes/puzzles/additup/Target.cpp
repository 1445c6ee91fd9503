#include "modes/puzzles/additup/Target.h"

#include "base/Nodes.h"
#include "modes/puzzles/additup/Block.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"

namespace abacoro::puzzles::additup {
namespace {

const ComponentType<Target> type{"AddItUpTarget"};

constexpr float SwellTakes = 1.3f, LetsGoAfter = 0.6f, FloatTakes = 0.9f;
constexpr float Radius = 110, BelowScreen = 130;

} // namespace

void Target::write(int number) { writeNumber(*number_, number); }

void Target::showWhole() {
    hide();
    change_->setActive(false);
    shreds_->setActive(false);
    node().setActive(true);
}

// Its edge stays at the point for as long as it is blown up.
void Target::swellAt(Vec2 point) {
    showWhole();
    node().setPosition(point);
    growIn(node(), SwellTakes).ease(Ease::OutSine);
    const float sizeThen = eased(Ease::OutSine, LetsGoAfter / SwellTakes);
    moveXTo(node(), node().anchored().x + Radius * sizeThen, LetsGoAfter).ease(Ease::Linear).then([this] {
        moveTo(node(), {0, 0}, FloatTakes).ease(Ease::OutSine);
    });
}

Tween Target::rise(float takes) {
    showWhole();
    node().setPosition({node().position().x, -world().canvasSize().y / 2 - BelowScreen});
    return moveYTo(node(), 0, takes).ease(Ease::OutBack);
}

void Target::changeNumber() {
    machine_->trigger("NumberChange");
    showAnew(*change_);
}

void Target::burst() {
    machine_->trigger("Burst");
    shreds_->setActive(true);
}

} // namespace abacoro::puzzles::additup
