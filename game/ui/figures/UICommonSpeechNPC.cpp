/*
 * Speaks for a screen's host by picking one of its numbered lines at random and giving it out as
 * text and as voice. `SetSpeech` and `SetVoice` both build their keys from `NPCName` and
 * `_curKeyIndex`, so the index has to be chosen before either is called. A click on the button
 * goes through `SetNPCAction` to `ChangeLine`, which waits, chooses anew and calls both.
 */
#include "game/ui/figures/UICommonSpeechNPC.h"

#include "engine/math/Random.h"
#include "engine/scene/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/TextManager.h"
#include "game/ui/figures/UICommonIllustImage.h"

void UICommonSpeechNPC::AwakeImpl() {
    MessageListener::AwakeImpl();
    if (SpeechLabel) SpeechLabel->SetText("");
    _curKeyIndex = Random::Range(1, MaxStringKey + 1);
    if (AutoInit) {
        SetSpeech();
        SetVoice();
    }
    if (AutoIllustSet) IllustImage->SetIllustraion(NPCResourceKey, false, false, false);
}

void UICommonSpeechNPC::AddMessageListener() {
    MessageListener::AddMessageListener();
    if (Button_NPC) Button_NPC->Clicked.Add(this, &UICommonSpeechNPC::SetNPCAction);
    AddListener(MessageID::Event_UI_Hide);
}

void UICommonSpeechNPC::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Event_UI_Hide) SendMessageImmediate(MessageID::Call_Audio_Stop_Voice_LastOne);
}

void UICommonSpeechNPC::SetNPCAction() {
    // Cancels a change that is still waiting, so quick taps restart the delay and lead to one new
    // line.
    StopAllTasks();
    if (GetGameObject()->IsActiveInTree()) Start(ChangeLine());
}

Task UICommonSpeechNPC::ChangeLine() {
    co_await RealSeconds(ActionDelay);
    // The old index lets the loop reject a repeat; with a single line it could never find another,
    // hence the test of `MaxStringKey`.
    const int previous = _curKeyIndex;
    while (MaxStringKey > 1 && _curKeyIndex == previous) _curKeyIndex = Random::Range(1, MaxStringKey + 1);
    SetSpeech();
    SetVoice();
}

void UICommonSpeechNPC::SetSpeech() {
    if (SpeechLabel) SpeechLabel->SetText(TextManager::GetText(fmt::format("ui_{}_line{}", NPCName, _curKeyIndex)));
}

void UICommonSpeechNPC::SetVoice() {
    SendMessage(MessageID::Call_Audio_Voice_LastOne, String(fmt::format("voice_{}_ui_base_{}", NPCName, _curKeyIndex)));
}
