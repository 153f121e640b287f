/*
 * Checks how markup becomes a plain text with a list of styled spans, and how that text is cleaned
 * and cut. Describe flattens the spans into one string, so a case can compare text, size, colour,
 * material and weight at once.
 */
#include "engine/text/StyledText.h"

#include <gmock/gmock.h>

using Internal::StyledText;

namespace {

/// Each span that holds something as "[text size marks]".
std::string Describe(const StyledText& styled) {
    std::string described;
    // A span stores only its end; it begins where the one before it ended, so start must move
    // along with the loop.
    int start = 0;
    for (const Internal::TextSpan& span : styled.spans) {
        // Tags that touch leave spans without text, which would otherwise show up as empty
        // brackets.
        if (span.end == start) continue;
        described += fmt::format("[{} {}", styled.text.substr(start, span.end - start), span.size);
        if (span.color)
            described += fmt::format(" {}{}{}{}", span.color->r, span.color->g, span.color->b, span.color->a);
        if (!span.style.IsNone()) described += " " + span.style.Str();
        described += fmt::format("{}{}]", span.bold ? " b" : "", span.italic ? " i" : "");
        start = span.end;
    }
    return described;
}

} // namespace

// A signed size counts from the base 20, not from the enclosing tag: +8 inside 40 gives 28. Sizes
// stay within 1 and 500. A closing tag ends its own kind even when another was opened later, so i
// outlives b.
TEST(Markup, TagsNestAndMayStayOpen) {
    const std::pair<const char*, const char*> cases[] = {
        {"a<color=#FF0000>b<color=#00ff0000>c</color>d</color>e", "[a 20][b 20 1001][c 20 0100][d 20 1001][e 20]"},
        {"<size=040>a<size=+8>b</size></size><size=-2>c", "[a 40][b 28][c 18]"},
        {"<size=99999>a<size=-99>b", "[a 500][b 1]"},
        {"<material=Black rim>剑</material><b>a<i>b</b>c", "[剑 20 Black rim][a 20 b][b 20 b i][c 20 i]"},
        {"<color=#0000FF><size=30>a</color>b</size>c", "[a 30 0011][b 30][c 20]"},
        {"</color>a", "[a 20]"},
        {"1<<b>2", "[1< 20][2 20 b]"},
    };
    for (const auto& [markup, expected] : cases) EXPECT_EQ(Describe(StyledText::FromMarkup(markup, 20)), expected);
}

TEST(Markup, WhatIsNoTagIsShown) {
    for (const char* text : {"<p>news</p>", "1 < 2 > 0", "<", "<>", "<b", "<color=#12>", "<size=big>", "<material=>"})
        EXPECT_EQ(Describe(StyledText::FromMarkup(text, 20)), fmt::format("[{} 20]", text));
}

TEST(StyledText, ControlCharactersEndALineOrLeaveASpace) {
    // A carriage return with its line feed counts as one line end, and a tab is kept.
    EXPECT_EQ(StyledText::Plain("a\u0085b\u2028c\u2029d\r\n\te", 20).text, "a\nb\nc\nd\r\n\te");
    EXPECT_EQ(StyledText::Plain("a\u0001b\u007Fc\u009F\u00A0", 20).text, "a b c \u00A0");
}

TEST(StyledText, TheEllipsisLooksLikeTheLastCharacterThatStays) {
    const StyledText text = StyledText::FromMarkup("a<b>b </b>cd", 20);
    // The first three characters end in a space, which is dropped before the ellipsis takes the
    // bold style of b.
    EXPECT_EQ(Describe(text.CutAt(3)), "[a 20][b… 20 b]");
    EXPECT_EQ(Describe(text.CutAt(0)), "[… 20]");
}
