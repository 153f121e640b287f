/*
 * Turns what a graphic draws in its own space into triangles on the screen and appends them to a
 * list of batches that outlives the painter. Rectangles, pictures and sprites all end in
 * DrawTriangles, which checks the indices, drops what lies outside the clip, converts the corners
 * and lets BatchFor choose the batch. Placement and clip count y upwards from the bottom of the
 * screen while batches count it downwards, so ToCorner and BatchFor both flip it. The order of the
 * batches is the order of painting.
 */
#include "engine/draw/Painter.h"

#include "engine/draw/Display.h"
#include "engine/math/Numbers.h"

using Internal::Batch;

namespace {

/// The upright rectangle around some points; empty if one of them is nowhere.
Rect BoundsOf(const auto& items, auto pointOf) {
    Vector2 low = {INFINITY, INFINITY};
    Vector2 high = -low;
    for (const auto& item : items) {
        const Vector2 point = pointOf(item);
        // std::min and std::max can pass over a NaN, so such a point would go unnoticed without
        // this test.
        if (!std::isfinite(point.x) || !std::isfinite(point.y)) return {};
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    return Rect::Between(low, high);
}

Rect OnScreen(Rect area, const Matrix& localToScreen) {
    if (area.IsEmpty()) return {};
    const Vector2 corners[] = {area.Min(), {area.Max().x, area.y}, area.Max(), {area.x, area.Max().y}};
    return BoundsOf(corners, [&](Vector2 corner) { return localToScreen.Apply(WithZ(corner)).XY(); });
}

/// Smoothing reads two texels each way, so what shrinks by more than that would flicker and is drawn from a halved
/// texture. The edge that shrinks least decides: a squeezed picture stays sharp along its other axis.
int CountHalvings(Vector2 textureSize, std::span<const Batch::Corner> corners, std::span<const int> indices) {
    // A texture of 256 by 256 drawn at 32 by 32 has 8 texels to a pixel and is halved twice, down
    // to 2. The margin above 2 keeps a rounding error from halving a picture drawn at just half
    // its size.
    constexpr float MostTexelsPerPixel = 2.05f;
    float least = std::max(textureSize.x, textureSize.y);
    for (size_t i = 0; i < indices.size() && least > MostTexelsPerPixel; ++i) {
        const Batch::Corner& from = corners[indices[i]];
        // The next corner of the same triangle; from its last one, i = 5, this goes back to 5 - 2
        // + 0 = 3.
        const Batch::Corner& to = corners[indices[i - i % 3 + (i + 1) % 3]];
        const float texels = ((to.uv - from.uv) * textureSize).Length();
        const float pixels = (to.position - from.position).Length();
        // Multiplied out, so that an edge without length on the screen is passed over instead of
        // dividing by zero.
        if (texels < least * pixels) least = texels / pixels;
    }
    int halvings = 0;
    for (; least > MostTexelsPerPixel; least /= 2) ++halvings;
    return halvings;
}

} // namespace

Rect Internal::Placement::ClipTo(Rect localRect) const {
    const Rect area = clip.Intersect(OnScreen(localRect, localToScreen));
    // The edges are rounded and not the size, so areas that share an edge still do afterwards:
    // 10.4 to 20.6 becomes 10 to 21.
    return Rect::Between({std::round(area.x), std::round(area.y)},
                         {std::round(area.Max().x), std::round(area.Max().y)});
}

Painter::Painter(std::vector<Batch>& batches, const Internal::Placement& placement)
    : _batches(batches), _placement(placement), _screenHeight(Display::GetSize().y) {}

float Painter::GetPixelsPerUnit() const {
    return std::max(_placement.localToScreen.xAxis.XY().Length(), _placement.localToScreen.yAxis.XY().Length());
}

Vector2 Painter::SnapToPixel(Vector2 point) const {
    const Vector3 pixel = _placement.localToScreen.Apply(WithZ(point));
    return _placement.localToScreen.Unapply({std::round(pixel.x), std::round(pixel.y), 0}).XY();
}

bool Painter::CanSee(Rect area) const {
    return !_placement.clip.Intersect(OnScreen(area, _placement.localToScreen)).IsEmpty();
}

void Painter::DrawTriangles(const Ref<Texture>& texture, std::span<const Vertex> vertices,
                            std::span<const int> indices) {
    // Of eight indices the last two are dropped, before the check, so they cannot throw. The check
    // in turn precedes every change: after a throw the batches are as they were.
    indices = indices.first(indices.size() - indices.size() % 3);
    for (const int index : indices)
        if (index < 0 || index >= std::ssize(vertices)) Internal::ThrowIndexOutOfRange(index, vertices.size());
    if (indices.empty() || (texture && texture->GetWidth() * texture->GetHeight() == 0)) return;

    const auto onScreen = [&](const Vertex& vertex) {
        return _placement.localToScreen.Apply(WithZ(vertex.position)).XY();
    };
    // Goes by all vertices, even those without an index, so a single one that is not finite drops
    // the whole call.
    if (_placement.clip.Intersect(BoundsOf(vertices, onScreen)).IsEmpty()) return;

    std::vector<Batch::Corner> corners;
    corners.reserve(vertices.size());
    for (const Vertex& vertex : vertices) corners.push_back(ToCorner(vertex));

    Batch& batch = BatchFor(texture, texture ? CountHalvings(texture->GetSize(), corners, indices) : 0);
    // Must run before the corners are added, since their count is the offset: with 4 corners in
    // the batch, 0, 2, 3 becomes 4, 6, 7.
    for (const int index : indices) batch.indices.push_back(batch.corners.size() + index);
    batch.corners.insert(batch.corners.end(), corners.begin(), corners.end());
}

void Painter::DrawTexture(const Ref<Texture>& texture, Rect area, Rect part, Color color) {
    if (area.IsEmpty()) return;
    // On the screen y grows upwards but in the texture downwards, so the lower corners take the
    // greater y of the part.
    const Vertex vertices[] = {{area.Min(), {part.x, part.Max().y}, color},
                               {{area.Max().x, area.y}, part.Max(), color},
                               {area.Max(), {part.Max().x, part.y}, color},
                               {{area.x, area.Max().y}, part.Min(), color}};
    DrawTriangles(texture, vertices, std::array{0, 1, 2, 0, 2, 3});
}

void Painter::DrawSprite(const Sprite& sprite, Rect area, Color color) {
    const Rect uv = Rect::Between(sprite.GetUv({0, 0}), sprite.GetUv({1, 1}));
    DrawTexture(sprite.GetTexture(), sprite.GetPaintedIn(area), uv, color);
}

void Painter::FillRect(Rect area, Color color) {
    DrawTexture(nullptr, area, {}, color);
}

Batch::Corner Painter::ToCorner(const Vertex& vertex) const {
    const Vector3 point = _placement.localToScreen.Apply(WithZ(vertex.position));
    const uint32_t pixel = ToPixel(vertex.color * _tint * _placement.tint);
    // As the colour is already multiplied by its alpha, an alpha of 0 adds to what lies behind
    // without covering it. That lets additive and normal triangles share a batch.
    const uint8_t covers = _blend == Blend::Additive ? 0 : pixel >> 24;
    return {{point.x, _screenHeight - point.y},
            {Clamp01(vertex.uv.x), Clamp01(vertex.uv.y)},
            {uint8_t(pixel >> 16), uint8_t(pixel >> 8), uint8_t(pixel), covers}};
}

Batch& Painter::BatchFor(const Ref<Texture>& texture, int halvings) {
    Rect clip = _placement.clip;
    // On a screen 600 high, a clip from y = 100 to 150 begins 600 - 150 = 450 below the top.
    clip.y = _screenHeight - clip.Max().y;
    const bool multiplies = _blend == Blend::Multiply;
    const auto fits = [&](const Batch& batch) {
        return batch.texture == texture && batch.halvings == halvings && batch.multiplies == multiplies &&
               batch.clip == clip;
    };
    // Only the last batch may grow, as joining an earlier one would paint beneath what came
    // between. The reference returned holds until another batch is added.
    if (_batches.empty() || !fits(_batches.back())) _batches.push_back({texture, halvings, multiplies, clip});
    return _batches.back();
}
