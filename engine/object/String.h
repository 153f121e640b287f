#pragma once

#include <compare>
#include <functional>
#include <iosfwd>
#include <string>
#include <string_view>

#include <fmt/format.h>

/// UTF-8 text that can also be none. None reads as empty everywhere, but equals only none.
class String {
public:
    String() = default;
    String(std::nullptr_t) {}
    String(const char* text) : _text(text ? text : ""), _present(text != nullptr) {}
    String(std::string text) : _text(std::move(text)), _present(true) {}
    String(std::string_view text) : _text(text), _present(true) {}

    bool IsNone() const { return !_present; }

    /// True for none too.
    bool IsEmpty() const { return _text.empty(); }

    /// In UTF-16 units, as the game's limits count.
    int Length() const;

    const std::string& Str() const { return _text; }
    operator const std::string&() const { return _text; }
    operator std::string_view() const { return _text; }

    String& operator+=(std::string_view more) {
        _text += more;
        _present = true;
        return *this;
    }
    friend String operator+(String left, const String& right) { return std::move(left += right); }

    friend bool operator==(const String&, const String&) = default;
    friend std::strong_ordering operator<=>(const String&, const String&) = default;
    friend bool operator==(const String& text, const char* other) {
        return other ? text._present && text._text == other : !text._present;
    }

private:
    std::string _text;
    bool _present = false;
};

std::ostream& operator<<(std::ostream& stream, const String& text);

template <>
struct std::hash<String> {
    size_t operator()(const String& text) const { return std::hash<std::string>()(text.Str()); }
};

template <>
struct fmt::formatter<String> : formatter<std::string_view> {
    auto format(const String& text, format_context& context) const {
        return formatter<std::string_view>::format(text.Str(), context);
    }
};

/// Damaged sequences and unpaired surrogates become U+FFFD.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);

/// The text in the bytes of a file or an answer: a leading byte-order mark is dropped, damaged UTF-8 becomes U+FFFD.
String DecodeText(std::string_view bytes);

std::string_view WithoutByteOrderMark(std::string_view bytes);
