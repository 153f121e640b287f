/*
 * Links a volume slider with the live record in both directions: SetData moves the slider, and a
 * move redraws the gauge, then stores and sends the value.
 */
#include "game/screens/options/UIOption_ScrollBar_Volume.h"

#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/TrackControl.h"
#include "game/content/audio/Audio.h"

namespace {

constexpr float SilentAlpha = 100 / 255.0f;

} // namespace

void UIOption_ScrollBar_Volume::AwakeImpl() {
    UIScrollBarBase::AwakeImpl();
    // Later widths are taken from this full one, not from a gauge already shortened: 200 at a
    // value of 0.25 gives 50.
    _oriGaugeSize = Gauge->GetTransform()->GetSize();
}

void UIOption_ScrollBar_Volume::SetData(const Ref<Data_Option>& dataOption) {
    // Replaced before SetValue, so that a resulting change is written to the new record.
    _dataOption = dataOption;
    GetComponent<TrackControl>()->SetValue(dataOption->GetOptionValue(ID).To<float>());
}

void UIOption_ScrollBar_Volume::OnPressDownScroll() {
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_button);
}

void UIOption_ScrollBar_Volume::OnValueChangeImpl(float value) {
    Gauge->GetTransform()->SetSize({_oriGaugeSize.x * value, _oriGaugeSize.y});
    VolumeOff->SetAlpha(value == 0 ? SilentAlpha : 1);
    if (!_dataOption) return;

    _dataOption->SetOptionValue(ID, value);
    TargetToggleButton->SetOn(value == 0);
    SendMessage(MessageID::Call_Option_Set, _dataOption);
}
