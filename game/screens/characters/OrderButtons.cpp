/*
 * Sends the taps on the buttons above a list and shows the list's state on them. The sort and
 * order buttons change their look only when the list announces its new state, not at the tap. The
 * favorite filter waits for no answer and switches its two faces at once.
 */
#include "game/screens/characters/OrderButtons.h"

#include "engine/scene/GameObject.h"
#include "game/screens/characters/CharacterOrder.h"

void SortTypeButton::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(_changed);
}

void SortTypeButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID != _changed) return;
    const auto sort = data.As<CharacterOrder::Type_Sort>();
    if (!sort) return;
    // SortTypes must follow the order of the enum: Level is 1, so only the object at index 1 is
    // shown.
    for (int index = 0; index < SortTypes.Count(); ++index) SortTypes[index]->SetActive(index == int(*sort));
}

void SortTypeButton::OnClickImpl() {
    SendMessage(_click);
}

void OrderButton::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(_changed);
}

void OrderButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID != _changed) return;
    const bool rises = data.As<CharacterOrder::Type_Order>() == CharacterOrder::Type_Order::Up;
    Up->SetActive(rises);
    Down->SetActive(!rises);
}

void OrderButton::OnClickImpl() {
    SendMessage(_click);
}

void FavoriteFilterButton::OnClickImpl() {
    // The active state of On is the filter's only record here, and the message does not carry it.
    const bool wasOn = On->IsActive();
    On->SetActive(!wasOn);
    Off->SetActive(wasOn);
    SendMessage(_click);
}
