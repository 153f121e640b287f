#pragma once

#include "engine/draw/Texture.h"
#include "engine/text/Typesetter.h"

namespace Internal {

/// A glyph in white, on a texture that it shares with others.
struct GlyphPicture {
    Ref<Texture> page; // none for a glyph without ink
    Rect part;         // in texture coordinates
    Rect area;         // in pixels from the glyph's origin, y up
};

/// The glyphs that have been drawn so far. All labels share them, so a new text seldom needs new pixels.
class GlyphAtlas {
public:
    /// A glyph is drawn at so many places between two pixels, which keeps the spacing of small texts even.
    static constexpr int Phases = 3;

    /// `glyph.size` and `outline`, by which the shape grows on all sides, are in pixels.
    static GlyphPicture Get(const Glyph& glyph, float outline, int phase);

    /// How many glyphs have been rasterised since the start of the program.
    static int CountRasterised();

    /// Pictures that have been handed out stay valid.
    static void Clear();
};

} // namespace Internal
