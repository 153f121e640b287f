/*
 * Shows a character's lines in the balloon one at a time, with a voice where there is one.
 * SetSpeech picks the line, ShowSpeech may delay it, ShowSpeechCoroutine writes it and Speak asks
 * for the voice. The fade starts when the voice's length is reported, or at once if there is no
 * voice. A click continues from the line number kept in UIStateInfoManager. Stop comes before each
 * new line, so that earlier tweens and the last voice do not run into it.
 */
#include "game/screens/lobby/UILobby_SpeechBalloon.h"

#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/player/TutorialDataManager.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

// Holds the number of the line chosen last; its mere presence tells SetSpeech that a greeting has
// already been given.
constexpr auto LastLine = UIStateInfoManager::Key::LobbySorvelFirstSpeech;

/// The lobby, and what opens over it unasked while the character is still greeting.
bool LetsVoiceGoOn(const String& screen) {
    using Name = WindowUIName;
    return screen == Name::Lobby || screen == Name::Event || screen == Name::NoticePopup || screen == Name::ShopPopup;
}

// Characters such as emoji take two UTF-16 units, the second within this range. A break between
// the two would destroy the character.
bool IsSecondHalfOfPair(char16_t unit) {
    return unit >= 0xDC00 && unit <= 0xDFFF;
}

/// A break of the text's own counts as the first character of the next line, and none is put in just before one.
String BreakLines(const String& text, int limit) {
    const std::u16string units = ToUtf16(text);
    std::u16string broken;
    int count = 0;
    for (size_t at = 0; at < units.size(); ++at) {
        const bool full = count >= limit && !IsSecondHalfOfPair(units[at]);
        // With a limit of 3, "abcdef" becomes "abc", break, "def". In "abcd", break, "ef" nothing
        // is added, because the text breaks right after the d, and that line runs one over. At the
        // last unit, at + 1 reads the terminating zero, which std::u16string permits.
        if (full && units[at] != u'\n' && units[at + 1] != u'\n') broken += u'\n';
        broken += units[at];
        count = full || units[at] == u'\n' ? 1 : count + 1;
    }
    return ToUtf8(broken);
}

} // namespace

void UILobby_SpeechBalloon::AwakeImpl() {
    UIBase::AwakeImpl();
    SpeechButton->Clicked.Add(this, &UILobby_SpeechBalloon::RenewalSpeech);
    GetComponent<Image>()->SetAlpha(0);
    Speech->SetText("");
}

void UILobby_SpeechBalloon::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_UI_Hide, Event_Audio_Voice_LastOne_Length, Event_TextManager_ChangedLanguage});
}

void UILobby_SpeechBalloon::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_UI_Show:
        if (!LetsVoiceGoOn(data.As<String>())) SendMessageImmediate(Call_Audio_Stop_Voice_LastOne);
        break;
    case Event_UI_Hide:
        if (data.As<String>() == WindowUIName::Lobby) Stop();
        break;
    case Event_Audio_Voice_LastOne_Length:
        // The exchange lets one request start one fade; a length reported while this balloon is
        // waiting for none is ignored.
        if (std::exchange(_voiceReady, false)) FadeProduction(data.As<float>().value_or(0));
        break;
    // Rewrites the present line with the new language's text and line limit, without speaking it
    // again.
    case Event_TextManager_ChangedLanguage: return WriteLine();
    default: break;
    }
}

void UILobby_SpeechBalloon::SetSpeech(bool force, int zovurariID, const String& stringKey, int startIndex, bool first) {
    // Stored before the early return, so that a click finds the right character's lines even when
    // the greeting is skipped.
    _currentZovurariID = zovurariID;
    _currentSpeechKey = stringKey;
    if (!force && UIStateInfoManager::ContainsKey(LastLine)) return;

    Stop();
    _currentIndex = startIndex < MaxString ? startIndex + 1 : 1;
    UIStateInfoManager::SetInfo(LastLine, _currentIndex);
    ShowSpeech(first ? FirstShowDelay : 0, first);
}

void UILobby_SpeechBalloon::RenewalSpeech() {
    if (_currentSpeechKey.IsEmpty()) return;
    const int lastLine = UIStateInfoManager::GetInfo(LastLine).As<int>().value_or(0);
    // Forced, since LastLine is normally set by now and would otherwise end the call.
    SetSpeech(true, _currentZovurariID, _currentSpeechKey, lastLine, false);
}

void UILobby_SpeechBalloon::ShowSpeech(float delay, bool first) {
    if (delay <= 0) return ShowSpeechCoroutine(first);
    // The handle is kept so that Stop can call off a line that has not appeared yet.
    _comingLine = After(this, delay, Clock::Real, [this, first] { ShowSpeechCoroutine(first); });
}

void UILobby_SpeechBalloon::ShowSpeechCoroutine(bool first) {
    _lineKey = first ? GameUtil::GetZovurari_LoginSpeechTextKey(GameUtil::GetCharacter_ResourceKey(_currentZovurariID))
                     : String(_currentSpeechKey + std::to_string(_currentIndex));
    WriteLine();
    const bool hasText = !Speech->GetText().IsEmpty();
    GetGameObject()->SetActive(hasText);
    // Voice and fade both begin in Speak, so during the tutorial the line is written but neither
    // is started.
    if (hasText && !TutorialDataManager::Instance()->IsTutorialPlay) Speak(first);
}

void UILobby_SpeechBalloon::WriteLine() {
    Speech->SetText(BreakLines(TextManager::GetText(_lineKey), GetLineLimit()));
}

void UILobby_SpeechBalloon::Speak(bool first) {
    const String voice = GetVoiceName(first);
    // Set before the request, because that message is sent immediately and the length may be
    // reported before the call returns.
    _voiceReady = !voice.IsEmpty();
    if (_voiceReady) SendMessageImmediate(Call_Audio_Voice_LastOne, voice);
    else FadeProduction(DefaultDelayTime);
}

String UILobby_SpeechBalloon::GetVoiceName(bool first) const {
    const auto voices = Table_Manager::Instance()->GetData<Table_Voice>(_currentZovurariID);
    if (!voices) return nullptr;
    if (first) return voices->ui_login;
    const List<String> names = Strings::Split(voices->ui_base, "#");
    return names.HasIndex(_currentIndex - 1) ? names[_currentIndex - 1] : nullptr;
}

int UILobby_SpeechBalloon::GetLineLimit() const {
    switch (TextManager::CurrentLanguage()) {
    case TextManager::Language::EN: return MaxHorizonCount_Eng;
    case TextManager::Language::JA: return MaxHorizonCount_Jap;
    case TextManager::Language::TW: return MaxHorizonCount_Taw;
    default: return MaxHorizonCount_Kor;
    }
}

void UILobby_SpeechBalloon::FadeProduction(float delay) {
    const Ref<Image> balloon = GetComponent<Image>();
    // An earlier fade-out still waiting would otherwise hide the new line too soon.
    for (const Tween& fade : {_mySeq, delay1, delay2}) fade.Stop();
    _mySeq = Tween::Together({Tween::Fade(balloon, 1, FadeTime), Tween::Fade(Speech, 1, FadeTime)});

    // Counted from now, with the fade-in included: a voice of 3 seconds starts the fade-out 3
    // seconds from here. A length of zero or less falls back to the default.
    const float seconds = delay > 0 ? delay : DefaultDelayTime;
    delay1 = Tween::Fade(balloon, 0, FadeTime).WithDelay(seconds);
    delay2 = Tween::Fade(Speech, 0, FadeTime).WithDelay(seconds);
}

void UILobby_SpeechBalloon::Stop() {
    for (const Tween& tween : {_comingLine, _mySeq, delay1, delay2}) tween.Stop();
    // Stopped tweens leave the alpha wherever they had brought it, so both are set to 0 by hand.
    GetComponent<Image>()->SetAlpha(0);
    Speech->SetAlpha(0);
    SendMessageImmediate(Call_Audio_Stop_Voice_LastOne);
}
