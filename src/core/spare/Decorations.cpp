#include "core/spare/Decorations.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "stage/scene/Template.h"
#include "stage/scene/World.h"

namespace abacoro {
namespace {

const ComponentType<DeleteObject> deleteType{"DeleteObject"};
const ComponentType<SlerpTest5> flightType{"SlerpTest5"};

constexpr float TimeToTravel = 0.8f;
constexpr Vec2 Bending{1.3f * WorldUnit, 4 * WorldUnit};

} // namespace

void DeleteObject::read(const Attributes& attributes) { Delay = attributes.number("delay"); }

void DeleteObject::started() {
    call("delete", Delay, [this] { node().destroy(); });
}

void SlerpTest5::startAnimation(Vec2 sPos, Vec2 ePos) {
    stopAll();
    start(fly(sPos, ePos));
}

Routine SlerpTest5::fly(Vec2 from, Vec2 to) {
    constexpr float Pi = std::numbers::pi_v<float>;
    node().setPosition(from);
    for (float part = 0; part < 1;) {
        co_await nextFrame();
        part = std::min(1.f, part + world().clock.frame / TimeToTravel);
        const Vec2 next = mix(from, to, part) + Bending * std::sin(Pi * part), way = next - node().position();
        node().setPosition(next);
        node().setTurn(std::atan2(way.y, way.x) * 180 / Pi - 90);
    }
}

} // namespace abacoro
