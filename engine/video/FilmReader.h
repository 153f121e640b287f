#pragma once

#include <functional>
#include <memory>

#include "engine/draw/Bitmap.h"

struct AVCodecContext;
struct AVFormatContext;
struct AVFrame;
struct AVPacket;
struct SwsContext;

namespace Internal {

/// The pictures of an MP4 file, one after another. All of it throws an `Error` for a file that cannot be played.
class FilmReader {
public:
    explicit FilmReader(const std::string& file);

    /// Goes on to the picture that shows at this moment, past those that are late. False once the film is over.
    /// `picture` is left alone while it is still the right one.
    bool ReadAt(double seconds, const std::function<Bitmap&()>& picture);

private:
    bool DecodeNext();
    void Convert(Bitmap& picture);

    std::shared_ptr<AVFormatContext> _file;
    std::shared_ptr<AVCodecContext> _decoder;
    std::shared_ptr<AVPacket> _packet;
    std::shared_ptr<AVFrame> _frame;
    std::shared_ptr<SwsContext> _converter;
    std::vector<uint32_t> _padded;
    int _stream = 0;
    double _secondsPerPicture = 0;
    int _pictures = 0; // decoded so far
};

} // namespace Internal
