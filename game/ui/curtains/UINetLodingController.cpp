/*
 * Shows and hides the waiting bar after each network message by asking whether a request is still
 * open, so it keeps no count of its own. Touches are blocked at once, while the bar waits for the
 * delay. All times run on the real clock, so they pass even when game time stands still.
 */
#include "game/ui/curtains/UINetLodingController.h"

#include "game/core/scenes/InputEventController.h"

using enum MessageID;

void UINetLodingController::AwakeImpl() {
    MessageListener::AwakeImpl();
    // A bar at height 0 in the template hides at -100. It is put there at once, so the first slide
    // starts out of view.
    _hideLocalPosition = MoveWindow->GetLocalPosition() + Vector3{0, CheckPos, 0};
    MoveWindow->SetLocalPosition(_hideLocalPosition);
}

void UINetLodingController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Request_Net_Packet, Request_Net_Guild, Response_Net_Packet, Response_Net_Error, Response_Net_Guild,
                 Response_Net_GuildError, Event_Net_GuildError, Call_Net_DisableInputLock});
}

void UINetLodingController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Call_Net_DisableInputLock) { // a dialog follows that ends the game, and nothing may cover that
        MoveWindow->GetGameObject()->Destroy();
        return GetGameObject()->Destroy();
    }
    if (InputEventController::IsRequestOpen()) ShowLoding();
    else HideLoading();
}

void UINetLodingController::ShowLoding() {
    InputLock->SetActive(true);
    Window->SetActive(true);
    // Further requests during the delay do not restart it, so the bar comes 0.3 seconds after the
    // first of them.
    if (!_loadinDelayTween.IsPlaying())
        _loadinDelayTween = After(this, Delay, Clock::Real, &UINetLodingController::ShowBar);
}

void UINetLodingController::HideLoading() {
    // A delay still running would otherwise bring the bar in after the answer.
    _loadinDelayTween.Stop();
    HideBar();
    InputLock->SetActive(false);
}

void UINetLodingController::ShowBar() {
    Window->SetActive(true); // the last request's bar may have ended its way out since this one began
    MoveBar(0, BeginDuration);
}

void UINetLodingController::HideBar() {
    // The window is switched off only after the slide, while HideLoading frees the touches right
    // away.
    MoveBar(_hideLocalPosition.y, EndDuration).OnComplete(this, [this] { Window->SetActive(false); });
}

Tween UINetLodingController::MoveBar(float y, float seconds) {
    // Both directions move the same transform, so the slide under way is stopped before the next
    // begins.
    Tween::StopAllOf(MoveWindow);
    return Tween::MoveLocalY(MoveWindow, y, seconds).WithEase(Ease::Linear).WithClock(Clock::Real);
}
