/*
 * Decodes one stream of an MP4 held in memory. `open` runs three steps that build on each other:
 * the demuxer is given callbacks that read from `bytes_`, a stream is chosen and checked, and its
 * decoder is set up. After that `next` carries packets from the demuxer to the decoder until a
 * frame comes out, and `seek` moves both to another place. Demuxer and callbacks share `at_`, the
 * reading position.
 */
#include "stage/video/Track.h"

#include <algorithm>
#include <span>

namespace stage {
namespace {
constexpr int ReadAtOnce = 1 << 15; // bytes
// H.264 codes in blocks of 16 lines, so 1080 lines take up 1088.
constexpr int MostPixels = 1920 * 1088;
constexpr int DecodingThreads = 2; // they work ahead, so that a frame of the app seldom waits
} // namespace

std::unique_ptr<Track> Track::open(const FFmpeg& av, const std::string& bytes, Kind kind) {
    std::unique_ptr<Track> track(new Track(av, bytes));
    const AVCodecID codec = kind == Kind::Pictures ? AV_CODEC_ID_H264 : AV_CODEC_ID_AAC;
    if (!track->openFile() || !track->chooseStream(codec) || !track->openDecoder()) return nullptr;
    return track;
}

// It also runs after a failed `open`, when some of these are still null. The demuxer goes before
// the reader it reads through. The buffer is taken from the reader, since FFmpeg may have replaced
// the one it was given.
Track::~Track() {
    av_.av_frame_free(&frame_);
    av_.av_packet_free(&packet_);
    av_.avcodec_free_context(&decoder_);
    av_.avformat_close_input(&file_);
    if (reader_) av_.av_freep(&reader_->buffer);
    av_.avio_context_free(&reader_);
}

int Track::readBytes(void* track, std::uint8_t* into, int most) {
    Track& self = *static_cast<Track*>(track);
    const auto count = std::min<std::int64_t>(most, std::ssize(self.bytes_) - self.at_);
    // `seekBytes` accepts places past the end, so the count can be negative here; that too reads
    // as the end.
    if (count <= 0) return AVERROR_EOF;
    std::copy_n(self.bytes_.data() + self.at_, count, into);
    self.at_ += count;
    return int(count);
}

std::int64_t Track::seekBytes(void* track, std::int64_t offset, int whence) {
    Track& self = *static_cast<Track*>(track);
    // FFmpeg asks for the size this way, and the position must not move.
    if (whence == AVSEEK_SIZE) return std::ssize(self.bytes_);
    if (whence != SEEK_SET || offset < 0) return AVERROR(EINVAL);
    return self.at_ = offset;
}

bool Track::openFile() {
    const AVInputFormat* mp4 = av_.av_find_input_format("mp4"); // without one, FFmpeg would try them all
    auto* buffer = static_cast<std::uint8_t*>(av_.av_malloc(ReadAtOnce));
    reader_ = av_.avio_alloc_context(buffer, ReadAtOnce, 0, this, readBytes, nullptr, seekBytes);
    file_ = av_.avformat_alloc_context();
    if (!mp4 || !buffer || !reader_ || !file_ || !packet_ || !frame_) return false;
    file_->pb = reader_;
    // Set before opening, because the demuxer may already ask for other files while it reads the
    // header.
    file_->io_open = [](AVFormatContext*, AVIOContext**, const char*, int, AVDictionary**) { return AVERROR(EPERM); };
    return av_.avformat_open_input(&file_, "", mp4, nullptr) == 0;
}

bool Track::chooseStream(AVCodecID codec) {
    for (AVStream* stream : std::span(file_->streams, file_->nb_streams)) {
        if (!stream_ && stream->codecpar->codec_id == codec)
            stream_ = stream;
        else
            stream->discard = AVDISCARD_ALL;
    }
    if (!stream_) return false;
    const int count = av_.avformat_index_get_entries_count(stream_);
    for (int i = 0; i < count; ++i) {
        const AVIndexEntry& entry = *av_.avformat_index_get_entry(stream_, i);
        // Each sample has to lie wholly within the bytes: in a file of 1000, one of 100 bytes at
        // 950 fails, as 950 is more than 900. Subtracting keeps a huge position from overflowing.
        if (entry.pos > std::ssize(bytes_) - entry.size) return false;
    }
    return count > 0;
}

bool Track::openDecoder() {
    const AVCodec* codec = av_.avcodec_find_decoder(stream_->codecpar->codec_id);
    decoder_ = codec ? av_.avcodec_alloc_context3(codec) : nullptr;
    if (!decoder_ || av_.avcodec_parameters_to_context(decoder_, stream_->codecpar) < 0) return false;
    // These settings count only if they are made before the decoder is opened.
    decoder_->max_pixels = MostPixels;
    decoder_->thread_count = DecodingThreads;
    decoder_->pkt_timebase = stream_->time_base;
    return av_.avcodec_open2(decoder_, codec, nullptr) == 0;
}

// An unknown duration is the lowest 64-bit number, so the length comes out negative, which
// `Film::open` rejects.
double Track::length() const { return double(stream_->duration) * av_q2d(stream_->time_base); }

double Track::secondOf(const AVFrame& frame) const {
    return double(frame.best_effort_timestamp) * av_q2d(stream_->time_base);
}

// The decoder may want several packets before its first frame, so it is asked first and fed only
// when it has none ready. A packet it cannot decode is passed over by reading on. At the end of
// the file a null packet makes it hand out the frames it still holds.
AVFrame* Track::next() {
    for (bool isAllSent = false;;) {
        const int answer = av_.avcodec_receive_frame(decoder_, frame_);
        if (answer == 0) return frame_;
        if (answer == AVERROR_EOF || isAllSent) return nullptr;
        isAllSent = av_.av_read_frame(file_, packet_) < 0;
        if (isAllSent || packet_->stream_index == stream_->index)
            av_.avcodec_send_packet(decoder_, isAllSent ? nullptr : packet_);
        av_.av_packet_unref(packet_);
    }
}

void Track::seek(double second) {
    av_.av_seek_frame(file_, stream_->index, std::int64_t(second / av_q2d(stream_->time_base)), AVSEEK_FLAG_BACKWARD);
    // Drops frames held from the old place, and lets a decoder that had reached the end take
    // packets again.
    av_.avcodec_flush_buffers(decoder_);
}

} // namespace stage
