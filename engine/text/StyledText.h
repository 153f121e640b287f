#pragma once

#include <vector>

#include "engine/math/Color.h"

namespace Internal {

/// A stretch of a text that looks the same throughout.
struct TextSpan {
    int end = 0; // in bytes; it begins where the span before it ends
    std::optional<Color> color;
    float size = 0;
    bool bold = false;
    bool italic = false;
    String style; // the name of a `TextStyle`, or none
};

/// The characters that a label shows, as sound UTF-8, and their looks. There is always at least one span.
struct StyledText {
    static constexpr float SmallestSize = 1;
    static constexpr float LargestSize = 500;

    std::string text;
    std::vector<TextSpan> spans;

    static StyledText Plain(const String& text, float size);

    /// Reads the tags that `RichLabel` describes.
    static StyledText FromMarkup(const String& markup, float size);

    /// The index of the span that holds a byte.
    int SpanAt(int offset) const;

    /// The first bytes, with "…" in place of the rest.
    StyledText CutAt(int offset) const;
};

} // namespace Internal
