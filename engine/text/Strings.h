#pragma once

#include <optional>

#include "engine/object/List.h"
#include "engine/object/String.h"

/// Work on texts that comes out the same whatever the device's language. None reads as empty.
/// Positions and lengths count UTF-16 units, as `String::Length` does.
class Strings {
public:
    /// Keeps empty pieces, so there is always one more piece than there are separators.
    static List<String> Split(const String& text, const String& separator);
    static String Join(const List<String>& pieces, const String& separator);

    /// Without the white space, of any script, at both ends.
    static String Trim(const String& text);

    /// Every occurrence, from the left; what has been put in is not searched again.
    static String Replace(const String& text, const String& part, const String& replacement);

    /// Character by character, in any script.
    static String ToLower(const String& text);
    static String ToUpper(const String& text);

    static bool Contains(const String& text, const String& part);

    /// The first occurrence at or after `start`, or -1.
    static int IndexOf(const String& text, const String& part, int start = 0);

    /// What lies outside the text is left out, and so is a character of which only one half is asked for.
    static String Substring(const String& text, int start, int length);
    static String Substring(const String& text, int start);
    static String Left(const String& text, int length);

    /// Damaged sequences give U+FFFD.
    static List<int> GetCodePoints(const String& text);

    /// The whole text must be one decimal number that fits; a sign, and white space around it, are allowed.
    static std::optional<int> ParseInt(const String& text);
    static std::optional<int64_t> ParseInt64(const String& text);

    /// The same with a point and an exponent. Only finite numbers count.
    static std::optional<float> ParseFloat(const String& text);
    static std::optional<double> ParseDouble(const String& text);
};
