#pragma once

#include "engine/draw/Painter.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextStyle.h"

namespace Internal {

/// The triangles of a block of text, sharp at one scale of the screen.
class TextMesh {
public:
    struct SpanLook {
        std::optional<Color> color;
        TextEffects effects;
    };

    /// `looks` has an entry for each span of the text.
    TextMesh(const TextBlock& block, std::span<const SpanLook> looks, float pixelsPerUnit);

    float GetPixelsPerUnit() const { return _pixelsPerUnit; }

    /// `color` is that of the characters which have none of their own; its alpha fades everything.
    void Paint(Painter& painter, Vector2 origin, Color color) const;

private:
    /// Glyphs in a row that are drawn in one go.
    struct Patch {
        Ref<Texture> page;
        bool hasOwnColors = false;
        std::vector<Vertex> vertices;
    };

    void Add(const PlacedGlyph& placed, Vector2 offset, float outline, std::optional<Color> color);
    Patch& PatchFor(const Ref<Texture>& page, bool hasOwnColors);

    float _pixelsPerUnit;
    std::vector<Patch> _patches;
};

} // namespace Internal
