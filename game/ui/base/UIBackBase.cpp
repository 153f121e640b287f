/*
 * Acts only on messages that carry this object's name: a push registers it with the back key and a
 * pop unregisters it.
 */
#include "game/ui/base/UIBackBase.h"

void UIBackBase::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Call_UI_Push, MessageID::Call_UI_Pop, MessageID::Call_BackKey_Back});
}

void UIBackBase::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (data.As<String>() != GetGameObject()->GetName()) return;
    switch (msgID) {
    case MessageID::Call_UI_Push: return SendMessage(MessageID::Call_BackKey_Register, data);
    case MessageID::Call_UI_Pop: return SendMessage(MessageID::Call_BackKey_Unregister, data);
    // The back key only asks for a pop; that message then comes back here and does the
    // unregistering.
    case MessageID::Call_BackKey_Back: return SendMessage(MessageID::Call_UI_Pop, data);
    default: break;
    }
}
