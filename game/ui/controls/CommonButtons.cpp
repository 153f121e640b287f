/*
 * Small variations on the shared button: one answers a click with a toast, one lets a message
 * rename its label, and both back buttons replace the default click sound.
 */
#include "game/ui/controls/CommonButtons.h"

#include "game/content/audio/Audio.h"
#include "game/core/TextManager.h"
#include "game/core/text/UIString.h"

void UIButtonDevelopNotice::OnClickImpl() {
    SendMessageImmediate(MessageID::Call_Popup_ShowToast, TextManager::GetText("ui_preparing_service"));
}

void UIWindowBackButton::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(MessageID::Call_WindowBackButton_ChangeTextKey);
}

void UIWindowBackButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    // A window without a label ignores the message.
    if (msgID != MessageID::Call_WindowBackButton_ChangeTextKey || !ButtonName) return;
    // The text key travels as the object's name, so the name has to be set before the text is
    // updated.
    ButtonName->GetGameObject()->SetName(data.ToString());
    ButtonName->UpdateText();
}

void UIWindowBackButton::OnClickAudio() {
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_button_back);
}

void UISceneBackButton::OnClickAudio() {
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_button_back);
}
