/*
 * Holds an image in a Cairo surface of 32-bit pixels. Drawing goes through pens from Open, which
 * Put uses too; FindPainted and ToPng read the memory directly, and so flush the surface first.
 * The surface is held by a shared pointer, so a copy of a Picture shows the same pixels and
 * whatever is drawn on one appears on the other.
 */
#include "tools/packer/Picture.h"

#include <png.h>

#include "engine/object/Error.h"

namespace Packer {

namespace {

/// Cairo keeps colours multiplied by their alpha.
std::vector<uint32_t> WithStraightAlpha(cairo_surface_t* surface) {
    cairo_surface_flush(surface);
    const auto* first = reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(surface));
    // A row of this format has four bytes to the pixel and no gap at its end, so the whole picture
    // can be read as one run.
    const int count = cairo_image_surface_get_width(surface) * cairo_image_surface_get_height(surface);
    std::vector<uint32_t> pixels(first, first + count);
    for (uint32_t& pixel : pixels) {
        const uint32_t alpha = pixel >> 24;
        // Zero would be a divisor below, and at 255 the stored colour is the straight one already.
        if (alpha == 0 || alpha == 255) continue;
        // Adding half of alpha rounds to the nearest value. With alpha 128 and a stored 64 this
        // gives (16320 + 64) / 128 = 128.
        const auto channel = [&](int shift) { return ((pixel >> shift & 255) * 255 + alpha / 2) / alpha << shift; };
        pixel = alpha << 24 | channel(16) | channel(8) | channel(0);
    }
    return pixels;
}

} // namespace

Picture::Picture(int width, int height) {
    if (std::min(width, height) < 1 || std::max(width, height) > LongestSide)
        throw FormatError(fmt::format("a picture of {} x {} pixels; a side has 1 to {}", width, height, LongestSide));
    _surface = {cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy};
}

std::shared_ptr<cairo_t> Picture::Open() const {
    return {cairo_create(_surface.get()), cairo_destroy};
}

// Whatever falls outside this picture is clipped, so a negative x or y cuts off the left or top of
// the other one.
void Picture::Put(const Picture& other, int x, int y, int rim) const {
    const std::shared_ptr<cairo_t> pen = Open();
    cairo_set_source_surface(pen.get(), other._surface.get(), x, y);
    // Beyond its edges the source now yields its nearest edge pixel, which is what fills the rim;
    // otherwise the rim would stay clear.
    cairo_pattern_set_extend(cairo_get_source(pen.get()), CAIRO_EXTEND_PAD);
    cairo_rectangle(pen.get(), x - rim, y - rim, other.GetWidth() + 2 * rim, other.GetHeight() + 2 * rim);
    cairo_fill(pen.get());
}

Rect Picture::FindPainted() const {
    cairo_surface_flush(_surface.get());
    const auto* pixel = reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(_surface.get()));
    const int width = GetWidth();
    const int height = GetHeight();
    // Right and bottom are exclusive. If no pixel is painted, these starting values stay and the
    // size comes out negative.
    int left = width, top = height, right = 0, bottom = 0;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            if (*pixel++ == 0) continue;
            left = std::min(left, x);
            top = std::min(top, y);
            right = std::max(right, x + 1);
            bottom = y + 1;
        }
    return {float(left), float(top), float(right - left), float(bottom - top)};
}

std::string Picture::ToPng() const {
    // PNG wants colours that are not multiplied by alpha. On a little-endian machine each word
    // lies in memory as blue, green, red, alpha, hence the format below.
    const std::vector<uint32_t> pixels = WithStraightAlpha(_surface.get());
    // Compressing thoroughly would take longer than all the drawing.
    png_image image = {.version = PNG_IMAGE_VERSION,
                       .width = uint32_t(GetWidth()),
                       .height = uint32_t(GetHeight()),
                       .format = PNG_FORMAT_BGRA,
                       .flags = PNG_IMAGE_FLAG_FAST};
    // This is an upper bound to make room with. The writer puts the true length in its place, and
    // the string is then cut to that.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string png(size, 0);
    if (!png_image_write_to_memory(&image, png.data(), &size, false, pixels.data(), 0, nullptr))
        throw Error(image.message);
    png.resize(size);
    return png;
}

} // namespace Packer
