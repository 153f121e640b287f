/*
 * Compares the name in each Event_UI_Show with three screens and switches its own object to match.
 */
#include "game/screens/lobby/UILobbyRenderCamera.h"

#include "game/ui/stack/WindowUIName.h"

void UILobbyRenderCamera::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Event_UI_Show);
}

void UILobbyRenderCamera::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID != MessageID::Event_UI_Show) return;
    const String screen = data.As<String>();
    // Messages have to reach this listener while its object is off, or it could not switch it on
    // again.
    GetGameObject()->SetActive(screen == WindowUIName::Lobby || screen == WindowUIName::Intro ||
                               screen == WindowUIName::LobbyChange);
}
