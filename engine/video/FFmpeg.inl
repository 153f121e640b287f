#pragma once

// For the few source files that read or write films. It is no header of the engine, so that the scanner does not read
// the libraries' own.

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

#include <memory>

namespace Internal {

/// A function of FFmpeg's libraries. They are loaded when the first is asked for, not with the program: they bring over
/// a hundred others along, which would slow down every start. Throws an `Error` where they are not installed.
void* FindFFmpegFunction(const char* name);

/// Throws a `FormatError` with the libraries' own words for a negative result.
int CheckFFmpeg(int result);

/// Owns what the libraries free through a pointer to the pointer.
template <class T>
std::shared_ptr<T> Owning(T* made, void (*free)(T**)) {
    if (!made) throw std::bad_alloc();
    return {made, [free](T* owned) { free(&owned); }};
}

} // namespace Internal

/// `FFMPEG(av_frame_alloc)()`.
#define FFMPEG(name)                                                                                                   \
    ([] {                                                                                                              \
        static const auto function = reinterpret_cast<decltype(&name)>(Internal::FindFFmpegFunction(#name));           \
        return function;                                                                                               \
    }())
