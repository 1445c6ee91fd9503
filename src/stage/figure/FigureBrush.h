// The parts of a figure on its texture, and the brush that makes triangles of them.
#pragma once

#include <algorithm>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "stage/paint/Painter.h"

namespace stage {

// One drawing on the texture, such as a hand or an ear.
struct FigurePart {
    std::string name;
    Rect pixels; // on the texture, y down
    Rect box;    // around the joint, y down
    int picture = 0;
    Vec2 tip; // of a rod or a wand, from the joint, y up
};

// All parts of a figure and all props, and the colours of its fur.
struct FigureSheet {
    std::vector<std::string> pictures; // the figure's own first
    std::vector<FigurePart> parts;
    Color middleFur, darkFur;    // what the light fur is multiplied with in half light and in shadow
    int stroke = -1, solid = -1; // a white line with round ends, and plain white

    // -1 if there is none of this name.
    int part(std::string_view name) const;
};

// Gathers the triangles of a figure, and paints those that follow each other on one texture in one go.
class FigureMesh {
public:
    std::vector<Vertex> vertices;
    std::vector<int> indices;

    // The textures of the sheet's pictures; those that are missing are fetched when they are needed.
    void begin(Painter& painter, const FigureSheet& sheet, std::span<TextureRef> textures);
    // What is added from now on lies on this picture.
    void use(int picture);
    void paint();

private:
    Painter* painter_ = nullptr;
    const FigureSheet* sheet_ = nullptr;
    std::span<TextureRef> textures_;
    std::size_t picture_ = 0;
};

// Everything is given in the units of poses, y up. A part that the figure doesn't have (-1) is left out.
class FigureBrush {
public:
    FigureBrush(const FigureSheet& sheet, FigureMesh& mesh, const Affine& place, Color tint)
        : sheet_(sheet), mesh_(mesh), place_(place), tint_(tint) {}

    // A part as it is drawn, its joint at the origin of `at`.
    void sprite(int part, const Affine& at, Color color = {}) {
        grid(part, at, 1, [&](Vec2) { return color; });
    }
    // A part of plain fur, which takes its light from where it is turned to and is a little lighter than the limbs.
    void lit(int part, const Affine& at, Vec2 middle) {
        grid(part, at, 4, [&, centre = at(middle)](Vec2 p) { return shade((p - centre) / 44.f + Vec2{0.2f, 0.3f}); });
    }

    // A part with a colour for every point, in so many cells each way.
    template <class Paint> void grid(int part, const Affine& at, int cells, const Paint& paint);

    // A part that is drawn hanging straight down from its joint, bent along a curve. What lies beyond the curve's ends
    // keeps its shape.
    struct Limb {
        int part;
        float length;    // as it is drawn
        float width = 1; // times the drawn one
        bool isLit = false;
        Color color;
    };
    void ribbon(const Limb& limb, std::span<const Vec2> curve) {
        ribbon(limb, curve, [](Vec2, float) { return 1.f; });
    }
    // `cover` says how solid it is at a point, so far along the limb.
    template <class Cover> void ribbon(const Limb& limb, std::span<const Vec2> curve, const Cover& cover);

    // A line with round ends.
    void line(std::span<const Vec2> curve, float thickness, Color color) {
        ribbon({sheet_.stroke, 40, thickness / 20, false, color}, curve);
    }
    // Plain colour between two curves, with soft edges.
    void band(std::span<const Vec2> top, std::span<const Vec2> bottom, Color upper, Color lower);
    // What is seen of a part between an upper and a lower curve: both give a height for every x of `frame`.
    template <class Curve, class OtherCurve>
    void between(int part, Vec2 at, float size, const Affine& frame, const Curve& upper, const OtherCurve& lower);

private:
    const FigurePart& get(int index) {
        const FigurePart& part = sheet_.parts[std::size_t(index)];
        mesh_.use(part.picture);
        return part;
    }
    int vertex(Vec2 position, Vec2 texture, Color color) {
        mesh_.vertices.push_back({place_(position), texture, color * tint_});
        return int(mesh_.vertices.size()) - 1;
    }
    // Joins a row of points to the row before it, if there is one.
    int join(int before, int first, int columns);
    Color shade(Vec2 normal) const;
    static Vec2 texel(const FigurePart& part, Vec2 p) {
        return {part.pixels.x + (p.x - part.box.x) / part.box.w * part.pixels.w,
                part.pixels.y + (p.y - part.box.y) / part.box.h * part.pixels.h};
    }

    // A place along a curve and its direction there.
    struct Spot {
        Vec2 point, along;
    };
    static Spot spot(std::span<const Vec2> curve, int row, float share);

    const FigureSheet& sheet_;
    FigureMesh& mesh_;
    Affine place_;
    Color tint_;
};

// ---- implementation of the templates

template <class Cover> void FigureBrush::ribbon(const Limb& limb, std::span<const Vec2> curve, const Cover& cover) {
    if (limb.part < 0) return;
    const FigurePart& part = get(limb.part);
    const int columns = limb.isLit ? 4 : 1, last = int(curve.size()) - 1;
    const float top = part.box.y, bottom = part.box.y + part.box.h;
    int before = -1;
    for (int row = -1; row <= last + 1; ++row) { // the first and the last row are the part's own ends
        const bool isEnd = row < 0 || row > last;
        const float v = row < 0 ? top : row > last ? bottom : limb.length * float(row) / float(last);
        if (!isEnd && (v <= top || v >= bottom)) continue;
        const auto [point, along] = spot(curve, row, std::clamp(v / limb.length, 0.f, 1.f));
        const Vec2 across = {-along.y, along.x};
        const float beyond = std::min(v, 0.f) + std::max(v - limb.length, 0.f);
        const Vec2 middle = point + along * (beyond * limb.width);
        const Vec2 round = along * (row < 0 ? -0.6f : isEnd ? 0.6f : 0.f);
        const int first = int(mesh_.vertices.size());
        for (int column = 0; column <= columns; ++column) {
            const float share = float(column) / float(columns), u = part.box.x + part.box.w * share;
            const Vec2 corner = middle + across * (u * limb.width);
            const Color light = limb.isLit ? shade(across * (2 * share - 1) + round) * limb.color : limb.color;
            vertex(corner, texel(part, {u, v}), light.faded(cover(corner, v)));
        }
        before = join(before, first, columns);
    }
}

template <class Curve, class OtherCurve> void FigureBrush::between(int index, Vec2 at, float size, const Affine& frame,
                                                                   const Curve& upper, const OtherCurve& lower) {
    if (index < 0) return;
    const FigurePart& part = get(index);
    constexpr int Columns = 10;
    int before = -1;
    for (int i = 0; i <= Columns; ++i) {
        const float u = part.box.x + part.box.w * float(i) / Columns, x = at.x + u * size;
        const float top = std::min(at.y - part.box.y * size, upper(x));
        const float bottom = std::min(top, std::max(at.y - (part.box.y + part.box.h) * size, lower(x)));
        const int first = vertex(frame({x, top}), texel(part, {u, (at.y - top) / size}), {});
        vertex(frame({x, bottom}), texel(part, {u, (at.y - bottom) / size}), {});
        before = join(before, first, 1);
    }
}

template <class Paint> void FigureBrush::grid(int index, const Affine& at, int cells, const Paint& paint) {
    if (index < 0) return;
    const FigurePart& part = get(index);
    int before = -1;
    for (int row = 0; row <= cells; ++row) {
        const int first = int(mesh_.vertices.size());
        for (int column = 0; column <= cells; ++column) {
            const Vec2 p = {part.box.x + part.box.w * float(column) / float(cells),
                            part.box.y + part.box.h * float(row) / float(cells)};
            const Vec2 position = at({p.x, -p.y});
            vertex(position, texel(part, p), paint(position));
        }
        before = join(before, first, cells);
    }
}

} // namespace stage
