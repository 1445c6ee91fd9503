// The painter's other half: turns pictures and shapes into triangles, and hands these over in as few goes as it can.
#include <algorithm>
#include <cmath>

#include "stage/paint/SdlPainter.h"
#include "stage/paint/SdlPicture.h"

namespace stage {
namespace {

// From so many pixels of a picture for each pixel of the screen on, its smaller versions are looked at.
constexpr float MostShrunk = 1.4f;
// Below so many pixels of the screen, a solid part of a picture is not worth drawing by itself.
constexpr float SmallestSolid = 128;

// Colours come multiplied by their opacity. A colour without opacity is then simply added to what is there, so that
// glowing and ordinary things can be drawn in one go.
SDL_BlendMode blending() {
    static const SDL_BlendMode mode =
        SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                   SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    return mode;
}

SDL_Color multiplied(Color color, bool glowing) {
    const float opacity = std::clamp(color.a, 0.f, 1.f);
    const auto channel = [&](float value) { return Uint8(std::clamp(value, 0.f, 1.f) * opacity * 255 + 0.5f); };
    return {channel(color.r), channel(color.g), channel(color.b), glowing ? Uint8(0) : Uint8(opacity * 255 + 0.5f)};
}

} // namespace

void SdlPainter::wipe(Color background) {
    glowing_ = false;
    clips_.clear();
    nowCalls_ = 0;
    SDL_RenderSetClipRect(screen_->renderer, nullptr);
    clipped_ = {0, 0, width_, height_};
    const SDL_Color color = multiplied(background, false);
    SDL_SetRenderDrawColor(screen_->renderer, color.r, color.g, color.b, 255);
    SDL_RenderClear(screen_->renderer);
}

void SdlPainter::triangles(const TextureRef& texture, std::span<const Vertex> corners, std::span<const int> order) {
    const auto picture = std::static_pointer_cast<SdlPicture>(texture);
    if (picture && !prepare(*picture)) return;
    const auto isSolid = [](const Vertex& corner) { return corner.color.a >= 1; };
    const bool hidesAll = !picture && !glowing_ && std::ranges::all_of(corners, isSolid);
    // Parts of a picture may be shown in many sizes at once.
    add({picture, hidesAll, picture != nullptr}, corners, order);
}

void SdlPainter::add(const Way& way, std::span<const Vertex> added, std::span<const int> order) {
    applyClip();
    if (way != current_) {
        flush();
        current_ = way;
    }
    const int first = int(corners_.size());
    const Vec2 middle{width_ / 2.f, height_ / 2.f};
    const Vec2 part = way.picture ? Vec2{1 / way.picture->size().x, 1 / way.picture->size().y} : Vec2{};
    // One corner that rounding has put beyond its picture would make SDL refuse all that is drawn with it.
    const auto inside = [](float share) { return std::clamp(share, 0.f, 1.f); };
    for (const Vertex& corner : added)
        corners_.push_back({{middle.x + corner.position.x * scale_, middle.y - corner.position.y * scale_},
                            multiplied(corner.color, glowing_),
                            {inside(corner.texture.x * part.x), inside(corner.texture.y * part.y)}});
    for (const int i : order) indices_.push_back(first + i);
}

void SdlPainter::addQuad(const Way& way, const Rect& source, const Rect& target, const Affine& place, Color tint) {
    add(way, Quad(source, target, place, tint).corners, Quad::Order);
}

void SdlPainter::quad(const TextureRef& texture, const Rect& source, const Rect& target, const Affine& place,
                      Color tint) {
    const auto picture = std::static_pointer_cast<SdlPicture>(texture);
    if (picture && !prepare(*picture)) return;
    const float across = std::hypot(place.a, place.b) * scale_, up = std::hypot(place.c, place.d) * scale_;
    const float width = target.w * across, height = target.h * up; // in pixels of the screen
    const float kept = picture && picture->isReduced ? 0.5f : 1.f;
    const Way way{picture, false, source.w * kept > width * MostShrunk || source.h * kept > height * MostShrunk};
    if (place.b == 0 && place.c == 0) {
        if (tint.a < 1 || glowing_ || way.isShrunk) return addQuad(way, source, target, place, tint);
        if (!picture) return addQuad({nullptr, true, false}, source, target, place, tint);
        return addUpright(way, source, target, place, tint);
    }
    const bool isTurnedSquarely = place.a == 0 && place.d == 0, reachesEdge = !picture || picture->fillsBorder;
    if (isTurnedSquarely || !reachesEdge || width < 2 || height < 2) return addQuad(way, source, target, place, tint);
    addSeamed(way, source, target, place, tint);
}

// The solid part of a large picture is drawn by itself, the rest as a frame around it.
void SdlPainter::addUpright(const Way& way, const Rect& source, const Rect& target, const Affine& place, Color tint) {
    const Rect& solid = way.picture->solid;
    const float x[] = {source.x, std::max(source.x, solid.x), std::min(source.x + source.w, solid.x + solid.w),
                       source.x + source.w};
    const float y[] = {source.y, std::max(source.y, solid.y), std::min(source.y + source.h, solid.y + solid.h),
                       source.y + source.h};
    const Vec2 size{target.w / source.w, target.h / source.h}; // of a pixel of the picture
    const float least = SmallestSolid / scale_;
    if ((x[2] - x[1]) * size.x * std::abs(place.a) < least || (y[2] - y[1]) * size.y * std::abs(place.d) < least)
        return addQuad(way, source, target, place, tint);
    const auto piece = [&](bool isSolid, int left, int top, int right, int bottom) {
        const Rect from{x[left], y[top], x[right] - x[left], y[bottom] - y[top]};
        if (from.w <= 0 || from.h <= 0) return;
        const Rect to{target.x + (from.x - source.x) * size.x, target.y + (source.y + source.h - y[bottom]) * size.y,
                      from.w * size.x, from.h * size.y};
        addQuad({way.picture, isSolid, way.isShrunk}, from, to, place, tint);
    };
    piece(false, 0, 0, 3, 1);
    piece(false, 0, 1, 1, 2);
    piece(false, 2, 1, 3, 2);
    piece(false, 0, 2, 3, 3);
    piece(true, 1, 1, 2, 2);
}

// The edge of a turned picture would show steps. It gets a seam one pixel wide that fades to nothing.
void SdlPainter::addSeamed(const Way& way, const Rect& source, const Rect& target, const Affine& place, Color tint) {
    const float across = std::hypot(place.a, place.b) * scale_, up = std::hypot(place.c, place.d) * scale_;
    const Vec2 half{0.5f / across, 0.5f / up};
    const Vec2 inside{half.x * source.w / target.w, half.y * source.h / target.h};
    const Color clear = tint.faded(0);
    const float left = target.x, right = target.x + target.w, bottom = target.y, top = target.y + target.h;
    const float west = source.x, east = source.x + source.w, north = source.y, south = source.y + source.h;
    const Vertex seam[] = {
        {place({left + half.x, top - half.y}), {west + inside.x, north + inside.y}, tint},
        {place({right - half.x, top - half.y}), {east - inside.x, north + inside.y}, tint},
        {place({right - half.x, bottom + half.y}), {east - inside.x, south - inside.y}, tint},
        {place({left + half.x, bottom + half.y}), {west + inside.x, south - inside.y}, tint},
        {place({left - half.x, top + half.y}), {west, north}, clear},
        {place({right + half.x, top + half.y}), {east, north}, clear},
        {place({right + half.x, bottom - half.y}), {east, south}, clear},
        {place({left - half.x, bottom - half.y}), {west, south}, clear},
    };
    static constexpr int order[] = {0, 1, 2, 0, 2, 3, 4, 5, 1, 4, 1, 0, 5, 6, 2,
                                    5, 2, 1, 6, 7, 3, 6, 3, 2, 7, 4, 0, 7, 0, 3};
    add(way, seam, order);
}

void SdlPainter::flush() {
    if (!indices_.empty()) {
        const SDL_BlendMode mode = current_.isSolid ? SDL_BLENDMODE_NONE : blending();
        SDL_Texture* texture = nullptr;
        if (SdlPicture* picture = current_.picture.get()) {
            picture->useSmaller(current_.isShrunk);
            texture = picture->texture;
            SDL_SetTextureBlendMode(texture, mode);
        }
        SDL_SetRenderDrawBlendMode(screen_->renderer, mode);
        SDL_RenderGeometry(screen_->renderer, texture, corners_.data(), int(corners_.size()), indices_.data(),
                           int(indices_.size()));
        ++nowCalls_;
    }
    corners_.clear();
    indices_.clear();
}

// Many things in a row have the same clipping, so it is only set when something is drawn with another one.
void SdlPainter::applyClip() {
    const SDL_Rect wanted = clips_.empty() ? SDL_Rect{0, 0, width_, height_} : clips_.back();
    if (SDL_RectEquals(&wanted, &clipped_)) return;
    flush();
    clipped_ = wanted;
    SDL_RenderSetClipRect(screen_->renderer, clips_.empty() ? nullptr : &clipped_);
}

void SdlPainter::clip(const Rect& area) {
    const auto pixel = [](float value) { return int(std::lround(value)); };
    const int left = pixel(width_ / 2.f + area.x * scale_), right = pixel(width_ / 2.f + (area.x + area.w) * scale_);
    const int top = pixel(height_ / 2.f - (area.y + area.h) * scale_), bottom = pixel(height_ / 2.f - area.y * scale_);
    SDL_Rect rect{left, top, right - left, bottom - top};
    const SDL_Rect outer = clips_.empty() ? SDL_Rect{0, 0, width_, height_} : clips_.back();
    // An empty rectangle would switch clipping off.
    if (!SDL_IntersectRect(&rect, &outer, &rect)) rect = {-2, -2, 1, 1};
    clips_.push_back(rect);
}

void SdlPainter::unclip() {
    if (!clips_.empty()) clips_.pop_back();
}

} // namespace stage
