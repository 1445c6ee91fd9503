// Points, rectangles, colours and transforms in canvas units. The canvas origin is its middle, y points up.
#pragma once

#include <algorithm>
#include <cmath>

namespace stage {

// Distances that the games give in world units go through this one constant.
inline constexpr float WorldUnit = 64.f;

struct Vec2 {
    float x = 0, y = 0;

    friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, float s) { return {a.x * s, a.y * s}; }
    friend constexpr Vec2 operator/(Vec2 a, float s) { return {a.x / s, a.y / s}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    friend constexpr bool operator==(Vec2, Vec2) = default;
};

inline float length(Vec2 v) { return std::hypot(v.x, v.y); }
inline float distance(Vec2 a, Vec2 b) { return length(a - b); }
constexpr float mix(float a, float b, float t) { return a + (b - a) * t; }
constexpr Vec2 mix(Vec2 a, Vec2 b, float t) { return {mix(a.x, b.x, t), mix(a.y, b.y, t)}; }

// Lower left corner and size.
struct Rect {
    float x = 0, y = 0, w = 0, h = 0;

    constexpr Vec2 middle() const { return {x + w / 2, y + h / 2}; }
    constexpr Vec2 size() const { return {w, h}; }
    constexpr bool contains(Vec2 p) const { return p.x >= x && p.x <= x + w && p.y >= y && p.y <= y + h; }
    constexpr bool overlaps(const Rect& o) const {
        return x < o.x + o.w && o.x < x + w && y < o.y + o.h && o.y < y + h;
    }
    // What both cover, of no size if that is nothing.
    constexpr Rect common(const Rect& o) const {
        const float left = std::max(x, o.x), low = std::max(y, o.y);
        return {left, low, std::max(0.f, std::min(x + w, o.x + o.w) - left),
                std::max(0.f, std::min(y + h, o.y + o.h) - low)};
    }
    constexpr Rect grown(Vec2 by) const { return {x - by.x, y - by.y, w + 2 * by.x, h + 2 * by.y}; } // on each side
    friend constexpr bool operator==(const Rect&, const Rect&) = default;
};

// Red, green, blue and opacity from 0 to 1, not premultiplied.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Color faded(float opacity) const { return {r, g, b, a * opacity}; }
    friend constexpr Color operator*(Color x, Color y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
    friend constexpr bool operator==(Color, Color) = default;
};
constexpr Color mix(Color a, Color b, float t) {
    return {mix(a.r, b.r, t), mix(a.g, b.g, t), mix(a.b, b.b, t), mix(a.a, b.a, t)};
}

// Maps a point p to (a*p.x + c*p.y + x, b*p.x + d*p.y + y).
struct Affine {
    float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;

    // Scales, then turns counter-clockwise by degrees, then moves.
    static Affine placed(Vec2 position, float degrees = 0, Vec2 scale = {1, 1}) {
        const float turn = degrees * 3.14159265f / 180.f, cosine = std::cos(turn), sine = std::sin(turn);
        return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, position.x, position.y};
    }
    constexpr Vec2 operator()(Vec2 p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
    // The upright rectangle around what becomes of this one.
    Rect around(const Rect& r) const {
        const Vec2 middle = (*this)(r.middle());
        return Rect{middle.x, middle.y}.grown(
            Vec2{std::abs(a * r.w) + std::abs(c * r.h), std::abs(b * r.w) + std::abs(d * r.h)} / 2);
    }
    // The inner transform is applied first.
    friend constexpr Affine operator*(const Affine& o, const Affine& i) {
        return {o.a * i.a + o.c * i.b, o.b * i.a + o.d * i.b,       o.a * i.c + o.c * i.d,
                o.b * i.c + o.d * i.d, o.a * i.x + o.c * i.y + o.x, o.b * i.x + o.d * i.y + o.y};
    }
    constexpr float determinant() const { return a * d - b * c; }
    // A flattened transform has no inverse; everything then maps to the origin.
    constexpr Affine inverse() const {
        const float k = determinant();
        if (k == 0) return {0, 0, 0, 0, 0, 0};
        return {d / k, -b / k, -c / k, a / k, (c * y - d * x) / k, (b * x - a * y) / k};
    }
    friend constexpr bool operator==(const Affine&, const Affine&) = default;
};

} // namespace stage
