/*
 * Leads each click of the engine's button through the guard, the sound, the action and the
 * first-click hook, in that order. OnFrame runs the guard down in real time, so a paused game does
 * not block buttons.
 */
#include "game/ui/controls/UIButtonBase.h"

#include "engine/ui/Button.h"
#include "game/content/audio/Audio.h"

void UIButtonBase::AwakeImpl() {
    UIBase::AwakeImpl();
    const Ref<::Button> control =
        !Button && AutoFindButton ? GetComponentInChildren<::Button>(Search::IncludeInactive) : Button;
    if (control) control->Clicked.Add(this, &UIButtonBase::OnClick);
}

void UIButtonBase::OnClick() {
    if (_buttonDelayCheck > 0) return;
    // Set before the action, so a nested OnClick is swallowed too.
    if (ButtonDelayOn) _buttonDelayCheck = ButtonDelay;
    OnClickAudio();
    OnClickImpl();
    // The flag is read after the action, so a ResetFirstClick inside OnClickImpl makes this very
    // click count as the first.
    if (!std::exchange(_firstClick, true)) OnFirstClickImpl();
}

void UIButtonBase::ResetFirstClick() {
    _firstClick = false;
}

void UIButtonBase::OnFrame() {
    if (_buttonDelayCheck > 0) _buttonDelayCheck -= Time::GetDelta(Clock::Real);
    vUpdate();
}

void UIButtonBase::OnClickAudio() {
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_button);
}

void UIButtonBase::OnClickImpl() {}

void UIButtonBase::OnFirstClickImpl() {}

void UIButtonBase::vUpdate() {}
