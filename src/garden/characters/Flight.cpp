#include "garden/characters/Flight.h"

#include <algorithm>

namespace abacoro::garden {

namespace {
constexpr float Gravity = 1.5f * 9.81f * WorldUnit;
constexpr float Rebound = 0.45f; // what a wall leaves of the speed
constexpr float OneFrame = 1 / 60.f;
} // namespace

float scaleAtHeight(float y) { return std::clamp(1 - 0.15f * (y + 320) / 420, 0.85f, 1.f); }

Vec2 throwVelocity(Vec2 way, float seconds, bool aboveAllBands) {
    if (way == Vec2{}) return {};
    float speed = length(way) / WorldUnit / std::max(seconds, OneFrame);
    if (speed > 10) speed = 7;
    if (aboveAllBands && speed > 4) speed = 3;
    return way / length(way) * speed * WorldUnit;
}

bool Flight::advance(float seconds) {
    at += (velocity + Vec2{0, -Gravity * seconds / 2}) * seconds;
    velocity.y -= Gravity * seconds;
    const Vec2 inside{std::clamp(at.x, room.x, room.x + room.w), std::clamp(at.y, room.y, room.y + room.h)};
    if ((at.x - inside.x) * velocity.x > 0) velocity.x *= -Rebound;
    if (at.y > inside.y && velocity.y > 0) velocity.y *= -Rebound;
    at = inside;
    return at.y == room.y && velocity.y <= 0;
}

} // namespace abacoro::garden
