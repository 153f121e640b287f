#include "engine/text/Format.h"

#include "engine/text/DateTime.h"
#include "engine/text/Strings.h"

namespace {

constexpr int MostDigits = 99;
constexpr int WidestPlace = 1000;

/// A number as its decimal digits, so that 0.15f rounds as the 0.15 that it stands for.
struct Decimal {
    bool negative = false;
    std::string digits; // without zeros at either end
    int point = 0;      // how many digits stand before the point; may lie outside them

    char DigitAt(int index) const { return index >= 0 && index < std::ssize(digits) ? digits[index] : '0'; }

    void DropTrailingZeros() { digits.erase(digits.find_last_not_of('0') + 1); }

    void Round(int decimals) {
        const int kept = point + decimals;
        if (kept >= std::ssize(digits)) return;
        const bool up = DigitAt(kept) >= '5';
        digits.resize(std::max(kept, 0));
        if (!up) return DropTrailingZeros();

        digits.erase(digits.find_last_not_of('9') + 1);
        if (!digits.empty()) {
            ++digits.back();
            return;
        }
        digits = "1";
        ++point;
    }
};

struct NumberShape {
    int leastWholeDigits = 1;
    int leastDecimals = 0;
    int mostDecimals = 0;
    bool grouped = false;
    std::string_view prefix;
    std::string_view suffix;
};

int PrecisionOf(const Any& fraction) {
    return fraction.Is<float>() ? 7 : 15;
}

Decimal ToDecimal(const Any& number) {
    Decimal decimal;
    if (number.GetType()->IsInteger()) {
        const std::string written = number.ToString();
        decimal.negative = written.starts_with('-');
        decimal.digits = written.substr(decimal.negative);
        decimal.point = std::ssize(decimal.digits);
    } else {
        const double value = number.To<double>();
        const std::string written = fmt::format("{:.{}e}", std::abs(value), PrecisionOf(number) - 1);
        const size_t exponent = written.find('e');
        decimal = {value < 0, written[0] + written.substr(2, exponent - 2),
                   std::stoi(written.substr(exponent + 1)) + 1};
    }
    decimal.DropTrailingZeros();
    return decimal;
}

String Write(Decimal number, const NumberShape& shape) {
    number.Round(shape.mostDecimals);
    if (number.digits.empty()) number = {};

    std::string text = number.negative ? "-" : "";
    text += shape.prefix;
    for (int left = std::max(number.point, shape.leastWholeDigits); left > 0; --left) {
        text += number.DigitAt(number.point - left);
        if (shape.grouped && left > 1 && left % 3 == 1) text += ',';
    }
    const int decimals = std::max<int>(std::ssize(number.digits) - number.point, shape.leastDecimals);
    if (decimals > 0) text += '.';
    for (int i = 0; i < decimals; ++i) text += number.DigitAt(number.point + i);
    return text += shape.suffix;
}

String WriteGeneral(const Any& number) {
    if (number.GetType()->IsInteger()) return number.ToString();
    Decimal decimal = ToDecimal(number);
    const int exponent = decimal.point - 1;
    if (exponent >= -4 && exponent < PrecisionOf(number)) return Write(decimal, {.mostDecimals = MostDigits});
    decimal.point = 1;
    return Write(decimal, {.mostDecimals = MostDigits}) + fmt::format("E{:+03}", exponent);
}

String WriteHexadecimal(const Any& integer, int digits, bool capitals) {
    const size_t unusedBits = 64 - 8 * integer.GetType()->GetOperations().size;
    const String text = fmt::format("{:0{}x}", integer.To<uint64_t>() << unusedBits >> unusedBits, std::max(digits, 1));
    return capitals ? Strings::ToUpper(text) : text;
}

/// A letter and perhaps a count, such as "N0"; none for any other format.
std::optional<String> WriteByLetter(const Any& number, std::string_view format) {
    const std::optional<int> count = Strings::ParseInt(format.substr(1));
    if (count ? *count < 0 || *count > MostDigits : format.size() > 1) return std::nullopt;

    const int decimals = count.value_or(2);
    switch (format[0]) {
    case 'N':
    case 'n': return Write(ToDecimal(number), {.leastDecimals = decimals, .mostDecimals = decimals, .grouped = true});
    case 'F':
    case 'f': return Write(ToDecimal(number), {.leastDecimals = decimals, .mostDecimals = decimals});
    case 'D':
    case 'd': return Write(ToDecimal(number), {.leastWholeDigits = std::max(count.value_or(1), 1)});
    case 'X':
    case 'x': return WriteHexadecimal(number, count.value_or(1), format[0] == 'X');
    default: return std::nullopt;
    }
}

String WriteByPattern(const Any& number, std::string_view pattern) {
    const size_t first = pattern.find_first_of("0#.");
    if (first == pattern.npos) return WriteGeneral(number);
    const size_t end = std::min(pattern.find_first_not_of("0#,.", first), pattern.size());
    const size_t point = std::min(pattern.find('.', first), end);
    const std::string_view whole = pattern.substr(first, point - first);
    const std::string_view fraction = pattern.substr(point, end - point);

    const auto count = [](std::string_view part, char sign) {
        return static_cast<int>(std::ranges::count(part, sign));
    };
    const NumberShape shape{.leastWholeDigits = count(whole, '0'),
                            .leastDecimals = count(fraction, '0'),
                            .mostDecimals = count(fraction, '0') + count(fraction, '#'),
                            .grouped = count(whole, ',') > 0,
                            .prefix = pattern.substr(0, first),
                            .suffix = pattern.substr(end)};
    return Write(ToDecimal(number), shape);
}

String WriteNumber(const Any& number, std::string_view format) {
    const double value = number.To<double>();
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    if (format.empty()) return WriteGeneral(number);
    if (std::optional<String> text = WriteByLetter(number, format)) return *text;
    return WriteByPattern(number, format);
}

/// What stands between the braces: "index,width:format". None when it is no place.
std::optional<String> FillPlace(std::string_view place, std::span<const Any> arguments) {
    const size_t colon = place.find(':');
    const std::string_view head = place.substr(0, colon);
    const size_t comma = head.find(',');
    const std::optional<int> index = Strings::ParseInt(head.substr(0, comma));
    const std::optional<int> width = comma == head.npos ? 0 : Strings::ParseInt(head.substr(comma + 1));
    if (!index || *index < 0 || !width || *width < -WidestPlace || *width > WidestPlace) return std::nullopt;

    const Any argument = *index < std::ssize(arguments) ? arguments[*index] : Any();
    const String text = FormatValue(argument, colon == place.npos ? "" : place.substr(colon + 1));
    const String padding = std::string(std::max(std::abs(*width) - text.Length(), 0), ' ');
    return *width < 0 ? text + padding : padding + text;
}

} // namespace

String FormatValue(const Any& value, const String& format) {
    if (value && value.GetType()->IsNumber()) return WriteNumber(value, format);
    if (value.Is<DateTime>() && !format.IsEmpty()) return value.To<DateTime>().ToString(format);
    return value.ToString();
}

String FormatAll(const String& pattern, std::span<const Any> arguments) {
    std::string text;
    for (std::string_view rest = pattern; !rest.empty();) {
        const size_t close = rest.starts_with('{') ? rest.find_first_of("{}", 1) : rest.npos;
        const bool braced = close != rest.npos && rest[close] == '}';
        if (const std::optional<String> filled =
                braced ? FillPlace(rest.substr(1, close - 1), arguments) : std::nullopt) {
            text += filled->Str();
            rest.remove_prefix(close + 1);
        } else {
            text += rest.front();
            rest.remove_prefix(rest.starts_with("{{") || rest.starts_with("}}") ? 2 : 1);
        }
    }
    return text;
}
