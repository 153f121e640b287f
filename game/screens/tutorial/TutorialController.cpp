/*
 * Runs the tutorials as a loop of messages. A start request enters `ChangeScene` or
 * `BeginTutorial`, `Announce` sends out the step that follows, and `ShowStep` receives that same
 * message back and sets the input lock to suit the step. A touch, the end of a story or
 * `Call_Tutorial_Next` then leads to the next announcement, until nothing follows and `Release`
 * lets go of the overlay. TutorialDataManager holds the position in the tutorials;
 * `_currentTutorial` is only the step last announced or shown here.
 */
#include "game/screens/tutorial/TutorialController.h"

#include "game/core/LogManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/scenes/InputEventController.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/story/scenes/UIStoryViewer.h"
#include "game/tables/GuideTables.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

using Tutorials = TutorialDataManager;
using Group = Tutorials::ID_FirstTutorial;

/// On the device only. The gap is what the lesson fills.
void SetFirstTeam(const Ref<Data_Team_Zovurari>& team) {
    if (!team) return;
    const List<int> ids = {Tutorials::Zovurari_Karen, Tutorials::Zovurari_Erica, 0, Tutorials::Zovurari_Sonia};
    // The place in the list is the slot: Karen goes to 0, Erica to 1, Sonia to 3, and a 0 is
    // written to slot 2 over whatever stood there.
    for (int slot = 0; slot < ids.Count(); ++slot) team->SetSlot(slot, ids[slot]);
    team->SetLeader(Tutorials::Zovurari_Erica);
}

} // namespace

void TutorialController::AwakeImpl() {
    MessageListener::AwakeImpl();
    Tutorials::Instance()->Abandon(); // one that a reset has cut short
}

void TutorialController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(
        {Call_Scene_Load, Event_SceneChange_End, Event_UI_Showed, Event_InfoUpdate_UserData, Response_Net_Error});
    // `Event_Tutorial_CurrentInfo` is sent by `Announce` itself, so `ShowStep` runs when the other
    // listeners get the step, not when it is chosen.
    AddListener({Call_Tutorial_FirstTutorialStart, Call_Tutorial_FirstTutorialStart_Manual, Call_Tutorial_TutorialStart,
                 Call_Tutorial_Next, Event_Story_ScenarioEnd, Event_Tutorial_OnClick_Touch,
                 Event_Tutorial_CurrentInfo});
}

void TutorialController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    // Taken from the request, not the arrival, so it also follows the loads that `ChangeScene`
    // asks for. Data that holds no scene name gives None.
    case Call_Scene_Load: _currentSceneName = data.As<SceneName>().value_or(SceneName::None); return;
    case Event_SceneChange_End: return OnSceneReady();
    case Event_UI_Showed: return OnScreenShown(data.ToString());
    case Event_InfoUpdate_UserData: _userData = data.As<Data_User>(); return;
    case Response_Net_Error: return OnRefusal(data);
    // This start puts the group in place first; the manual one goes straight on, as
    // `StartNextGroup` has by then called `SetTestMode` for it.
    case Call_Tutorial_FirstTutorialStart:
        Tutorials::Instance()->Set(Tutorials::Instance()->FirstTutorialType);
        return ChangeScene();
    case Call_Tutorial_FirstTutorialStart_Manual: return ChangeScene();
    case Call_Tutorial_TutorialStart: LogManager::Log("Call_Tutorial_TutorialStart"); return BeginTutorial();
    case Call_Tutorial_Next:
    case Event_Story_ScenarioEnd: return NextTutorial(false);
    case Event_Tutorial_OnClick_Touch: return OnTouch();
    case Event_Tutorial_CurrentInfo: return ShowStep(data.As<Table_Tutorial>());
    default: return;
    }
}

// Beginning

void TutorialController::ChangeScene() {
    // Only the groups from Stage1 up to, but not including, End have a scene to play in. With
    // anything else the tutorial is given up and the lobby is set.
    const auto group = Group(Tutorials::Instance()->FirstTutorialType);
    if (group < Group::Stage1 || group >= Group::End) {
        Tutorials::Instance()->Abandon();
        return SetScreen(WindowUIName::Lobby);
    }

    // Cleared before a scene or screen is asked for, so that the first screen shown afterwards is
    // the one `OnScreenShown` judges.
    _lobbyloaded = false;
    SendMessageImmediate(Call_InputEvent_Lock);
    if (group < Group::Lobby1) return SendMessage(Call_Scene_Load, SceneName::BattleTutorialScene);
    // From another scene the lobby screen is left as a message for after the load, and
    // `OnSceneReady` begins the steps.
    if (_currentSceneName != SceneName::LobbyScene) {
        SendMessage(Call_Scene_MesssageAfterLoad, New<Msg_DeliveryData>(Call_UI_Set, WindowUIName::Lobby));
        return SendMessage(Call_Scene_Load, SceneName::LobbyScene);
    }
    // Already in the lobby, no scene change will call `OnSceneReady`, so its work is done here.
    // The overlay is pushed before the black is asked for, since the black belongs to it.
    SetScreen(WindowUIName::Lobby);
    SendMessageImmediate(Call_UI_Push_Tutorial);
    SendMessageImmediate(Call_Tutorial_EnableBlack);
    BeginFirstTutorial();
}

void TutorialController::OnSceneReady() {
    if (!Tutorials::Instance()->IsTutorialPlay || !Tutorials::Instance()->CheckFirstTutorial()) return;
    SendMessage(Call_InputEvent_Lock);
    SendMessageImmediate(Call_UI_Push_Tutorial);
    BeginFirstTutorial();
}

/// A group in the lobby opens with a step that only waits for it.
void TutorialController::OnScreenShown(const String& screen) {
    // The flag is set before the name is compared, so whichever screen comes first uses up the
    // chance: if that is Gacha, a Lobby shown after it moves nothing on.
    if (!std::exchange(_lobbyloaded, true) && screen == WindowUIName::Lobby) NextTutorial(false);
}

void TutorialController::BeginTutorial() {
    if (Tutorials::Instance()->NextTutorial()) Announce(false);
    else Release();
}

void TutorialController::BeginFirstTutorial() {
    const Ref<Tutorials> tutorials = Tutorials::Instance();
    if (!tutorials->NextFirstTutorial()) return StartNextGroup();
    // The team is filled before the step is announced, so the lesson finds it ready. This
    // overwrites the team at index 0 and is skipped until user data has arrived.
    if (Group(tutorials->CurrentTutorial->tutorial_id) == Group::Lobby2 && _userData)
        SetFirstTeam(_userData->GetTeamByIndex(0));
    Announce(false);
}

// From step to step

void TutorialController::NextTutorial(bool immediate) {
    const Ref<Tutorials> tutorials = Tutorials::Instance();
    // Stories also end and screens also show outside a tutorial; those calls stop here, before the
    // current step is read.
    if (!tutorials->IsTutorialPlay || !tutorials->CurrentTutorial) return;

    // Read from the step being left, because both calls below move the position on.
    const bool isFirst = Type_Tutorial(tutorials->CurrentTutorial->tutorial_type) == Type_Tutorial::FirstStart;
    if (!(isFirst ? tutorials->NextFirstTutorial() : tutorials->NextTutorial()))
        return isFirst ? StartNextGroup() : Release();
    Announce(immediate);
}

void TutorialController::StartNextGroup() {
    const Ref<Tutorials> tutorials = Tutorials::Instance();
    // End means that no group remains. Otherwise the start goes by message, back through
    // `OnMessage` into `ChangeScene`.
    if (Group(tutorials->FirstTutorialType) == Group::End) return Release();
    if (!tutorials->IsTestMode) return SendMessage(Call_Tutorial_FirstTutorialStart);
    tutorials->SetTestMode(tutorials->FirstTutorialType);
    SendMessage(Call_Tutorial_FirstTutorialStart_Manual);
}

void TutorialController::Announce(bool immediate) {
    _currentTutorial = Tutorials::Instance()->CurrentTutorial;
    InputEventController::Hold(this); // a screen that opens meanwhile unlocks the input
    SendTimed(immediate ? Timing::AtOnce : Timing::NextFrame, Event_Tutorial_CurrentInfo, _currentTutorial, this);
}

void TutorialController::ShowStep(const Ref<Table_Tutorial>& step) {
    if (!step) return;
    _currentTutorial = step;
    _storyTouched = false;
    // Steps with a tutorial_id of 0 are shown like the others but not reported.
    if (step->tutorial_id != 0) Tutorials::Instance()->ReportStepStart(step->id);

    // Ahead of what the step opens, which locks the input until it is there.
    const bool holdsInput = step->guide_ui.IsEmpty() && step->story.IsEmpty();
    SendMessageImmediate(holdsInput ? Call_InputEvent_Lock : Call_InputEvent_Unlock);
    // Let go only after the step's own lock or unlock is in force, so that no gap opens between
    // the two.
    InputEventController::Release(this);

    if (step->start_event_key == Tutorials::event_story) {
        // Without a file no story would play and none would end, so the step is passed at once.
        if (step->story.IsEmpty()) return SendMessage(Call_Tutorial_Next);
        ShowStory(step->story);
    }
    SendMessage(Event_Tutorial_StartEvent, step->start_event_key);
}

void TutorialController::OnTouch() {
    if (!_currentTutorial) return;
    // The first touch plays the story, whose end then moves on through `NextTutorial`. A further
    // touch on the same step takes the ordinary way below.
    if (_currentTutorial->touch_event_key == Tutorials::event_story && !std::exchange(_storyTouched, true)) {
        SendMessage(Call_InputEvent_Unlock);
        return ShowStory(_currentTutorial->story);
    }
    SendMessage(Event_Tutorial_TouchEvent, _currentTutorial->touch_event_key);
    SendMessage(Call_Tutorial_Next);
}

void TutorialController::ShowStory(const String& storyFile) {
    UIStoryViewer::PlayOver(storyFile, Timing::AtOnce);
}

// Letting go

/// Any refusal has a dialog, which the player must be able to close. Without its battle the tutorial cannot go on: the
/// next login takes it up again.
void TutorialController::OnRefusal(const Any& packet) {
    if (!Tutorials::Instance()->IsTutorialPlay) return;
    if (!packet.As<Network::Packet_StageStart>()) return SendMessage(Call_InputEvent_Unlock);
    Tutorials::Instance()->Abandon();
    Release();
}

void TutorialController::Release() {
    // With no step kept, `OnTouch` ignores touches that still come in.
    _currentTutorial = nullptr;
    SendMessage(Call_UI_Pop_Tutorial);
    SendMessage(Call_InputEvent_Unlock);
}
