// Picture files: how large each is, known without opening it, and their pixels, read and prepared on other threads.
#pragma once

#include <condition_variable>
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <string_view>
#include <thread>
#include <unordered_map>
#include <vector>

#include "stage/Geometry.h"

namespace stage {

// Picture files are this much larger than the picture on the canvas.
inline constexpr float PixelsPerUnit = 2;

// The sizes of all pictures in canvas units, from the lists that the content tool writes beside them
// ("Texture/index.txt", one picture a line: path, width, height). Letter case does not matter.
class PictureIndex {
public:
    struct Entry {
        std::string path; // spelled like the file
        Vec2 size;
    };

    // Adds a whole list; a pack that is opened later brings its own.
    void add(std::string_view list);
    const Entry* find(std::string_view path) const;

private:
    std::unordered_map<std::string, Entry> entries;
};

// Pixels ready for the graphics memory: blue, green, red, opacity, with the colours already multiplied by the
// opacity, followed by versions of half, quarter… size, so that a picture shown small neither shimmers nor breaks up.
struct Pixels {
    struct Level {
        int width = 0, height = 0;
        std::vector<std::uint8_t> bytes;
    };
    std::vector<Level> levels;
    // Something is painted right up to the border, so that a turned picture needs its edges smoothed.
    bool fillsBorder = false;
};

// Null if the bytes are no picture.
std::shared_ptr<const Pixels> decodePicture(std::span<const std::uint8_t> file);
std::shared_ptr<const Pixels> preparePixels(int width, int height, std::span<const std::uint8_t> rgba);

// Reads a file of the content; empty if there is none. It is called from several threads at a time.
using FileReader = std::function<std::vector<std::uint8_t>(const std::string& file)>;

// Reads pictures on a few threads of its own. Whoever asked first is served first.
class PictureLoader {
public:
    class Job {
    public:
        bool done() const;
        // Waits at most so long. What comes out is null while the job runs and if the picture is missing or broken.
        std::shared_ptr<const Pixels> wait(float seconds) const;

    private:
        friend PictureLoader;
        std::string file;
        mutable std::mutex mutex;
        mutable std::condition_variable finished;
        bool isDone = false;
        std::shared_ptr<const Pixels> pixels;
    };

    explicit PictureLoader(FileReader reader);
    ~PictureLoader();

    // A job that nobody holds any more is skipped.
    std::shared_ptr<const Job> load(std::string file);
    std::shared_ptr<const Pixels> loadNow(const std::string& file) const;

private:
    void work(std::stop_token stop);

    FileReader reader;
    std::mutex mutex;
    std::condition_variable_any wake;
    std::deque<std::weak_ptr<Job>> queue;
    std::vector<std::jthread> threads;
};

} // namespace stage
