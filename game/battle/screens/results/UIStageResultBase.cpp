/*
 * Takes a stage's result from the end of the battle to the server's answer. The battle's info is
 * kept and the skill use asked for; the reply to that takes over the result and reports it. A
 * tower stage that was already cleared is not reported, and its cleared result is requested
 * instead. Either way the answer comes back as a message and goes to the derived screen's
 * ShowAnswer, provided a result has been taken over before.
 */
#include "game/battle/screens/results/UIStageResultBase.h"

#include "engine/ui/Label.h"
#include "game/battle/flow/BattleStateMgr.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/battle/screens/results/UIBattleResultAutoNextPlay.h"
#include "game/core/GameTypes.h"
#include "game/core/TextManager.h"
#include "game/core/TimeManager.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/TutorialDataManager.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;
using Network::Packet_StageComplete;

namespace {

// The second value is a position in EventIcons, so the icons have to be listed in this order.
constexpr std::pair<Type_GameEvent, int> EventIndexByType[] = {
    {Type_GameEvent::HeartReduce, 0},
    {Type_GameEvent::StageGold, 1},
    {Type_GameEvent::StageItem, 2},
    {Type_GameEvent::HeartReduceTower, 3},
};

} // namespace

void UIStageResultBase::AwakeImpl() {
    UIBattleResultBase::AwakeImpl();
    // The result runs at normal speed, whatever base speed was set before it.
    TimeManager::SetBaseSpeed(1);
}

void UIStageResultBase::AddMessageListener() {
    UIBattleResultBase::AddMessageListener();
    AddListener({Event_Battle_GameResult_Info, Response_Battle_SkillUseInfo, Event_Battle_GameResult_NetInfo,
                 Response_PhantomTower_ClearedResult, Response_GameEvent_List});
}

void UIStageResultBase::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleResultBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_GameResult_Info:
        // Has to be stored before the request goes out: the reply is ignored while there is no
        // result info, and it may come within the immediate call.
        _resultInfo = data.As<Msg_BattleResultInfo>();
        return SendMessageImmediate(Request_Battle_SkillUseInfo);
    case Response_Battle_SkillUseInfo:
        if (const auto skillUse = data.As<Msg_BattleStageSkillUseInfo>(); skillUse && _resultInfo)
            ReportBattle(skillUse);
        break;
    case Event_Battle_GameResult_NetInfo:
    case Response_PhantomTower_ClearedResult:
        if (const auto answer = data.As<Msg_BattleResultNetInfo>(); answer && _resultPacket) {
            // Set first, so that ShowAnswer already finds the answer marked as received.
            _answered = true;
            ShowAnswer(answer);
        }
        break;
    case Response_GameEvent_List: return UpdateEventIcons(_stageData, data.As<List<Ref<GameEventInfo>>>());
    default: break;
    }
}

bool UIStageResultBase::TakeResult(const Ref<Msg_BattleResultInfo>& result) {
    // The exchange sets the flag and returns its old value. The first call reads false and goes
    // on; each later call reads true and leaves, so the jingle and the report cannot happen twice.
    if (std::exchange(_resultPacket, true)) return false;
    _battleTeam = result->BattleTeam;
    _stageID = result->StageID;
    _userData = result->UserData;

    const auto stage = Table_Manager::Instance()->GetData<Table_Stage>(_stageID);
    StageName->SetText(stage ? TextManager::GetText(stage->stage_name) : "");
    PlayJingle(IsVictory());
    return true;
}

void UIStageResultBase::ReportBattle(const Ref<Msg_BattleStageSkillUseInfo>& skillUse) {
    if (!TakeResult(_resultInfo)) return;
    // The stage can be looked up only now, because TakeResult is what fills in the id.
    _stageData = Table_Manager::Instance()->GetData<Table_Stage>(_stageID);
    _clearedTowerStage = _resultInfo->ClearedPhantomTower;
    // Leaves before the report and before the request for events, so a replayed tower stage makes
    // neither.
    if (_clearedTowerStage) return SendMessage(Request_PhantomTower_ClearedResult);

    Report(MakeReport(skillUse));
    AskForEvents();
}

Ref<Network::Packet_Base> UIStageResultBase::MakeReport(const Ref<Msg_BattleStageSkillUseInfo>& skillUse) const {
    const auto packet = New<Packet_StageComplete>(_stageID);
    packet->Request->star = IsVictory() ? 1 : 0;
    packet->Request->playtime = _resultInfo->PlaySecond;
    packet->Request->final_skill_id = skillUse->FinalSkillID;
    // Without a record the packet keeps its own default for this field.
    if (const auto record = BattleStateMgr::Instance()->s_DictStage) packet->Request->custom = record;

    for (const auto& [id, count] : skillUse->SkillCountInfos) {
        const auto skill = New<Packet_StageComplete::Skills>();
        skill->skill_id = id;
        skill->count = count;
        packet->Request->skills.Add(skill);
    }
    return packet;
}

void UIStageResultBase::OnReportRefused() {
    UIBattleResultBase::OnReportRefused();
    // A repeat run must not go on from a battle whose report was refused.
    RepeatRun::End();
}

void UIStageResultBase::AskForEvents() {
    if (!TutorialDataManager::Instance()->IsTutorialPlay) SendMessageImmediate(Request_GameEvent_List);
}

void UIStageResultBase::UpdateEventIcons(const Ref<Table_Stage>& stageData, const List<Ref<GameEventInfo>>& events) {
    // There is no stage data for a sweep, nor before the battle is reported. An event list that
    // arrives then changes nothing.
    if (!stageData) return;
    for (const auto& [type, index] : EventIndexByType) {
        // A tower stage tries all four entries, any other stage only positions 0 to 2.
        if (type == Type_GameEvent::HeartReduceTower && stageData->stage_type != int(Type_Stage::Tower)) continue;
        const auto runs = [&](const auto& event) { return event->IsActive() && event->EventInfo->type == int(type); };
        // A screen may have fewer icons than the table has entries; those without an icon are
        // skipped.
        if (EventIcons.HasIndex(index) && events.Exists(runs)) EventIcons[index]->SetActive(true);
    }
}
