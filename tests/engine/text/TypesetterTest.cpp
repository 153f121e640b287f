#include "engine/text/Typesetter.h"

#include <gtest/gtest.h>

#include "engine/text/StyledText.h"

using Internal::StyledText;
using Internal::Typesetter;

TEST(Typesetter, BreaksWhateverAPlayerMakesUp) {
    const std::tuple<const char*, float, int> cases[] = {
        {"\uFDFD\uFDFD\uFDFD\u0085\u00A0\u3164", 200, 4},       // a line end in what passes for a Korean word
        {"\uFDFD\uFDFD\uFDFD\u200B\uFDFD\uFDFD\u3164", 200, 1}, // an invisible place to end a line in one
        {" \u20E3\uE000", 1, 2},                                // a mark on a space
        {"an\nelephant averyveryverylongword", 200, 4},
        {"an \u0301accent, andaveryveryverylongword", 200, 3},
    };
    for (const auto& [text, width, lines] : cases)
        EXPECT_EQ(Typesetter{.wrapWidth = width}.Set(StyledText::Plain(text, 24)).lineCount, lines) << text;
}
