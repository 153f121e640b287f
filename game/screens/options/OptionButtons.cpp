/*
 * Times a press on a hidden spot and, once it has lasted long enough, edits the live options
 * record, hands it back and closes the screen.
 */
#include "game/screens/options/OptionButtons.h"

#include "engine/device/Input.h"
#include "game/core/Data_Option.h"

void UIOption_Button_Hidden::OnFirstFrame() {
    SendMessage(MessageID::Call_Option_Get);
}

void UIOption_Button_Hidden::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Event_Option_Data);
}

void UIOption_Button_Hidden::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Event_Option_Data) _dataOption = data.As<Data_Option>();
}

void UIOption_Button_Hidden::OnPress() {
    // A press before the record has come is ignored, since SwapLanguage reads it unchecked.
    if (_dataOption) _check = true;
}

void UIOption_Button_Hidden::OnFrame() {
    if (Input::PointerWentUp()) {
        // A release is handled before time is added, so letting go cancels even in the frame that
        // would have passed the limit.
        _check = false;
        _checkTime = 0;
    }
    if (!_check) return;

    _checkTime += Time::GetDelta(Clock::Real);
    if (_checkTime <= CheckTime) return;
    // Cleared so that a finger still held does not swap back on the next frame.
    _check = false;
    SwapLanguage();
    SendMessage(MessageID::Call_UI_Pop);
}

void UIOption_Button_Hidden::SwapLanguage() {
    using enum TextManager::Language;
    const TextManager::Language language = _dataOption->GetLanguage();
    if (language == KO || language == TW) _dataOption->SetLanguage(language == KO ? TW : KO);
    SendMessage(MessageID::Call_Option_Set, _dataOption);
}
