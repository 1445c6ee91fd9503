/*
 * Adds a film's samples to the device's output and keeps them near the second last given to
 * `follow`. The app's thread writes only the two atomics, and `mixInto` reads them on the device's
 * thread. When the place is wrong, it fades to silence, jumps, and fades in again.
 */
#include "stage/video/Soundtrack.h"

#include <algorithm>
#include <cmath>

#include <SDL_mixer.h>

namespace stage {
namespace {
// All in seconds.
constexpr double MostApart = 0.12; // more than a slow frame and a buffer of the device together
constexpr double LongestWait = 0.1;
constexpr float Fade = 0.005f; // so that it does not click
} // namespace

std::optional<Soundtrack::Format> Soundtrack::ofDevice() {
    Format format{};
    Uint16 sample = 0;
    if (!Mix_QuerySpec(&format.rate, &sample, &format.channels) || sample != AUDIO_S16SYS) return {};
    return format;
}

Soundtrack::Soundtrack(std::vector<std::int16_t> samples, Format format)
    : samples_(std::move(samples)), format_(format) {
    const auto mix = [](void* self, Uint8* bytes, int count) {
        static_cast<Soundtrack*>(self)->mixInto({reinterpret_cast<std::int16_t*>(bytes), std::size_t(count) / 2});
    };
    if (ofDevice()) Mix_SetPostMix(mix, this);
}

// Setting the hook takes the mixer's lock, so no call is still running when the samples go.
Soundtrack::~Soundtrack() { Mix_SetPostMix(nullptr, nullptr); }

void Soundtrack::follow(double second, float volume) {
    second_ = second;
    volume_ = volume;
}

void Soundtrack::mixInto(std::span<std::int16_t> heard) {
    const double second = second_, perSecond = format_.rate * format_.channels;
    // A stereo buffer of 2048 samples at 48000 lasts 21 ms, so the fifth one without a new second
    // passes `LongestWait`.
    waited_ = second == std::exchange(followed_, second) ? waited_ + double(heard.size()) / perSecond : 0;
    // It moves to its place only while it is silent.
    if (gain_ == 0) at_ = std::size_t(second * format_.rate) * std::size_t(format_.channels);
    const bool isAstray = waited_ > LongestWait || std::abs(double(at_) / perSecond - second) > MostApart;
    // At 48000 in stereo the step is 1/480. The clamp lands on the goal exactly, which the test
    // for zero above relies on.
    const float goal = isAstray ? 0 : volume_.load(), step = 1 / (Fade * float(perSecond));
    for (std::int16_t& sample : heard) {
        gain_ = std::clamp(goal, gain_ - step, gain_ + step);
        const float own = at_ < samples_.size() ? samples_[at_] : 0;
        sample = std::int16_t(std::clamp(sample + own * gain_, -32768.f, 32767.f));
        ++at_;
    }
}

} // namespace stage
