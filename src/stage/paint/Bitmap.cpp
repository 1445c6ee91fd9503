/*
 * Turns the bytes of picture files into pixels and pixels into PNG or JPEG files, with SDL
 * surfaces as the step between. Reading brings every format to four bytes per pixel without gaps
 * between the rows, and writing relies on that layout. A failure is logged and gives an empty
 * optional.
 */
#include "stage/paint/Bitmap.h"

#include "stage/base/Log.h"
#include "stage/paint/Surface.h"

namespace stage {
namespace {

// `save` writes a surface to a stream, which here ends in a text.
template <class Save> std::optional<std::string> encoded(const Bitmap& bitmap, Save save) {
    // The surface borrows the bitmap's pixels without copying them, so the bitmap must outlive it.
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(bitmap.bytes().data()),
                                                             bitmap.width(), bitmap.height(), 32, bitmap.width() * 4,
                                                             SDL_PIXELFORMAT_RGBA32),
                          SDL_FreeSurface);
    std::string file;
    SDL_RWops stream{};
    // The callbacks are plain function pointers and cannot capture, so the text travels in the
    // stream.
    stream.hidden.unknown.data1 = &file;
    stream.seek = [](SDL_RWops*, Sint64, int) { return Sint64(-1); };
    stream.write = [](SDL_RWops* to, const void* bytes, std::size_t size, std::size_t count) {
        static_cast<std::string*>(to->hidden.unknown.data1)->append(static_cast<const char*>(bytes), size * count);
        // The number of items and not of bytes; fewer would count as a failed write.
        return count;
    };
    if (surface && !bitmap.bytes().empty() && save(surface.get(), &stream) == 0) return file;
    log(std::string("a picture cannot be made into a file: ") + SDL_GetError());
    return {};
}

} // namespace

std::optional<Bitmap> Bitmap::from(std::string_view bytes, const std::string& name) {
    Surface surface = readSurface(bytes);
    // A failed conversion leaves null, which the next test catches.
    if (surface) surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface || surface->w <= 0 || surface->h <= 0) {
        log(name + " is no readable picture: " + IMG_GetError());
        return {};
    }
    Bitmap made(surface->w, surface->h);
    // Goes row by row, because the rows of a surface may be padded while those of the bitmap are
    // not.
    SDL_ConvertPixels(surface->w, surface->h, SDL_PIXELFORMAT_RGBA32, surface->pixels, surface->pitch,
                      SDL_PIXELFORMAT_RGBA32, made.pixels_.data(), surface->w * 4);
    return made;
}

std::span<const std::uint8_t> Bitmap::bytes() const {
    // A view into pixels_, good only as long as the bitmap lives.
    return {reinterpret_cast<const std::uint8_t*>(pixels_.data()), pixels_.size() * sizeof(Pixel)};
}

std::optional<std::string> Bitmap::png() const {
    // The 0 leaves the stream open: it lives on the stack of encoded() and has no close function.
    return encoded(*this, [](SDL_Surface* surface, SDL_RWops* to) { return IMG_SavePNG_RW(surface, to, 0); });
}

std::optional<std::string> Bitmap::jpg(int quality) const {
    return encoded(*this,
                   [quality](SDL_Surface* surface, SDL_RWops* to) { return IMG_SaveJPG_RW(surface, to, 0, quality); });
}

} // namespace stage
