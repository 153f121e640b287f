/*
 * Moves the object whose transform a request carries under TopUIPlace, as its last child. Other
 * messages, and data that is no transform, change nothing.
 */
#include "game/ui/stack/UIGlobalCanvas.h"

void UIGlobalCanvas::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Call_Canvas_MoveToGlobal);
}

void UIGlobalCanvas::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const Ref<Transform> moved = data.As<Transform>();
    if (msgID != MessageID::Call_Canvas_MoveToGlobal || !moved) return;
    moved->GetGameObject()->SetParent(TopUIPlace->GetGameObject());
    moved->GetGameObject()->MoveToLast();
}
