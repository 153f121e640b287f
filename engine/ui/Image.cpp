/*
 * Turns a sprite, or a plain rectangle, into triangles. `Paint` finds the area to draw in, has
 * `CellsOf` slice it into up to nine cells and `FilledZones` describe the filled part as convex
 * zones, and then has the `Mesh` cut each cell by each zone before the painter gets the result in
 * one call. Positions and texture coordinates are cut together, so a partly filled image shows its
 * part undistorted.
 */
#include "engine/ui/Image.h"

#include "engine/math/Numbers.h"

namespace {

/// Convex.
using Polygon = std::vector<Vertex>;

/// The side of a line on which something is kept.
struct HalfPlane {
    // Any point on the line; `inward` is perpendicular to the line and need not have length 1.
    Vector2 point;
    Vector2 inward;

    // Positive on the kept side. It is scaled by the length of `inward`, so only its sign and the
    // ratio of two depths mean anything.
    float DepthOf(Vector2 other) const { return (other.x - point.x) * inward.x + (other.y - point.y) * inward.y; }
};

/// What lies within all of its half planes.
using Zone = std::vector<HalfPlane>;

/// A line at which an image is sliced: where it is drawn, and how far into the sprite it lies, from 0 to 1.
struct Slice {
    float position;
    float share;
};

/// Along one axis. Borders that do not fit shrink together.
std::array<Slice, 4> SlicesOf(float start, float length, float spriteLength, float lowBorder, float highBorder) {
    // Borders of 30 and 50 on a length of 40 give 0.5, so they are drawn 15 and 25 long. The
    // shares stay as they are, so the whole border is still shown, only smaller.
    const float fit = lowBorder + highBorder > length ? length / (lowBorder + highBorder) : 1;
    return {{{start, 0},
             {start + lowBorder * fit, lowBorder / spriteLength},
             {start + length - highBorder * fit, 1 - highBorder / spriteLength},
             {start + length, 1}}};
}

/// The up to nine rectangles that a sprite is drawn in.
std::vector<Polygon> CellsOf(const Sprite* sprite, Rect area) {
    const Insets border = sprite ? sprite->GetBorder() : Insets();
    const Vector2 size = sprite ? sprite->GetSize() : area.Size();
    const auto columns = SlicesOf(area.x, area.width, size.x, border.left, border.right);
    const auto rows = SlicesOf(area.y, area.height, size.y, border.bottom, border.top);
    const auto at = [&](int x, int y) {
        return Vertex{{columns[x].position, rows[y].position},
                      sprite ? sprite->GetUv({columns[x].share, rows[y].share}) : Vector2()};
    };

    std::vector<Polygon> cells;
    // Slices without extent are left out: an image without borders yields one cell, not nine.
    // Corners run anticlockwise from the lower left.
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 3; ++x)
            if (columns[x].position < columns[x + 1].position && rows[y].position < rows[y + 1].position)
                cells.push_back({at(x, y), at(x + 1, y), at(x + 1, y + 1), at(x, y + 1)});
    return cells;
}

/// A sweep from the top, as its part in each half of the circle. `sense` is 1 for clockwise, else -1.
std::vector<Zone> SweptZones(Rect area, float amount, float sense) {
    // The angle stretches with the area, so that an eighth always ends in a corner.
    const Vector2 behindHand = Vector2{-sense, 0}.Rotated(-sense * 360 * amount) * Vector2{area.height, area.width};
    // Keeps what the hand has passed. Clockwise at 0.25 the direction has turned from left to up,
    // which leaves the upper right quarter of the first half.
    const HalfPlane swept = {area.Center(), behindHand};
    const HalfPlane firstHalf = {area.Center(), {sense, 0}};
    const HalfPlane secondHalf = {area.Center(), {-sense, 0}};
    // Beyond half, the swept part is no longer convex and cannot be one zone, so the first half is
    // taken whole and the hand cuts only the second.
    if (amount <= 0.5f) return {{firstHalf, swept}};
    return {{firstHalf}, {secondHalf, swept}};
}

std::vector<Zone> FilledZones(Rect area, ImageFill fill, float amount) {
    // A zone without half planes cuts nothing away, while no zones at all draw nothing.
    if (fill == ImageFill::None || amount == 1) return {Zone()};
    if (amount == 0) return {};
    // Only the coordinate along `inward` counts below. From the left, an area at x 10 that is 200
    // wide and filled to 0.25 is cut at x 60.
    const Vector2 filled = area.Size() * amount;
    switch (fill) {
    case ImageFill::FromLeft: return {Zone{{area.Min() + filled, {-1, 0}}}};
    case ImageFill::FromRight: return {Zone{{area.Max() - filled, {1, 0}}}};
    case ImageFill::FromBottom: return {Zone{{area.Min() + filled, {0, -1}}}};
    case ImageFill::FromTop: return {Zone{{area.Max() - filled, {0, 1}}}};
    default: return SweptZones(area, amount, fill == ImageFill::Clockwise ? 1 : -1);
    }
}

// Walks round the edges and keeps the order of the corners, so a convex polygon stays convex. The
// result is empty if all of it lies outside.
Polygon Cut(const Polygon& polygon, const HalfPlane& kept) {
    Polygon rest;
    for (size_t i = 0; i < polygon.size(); ++i) {
        const Vertex& from = polygon[i];
        const Vertex& to = polygon[(i + 1) % polygon.size()];
        const float fromDepth = kept.DepthOf(from.position);
        const float toDepth = kept.DepthOf(to.position);
        if (fromDepth >= 0) rest.push_back(from);
        if ((fromDepth >= 0) == (toDepth >= 0)) continue;
        // The depths lie on different sides of zero here, so the divisor is never 0. From 3 to -1
        // the line is crossed at 3 / 4 of the way.
        const float crossing = fromDepth / (fromDepth - toDepth);
        rest.push_back({Lerp(from.position, to.position, crossing), Lerp(from.uv, to.uv, crossing)});
    }
    return rest;
}

struct Mesh {
    void Add(Polygon polygon, const Zone& zone) {
        for (const HalfPlane& kept : zone) polygon = Cut(polygon, kept);
        // Taken before the vertices are added, as the indices count from there. The polygon
        // becomes a fan around its first corner: four corners give 0 1 2 and 0 2 3, and fewer than
        // three give none.
        const int first = vertices.size();
        for (int i = 2; i < std::ssize(polygon); ++i) indices.insert(indices.end(), {first, first + i - 1, first + i});
        vertices.insert(vertices.end(), polygon.begin(), polygon.end());
    }

    std::vector<Vertex> vertices;
    std::vector<int> indices;
};

} // namespace

void Image::TakeNativeSize() {
    if (Sprite) GetTransform()->SetSize(Sprite->GetSize());
}

float Image::MeasureWidth() const {
    return Sprite ? Sprite->GetSize().x : 0;
}

float Image::MeasureHeight(float width) const {
    if (!Sprite) return 0;
    const Vector2 size = Sprite->GetSize();
    // With the aspect kept, a sprite of 200 by 100 is 25 high at a width of 50; otherwise the
    // width does not matter.
    return KeepAspect ? width * size.y / size.x : size.y;
}

void Image::Paint(Painter& painter) {
    if ((!Sprite && !Solid) || !painter.CanSee(painter.GetRect())) return;
    const Rect area = GetDrawnArea(painter.GetRect());
    // The cells cover only what the sprite paints within the area, while the fill below is
    // measured over the whole area.
    const std::vector<Polygon> cells = CellsOf(Sprite.Get(), Sprite ? Sprite->GetPaintedIn(area) : area);
    Mesh mesh;
    for (const Zone& zone : FilledZones(area, Fill, Clamp01(FillAmount)))
        for (const Polygon& cell : cells) mesh.Add(cell, zone);
    painter.DrawTriangles(Sprite ? Sprite->GetTexture() : nullptr, mesh.vertices, mesh.indices);
}

Rect Image::GetDrawnArea(Rect rect) const {
    if (!Sprite || !KeepAspect) return rect;
    const Vector2 native = Sprite->GetSize();
    // The tighter axis decides: 200 by 100 in a square of 100 becomes 100 by 50. The spare height
    // of 50 is then split by the pivot, so 0.5 leaves 25 below.
    const Vector2 size = native * std::min(rect.width / native.x, rect.height / native.y);
    const Vector2 corner = rect.Min() + (rect.Size() - size) * GetTransform()->GetPivot();
    return {corner.x, corner.y, size.x, size.y};
}
