/*
 * Collects digits in a string and shows the number they make. `_setNumber` holds the number the
 * pad was opened with and counts as long as `_numbers` is empty; the first digit, delete or reset
 * ends that. Enter sends the number and then asks for the pad to be closed.
 */
#include "game/ui/popups/UINumberPad.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"

using enum MessageID;

void UINumberPad::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Call_NumberPad_SetName, Call_NumberPad_SetNumber, Event_NumberPad_Click_Number,
                 Event_NumberPad_Click_Enter, Event_NumberPad_Click_Delete, Event_NumberPad_Click_Reset});
}

void UINumberPad::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_NumberPad_SetName: return Name->SetText(data.As<String>());
    case Call_NumberPad_SetNumber: return StartWith(data.ToString());
    case Event_NumberPad_Click_Number:
        if (const std::optional<int> digit = data.As<int>()) AddDigit(*digit);
        break;
    case Event_NumberPad_Click_Delete:
        // The last digit gives way to "0" and not to an empty string, which would bring
        // `_setNumber` back: "12" becomes "1", then "0".
        return SetTyped(_numbers.Length() < 2 ? "0" : Strings::Left(_numbers, _numbers.Length() - 1));
    case Event_NumberPad_Click_Reset: return SetTyped("0");
    case Event_NumberPad_Click_Enter:
        SendMessage(Event_NumberPad_InputNumber, ConvertToNumber());
        SendMessage(Call_UI_Pop);
        break;
    default: break;
    }
}

void UINumberPad::StartWith(const String& number) {
    _numbers = "";
    // Eight characters or more become 9999999, the largest number that fits the pad.
    _setNumber = number.Length() > MaxLength ? String(std::string(MaxLength, '9')) : number;
    Number->SetText(_setNumber);
}

void UINumberPad::AddDigit(int digit) {
    // A lone zero is replaced, so that "0" and 5 give "5" and not "05". An eighth digit is
    // ignored.
    if (_numbers.Length() < MaxLength) SetTyped((_numbers == "0" ? "" : _numbers) + FormatValue(digit));
}

void UINumberPad::SetTyped(const String& digits) {
    _numbers = digits;
    UpdateValue();
}

void UINumberPad::UpdateValue() {
    Number->SetText(GameUtil::ToNumberText(ConvertToNumber()));
}

int UINumberPad::ConvertToNumber() const {
    // Text that cannot be read as a number counts as 0.
    return Strings::ParseInt(_numbers.IsEmpty() ? _setNumber : _numbers).value_or(0);
}

void UINumberPad_Click_Number::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    NumberText->SetText(FormatValue(Number));
}

void UINumberPad_Click_Number::OnClickImpl() {
    SendMessage(Event_NumberPad_Click_Number, Number);
}
