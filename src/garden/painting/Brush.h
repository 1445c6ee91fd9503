// A round brush with a soft rim, and the colours that it can be dipped in.
#pragma once

#include <vector>

#include "base/Stage.h"
#include "stage/paint/Bitmap.h"

namespace abacoro::garden {

enum class PaintColor { Red, SkyBlue, Green, Yellow, Purple, Black, White, Orange, Pink, Brown, Gray, Blue };

Bitmap::Pixel paintOf(PaintColor color);

// A pixel of a painting, from its upper left corner. It may lie outside.
struct Texel {
    int x = 0, y = 0;
    friend bool operator==(Texel, Texel) = default;
};

class Brush {
public:
    explicit Brush(int radius);

    // What reaches over the painting's edge is left out.
    void PaintImmediate(Bitmap& painting, Texel at, PaintColor color) const;
    // Stamps every texel on the way, both ends too, so that a fast finger leaves no gaps.
    void DrawLine(Bitmap& painting, Texel from, Texel to, PaintColor color) const;

private:
    struct Bristle {
        int dx, dy;
        float strength;
    };
    std::vector<Bristle> brushPattern;
};

} // namespace abacoro::garden
