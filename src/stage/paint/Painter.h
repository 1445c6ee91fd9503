// What everything visible draws with. Without a window the app runs without a painter at all.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string_view>

#include "stage/base/Geometry.h"

namespace stage {

// A picture in the graphics memory. It is held as long as somebody shows it and freed with the last holder.
class Texture {
public:
    virtual ~Texture() = default;
    // In pixels.
    virtual Vec2 size() const = 0;
};
using TextureRef = std::shared_ptr<Texture>;

// A corner of a triangle.
struct Vertex {
    Vec2 position; // canvas units
    Vec2 texture;  // pixels of the texture, from its upper left corner, y down
    Color color;
};

// The two triangles that show the part `source` (pixels, y down) of a texture in the rectangle `target`, moved by
// `place`.
struct Quad {
    Quad(const Rect& source, const Rect& target, const Affine& place, Color tint = {});
    std::array<Vertex, 4> corners;
    static constexpr std::array<int, 6> Order = {0, 1, 2, 0, 2, 3};
};

// Takes triangles in canvas units, back to front. Whoever draws gets it for the length of one frame.
class Painter {
public:
    virtual ~Painter() = default;

    // From canvas units to pixels of the screen (from its upper left corner, y down). Letters are made to fit them.
    virtual Affine toPixels() const { return {}; }

    // Whether a rectangle of the canvas is worth drawing, and its pictures worth keeping. What is within a screen's
    // breadth of being seen is Near, and should be fetched; what is clearly further is Far, and should be let go.
    enum class Sight { Seen, Near, Between, Far };
    Sight sight(const Rect& area) const;
    // The part of the canvas that is painted now: the screen, or what clipping leaves of it.
    virtual Rect view() const { return Rect{}.grown({1e9f, 1e9f}); }

    // The texture of a picture file such as "Texture/Hub/download"; loaded once, null if there is none.
    virtual TextureRef picture(std::string_view path) = 0;
    virtual TextureRef greyPicture(std::string_view path) { return picture(path); } // the same without its colours
    // A texture of our own pixels: four bytes each (red, green, blue, opacity), rows from the top.
    virtual TextureRef pixels(int width, int height, std::span<const std::uint8_t> rgba) = 0;
    // The same for opaque pixels that change many times a second, and are shown about as large as they are. They go
    // into the texture from the time before, where that fits.
    virtual TextureRef movingPixels(TextureRef before, int width, int height, std::span<const std::uint8_t> rgba) = 0;

    // Triangles: three indices each. A null texture paints plain colour.
    virtual void triangles(const TextureRef& texture, std::span<const Vertex> corners,
                           std::span<const int> indices) = 0;
    // The same as a Quad, drawn as well as it can be.
    virtual void quad(const TextureRef& texture, const Rect& source, const Rect& target, const Affine& place,
                      Color tint = {}) = 0;

    // Nothing is painted outside this rectangle of the canvas until the matching call of unclip.
    virtual void clip(const Rect& area) = 0;
    virtual void unclip() = 0;
    // Colours are added to what is there, for glows and sparks; off again with false.
    virtual void glow(bool on) = 0;
};

} // namespace stage
