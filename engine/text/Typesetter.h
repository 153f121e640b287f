#pragma once

#include "engine/math/Geometry.h"
#include "engine/text/Font.h"
#include "engine/text/StyledText.h"

struct _cairo_font_face;
struct _PangoContext;

namespace Internal {

/// One shape out of a font file.
struct Glyph {
    _cairo_font_face* face = nullptr; // stays for the whole run; null where there is nothing to draw
    uint32_t index = 0;
    float size = 0;
    float slant = 0;

    auto operator<=>(const Glyph&) const = default;
};

struct PlacedGlyph {
    Glyph glyph;
    Vector2 position; // on the baseline, from the point at the top of the block that its lines are aligned on
    float advance = 0;
    int offset = 0; // the first byte that it stands for
    int span = 0;
};

/// A text that has been set in lines, in interface units. It looks the same at every scale of the screen.
struct TextBlock {
    std::vector<PlacedGlyph> glyphs;
    Vector2 size;
    int lineCount = 0;
    bool isCut = false;
    std::vector<std::string> missingCharacters; // those that no font has
};

/// Sets texts in lines. It needs no display.
struct Typesetter {
    /// The height of a line, as a multiple of its largest size. It is the same for all fonts, so that a character
    /// from a fallback font moves no line.
    static constexpr float LineHeight = 1.25f;

    FontFace face;
    float scale = 1; // of all sizes
    float lineSpacing = 1;
    float alignment = 0; // 0 for left to 1 for right
    std::optional<float> wrapWidth;
    bool breaksLongWords = true;

    TextBlock Set(const StyledText& text) const;

    /// With the largest whole size from `leastSize` to `size` at which the text fits without a broken word, and cut
    /// as by `SetCut` if there is none. `size` is the size that `scale` 1 stands for.
    TextBlock SetShrunk(const StyledText& text, Vector2 room, float size, float leastSize) const;

    /// As much of the text as fits, and "…" for the rest. One line always fits in height.
    TextBlock SetCut(const StyledText& text, Vector2 room) const;

    static bool HasFamily(const String& family);

    /// For others who set texts, so that they use the same fonts.
    static _PangoContext* GetContext();
};

} // namespace Internal
