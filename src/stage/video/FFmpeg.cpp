#include "stage/video/FFmpeg.h"

#include <dlfcn.h>

#include <string>

#include "stage/base/Log.h"

namespace stage {
namespace {

// In the versions of the headers that the app was built with. What these three need comes with them.
constexpr const char* Libraries[] = {"libavformat.so." AV_STRINGIFY(LIBAVFORMAT_VERSION_MAJOR),
                                     "libswresample.so." AV_STRINGIFY(LIBSWRESAMPLE_VERSION_MAJOR),
                                     "libswscale.so." AV_STRINGIFY(LIBSWSCALE_VERSION_MAJOR)};

} // namespace

std::unique_ptr<const FFmpeg> FFmpeg::load() {
    std::unique_ptr<FFmpeg> av(new FFmpeg);
    std::string missing;
    for (const char* name : Libraries) {
        if (void* library = dlopen(name, RTLD_LAZY | RTLD_LOCAL))
            av->libraries_.push_back(library);
        else
            missing = name;
    }
    const auto find = [&](const char* name) -> void* {
        for (void* library : av->libraries_)
            if (void* found = dlsym(library, name)) return found;
        if (missing.empty()) missing = name;
        return nullptr;
    };
#define STAGE_BIND(name) av->name = reinterpret_cast<decltype(av->name)>(find(#name));
    STAGE_FFMPEG_FUNCTIONS(STAGE_BIND)
#undef STAGE_BIND
    if (!missing.empty()) {
        logOnce("no film can be played: " + missing + " is missing");
        return nullptr;
    }
    av->av_log_set_level(AV_LOG_QUIET); // a damaged film gives one line, ours
    return av;
}

FFmpeg::~FFmpeg() {
    for (void* library : libraries_) dlclose(library);
}

} // namespace stage
