#include "game/ui/curtains/UIChangeAction.h"

#include "engine/anim/Skeleton.h"

void UIChangeAction::AwakeImpl() {
    MessageListener::AwakeImpl();
    ScreenFx->Completed.Add(this, &UIChangeAction::OnAnimationEnd);
}

void UIChangeAction::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Call_ChangeAction_Show, MessageID::Call_ChangeAction_Hide});
}

void UIChangeAction::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (!GetGameObject()->IsActiveInTree()) return; // the scene lies under another
    if (msgID == MessageID::Call_ChangeAction_Show) Cover();
    if (msgID == MessageID::Call_ChangeAction_Hide) Uncover();
}

void UIChangeAction::Cover() {
    if (!ScreenFx->GetGameObject()->IsActive()) return Play(Animaiton_ScreenIn);
    if (ScreenFx->GetCurrent()->GetName() == Animaiton_ScreenIn) _uncoverDue = false;
    SendMessage(MessageID::Event_ChangeAction_Showed);
}

void UIChangeAction::Uncover() {
    if (ScreenFx->GetGameObject()->IsActive() && !_animation) return Play(Animaiton_ScreenOut);
    if (_animation && ScreenFx->GetCurrent()->GetName() == Animaiton_ScreenIn) _uncoverDue = true;
    SendMessage(MessageID::Event_ChangeAction_Hidden);
}

void UIChangeAction::Play(const String& animation) {
    _animation = true;
    SendMessageImmediate(MessageID::Call_InputEvent_Lock);
    ScreenFx->GetGameObject()->SetActive(true);
    ScreenFx->Play(animation);
}

void UIChangeAction::OnAnimationEnd(const Ref<TrackEntry>& entry) {
    _animation = false;
    if (entry->GetName() == Animaiton_ScreenIn) {
        SendMessageImmediate(MessageID::Call_InputEvent_Unlock);
        SendMessage(MessageID::Event_ChangeAction_Showed);
        if (_uncoverDue) Play(Animaiton_ScreenOut);
        return;
    }
    ScreenFx->ClearTracks();
    ScreenFx->GetGameObject()->SetActive(false);
    SendMessageImmediate(MessageID::Call_InputEvent_Unlock);
    if (!std::exchange(_uncoverDue, false)) SendMessage(MessageID::Event_ChangeAction_Hidden);
}
