#pragma once

#include <array>

#include "engine/object/Any.h"

/// One value in one format, the same whatever the device's language. Halves are rounded away from zero.
///
///     none      1234.5     a float with up to 7 digits, a double with up to 15, an exponent for extremes
///     N0, N2    1,235      groups of three, and so many decimals
///     F1        1234.5     so many decimals
///     D4, X2    0042, 2A   a whole number with at least so many digits; "x" for small letters
///     #,##0     1,235      "0" is a digit, "#" one that may be left out, "," asks for groups: "0,000", "0.0", "0.##"
///
/// A `DateTime` takes the patterns of its `ToString`. Everything else is written as `Any::ToString` does.
String FormatValue(const Any& value, const String& format = nullptr);

/// `Format` for arguments that are counted at run time.
String FormatAll(const String& pattern, std::span<const Any> arguments);

/// Fills the places "{0}", "{1:N0}" and "{2,-8:F1}" (padded to a width; on the right if that is negative). "{{" and
/// "}}" are single braces. Patterns come from translators, so nothing throws: a place without an argument is left
/// empty, and a brace that belongs to no place stays as it is.
template <class... Arguments>
String Format(const String& pattern, const Arguments&... arguments) {
    return FormatAll(pattern, std::array<Any, sizeof...(Arguments)>{Any(arguments)...});
}
