/*
 * Turns a drawing into an MPEG-4 film inside an MP4 container. Each top-level group becomes a
 * layer that is rendered once; its tracks then tell for a given moment where it lies and how it is
 * scaled, turned and blended. For each picture the layers are painted on a new frame, which the
 * encoder converts to YUV, compresses and muxes in memory. Pictures go in by rising number, and
 * finishing the encoder comes last, since only then is the file complete.
 */
#include "tools/packer/Films.h"

#include <numbers>
#include <sstream>

#include "engine/anim/Ease.h"
#include "engine/math/Numbers.h"
#include "engine/object/Enum.h"
#include "engine/text/Strings.h"
#include "engine/video/FFmpeg.inl"
#include "tools/packer/Drawing.h"

namespace Packer {

namespace {

using Internal::CheckFFmpeg;
using Internal::Owning;

// The codec's time base is one over this, so the number of a picture is also its timestamp.
constexpr int PicturesPerSecond = 30;
constexpr int Coarseness = 3; // 1 to 31

/// "0 0 0; 0.4 120 0 OutBack": seconds, one or two numbers, and the ease by which they are reached.
class Track {
public:
    // A missing or blank attribute leaves no keys, and then one key with the default stands for
    // the whole film, so At can count on at least one.
    Track(pugi::xml_node layer, const char* attribute, float otherwise) {
        for (const String& text : Strings::Split(layer.attribute(attribute).value(), ";"))
            if (!Strings::Trim(text).IsEmpty()) _keys.push_back(ReadKey(text));
        // Two keys may share a moment: the value then jumps, and from that moment on the later one
        // counts.
        if (!std::ranges::is_sorted(_keys, {}, &Key::seconds))
            throw FormatError(fmt::format("the keys of {} are not in the order of time", attribute));
        if (_keys.empty()) _keys.push_back({0, {otherwise, otherwise}});
    }

    // Holds the first value before the first key and the last value after the last. With "0 0 0;
    // 0.4 120 0 OutBack", 0.1 s lies a quarter of the way to the second key, so OutBack is applied
    // to 0.25 and the result blends 0 with 120.
    Vector2 At(float seconds) const {
        const auto next = std::ranges::upper_bound(_keys, seconds, {}, &Key::seconds);
        if (next == _keys.begin()) return next->value;
        const Key& last = next[-1];
        if (next == _keys.end()) return last.value;
        // The divisor is above zero, because upper_bound puts the moment at or after the last key
        // and strictly before the next.
        return Lerp(last.value, next->value,
                    ApplyEase(next->ease, (seconds - last.seconds) / (next->seconds - last.seconds)));
    }

private:
    struct Key {
        float seconds;
        Vector2 value;
        Ease ease = Ease::Linear;
    };

    // A word that is no number is taken for the ease, wherever it stands in the key.
    static Key ReadKey(const std::string& text) {
        std::vector<float> numbers;
        Ease ease = Ease::Linear;
        std::istringstream words(text);
        for (std::string word; words >> word;) {
            if (const std::optional<float> number = Strings::ParseFloat(word)) numbers.push_back(*number);
            else ease = ParseEnum<Ease>(word);
        }
        if (numbers.size() != 2 && numbers.size() != 3) throw FormatError(fmt::format("\"{}\" is no key", text));
        // With a single value back() is that value again, so "0.5 2" gives (2, 2): an even scale.
        // Rotation and opacity use x alone.
        return {numbers[0], {numbers[1], numbers.back()}, ease};
    }

    std::vector<Key> _keys;
};

/// Drawn once, and then only moved.
struct Layer {
    Layer(const Drawing& drawing, pugi::xml_node group)
        : picture(drawing.Render(1, group.attribute("id").value())), move(group, "data-move", 0),
          scale(group, "data-scale", 1), rotate(group, "data-rotate", 0), opacity(group, "data-opacity", 1),
          adds(group.attribute("data-additive")) {
        // The pivot is written in the drawing's own coordinates and converted to those of the
        // picture; without one the layer turns about the middle of its picture.
        const std::vector<float> point = NumbersIn(group, "data-pivot", 2);
        pivot = point.empty() ? Vector2{picture.GetWidth() / 2.0f, picture.GetHeight() / 2.0f}
                              : drawing.ToUnits({point[0], point[1]});
    }

    // Cairo applies the last transform to the picture first: it is shifted so that the pivot is at
    // the origin, then scaled, turned and carried to its place. With pivot (50, 20) and move (10,
    // 0), the picture's point (50, 20) lands on (60, 20) at every angle and scale.
    void PaintOn(const Picture& frame, float seconds) const {
        const Vector2 place = pivot + move.At(seconds), factors = scale.At(seconds);
        // A zero factor leaves nothing to see, and its matrix has no inverse, which would put the
        // pen into an error state.
        if (factors.x * factors.y == 0) return;
        const std::shared_ptr<cairo_t> pen = frame.Open();
        cairo_translate(pen.get(), place.x, place.y);
        cairo_rotate(pen.get(), rotate.At(seconds).x * std::numbers::pi / 180);
        cairo_scale(pen.get(), factors.x, factors.y);
        cairo_set_source_surface(pen.get(), cairo_get_target(picture.Open().get()), -pivot.x, -pivot.y);
        // The filter belongs to the source pattern, so it can only be set after the source.
        cairo_pattern_set_filter(cairo_get_source(pen.get()), CAIRO_FILTER_BILINEAR);
        cairo_set_operator(pen.get(), adds ? CAIRO_OPERATOR_ADD : CAIRO_OPERATOR_OVER);
        cairo_paint_with_alpha(pen.get(), opacity.At(seconds).x);
    }

    Picture picture;
    Vector2 pivot;
    Track move, scale, rotate, opacity;
    bool adds;
};

/// Writes into memory.
class Encoder {
public:
    // The order matters: size, format and flags must be set before the codec is opened, and the
    // frame needs its size and format before it gets buffers. The file comes last because it
    // copies the parameters of the opened codec.
    Encoder(int width, int height) {
        const AVCodec* codec = FFMPEG(avcodec_find_encoder)(AV_CODEC_ID_MPEG4);
        _codec = Owning(FFMPEG(avcodec_alloc_context3)(codec), FFMPEG(avcodec_free_context));
        _codec->width = _frame->width = width;
        _codec->height = _frame->height = height;
        _frame->format = _codec->pix_fmt = AV_PIX_FMT_YUV420P;
        _codec->time_base = {1, PicturesPerSecond};
        // QSCALE asks for constant quality instead of a bit rate. The global header puts the
        // codec's setup into the file's header, where MP4 expects it, and not into the packets.
        _codec->flags |= AV_CODEC_FLAG_QSCALE | AV_CODEC_FLAG_GLOBAL_HEADER;
        _codec->global_quality = _frame->quality = Coarseness * FF_QP2LAMBDA;
        CheckFFmpeg(FFMPEG(avcodec_open2)(_codec.get(), codec, nullptr));
        CheckFFmpeg(FFMPEG(av_frame_get_buffer)(_frame.get(), 0));
        _converter.reset(FFMPEG(sws_getContext)(width, height, AV_PIX_FMT_RGB32, width, height, _codec->pix_fmt,
                                                SWS_BILINEAR, nullptr, nullptr, nullptr),
                         FFMPEG(sws_freeContext));
        OpenFile();
    }

    void Add(const Picture& picture, int number) {
        cairo_surface_t* surface = cairo_get_target(picture.Open().get());
        const uint8_t* const planes[4] = {cairo_image_surface_get_data(surface)};
        const int strides[4] = {cairo_image_surface_get_stride(surface)};
        // The codec may still hold the buffers of the picture before; in that case the frame gets
        // new ones, so that they are not overwritten.
        CheckFFmpeg(FFMPEG(av_frame_make_writable)(_frame.get()));
        FFMPEG(sws_scale)(_converter.get(), planes, strides, 0, _frame->height, _frame->data, _frame->linesize);
        _frame->pts = number;
        Encode(_frame.get());
    }

    // The null frame makes the codec give out what it holds back, which must reach the file before
    // the trailer. The buffer stays with the file, so its bytes are copied. After this the codec
    // takes no more pictures.
    std::string Finish() {
        Encode(nullptr);
        CheckFFmpeg(FFMPEG(av_write_trailer)(_file.get()));
        uint8_t* bytes = nullptr;
        const int size = FFMPEG(avio_get_dyn_buf)(_file->pb, &bytes);
        return {bytes, bytes + size};
    }

private:
    void OpenFile() {
        AVFormatContext* file = nullptr;
        CheckFFmpeg(FFMPEG(avformat_alloc_output_context2)(&file, nullptr, "mp4", nullptr));
        // Freeing the context does not free the memory it writes to, so that buffer is detached
        // and freed first.
        _file.reset(file, [](AVFormatContext* owned) {
            uint8_t* bytes = nullptr;
            FFMPEG(avio_close_dyn_buf)(owned->pb, &bytes);
            FFMPEG(av_free)(bytes);
            FFMPEG(avformat_free_context)(owned);
        });
        CheckFFmpeg(FFMPEG(avio_open_dyn_buf)(&file->pb));
        // The MP4 muxer goes back to fill in sizes that it learns only at the end, so it must know
        // before the header that it can seek.
        file->pb->seekable = AVIO_SEEKABLE_NORMAL;
        AVStream* stream = FFMPEG(avformat_new_stream)(file, nullptr);
        CheckFFmpeg(FFMPEG(avcodec_parameters_from_context)(stream->codecpar, _codec.get()));
        stream->time_base = _codec->time_base;
        CheckFFmpeg(FFMPEG(avformat_write_header)(file, nullptr));
    }

    void Encode(const AVFrame* frame) {
        CheckFFmpeg(FFMPEG(avcodec_send_frame)(_codec.get(), frame));
        while (FFMPEG(avcodec_receive_packet)(_codec.get(), _packet.get()) == 0) {
            // One tick of the codec's time base, thus one picture; it is set before the rescaling,
            // which converts it too.
            _packet->duration = 1;
            // Writing the header may replace the stream's time base by a finer one, so the wish
            // set in OpenFile cannot be relied on here.
            FFMPEG(av_packet_rescale_ts)(_packet.get(), _codec->time_base, _file->streams[0]->time_base);
            CheckFFmpeg(FFMPEG(av_interleaved_write_frame)(_file.get(), _packet.get()));
        }
    }

    std::shared_ptr<AVFrame> _frame = Owning(FFMPEG(av_frame_alloc)(), FFMPEG(av_frame_free));
    std::shared_ptr<AVPacket> _packet = Owning(FFMPEG(av_packet_alloc)(), FFMPEG(av_packet_free));
    std::shared_ptr<AVCodecContext> _codec;
    std::shared_ptr<SwsContext> _converter;
    std::shared_ptr<AVFormatContext> _file;
};

} // namespace

void ConvertFilm(Job& job) {
    const Drawing drawing(job, job.GetSource());
    const std::vector<float> seconds = NumbersIn(drawing.GetRoot(), "data-seconds", 1);
    if (seconds.empty()) throw FormatError("a film needs its data-seconds");

    std::vector<Layer> layers;
    for (const pugi::xml_node group : drawing.GetRoot().children("g")) {
        if (!group.attribute("id")) throw FormatError("every layer needs an id");
        layers.emplace_back(drawing, group);
    }
    if (layers.empty()) throw FormatError("the film has no layers");

    // The first layer sets the size of the film; what others paint beyond it is cut off.
    const int width = layers.front().picture.GetWidth(), height = layers.front().picture.GetHeight();
    Encoder encoder(width, height);
    // 2.5 seconds make 75 pictures, numbered 0 to 74. The last one shows the moment 74/30 s, so a
    // key at 2.5 s is approached but not reached.
    for (int number = 0; number < RoundToInt(seconds[0] * PicturesPerSecond); ++number) {
        const Picture frame(width, height);
        // In document order, so later groups cover earlier ones.
        for (const Layer& layer : layers) layer.PaintOn(frame, float(number) / PicturesPerSecond);
        encoder.Add(frame, number);
    }
    job.Write(".mp4", encoder.Finish());
}

} // namespace Packer
