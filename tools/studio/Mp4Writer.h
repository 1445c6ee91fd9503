// Writes pictures and a soundtrack as H.264 and AAC. Everything throws std::runtime_error if it fails.
#pragma once

#include <memory>
#include <string>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

#include "Soundtrack.h"
#include "stage/paint/Bitmap.h"

namespace abacoro::studio {

// Takes the whole soundtrack at the start but the pictures one by one. Each of the two tracks has
// its own coder, and both share one file and one packet.
class Mp4Writer {
public:
    Mp4Writer(const std::string& file, std::vector<Sample> soundtrack);

    // film() runs this in a new task for each picture but waits for the task before, so calls do
    // not overlap and pictures keep their order.
    void add(const Bitmap& picture);
    // Without this the file is no film.
    void finish();

private:
    struct Free {
        void operator()(AVFormatContext* file) const;
        void operator()(AVCodecContext* coder) const { avcodec_free_context(&coder); }
        void operator()(AVFrame* frame) const { av_frame_free(&frame); }
        void operator()(AVPacket* packet) const { av_packet_free(&packet); }
        void operator()(SwsContext* converter) const { sws_freeContext(converter); }
    };
    template <class T> using Owned = std::unique_ptr<T, Free>;
    struct Track {
        Owned<AVCodecContext> coder;
        Owned<AVFrame> frame{av_frame_alloc()};
        // Borrowed: the format context owns its streams, so this is good only as long as file_ is.
        AVStream* stream = nullptr;
        std::int64_t written = 0; // pictures, or samples
    };

    void openPictures();
    void openSound();
    void open(Track& track, const std::string& options);
    void addSoundUntil(std::int64_t sample);
    void encode(Track& track, const AVFrame* frame);

    std::vector<Sample> soundtrack_;
    // Stands before the tracks, so it is destroyed after their coders and frames.
    Owned<AVFormatContext> file_;
    Track pictures_, sound_;
    Owned<SwsContext> converter_;
    Owned<AVPacket> packet_{av_packet_alloc()};
};

} // namespace abacoro::studio
