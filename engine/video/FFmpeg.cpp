/*
 * Finds FFmpeg's functions by name in its shared libraries at run time, and turns its negative
 * results into errors.
 */
#include "engine/video/FFmpeg.inl"

#include <dlfcn.h>

#include "engine/object/Error.h"

namespace {

std::vector<void*> LoadLibraries() {
    std::vector<void*> libraries;
    for (const char* file : {"libavformat.so." AV_STRINGIFY(LIBAVFORMAT_VERSION_MAJOR),
                             "libswscale.so." AV_STRINGIFY(LIBSWSCALE_VERSION_MAJOR)}) {
        // The name carries the major version of the headers, since structures can differ between
        // majors.
        libraries.push_back(dlopen(file, RTLD_LAZY));
        if (!libraries.back()) throw Error(dlerror());
    }
    // What goes wrong is told by the results.
    reinterpret_cast<decltype(&av_log_set_level)>(dlsym(libraries.front(), "av_log_set_level"))(AV_LOG_QUIET);
    return libraries;
}

} // namespace

void* Internal::FindFFmpegFunction(const char* name) {
    // Loaded at the first call and never closed; if that throws, the next call tries again.
    static const std::vector<void*> libraries = LoadLibraries();
    for (void* library : libraries)
        if (void* function = dlsym(library, name)) return function;
    throw Error(fmt::format("FFmpeg has no function {}", name));
}

int Internal::CheckFFmpeg(int result) {
    if (result >= 0) return result;
    char reason[AV_ERROR_MAX_STRING_SIZE] = {};
    FFMPEG(av_strerror)(result, reason, sizeof reason);
    throw FormatError(reason);
}
