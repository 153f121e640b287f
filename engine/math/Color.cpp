/*
 * Turns hexadecimal colour text into four float channels by packing the digits into one 32-bit
 * number and shifting each byte out.
 */
#include "engine/math/Color.h"

#include <charconv>

std::optional<Color> Color::Parse(const String& text) {
    const std::string& written = text;
    if (!written.starts_with('#') || (written.size() != 7 && written.size() != 9)) return std::nullopt;

    uint32_t bits = 0;
    const char* end = written.data() + written.size();
    if (std::from_chars(written.data() + 1, end, bits, 16).ptr != end) return std::nullopt;
    // Full alpha fills the low byte: "#FF8000" becomes 0xFF8000FF, so green is 128 / 255, about
    // 0.5.
    if (written.size() == 7) bits = bits << 8 | 0xFF;

    const auto channel = [&](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
    return Color{channel(24), channel(16), channel(8), channel(0)};
}
