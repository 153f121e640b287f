/*
 * Plays the unlock animation with the input locked and, once it has run out, closes the screen and
 * goes on to a tutorial, a help page, both or neither. The two ids arrive by message and are first
 * read in `Finish`, so they have to come before the animation ends. An id that does not arrive
 * stays 0, and its step is left out.
 */
#include "game/screens/lobby/unlock/UIContentsUnlock.h"

#include "engine/anim/Animator.h"
#include "game/content/audio/Audio.h"
#include "game/player/TutorialDataManager.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

void UIContentsUnlock::AwakeImpl() {
    MessageListener::AwakeImpl();
    SendMessageImmediate(Call_Audio_PlayFX, Audio::ui_open_contents_new);
}

void UIContentsUnlock::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_ContentUnlock_SetTutorial, Call_ContentUnlock_SetTooltip});
}

void UIContentsUnlock::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Call_ContentUnlock_SetTutorial) _tutorialID = data.As<int>().value_or(0);
    if (msgID == Call_ContentUnlock_SetTooltip) _tooltipID = data.As<int>().value_or(0);
}

// Not sooner: showing a screen frees the input.
void UIContentsUnlock::OnFirstFrame() {
    SendMessageImmediate(Call_InputEvent_Lock);
}

void UIContentsUnlock::OnFrame() {
    // A normalized time of 1 is the end of the animation.
    if (UnlockAnimator && UnlockAnimator->GetNormalizedTime() >= 1) Finish();
}

void UIContentsUnlock::Finish() {
    UnlockAnimator->GetGameObject()->SetActive(false);
    CloseScreen();
    // The id goes into the manager before the two messages, as they carry none themselves.
    if (_tutorialID > 0) {
        TutorialDataManager::Instance()->Set(_tutorialID);
        SendMessageImmediate(Call_UI_Push_Tutorial);
        SendMessageImmediate(Call_Tutorial_TutorialStart);
    }
    // A tutorial does not rule out this step, as the ids are independent. With a help page no
    // unlock is sent from here, because showing a screen frees the input.
    if (_tooltipID < 1) return SendMessage(Call_InputEvent_Unlock);
    OpenPopup(WindowUIName::Help, {{Event_Help_Tab_Change, _tooltipID}}, Timing::AtOnce);
}

void UIContentsOpen::AwakeImpl() {
    MessageListener::AwakeImpl();
    for (const Ref<GameObject>& content : Contents) content->SetActive(false);
}

void UIContentsOpen::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Call_ContentOpen_Set);
}
