#include "game/screens/bag/BagButtons.h"

#include "engine/scene/GameObject.h"

void BagTab::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(_message);
}

void BagTab::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID != _message) return;
    const bool chosen = data.As<int>() == GetChoice().As<int>();
    On->SetActive(chosen);
    Off->SetActive(!chosen);
}

void BagTab::OnClickImpl() {
    SendMessage(_message, GetChoice());
}

Any UIBag_TabType::GetChoice() const {
    return Type;
}

Any UIBag_TabNavi::GetChoice() const {
    return Tag;
}
