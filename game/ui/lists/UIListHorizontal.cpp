/*
 * Turns the sideways scroll position into the column from which the base class should bind slots.
 * Items fill a column of `_line` slots from the top before the next column begins. Each frame of a
 * set list recycles the slots and remembers the position, which a later `Set` restores.
 */
#include "game/ui/lists/UIListHorizontal.h"

#include "engine/math/Numbers.h"
#include "engine/ui/ScrollView.h"

void UIListHorizontal::MoveToItem(int index) {
    const Ref<ScrollView> view = GetComponent<ScrollView>();
    if (!view) return;
    const int last = _slots.Count() - 1;
    // The last item is tested first and gives the far end, even in a list of one; the test of
    // `last` keeps the division away from a zero or negative divisor.
    view->SetHorizontalPosition(index == last ? 1 : index <= 0 || last <= 0 ? 0 : float(index) / _line / last);
}

void UIListHorizontal::ScrollLock() {
    if (const Ref<ScrollView> view = GetComponent<ScrollView>()) view->Horizontal = NeedsScrolling();
}

void UIListHorizontal::OnFrame() {
    UpdateImpl();
    if (!_set) return;
    const Vector2 position = ContentWindow->GetLocalPosition().XY();

    // One column to the left of the view stays bound.
    Recycle(ToInt(std::abs((std::min(position.x, 0.0f) + _slotStart_X) / _slotSpace_X)) - 1);
    _lastContentPosition = position;
}

void UIListHorizontal::UpdateSize() {
    if (_slots) ContentWindow->SetWidth(ContentLength(_addContentSizeX, _slotStart_X, _slotSpace_X));
    // The margin is counted in slots, not columns: a width of 800 with steps of 200 and 2 to a
    // column needs 2 * 4 + 6 = 14, before `_showAddValue`.
    _baseShowSlotCount = _line * ToInt(GetTransform()->GetWidth() / _slotSpace_X) + _showAddValue + ShowAddValue;
}

void UIListHorizontal::InitSlot() {
    // Comes before `ScrollLock`, since `NeedsScrolling` counts the slots that this makes.
    BindFirstItems();
    ScrollLock();

    // A list that cannot scroll would never come back from where a longer one was left.
    if (!NeedsScrolling()) _lastContentPosition.x = 0;
}

void UIListHorizontal::UpdatePos(const Ref<Transform>& updateTransform, int index) {
    updateTransform->SetLocalPosition({_slotStart_X + _slotSpace_X * (index / _line),
                                       _slotStart_Y - _slotSpace_Y * (index % _line),
                                       updateTransform->GetLocalPosition().z});
}

void UIListHorizontal::UpdateImpl() {}
