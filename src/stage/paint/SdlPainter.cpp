#include "stage/paint/SdlPainter.h"

#include <SDL_image.h>

#include <chrono>
#include <tuple>
#include <utility>

#include "stage/base/Log.h"
#include "stage/paint/SdlPicture.h"

namespace stage {

namespace {

// Seconds that a frame may spend on pictures that are not there yet. Before the first one nothing stands still.
constexpr float PatiencePerFrame = 0.025f, FirstPatience = 0.25f;
constexpr float HugePicture = 2e6f;    // pixels
constexpr Uint32 PrefetchKept = 15000; // milliseconds

// Up to so many pixels for each canvas unit a screen cannot show more than half the size of the picture files. They are
// then kept at that size, which needs a quarter of the memory.
constexpr float SmallScreen = 1.21f;
// Huge pictures are backdrops, which do not swell as buttons do: half their size serves on somewhat larger screens.
constexpr float SmallScreenForHuge = 1.3f;

} // namespace

SdlPainter::SdlPainter(SDL_Window* window) : screen_(std::make_shared<SdlScreen>(window)), drawsInMemory_(!window) {}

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
    readAhead();
    wipe(background);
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
    std::erase_if(expected_, [this](const std::weak_ptr<SdlPicture>& weak) {
        const auto picture = weak.lock();
        if (!picture || !picture->job) return true;
        if (patience_ < PatiencePerFrame / 2 || !picture->job->done()) return false;
        prepare(*picture);
        return !picture->job;
    });
    isBehind_ = false; // nobody is waiting for these
}

// Whether the picture can be drawn now.
bool SdlPainter::prepare(SdlPicture& picture) {
    const float fullCount = picture.size().x * picture.size().y;
    const bool halfWillDo = scale_ <= (fullCount > HugePicture ? SmallScreenForHuge : SmallScreen);
    // The screen has become so large that it would look blurred. It is read again, and shown as it is until then.
    if (picture.isReduced && !halfWillDo && !picture.file.empty())
        picture.job = loader_.load(std::exchange(picture.file, {}));
    if (!picture.job || (picture.texture && !patient_ && !picture.job->done())) return picture.texture;
    loader_.hurry(picture.job);
    const auto isInTime = [&] { return patient_ || patience_ > 0; };
    const auto spend = [this](const auto& work) {
        const auto begun = std::chrono::steady_clock::now();
        work();
        patience_ -= std::chrono::duration<float>(std::chrono::steady_clock::now() - begun).count();
    };
    if (isInTime()) spend([&] { picture.job->wait(patient_ ? 3600 : patience_); });
    if (isInTime() && !picture.isReceiving() && picture.job->done())
        spend([&] {
            const auto pixels = picture.job->wait(0);
            pixels ? picture.receive(pixels, halfWillDo && !picture.file.empty()) : picture.job.reset();
        });
    while (isInTime() && picture.isReceiving()) spend([&] { picture.receiveBand(); });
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
    std::weak_ptr<SdlPicture>& place = (grey ? knownGrey_ : known_)[std::string(path)];
    if (auto present = place.lock()) return present;
    std::shared_ptr<SdlPicture> made;
    const std::string file = std::string(path) + ".png";
    if (const auto size = pictureSize(path)) {
        made = std::make_shared<SdlPicture>(screen_, *size * PixelsPerUnit, grey);
        made->job = loader_.load(file);
        made->file = file;
        expected_.push_back(made);
    } else if (missing_.contains(file)) {
        return nullptr;
    } else if (auto pixels = readPicture(file)) {
        // Not of the content tool's making, such as a child's painting: its size is only known now.
        const Pixels::Level& full = pixels->levels.front();
        made = std::make_shared<SdlPicture>(screen_, Vec2{float(full.width), float(full.height)}, grey);
        made->receiveAll(std::move(pixels));
    } else {
        missing_.insert(file);
    }
    place = made;
    return made;
}

TextureRef SdlPainter::pixels(int pixelWidth, int pixelHeight, std::span<const std::uint8_t> rgba) {
    auto prepared = preparePixels(pixelWidth, pixelHeight, rgba);
    if (!prepared) return nullptr;
    auto made = std::make_shared<SdlPicture>(screen_, Vec2{float(pixelWidth), float(pixelHeight)});
    made->receiveAll(std::move(prepared));
    return made;
}

TextureRef SdlPainter::movingPixels(TextureRef before, int pixelWidth, int pixelHeight,
                                    std::span<const std::uint8_t> rgba) {
    const Vec2 size{float(pixelWidth), float(pixelHeight)};
    auto picture = std::static_pointer_cast<SdlPicture>(before);
    if (!picture || picture->size() != size) {
        picture = std::make_shared<SdlPicture>(screen_, size);
        if (!picture->create(pixelWidth, pixelHeight, SDL_PIXELFORMAT_RGBA32)) return nullptr;
        picture->fillsBorder = true;
        picture->solid = {0, 0, size.x, size.y};
    }
    SDL_UpdateTexture(picture->texture, nullptr, rgba.data(), pixelWidth * 4);
    return picture;
}

} // namespace stage
