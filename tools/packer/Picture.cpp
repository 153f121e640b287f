#include "tools/packer/Picture.h"

#include "engine/object/Error.h"

namespace Packer {

Picture::Picture(int width, int height) {
    if (std::min(width, height) < 1 || std::max(width, height) > LongestSide)
        throw FormatError(fmt::format("a picture of {} x {} pixels; a side has 1 to {}", width, height, LongestSide));
    _surface = {cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy};
}

std::shared_ptr<cairo_t> Picture::Open() const {
    return {cairo_create(_surface.get()), cairo_destroy};
}

void Picture::Put(const Picture& other, int x, int y, int rim) const {
    const std::shared_ptr<cairo_t> pen = Open();
    cairo_set_source_surface(pen.get(), other._surface.get(), x, y);
    cairo_pattern_set_extend(cairo_get_source(pen.get()), CAIRO_EXTEND_PAD);
    cairo_rectangle(pen.get(), x - rim, y - rim, other.GetWidth() + 2 * rim, other.GetHeight() + 2 * rim);
    cairo_fill(pen.get());
}

Rect Picture::FindPainted() const {
    cairo_surface_flush(_surface.get());
    const auto* pixel = reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(_surface.get()));
    const int width = GetWidth();
    const int height = GetHeight();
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
    std::string png;
    const auto append = [](void* text, const unsigned char* bytes, unsigned count) {
        static_cast<std::string*>(text)->append(reinterpret_cast<const char*>(bytes), count);
        return CAIRO_STATUS_SUCCESS;
    };
    if (const cairo_status_t failure = cairo_surface_write_to_png_stream(_surface.get(), append, &png))
        throw Error(cairo_status_to_string(failure));
    return png;
}

} // namespace Packer
