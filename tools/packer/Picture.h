#pragma once

#include <cairo.h>

#include <memory>
#include <string>

#include "engine/math/Geometry.h"

namespace Packer {

/// Pixels, transparent at first. Throws `FormatError` for a size that a graphics card may refuse.
class Picture {
public:
    static constexpr int LongestSide = 4096;

    Picture(int width, int height);

    int GetWidth() const { return cairo_image_surface_get_width(_surface.get()); }
    int GetHeight() const { return cairo_image_surface_get_height(_surface.get()); }

    /// For drawing on it.
    std::shared_ptr<cairo_t> Open() const;

    /// Copies another picture in, and repeats its outermost pixels `rim` times around it.
    void Put(const Picture& other, int x, int y, int rim = 0) const;

    /// From the top left; empty when nothing is painted.
    Rect FindPainted() const;

    std::string ToPng() const;

private:
    std::shared_ptr<cairo_surface_t> _surface;
};

} // namespace Packer
