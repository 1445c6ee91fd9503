/*
 * Reads a whole film into memory and gives it out as RGBA pictures by the second, and its sound as
 * one block of 16-bit samples. `open` turns away files without a decodable frame or with an unfit
 * length. From then on `coming_` is the frame the track holds next, and `turnTo` moves it into
 * `due_` until the asked moment is reached, after which `convert` fills `picture_`. `sound`
 * decodes through a Track of its own over the same bytes, so the pictures keep their place.
 */
#include "stage/video/Film.h"

#include <filesystem>
#include <fstream>

#include "stage/base/Log.h"
#include "stage/device/Resources.h"
#include "stage/video/Track.h"

namespace stage {
namespace {

// File and sound are held in memory whole.
constexpr std::uintmax_t LargestFile = 200 << 20;
constexpr double LongestFilm = 600; // seconds
constexpr double FarAhead = 1;      // seconds; from here on it is faster to go by a key frame

std::optional<std::string> bytesOf(const std::string& path) {
    if (!path.starts_with('/')) return Resources::read(path);
    std::error_code error;
    // The size is checked before the string is made, so a huge file costs no memory.
    if (const std::uintmax_t size = std::filesystem::file_size(path, error); !error && size <= LargestFile) {
        std::string bytes(size, '\0');
        if (std::ifstream(path, std::ios::binary).read(bytes.data(), std::ssize(bytes))) return bytes;
    }
    log(path + " cannot be read");
    return {};
}

} // namespace

Film::Film(std::unique_ptr<const FFmpeg> av, std::string bytes)
    : av_(std::move(av)),
      bytes_(std::move(bytes)),
      pictures_(Track::open(*av_, bytes_, Track::Kind::Pictures)),
      due_(av_->av_frame_alloc()) {}

Film::~Film() {
    // These need the functions in `av_`, which is still there. `coming_` is left out because the
    // track frees it.
    av_->sws_freeContext(colours_);
    av_->av_frame_free(&due_);
}

std::unique_ptr<Film> Film::open(const std::string& path) {
    auto av = FFmpeg::load();
    auto bytes = av ? bytesOf(path) : std::nullopt;
    if (!bytes) return nullptr;
    std::unique_ptr<Film> film(new Film(std::move(av), std::move(*bytes)));
    if (film->pictures_) {
        film->length_ = float(film->pictures_->length());
        film->coming_ = film->pictures_->next();
    }
    // The upper limit also bounds what `sound` allocates: 600 seconds of stereo at 48000 are 57.6
    // million samples.
    if (film->coming_ && film->length_ > 0 && film->length_ <= LongestFilm) return film;
    log(path + " is cut off or no film that can be played");
    return nullptr;
}

bool Film::turnTo(double second) {
    bool needsOne = picture_.width() == 0;
    // Any step back needs a seek, since the decoder only runs forward. After one, a picture is
    // taken even if its time lies past `second`, so that the old place does not stay on view.
    if (second < second_ || second > second_ + FarAhead) {
        pictures_->seek(second);
        coming_ = pictures_->next();
        needsOne = true;
    }
    second_ = second;
    bool hasTurned = false;
    // With frames at 0, 0.04 and 0.08, asking for 0.05 passes the first two through `due_` and
    // leaves the third in `coming_`. Only the last one taken is converted.
    for (; coming_ && (needsOne || pictures_->secondOf(*coming_) <= second); coming_ = pictures_->next()) {
        // Moving a reference overwrites its target without releasing it, so the old picture has to
        // be let go first.
        av_->av_frame_unref(due_);
        av_->av_frame_move_ref(due_, coming_);
        hasTurned = true;
        needsOne = false;
    }
    if (hasTurned) convert();
    return hasTurned;
}

void Film::convert() {
    // The converter writes sixteen pixels at a time, also at the end of a row.
    const int width = (due_->width + 15) / 16 * 16, height = due_->height;
    // A width of 1270 becomes 1280, and the picture is stretched to fill it. The context is made
    // anew only when a size or format changes.
    colours_ = av_->sws_getCachedContext(colours_, due_->width, height, AVPixelFormat(due_->format), width, height,
                                         AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
    if (!colours_) return;
    const int* matrix = av_->sws_getCoefficients(due_->colorspace == AVCOL_SPC_BT709 ? SWS_CS_ITU709 : SWS_CS_DEFAULT);
    constexpr int Unchanged = 1 << 16; // contrast and saturation
    av_->sws_setColorspaceDetails(colours_, matrix, due_->color_range == AVCOL_RANGE_JPEG, matrix, 1, 0, Unchanged,
                                  Unchanged);
    if (picture_.width() != width || picture_.height() != height) picture_ = Bitmap(width, height);
    std::uint8_t* const planes[4] = {&picture_.at(0, 0).r};
    const int strides[4] = {width * 4};
    av_->sws_scale(colours_, due_->data, due_->linesize, 0, height, planes, strides);
}

std::vector<std::int16_t> Film::sound(int rate, int channels) const {
    const auto track = Track::open(*av_, bytes_, Track::Kind::Sound);
    AVFrame* frame = track ? track->next() : nullptr;
    if (!frame) return {};
    const auto shapeOf = [](const AVFrame& f) { return std::tuple(f.format, f.sample_rate, f.ch_layout.nb_channels); };
    // The resampler is set up for the first frame's format, rate and channel count. The loop ends
    // at a frame that differs, and the rest stays silent.
    const auto shape = shapeOf(*frame);
    AVChannelLayout layout{};
    av_->av_channel_layout_default(&layout, channels);
    SwrContext* resampler = nullptr;
    const bool works = av_->swr_alloc_set_opts2(&resampler, &layout, AV_SAMPLE_FMT_S16, rate, &frame->ch_layout,
                                                AVSampleFormat(frame->format), frame->sample_rate, 0, nullptr) == 0 &&
                       av_->swr_init(resampler) == 0;
    const int total = int(length_ * float(rate));
    // Zeros are silence, so gaps before the first frame and after the last need no filling.
    // `total` and `at` count moments, each with one sample per channel.
    std::vector<std::int16_t> samples(std::size_t(total) * std::size_t(channels));
    int at = int(std::clamp<double>(track->secondOf(*frame), 0, length_) * rate); // it may begin after the picture
    for (; works && frame && at < total && shapeOf(*frame) == shape; frame = track->next()) {
        auto* into = reinterpret_cast<std::uint8_t*>(samples.data() + at * channels);
        const auto** from = const_cast<const std::uint8_t**>(frame->extended_data);
        // A failed conversion returns a negative number and must not move `at` back. `total - at`
        // keeps the converter inside the vector.
        at += std::max(0, av_->swr_convert(resampler, &into, total - at, from, frame->nb_samples));
    }
    av_->swr_free(&resampler);
    return samples;
}

} // namespace stage
