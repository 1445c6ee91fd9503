// Fetches a large file into the app's own folder. Giving it up, by destroying it, leaves nothing behind.
//
//     Download film(address, "film.mp4");
//     while (film.step() == Download::State::Running) {
//         show(film.progress());
//         co_await nextFrame();
//     }
#pragma once

#include <memory>
#include <string>

namespace stage {

class Transfer;

class Download {
public:
    enum class State { Running, Done, Failed };

    // HTTPS only, but for this very machine. Without the outside world it takes sixty steps, and the fact "http" says
    // how it ends and what the file holds.
    Download(const std::string& address, const std::string& document);
    ~Download();

    State step(); // once a frame; a failure gives a line in the log
    float progress() const { return progress_; }

private:
    void stepInside();
    void fail(const std::string& why);

    std::string address_, document_;
    std::unique_ptr<Transfer> transfer_;
    State state_ = State::Running;
    float progress_ = 0;
};

} // namespace stage
