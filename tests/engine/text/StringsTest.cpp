/*
 * Pins down the string helpers at their edges: empty pieces, null input, scripts beyond ASCII,
 * ranges outside the text and numbers that fail to parse. Positions and lengths count UTF-16
 * units, although literals are given as UTF-8.
 */
#include "engine/text/Strings.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(Strings, SplittingKeepsEmptyPieces) {
    EXPECT_THAT(Strings::Split("#a##b#", "#"), ElementsAre("", "a", "", "b", ""));
    // The separator is matched from the left, so the third bar stays with the second piece.
    EXPECT_THAT(Strings::Split("a|||b", "||"), ElementsAre("a", "|b"));
    EXPECT_THAT(Strings::Split(nullptr, "#"), ElementsAre(""));
    EXPECT_THAT(Strings::Split("ab", ""), ElementsAre("ab"));
    EXPECT_EQ(Strings::Replace("a@a@", "a", "aa"), "aa@aa@");
}

TEST(Strings, TrimmingAndCaseKnowEveryScript) {
    EXPECT_EQ(Strings::Trim("\u3000\u00A0 용 사\t\r\n"), "용 사");
    EXPECT_EQ(Strings::Trim("  "), "");
    EXPECT_EQ(Strings::ToLower("TITLE ÄЖΩＡ剑𐐀"), "title äжωａ剑𐐨");
    EXPECT_EQ(Strings::ToUpper("#ff00aaé"), "#FF00AAÉ");
}

TEST(Strings, CutsCountUnitsAndNeverHalveAPair) {
    // The units are a at 0, the emoji at 1 and 2, and the sword at 3. A cut of 0 to 2 would split
    // the emoji and drops it, and a start at 2 moves on to 3.
    const String text = "a😀剑";
    const std::tuple<int, int, const char*> cases[] = {
        {0, 1, "a"},   {0, 2, "a"}, {0, 3, "a😀"}, {2, 2, "剑"}, {2, 0, ""},
        {3, 99, "剑"}, {9, 1, ""},  {-1, 2, "a"},  {1, -1, ""},
    };
    for (const auto& [start, length, expected] : cases) EXPECT_EQ(Strings::Substring(text, start, length), expected);
    EXPECT_EQ(Strings::Substring(text, 1), "😀剑");
    EXPECT_EQ(Strings::IndexOf(text, "剑"), 3);
    EXPECT_EQ(Strings::IndexOf(text, "a", 1), -1);
    // The stray byte is not valid UTF-8 and reads as U+FFFD.
    EXPECT_THAT(Strings::GetCodePoints(text + "\xFF"), ElementsAre('a', 0x1F600, 0x5251, 0xFFFD));
}

TEST(Strings, ANumberIsTheWholeTextOrNone) {
    EXPECT_EQ(Strings::ParseInt(" +040\r"), 40);
    EXPECT_EQ(Strings::ParseInt64("-2147483649"), -2147483649LL);
    EXPECT_EQ(Strings::ParseFloat("-.5e1"), -5.0f);
    // The last text is one above the largest 32-bit integer and is refused, not wrapped.
    for (const char* text : {"", "+", "+-1", "1 2", "12a", "1.0", "1,000", "2147483648"})
        EXPECT_FALSE(Strings::ParseInt(text)) << text;
    for (const char* text : {"", "1,5", "1.5f", "nan", "inf", "1e99"}) EXPECT_FALSE(Strings::ParseFloat(text)) << text;
}
