/*
 * Subscribes to the track control on its own object and passes each change first to the sound
 * hook, then to the value hook.
 */
#include "game/ui/controls/UIScrollBarBase.h"

#include "engine/ui/TrackControl.h"

void UIScrollBarBase::AwakeImpl() {
    UIBase::AwakeImpl();
    const Ref<TrackControl> bar = GetComponent<TrackControl>();
    // Without a control the error is logged and nothing is subscribed.
    if (!bar) return Log::Error("UIScrollBarBase:{}", GetGameObject()->GetName());
    bar->Changed.Add(this, &UIScrollBarBase::OnValueChanged);
}

void UIScrollBarBase::OnValueChanged(float value) {
    OnClickAudio();
    OnValueChangeImpl(value);
}

void UIScrollBarBase::OnClickAudio() {}

void UIScrollBarBase::OnValueChangeImpl(float) {}
