#include "game/core/scenes/InputEventController.h"

#include "engine/ui/Pointer.h"

// A reset ends behind the closed curtain, with the input locked.
void InputEventController::OnDestroyImpl() {
    Pointer::SetEnabled(true);
}

void InputEventController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Call_InputEvent_Lock, MessageID::Call_InputEvent_Unlock});
}

void InputEventController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Call_InputEvent_Lock) Pointer::SetEnabled(false);
    if (msgID == MessageID::Call_InputEvent_Unlock) Pointer::SetEnabled(true);
}
