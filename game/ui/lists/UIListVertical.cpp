#include "game/ui/lists/UIListVertical.h"

#include "engine/math/Numbers.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

void UIListVertical::MoveToItem(int index) {
    const Ref<ScrollView> view = GetComponent<ScrollView>();
    const int rows = CountLines();
    if (view && rows > 0) view->SetVerticalPosition(float(rows - index / _line) / rows);
}

void UIListVertical::ScrollLock() {
    if (const Ref<ScrollView> view = GetComponent<ScrollView>()) view->Vertical = NeedsScrolling();
}

void UIListVertical::OnEnable() {
    if (const Ref<ScrollView> view = GetComponent<ScrollView>()) view->Movement = ScrollMovement::Elastic;
}

void UIListVertical::OnFrame() {
    if (!_set) return;
    const Vector2 position = ContentWindow->GetLocalPosition().XY();

    // Pulled beyond its start, a list shows its first rows, however far it has come in this frame.
    Recycle(ToInt(std::max(position.y + _slotStart_Y, 0.0f) / _slotSpace_Y));
    _lastContentPosition = position;
}

void UIListVertical::UpdateSize() {
    Layout::UpdateNow(ContentWindow->GetGameObject());
    if (_slots) ContentWindow->SetHeight(ContentLength(_addContentSizeY, _slotStart_Y, _slotSpace_Y));
    _baseShowSlotCount = _line * ToInt(GetTransform()->GetHeight() / _slotSpace_Y + ShowAddValue + _showAddValue);
}

void UIListVertical::InitSlot() {
    BindFirstItems();
    ScrollLock();

    // A list that cannot scroll would never come back from where a longer one was left.
    if (!NeedsScrolling()) _lastContentPosition.y = 0;
}

void UIListVertical::UpdatePos(const Ref<Transform>& updateTransform, int index) {
    updateTransform->SetLocalPosition({_slotStart_X + _slotSpace_X * (index % _line),
                                       _slotStart_Y - _slotSpace_Y * (index / _line),
                                       updateTransform->GetLocalPosition().z});
}
