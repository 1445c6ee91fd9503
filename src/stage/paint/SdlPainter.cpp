#include "stage/paint/SdlPainter.h"

#include <SDL_image.h>
#include <SDL_opengl.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <stdexcept>
#include <tuple>
#include <utility>

#include "stage/base/Log.h"

namespace stage {

namespace {

// Seconds that a frame may spend on pictures that are not there yet. Before the first one nothing stands still.
constexpr float PatiencePerFrame = 0.025f, FirstPatience = 0.25f;
// A picture of so many pixels takes about all the patience to store, so that it needs a frame to itself.
constexpr float HugePicture = 2e6f;
constexpr Uint32 PrefetchKept = 15000; // milliseconds
// Bytes from which freed memory goes back to the system at once. Left to itself, the C library raises this limit with
// every picture that is freed, and keeps the memory of all later ones.
constexpr int LargeBlock = 128 * 1024;

// Up to so many pixels for each canvas unit a screen cannot show more than half the size of the picture files. They are
// then kept at that size, which needs a quarter of the memory.
constexpr float SmallScreen = 1.21f;
// Huge pictures are backdrops, which do not swell as buttons do: half their size serves on somewhat larger screens.
constexpr float SmallScreenForHuge = 1.3f;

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

Pixels greyed(Pixels pixels) {
    for (Pixels::Level& level : pixels.levels)
        for (std::uint8_t *at = level.bytes.data(), *end = at + level.bytes.size(); at < end; at += 4)
            at[0] = at[1] = at[2] = std::uint8_t((29 * at[0] + 150 * at[1] + 77 * at[2]) >> 8);
    return pixels;
}

} // namespace

// The window with all that belongs to it. Textures hold it too, so that they can be freed in any order.
struct SdlPainter::Screen {
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    SDL_Texture* canvas = nullptr; // instead of a window
    bool usesOpenGl = false;
    int longestSide = 0; // of a texture
    decltype(&glTexImage2D) texImage = nullptr;
    decltype(&glTexParameteri) texParameter = nullptr;
    decltype(&glPixelStorei) pixelStore = nullptr;

    ~Screen() {
        if (renderer) SDL_DestroyRenderer(renderer);
        if (window) SDL_DestroyWindow(window);
    }
};

class SdlPainter::Picture : public Texture {
public:
    Picture(std::shared_ptr<Screen> shownOn, Vec2 pixelSize, bool grey = false)
        : screen(std::move(shownOn)), pixelCount(pixelSize), isGrey(grey) {}
    ~Picture() override {
        if (texture) SDL_DestroyTexture(texture);
    }
    Vec2 size() const override { return pixelCount; }

    // Moves the pixels into the graphics memory, with all smaller versions where the library can use them.
    void upload(const Pixels& pixels, bool reduced = false) {
        isGrey ? store(greyed(pixels), reduced) : store(pixels, reduced);
    }
    void store(const Pixels& pixels, bool reduced) {
        isReduced = reduced && pixels.levels.size() > 1;
        const std::size_t first = isReduced ? 1 : 0;
        const std::span levels = std::span(pixels.levels).subspan(first);
        fillsBorder = pixels.fillsBorder;
        solid = pixels.solid;
        usesSmaller = false;
        hasSmaller = screen->usesOpenGl && levels.size() > 1 && storeAll(levels);
        if (!hasSmaller && create(levels[0].width, levels[0].height))
            SDL_UpdateTexture(texture, nullptr, levels[0].bytes.data(), levels[0].width * 4);
    }

    bool create(int width, int height, Uint32 format = SDL_PIXELFORMAT_ARGB8888) {
        if (texture) SDL_DestroyTexture(texture);
        texture = SDL_CreateTexture(screen->renderer, format, SDL_TEXTUREACCESS_STATIC, width, height);
        if (texture)
            SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
        else
            log("no texture of " + std::to_string(width) + " x " + std::to_string(height) +
                " pixels: " + SDL_GetError());
        return texture;
    }

    // SDL would make room for the full size alone, and the driver would move it all when the picture is first drawn.
    // So SDL makes a texture of one pixel, which grows here: triangles address it in shares of its size.
    bool storeAll(std::span<const Pixels::Level> levels) {
        if (std::max(levels[0].width, levels[0].height) > screen->longestSide) return false;
        if (!create(1, 1) || SDL_GL_BindTexture(texture, nullptr, nullptr) != 0) return false;
        screen->pixelStore(GL_UNPACK_ROW_LENGTH, 0);
        screen->texParameter(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, GLint(levels.size()) - 1);
        for (std::size_t i = 0; i < levels.size(); ++i)
            screen->texImage(GL_TEXTURE_2D, GLint(i), GL_RGBA8, levels[i].width, levels[i].height, 0, GL_BGRA,
                             GL_UNSIGNED_INT_8_8_8_8_REV, levels[i].bytes.data());
        SDL_GL_UnbindTexture(texture);
        return true;
    }

    void useSmaller(bool on) {
        if (!hasSmaller || usesSmaller == on || SDL_GL_BindTexture(texture, nullptr, nullptr) != 0) return;
        screen->texParameter(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, on ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
        SDL_GL_UnbindTexture(texture);
        usesSmaller = on;
    }

    std::shared_ptr<Screen> screen;
    Vec2 pixelCount;
    bool isGrey;
    SDL_Texture* texture = nullptr;
    std::shared_ptr<const PictureLoader::Job> job; // until the pixels have come
    std::string file;                              // from which it can be read once more, in full size
    bool fillsBorder = false, isReduced = false;
    Rect solid;
    bool hasSmaller = false, usesSmaller = false;
};

SdlPainter::SdlPainter(SDL_Window* window) : screen_(std::make_shared<Screen>()) {
    mallopt(M_MMAP_THRESHOLD, LargeBlock);
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengl");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "1");
    const bool inMemory = !window;
    if (inMemory) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    screen_->window = window ? window : SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    if (screen_->window)
        screen_->renderer = SDL_CreateRenderer(screen_->window, -1,
                                               SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE |
                                                   (inMemory ? 0 : SDL_RENDERER_PRESENTVSYNC));
    if (!screen_->renderer) throw std::runtime_error(std::string("This machine cannot draw: ") + SDL_GetError());
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(screen_->renderer, &info);
    screen_->texImage = reinterpret_cast<decltype(&glTexImage2D)>(SDL_GL_GetProcAddress("glTexImage2D"));
    screen_->texParameter = reinterpret_cast<decltype(&glTexParameteri)>(SDL_GL_GetProcAddress("glTexParameteri"));
    screen_->pixelStore = reinterpret_cast<decltype(&glPixelStorei)>(SDL_GL_GetProcAddress("glPixelStorei"));
    screen_->usesOpenGl =
        std::string_view(info.name) == "opengl" && screen_->texImage && screen_->texParameter && screen_->pixelStore;
    screen_->longestSide = std::min(info.max_texture_width, info.max_texture_height);
    drawsInMemory_ = inMemory;
}

SdlPainter::~SdlPainter() = default;

void SdlPainter::begin(int pixelWidth, int pixelHeight, float pixelsPerUnit, Color background) {
    if (drawsInMemory_ && (!screen_->canvas || width_ != pixelWidth || height_ != pixelHeight)) {
        if (screen_->canvas) SDL_DestroyTexture(screen_->canvas);
        screen_->canvas = SDL_CreateTexture(screen_->renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET,
                                            pixelWidth, pixelHeight);
        SDL_SetRenderTarget(screen_->renderer, screen_->canvas);
    }
    clear(pixelWidth, pixelHeight, pixelsPerUnit, background);
}

void SdlPainter::clear(int pixelWidth, int pixelHeight, float pixelsPerUnit, Color background) {
    width_ = pixelWidth;
    height_ = pixelHeight;
    scale_ = pixelsPerUnit;
    hasDrawn_ = hasDrawn_ || lastCalls_ > 0;
    patience_ = hasDrawn_ ? PatiencePerFrame : FirstPatience;
    glowing_ = false;
    clips_.clear();
    nowCalls_ = 0;
    readAhead();
    SDL_RenderSetClipRect(screen_->renderer, nullptr);
    clipped_ = {0, 0, width_, height_};
    const SDL_Color color = multiplied(background, false);
    SDL_SetRenderDrawColor(screen_->renderer, color.r, color.g, color.b, 255);
    SDL_RenderClear(screen_->renderer);
}

void SdlPainter::end() {
    flush();
    current_ = {};
    if (drawsInMemory_)
        SDL_RenderFlush(screen_->renderer);
    else
        SDL_RenderPresent(screen_->renderer);
    lastCalls_ = nowCalls_;
}

void SdlPainter::finish() {
    Uint32 pixel = 0;
    const SDL_Rect corner{0, 0, 1, 1};
    SDL_RenderReadPixels(screen_->renderer, &corner, SDL_PIXELFORMAT_ARGB8888, &pixel, 4);
}

bool SdlPainter::save(const std::string& file) {
    flush();
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width_, height_, 24, SDL_PIXELFORMAT_RGB24);
    const bool written =
        surface &&
        SDL_RenderReadPixels(screen_->renderer, nullptr, SDL_PIXELFORMAT_RGB24, surface->pixels, surface->pitch) == 0 &&
        IMG_SavePNG(surface, file.c_str()) == 0;
    if (!written) log(file + ": not written (" + SDL_GetError() + ")");
    SDL_FreeSurface(surface);
    return written;
}

std::optional<Bitmap> SdlPainter::apart(int width, int height, float scale, const std::function<void(Painter&)>& draw) {
    SDL_Renderer* const renderer = screen_->renderer;
    SDL_Texture* const sheet =
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, width, height);
    if (!sheet) return {};
    const std::tuple before(width_, height_, scale_, patient_);
    SDL_SetRenderTarget(renderer, sheet);
    patient_ = true;
    clear(width, height, scale, Color{});
    draw(*this);
    flush();
    current_ = {};
    std::optional made = Bitmap(width, height);
    if (SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_RGBA32, &made->at(0, 0), width * 4) != 0) made.reset();
    SDL_SetRenderTarget(renderer, screen_->canvas);
    SDL_DestroyTexture(sheet);
    std::tie(width_, height_, scale_, patient_) = before;
    return made;
}

// Pictures that have been read since the last frame go into the graphics memory before anyone draws them, a few in
// each frame. Those that the screen is waiting for come first.
void SdlPainter::readAhead() {
    if (std::exchange(isBehind_, false)) return;
    const Uint32 now = SDL_GetTicks();
    std::erase_if(prefetched_, [now](const auto& kept) { return now - kept.first > PrefetchKept; });
    std::erase_if(expected_, [this](const std::weak_ptr<Picture>& weak) {
        const auto picture = weak.lock();
        if (!picture || !picture->job) return true;
        if (patience_ < PatiencePerFrame / 2 || !picture->job->done()) return false;
        prepare(*picture);
        return !picture->job;
    });
}

// Whether the picture can be drawn now.
bool SdlPainter::prepare(Picture& picture) {
    const float fullCount = picture.pixelCount.x * picture.pixelCount.y;
    const bool halfWillDo = scale_ <= (fullCount > HugePicture ? SmallScreenForHuge : SmallScreen);
    // The screen has become so large that it would look blurred. It is read again, and shown as it is until then.
    if (picture.isReduced && !halfWillDo && !picture.file.empty())
        picture.job = loader_.load(std::exchange(picture.file, {}));
    if (!picture.job || (picture.texture && !patient_ && !picture.job->done())) return picture.texture;
    loader_.hurry(picture.job);
    const bool isReduced = halfWillDo && !picture.file.empty();
    const bool isHuge = fullCount / (isReduced ? 4 : 1) > HugePicture;
    const auto isInTime = [&] { return patient_ || patience_ > (isHuge ? 0.8f * PatiencePerFrame : 0); };
    const auto spend = [this](const auto& work) {
        const auto begun = std::chrono::steady_clock::now();
        work();
        patience_ -= std::chrono::duration<float>(std::chrono::steady_clock::now() - begun).count();
    };
    if (isInTime()) spend([&] { picture.job->wait(patient_ ? 3600 : patience_); });
    if (isInTime() && picture.job->done())
        spend([&] {
            if (const auto pixels = picture.job->wait(0)) picture.upload(*pixels, isReduced);
            picture.job.reset();
        });
    isBehind_ = isBehind_ || picture.job;
    return picture.texture;
}

void SdlPainter::prefetch(std::string_view path) {
    if (TextureRef texture = picture(path)) prefetched_.emplace_back(SDL_GetTicks(), std::move(texture));
}

Rect SdlPainter::view() const {
    const SDL_Rect seen = clips_.empty() ? SDL_Rect{0, 0, width_, height_} : clips_.back();
    return toPixels().inverse().around({float(seen.x), float(seen.y), float(seen.w), float(seen.h)});
}

TextureRef SdlPainter::picture(std::string_view path) { return load(path, false); }
TextureRef SdlPainter::greyPicture(std::string_view path) { return load(path, true); }

TextureRef SdlPainter::load(std::string_view path, bool grey) {
    std::weak_ptr<Picture>& place = (grey ? knownGrey_ : known_)[std::string(path)];
    if (auto present = place.lock()) return present;
    std::shared_ptr<Picture> made;
    const std::string file = std::string(path) + ".png";
    if (const auto size = pictureSize(path)) {
        made = std::make_shared<Picture>(screen_, *size * PixelsPerUnit, grey);
        made->job = loader_.load(file);
        made->file = file;
        expected_.push_back(made);
    } else if (missing_.contains(file)) {
        return nullptr;
    } else if (const auto pixels = readPicture(file)) {
        // Not of the content tool's making, such as a child's painting: its size is only known now.
        const Pixels::Level& full = pixels->levels.front();
        made = std::make_shared<Picture>(screen_, Vec2{float(full.width), float(full.height)}, grey);
        made->upload(*pixels);
    } else {
        missing_.insert(file);
    }
    place = made;
    return made;
}

TextureRef SdlPainter::pixels(int pixelWidth, int pixelHeight, std::span<const std::uint8_t> rgba) {
    const auto prepared = preparePixels(pixelWidth, pixelHeight, rgba);
    if (!prepared) return nullptr;
    auto made = std::make_shared<Picture>(screen_, Vec2{float(pixelWidth), float(pixelHeight)});
    made->upload(*prepared);
    return made;
}

TextureRef SdlPainter::movingPixels(TextureRef before, int pixelWidth, int pixelHeight,
                                    std::span<const std::uint8_t> rgba) {
    const Vec2 size{float(pixelWidth), float(pixelHeight)};
    auto picture = std::static_pointer_cast<Picture>(before);
    if (!picture || picture->pixelCount != size) {
        picture = std::make_shared<Picture>(screen_, size);
        if (!picture->create(pixelWidth, pixelHeight, SDL_PIXELFORMAT_RGBA32)) return nullptr;
        picture->fillsBorder = true;
        picture->solid = {0, 0, size.x, size.y};
    }
    SDL_UpdateTexture(picture->texture, nullptr, rgba.data(), pixelWidth * 4);
    return picture;
}

void SdlPainter::triangles(const TextureRef& texture, std::span<const Vertex> corners, std::span<const int> order) {
    const auto picture = std::static_pointer_cast<Picture>(texture);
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
    const Vec2 part = way.picture ? Vec2{1 / way.picture->pixelCount.x, 1 / way.picture->pixelCount.y} : Vec2{};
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
    const auto picture = std::static_pointer_cast<Picture>(texture);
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
        if (Picture* picture = current_.picture.get()) {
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
