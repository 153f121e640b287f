/*
 * A click only sends the choice. The look changes when the message comes back through OnMessage,
 * so all listening buttons of a group update from the same payload.
 */
#include "game/ui/controls/ChoiceButton.h"

#include "engine/scene/GameObject.h"

void ChoiceButton::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(_message);
}

void ChoiceButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    // Payload and own choice are compared as int, so an enum member matches by its number.
    if (msgID == _message) ShowChosen(data.As<int>() == GetChoice().As<int>());
}

void ChoiceButton::OnClickImpl() {
    SendMessage(_message, GetChoice());
}

void OnOffTab::ShowChosen(bool chosen) {
    On->SetActive(chosen);
    Off->SetActive(!chosen);
}

void SelectionTab::ShowChosen(bool chosen) {
    Selection->SetActive(chosen);
    Unselection->SetActive(!chosen);
}
