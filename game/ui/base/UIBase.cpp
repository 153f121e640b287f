/*
 * Turns three broadcast messages into the hooks that derived classes override, with one flag each
 * for the two that run once.
 */
#include "game/ui/base/UIBase.h"

void UIBase::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Event_UI_Show, MessageID::Event_Info_UserData, MessageID::Event_InfoUpdate_UserData});
}

void UIBase::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case MessageID::Event_UI_Show:
        // The flag is set before Init runs, so a show raised from within cannot start it again.
        if (!std::exchange(_init, true)) Init();
        break;
    case MessageID::Event_Info_UserData:
        if (std::exchange(_setUserData, true)) break;
        _userData = data.As<Ref<Data_User>>();
        SetUserData(_userData);
        break;
    case MessageID::Event_InfoUpdate_UserData:
        // Replaces the reference before the hook, so overrides can read _userData.
        _userData = data.As<Ref<Data_User>>();
        UpdateUserData(_userData);
        break;
    default: break;
    }
}

void UIBase::Init() {}

void UIBase::SetUserData(const Ref<Data_User>&) {}

void UIBase::UpdateUserData(const Ref<Data_User>&) {}
