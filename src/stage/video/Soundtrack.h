// A film's sound on its way to the loudspeaker. The device plays at a pace of its own; this keeps it with the app's
// clock, so that it stays with the picture through slow frames, pauses and a minimised window. One at a time.
#pragma once

#include <atomic>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace stage {

class Soundtrack {
public:
    struct Format {
        int rate, channels;
    };
    static std::optional<Format> ofDevice(); // nothing while there is no sound device

    Soundtrack(std::vector<std::int16_t> samples, Format format);
    Soundtrack(const Soundtrack&) = delete;
    ~Soundtrack();

    // Once a frame while the film runs. Left alone, the sound stops within a moment.
    void follow(double second, float volume);
    void hush() { volume_ = 0; }
    // Adds its next samples to what else is heard. The device calls it, on its own thread.
    void mixInto(std::span<std::int16_t> heard);

private:
    const std::vector<std::int16_t> samples_;
    const Format format_;
    std::atomic<double> second_ = 0;
    std::atomic<float> volume_ = 0;
    // The device's thread alone touches these.
    std::size_t at_ = 0;
    float gain_ = 0;
    double followed_ = 0, waited_ = 0; // the second told last, and for how long it has not changed
};

} // namespace stage
