/*
 * Drives the title screen by messages. When touching is possible the label starts to pulse and the
 * button comes on; a touch switches the button off again. The end of the login sync, not the touch
 * itself, starts a short wait and then the move to a tutorial or the lobby.
 */
#include "game/ui/directions/UIDirection_Intro.h"

#include "engine/anim/Tween.h"
#include "engine/scene/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/player/TutorialDataManager.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

constexpr float PulseSeconds = 0.5f; // each way
constexpr float DimAlpha = 0.2f;
constexpr float SecondsAfterLogin = 2;

} // namespace

void UIDirection_Intro::AwakeImpl() {
    UIDirection_Base::AwakeImpl();
    Button->GetGameObject()->SetActive(false);
    TouchToStart->SetAlpha(0);
}

void UIDirection_Intro::AddMessageListener() {
    UIDirection_Base::AddMessageListener();
    AddListener({Event_Intro_OnClick_TouchToStart, Event_Login_SyncEnd, Event_Intro_TouchToStart_Ready});
}

void UIDirection_Intro::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIDirection_Base::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Intro_TouchToStart_Ready:
        // Ends any pulse already running, so a repeated message does not leave two chains fading
        // the same label.
        Tween::StopAllOf(TouchToStart);
        Pulse(true);
        Button->GetGameObject()->SetActive(true);
        break;
    case Event_Intro_OnClick_TouchToStart: return Button->GetGameObject()->SetActive(false);
    case Event_Login_SyncEnd:
        // The exchange returns the old value, so only the first sync schedules MoveOn and later
        // ones change nothing.
        if (!std::exchange(_next, true)) After(this, SecondsAfterLogin, Clock::Game, &UIDirection_Intro::MoveOn);
        break;
    default: break;
    }
}

// Each fade starts the opposite one when it completes, so the alpha swings between 1 and 0.2, one
// second for a full round, until the label's tweens are stopped.
void UIDirection_Intro::Pulse(bool brighter) {
    Tween::Fade(TouchToStart, brighter ? 1 : DimAlpha, PulseSeconds).OnComplete(this, [this, brighter] {
        Pulse(!brighter);
    });
}

void UIDirection_Intro::MoveOn() {
    const Ref<TutorialDataManager> tutorials = TutorialDataManager::Instance();
    // Test mode is checked first and so takes precedence over whatever CheckFirstTutorial would
    // answer.
    if (tutorials->IsTestMode) SendMessageImmediate(Call_Tutorial_FirstTutorialStart_Manual);
    else if (tutorials->CheckFirstTutorial()) SendMessageImmediate(Call_Tutorial_FirstTutorialStart);
    else SetScreen(WindowUIName::Lobby, {}, Timing::AtOnce);
}
