/*
 * Mixes a script's music, voices and effects into one track of stereo samples. The mixer is opened
 * first because it converts clips to the device's format while loading them. The music is laid
 * down over the whole length, quieter around voices, and the other sounds are added on top.
 */
#include "Soundtrack.h"

#include <algorithm>
#include <memory>

#include <SDL_mixer.h>

#include "stage/base/Geometry.h"
#include "stage/device/Resources.h"

namespace abacoro::studio {
namespace {

constexpr float Voices = 1.15f, Effects = 0.8f, Music = 1.3f, MusicUnderVoice = 0.7f; // volumes
constexpr float Ducking = 0.4f, FadeOut = 2;                                          // seconds

std::vector<Sample> samplesOf(const SoundClip& clip) {
    const std::string file = Resources::read(clip.path).value_or("");
    const std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> chunk(
        Mix_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1), Mix_FreeChunk);
    // Refusing a clip without a single sample also keeps the music loop from dividing by zero.
    if (!chunk || chunk->alen < sizeof(Sample)) throw std::runtime_error(clip.path + ": " + Mix_GetError());
    // This cast holds only because the device is opened with two channels of floats and no changes
    // allowed, which is just how a Sample is laid out.
    const auto* first = reinterpret_cast<const Sample*>(chunk->abuf);
    return {first, first + chunk->alen / sizeof(Sample)};
}

void addTo(Sample& sum, Sample sample, float volume) {
    sum.left += sample.left * volume;
    sum.right += sample.right * volume;
}

// It makes room a moment before somebody speaks, and dies away with the film.
float musicVolume(const Script& script, float time) {
    float silence = Ducking; // to the nearest voice
    // Zero while the voice is heard, else the time until it starts or since it ended.
    for (const Heard& one : script.heard)
        if (one.isVoice)
            silence = std::min(silence, std::max({0.f, one.time - time, time - one.time - one.clip->length}));
    // Music is at 0.7 under a voice, 1.0 at 0.2 seconds from it and 1.3 from 0.4 on. One second
    // before the end, that is halved.
    return mix(MusicUnderVoice, Music, silence / Ducking) * std::clamp((script.length - time) / FadeOut, 0.f, 1.f);
}

} // namespace

std::vector<Sample> soundtrackOf(const Script& script) {
    // The mixer only reads clips for a device that is open, so it gets one that nobody hears.
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    if (Mix_OpenAudioDevice(SampleRate, AUDIO_F32SYS, 2, 4096, nullptr, 0) != 0)
        throw std::runtime_error(std::string("sounds cannot be read: ") + Mix_GetError());

    std::vector<Sample> track(std::size_t(script.length * SampleRate));
    if (script.music) {
        const std::vector<Sample> tune = samplesOf(*script.music);
        // A tune shorter than the film starts over.
        for (std::size_t i = 0; i < track.size(); ++i)
            addTo(track[i], tune[i % tune.size()], musicVolume(script, float(i) / SampleRate));
    }
    for (const Heard& one : script.heard) {
        // A sound set before the film begins is heard from its start at zero; one that outlasts
        // the film is cut off below.
        auto at = std::size_t(std::max(0.f, one.time) * SampleRate);
        for (const Sample sample : samplesOf(*one.clip))
            if (at < track.size()) addTo(track[at++], sample, one.isVoice ? Voices : Effects);
    }
    Mix_CloseAudio();
    return track;
}

} // namespace abacoro::studio
