#include "game/ui/stack/BackKeyButton.h"

#include "engine/ui/Button.h"

using enum MessageID;

void BackKeyButton::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_BackKey_Back);
}

void BackKeyButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (data.As<String>() == GetEntry()) GetComponent<Button>()->Click();
}

// A manual entry stays until the panel has gone, so that a press which the button ignores does not cost the screen.
void BackKeyButton::OnEnable() {
    SendMessageImmediate(Call_BackKey_SetManual, GetEntry());
    SendMessageImmediate(Call_BackKey_Register, GetEntry());
}

void BackKeyButton::OnDisable() {
    SendMessageImmediate(Call_BackKey_Unregister, GetEntry());
}

String BackKeyButton::GetEntry() const {
    return fmt::format("BackKeyButton_{}", GetInstanceId());
}
