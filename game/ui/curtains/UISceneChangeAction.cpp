/*
 * Turns the messages of a scene change into a closing and an opening curtain, and sends an event
 * when either animation has ended. The curtain plays whatever it is told, so its state is checked
 * here before each call.
 */
#include "game/ui/curtains/UISceneChangeAction.h"

#include "engine/anim/Skeleton.h"
#include "engine/ui/Image.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/start/GameInit.h"
#include "game/ui/curtains/Curtain.h"

using enum MessageID;

namespace {

/// The way to the title passes two curtains. Nothing goes on while one closes, so there it takes only a frame.
constexpr float ClosingSpeedAtStart = 30;

// Counts as starting only while the cover of GameInit is active, and not at all without an
// instance.
bool IsStarting() {
    const Ref<GameInit> init = GameInit::Instance();
    return init && init->cover->GetGameObject()->IsActive();
}

} // namespace

void UISceneChangeAction::AwakeImpl() {
    MessageListener::AwakeImpl();
    _curtain = New<Curtain>(ScreenFx);
}

void UISceneChangeAction::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_Scene_Load, Event_SceneChange_Start_ActionBegin, Event_SceneChange_End});
}

void UISceneChangeAction::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    // The start is announced even if the curtain is not open and the closing is skipped.
    case Call_Scene_Load: MessageManager::SendMessage(Event_SceneChange_Start); [[fallthrough]];
    case Event_SceneChange_Start_ActionBegin:
        // Closing switches the figure on, so a second request finds the curtain no longer open and
        // does not restart the animation.
        if (_curtain->IsOpen()) Close();
        break;
    case Event_SceneChange_End:
        // An end that arrives while the curtain is still closing does nothing, so it has to be
        // sent after the closing has ended.
        if (_curtain->IsClosed()) Open();
        break;
    default: break;
    }
}

void UISceneChangeAction::Close() {
    SendMessageImmediate(Call_InputEvent_Lock);
    ScreenFx->TimeScale = IsStarting() ? ClosingSpeedAtStart : 1;
    _curtain->Close({this, [] { MessageManager::SendMessage(Event_SceneChange_Start_ActionEnd); }});
}

void UISceneChangeAction::Open() {
    SendMessageImmediate(Call_InputEvent_Lock);
    // The closing may have left the speed at 30.
    ScreenFx->TimeScale = 1;
    _curtain->Open({this, [] { MessageManager::SendMessage(Event_SceneChange_End_ActionEnd); }});
}
