#include "stage/paint/SdlPicture.h"

#include <algorithm>
#include <stdexcept>

#include "stage/base/Log.h"

namespace stage {
namespace {

Pixels greyed(Pixels pixels) {
    for (Pixels::Level& level : pixels.levels)
        for (std::uint8_t *at = level.bytes.data(), *end = at + level.bytes.size(); at < end; at += 4)
            at[0] = at[1] = at[2] = std::uint8_t((29 * at[0] + 150 * at[1] + 77 * at[2]) >> 8);
    return pixels;
}

} // namespace

SdlScreen::SdlScreen(SDL_Window* open) {
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengl");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "1");
    if (!open) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    window = open ? open : SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    const Uint32 wishes =
        SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE | (open ? SDL_RENDERER_PRESENTVSYNC : 0);
    if (window) renderer = SDL_CreateRenderer(window, -1, wishes);
    if (!renderer) {
        const std::string why = SDL_GetError();
        if (window) SDL_DestroyWindow(window);
        throw std::runtime_error("This machine cannot draw: " + why);
    }
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(renderer, &info);
    texImage = reinterpret_cast<decltype(texImage)>(SDL_GL_GetProcAddress("glTexImage2D"));
    texParameter = reinterpret_cast<decltype(texParameter)>(SDL_GL_GetProcAddress("glTexParameteri"));
    pixelStore = reinterpret_cast<decltype(pixelStore)>(SDL_GL_GetProcAddress("glPixelStorei"));
    usesOpenGl = std::string_view(info.name) == "opengl" && texImage && texParameter && pixelStore;
    longestSide = std::min(info.max_texture_width, info.max_texture_height);
}

SdlScreen::~SdlScreen() {
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
}

SdlPicture::~SdlPicture() {
    if (texture) SDL_DestroyTexture(texture);
}

void SdlPicture::upload(const Pixels& pixels, bool reduced) {
    isGrey_ ? store(greyed(pixels), reduced) : store(pixels, reduced);
}

void SdlPicture::store(const Pixels& pixels, bool reduced) {
    isReduced = reduced && pixels.levels.size() > 1;
    const std::size_t first = isReduced ? 1 : 0;
    const std::span levels = std::span(pixels.levels).subspan(first);
    fillsBorder = pixels.fillsBorder;
    solid = pixels.solid;
    usesSmaller_ = false;
    hasSmaller_ = screen_->usesOpenGl && levels.size() > 1 && storeAll(levels);
    if (!hasSmaller_ && create(levels[0].width, levels[0].height))
        SDL_UpdateTexture(texture, nullptr, levels[0].bytes.data(), levels[0].width * 4);
}

bool SdlPicture::create(int width, int height, Uint32 format) {
    if (texture) SDL_DestroyTexture(texture);
    texture = SDL_CreateTexture(screen_->renderer, format, SDL_TEXTUREACCESS_STATIC, width, height);
    if (texture)
        SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    else
        log("no texture of " + std::to_string(width) + " x " + std::to_string(height) + " pixels: " + SDL_GetError());
    return texture;
}

// SDL would make room for the full size alone, and the driver would move it all when the picture is first drawn.
// So SDL makes a texture of one pixel, which grows here: triangles address it in shares of its size.
bool SdlPicture::storeAll(std::span<const Pixels::Level> levels) {
    if (std::max(levels[0].width, levels[0].height) > screen_->longestSide) return false;
    if (!create(1, 1) || SDL_GL_BindTexture(texture, nullptr, nullptr) != 0) return false;
    screen_->pixelStore(GL_UNPACK_ROW_LENGTH, 0);
    screen_->texParameter(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, GLint(levels.size()) - 1);
    for (std::size_t i = 0; i < levels.size(); ++i)
        screen_->texImage(GL_TEXTURE_2D, GLint(i), GL_RGBA8, levels[i].width, levels[i].height, 0, GL_BGRA,
                          GL_UNSIGNED_INT_8_8_8_8_REV, levels[i].bytes.data());
    SDL_GL_UnbindTexture(texture);
    return true;
}

void SdlPicture::useSmaller(bool on) {
    if (!hasSmaller_ || usesSmaller_ == on || SDL_GL_BindTexture(texture, nullptr, nullptr) != 0) return;
    screen_->texParameter(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, on ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    SDL_GL_UnbindTexture(texture);
    usesSmaller_ = on;
}

} // namespace stage
