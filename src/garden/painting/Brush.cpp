/*
 * Paints soft round dots, and lines made of them, into a bitmap. The constructor works out the
 * pattern once, as offsets with strengths; PaintImmediate mixes the colour in at each offset, and
 * DrawLine repeats that for each texel on the way. Neighbouring dots overlap, so the rim of a line
 * grows stronger than that of a single dot.
 */
#include "garden/painting/Brush.h"

#include <algorithm>
#include <cmath>

namespace abacoro::garden {
namespace {

constexpr float brushHardness = 0.8f; // the share of the radius that paints at full strength

// In the order of PaintColor.
constexpr Bitmap::Pixel colorMap[]{{255, 0, 0},     {76, 204, 255}, {0, 255, 0},     {255, 255, 0},
                                   {178, 51, 178},  {0, 0, 0},      {255, 255, 255}, {255, 128, 0},
                                   {255, 191, 204}, {128, 64, 0},   {128, 128, 128}, {0, 0, 255}};

// The difference may be negative, and the fraction is cut off: from 255 to 0 at strength 0.5 gives
// 127.5, kept as 127.
std::uint8_t blended(std::uint8_t old, std::uint8_t paint, float strength) {
    return std::uint8_t(float(old) + strength * float(paint - old));
}

} // namespace

Bitmap::Pixel paintOf(PaintColor color) { return colorMap[int(color)]; }

// With radius 10 the core is 8, so a texel at distance 8 gets strength 1, at 9 it gets 0.5 and at
// 10 nothing.
Brush::Brush(int radius) {
    const float rim = float(radius), core = brushHardness * rim;
    for (int dy = -radius; dy <= radius; ++dy)
        for (int dx = -radius; dx <= radius; ++dx)
            if (const float far = std::hypot(float(dx), float(dy)); far <= rim)
                brushPattern.push_back({dx, dy, std::min(1.f, (rim - far) / (rim - core))});
}

void Brush::PaintImmediate(Bitmap& painting, Texel at, PaintColor color) const {
    const Bitmap::Pixel paint = paintOf(color);
    for (const auto& [dx, dy, strength] : brushPattern) {
        const int x = at.x + dx, y = at.y + dy;
        if (x < 0 || y < 0 || x >= painting.width() || y >= painting.height()) continue;
        Bitmap::Pixel& old = painting.at(x, y);
        old = {blended(old.r, paint.r, strength), blended(old.g, paint.g, strength), blended(old.b, paint.b, strength),
               blended(old.a, paint.a, strength)};
    }
}

// Bresenham's line.
void Brush::DrawLine(Bitmap& painting, Texel from, Texel to, PaintColor color) const {
    const int dx = std::abs(to.x - from.x), dy = std::abs(to.y - from.y);
    const Texel step{from.x < to.x ? 1 : -1, from.y < to.y ? 1 : -1};
    int error = dx - dy;
    for (Texel at = from;;) {
        PaintImmediate(painting, at, color);
        if (at == to) return;
        // Both tests need the value from before the step, so that one step can change x and y:
        // from 0,0 to 4,2 it passes 1,0 then 2,1 then 3,1.
        const int twice = 2 * error;
        if (twice > -dy) error -= dy, at.x += step.x;
        if (twice < dx) error += dx, at.y += step.y;
    }
}

} // namespace abacoro::garden
