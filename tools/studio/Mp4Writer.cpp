#include "Mp4Writer.h"

#include <algorithm>

extern "C" {
#include <libavutil/opt.h>
}

#include "Director.h"

namespace abacoro::studio {
namespace {

// Small enough to be sent to a friend, and quick to make.
constexpr const char* Quality = "preset=veryfast:tune=animation:crf=25:g=50";

void must(int result, const std::string& what) {
    if (result >= 0) return;
    char reason[AV_ERROR_MAX_STRING_SIZE];
    throw std::runtime_error(what + ": " + av_make_error_string(reason, sizeof reason, result));
}

AVCodecContext* coderNamed(const char* name) {
    const AVCodec* codec = avcodec_find_encoder_by_name(name);
    if (!codec) throw std::runtime_error(std::string("this machine's FFmpeg has no ") + name);
    return avcodec_alloc_context3(codec);
}

} // namespace

void Mp4Writer::Free::operator()(AVFormatContext* file) const {
    avio_closep(&file->pb);
    avformat_free_context(file);
}

Mp4Writer::Mp4Writer(const std::string& file, std::vector<Sample> soundtrack) : soundtrack_(std::move(soundtrack)) {
    av_log_set_level(AV_LOG_ERROR);
    AVFormatContext* made = nullptr;
    must(avformat_alloc_output_context2(&made, nullptr, "mp4", file.c_str()), file);
    file_.reset(made);
    openPictures();
    openSound();
    must(av_opt_set(made->priv_data, "movflags", "faststart", 0), file); // it plays before all of it has arrived
    must(avio_open(&made->pb, file.c_str(), AVIO_FLAG_WRITE), file);
    must(avformat_write_header(made, nullptr), file);
}

void Mp4Writer::openPictures() {
    pictures_.coder.reset(coderNamed("libx264"));
    AVCodecContext& coder = *pictures_.coder;
    AVFrame& frame = *pictures_.frame;
    frame.width = coder.width = Width;
    frame.height = coder.height = Height;
    frame.format = coder.pix_fmt = AV_PIX_FMT_YUV420P;
    coder.time_base = {1, FramesPerSecond};
    coder.framerate = {FramesPerSecond, 1};
    coder.colorspace = AVCOL_SPC_SMPTE170M; // what the converter makes; players would guess another from the size
    coder.color_range = AVCOL_RANGE_MPEG;
    coder.thread_count = 0; // all cores
    open(pictures_, Quality);
    must(av_frame_get_buffer(&frame, 0), "a picture");
    converter_.reset(sws_getContext(Width, Height, AV_PIX_FMT_RGBA, Width, Height, coder.pix_fmt, SWS_BILINEAR, nullptr,
                                    nullptr, nullptr));
}

void Mp4Writer::openSound() {
    sound_.coder.reset(coderNamed("aac"));
    AVCodecContext& coder = *sound_.coder;
    AVFrame& frame = *sound_.frame;
    frame.format = coder.sample_fmt = AV_SAMPLE_FMT_FLTP;
    coder.sample_rate = SampleRate;
    coder.time_base = {1, SampleRate};
    av_channel_layout_default(&coder.ch_layout, 2);
    av_channel_layout_default(&frame.ch_layout, 2);
    open(sound_, "b=128k:aac_coder=fast");
    frame.nb_samples = coder.frame_size;
    must(av_frame_get_buffer(&frame, 0), "a piece of sound");
}

void Mp4Writer::open(Track& track, const std::string& options) {
    AVCodecContext* const coder = track.coder.get();
    coder->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    must(av_set_options_string(coder, options.c_str(), "=", ":"), options);
    must(avcodec_open2(coder, nullptr, nullptr), coder->codec->name);
    track.stream = avformat_new_stream(file_.get(), nullptr);
    track.stream->time_base = coder->time_base;
    must(avcodec_parameters_from_context(track.stream->codecpar, coder), coder->codec->name);
}

void Mp4Writer::add(const Bitmap& picture) {
    AVFrame& frame = *pictures_.frame;
    must(av_frame_make_writable(&frame), "a picture");
    const std::uint8_t* const planes[4] = {picture.bytes().data()};
    const int strides[4] = {Width * 4};
    sws_scale(converter_.get(), planes, strides, 0, Height, frame.data, frame.linesize);
    frame.pts = pictures_.written++;
    encode(pictures_, &frame);
    addSoundUntil(pictures_.written * SampleRate / FramesPerSecond);
}

void Mp4Writer::addSoundUntil(std::int64_t sample) {
    AVFrame& frame = *sound_.frame;
    while (sound_.written < sample) {
        must(av_frame_make_writable(&frame), "a piece of sound");
        frame.pts = sound_.written;
        for (int i = 0; i < frame.nb_samples; ++i) {
            const auto at = std::size_t(sound_.written++);
            const Sample one = at < soundtrack_.size() ? soundtrack_[at] : Sample{};
            reinterpret_cast<float*>(frame.data[0])[i] = std::clamp(one.left, -1.f, 1.f);
            reinterpret_cast<float*>(frame.data[1])[i] = std::clamp(one.right, -1.f, 1.f);
        }
        encode(sound_, &frame);
    }
}

// Without a frame, the coder gives what it has held back.
void Mp4Writer::encode(Track& track, const AVFrame* frame) {
    must(avcodec_send_frame(track.coder.get(), frame), "encoding");
    for (;;) {
        const int result = avcodec_receive_packet(track.coder.get(), packet_.get());
        if (result == AVERROR(EAGAIN) || result == AVERROR_EOF) return;
        must(result, "encoding");
        if (&track == &pictures_) packet_->duration = 1; // else the last picture has none
        av_packet_rescale_ts(packet_.get(), track.coder->time_base, track.stream->time_base);
        packet_->stream_index = track.stream->index;
        must(av_interleaved_write_frame(file_.get(), packet_.get()), file_->url);
    }
}

void Mp4Writer::finish() {
    encode(pictures_, nullptr);
    encode(sound_, nullptr);
    must(av_write_trailer(file_.get()), file_->url);
    must(avio_closep(&file_->pb), file_->url);
}

} // namespace abacoro::studio
