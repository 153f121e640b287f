/*
 * Measures and places the children of rows, columns and grids. Measuring and arranging share the
 * same helpers, so a group that is fitted to its measured size finds just the room that its
 * children need. Each call collects the children afresh and keeps nothing for the next. Padding is
 * taken off before sizes are handed out and added again to what is measured. Lines settle widths
 * before heights, since a child's height may depend on its width.
 */
#include "engine/ui/LayoutGroup.h"

#include <numeric>

#include "engine/math/Numbers.h"
#include "engine/ui/LayoutNode.h"

LayoutGroup::Nodes LayoutGroup::CollectChildren() const {
    const auto children = GetGameObject()->ViewChildren();
    Nodes nodes;
    nodes.reserve(children.size());
    // A node has to exist before it can be asked, so each is built in place and taken off again if
    // the child is left out.
    for (const Ref<GameObject>& child : children)
        if (!nodes.emplace_back(*child).TakesPart()) nodes.pop_back();
    return nodes;
}

Vector2 LayoutGroup::GetPaddingSize() const {
    return {Padding.left + Padding.right, Padding.top + Padding.bottom};
}

Vector2 LayoutGroup::Align(Vector2 block, Vector2 room) const {
    // `Alignment.y` counts upwards while the result counts downwards, hence the 1 - y. A block 60
    // wide in a room of 100, with `Alignment.x` 0.5 and 10 of left padding, begins at 10 + 40 *
    // 0.5 = 30. A block larger than the room gives a negative rest and sticks out on the sides
    // opposite to where it is aligned.
    return Vector2{Padding.left, Padding.top} + (room - block) * Vector2{Alignment.x, 1 - Alignment.y};
}

float LineLayout::MeasureWidth() const {
    return Extent(Axis::Horizontal, WantedWidths(CollectChildren())) + GetPaddingSize().x;
}

float LineLayout::MeasureHeight(float width) const {
    const Nodes children = CollectChildren();
    // The widths go through the same steps as in `Arrange`, so that the heights are measured for
    // the widths the children will really get.
    const Sizes widths = HandOut(Axis::Horizontal, width - GetPaddingSize().x, children, WantedWidths(children));
    return Extent(Axis::Vertical, WantedHeights(children, widths)) + GetPaddingSize().y;
}

void LineLayout::Arrange() {
    const Nodes children = CollectChildren();
    const Vector2 room = GetTransform()->GetSize() - GetPaddingSize();
    const Sizes widths = HandOut(Axis::Horizontal, room.x, children, WantedWidths(children));
    const Sizes heights = HandOut(Axis::Vertical, room.y, children, WantedHeights(children, widths));

    const Vector2 block = {Extent(Axis::Horizontal, widths), Extent(Axis::Vertical, heights)};
    // Along the line the children are aligned as one block, and `next` runs through it from there.
    float next = Along(_direction, Align(block, room));
    for (size_t i = 0; i < children.size(); ++i) {
        const Vector2 size = {widths[i], heights[i]};
        // Across the line each child is aligned by itself, so a smaller one can be centred beside
        // a larger one.
        children[i].Place(WithPart(Align(size, room), _direction, next), size);
        next += Along(_direction, size) + Spacing;
    }
}

LineLayout::Sizes LineLayout::WantedWidths(const Nodes& children) const {
    Sizes widths(children.size());
    for (size_t i = 0; i < children.size(); ++i) widths[i] = children[i].WantedSize(Axis::Horizontal, ChildWidth);
    return widths;
}

LineLayout::Sizes LineLayout::WantedHeights(const Nodes& children, const Sizes& widths) const {
    Sizes heights(children.size());
    for (size_t i = 0; i < children.size(); ++i)
        heights[i] = children[i].WantedSize(Axis::Vertical, ChildHeight, widths[i]);
    return heights;
}

// Turns wanted sizes into final ones under `Fill`; other rules pass them through. In a row with
// 300 of room and a spacing of 10, children that want 50 and 100 take 160, so each gets 70 more:
// 120 and 170. With only 100 of room the share is -30, which leaves 20 and 70.
LineLayout::Sizes LineLayout::HandOut(Axis axis, float room, const Nodes& children, Sizes sizes) const {
    if ((axis == Axis::Horizontal ? ChildWidth : ChildHeight) != ChildSize::Fill) return sizes;

    const auto yields = [&](const Internal::LayoutNode& child) { return !child.StatesSize(axis); };
    // Children with a stated size count in the extent but get no share. If all state theirs, this
    // divides by zero, but the loop below then uses the result for none.
    const float share = (room - Extent(axis, sizes)) / static_cast<float>(std::ranges::count_if(children, yields));
    for (size_t i = 0; i < children.size(); ++i)
        if (yields(children[i])) sizes[i] = std::max(0.0f, axis == _direction ? sizes[i] + share : room);
    return sizes;
}

// The empty case comes first because `max` needs an element and `size() - 1` would wrap around.
// Along the line n children have n - 1 gaps: 50 and 100 with a spacing of 10 make 160.
float LineLayout::Extent(Axis axis, const Sizes& sizes) const {
    if (sizes.empty()) return 0;
    if (axis != _direction) return std::ranges::max(sizes);
    return std::accumulate(sizes.begin(), sizes.end(), Spacing * static_cast<float>(sizes.size() - 1));
}

float GridLayout::MeasureWidth() const {
    return BlockSize(CountCells(), std::numeric_limits<float>::infinity()).x + GetPaddingSize().x;
}

float GridLayout::MeasureHeight(float width) const {
    return BlockSize(CountCells(), width - GetPaddingSize().x).y + GetPaddingSize().y;
}

void GridLayout::Arrange() {
    const Nodes children = CollectChildren();
    const int count = static_cast<int>(children.size());
    const Vector2 room = GetTransform()->GetSize() - GetPaddingSize();
    const Vector2 corner = Align(BlockSize(count, room.x), room);
    const int perLine = CellsPerLine(room.x);
    for (int i = 0; i < count; ++i) {
        const float line = static_cast<float>(i / perLine);
        const float place = static_cast<float>(i % perLine);
        const Vector2 cell = FillsColumns() ? Vector2{line, place} : Vector2{place, line};
        children[i].Place(corner + cell * (CellSize + Spacing), CellSize);
    }
}

int GridLayout::CellsPerLine(float roomWidth) const {
    constexpr float Rounding = 0.01f; // room that was made for exactly so many cells holds them
    if (FillsColumns()) return Rows;
    if (Columns > 0) return Columns;
    // One gap is added to the room because the last cell has none after it: 320 of room with cells
    // of 100 and gaps of 10 gives 330 / 110 = 3. At least 1 is kept, even in a room narrower than
    // a cell, as callers divide by the result.
    return std::max(1, FloorToInt((roomWidth + Spacing.x + Rounding) / (CellSize.x + Spacing.x)));
}

Vector2 GridLayout::BlockSize(int cellCount, float roomWidth) const {
    if (cellCount == 0) return {};
    const int perLine = CellsPerLine(roomWidth);
    const float lines = static_cast<float>((cellCount - 1) / perLine + 1);
    const float places = static_cast<float>(std::min(cellCount, perLine));
    // Seven cells with three to a row give 6 / 3 + 1 = 3 rows. Each cell brings a gap along, and
    // the one too many is taken off at the end, which is why a grid without cells returns early.
    return (FillsColumns() ? Vector2{lines, places} : Vector2{places, lines}) * (CellSize + Spacing) - Spacing;
}

int GridLayout::CountCells() const {
    return static_cast<int>(CollectChildren().size());
}
