// An opened MP4 file with H.264 pictures and AAC sound. It keeps no time: it is asked for the picture of a moment, and
// decodes nothing unasked. It may be opened on one thread and used on another.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "stage/paint/Bitmap.h"

struct AVFrame;
struct SwsContext;

namespace stage {

struct FFmpeg;
class Track;

class Film {
public:
    // A file of the content, or of the disk if the path begins with "/". Null, with a line in the log, if it is
    // missing, cut off or something else.
    static std::unique_ptr<Film> open(const std::string& path);
    Film(const Film&) = delete;
    ~Film();

    float length() const { return length_; } // seconds
    // Turns to the picture that is shown at that second. False if that is the one from before.
    bool turnTo(double second);
    const Bitmap& picture() const { return picture_; }
    // All of its sound, with the channels in turn; empty for a silent film.
    std::vector<std::int16_t> sound(int rate, int channels) const;

private:
    Film(std::unique_ptr<const FFmpeg> av, std::string bytes);
    void convert();

    const std::unique_ptr<const FFmpeg> av_; // the first, so that it goes last
    const std::string bytes_;
    std::unique_ptr<Track> pictures_;
    AVFrame* due_;              // the one to show
    AVFrame* coming_ = nullptr; // the one after it, which belongs to the track
    SwsContext* colours_ = nullptr;
    Bitmap picture_;
    double second_ = 0;
    float length_ = 0;
};

} // namespace stage
