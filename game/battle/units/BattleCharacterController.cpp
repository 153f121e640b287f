/*
 * Fighters are created, listed by side and dropped from their list as they die, in answer to
 * messages. The stage subclass instantiates the monsters of each phase beforehand and keeps them
 * by their data object; a monster joins its side's list only when its wave is called, so waves
 * still waiting don't count as standing. The PvP subclass fills the ally and enemy lists together.
 * A death leads to removal, then to a check of the side, then to the announcement that it has
 * fallen. At the outcome the base class records the states of the listed allies before it destroys
 * the listed fighters.
 */
#include "game/battle/units/BattleCharacterController.h"

#include "engine/scene/Transform.h"
#include "game/battle/flow/BattleStateMgr.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/messages/Msg_BattleTutorialReady.h"
#include "game/battle/units/BattleCharacterMonster.h"
#include "game/battle/units/BattleCharacterTeam.h"
#include "game/battle/units/BattleCharacterZovurari.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"
#include "game/core/messages/BattleSetUpMessages.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Enemy.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"

using enum MessageID;

namespace {

/// Where the monsters of later waves wait.
constexpr Vector3 Offstage = {10000, 10000, 10000};

// The test of the AI lets the hands take their graphs before the battle begins.
constexpr float TestAIDelay = 0.1f;
// Longer than TestAIDelay, so that in an AI test the macro message, due at 0.1, goes out before
// the encounter, due at 1.
constexpr float TestEncounterDelay = 1;

// Reduces a mask of groups to one. The order of the array decides: Enemy | Monster gives Enemy,
// and a mask with none of the three bits gives None.
int LowestGroup(int groups) {
    for (const int group : {CharacterGroupID::Ally, CharacterGroupID::Enemy, CharacterGroupID::Monster})
        if (groups & group) return group;
    return CharacterGroupID::None;
}

/// Calls with each member, its slot, and whether it leads.
void ForEachMember(const Ref<Data_Team_Characters>& team, auto call) {
    // The slot is the position in the team, gaps included: a team of A, empty, B calls with slots
    // 0 and 2, so B keeps its place.
    const auto members = team->Zovuraris();
    for (int index = 0; index < members.Count(); ++index)
        if (members[index]) call(members[index], index, members[index] == team->Leader());
}

} // namespace

// Returns a handle to the side's own list, which is why AddCharacter and RemoveCharacter can
// change the side through the result. It takes one group, not a mask; callers that may hold a mask
// go through LowestGroup first.
List<Ref<BattleCharacter>> BattleCharacterController::GetSide(int group) const {
    switch (group) {
    case CharacterGroupID::Ally: return _characterList;
    case CharacterGroupID::Enemy: return _enemyList;
    case CharacterGroupID::Monster: return _monsterList;
    default: return nullptr;
    }
}

// A group without a list is passed over silently.
void BattleCharacterController::AddCharacter(int group, const Ref<BattleCharacter>& character, int skillGage) {
    if (const auto side = GetSide(group)) side.Add(character);
}

// The character must be set, because its name is logged before the side is looked up. The log
// entry says that it died, so this is for deaths and not for moving a fighter elsewhere.
void BattleCharacterController::RemoveCharacter(int group, const Ref<BattleCharacter>& character) {
    LogManager::Instance()->GameLog_Dead(character->Data->Name());
    if (const auto side = GetSide(group)) side.Remove(character);
}

// The copy lets a caller walk the result while deaths go on shortening the side's own list.
List<Ref<BattleCharacter>> BattleCharacterController::GetCharacterList(int group) const {
    return GetSide(LowestGroup(group)).Copy();
}

// Goes by the IsDead flags, not by the length of the list: a fighter that is dead but not yet
// removed doesn't count as standing. A side whose list is empty is all dead too.
bool BattleCharacterController::IsAllDead(int group) const {
    return !GetSide(LowestGroup(group)).Exists([](const auto& fighter) { return !fighter->IsDead; });
}

// A group of None, or a side whose team isn't set in this battle, gives a default vector, so a
// caller can't tell that from a team at that position.
Vector3 BattleCharacterController::GetTeamPos(int group) const {
    const int side = LowestGroup(group);
    if (side == CharacterGroupID::None) return {};
    const auto team = side == CharacterGroupID::Ally ? Ally : side == CharacterGroupID::Enemy ? Enemy : Monster;
    return team ? team->TeamRoot->GetPosition() : Vector3();
}

List<Ref<BattleCharacter>> BattleCharacterController::GetAllCharacterList() const {
    // Without the copy, the enemies and monsters would be appended to the allies' own list.
    const auto all = _characterList.Copy();
    all.AddRange(_enemyList);
    all.AddRange(_monsterList);
    return all;
}

List<Ref<BattleCharacter>> BattleCharacterController::GetAllyList() const {
    return _characterList;
}

// Filled by EndBattle, so it has nothing to tell before the outcome message has come.
List<Ref<BattleStateCharState>> BattleCharacterController::GetAllyListEnd() const {
    return listCharState;
}

// Shared by both subclasses; enemyGroup is the side that this fighter opposes. The creation
// message goes last, so its listeners meet a fighter that has its data and slot, is on its side's
// list and is in the Stand state.
void BattleCharacterController::CreateZovurari(int group, int enemyGroup,
                                               const Ref<Data_Character_Zovurari>& characterData, int index,
                                               bool leader) {
    // A group other than Ally is named and announced as an enemy. Slot 2 gives "Ally2" or
    // "Enemy2".
    const bool ally = group == CharacterGroupID::Ally;
    const auto fighter = Instantiate<BattleCharacterZovurari>(
        ResourceLoad::Instance()->LoadObject(GameDefine::Resource_Zovurari_BaseObject), GetGameObject(),
        fmt::format("{}{}", ally ? "Ally" : "Enemy", index));
    // The last argument is where a monster passes its ConditionScale; characters use 1.
    fighter->Set(group, enemyGroup, characterData, this, leader, 1);
    fighter->SetSlotInfo(index);
    AddCharacter(group, fighter);
    fighter->ChangeState(BattleCharacter::State::Stand);
    SendMessage(ally ? Event_Battle_CreatedAlly : Event_Battle_CreatedEnemy, fighter);
}

// Compares for equality, so it needs a single group; a mask of two would announce nothing.
void BattleCharacterController::AnnounceAllDead(int group) {
    const auto announce = [&](const char* line, MessageID msgID) {
        LogManager::Instance()->GameLog(LogManager::Tag::DEAD, line);
        SendMessage(msgID);
    };
    if (group == CharacterGroupID::Ally) announce("아군 전원 사망", Event_Battle_AllZovurariDead);
    if (group == CharacterGroupID::Enemy) announce("적군 전원 사망", Event_Battle_AllEnemyDead);
    if (group == CharacterGroupID::Monster) announce("몬스터 전원 사망", Event_Battle_AllMonsterDead);
}

void BattleCharacterController::AddMessageListener() {
    // Overrides in the subclasses call this version in turn; if one left that out, the outcome
    // would no longer reach EndBattle.
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_GameResult_Success, Event_Battle_GameResult_Failure});
}

void BattleCharacterController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Event_Battle_GameResult_Success || msgID == Event_Battle_GameResult_Failure) EndBattle();
}

// The states are read first because the second loop destroys the objects they come from. Allies
// that fell earlier were removed from the list and so have no entry here. Clearing at the start
// keeps a second outcome message from adding to the entries of the first.
void BattleCharacterController::EndBattle() {
    listCharState.Clear();
    for (const auto& ally : _characterList) {
        const auto state = New<BattleStateCharState>();
        state->id = ally->Data ? ally->Data->ID() : 0;
        // An ally without data still gets an entry, with id 0 and its state left as constructed.
        if (state->id != 0) state->state = ally->CurrentState;
        listCharState.Add(state);
    }
    for (const auto& fighter : GetAllCharacterList())
        if (fighter) fighter->GetGameObject()->Destroy();
}

void BattleCharacterController::OnFrame() {
    UpdateImpl();
}

// An empty hook, called each frame; a subclass with work to do per frame overrides it instead of
// OnFrame.
void BattleCharacterController::UpdateImpl() {}

void BattleCharacterController_Stage::AddMessageListener() {
    BattleCharacterController::AddMessageListener();
    AddListener({Call_Battle_Tutorial_Ready, Call_Battle_Stage_Ready, Event_Battle_MonsterTeam,
                 Event_Battle_StagePhaseNumber, Event_Battle_DeadMonster, Event_Battle_DeadAlly,
                 Call_Test_Battle_SkillTestReady, Call_Test_Battle_AITestReady});
}

// The base class goes first, so the outcome messages are handled there and fall through to the
// default here. A null payload is turned away either in the case itself or at the top of the
// method it calls.
void BattleCharacterController_Stage::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattleCharacterController::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_Battle_Tutorial_Ready:
        if (const auto ready = data.As<Msg_BattleTutorialReady>()) ReadyStage(ready->AllyTeamData, ready->StageData);
        return;
    case Call_Battle_Stage_Ready:
        // Unlike the tutorial, a stage also drives BattleStateMgr. The fighters are made first,
        // and the pointer to this controller is set after the reset and before EV_StageStart, so
        // the start finds both in place.
        if (const auto ready = data.As<Msg_BattleStageReady>()) {
            ReadyStage(ready->AllyTeamData, ready->StageData);
            BattleStateMgr::ResetData(true);
            BattleStateMgr::Instance()->pBattleCharacterController_Stage = this;
            BattleStateMgr::EV_StageStart();
        }
        return;
    case Event_Battle_MonsterTeam: return CreateMonsters(data.As<Data_Team_Monster>());
    // Arms the announcement again for the new phase. Without this, the fall of the second wave
    // would go unannounced, since the first left the flag true.
    case Event_Battle_StagePhaseNumber: _allMonsterDead = false; return;
    case Event_Battle_DeadMonster: return OnDeadMonster(data.As<BattleCharacter>());
    case Event_Battle_DeadAlly: return OnDeadAlly(data.As<BattleCharacter>());
    case Call_Test_Battle_SkillTestReady: return StartTest(data.As<Msg_Test_SkillTestReady>(), false);
    case Call_Test_Battle_AITestReady: return StartTest(data.As<Msg_Test_SkillTestReady>(), true);
    default: return;
    }
}

void BattleCharacterController_Stage::ReadyStage(const Ref<Data_Team_Zovurari>& team, const Ref<Data_Stage>& stage) {
    CreateAllies(team);
    // Phases count from 1 and the last is included: with three phases, teams 1, 2 and 3 are made
    // ready.
    for (int phase = 1; phase <= stage->PhaseCount(); ++phase) ReadyMonsters(stage->GetPhaseMonsterTeam(phase));
}

void BattleCharacterController_Stage::CreateAllies(const Ref<Data_Team_Zovurari>& team) {
    ForEachMember(team, [&](const auto& member, int index, bool leader) { CreateAlly(member, index, leader); });
}

void BattleCharacterController_Stage::CreateAlly(const Ref<Data_Character_Zovurari>& characterData, int index,
                                                 bool leader) {
    CreateZovurari(CharacterGroupID::Ally, CharacterGroupID::Monster, characterData, index, leader);
}

// The first of two steps for a wave; CreateMonsters is the second. A missing team, or an empty
// slot, readies nothing.
void BattleCharacterController_Stage::ReadyMonsters(const Ref<Data_Team_Monster>& team) {
    const auto monsters = team ? team->SlotCharacterList() : nullptr;
    for (int index = 0; index < monsters.Count(); ++index)
        if (monsters[index]) ReadyMonster(monsters[index], index, team->GetMonsterInfo(index));
}

// The team must hold the same data objects that went through ReadyMonsters, because CreateMonster
// finds the waiting fighter by that object.
void BattleCharacterController_Stage::CreateMonsters(const Ref<Data_Team_Monster>& team) {
    const auto monsters = team ? team->SlotCharacterList() : nullptr;
    for (int index = 0; index < monsters.Count(); ++index)
        if (monsters[index]) CreateMonster(monsters[index], index, team->GetMonsterInfo(index));
}

void BattleCharacterController_Stage::ReadyMonster(const Ref<Data_Character_Monster>& monsterData, int index,
                                                   const Ref<Data_Team_Monster::MonsterInfo>& monsterInfo) {
    // Dereferenced without a check, so each filled slot of a team needs its MonsterInfo.
    const auto& info = *monsterInfo;
    // The first monster of the battle, in slot 2 with X 1 and Z 0, is called "0 Monster[2]_1_0".
    // The increment happens here, so _index is already 1 when the name tag below uses it, and that
    // tag reads "_2/1_1".
    const auto monster = Instantiate<BattleCharacterMonster>(
        ResourceLoad::Instance()->LoadObject(GameDefine::Resource_Monster_BaseObject), GetGameObject(),
        fmt::format("{} Monster[{}]_{}_{}", _index++, index, info.X, info.Z));
    monster->SetSlotInfo(index, info.X, info.Z);
    monster->Set(CharacterGroupID::Monster, CharacterGroupID::Ally, monsterData, this, false,
                 monsterData->ConditionScale());
    monster->SetMonsterInfo(info.RewardGold, info.RewardBoxGrade, info.BossType, info.TurnEndMacro,
                            info.TeamTurnEndMacro);
    if (info.BossType == Type_Boss::None)
        monsterData->SetNameTag(fmt::format("_{}/{}_{}", info.X + 1, info.Z + 1, _index));

    monster->GetTransform()->SetLocalScale(Vector3{1, 1, 1} * monsterData->Scale());
    // Parked far off and switched off until CreateMonster activates it. It isn't put on the side's
    // list yet; if it were, IsAllDead would find it alive and the current wave could not be
    // announced as fallen.
    monster->GetTransform()->SetPosition(Offstage);
    monster->GetGameObject()->SetActive(false);
    // The key that CreateMonster looks up, so one data object stands for one waiting fighter.
    _monsterObjs.Set(monsterData, monster);
    SendMessage(Call_Battle_CreateMonsterInfoMacro, monster);
}

void BattleCharacterController_Stage::CreateMonster(const Ref<Data_Character_Monster>& monsterData, int index,
                                                    const Ref<Data_Team_Monster::MonsterInfo>& monsterInfo) {
    const auto monster = _monsterObjs.Get(monsterData);
    // A monster that was not made ready is skipped, not made on the spot.
    if (!monster) return;
    monster->GetGameObject()->SetActive(true);
    monster->SetReadyMonster();
    // From here on the monster counts as standing. The creation message follows once it is on the
    // list and in the Idle state.
    AddCharacter(CharacterGroupID::Monster, monster);
    monster->ChangeState(BattleCharacter::State::Idle);
    SendMessage(Event_Battle_CreatedMonster, monster);
}

// Sets up a battle without a stage: the one monster team is made ready and brought on in the same
// call, in that order, since the second step relies on the first. The leader skills come before
// the encounter, which a skill test starts at once and an AI test starts after a delay.
void BattleCharacterController_Stage::StartTest(const Ref<Msg_Test_SkillTestReady>& test, bool testsAI) {
    if (!test) return;
    CreateAllies(test->AllyTeamData);
    ReadyMonsters(test->MonsterTeamData);
    CreateMonsters(test->MonsterTeamData);
    SendMessage(Call_Battle_ActionReadyLeaderSkill);
    SendMessage(Call_Battle_ActionLeaderSkill);
    if (!testsAI) return SendMessage(Event_Battle_Encounter);
    SendMessageDelay(Editor_AI_Battle_SetAIMacro, nullptr, TestAIDelay);
    SendMessageDelay(Event_Battle_Encounter, nullptr, TestEncounterDelay);
}

void BattleCharacterController_Stage::OnDeadMonster(const Ref<BattleCharacter>& monster) {
    if (!monster) return;
    RemoveCharacter(CharacterGroupID::Monster, monster);
    // The exchange sets the flag and returns its old value, and is reached only when the side is
    // all dead. If one blow kills three monsters, the first message may already find all three
    // flagged dead and announces it; the other two find the flag true and stay silent.
    if (IsAllDead(CharacterGroupID::Monster) && !std::exchange(_allMonsterDead, true))
        AnnounceAllDead(CharacterGroupID::Monster);
}

void BattleCharacterController_Stage::OnDeadAlly(const Ref<BattleCharacter>& ally) {
    if (!ally) return;
    // The manager hears of the death while the ally is still on the list.
    BattleStateMgr::EV_PhaseAllyDead(ally->Data->ID());
    LogManager::Instance()->GameLog_Dead(ally->Data->Name());
    RemoveCharacter(CharacterGroupID::Ally, ally);
    if (IsAllDead(CharacterGroupID::Ally)) AnnounceAllDead(CharacterGroupID::Ally);
}

void BattleCharacterController_PvP::AddMessageListener() {
    BattleCharacterController::AddMessageListener();
    AddListener({Call_PvPBattle_Ready, Event_Battle_DeadAlly, Event_Battle_DeadEnemy});
}

void BattleCharacterController_PvP::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattleCharacterController::OnMessage(msgID, sender, data);
    // Both the payload type and the message have to match before the two teams are made.
    if (const auto ready = data.As<Msg_BattlePvPReady>(); ready && msgID == Call_PvPBattle_Ready) {
        ForEachMember(ready->GetAllyTeam(), Callback(this, &BattleCharacterController_PvP::CreateAlly));
        ForEachMember(ready->GetEnemyTeam(), Callback(this, &BattleCharacterController_PvP::CreateEnemy));
    }

    const auto dead = data.As<BattleCharacter>();
    if (!dead || (msgID != Event_Battle_DeadAlly && msgID != Event_Battle_DeadEnemy)) return;
    // One path serves both sides: the fighter's own GroupID, not the message, picks the list it
    // leaves and the side that is checked.
    RemoveCharacter(dead->GroupID, dead);
    if (IsAllDead(dead->GroupID)) AnnounceAllDead(dead->GroupID);
}

// The same as in a stage, except that the opponents are characters and not monsters.
void BattleCharacterController_PvP::CreateAlly(const Ref<Data_Character_Zovurari>& characterData, int index,
                                               bool leader) {
    CreateZovurari(CharacterGroupID::Ally, CharacterGroupID::Enemy, characterData, index, leader);
}

void BattleCharacterController_PvP::CreateEnemy(const Ref<Data_Character_Zovurari>& characterData, int index,
                                                bool leader) {
    CreateZovurari(CharacterGroupID::Enemy, CharacterGroupID::Ally, characterData, index, leader);
}
