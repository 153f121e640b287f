#include "game/ui/curtains/UISceneChangeAction.h"

#include "engine/anim/Skeleton.h"
#include "engine/ui/Image.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/start/GameInit.h"

namespace {

/// The way to the title passes two curtains. Nothing goes on while one closes, so there it takes only a frame.
constexpr float ClosingSpeedAtStart = 30;

bool IsStarting() {
    const Ref<GameInit> init = GameInit::Instance();
    return init && init->cover->GetGameObject()->IsActive();
}

} // namespace

void UISceneChangeAction::AwakeImpl() {
    MessageListener::AwakeImpl();
    ScreenFx->Completed.Add(this, &UISceneChangeAction::EndTrackEntryDelegate);
}

void UISceneChangeAction::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(
        {MessageID::Call_Scene_Load, MessageID::Event_SceneChange_Start_ActionBegin, MessageID::Event_SceneChange_End});
}

void UISceneChangeAction::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const bool shown = ScreenFx->GetGameObject()->IsActive();
    switch (msgID) {
    case MessageID::Call_Scene_Load: MessageManager::SendMessage(MessageID::Event_SceneChange_Start); [[fallthrough]];
    case MessageID::Event_SceneChange_Start_ActionBegin:
        if (!shown) Play(Animaiton_ScreenIn);
        break;
    case MessageID::Event_SceneChange_End:
        if (shown && !_animation) Play(Animaiton_ScreenOut);
        break;
    default: break;
    }
}

void UISceneChangeAction::Play(const String& animation) {
    _animation = true;
    SendMessageImmediate(MessageID::Call_InputEvent_Lock);
    ScreenFx->GetGameObject()->SetActive(true);
    ScreenFx->TimeScale = animation == Animaiton_ScreenIn && IsStarting() ? ClosingSpeedAtStart : 1;
    ScreenFx->Play(animation);
}

void UISceneChangeAction::EndTrackEntryDelegate(const Ref<TrackEntry>& trackEntry) {
    _animation = false;
    if (trackEntry->GetName() == Animaiton_ScreenIn)
        return MessageManager::SendMessage(MessageID::Event_SceneChange_Start_ActionEnd);
    ScreenFx->ClearTracks();
    ScreenFx->GetGameObject()->SetActive(false);
    MessageManager::SendMessage(MessageID::Event_SceneChange_End_ActionEnd);
}
