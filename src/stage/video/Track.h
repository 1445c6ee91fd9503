// The pictures or the sound of an MP4 file, decoded one frame after the other.
//
// The file may have come from the web. It is read from memory, by the MP4 demuxer alone; it can make FFmpeg open no
// other file or address, and reaches no decoders but those for H.264 and AAC.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "stage/video/FFmpeg.h"

namespace stage {

class Track {
public:
    enum class Kind { Pictures, Sound };
    // Null if the bytes are no MP4, have no such track, or end before it does. They have to outlive the track.
    static std::unique_ptr<Track> open(const FFmpeg& av, const std::string& bytes, Kind kind);
    Track(const Track&) = delete;
    ~Track();

    double length() const; // seconds
    // Good until the next call; null at the end. What cannot be decoded is left out.
    AVFrame* next();
    double secondOf(const AVFrame& frame) const;
    // `next` goes on from the last key frame before it.
    void seek(double second);

private:
    Track(const FFmpeg& av, const std::string& bytes) : av_(av), bytes_(bytes) {}
    static int readBytes(void* track, std::uint8_t* into, int most);
    static std::int64_t seekBytes(void* track, std::int64_t offset, int whence);
    bool openFile();
    bool chooseStream(AVCodecID codec);
    bool openDecoder();

    const FFmpeg& av_;
    const std::string& bytes_;
    std::int64_t at_ = 0;
    AVIOContext* reader_ = nullptr;
    AVFormatContext* file_ = nullptr;
    AVStream* stream_ = nullptr;
    AVCodecContext* decoder_ = nullptr;
    AVPacket* packet_ = av_.av_packet_alloc();
    AVFrame* frame_ = av_.av_frame_alloc();
};

} // namespace stage
