/*
 * Brings decoded pixels into graphics memory and swaps them in once they are complete. `receive`
 * chooses the largest version to keep, and `makeRoom` reserves space for it and the smaller ones.
 * `receiveBand` then fills that space over as many calls as it takes, and `show` makes the result
 * the current texture. Where no such space can be had, `receive` uploads one version whole and
 * shows it at once. `coming_` carries the state between these calls, so an older texture stays
 * drawable until `show`.
 */
#include "stage/paint/SdlPicture.h"

#include <algorithm>
#include <stdexcept>

#include "stage/base/Log.h"

namespace stage {
namespace {

// Limits one call of `receiveBand` to about 262144 pixels, or 1 MiB at four bytes each, so that
// the painter can look at the clock between bands.
constexpr int BandOfPixels = 1 << 18;

std::shared_ptr<const Pixels> greyed(const Pixels& pixels) {
    auto grey = std::make_shared<Pixels>(pixels);
    // The weights add up to 256, so white stays white: 255 * 256 >> 8 is 255. The fourth byte, the
    // opacity, is left alone.
    for (Pixels::Level& level : grey->levels)
        for (std::uint8_t *at = level.bytes.data(), *end = at + level.bytes.size(); at < end; at += 4)
            at[0] = at[1] = at[2] = std::uint8_t((29 * at[0] + 150 * at[1] + 77 * at[2]) >> 8);
    return grey;
}

} // namespace

SdlScreen::SdlScreen(SDL_Window* open) {
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengl");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "1");
    // SDL_CreateWindow starts the video system if nobody has yet, so the driver has to be chosen
    // before it.
    if (!open) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    window = open ? open : SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    const Uint32 wishes =
        SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE | (open ? SDL_RENDERER_PRESENTVSYNC : 0);
    if (window) renderer = SDL_CreateRenderer(window, -1, wishes);
    if (!renderer) {
        // The text is fetched before the window goes, as closing it could change SDL's last error.
        // The destructor does not run after a throw, so the window, even one handed in, is closed
        // here.
        const std::string why = SDL_GetError();
        if (window) SDL_DestroyWindow(window);
        throw std::runtime_error("This machine cannot draw: " + why);
    }
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(renderer, &info);
    texImage = reinterpret_cast<decltype(texImage)>(SDL_GL_GetProcAddress("glTexImage2D"));
    texSubImage = reinterpret_cast<decltype(texSubImage)>(SDL_GL_GetProcAddress("glTexSubImage2D"));
    texParameter = reinterpret_cast<decltype(texParameter)>(SDL_GL_GetProcAddress("glTexParameteri"));
    pixelStore = reinterpret_cast<decltype(pixelStore)>(SDL_GL_GetProcAddress("glPixelStorei"));
    usesOpenGl = std::string_view(info.name) == "opengl" && texImage && texSubImage && texParameter && pixelStore;
    longestSide = std::min(info.max_texture_width, info.max_texture_height);
}

SdlScreen::~SdlScreen() {
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
}

SdlPicture::~SdlPicture() {
    if (coming_.texture) SDL_DestroyTexture(coming_.texture);
    if (texture) SDL_DestroyTexture(texture);
}

void SdlPicture::receive(std::shared_ptr<const Pixels> pixels, bool reduced) {
    coming_ = {.pixels = isGrey_ ? greyed(*pixels) : std::move(pixels)};
    // With versions of 1024, 512 and 256 pixels, `reduced` starts at index 1, and the 512 becomes
    // level 0 of the texture. A picture with a single version stays at full size.
    coming_.first = coming_.level = reduced && coming_.pixels->levels.size() > 1 ? 1 : 0;
    if (makeRoom()) return;
    const Pixels::Level& whole = coming_.pixels->levels[coming_.first];
    coming_.texture = newTexture(whole.width, whole.height);
    if (coming_.texture) SDL_UpdateTexture(coming_.texture, nullptr, whole.bytes.data(), whole.width * 4);
    show();
}

void SdlPicture::receiveAll(std::shared_ptr<const Pixels> pixels) {
    receive(std::move(pixels), false);
    while (isReceiving()) receiveBand();
}

void SdlPicture::receiveBand() {
    const std::vector<Pixels::Level>& levels = coming_.pixels->levels;
    SDL_GL_BindTexture(coming_.texture, nullptr, nullptr);
    // Rows lie here without gaps, but an earlier upload by SDL may have set another row length.
    screen_->pixelStore(GL_UNPACK_ROW_LENGTH, 0);
    for (int room = BandOfPixels; room > 0 && coming_.level < levels.size();) {
        const Pixels::Level& level = levels[coming_.level];
        // The extra row guarantees progress even if a row is wider than the room left. At a width
        // of 1024 a fresh band takes 257 rows and overdraws by one; a small version leaves room
        // for the next.
        const int rows = std::min(room / level.width + 1, level.height - coming_.row);
        screen_->texSubImage(GL_TEXTURE_2D, GLint(coming_.level - coming_.first), 0, coming_.row, level.width, rows,
                             GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV,
                             level.bytes.data() + std::size_t(4) * level.width * coming_.row);
        room -= rows * level.width;
        coming_.row += rows;
        if (coming_.row == level.height) ++coming_.level, coming_.row = 0;
    }
    SDL_GL_UnbindTexture(coming_.texture);
    // `show` lets go of the pixels that `levels` refers to, so it has to come last.
    if (coming_.level == levels.size()) show();
}

// From now on the picture is what has come.
void SdlPicture::show() {
    if (texture) SDL_DestroyTexture(texture);
    texture = coming_.texture;
    fillsBorder = coming_.pixels->fillsBorder;
    solid = coming_.pixels->solid;
    isReduced = coming_.first > 0;
    // Only `receiveBand` moves `level` past `first`; after an upload in one go both are equal and
    // there is nothing smaller to switch to.
    hasSmaller_ = coming_.level > coming_.first;
    usesSmaller_ = false;
    // The texture now belongs to `texture`; left here as well, it would be destroyed twice.
    coming_ = {};
    job.reset();
}

bool SdlPicture::create(int width, int height, Uint32 format) {
    if (texture) SDL_DestroyTexture(texture);
    texture = newTexture(width, height, format);
    return texture;
}

SDL_Texture* SdlPicture::newTexture(int width, int height, Uint32 format) const {
    SDL_Texture* made = SDL_CreateTexture(screen_->renderer, format, SDL_TEXTUREACCESS_STATIC, width, height);
    if (made)
        SDL_SetTextureScaleMode(made, SDL_ScaleModeLinear);
    else
        log("no texture of " + std::to_string(width) + " x " + std::to_string(height) + " pixels: " + SDL_GetError());
    return made;
}

// For all versions of what is coming; false if there is only one, or the library cannot take them. SDL would make room
// for the full size alone, and the driver would move it all when the picture is first drawn. So SDL makes a texture of
// one pixel, which grows here: triangles address it in shares of its size.
bool SdlPicture::makeRoom() {
    const std::vector<Pixels::Level>& levels = coming_.pixels->levels;
    const Pixels::Level& largest = levels[coming_.first];
    if (!screen_->usesOpenGl || coming_.first + 1 == levels.size()) return false;
    // SDL only sees the one pixel below and cannot refuse a size that is too large, so it is
    // checked here.
    if (std::max(largest.width, largest.height) > screen_->longestSide) return false;
    coming_.texture = newTexture(1, 1);
    if (!coming_.texture) return false;
    SDL_GL_BindTexture(coming_.texture, nullptr, nullptr);
    // OpenGL counts a texture as incomplete while levels up to its maximum are lacking. Four
    // versions from index 1 on give levels 0 to 2.
    screen_->texParameter(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, GLint(levels.size() - coming_.first) - 1);
    for (std::size_t i = coming_.first; i < levels.size(); ++i)
        screen_->texImage(GL_TEXTURE_2D, GLint(i - coming_.first), GL_RGBA8, levels[i].width, levels[i].height, 0,
                          GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, nullptr);
    SDL_GL_UnbindTexture(coming_.texture);
    return true;
}

void SdlPicture::useSmaller(bool on) {
    if (!hasSmaller_ || usesSmaller_ == on || SDL_GL_BindTexture(texture, nullptr, nullptr) != 0) return;
    screen_->texParameter(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, on ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    SDL_GL_UnbindTexture(texture);
    // Noted only after a successful bind, so a failed switch is tried again at the next flush.
    usesSmaller_ = on;
}

} // namespace stage
