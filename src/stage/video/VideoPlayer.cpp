/*
 * Plays a film on a node by the app's clock. `prepare` opens the film and decodes all its sound on
 * a worker thread, then takes over both once they are ready. While it plays, `frame` moves `time_`
 * on and tells the soundtrack, and `draw` asks the film for the picture of that time and uploads
 * it only if it changed.
 */
#include "stage/video/VideoPlayer.h"

#include <future>

#include "stage/device/Device.h"
#include "stage/scene/Template.h"
#include "stage/scene/World.h"
#include "stage/video/Film.h"
#include "stage/video/Soundtrack.h"

namespace stage {
namespace {

const ComponentType<VideoPlayer> type{"VideoPlayer"};

struct Opened {
    std::unique_ptr<Film> film;
    std::vector<std::int16_t> samples;
};

Opened openFilm(const std::string& path, std::optional<Soundtrack::Format> format) {
    Opened opened{Film::open(path)};
    if (opened.film) opened.film->turnTo(0); // the first picture takes longest
    if (opened.film && format) opened.samples = opened.film->sound(format->rate, format->channels);
    return opened;
}

} // namespace

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

Routine VideoPlayer::prepare(std::string path) {
    stop();
    film_.reset();
    texture_.reset();
    // The old soundtrack has to go before a new one is made, since its destructor clears the
    // mixer's single hook.
    sound_.reset();
    const auto format = Soundtrack::ofDevice();
    auto job = std::async(std::launch::async, openFilm, path, format);
    if (Device::staysInside()) job.wait(); // a play's clock would run away from it
    while (job.wait_for(std::chrono::seconds(0)) != std::future_status::ready) co_await nextFrame();
    Opened opened = job.get();
    film_ = std::move(opened.film);
    // Samples exist only if there was a format, so it can be read here.
    if (!opened.samples.empty()) sound_ = std::make_unique<Soundtrack>(std::move(opened.samples), *format);
}

float VideoPlayer::length() const { return film_ ? film_->length() : 0; }

void VideoPlayer::play() { isPlaying_ = isPrepared(); }

void VideoPlayer::pause() {
    isPlaying_ = false;
    if (sound_) sound_->hush();
}

void VideoPlayer::stop() {
    pause();
    time_ = 0;
}

void VideoPlayer::frame() {
    if (!isPlaying_) return;
    time_ = std::min<double>(time_ + world().clock.realFrame, length());
    if (sound_) sound_->follow(time_, volume);
    if (time_ < length()) return;
    // Playing ends before the listeners are told, so one of them may call `stop` and `play` to
    // start over.
    pause();
    finished.raise();
}

void VideoPlayer::draw(Painter& painter, const Affine& place, Color tint) {
    if (!film_) return;
    const Bitmap& picture = film_->picture();
    // `openFilm` has already turned to the first picture, so `turnTo` may report no change on the
    // first draw; the missing texture then causes the upload. `picture` is a reference and shows
    // what `turnTo` decoded.
    if (film_->turnTo(time_) || (!texture_ && picture.width() > 0))
        texture_ = painter.movingPixels(texture_, picture.width(), picture.height(), picture.bytes());
    if (!texture_) return;
    const Vec2 pixels = texture_->size();
    const Rect room = node().rect();
    // The smaller ratio makes both sides fit: 1920 by 1080 in a room of 800 by 600 becomes 800 by
    // 450, with 75 left above and below.
    const Vec2 size = pixels * std::min(room.w / pixels.x, room.h / pixels.y);
    const Rect target{room.x + (room.w - size.x) / 2, room.y + (room.h - size.y) / 2, size.x, size.y};
    painter.quad(texture_, {0, 0, pixels.x, pixels.y}, target, place, tint);
}

} // namespace stage
