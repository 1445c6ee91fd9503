// Small arithmetic that figures are drawn and moved with.
#pragma once

#include <algorithm>
#include <array>

#include "stage/base/Geometry.h"

namespace stage {

// From 0 to 1, gently at both ends.
constexpr float smooth(float t) {
    t = std::clamp(t, 0.f, 1.f);
    return t * t * (3 - 2 * t);
}
constexpr float smooth(float from, float to, float t) { return smooth((t - from) / (to - from)); }

inline Vec2 unit(Vec2 v) {
    const float l = length(v);
    return l > 0 ? v / l : Vec2{0, -1};
}
// Directions of limbs in degrees: 0 hangs down, 90 points to the figure's left.
inline Vec2 heading(float degrees) {
    const float turn = degrees * 3.14159265f / 180;
    return {std::sin(turn), -std::cos(turn)};
}
inline float headingOf(Vec2 d) { return std::atan2(d.x, -d.y) * 180 / 3.14159265f; }

// Points on the curve from a to c that b draws to itself.
template <std::size_t Count> std::array<Vec2, Count> arc(Vec2 a, Vec2 b, Vec2 c) {
    std::array<Vec2, Count> points;
    for (std::size_t i = 0; i < Count; ++i) {
        const float t = float(i) / float(Count - 1);
        points[i] = mix(mix(a, b, t), mix(b, c, t), t);
    }
    return points;
}

} // namespace stage
