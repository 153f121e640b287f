/*
 * Keeps one current font in step with the language in the options. New options go through
 * LoadFont, which announces a font only when the language has changed; a request is answered at
 * once with the current one. Both rely on UpdateCurrentFont to find the font or fall back to the
 * default.
 */
#include "game/core/text/FontController.h"

#include "engine/text/Font.h"
#include "game/content/ResourceLoad.h"
#include "game/core/Data_Option.h"

String FontController::FontNameOf(TextManager::Language language) {
    switch (language) {
    case TextManager::Language::KO: return Font_Ko;
    case TextManager::Language::JA: return Font_Ja;
    case TextManager::Language::TW: return Font_Tw;
    case TextManager::Language::CN: return Font_Cn;
    default: return nullptr;
    }
}

void FontController::OnFirstFrame() {
    // Asks only if no options have arrived by the first frame.
    if (!_opitonData) SendMessage(MessageID::Call_Option_Get);
}

void FontController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Event_Option_Data, MessageID::Call_Option_Get, MessageID::Request_Font_FontResource});
}

void FontController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Event_Option_Data) {
        _opitonData = data.As<Data_Option>();
        LoadFont();
    } else if (msgID == MessageID::Request_Font_FontResource) {
        UpdateCurrentFont();
        SendMessageImmediate(MessageID::Response_Font_FontResource, _currentFont);
    }
}

void FontController::LoadFont() {
    if (!_opitonData || _opitonData->Language == _currentLanguage) return;
    // Cleared first, or UpdateCurrentFont would keep the font of the former language.
    _currentFont = nullptr;
    _currentLanguage = _opitonData->Language;
    UpdateCurrentFont();
    SendMessage(MessageID::Event_Font_ChangedFont, _currentFont);
}

void FontController::UpdateCurrentFont() {
    // A language's own font is kept once found. The default is not final: each request looks
    // again, so a font that was missing earlier can still take its place.
    if (!_opitonData || (_currentFont && _currentFont != Default_Font)) return;
    const String name = FontNameOf(_opitonData->Language);
    const Ref<Font> own = name.IsEmpty() ? nullptr : ResourceLoad::GetFont(name);
    _currentFont = own ? own : Default_Font;
}
