/*
 * Keeps a running tally for each fighter of a battle and turns it into a report on request. The
 * ready messages enter the fighters and the power of both teams, HP and death messages add to the
 * tallies in `_infos`, and the result messages fill in time, winner and names. The report only
 * reads what has gathered so far, so a request before the result finds the initial or earlier
 * values there. A second, separate listener counts the skills that the ally side uses and answers
 * requests from its own record.
 */
#include "game/battle/flow/BattleStatisticsController.h"

#include "engine/types/Json.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/messages/Msg_BattleStaistics.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/core/LogManager.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/teams/Data_Team_Enemy.h"
#include "game/player/teams/Data_Team_Monster.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"

using enum MessageID;

namespace {

using TeamInfo = Msg_BattleStaistics::TeamInfo;
using MemberInfo = TeamInfo::MemberInfo;

// Only a Data_Character_Zovurari has a grade to report; for other fighters the cast yields nothing
// and Grade keeps the value that IDInfo starts with.
Ref<MemberInfo::IDInfo> Identify(const Ref<Data_Character>& fighter) {
    const auto info = New<MemberInfo::IDInfo>();
    info->ID = fighter->ID();
    if (const auto character = fighter.As<Data_Character_Zovurari>()) info->Grade = int(character->Grade());
    return info;
}

// Needs `Target` to be set, which GetInfo sees to for each entry it creates. A victim appears
// once, because `Kills` is keyed by the fighter.
Ref<MemberInfo> ToMember(const BattleStatisticsController::HpVarianceInfo& counts) {
    const auto member = New<MemberInfo>();
    member->Info = Identify(counts.Target);
    for (const auto& victim : counts.Kills.Keys()) member->KillInfos.Add(Identify(victim));
    member->Value = {counts.Hit, counts.Damage, counts.Heal};
    member->IsDead = counts.Dead;
    return member;
}

Ref<TeamInfo> MakeTeam(int power, const String& name, const String& guildName) {
    const auto team = New<TeamInfo>();
    team->Power = power;
    team->Name = name;
    team->GuildName = guildName;
    return team;
}

// The result names the opponent by user id alone, so the full entry is looked up among the listed
// enemies. Without PvPData there is no list to search, and SetArenaOutcome then leaves the enemy's
// names as they are.
Ref<Data_PvPEnemy> FindOpponent(const Msg_PvPBattleResultInfo& result) {
    if (!result.PvPData) return nullptr;
    return result.PvPData->Enemies.Find([&](const auto& enemy) { return enemy->UserID == result.EnemyUserID; });
}

} // namespace

// Each id listed here has its case in OnMessage; a new message needs both.
void BattleStatisticsController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Info_UserData, Call_Battle_Stage_Ready, Call_PvPBattle_Ready, Event_Battle_Info_Hp,
                 Event_Battle_Info_Death});
    AddListener({Event_Battle_GameResult_Info, Event_PvPBattle_EndInfo, Event_PvPBattle_GameResult_Info,
                 Request_BattleStaistics_Info, Request_BattleStaistics_JsonInfo});
}

void BattleStatisticsController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    // Kept for the arena results, which are credited to this user; the stage result brings its own
    // UserData. It has to arrive before an arena result for the player's names to be filled in.
    case Event_Info_UserData: _userData = data.As<Data_User>(); return;
    case Call_Battle_Stage_Ready: return RegisterStage(data.As<Msg_BattleStageReady>());
    case Call_PvPBattle_Ready: return RegisterArena(data.As<Msg_BattlePvPReady>());
    case Event_Battle_Info_Hp: return CountHp(data.As<Msg_BattleCharacterHpVarianceInfo>());
    case Event_Battle_Info_Death: return CountDeath(data.As<Msg_BattleCharacterDeathInfo>());
    case Event_Battle_GameResult_Info:
        if (const auto result = data.As<Msg_BattleResultInfo>())
            SetOutcome(result->PlaySecond, result->Win, result->UserData);
        return;
    case Event_PvPBattle_EndInfo:
        if (const auto match = data.As<Msg_PvPBattleResultInfo>()) SetArenaOutcome(match, match->PvPEnemyData);
        return;
    case Event_PvPBattle_GameResult_Info:
        // A 3vs3 result is passed over here. For the others the opponent is found by id, whereas
        // the end message above brings the enemy's data along.
        if (const auto result = data.As<Msg_PvPBattleResultInfo>(); result && !result->PvP3vs3)
            SetArenaOutcome(result, FindOpponent(*result));
        return;
    case Request_BattleStaistics_Info:
        return SendMessageImmediate(Response_BattleStaistics_Info, CreateBattleStaisticsMessageData());
    case Request_BattleStaistics_JsonInfo:
        return SendMessageImmediate(Response_BattleStaistics_JsonInfo, Json::Write(CreateBattleStaisticsMessageData()));
    default: return;
    }
}

// Creates the entry on first sight and finds the same one afterwards, so callers add to it
// directly. TryAdd succeeds only for a new key, which is when `Target` has to be set; a known
// fighter keeps its counts.
Ref<BattleStatisticsController::HpVarianceInfo> BattleStatisticsController::GetInfo(const Ref<Data_Character>& target) {
    if (!target) {
        LogManager::LogError("Staistics GetInfo");
        return nullptr;
    }
    if (_infos.TryAdd(target, New<HpVarianceInfo>())) _infos[target]->Target = target;
    return _infos[target];
}

// Entering the monsters of all waves up front puts those that never act into the report too, with
// zeros. They need no side set, since a new entry starts with `Ally` false.
void BattleStatisticsController::RegisterStage(const Ref<Msg_BattleStageReady>& ready) {
    if (!ready) return;
    _allyPower = ready->AllyTeamData->Power();
    _enemyPower = ready->StageData->MonsterPower();
    RegisterTeam(ready->AllyTeamData, true);
    for (const auto& wave : ready->StageData->MonsterTeams().Values())
        for (const auto& monster : wave->Monsters) GetInfo(monster->MonsterData);
}

void BattleStatisticsController::RegisterArena(const Ref<Msg_BattlePvPReady>& ready) {
    if (!ready) return;
    _allyPower = ready->GetAllyTeam()->Power();
    _enemyPower = ready->GetEnemyTeam()->Power();
    RegisterTeam(ready->GetAllyTeam(), true);
    RegisterTeam(ready->GetEnemyTeam(), false);
}

// Empty slots are skipped, which also keeps GetInfo from logging an error for them.
void BattleStatisticsController::RegisterTeam(const Ref<Data_Team_Characters>& team, bool ally) {
    for (const auto& member : team->Zovuraris())
        if (member) GetInfo(member)->Ally = ally;
}

// Caster and target must both be there before anything is counted, so a change that lacks one of
// them alters no total.
void BattleStatisticsController::CountHp(const Ref<Msg_BattleCharacterHpVarianceInfo>& change) {
    const auto caster = change ? GetInfo(change->Caster) : nullptr;
    const auto target = caster ? GetInfo(change->Target) : nullptr;
    if (!target) return;
    if (change->Value > 0) {
        // Healing is credited to the giver alone; the one healed gets no count.
        caster->Heal += change->Value;
    } else {
        // The value is negative or 0 here, so subtracting adds: -30 raises the caster's `Hit` and
        // the target's `Damage` by 30 each.
        caster->Hit -= change->Value;
        target->Damage -= change->Value;
    }
}

// Counts only a death that has both an attacker and a target. A repeated message for the same pair
// still leaves one kill.
void BattleStatisticsController::CountDeath(const Ref<Msg_BattleCharacterDeathInfo>& death) {
    const auto target = death && death->Attacker ? GetInfo(death->Target) : nullptr;
    if (!target) return;
    GetInfo(death->Attacker)->Kills.Set(death->Target, true);
    target->Dead = true;
}

// Time and winner are taken in any case; without a user the names stay as they were.
void BattleStatisticsController::SetOutcome(int seconds, bool win, const Ref<Data_User>& user) {
    _battleTime = seconds;
    _isWin = win;
    if (!user) return;
    _userName = user->UserName;
    _userGuildName = user->GuildName;
}

void BattleStatisticsController::SetArenaOutcome(const Ref<Msg_PvPBattleResultInfo>& result,
                                                 const Ref<Data_PvPEnemy>& enemy) {
    SetOutcome(result->PlaySecond, result->Win, _userData);
    if (!enemy) return;
    _enemyName = enemy->Name;
    _enemyGuildName = enemy->GuildName;
}

Ref<Msg_BattleStaistics> BattleStatisticsController::CreateBattleStaisticsMessageData() const {
    const auto record = New<Msg_BattleStaistics>();
    record->AllyTeam = MakeTeam(_allyPower, _userName, _userGuildName);
    record->EnermyTeam = MakeTeam(_enemyPower, _enemyName, _enemyGuildName);
    record->Time = _battleTime;
    record->IsWin = _isWin;
    // `Ally` alone decides the team, so both teams have to exist before this loop shares out the
    // members.
    for (const auto& counts : _infos.Values())
        (counts->Ally ? record->AllyTeam : record->EnermyTeam)->Members.Add(ToMember(*counts));
    return record;
}

// Both branches of OnMessage rely on this record, so it is made on waking.
void BattleStageSkillCheckController::AwakeImpl() {
    MessageListener::AwakeImpl();
    _checkData = New<Msg_BattleStageSkillUseInfo>();
}

void BattleStageSkillCheckController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_ActionSkill, Request_Battle_SkillUseInfo});
}

void BattleStageSkillCheckController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Request_Battle_SkillUseInfo) return SendMessageImmediate(Response_Battle_SkillUseInfo, _checkData);

    const auto skill = data.As<Msg_BattleSkill>();
    if (!skill || !skill->Character || skill->Character->GroupID != CharacterGroupID::Ally) return;
    // The last skill is overwritten while the counts add up: uses of 7, 7 and 9 leave 9 as the
    // final skill, with counts of 2 and 1.
    _checkData->FinalSkillID = skill->SkillData->ID();
    ++_checkData->SkillCountInfos.GetOrAdd(_checkData->FinalSkillID);
}
