/*
 * Ties each toggle to one value of one option, which the subclass names in GetChoice. SetData
 * switches the toggle to match the live record. When a toggle is turned on later, Store writes its
 * value into that record and sends it to OptionController, whose announcement brings the record
 * back to the widgets through SetData.
 */
#include "game/screens/options/OptionToggles.h"

#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "game/ui/dialogs/Dialogs.h"

using OptionID = Data_Option::OptionID;
using OptionValue = OptionController::OptionValue;

void UIOption_ToggleButtonBase::SetData(const Ref<Data_Option>& dataOption) {
    _dataOption = dataOption;
    GetComponent<Toggle>()->SetOn(IsChosen());
    // Set only after SetOn, so that a change made by the first showing is not taken for the
    // player's choice and written back.
    isSet = true;
}

void UIOption_ToggleButtonBase::OnClickAudio() {
    if (isSet) UIToggleButtonBase::OnClickAudio();
}

Timing UIOption_ToggleButtonBase::GetTiming() const {
    return Timing::NextFrame;
}

bool UIOption_ToggleButtonBase::IsChosen() const {
    const OptionValue choice = GetChoice();
    return _dataOption->GetOptionValue(choice.ID) == choice.Value;
}

void UIOption_ToggleButtonBase::Store(const Any& value) {
    _dataOption->SetOptionValue(GetChoice().ID, value);
    // The subclass decides when the message leaves: the mute and on/off toggles send at once, the
    // others on the next frame.
    SendTimed(GetTiming(), MessageID::Call_Option_Set, _dataOption, this);
}

void UIOption_ToggleButton_Single::OnClickToCheckImpl() {
    if (isSet) Store(true);
}

void UIOption_ToggleButton_Single::OnClickToUnCheckImpl() {
    if (isSet) Store(false);
}

OptionValue UIOption_ToggleButton_Single::GetChoice() const {
    return {ID, true};
}

Timing UIOption_ToggleButton_Single::GetTiming() const {
    return Timing::AtOnce;
}

void UIOption_ToggleButton_Choice::AwakeImpl() {
    UIOption_ToggleButtonBase::AwakeImpl();
    // The text needs its colour before a first change of the toggle has called either handler.
    ColorText(GetComponent<Toggle>()->IsOn());
}

void UIOption_ToggleButton_Choice::OnClickToCheckImpl() {
    ColorText(true);
    if (isSet) Choose();
}

void UIOption_ToggleButton_Choice::OnClickToUnCheckImpl() {
    // Nothing is stored here, because the toggle that comes on in its place stores its own value.
    ColorText(false);
}

void UIOption_ToggleButton_Choice::Choose() {
    Store(GetChoice().Value);
}

void UIOption_ToggleButton_Choice::ColorText(bool on) {
    Text->SetColor(TextColor[on ? 0 : 1]);
}

OptionValue UIOption_ToggleButton_LowHigh::GetChoice() const {
    return {ID, LowHigh_Value};
}

void UIOption_ToggleButton_LowHigh::Choose() {
    if (ID != OptionID::AssetQuality) return UIOption_ToggleButton_Choice::Choose();
    // If the record turned this toggle on, both values agree and no toast appears. A tap on the
    // other level finds them different and only explains itself, leaving the record unchanged.
    if (!IsChosen()) ShowToast("현재 플랫폼에서는 지원을 하지 않습니다.");
}

OptionValue UIOption_ToggleButton_OnOff::GetChoice() const {
    return {ID, OnOff_Value};
}

Timing UIOption_ToggleButton_OnOff::GetTiming() const {
    return Timing::AtOnce;
}

OptionValue UIOption_ToggleButton_AI::GetChoice() const {
    return {OptionID::AI, AI};
}

OptionValue UIOption_ToggleButton_Language::GetChoice() const {
    return {OptionID::Language, Language};
}

OptionValue UIOption_ToggleButton_ProduceSkip::GetChoice() const {
    return {OptionID::ProduceSkip, Skip};
}

OptionValue UIOption_ToggleButton_SavingPower::GetChoice() const {
    return {OptionID::SavingPower, Saving};
}
