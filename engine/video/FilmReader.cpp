/*
 * Reads a film's pictures in order: packets go from the file to the decoder, frames come back, and
 * the one that is due is converted to 32-bit pixels. ReadAt counts pictures against an even frame
 * rate, so it moves only forwards, and an earlier time leaves the current picture. Failures of
 * FFmpeg go through CheckFFmpeg, which throws.
 */
#include "engine/video/FilmReader.h"

#include "engine/object/Error.h"
#include "engine/video/FFmpeg.inl"

namespace Internal {

namespace {

// At four bytes a pixel, this caps a picture at 64 MiB.
constexpr int MostPixels = 4096 * 4096;

/// Other formats and protocols could name further files and hosts.
std::shared_ptr<AVFormatContext> OpenMp4(const std::string& file) {
    AVFormatContext* opened = nullptr;
    CheckFFmpeg(
        FFMPEG(avformat_open_input)(&opened, ("file:" + file).c_str(), FFMPEG(av_find_input_format)("mp4"), nullptr));
    // Owned only once opened: on failure FFmpeg frees the context itself.
    return Owning(opened, FFMPEG(avformat_close_input));
}

} // namespace

FilmReader::FilmReader(const std::string& file)
    : _file(OpenMp4(file)), _packet(Owning(FFMPEG(av_packet_alloc)(), FFMPEG(av_packet_free))),
      _frame(Owning(FFMPEG(av_frame_alloc)(), FFMPEG(av_frame_free))) {
    const AVCodec* codec = nullptr;
    _stream = CheckFFmpeg(FFMPEG(av_find_best_stream)(_file.get(), AVMEDIA_TYPE_VIDEO, -1, -1, &codec, 0));
    const AVStream& stream = *_file->streams[_stream];
    if (stream.avg_frame_rate.num <= 0 || stream.avg_frame_rate.den <= 0) throw FormatError("it has no frame rate");
    _secondsPerPicture = 1 / av_q2d(stream.avg_frame_rate);

    _decoder = Owning(FFMPEG(avcodec_alloc_context3)(codec), FFMPEG(avcodec_free_context));
    CheckFFmpeg(FFMPEG(avcodec_parameters_to_context)(_decoder.get(), stream.codecpar));
    _decoder->max_pixels = MostPixels;
    CheckFFmpeg(FFMPEG(avcodec_open2)(_decoder.get(), codec, nullptr));
}

bool FilmReader::ReadAt(double seconds, const std::function<Bitmap&()>& picture) {
    const int before = _pictures;
    // At 25 pictures a second and 0.1 seconds, the loop decodes those from 0, 0.04 and 0.08 and
    // stops at 0.12; only the last of them is converted.
    for (; _pictures * _secondsPerPicture <= seconds; ++_pictures) {
        if (DecodeNext()) continue;
        if (_pictures == 0) throw FormatError("it has no pictures");
        return false;
    }
    if (_pictures != before) Convert(picture());
    return true;
}

bool FilmReader::DecodeNext() {
    int result;
    // The decoder asks for more input with EAGAIN. One packet may give no picture yet, and packets
    // of other streams are passed over.
    while ((result = FFMPEG(avcodec_receive_frame)(_decoder.get(), _frame.get())) == AVERROR(EAGAIN)) {
        FFMPEG(av_packet_unref)(_packet.get());
        const int read = FFMPEG(av_read_frame)(_file.get(), _packet.get());
        // A null packet makes the decoder give out the pictures it still holds, and after them
        // AVERROR_EOF, which ends the loop.
        if (read == AVERROR_EOF) CheckFFmpeg(FFMPEG(avcodec_send_packet)(_decoder.get(), nullptr));
        else if (CheckFFmpeg(read); _packet->stream_index == _stream)
            CheckFFmpeg(FFMPEG(avcodec_send_packet)(_decoder.get(), _packet.get()));
    }
    return result != AVERROR_EOF && CheckFFmpeg(result) == 0;
}

void FilmReader::Convert(Bitmap& picture) {
    const int width = _frame->width, height = _frame->height;
    const bool isOtherSize = picture.GetWidth() != width || picture.GetHeight() != height;
    if (isOtherSize) picture = Bitmap(width, height);
    if (isOtherSize || !_converter) {
        _converter.reset(FFMPEG(sws_getContext)(width, height, AVPixelFormat(_frame->format), width, height,
                                                AV_PIX_FMT_RGB32, SWS_POINT, nullptr, nullptr, nullptr),
                         FFMPEG(sws_freeContext));
    }
    if (!_converter) throw FormatError("its colours cannot be read");

    // The converter writes whole blocks of pixels, and so past the end of a row of any other width.
    const int paddedWidth = FFALIGN(width, 64);
    const bool needsPadding = paddedWidth != width;
    if (needsPadding) _padded.resize(size_t(paddedWidth) * height);
    uint8_t* const planes[4] = {reinterpret_cast<uint8_t*>(needsPadding ? _padded.data() : picture.View().data())};
    const int strides[4] = {paddedWidth * 4};
    CheckFFmpeg(FFMPEG(sws_scale)(_converter.get(), _frame->data, _frame->linesize, 0, height, planes, strides));
    for (int row = 0; needsPadding && row < height; ++row)
        std::copy_n(&_padded[size_t(row) * paddedWidth], width, &picture.View()[size_t(row) * width]);
}

} // namespace Internal
