/*
 * Holds a count between two limits and reports each accepted change over the bus. Messages bind it
 * and set its limits; afterwards the step buttons and the number pad change the count. A step
 * button's press stores its type, which each following act uses to work out the next count. Until
 * a number has been set, clicks and steps do nothing.
 */
#include "game/screens/workshop/UIWorkshopNumberInput.h"

#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/ui/controls/HoldRepeat.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

void UIWorkshopNumberInput::AwakeImpl() {
    UIBase::AwakeImpl();
    for (int type = 0; type < StepButtons.Count(); ++type) {
        // Only the single steps repeat while held. The two jumps reach their limit at once, so an
        // infinite delay keeps them from repeating.
        const bool repeats = type == ButtonType_Minus || type == ButtonType_Plus;
        StepButtons[type]->Delay = repeats ? PressDelay : std::numeric_limits<float>::infinity();
        StepButtons[type]->Interval = ContinuousInterval;
    }
    Reset();
}

void UIWorkshopNumberInput::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Call_Workshop_ResetNumberInput, Call_Workshop_SetNumberInput,
                 Call_Workshop_SetNumberInputSelectionName, Call_Workshop_SetNumberInputMinValue,
                 Call_Workshop_SetNumberInputMaxValue, Call_Workshop_NumberInputShow, Call_Workshop_NumberInputHide,
                 Event_NumberPad_InputNumber});
}

void UIWorkshopNumberInput::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Several pickers share these messages, so a hidden one must not take a number meant for the
    // visible one.
    if (!GetGameObject()->IsActiveInTree()) return;

    // Data that holds no int, such as the selection's name, reads as 0 here.
    const int number = data.As<int>().value_or(0);
    switch (msgID) {
    case Call_Workshop_ResetNumberInput: return Reset();
    case Call_Workshop_SetNumberInput: _init = true; return SetCurrentValue(number);
    case Call_Workshop_SetNumberInputSelectionName: _selectionName = data.As<String>(); break;
    case Call_Workshop_SetNumberInputMinValue:
        // A new limit does not touch the current count; it takes effect with the next step or
        // typed number.
        _minValue = number;
        return MinValue->SetText("Min " + GameUtil::ToNumberText(number));
    case Call_Workshop_SetNumberInputMaxValue:
        _maxValue = number;
        return MaxValue->SetText("Max " + GameUtil::ToNumberText(number));
    case Call_Workshop_NumberInputShow: return Window->SetActive(true);
    case Call_Workshop_NumberInputHide: return Window->SetActive(false);
    case Event_NumberPad_InputNumber: return TakeTyped(number);
    default: break;
    }
}

void UIWorkshopNumberInput::OnClickValue() {
    if (!_init) return;
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    OpenPopup(WindowUIName::NumberPad,
              {{Call_NumberPad_SetName, _selectionName}, {Call_NumberPad_SetNumber, _currentValue}});
}

void UIWorkshopNumberInput::OnPress(int type) {
    _currentButtonType = type;
    // Unbound, the hold is stopped right at the press, so it does not go on to repeat.
    if (!_init) DisablePress();
}

void UIWorkshopNumberInput::OnAct() {
    if (!_init) return;
    SendNumber();
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
}

void UIWorkshopNumberInput::OnRelease() {
    DisablePress();
}

void UIWorkshopNumberInput::SetCurrentValue(int value) {
    _currentValue = value;
    Value->SetText(GameUtil::ToNumberText(value));
}

void UIWorkshopNumberInput::Reset() {
    _init = false;
    for (const Ref<Label>& label : {Value, MinValue, MaxValue}) label->SetText("");
}

void UIWorkshopNumberInput::SendNumber() {
    const int stepped = _currentValue + (_currentButtonType == ButtonType_Minus ? -1 : 1);
    if (_currentButtonType == ButtonType_MaxMinus) {
        SetCurrentValue(std::min(_currentValue, _minValue));
    } else if (_currentButtonType == ButtonType_MaxPlus) {
        SetCurrentValue(_maxValue);
    } else if (stepped < _minValue || stepped > _maxValue) {
        // With limits 1 to 9, minus at 1 gives 0 and goes back to 1, while plus at 9 gives 10 and
        // becomes 9. The hold ends there, but the count is still reported below.
        SetCurrentValue(stepped < _minValue ? stepped + 1 : _maxValue);
        DisablePress();
    } else {
        SetCurrentValue(stepped);
    }
    SendMessage(Event_Workshop_NumberInputValue, _currentValue);
}

// The limits are treated differently. With 1 to 9, a typed 0 is only reported and the old count
// stays, while a typed 12 is reported, cut to 9 and taken.
void UIWorkshopNumberInput::TakeTyped(int value) {
    if (value < _minValue) return SendMessage(Event_Workshop_NumberInputValue_MinCheck);
    if (value > _maxValue) SendMessage(Event_Workshop_NumberInputValue_MaxCheck);
    SetCurrentValue(std::min(value, _maxValue));
    SendMessage(Event_Workshop_NumberInputValue, _currentValue);
}

void UIWorkshopNumberInput::DisablePress() {
    for (const Ref<HoldRepeat>& button : StepButtons) button->Stop();
}
