#pragma once

#include <filesystem>
#include <span>
#include <vector>

#include "engine/math/Color.h"

/// Pixels in memory, in rows from the top left. Each is 0xAARRGGBB with alpha multiplied in, so that smoothing never
/// pulls the colour of an invisible pixel into an edge.
class Bitmap {
public:
    Bitmap() = default;
    Bitmap(int width, int height, Color fill = Color::Clear);

    /// From the content of a PNG or JPEG file; throws `FormatError` for anything else.
    static Bitmap Decode(std::string_view bytes);

    /// Makes the folders on the way too. Throws an `Error` that names the file when it cannot be written.
    void SavePng(const std::filesystem::path& file) const;

    int GetWidth() const { return _width; }
    int GetHeight() const { return _height; }

    std::span<uint32_t> View() { return _pixels; }
    std::span<const uint32_t> View() const { return _pixels; }

    /// Both throw `IndexOutOfRange` for a place outside.
    Color GetPixel(int x, int y) const;
    void SetPixel(int x, int y, Color color);

    /// Half as wide and high, rounded up; each pixel is the mean of those that it covers.
    Bitmap Halved() const;

private:
    size_t IndexOf(int x, int y) const;
    uint32_t MeanOf(int left, int top, int right, int bottom) const;

    int _width = 0;
    int _height = 0;
    std::vector<uint32_t> _pixels;
};

/// A colour as a pixel of a `Bitmap`. Channels are held to 0 to 1.
uint32_t ToPixel(Color color);
