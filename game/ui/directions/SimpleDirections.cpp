/*
 * Gives screens without an animation of their own an entrance and exit of one frame. The
 * directions pass their callbacks to one helper, which either waits a frame in a task or calls
 * back directly.
 */
#include "game/ui/directions/SimpleDirections.h"

#include "engine/scene/GameObject.h"

namespace {

// Takes the callback by value because the task outlives the call that started it; a reference
// could dangle after the wait.
Task CallAfterAFrame(Callback<void()> callback) {
    co_await NextFrame();
    callback();
}

} // namespace

void CallBackNextFrame(const Ref<UIDirection_Base>& direction, const Callback<void()>& callback) {
    if (direction->GetGameObject()->IsActiveInTree()) direction->Start(CallAfterAFrame(callback));
    else callback();
}

void UIDirection_MoveInOut::AddMessageListener() {
    UIDirection_Base::AddMessageListener();
    AddListener(MessageID::Call_Lobby_HideUI);
}

void UIDirection_MoveInOut::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIDirection_Base::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Call_Lobby_HideUI) UpdateChilder();
}

void UIDirection_MoveInOut::ShowImpl(const Callback<void()>& callback) {
    CallBackNextFrame(this, callback);
}

void UIDirection_MoveInOut::HideImpl(const Callback<void()>& callback) {
    // Comes before the callback is arranged, since on an inactive object that callback runs within
    // this call.
    UpdateChilder();
    CallBackNextFrame(this, callback);
}

void UIDirection_PvPQuickResult::ShowImpl(const Callback<void()>& callback) {
    CallBackNextFrame(this, callback);
}

void UIDirection_PvPQuickResult::HideImpl(const Callback<void()>& callback) {
    CallBackNextFrame(this, callback);
}
