// The functions of FFmpeg that a film needs. Its libraries bring more than a hundred others along, which would cost
// every start of the app time and memory, so they are loaded only while a film is open.
#pragma once

#include <memory>
#include <vector>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

// clang-format off
#define STAGE_FFMPEG_FUNCTIONS(F) \
    F(av_frame_alloc) F(av_frame_free) F(av_frame_move_ref) F(av_frame_unref) F(av_freep) F(av_malloc) \
    F(av_log_set_level) F(av_channel_layout_default) \
    F(av_packet_alloc) F(av_packet_free) F(av_packet_unref) \
    F(avcodec_alloc_context3) F(avcodec_find_decoder) F(avcodec_flush_buffers) F(avcodec_free_context) \
    F(avcodec_open2) F(avcodec_parameters_to_context) F(avcodec_receive_frame) F(avcodec_send_packet) \
    F(av_find_input_format) F(av_read_frame) F(av_seek_frame) F(avformat_alloc_context) F(avformat_close_input) \
    F(avformat_open_input) F(avformat_index_get_entries_count) F(avformat_index_get_entry) \
    F(avio_alloc_context) F(avio_context_free) \
    F(swr_alloc_set_opts2) F(swr_convert) F(swr_free) F(swr_init) \
    F(sws_freeContext) F(sws_getCachedContext) F(sws_getCoefficients) F(sws_scale) F(sws_setColorspaceDetails)
// clang-format on

namespace stage {

struct FFmpeg {
#define STAGE_DECLARE(name) decltype(&::name) name = nullptr;
    STAGE_FFMPEG_FUNCTIONS(STAGE_DECLARE)
#undef STAGE_DECLARE

    // Null, with a line in the log, on a machine without the libraries. From any thread.
    static std::unique_ptr<const FFmpeg> load();
    FFmpeg(const FFmpeg&) = delete;
    // All that was made with these functions has to be gone by then.
    ~FFmpeg();

private:
    FFmpeg() = default;
    std::vector<void*> libraries_; // the system counts who holds them
};

} // namespace stage
