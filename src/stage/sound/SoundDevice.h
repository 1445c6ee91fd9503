// The loudspeaker: plays files of the content as Sounds tells it. The device is opened and files are decoded on a
// thread of its own, so that no picture waits for them; a clip begins with the first frame after it is there. Without a
// device that is logged once, and nothing is heard.
#pragma once

#include <array>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <list>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include <SDL_mixer.h>

namespace stage {

class SoundDevice {
public:
    using Reader = std::function<std::optional<std::string>(std::string_view path)>;
    explicit SoundDevice(Reader read);
    ~SoundDevice();

    // Music is streamed as long as no other music sounds; everything else is decoded whole and kept for the next time.
    unsigned start(const std::string& path, bool music, bool loop, float volume, float from = 0);
    void setVolume(unsigned voice, float volume);
    void stop(unsigned voice); // fades out within a moment, so that it does not click
    void step();
    void pause(bool paused);
    // The loudspeaker is no longer there, or its sound server has ended. Another device may find it again.
    bool isLost() const { return isLost_; }

    // Of a channel. The mixer itself would change it from one sample to the next, which ticks.
    struct Volume {
        float now = 0;
        std::atomic<float> goal = 0;
    };

private:
    static constexpr int Channels = 48;
    // A file that is being read, decoded or played.
    struct File {
        std::string path;
        bool streamed = false;
        std::string bytes; // of a stream
        Mix_Chunk* chunk = nullptr;
        Mix_Music* music = nullptr;
        bool ready = false;
        ~File();
    };
    struct Voice {
        unsigned id;
        std::shared_ptr<File> file;
        bool loop;
        float volume;
        float from;                      // seconds
        std::shared_ptr<Mix_Chunk> rest; // of a decoded clip, from there on
        int channel = -1;                // of the mixer; the stream has none
        bool playing = false;
        int ending = 0; // frames that a stopped stream still needs to fall silent
    };

    std::shared_ptr<File> load(const std::string& path, bool streamed);
    bool openMixer();
    void work();
    void decode(File& file);
    void begin(Voice& voice);
    bool isOver(const Voice& voice) const;
    void trimCache();

    Reader read_;
    std::array<Volume, Channels> volumes_;
    std::vector<Voice> voices_;
    std::list<std::shared_ptr<File>> cache_; // the latest first
    unsigned last_ = 0;

    std::mutex guard_;
    std::condition_variable wake_;
    std::deque<std::shared_ptr<File>> wanted_;
    bool closing_ = false;
    enum class Mixer { Opening, Open, Missing };
    std::atomic<Mixer> mixer_ = Mixer::Opening;
    std::atomic<bool> isLost_ = false;
    std::thread worker_;
};

} // namespace stage
