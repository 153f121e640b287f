/*
 * Waits for one message and hangs the transform that comes with it under the lobby's canvas as the
 * last child.
 */
#include "game/screens/lobby/UILobbyCanvas.h"

#include "engine/ui/Canvas.h"

void UILobbyCanvas::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Call_Canvas_MoveToLobby);
}

void UILobbyCanvas::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const Ref<Transform> guest = data.As<Transform>();
    // A message that carries no transform is ignored.
    if (msgID != MessageID::Call_Canvas_MoveToLobby || !guest) return;
    // The parent comes first, because MoveToLast orders the object among its siblings there.
    guest->GetGameObject()->SetParent(Canvas->GetGameObject());
    guest->GetGameObject()->MoveToLast();
}
