#pragma once

#include "game/ui/controls/SendButton.h"

class Label;

/// The popup on which a quantity is typed. It is opened with `Call_NumberPad_SetName` and `Call_NumberPad_SetNumber`,
/// and answers with `Event_NumberPad_InputNumber`. Bounds are the caller's affair.
class UINumberPad : public UIBase {
public:
    static constexpr int MaxLength = 7; // digits

    Ref<Label> Name;
    Ref<Label> Number;

    void UpdateValue();
    /// What has been typed, or else the number with which the pad was opened.
    int ConvertToNumber() const;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void StartWith(const String& number);
    void AddDigit(int digit);
    void SetTyped(const String& digits);

    String _setNumber = "0";
    String _numbers; // the digits typed so far
};

class UINumberPad_Click_Number : public UIButtonBase {
public:
    int Number = 0;
    Ref<Label> NumberText;

protected:
    void AwakeImpl() override;
    void OnClickImpl() override;
};

class UINumberPad_Click_Delete : public SendButton<UINumberPad_Click_Delete, MessageID::Event_NumberPad_Click_Delete> {
};
class UINumberPad_Click_Enter : public SendButton<UINumberPad_Click_Enter, MessageID::Event_NumberPad_Click_Enter> {};
class UINumberPad_Click_Reset : public SendButton<UINumberPad_Click_Reset, MessageID::Event_NumberPad_Click_Reset> {};
class UINumberPad_Click_Close : public SendButton<UINumberPad_Click_Close, MessageID::Call_UI_Pop> {};
