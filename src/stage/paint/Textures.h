// Picture files: how large each is, known without opening it, and their pixels, read and prepared on other threads.
#pragma once

#include <condition_variable>
#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "stage/base/Geometry.h"

namespace stage {

// Picture files are this much larger than the picture on the canvas.
inline constexpr float PixelsPerUnit = 2;

// The size of a picture such as "Texture/Hub/download" on the canvas, known without opening it: the content tool
// writes a list of them ("Texture/index.txt") beside the pictures of the app and of each pack. Main thread only.
std::optional<Vec2> pictureSize(std::string_view path);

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
    // The largest part without any opacity below 1, y down. What lies behind it need not be drawn.
    Rect solid;
};

// A picture file of the content, or of the disk if the path begins with "/". Null, with a line in the log, if it is
// missing or broken.
std::shared_ptr<const Pixels> readPicture(const std::string& file);
std::shared_ptr<const Pixels> preparePixels(int width, int height, std::span<const std::uint8_t> rgba);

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
        std::string file_;
        mutable std::mutex mutex_;
        mutable std::condition_variable finished_;
        bool isDone_ = false;
        std::shared_ptr<const Pixels> pixels_;
    };

    PictureLoader();
    ~PictureLoader();

    // A job that nobody holds any more is skipped.
    std::shared_ptr<const Job> load(std::string file);
    // It goes before all that nobody is waiting for yet.
    void hurry(const std::shared_ptr<const Job>& job);

private:
    void work(std::stop_token stop);

    std::mutex mutex_;
    std::condition_variable_any wake_;
    std::deque<std::weak_ptr<Job>> urgent_, queue_;
    std::vector<std::jthread> threads_;
};

} // namespace stage
