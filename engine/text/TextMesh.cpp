#include "engine/text/TextMesh.h"

#include "engine/math/Numbers.h"

namespace Internal {

namespace {

/// Beyond this many pixels a glyph is magnified rather than rasterised larger.
constexpr float LargestGlyph = 256;

/// A long text comes in several patches, so that those which are scrolled out of sight are dropped.
constexpr int GlyphsPerPatch = 128;

constexpr auto QuadIndices = [] {
    constexpr int OneQuad[] = {0, 1, 2, 0, 2, 3};
    std::array<int, 6 * GlyphsPerPatch> indices{};
    for (int i = 0; i < std::ssize(indices); ++i) indices[i] = i / 6 * 4 + OneQuad[i % 6];
    return indices;
}();

} // namespace

TextMesh::TextMesh(const TextBlock& block, std::span<const SpanLook> looks, float pixelsPerUnit)
    : _pixelsPerUnit(pixelsPerUnit) {
    // Layer by layer, so that no outline covers the character before it.
    for (const PlacedGlyph& placed : block.glyphs)
        if (const TextEffects& effects = looks[placed.span].effects; effects.ShadowOffset != Vector2())
            Add(placed, effects.ShadowOffset, effects.OutlineWidth, effects.ShadowColor);
    for (const PlacedGlyph& placed : block.glyphs)
        if (const TextEffects& effects = looks[placed.span].effects; effects.OutlineWidth > 0)
            Add(placed, {}, effects.OutlineWidth, effects.OutlineColor);
    for (const PlacedGlyph& placed : block.glyphs) Add(placed, {}, 0, looks[placed.span].color);
}

void TextMesh::Paint(Painter& painter, Vector2 origin, Color color) const {
    origin = painter.SnapToPixel(origin);
    std::vector<Vertex> moved;
    for (const Patch& patch : _patches) {
        moved = patch.vertices;
        for (Vertex& vertex : moved) vertex.position += origin;
        painter.SetTint(patch.hasOwnColors ? Color::White.WithAlpha(color.a) : color);
        painter.DrawTriangles(patch.page, moved, std::span(QuadIndices).first(moved.size() / 4 * 6));
    }
}

void TextMesh::Add(const PlacedGlyph& placed, Vector2 offset, float outline, std::optional<Color> color) {
    Glyph glyph = placed.glyph;
    if (!glyph.face) return;
    const float scale = std::min(_pixelsPerUnit, LargestGlyph / glyph.size);
    glyph.size *= scale;

    // Baselines lie on whole pixels; across, the atlas has a picture for each phase.
    const float phases = std::round(placed.position.x * scale * GlyphAtlas::Phases);
    const float column = std::floor(phases / GlyphAtlas::Phases);
    const Vector2 pen = {column + std::round(offset.x * scale),
                         std::round(placed.position.y * scale) + std::round(offset.y * scale)};
    const int phase = std::clamp(ToInt(phases - column * GlyphAtlas::Phases), 0, GlyphAtlas::Phases - 1);
    const auto [page, part, area] = GlyphAtlas::Get(glyph, Clamp01(outline * scale / glyph.size) * glyph.size, phase);
    if (!page) return;

    std::vector<Vertex>& vertices = PatchFor(page, color.has_value()).vertices;
    for (const Vector2 corner : {Vector2{0, 0}, {1, 0}, {1, 1}, {0, 1}})
        vertices.push_back({.position = (pen + area.Min() + area.Size() * corner) / scale,
                            .uv = part.Min() + part.Size() * Vector2{corner.x, 1 - corner.y},
                            .color = color.value_or(Color::White)});
}

TextMesh::Patch& TextMesh::PatchFor(const Ref<Texture>& page, bool hasOwnColors) {
    const auto fits = [&](const Patch& patch) {
        return patch.page == page && patch.hasOwnColors == hasOwnColors && patch.vertices.size() < 4 * GlyphsPerPatch;
    };
    if (_patches.empty() || !fits(_patches.back())) _patches.push_back({page, hasOwnColors});
    return _patches.back();
}

} // namespace Internal
