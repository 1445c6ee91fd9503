#include "Fingerprint.h"

#include <algorithm>
#include <bit>

#include "stage/device/Resources.h"
#include "stage/paint/Textures.h"

namespace abacoro::studio {
namespace {

struct SummedTexture : Texture {
    SummedTexture(Vec2 size, std::uint64_t bytes) : pixels(size), sum(bytes) {}
    Vec2 size() const override { return pixels; }

    Vec2 pixels;
    std::uint64_t sum;
};

std::uint64_t sumOf(std::string_view bytes) { return std::hash<std::string_view>{}(bytes); }

Rect around(std::span<const Vertex> corners) {
    const auto [left, right] = std::ranges::minmax(corners, {}, [](const Vertex& v) { return v.position.x; });
    const auto [low, high] = std::ranges::minmax(corners, {}, [](const Vertex& v) { return v.position.y; });
    return {left.position.x, low.position.y, right.position.x - left.position.x, high.position.y - low.position.y};
}

} // namespace

void Fingerprint::stir(std::uint64_t value) { sum_ = (std::rotl(sum_, 23) ^ value) * 0x9E3779B97F4A7C15u + 1; }

void Fingerprint::add(float number) { stir(std::bit_cast<std::uint32_t>(number)); }

void Fingerprint::addFile(const std::string& path) { stir(sumOfFile(path)); }

std::uint64_t Fingerprint::sumOfFile(const std::string& path) {
    const auto [known, isNew] = files_.try_emplace(path);
    if (isNew) known->second = sumOf(Resources::read(path).value_or(""));
    return known->second;
}

TextureRef Fingerprint::picture(std::string_view path) {
    const std::uint64_t sum = sumOfFile(std::string(path) + ".png");
    const auto size = pictureSize(path);
    return size ? std::make_shared<SummedTexture>(*size * PixelsPerUnit, sum) : nullptr;
}

TextureRef Fingerprint::greyPicture(std::string_view path) {
    const auto grey = std::static_pointer_cast<SummedTexture>(picture(path));
    if (grey) grey->sum = ~grey->sum;
    return grey;
}

TextureRef Fingerprint::pixels(int width, int height, std::span<const std::uint8_t> rgba) {
    return std::make_shared<SummedTexture>(Vec2{float(width), float(height)},
                                           sumOf({reinterpret_cast<const char*>(rgba.data()), rgba.size()}));
}

void Fingerprint::triangles(const TextureRef& texture, std::span<const Vertex> corners, std::span<const int> indices) {
    if (corners.empty() || !around(corners).overlaps(view())) return;
    if (texture) stir(static_cast<const SummedTexture&>(*texture).sum);
    for (const auto bytes : {std::as_bytes(corners), std::as_bytes(indices)})
        stir(sumOf({reinterpret_cast<const char*>(bytes.data()), bytes.size()}));
}

void Fingerprint::quad(const TextureRef& texture, const Rect& source, const Rect& target, const Affine& place,
                       Color tint) {
    triangles(texture, Quad(source, target, place, tint).corners, {});
}

void Fingerprint::clip(const Rect& area) {
    for (const float number : {area.x, area.y, area.w, area.h}) add(number);
}

} // namespace abacoro::studio
