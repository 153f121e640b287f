/*
 * Holds FormatValue and Format to exact text: one value with one format, then patterns with
 * numbered places. Both take boxed or plain values of many kinds, and a pattern that makes no
 * sense comes out as text instead of raising an error.
 */
#include "engine/text/Format.h"

#include <gmock/gmock.h>

#include "engine/task/Time.h"
#include "engine/text/DateTime.h"

// Rounding goes by the decimal digits a number shows, with halves away from zero: 1.005f is stored
// slightly below 1.005, yet F2 gives 1.01. A negative number that rounds to zero loses its sign.
TEST(Format, WritesNumbers) {
    const std::tuple<Any, const char*, const char*> cases[] = {
        {1234567, "N0", "1,234,567"},
        {-123456, "#,##0", "-123,456"},
        {0, "#,##0", "0"},
        {999.5f, "N0", "1,000"},
        {std::numeric_limits<int64_t>::min(), "N0", "-9,223,372,036,854,775,808"},
        {950, "0,000", "0,950"},
        {12345, "0,000", "12,345"},
        {123 * 0.1f, "F1", "12.3"},
        {0.25f, "f1", "0.3"},
        {1.005f, "F2", "1.01"},
        {9.996, "F2", "10.00"},
        {0.05f, "F1", "0.1"},
        {-0.004f, "F1", "0.0"},
        {7, "F2", "7.00"},
        {7, "D2", "07"},
        {-42, "D4", "-0042"},
        {123, "D2", "123"},
        {171, "x4", "00ab"},
        {-1, "X", "FFFFFFFF"},
        {59.94f, "0.0", "59.9"},
        {2.5f, "0.", "3"},
        {1.5, "0.##", "1.5"},
        {3, "x0.0 s", "x3.0 s"},
        {2.5f, "", "2.5"},
        {0.1f + 0.6f, "", "0.7"},
        {100.0f, "", "100"},
        {0.0f, "", "0"},
        {0.0001f, "", "0.0001"},
        {0.000015f, "", "1.5E-05"},
        {1e7f, "", "1E+07"},
        {1e7, "", "10000000"},
        {NAN, "N0", "NaN"},
        {5, "Q", "5"},
    };
    // An empty format depends on the type: 1e7f turns to exponent form, while the double 1e7 stays
    // 10000000.
    for (const auto& [value, format, expected] : cases) EXPECT_EQ(FormatValue(value, format), expected) << format;
}

TEST(Format, FillsPlacesWithValuesOfAnyKind) {
    EXPECT_EQ(Format("{1} hits {0} for {2:#,##0}, {1}!", "늑대", String("勇者"), 12000),
              "勇者 hits 늑대 for 12,000, 勇者!");
    EXPECT_EQ(Format("{0} {1} [{2}] {3:N0}", true, Clock::Real, nullptr, "1234"), "True Real [] 1234");
    // A positive width pads on the left, a negative one on the right, and a longer text is not
    // cut.
    EXPECT_EQ(Format("[{0,4}|{1,-3}|{0,1:D3}]", 7, "剑"), "[   7|剑  |007]");
    EXPECT_EQ(Format("{0:HH:mm} on {0}", DateTime::FromParts(2024, 5, 1, 9, 30)), "09:30 on 2024-05-01 09:30:00");
}

TEST(Format, TakesWhateverATranslatorWrites) {
    const std::pair<const char*, const char*> cases[] = {
        {"{{0}} {{{0}}}", "{0} {{1}}"}, {"a{1}b", "ab"},    {"{", "{"},       {"} {0", "} {0"},
        {"{} {x} {-1}", "{} {x} {-1}"}, {"{ {0}", "{ {1}"}, {"{0,}", "{0,}"}, {"{0,2000000000}", "{0,2000000000}"},
    };
    // The argument itself looks like a place, which proves that inserted text is not scanned
    // again: {{{0}}} gives {{1}}.
    for (const auto& [pattern, expected] : cases) EXPECT_EQ(Format(pattern, "{1}"), expected);
    EXPECT_EQ(Format(nullptr), "");
}
