// Makes a JPG file of a piece of a screen, to be printed or shared: as many pixels as a sheet of A4 takes at 300 dots
// an inch, whatever the piece's size on the screen. Each child has one such file, and the next picture takes its place.
#pragma once

#include <functional>
#include <string>

#include "base/Singleton.h"

namespace abacoro {

class CameraScript : public Singleton<CameraScript> {
public:
    // Works on a copy of this moment, so the piece may be hidden, and may change or go as soon as the call returns.
    // The callback comes once, a moment later, with the file's path: empty if there is no file, which the log tells.
    // Requests that overlap are served in turn.
    using Callback = std::function<void(const std::string& path)>;
    void loadScreenForCapture(const Node& piece, Callback callback);

private:
    Routine capture(Ref<Node> copy, Callback callback);
};

} // namespace abacoro
