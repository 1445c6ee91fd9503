// Pixels that the app itself works on, and their files.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace stage {

class Bitmap {
public:
    struct Pixel {
        std::uint8_t r = 255, g = 255, b = 255, a = 255;
        friend bool operator==(Pixel, Pixel) = default;
    };

    Bitmap() = default;
    Bitmap(int width, int height) : width_(width), height_(height), pixels_(std::size_t(width * height)) {} // white
    // From the bytes of a PNG, JPG or WebP file. Nothing, and a line in the log with the name, if they are none.
    static std::optional<Bitmap> from(std::string_view bytes, const std::string& name);

    int width() const { return width_; }
    int height() const { return height_; }
    // From the upper left corner. The place has to be inside.
    Pixel& at(int x, int y) { return pixels_[std::size_t(y * width_ + x)]; }
    Pixel at(int x, int y) const { return pixels_[std::size_t(y * width_ + x)]; }
    std::span<const std::uint8_t> bytes() const;

    // The bytes of a file, as Storage::writeDocument takes them. Nothing, and a line in the log, if that fails.
    std::optional<std::string> png() const;
    std::optional<std::string> jpg(int quality = 75) const;

private:
    int width_ = 0, height_ = 0;
    std::vector<Pixel> pixels_;
};

} // namespace stage
