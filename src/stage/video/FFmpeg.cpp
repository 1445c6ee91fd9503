#include "stage/video/FFmpeg.h"

#include <dlfcn.h>

#include <optional>
#include <string>
#include <vector>

#include "stage/base/Log.h"

namespace stage {
namespace {

// In the versions of the headers that the app was built with. What these three need comes with them.
constexpr const char* Libraries[] = {"libavformat.so." AV_STRINGIFY(LIBAVFORMAT_VERSION_MAJOR),
                                     "libswresample.so." AV_STRINGIFY(LIBSWRESAMPLE_VERSION_MAJOR),
                                     "libswscale.so." AV_STRINGIFY(LIBSWSCALE_VERSION_MAJOR)};

std::optional<FFmpeg> bind() {
    std::vector<void*> libraries;
    std::string missing;
    for (const char* name : Libraries) {
        if (void* library = dlopen(name, RTLD_LAZY | RTLD_LOCAL))
            libraries.push_back(library);
        else
            missing = name;
    }
    const auto find = [&](const char* name) -> void* {
        for (void* library : libraries)
            if (void* found = dlsym(library, name)) return found;
        if (missing.empty()) missing = name;
        return nullptr;
    };
    FFmpeg functions;
#define STAGE_BIND(name) functions.name = reinterpret_cast<decltype(functions.name)>(find(#name));
    STAGE_FFMPEG_FUNCTIONS(STAGE_BIND)
#undef STAGE_BIND
    if (!missing.empty()) {
        log("no film can be played: " + missing + " is missing");
        return {};
    }
    functions.av_log_set_level(AV_LOG_QUIET); // a damaged film gives one line, ours
    return functions;
}

} // namespace

const FFmpeg* FFmpeg::load() {
    static const std::optional<FFmpeg> functions = bind();
    return functions ? &*functions : nullptr;
}

} // namespace stage
