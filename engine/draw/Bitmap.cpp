#include "engine/draw/Bitmap.h"

#include <SDL_image.h>

#include "engine/math/Numbers.h"
#include "engine/object/Error.h"

namespace {

/// Of a picture that is read: no more than any graphics card takes.
constexpr int LongestSide = 4096;

/// Each passes over the whole picture, and a file of a few kilobytes has room for hundreds. Ten are usual.
constexpr int MostJpegScans = 30;

using Surface = std::unique_ptr<SDL_Surface, decltype([](SDL_Surface* surface) { SDL_FreeSurface(surface); })>;

constexpr int ChannelShifts[] = {0, 8, 16, 24};

uint32_t ToByte(float channel) {
    return static_cast<uint32_t>(channel * 255 + 0.5f);
}

uint32_t Pack(Color color) {
    return ToByte(color.a) << 24 | ToByte(color.r) << 16 | ToByte(color.g) << 8 | ToByte(color.b);
}

Color ToColor(uint32_t pixel) {
    const float alpha = pixel >> 24;
    if (alpha == 0) return Color::Clear;
    const auto channel = [&](int shift) { return Clamp01((pixel >> shift & 0xFF) / alpha); };
    return {channel(16), channel(8), channel(0), alpha / 255};
}

int64_t NumberAt(std::string_view bytes, size_t at, size_t length) {
    int64_t number = 0;
    for (const uint8_t byte : bytes.substr(std::min(at, bytes.size()), length)) number = number << 8 | byte;
    return number;
}

/// The PNG decoder does not notice the end of its input, and can go on for ever in a file that is cut off.
bool IsWholePng(std::string_view bytes) {
    constexpr size_t SignatureSize = 8;
    constexpr size_t ChunkFrameSize = 12; // length and type before the data, a check sum behind them
    for (size_t at = SignatureSize; at + ChunkFrameSize <= bytes.size();) {
        if (bytes.substr(at + 4, 4) == "IEND") return true;
        at += ChunkFrameSize + NumberAt(bytes, at, 4);
    }
    return false;
}

/// The longer side, as the file's head tells it before anything is decoded.
int64_t LongerSideOfPng(std::string_view bytes) {
    constexpr size_t Head = 12; // the first chunk's type, behind the signature and its length
    if (bytes.substr(Head, 4) != "IHDR") throw FormatError("a damaged picture: it does not begin with its size");
    return std::max(NumberAt(bytes, Head + 4, 4), NumberAt(bytes, Head + 8, 4));
}

int64_t LongerSideOfJpeg(std::string_view bytes) {
    for (size_t at = 2; (at = bytes.find('\xFF', at)) != bytes.npos;) {
        const int64_t mark = NumberAt(bytes, at + 1, 1);
        const bool beginsFrame = mark >= 0xC0 && mark <= 0xCF && mark != 0xC4 && mark != 0xC8 && mark != 0xCC;
        if (beginsFrame) return std::max(NumberAt(bytes, at + 5, 2), NumberAt(bytes, at + 7, 2));
        const bool hasLength = mark >= 0xC0 && mark != 0xFF && (mark < 0xD0 || mark > 0xD9);
        at += hasLength ? 2 + NumberAt(bytes, at + 2, 2) : 1;
    }
    return 0;
}

/// Within a scan's data this mark cannot occur, and elsewhere it hardly does.
int CountJpegScans(std::string_view bytes) {
    int scans = 0;
    for (size_t at = 0; (at = bytes.find("\xFF\xDA", at)) != bytes.npos; at += 2) ++scans;
    return scans;
}

/// Pictures also come from the web, so the decoders of the many other formats are kept out of their reach.
Surface ReadPngOrJpeg(std::string_view bytes) {
    const bool isPng = bytes.starts_with("\x89PNG");
    if (!isPng && !bytes.starts_with("\xFF\xD8")) throw FormatError("neither a PNG nor a JPEG picture");
    if (isPng && !IsWholePng(bytes)) throw FormatError("a damaged picture: its end is missing");
    if ((isPng ? LongerSideOfPng(bytes) : LongerSideOfJpeg(bytes)) > LongestSide)
        throw FormatError("too large a picture");
    if (!isPng && CountJpegScans(bytes) > MostJpegScans) throw FormatError("a picture in too many scans");

    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    const Surface read(isPng ? IMG_LoadPNG_RW(stream) : IMG_LoadJPG_RW(stream));
    SDL_RWclose(stream);
    Surface converted(read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_ARGB8888, 0) : nullptr);
    if (!converted) throw FormatError(fmt::format("a damaged picture: {}", SDL_GetError()));
    return converted;
}

} // namespace

uint32_t ToPixel(Color color) {
    const float alpha = Clamp01(color.a);
    return Pack({Clamp01(color.r) * alpha, Clamp01(color.g) * alpha, Clamp01(color.b) * alpha, alpha});
}

Bitmap::Bitmap(int width, int height, Color fill)
    : _width(std::max(width, 0)), _height(std::max(height, 0)), _pixels(size_t(_width) * _height, ToPixel(fill)) {}

Bitmap Bitmap::Decode(std::string_view bytes) {
    const Surface surface = ReadPngOrJpeg(bytes);
    Bitmap bitmap(surface->w, surface->h);
    SDL_PremultiplyAlpha(surface->w, surface->h, SDL_PIXELFORMAT_ARGB8888, surface->pixels, surface->pitch,
                         SDL_PIXELFORMAT_ARGB8888, bitmap._pixels.data(), surface->w * sizeof(uint32_t));
    return bitmap;
}

void Bitmap::SavePng(const std::filesystem::path& file) const {
    std::vector<uint32_t> straight = _pixels;
    for (uint32_t& pixel : straight) pixel = Pack(ToColor(pixel));
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(straight.data(), _width, _height, 32,
                                                             _width * sizeof(uint32_t), SDL_PIXELFORMAT_ARGB8888));
    std::error_code toldBySaving;
    std::filesystem::create_directories(file.parent_path(), toldBySaving);
    if (!surface || IMG_SavePNG(surface.get(), file.c_str()) != 0)
        throw Error(fmt::format("{} cannot be written: {}", file.string(), SDL_GetError()));
}

Color Bitmap::GetPixel(int x, int y) const {
    return ToColor(_pixels[IndexOf(x, y)]);
}

void Bitmap::SetPixel(int x, int y, Color color) {
    _pixels[IndexOf(x, y)] = ToPixel(color);
}

Bitmap Bitmap::Halved() const {
    Bitmap half((_width + 1) / 2, (_height + 1) / 2);
    const auto edge = [](int64_t index, int64_t whole, int64_t parts) { return int(index * whole / parts); };
    auto pixel = half._pixels.begin();
    for (int y = 0; y < half._height; ++y)
        for (int x = 0; x < half._width; ++x)
            *pixel++ = MeanOf(edge(x, _width, half._width), edge(y, _height, half._height),
                              edge(x + 1, _width, half._width), edge(y + 1, _height, half._height));
    return half;
}

size_t Bitmap::IndexOf(int x, int y) const {
    if (x < 0 || x >= _width || y < 0 || y >= _height)
        throw IndexOutOfRange(fmt::format("({}, {}) is outside a picture of {} x {}", x, y, _width, _height));
    return size_t(y) * _width + x;
}

uint32_t Bitmap::MeanOf(int left, int top, int right, int bottom) const {
    const uint32_t count = (right - left) * (bottom - top);
    uint32_t mean = 0;
    for (const int shift : ChannelShifts) {
        uint32_t sum = count / 2;
        for (int y = top; y < bottom; ++y)
            for (int x = left; x < right; ++x) sum += _pixels[size_t(y) * _width + x] >> shift & 0xFF;
        mean |= sum / count << shift;
    }
    return mean;
}
