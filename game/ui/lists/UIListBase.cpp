/*
 * Binds a long list of items to a small pool of slots. `Set` stores the layout and the items and
 * leaves the first binding to the subclass through `InitSlot`; after that the subclass calls
 * `Recycle` with the line now in view, and slots that have left the range are handed to the items
 * entering it. `_slotList` is the pool, `_slots` the items, and a slot's `Index` links the two.
 */
#include "game/ui/lists/UIListBase.h"

#include "engine/math/Numbers.h"
#include "engine/ui/ScrollView.h"

void UIListBase::Set(float slotStartX, float slotStartY, float slotSpaceX, float slotSpaceY, int line,
                     const List<Any>& dataList) {
    _slotStart_X = slotStartX;
    _slotStart_Y = slotStartY;
    _slotSpace_X = slotSpaceX;
    _slotSpace_Y = slotSpaceY;
    // The line count is used as a divisor, so it is kept at 1 or more.
    _line = std::max(line, 1);
    _slots = dataList;
    InitSlot();
    _set = true;
    ContentWindow->SetLocalPosition(WithZ(_lastContentPosition));
}

void UIListBase::SetSlots(const List<Any>& datas) {
    _slots = datas;
    BindFirstItems();
    _set = true;
    _currentSlotIndex = 0;
}

void UIListBase::Reset() {
    _currentSlotIndex = 0;
    _baseShowSlotCount = 0;
    _set = false;
    DestroySlotsFrom(0);
    _slots = nullptr;
    if (const Ref<ScrollView> view = GetComponent<ScrollView>()) view->StopMovement();
    ContentWindow->SetLocalPosition({});
}

Ref<UIListItemBase> UIListBase::GetSlot(int index) {
    if (_slotList.HasIndex(index)) return _slotList[index];
    const Ref<UIListItemBase> slot = CreateSlot();
    if (slot) _slotList.Add(slot);
    return slot;
}

Ref<UIListItemBase> UIListBase::CreateSlot() {
    return Instantiate<UIListItemBase>(SlotObject, ContentWindow->GetGameObject());
}

void UIListBase::ReadyShow() {
    for (const Ref<UIListItemBase>& slot : _slotList) slot->ReadyShow();
}

void UIListBase::Show() {
    for (const Ref<UIListItemBase>& slot : _slotList) slot->Show();
}

void UIListBase::Hide() {
    for (const Ref<UIListItemBase>& slot : _slotList) slot->Hide();
}

void UIListBase::UpdateInfos() {
    for (const Ref<UIListItemBase>& slot : _slotList) slot->UpdateInfo();
}

void UIListBase::MoveToItem(int index) {
    const Ref<ScrollView> view = GetComponent<ScrollView>();
    const int columns = _slotList.Count() / _line;
    if (view && columns > 0) view->SetHorizontalPosition(float(index - 1) / columns);
}

void UIListBase::UpdateSize() {}

void UIListBase::InitSlot() {}

void UIListBase::UpdatePos(const Ref<Transform>&, int) {}

void UIListBase::BindFirstItems() {
    _viewSize = GetTransform()->GetSize();
    // Must come before the count below, because it is what works out `_baseShowSlotCount` from the
    // view's size.
    UpdateSize();
    const int count = std::clamp(_baseShowSlotCount, 0, _slots.Count());
    for (int index = 0; index < count; ++index) {
        const Ref<UIListItemBase> slot = GetSlot(index);
        if (!slot) break;
        UpdatePos(slot->GetTransform(), index);
        slot->GetGameObject()->SetName(fmt::format("Slot_{}", index));
        slot->Set(index, _slots[index]);
    }
    DestroySlotsFrom(count);
}

void UIListBase::Recycle(int lineIndex) {
    if (_viewSize != GetTransform()->GetSize()) SetSlots(_slots); // a larger view takes more slots
    if (lineIndex == _currentSlotIndex) return;
    // The horizontal list passes -1 while it stands at its start, which is held to item 0 here.
    const int first = std::max(_line * lineIndex, 0);
    const int end = std::min(first + _baseShowSlotCount, _slots.Count());
    for (const Ref<UIListItemBase>& slot : _slotList)
        if (slot->Index < first || slot->Index >= end) slot->Reset();

    for (int index = first; index < end; ++index) {
        if (_slotList.Exists([&](const Ref<UIListItemBase>& slot) { return slot->Index == index; })) continue;
        const Ref<UIListItemBase> free =
            _slotList.Find([](const Ref<UIListItemBase>& slot) { return slot->Index < 0; });
        if (!free) break;
        free->Set(index, _slots[index]);
        UpdatePos(free->GetTransform(), index);
    }
    _currentSlotIndex = lineIndex;
}

// With a start of -60, steps of 107 and 10 lines, this gives 60 + 1070 - 53.5 = 1076.5, plus the
// addition.
float UIListBase::ContentLength(float addition, float start, float space) const {
    return addition + std::abs(start) + space * CountLines() - 0.5f * space;
}

int UIListBase::CountLines() const {
    // Rounds up, so that a part-filled line counts: 7 items at 3 to a line make (7 + 2) / 3 = 3
    // lines.
    return (_slots.Count() + _line - 1) / _line;
}

bool UIListBase::NeedsScrolling() const {
    return _line * ScrollableMaxItemCount < _slotList.Count();
}

void UIListBase::DestroySlotsFrom(int count) {
    while (_slotList.Count() > count) {
        if (const Ref<UIListItemBase> slot = _slotList.Last()) slot->GetGameObject()->Destroy();
        _slotList.RemoveAt(_slotList.Count() - 1);
    }
}
