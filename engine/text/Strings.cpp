#include "engine/text/Strings.h"

#include <charconv>

#include <glib.h>

namespace {

bool IsSecondHalf(char16_t unit) {
    return (unit & 0xFC00) == 0xDC00;
}

bool IsWhiteSpace(char16_t unit) {
    return g_unichar_isspace(unit) || unit == u'\v' || unit == u'\u0085';
}

String MapCharacters(const String& text, gunichar (*map)(gunichar)) {
    std::string mapped;
    for (const int code : Strings::GetCodePoints(text)) {
        char bytes[6];
        mapped.append(bytes, g_unichar_to_utf8(map(code), bytes));
    }
    return mapped;
}

template <class Number>
std::optional<Number> ParseNumber(const String& text) {
    const String trimmed = Strings::Trim(text);
    std::string_view digits = trimmed;
    if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);

    Number number = 0;
    const auto [end, failure] = std::from_chars(digits.begin(), digits.end(), number);
    if (failure != std::errc() || end != digits.end() || !std::isfinite(number)) return std::nullopt;
    return number;
}

} // namespace

List<String> Strings::Split(const String& text, const String& separator) {
    List<String> pieces;
    std::string_view rest = text;
    for (size_t at; !separator.IsEmpty() && (at = rest.find(separator)) != rest.npos;) {
        pieces.Add(rest.substr(0, at));
        rest.remove_prefix(at + separator.Str().size());
    }
    pieces.Add(rest);
    return pieces;
}

String Strings::Join(const List<String>& pieces, const String& separator) {
    return fmt::format("{}", fmt::join(pieces.View(), separator.Str()));
}

String Strings::Trim(const String& text) {
    const std::u16string units = ToUtf16(text);
    std::u16string_view kept = units;
    while (!kept.empty() && IsWhiteSpace(kept.front())) kept.remove_prefix(1);
    while (!kept.empty() && IsWhiteSpace(kept.back())) kept.remove_suffix(1);
    return ToUtf8(kept);
}

String Strings::Replace(const String& text, const String& part, const String& replacement) {
    return Join(Split(text, part), replacement);
}

String Strings::ToLower(const String& text) {
    return MapCharacters(text, g_unichar_tolower);
}

String Strings::ToUpper(const String& text) {
    return MapCharacters(text, g_unichar_toupper);
}

bool Strings::Contains(const String& text, const String& part) {
    return text.Str().find(part.Str()) != std::string::npos;
}

int Strings::IndexOf(const String& text, const String& part, int start) {
    const size_t at = ToUtf16(text).find(ToUtf16(part), std::max(start, 0));
    return at == std::u16string::npos ? -1 : static_cast<int>(at);
}

String Strings::Substring(const String& text, int start, int length) {
    const std::u16string units = ToUtf16(text);
    int64_t first = std::clamp<int64_t>(start, 0, units.size());
    int64_t end = std::clamp<int64_t>(int64_t(start) + length, 0, units.size());
    if (IsSecondHalf(units[first])) ++first;
    if (IsSecondHalf(units[end])) --end;
    return first < end ? ToUtf8(units.substr(first, end - first)) : "";
}

String Strings::Substring(const String& text, int start) {
    return Substring(text, std::max(start, 0), std::numeric_limits<int>::max());
}

String Strings::Left(const String& text, int length) {
    return Substring(text, 0, length);
}

List<int> Strings::GetCodePoints(const String& text) {
    List<int> codes;
    for (const char16_t unit : ToUtf16(text)) {
        if (IsSecondHalf(unit)) codes.Last() = 0x10000 + ((codes.Last() & 0x3FF) << 10 | (unit & 0x3FF));
        else codes.Add(unit);
    }
    return codes;
}

std::optional<int> Strings::ParseInt(const String& text) {
    return ParseNumber<int>(text);
}

std::optional<int64_t> Strings::ParseInt64(const String& text) {
    return ParseNumber<int64_t>(text);
}

std::optional<float> Strings::ParseFloat(const String& text) {
    return ParseNumber<float>(text);
}

std::optional<double> Strings::ParseDouble(const String& text) {
    return ParseNumber<double>(text);
}
