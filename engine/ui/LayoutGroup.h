#pragma once

#include "engine/scene/GameObject.h"
#include "engine/ui/Axis.h"
#include "engine/ui/IMeasurable.h"

namespace Internal {
class LayoutNode;
}

/// Places the children of its object in their order, from the left and from the top. Children that are switched off,
/// told to go or `LayoutItem::Ignored` are left out; scales and rotations don't count.
class LayoutGroup : public Component, public IMeasurable {
public:
    Insets Padding;

    /// Where the children gather when there is room to spare, counted like a pivot: (0, 1) is the upper left corner.
    Vector2 Alignment = {0, 1};

    /// This group alone, with the size that it has. Others call `Layout::UpdateNow`.
    virtual void Arrange() = 0;

protected:
    using Nodes = std::vector<Internal::LayoutNode>;

    Nodes CollectChildren() const;
    Vector2 GetPaddingSize() const;

    /// The upper left corner of a block of this size once it is aligned in `room`, right and down from the group's.
    Vector2 Align(Vector2 block, Vector2 room) const;
};

/// How large a row or a column makes its children along one axis.
enum class ChildSize {
    Own,      // as they are, or as their size fitters make them
    Measured, // as their content wants
    Fill,     // across the line all the room; along it what they want, and equal shares of what is over or lacking
};

/// What rows and columns have in common.
class LineLayout : public LayoutGroup {
public:
    float Spacing = 0;
    ChildSize ChildWidth = ChildSize::Own;
    ChildSize ChildHeight = ChildSize::Own;

    float MeasureWidth() const override;
    float MeasureHeight(float width) const override;
    void Arrange() override;

protected:
    explicit LineLayout(Axis direction) : _direction(direction) {}

private:
    using Sizes = std::vector<float>;

    Sizes WantedWidths(const Nodes& children) const;
    Sizes WantedHeights(const Nodes& children, const Sizes& widths) const;
    Sizes HandOut(Axis axis, float room, const Nodes& children, Sizes sizes) const;
    float Extent(Axis axis, const Sizes& sizes) const;

    Axis _direction;
};

class HorizontalLayout final : public LineLayout {
public:
    HorizontalLayout() : LineLayout(Axis::Horizontal) {}
};

class VerticalLayout final : public LineLayout {
public:
    VerticalLayout() : LineLayout(Axis::Vertical) {}
};

/// Cells of one size, filled row by row. With neither count given, a row holds as many as fit.
class GridLayout final : public LayoutGroup {
public:
    Vector2 CellSize = {100, 100};
    Vector2 Spacing;
    int Columns = 0;

    /// Counts only without `Columns`; the cells are then filled column by column.
    int Rows = 0;

    float MeasureWidth() const override;
    float MeasureHeight(float width) const override;
    void Arrange() override;

private:
    bool FillsColumns() const { return Columns <= 0 && Rows > 0; }
    int CellsPerLine(float roomWidth) const;
    Vector2 BlockSize(int cellCount, float roomWidth) const;
    int CountCells() const;
};
