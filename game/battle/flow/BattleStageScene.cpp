/*
 * Connects a stage battle with the server, the result screens and the lobby. The ready message
 * starts the clock and is kept for the outcome, the rewards and the ways out. Restart, next stage
 * and exit each begin with TakeWayOut, which holds the input so that a second request is refused;
 * Stay gives the hold back when a way fails. What the lobby should show is written to the shared
 * state before LoadLobby asks for the scene.
 */
#include "game/battle/flow/BattleStageScene.h"

#include "engine/files/Resources.h"
#include "game/battle/Type_Battle.h"
#include "game/battle/flow/BattleStageController.h"
#include "game/battle/flow/BattleStateMgr.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/battle/screens/results/UIBattleResultAutoNextPlay.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/LogManager.h"
#include "game/core/TextManager.h"
#include "game/core/TimeManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/scenes/InputEventController.h"
#include "game/core/scenes/SceneName.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/Data_User.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/tables/StageTables.h"
#include "game/tables/StoryTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;
using State = UIStateInfoManager;

namespace {

/// Which screens the lobby opens again.
std::optional<Type_Battle> GetReturnType(const Data_Stage& stage) {
    // An empty answer makes ReturnTo leave Battle_Type as it stands. The Astron IDs are tested
    // from the fountain down, because each test has only a lower bound and an earlier ether test
    // would also catch the IDs above it.
    switch (stage.StageType) {
    case Type_Stage::GuildRequest: return Type_Battle::GuildRequest;
    case Type_Stage::Tower: return Type_Battle::Tower;
    case Type_Stage::Astron:
        if (stage.StageID >= GameDefine::StageID_Fountain) return Type_Battle::Fountain;
        if (stage.StageID >= GameDefine::StageID_Treasure) return Type_Battle::Treasure;
        if (stage.StageID >= GameDefine::StageID_Ether) return Type_Battle::Ether;
        return std::nullopt;
    default:
        // The list of quick battles has said that it wants the player back.
        if (State::GetInfo(State::Key::Battle_Type).As<Type_Battle>() == Type_Battle::FastMission) return std::nullopt;
        return Type_Battle::Stage;
    }
}

} // namespace

void BattleStageScene::AwakeImpl() {
    BattleSceneBase::AwakeImpl();
    State::SetInfo(State::Key::ForceDay, true);
    // A list of requested stages that is not empty means more battles are to follow, so automatic
    // play is switched on for this one.
    if (!State::GetInfo(State::Key::StageRequests).As<List<int>>().IsEmpty())
        State::SetInfo(State::Key::StageAutoNextPlay, true);
}

void BattleStageScene::OnDestroyImpl() {
    // A battle that is given up is still paused or fast, and its record open.
    if (!_leaving) return;
    // Only LoadLobby sets _leaving, so a scene that is destroyed on another way leaves the speed
    // and the record alone.
    TimeManager::SetOrigin();
    BattleStateMgr::ResetData(false);
}

void BattleStageScene::AddMessageListener() {
    BattleSceneBase::AddMessageListener();
    AddListener({Call_StoryBattle_LoadingStart, Call_Battle_Stage_Ready, Call_Battle_LoadingEnd});
    AddListener({Response_Net_Packet, Response_Net_Error, Request_PhantomTower_ClearedResult});
    AddListener({Call_Battle_Restart, Response_GameEvent_List, Call_Battle_NextStage, Event_Battle_Click_Exit,
                 Call_Scene_Load});
}

void BattleStageScene::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattleSceneBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_StoryBattle_LoadingStart: _storyTableData = data.As<Table_Story_low>(); return;
    case Call_Battle_Stage_Ready: return Begin(data.As<Msg_BattleStageReady>());
    case Call_Battle_LoadingEnd: Start(UnloadUnusedAssets()); return;
    case Response_Net_Packet: AnnounceCompletion(_battleReadyMsg, data); return;
    case Response_Net_Error:
        // The request for a stage has failed and no scene will follow, so the hold taken for it
        // must be given back or the player is stuck.
        if (data.Is<Network::Packet_StageStart>()) Stay();
        return;
    case Request_PhantomTower_ClearedResult:
        return SendMessage(Response_PhantomTower_ClearedResult, CreateNetInfo(_battleReadyMsg));
    case Call_Battle_Restart:
        if (TakeWayOut()) AskForRestart();
        return;
    case Response_GameEvent_List:
        // Lists of events may come without a restart having been asked for; _restart tells which
        // one to act on.
        if (_restart) Restart(data.As<List<Ref<GameEventInfo>>>());
        return;
    case Call_Battle_NextStage:
        if (TakeWayOut()) GoToNextStage();
        return;
    case Event_Battle_Click_Exit:
        if (TakeWayOut()) Exit();
        return;
    case Call_Scene_Load: // whoever has asked for it, a battle would now be paid for and not fought
        _restart = false;
        return InputEventController::Hold(this);
    default: return;
    }
}

void BattleStageScene::Begin(const Ref<Msg_BattleStageReady>& ready) {
    if (!ready) return;
    StartClock();
    _battleReadyMsg = ready;
    State::SetInfo(State::Key::StageType, ready->StageData->StageType);
}

Task BattleStageScene::UnloadUnusedAssets() {
    co_await EndOfFrame();
    co_await Resources::ReleaseUnused();
}

void BattleStageScene::OnPlayTime(int seconds) {
    BattleStateMgr::UpdatePlayTime(seconds);
}

// A stage without a story row gets the result screen. A story battle that is won plays its second
// story if it has one, and otherwise, as after a defeat, the scene is left directly.
void BattleStageScene::OnOutcome(bool win) {
    if (!_battleReadyMsg) return SendMessage(Event_Battle_Click_Exit); // a developer's test has no result
    if (!_storyTableData) ShowStageResult(_battleReadyMsg, win);
    else if (win && !_storyTableData->story_file_name_2.IsEmpty())
        BattleStageController::PlayStory(_storyTableData->story_file_name_2);
    else SendMessage(Event_Battle_Click_Exit);

    BattleStateMgr::EV_StageEnd(win);
    if (!win) return;
    // The mark of an earlier story stage is removed on each victory, and set again only if this
    // was a story stage too. A defeat returns before this and leaves it untouched.
    State::Remove(State::Key::Battle_StoryLowTableResult);
    if (_battleReadyMsg->StageData->StageType == Type_Stage::StoryStage)
        State::SetInfo(State::Key::Battle_StoryLowTableResult, true);
}

bool BattleStageScene::TakeWayOut() {
    // The hold itself is the memory of a way out being taken: the first caller gets true, and a
    // second gets false until Release is called.
    if (InputEventController::IsHeldBy(this)) return false;
    InputEventController::Hold(this);
    _restart = false;
    return true;
}

void BattleStageScene::Stay() {
    InputEventController::Release(this);
    SendMessageImmediate(Call_InputEvent_Unlock); // the button of the next stage has locked it too
}

void BattleStageScene::AskForRestart() {
    Resources::ReleaseUnused();
    SendMessageImmediate(Call_Audio_LoadAudioReset);
    // Set after TakeWayOut, which clears it. The restart goes on in Restart once the list of
    // events arrives.
    _restart = true;
    SendMessage(Request_GameEvent_List);
}

void BattleStageScene::Restart(const List<Ref<GameEventInfo>>& events) {
    InputEventController::Release(this); // until the player turns out to have what it costs
    const int stageID = _battleReadyMsg->StageData->StageID;
    const auto row = Table_Manager::Instance()->GetData<Table_Stage>(stageID);
    if (!row) return LogManager::LogError(fmt::format("stageID:{}", stageID));

    const bool dungeon = Type_Stage(row->stage_type) == Type_Stage::Astron;
    // A dungeon needs a ticket as well as hearts: with 0 tickets the offer opens, with 1 the check
    // goes on to the hearts.
    if (dungeon && _userData->AstronTicket < 1) return OfferTickets();
    // The events count in the cost, which is why the restart waited for them. Hearts equal to the
    // cost are enough: 6 for a cost of 6 passes, 5 does not.
    if (_userData->Heart->Value() < GameUtil::CalculateStageEnergy(_userData, row, events))
        return SendMessageImmediate(Call_Popup_ShowDialog_LackHeart);

    using Start = GameAnalyticsManager::ResourceItemID;
    GameAnalyticsManager::Instance()->GameStartType = dungeon ? Start::DailyRepeatGame : Start::BasicRepeatGame;
    // The hold was released above and is taken anew for the request. This also clears _restart, so
    // another list of events does not ask for the stage twice.
    if (TakeWayOut()) RequestStage(stageID);
}

void BattleStageScene::OfferTickets() {
    if (_userData->GetItemCount(ID_Item::Astron_TicketCharge) >= 1) OpenPopup(WindowUIName::AstroneAlarm);
    else ShowToast(TextManager::GetText("ui_astron_cantenter"), Timing::AtOnce);
}

void BattleStageScene::GoToNextStage() {
    const auto row = _battleReadyMsg->StageData->TableData;
    const auto next = row ? GameUtil::GetNextStageData(_userData, row->id) : nullptr;
    if (!next) return Stay();
    if (Type_Stage(next->stage_type) == Type_Stage::StoryStage) return ReturnToStory();

    // A next stage the player already has data for is shown through the lobby; one without data is
    // requested from here directly.
    if (const auto stage = _userData->GetStageData(next->id)) ReturnTo(stage);
    else RequestStage(next->id);
}

// The caller must already hold the way out. It stays held while the server answers, and an error
// for this packet leads to Stay. The team is the one that fought the battle just ended.
void BattleStageScene::RequestStage(int stageID) {
    const auto packet = New<Network::Packet_StageStart>(stageID);
    packet->Request->team_index = _battleReadyMsg->AllyTeamData->Index;
    SendMessage(Request_Net_Packet, packet);
}

void BattleStageScene::Exit() {
    SendMessageImmediate(Call_Audio_LoadAudioReset);
    Resources::ReleaseUnused();
    // Without a ready message there is no stage to go back to, so this test has to come before the
    // two that read StageData.
    if (!_battleReadyMsg) LoadLobby();
    else if (_battleReadyMsg->StageData->StageType == Type_Stage::StoryStage) ReturnToStory();
    else ReturnTo(_battleReadyMsg->StageData);
}

void BattleStageScene::ReturnToStory() {
    State::SetInfo(State::Key::Battle_Type, Type_Battle::StoryBattle);
    State::SetInfo(State::Key::Battle_StoryLowTableData, _storyTableData);
    LoadLobby();
}

void BattleStageScene::ReturnTo(const Ref<Data_Stage>& stage) {
    State::SetInfo(State::Key::Battle_StageInfo, stage);
    if (const auto type = GetReturnType(*stage)) State::SetInfo(State::Key::Battle_Type, *type);
    LoadLobby();
}

void BattleStageScene::LoadLobby() {
    // Tells OnDestroyImpl to reset the speed and the battle's record when the scene goes.
    _leaving = true;
    _result = true; // the fight may go on while the curtain closes
    RepeatRun::End();
    State::Remove(State::Key::StageAutoNextPlayLevelUp);
    SendMessage(Call_Scene_Load, SceneName::LobbyScene);
}
