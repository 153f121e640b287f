/*
 * Subscribes to the toggle on its own object and splits its one event into a checked and an
 * unchecked hook. Both are empty here, so a subclass overrides just what it needs.
 */
#include "game/ui/controls/UIToggleButtonBase.h"

#include "engine/ui/Toggle.h"
#include "game/content/audio/Audio.h"

void UIToggleButtonBase::AwakeImpl() {
    UIBase::AwakeImpl();
    const Ref<Toggle> toggle = GetComponent<Toggle>();
    // Without a toggle the object's name is logged and OnClick is not subscribed.
    if (!toggle) return Log::Error("UIToggleButtonBase:{}", GetGameObject()->GetName());
    toggle->Changed.Add(this, &UIToggleButtonBase::OnClick);
}

void UIToggleButtonBase::OnClick(bool isCheck) {
    if (isCheck) OnClickToCheckImpl();
    else OnClickToUnCheckImpl();
    OnClickAudio();
}

void UIToggleButtonBase::OnClickAudio() {
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_button);
}

void UIToggleButtonBase::OnClickToCheckImpl() {}

void UIToggleButtonBase::OnClickToUnCheckImpl() {}
