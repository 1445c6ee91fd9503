// Lets the stage play a script, frame by frame: puts up each shot's set, gives the cues, and strikes the set again.
#pragma once

#include <deque>

#include "Script.h"
#include "stage/scene/Node.h"

namespace abacoro::studio {

inline constexpr int Width = 1280, Height = 720, FramesPerSecond = 25;

class Director {
public:
    explicit Director(const Script& script);

    // Goes on to the next frame; false after the last. Throws std::runtime_error on a cue that cannot be followed.
    bool advance();
    int frame() const { return frame_; }

    // What is to be seen in this frame. While one shot gives way to the next, there are two.
    struct View {
        Node& shot;
        Node* before;
        float share; // how far `shot` has taken over, 0 to 1
        bool isCircle;
    };
    View view() const;

private:
    struct Running {
        const Shot* shot;
        Node *frame, *set; // the frame stays on the screen; the camera moves the set in it
        std::size_t cuesGiven = 0;
    };
    float now() const { return float(frame_) / FramesPerSecond; }
    void putUp(const Shot& shot);

    const Script& script_;
    std::deque<Running> running_;
    std::size_t shotsBegun_ = 0, soundsBegun_ = 0;
    int frame_ = -1;
};

} // namespace abacoro::studio
