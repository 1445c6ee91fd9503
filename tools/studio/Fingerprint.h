// A painter that paints nothing and sums up all that it is given. Two films with the same fingerprint show the same
// pictures at the same places, whatever else has changed in the app; taking it needs no graphics library.
#pragma once

#include <map>
#include <string>

#include "base/Stage.h"
#include "stage/paint/Painter.h"

namespace abacoro::studio {

class Fingerprint : public Painter {
public:
    Fingerprint(Vec2 screen, float pixelsPerUnit) : screen_(screen), scale_(pixelsPerUnit) {}

    void add(float number);
    void addFile(const std::string& path); // of the content
    std::uint64_t sum() const { return sum_; }

    Affine toPixels() const override { return {scale_, 0, 0, -scale_, screen_.x / 2, screen_.y / 2}; }
    Rect view() const override { return Rect{}.grown(screen_ / scale_ / 2); }
    TextureRef picture(std::string_view path) override;
    TextureRef greyPicture(std::string_view path) override;
    TextureRef pixels(int width, int height, std::span<const std::uint8_t> rgba) override;
    TextureRef movingPixels(TextureRef, int width, int height, std::span<const std::uint8_t> rgba) override {
        return pixels(width, height, rgba);
    }
    void triangles(const TextureRef& texture, std::span<const Vertex> corners, std::span<const int> indices) override;
    void quad(const TextureRef& texture, const Rect& source, const Rect& target, const Affine& place,
              Color tint) override;
    void clip(const Rect& area) override;
    void unclip() override { add(-1); }
    void glow(bool on) override { add(on ? -2 : -3); }

private:
    void stir(std::uint64_t value);
    std::uint64_t sumOfFile(const std::string& path);

    Vec2 screen_;
    float scale_;
    std::uint64_t sum_ = 0;
    std::map<std::string, std::uint64_t> files_;
};

} // namespace abacoro::studio
