/*
 * Converts between UTF-8 and UTF-16 one code point at a time. `TakeCharacter` decodes the front of
 * a view and shortens it; `Length` and `ToUtf16` loop on it until the view is empty, so they agree
 * on how many units damaged bytes yield. `AppendCharacter` is the encoding half, used by `ToUtf8`.
 */
#include "engine/object/String.h"

#include <ostream>

namespace {

constexpr char32_t Replacement = 0xFFFD;

bool IsSurrogate(char32_t code) {
    return code >= 0xD800 && code <= 0xDFFF;
}

/// Takes one character off the front of a text that is not empty.
char32_t TakeCharacter(std::string_view& text) {
    const auto lead = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    if (lead < 0x80) return lead;
    // A stray follower byte, a lead that could only begin an overlong form, or one beyond U+10FFFF
    // costs just this byte.
    if (lead < 0xC2 || lead > 0xF4) return Replacement;

    const int followers = lead < 0xE0 ? 1 : lead < 0xF0 ? 2 : 3;
    char32_t code = lead & (0x3F >> followers);
    for (int i = 0; i < followers; ++i) {
        // The byte that does not fit stays in the text and is read as the next lead: E2 41 gives
        // U+FFFD, then "A".
        if (text.empty() || (text.front() & 0xC0) != 0x80) return Replacement;
        code = code << 6 | (text.front() & 0x3F);
        text.remove_prefix(1);
    }
    // Indexed by follower count, this rejects overlong forms: E0 80 80 decodes to 0, below 0x800.
    constexpr char32_t Smallest[] = {0, 0x80, 0x800, 0x10000};
    return code < Smallest[followers] || code > 0x10FFFF || IsSurrogate(code) ? Replacement : code;
}

void AppendCharacter(std::string& text, char32_t code) {
    const int followers = code < 0x80 ? 0 : code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
    constexpr unsigned char Lead[] = {0x00, 0xC0, 0xE0, 0xF0};
    text += static_cast<char>(Lead[followers] | code >> 6 * followers);
    for (int i = followers - 1; i >= 0; --i) text += static_cast<char>(0x80 | (code >> 6 * i & 0x3F));
}

} // namespace

int String::Length() const {
    int units = 0;
    for (std::string_view rest = _text; !rest.empty();) units += TakeCharacter(rest) > 0xFFFF ? 2 : 1;
    return units;
}

std::ostream& operator<<(std::ostream& stream, const String& text) {
    return stream << text.Str();
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    while (!text.empty()) {
        const char32_t code = TakeCharacter(text);
        if (code <= 0xFFFF) {
            units += static_cast<char16_t>(code);
            continue;
        }
        // U+1F600 leaves 0xF600, whose upper bits 0x3D give D83D; its low ten bits, 0x200, give
        // DE00.
        units += static_cast<char16_t>(0xD800 + ((code - 0x10000) >> 10));
        units += static_cast<char16_t>(0xDC00 + (code & 0x3FF));
    }
    return units;
}

std::string ToUtf8(std::u16string_view text) {
    std::string bytes;
    for (size_t i = 0; i < text.size(); ++i) {
        char32_t code = text[i];
        const bool pair = (code & 0xFC00) == 0xD800 && i + 1 < text.size() && (text[i + 1] & 0xFC00) == 0xDC00;
        if (pair) code = 0x10000 + ((code & 0x3FF) << 10 | (text[++i] & 0x3FF));
        AppendCharacter(bytes, IsSurrogate(code) ? Replacement : code);
    }
    return bytes;
}

String DecodeText(std::string_view bytes) {
    bytes = WithoutByteOrderMark(bytes);
    // Pure ASCII cannot be damaged, so it skips the round trip through UTF-16 that replaces bad
    // sequences.
    const bool plainAscii = std::ranges::all_of(bytes, [](unsigned char byte) { return byte < 0x80; });
    return plainAscii ? std::string(bytes) : ToUtf8(ToUtf16(bytes));
}

std::string_view WithoutByteOrderMark(std::string_view bytes) {
    constexpr std::string_view Mark = "\xEF\xBB\xBF";
    return bytes.substr(bytes.starts_with(Mark) ? Mark.size() : 0);
}
