/*
 * Counts progress on event missions from the net answers and reports how far each chain of
 * missions has come. `BuildIndexes` has to run first: it sorts the table's steps by condition,
 * which the counting uses, and into chains, which the summary uses. `OnAnswer` turns growth and
 * finished stages into changes of the records held in the user data, and `CreateEventMissionInfo`
 * works out a fresh summary from those records each time. Counting sends no message of its own, so
 * listeners see new values with the next summary.
 */
#include "game/screens/missions/AchievementTermsController.h"

#include "game/core/messages/GoodsMessages.h"
#include "game/net/packets/HeroPackets.h"
#include "game/net/packets/MissionPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/Data_User.h"
#include "game/player/OrDefault.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/tables/EquipmentTables.h"
#include "game/tables/EventTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;
using namespace Network;

namespace {

using Terms = AchievementTermsController;
using Step = Table_Achievement_terms;

// The summary fills in a value only for these conditions. One that is newly counted below has to
// be added here too, or its open steps keep the value a new `MissionInfo` starts with.
constexpr int KnownKinds[] = {
    Terms::World_Skill,       Terms::Stage_Skill,     Terms::World_Character,  Terms::Stage,
    Terms::Stage_Monster,     Terms::Character_Level, Terms::Character_Awaken, Terms::Equipment_Level,
    Terms::Character_Enchant, Terms::Skill_Level,
};

} // namespace

void AchievementTermsController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_Intro_Show, Event_InfoUpdate_UserData, Response_Net_Packet, Response_Net_Error,
                 Request_EventMission_Infos, Request_EventMission_RewardEnableCheck});
}

void AchievementTermsController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_Intro_Show: return BuildIndexes();
    case Event_InfoUpdate_UserData: _userData = data.As<Data_User>(); break;
    case Response_Net_Packet: return OnAnswer(data);
    case Response_Net_Error:
        // Without this, a failed request would count as still under way and block every later one.
        if (data.As<Packet_EventMissions>()) _requestNet = false;
        break;
    case Request_EventMission_Infos:
        // While a request is under way, further askers send none. The answer goes out as a
        // message, so it serves them as well.
        if (!std::exchange(_requestNet, true)) SendMessage(Request_Net_Packet, New<Packet_EventMissions>());
        break;
    case Request_EventMission_RewardEnableCheck:
        return SendMessageImmediate(Response_EventMission_RewardEnableCheck, CanClaimAny());
    default: break;
    }
}

void AchievementTermsController::BuildIndexes() {
    // Emptied first, since a second intro would otherwise enter every row twice.
    _achievementTerms.Clear();
    _mainAchievements.Clear();
    for (const Ref<Step>& row : Table_Manager::Instance()->GetDataList<Step>()) {
        _achievementTerms.GetOrAdd(row->terms_1).Add(row);
        // The row is already indexed by condition at this point, so later steps of a chain are
        // counted as well as the first. If 1 leads to 2 and 2 to 3, row 1 makes the chain 1, 2, 3,
        // and rows 2 and 3 are skipped here. This needs the first step to stand before the others
        // in the table: with 2 ahead of 1, a second chain of 2 and 3 would arise.
        if (CheckAddedAchievement(row->id)) continue;
        const List<Ref<Step>> chain = {row};
        _mainAchievements.Add(row->id, chain);
        AddNextAchievement(row, chain);
    }
}

bool AchievementTermsController::CheckAddedAchievement(int id) const {
    return _mainAchievements.Values().Exists([&](const List<Ref<Step>>& chain) {
        return chain.Exists([&](const Ref<Step>& step) { return step->id == id; });
    });
}

void AchievementTermsController::AddNextAchievement(const Ref<Table_Achievement_terms>& row,
                                                    const List<Ref<Table_Achievement_terms>>& chain) {
    const Ref<Step> next = row->next_id > 0 ? Table_Manager::Instance()->GetData<Step>(row->next_id) : nullptr;
    // The chain ends at a step without a successor. It also ends at one it already holds, as steps
    // that lead back in a circle would otherwise recurse without end.
    if (!next || chain.Contains(next)) return;
    chain.Add(next);
    AddNextAchievement(next, chain);
}

void AchievementTermsController::OnAnswer(const Any& answer) {
    if (answer.As<Packet_EventMissions>()) {
        // An answer that was asked for goes out as the response, and one that came unasked as an
        // event. The mark is cleared before the message is sent, so a listener that asks again at
        // once gets a new request.
        const bool wasAsked = std::exchange(_requestNet, false);
        SendMessageImmediate(wasAsked ? Response_EventMission_Infos : Event_EventMission_Infos,
                             CreateEventMissionInfo());
    }
    if (answer.As<Packet_EventMission>() || answer.As<Packet_EventMissionAllReceive>())
        SendMessageImmediate(Event_EventMission_Infos, CreateEventMissionInfo());

    // The reports above go out even without user data, but there is nowhere to keep a count.
    if (!_userData) return;
    CountGrowth(answer);
    if (const auto stage = answer.As<Packet_StageComplete>()) CountStage(stage);
}

void AchievementTermsController::CountGrowth(const Any& answer) {
    // Null for a packet of another type, so every answer can run through all the tests below. The
    // levels are then read from the hero and not from the packet, so its result has to be in the
    // user data by now.
    const auto heroOf = [&](const auto& packet) { return packet ? _userData->GetZovurari(packet->HeroId) : nullptr; };

    if (const auto hero = heroOf(answer.As<Packet_HeroAwake>()))
        SetAchievement(Character_Awaken, hero->ID(), hero->Awaken);
    if (const auto hero = heroOf(answer.As<Packet_HeroConsumable>()))
        SetAchievement(Character_Level, hero->ID(), hero->Level);
    if (const auto packet = answer.As<Packet_HeroEquipment>(); heroOf(packet) && packet->Response->is_success) {
        const Ref<Data_Equipment> item = heroOf(packet)->GetEquipment(packet->Request->index);
        // Filed under the item's table id and not the hero's, so the same item on another hero
        // writes to the same record.
        if (item && item->TableData) SetAchievement(Equipment_Level, item->TableData->id, item->Level);
    }
    if (const auto packet = answer.As<Packet_ResearchSkill>(); heroOf(packet)) {
        const Ref<Data_Skill> skill = heroOf(packet)->GetSkillDataByIndex(packet->Request->skill_index);
        if (skill) SetAchievement(Skill_Level, skill->ID(), skill->Level);
    }
    // The only growth that is added up: each success counts one. The others store the level
    // reached, so handling the same answer twice does not change them.
    if (const auto packet = answer.As<Packet_HeroEquipmentEnchant>(); packet && packet->Response->is_success)
        SetAchievementValueAdd(Character_Enchant, packet->HeroId, 1);
}

void AchievementTermsController::CountStage(const Ref<Packet_StageComplete>& packet) {
    const auto tables = Table_Manager::Instance();
    const auto stage = tables->GetData<Table_Stage>(packet->StageId);
    if (!stage) return;

    AddAchievement(World_Skill, stage->world_id, packet->Request->final_skill_id.value_or(0), 1);
    // The 0 is compared and not ignored: only steps whose second parameter is 0 match. The same
    // holds for `Stage` and `Stage_Monster` below.
    for (const auto& skill : packet->Request->skills)
        AddAchievement(Stage_Skill, skill->skill_id.value_or(0), 0, skill->count.value_or(0));
    if (const Ref<Data_Team_Zovurari> team = _userData->LastPlayedTeam()) {
        for (const Ref<Data_Character_Zovurari>& hero : team->Zovuraris()) {
            // A team can have empty places.
            if (!hero) continue;
            AddAchievement(World_Character, stage->world_id, hero->ID(), 1);
            SetAchievement(Character_Level, hero->ID(), hero->Level);
        }
    }
    AddAchievement(Stage, stage->id, 0, 1);
    // Counted from the stage's table, one for each placement: an enemy that is placed three times
    // adds 3.
    for (const auto& monster : tables->GetDataList(&Table_Stage_enemy_placement::stage_id, stage->stage_enemy_data))
        AddAchievement(Stage_Monster, monster->enemy_id, 0, 1);
}

void AchievementTermsController::AddAchievement(int condition, int conditionValue1, int conditionValue2, int count) {
    for (const auto& record : GetRecords(condition, conditionValue1, conditionValue2)) record->value += count;
}

void AchievementTermsController::SetAchievement(int condition, int conditionValue1, int value) {
    // Replaces the value, even by a lower one. Here and in `SetAchievementValueAdd`, the second
    // parameter of a step may be anything.
    for (const auto& record : GetRecords(condition, conditionValue1, std::nullopt)) record->value = value;
}

void AchievementTermsController::SetAchievementValueAdd(int condition, int conditionValue1, int value) {
    for (const auto& record : GetRecords(condition, conditionValue1, std::nullopt)) record->value += value;
}

// Returns the records of all steps that match, creating those that do not exist yet. If two steps
// ask for the same stage, 5 times and 10 times, each finished stage counts for both, so the second
// does not start from nothing when the first is completed. Completed steps are not left out, and
// values may grow past their goal. Without user data the list is empty.
List<Ref<EventMissionInfo>> AchievementTermsController::GetRecords(int condition, int value1,
                                                                   std::optional<int> value2) {
    const List<Ref<EventMissionInfo>> records;
    if (!_userData) return records;
    for (const Ref<Step>& row : _achievementTerms.Get(condition)) {
        if (row->terms_1_param_1 != value1 || (value2 && row->terms_1_param_2 != *value2)) continue;
        if (!GetEventMissionInfo(row->id)) {
            _userData->EventMissionInfos.Add(New<EventMissionInfo>());
            _userData->EventMissionInfos.Last()->mission_id = row->id;
        }
        records.Add(GetEventMissionInfo(row->id));
    }
    return records;
}

// Null if nothing has been counted for the step yet, or if there is no user data.
Ref<EventMissionInfo> AchievementTermsController::GetEventMissionInfo(int id) const {
    if (!_userData) return nullptr;
    return _userData->EventMissionInfos.Find([&](const auto& record) { return record->mission_id == id; });
}

// Gives one entry for each chain, showing its first step that is not completed. Take goals of 5,
// 10 and 20 with the first step completed and a count of 12: the entry shows the second step with
// 10, since the value is cut at the goal. Once all three are completed it shows the last step with
// 20, marked complete. A chain holds at least the row it began with, so there is always a last
// step.
Ref<Msg_EventMissionInfo> AchievementTermsController::CreateEventMissionInfo() const {
    const auto recordOf = [&](const Ref<Step>& step) { return OrDefault(GetEventMissionInfo(step->id)); };
    const auto summary = New<Msg_EventMissionInfo>();
    for (const List<Ref<Step>>& chain : _mainAchievements.Values()) {
        const Ref<Step> open = chain.Find([&](const Ref<Step>& step) { return !recordOf(step)->completed; });
        const auto mission = New<Msg_EventMissionInfo::MissionInfo>();
        mission->Index = summary->ProgressMissions.Count();
        mission->TableData = open ? open : chain.Last();
        mission->Complete = !open;
        if (!open) mission->Value = chain.Last()->achievement_count;
        else if (std::ranges::count(KnownKinds, open->terms_1) > 0)
            mission->Value = std::min(recordOf(open)->value, open->achievement_count);
        summary->ProgressMissions.Add(mission);
    }
    return summary;
}

bool AchievementTermsController::CanClaimAny() const {
    return CreateEventMissionInfo()->ProgressMissions.Exists([](const auto& mission) {
        // A finished chain carries its full goal as value and would pass the second test, so it
        // has to be ruled out first.
        return !mission->Complete && mission->Value >= mission->TableData->achievement_count;
    });
}
