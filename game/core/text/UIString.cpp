/*
 * Runs every refresh, on awakening or on a language message, through SetText, which does nothing
 * on an object without a label.
 */
#include "game/core/text/UIString.h"

#include "engine/ui/Label.h"

void UIString::AwakeImpl() {
    MessageListener::AwakeImpl();
    UpdateText();
}

void UIString::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Event_TextManager_ChangedLanguage);
}

void UIString::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Event_TextManager_ChangedLanguage) UpdateText();
}

void UIString::UpdateText() {
    SetText(TextManager::GetText(GetGameObject()->GetName()));
}

void UIString::UpdateText(TextManager::Language language) {
    TextManager::ChangeLanguage(TextManager::Language::None, false);
    // No message goes out, so this text has to refresh itself below.
    TextManager::ChangeLanguage(language, false);
    UpdateText();
}

void UIString::SetText(const String& text) {
    // Looked up on first need, so that SetText does not depend on AwakeImpl having run.
    if (!_text) _text = GetComponent<Label>();
    if (_text) _text->SetText(text);
}
