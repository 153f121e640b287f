#pragma once

#include "engine/scene/Template.h"
#include "game/ui/lists/UIListItemBase.h"

/// The grid of a list, in the space of its content, whose origin is the upper left corner.
struct ListLayout {
    Vector2 start; // the first slot's position; its y is negative
    Vector2 space; // the steps to the right and downwards
    int line = 1;  // slots to a row of a vertical list, or to a column of a horizontal one
};

/// A scroll list that keeps only as many slots as the view and a margin need, and binds those that have scrolled out
/// to the items that scroll in. It stands on the object of the scroll view; see `UIListVertical`, `UIListHorizontal`.
class UIListBase : public UIBase {
public:
    static constexpr int ShowAddValue = 6; // the margin

    Ref<Transform> ContentWindow;
    Template SlotObject; // with a `UIListItemBase` on its root

    /// The lines that fit without scrolling.
    int ScrollableMaxItemCount = 0;

    /// `Reset` and `Set` in one, for items of any type: `Refill({{490, -60}, {0, 107}}, mails)`.
    template <class Item>
    void Refill(const ListLayout& layout, const List<Item>& items) {
        Reset();
        Set(layout.start.x, layout.start.y, layout.space.x, layout.space.y, layout.line,
            List<Any>(items.begin(), items.end()));
    }

    /// Fills a list that is new or reset, and returns to where it was last scrolled.
    void Set(float slotStartX, float slotStartY, float slotSpaceX, float slotSpaceY, int line,
             const List<Any>& dataList);

    /// New items for a list that is set. It keeps its slots, its position, and whether it scrolls.
    void SetSlots(const List<Any>& datas);
    void Reset();

    /// By its place among the slots; beyond them, a new one.
    Ref<UIListItemBase> GetSlot(int index);
    Ref<UIListItemBase> CreateSlot();

    // Each goes to every slot.
    void ReadyShow();
    void Show();
    void Hide();
    void UpdateInfos();

    virtual void MoveToItem(int index);

protected:
    /// Sizes the content, and sets `_baseShowSlotCount`.
    virtual void UpdateSize();
    virtual void InitSlot();
    virtual void UpdatePos(const Ref<Transform>& updateTransform, int index);

    /// Binds the first items to slots, making those that are missing and destroying those that are over.
    void BindFirstItems();

    /// Gives the slots the items from a line on, unless that line was the last one handled.
    void Recycle(int lineIndex);

    /// The content's length along the axis for which these are the layout's values.
    float ContentLength(float addition, float start, float space) const;
    int CountLines() const;
    bool NeedsScrolling() const;

    float _slotStart_X = 0;
    float _slotStart_Y = 0;
    float _slotSpace_X = 0;
    float _slotSpace_Y = 0;

    // A subclass may ask for longer content, and for a wider margin.
    float _addContentSizeX = 0;
    float _addContentSizeY = 0;
    int _showAddValue = 0;

    int _currentSlotIndex = 0;
    int _baseShowSlotCount = 0;
    int _line = 1;
    List<Ref<UIListItemBase>> _slotList;
    List<Any> _slots = nullptr; // the items
    bool _set = false;
    Vector2 _lastContentPosition;

private:
    void DestroySlotsFrom(int count);

    Vector2 _viewSize; // that the slots were made for
};
