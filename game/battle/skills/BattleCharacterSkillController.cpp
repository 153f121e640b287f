/*
 * Runs the skill graphs of one fighter. Set builds the graph objects, and battle messages then
 * drive them: a played card goes from ActionSkill through EnableSkill and BeginSkill to the
 * graph's start event, and the end of its run comes back through EndBoltImpl to FinishSkill, which
 * tells the battle. Passive skills stay enabled and receive battle messages as graph events.
 * _currentActiveSkill marks the card in progress; while it is set, a further card is refused. Set
 * has to run first, since messages are ignored until _character is there.
 */
#include "game/battle/skills/BattleCharacterSkillController.h"

#include "engine/files/TextAsset.h"
#include "engine/text/Format.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/skills/BoltMacro_Data.h"
#include "game/battle/skills/BoltMacro_Event.h"
#include "game/battle/skills/BoltMacro_Func.h"
#include "game/battle/skills/BoltMacro_Func_Skill.h"
#include "game/battle/skills/values/CharacterSkillValueInfo.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/content/ResourceLoad.h"
#include "game/core/LogManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/skills/Data_Skill.h"

using enum MessageID;

// Passive skills are left out here because they come in through EanblePassiveSkill. The last
// argument of SetSkill is true for cards and false for the leader skill.
void BattleCharacterSkillController::Set(const Ref<BattleCharacterController>& characterController,
                                         const Ref<BattleCharacter>& character) {
    SetBoltListener(character);
    _character = character;
    _characterController = characterController;
    for (const Ref<Data_Skill>& skill : character->Data->SkillList) {
        if (!skill || skill->Type == Type_Skill::Passive) continue;
        const bool leads = skill->Type == Type_Skill::Leader;
        // A fighter that does not lead gets no object for its leader skill, so _leaderSkill stays
        // null and ActionLeaderSkill does nothing.
        if (leads && !character->IsLeader) continue;
        if (leads) _leaderSkill = skill;
        SetSkill(skill, characterController, character, !leads);
    }
}

// Also false for a null skill and for one whose ID already has an object, so the first object
// built for an ID stays and no second graph is made beside it.
bool BattleCharacterSkillController::SetSkill(const Ref<Data_Skill>& skillData,
                                              const Ref<BattleCharacterController>& characterController,
                                              const Ref<BattleCharacter>& character, bool withTableValues) {
    if (!skillData || _skillDataDic.ContainsKey(skillData->ID())) return false;
    const Ref<TextAsset> graph = ResourceLoad::GetSkillMacro(skillData->MacroPath());
    if (!graph) return false;

    const Ref<GameObject> object = CreateGraphObject(skillData->MacroName(), {graph}, characterController, character);
    if (withTableValues) object->AddComponent<BoltMacro_SkillEditor>();
    _skillDataDic.Add(skillData->ID(), object);
    return true;
}

// Needs Set to have run, because the object is built for the stored fighter and controller. The
// skill is recorded even without a graph, but joins _passiveSkillEvents only when SetSkill has
// just built its object; a repeat is therefore not told of each event twice. Passives run at rank
// 1.
void BattleCharacterSkillController::EanblePassiveSkill(const Ref<Data_Skill>& skillData) {
    _passiveSkills.Add(skillData);
    if (SetSkill(skillData, _characterController, _character, false))
        _passiveSkillEvents.Add(EnableSkill(skillData, 1)->GetComponent<BoltMacro_Event>());
}

Ref<GameObject> BattleCharacterSkillController::CreateTurnEndMacro(
    const String& turnEndName, const String& teamTurnEndName, const Ref<BattleCharacterController>& characterController,
    const Ref<BattleCharacter>& character, Out<Ref<GameObject>> turnEndObject, Out<Ref<GameObject>> teamTurnEndObject) {
    // Cleared first, so a caller that ignores the result still finds null in both after a failure.
    // On success both name the object that is returned, and it is not entered in _skillDataDic.
    turnEndObject = teamTurnEndObject = nullptr;
    const List<Ref<TextAsset>> graphs{ResourceLoad::GetTurnCheckMacro(turnEndName),
                                      ResourceLoad::GetTurnCheckMacro(teamTurnEndName)};
    if (!graphs.First() || !graphs.Last()) return nullptr;

    turnEndObject = teamTurnEndObject = CreateGraphObject("TurnEndCheck", graphs, characterController, character);
    turnEndObject->SetActive(true);
    return turnEndObject;
}

// Switches the object on and hands it the skill and rank. This has to come before the start event,
// since the graph runs as soon as that is fired. A card's object is switched off again in
// EndBoltImpl; for leader and passive skills nothing in this class does so.
Ref<GameObject> BattleCharacterSkillController::EnableSkill(const Ref<Data_Skill>& skillData, int cardRank) {
    const Ref<GameObject> object = GetSkillObject(skillData->ID());
    if (!object) {
        LogManager::LogError(Format("EnableSkill:{0}/{1}", _character->CharacterID(), skillData->ID()));
        return nullptr;
    }
    object->SetActive(true);
    object->GetComponent<BoltMacro_Func_Skill>()->SetBattleBlockSkill(skillData, cardRank);
    return object;
}

bool BattleCharacterSkillController::IsEnableSkill(int skillID) const {
    const Ref<GameObject> object = GetSkillObject(skillID);
    return object && object->IsActive();
}

Ref<GameObject> BattleCharacterSkillController::GetSkillObject(int skillID) const {
    return _skillDataDic.Get(skillID);
}

List<Ref<GameObject>> BattleCharacterSkillController::GetSkillObjects() const {
    return _skillDataDic.Values();
}

// Apart from the two skill requests and Event_Battle_BeginTeamTurn, each message listed here has a
// case in TellPassiveSkill. A new one for the passives needs an entry in both places.
void BattleCharacterSkillController::AddMessageListener() {
    BoltMacro_Listener::AddMessageListener();
    AddListener({Event_Battle_ActionSkill, Call_Battle_ActionLeaderSkill, Event_Battle_ZovurariTeamAppearance,
                 Event_Battle_MonsterTeamAppearance, Event_Battle_Encounter, Event_Battle_StagePhaseEnd,
                 Event_Battle_BeginTeamTurn, Event_Battle_BeginTeamTurnNumber, Event_Battle_EndTeamTurn,
                 Event_Battle_BeginTurn, Event_Battle_EndTurnReady});
}

void BattleCharacterSkillController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    // A dead fighter takes no cards, and its passive skills hear nothing more.
    if (!_character || _character->IsDead) return;
    BoltMacro_Listener::OnMessage(msgID, sender, data);
    if (msgID == Event_Battle_ActionSkill) return ActionSkill(data.As<Msg_BattleSkill>());
    if (msgID == Call_Battle_ActionLeaderSkill) return OnLeaderSkillRequest();
    // Event_Battle_BeginTeamTurnNumber carries the turn number but not the group, so the group is
    // kept from this earlier message. Group 1 here and then number 3 reach the passives as
    // OnPlay_TeamTurnStart(3, 1).
    if (msgID == Event_Battle_BeginTeamTurn) _currentTeamGroupID = data.As<int>().value_or(0);
    for (const Ref<BoltMacro_Event>& passive : _passiveSkillEvents) TellPassiveSkill(passive, msgID, data);
}

void BattleCharacterSkillController::TellPassiveSkill(const Ref<BoltMacro_Event>& passive, MessageID msgID,
                                                      const Any& data) {
    const int number = data.As<int>().value_or(0);
    // Made on demand, because just the two character turn events carry a fighter.
    const auto actor = [&] { return New<BoltMacro_Data_Target>(data.As<BattleCharacter>()); };
    switch (msgID) {
    case Event_Battle_ZovurariTeamAppearance: return passive->OnPlay_Start();
    case Event_Battle_MonsterTeamAppearance: return passive->OnPlay_Start_Monster();
    case Event_Battle_Encounter: return passive->OnPlay_PhaseStart();
    case Event_Battle_StagePhaseEnd: return passive->OnPlay_PhaseEnd();
    case Event_Battle_BeginTeamTurnNumber: return passive->OnPlay_TeamTurnStart(number, _currentTeamGroupID);
    case Event_Battle_EndTeamTurn: return passive->OnPlay_TeamTurnEnd(number);
    case Event_Battle_BeginTurn: return passive->OnPlay_CharacterTurnStart(actor());
    case Event_Battle_EndTurnReady: return passive->OnPlay_CharacterTurnEnd(actor());
    default: return;
    }
}

// Announces the start, changes the state, then enables and starts the graph. A message for another
// fighter is ignored, as is one that arrives while a card is still running.
void BattleCharacterSkillController::ActionSkill(const Ref<Msg_BattleSkill>& message) {
    if (!message || message->Character != _character || _currentActiveSkill) return;
    _skillMsg = message;
    _currentSkillData = message->SkillData;
    _skillCardLevel = message->CardRank;
    SendMessageImmediate(Event_Battle_SkillActionBegin);
    if (_currentSkillData->Type == Type_Skill::Awaken) SendMessageImmediate(Event_Battle_SkillAwakenActionBegin);
    _character->ChangeState(BattleCharacter::State::Skill);

    _currentActiveSkill = EnableSkill(_currentSkillData, _skillCardLevel);
    // Without a graph nobody would call EndBolt, so the skill is finished here and the battle does
    // not wait for it.
    if (!_currentActiveSkill) return FinishSkill();
    // Must precede BeginSkill: the start event reaches just the handlers that are linked by then.
    BeginBolt(_currentActiveSkill);
    // The target may have died since the card was chosen. The skill still runs, but its graph gets
    // no target.
    BeginSkill(message->Target && !message->Target->IsDead ? message->Target : nullptr);
}

void BattleCharacterSkillController::BeginSkill(const Ref<BattleCharacter>& target) {
    _targetCharacter = target;
    const String name = _character->Data->Name();
    // A fighter that is stunned, frozen or silenced, for example, plays no graph.
    // _currentActiveSkill is already set, so ending the run here still reaches FinishSkill and the
    // turn goes on.
    if (!_character->IsSkillEnable()) {
        LogManager::Instance()->GameLog_Skill(name, "스킬작동안됨: [넉백,스턴,핵스,빙결,밀치기,당기기,침묵] 상태");
        return EndBolt();
    }
    // Sets the flag and tests its old value in one step, so a second call during the same run does
    // not start the graph again. EndBoltImpl resets it.
    if (std::exchange(_skill, true)) return;
    LogManager::Instance()->GameLog_Skill(name, Format("[{0}] 랭크:{1}", _currentSkillData->Name(), _skillCardLevel));

    const auto sound = New<Msg_BattleReadySkillSound>();
    sound->Character = _character;
    sound->SkillData = _currentSkillData;
    SendMessageImmediate(Event_BattleSound_SkillBegin, sound);
    Call_SkillStart(target);
}

bool BattleCharacterSkillController::Call_SkillStart(const Ref<BattleCharacter>& target) {
    if (EventOnSkill_Start.GetHandlers().IsEmpty()) return false;
    // No target is passed as a null record, not as a record with a null entry.
    EventOnSkill_Start(target ? New<BoltMacro_Data_Target>(target) : nullptr);
    return true;
}

void BattleCharacterSkillController::EndBoltImpl() {
    _skill = false;
    // The field is emptied before FinishSkill sends its messages. A second end of the same run
    // then finds null and announces nothing, and a new card is no longer refused as a result of
    // this one.
    const Ref<GameObject> ended = std::exchange(_currentActiveSkill, nullptr);
    if (!ended) return;
    ended->SetActive(false);
    FinishSkill();
}

// Reached when a run ends and when a card has no graph. Skill_End is set before the death check,
// so that a fighter without health is left in Die.
void BattleCharacterSkillController::FinishSkill() {
    LogManager::Instance()->GameLog(LogManager::Tag::INFO, _character->Data->Name() + " 스킬 종료");
    _character->ChangeState(BattleCharacter::State::Skill_End);

    // Reflected damage kills nobody by itself, and a graph looks only at its targets.
    if (_character->CheckDead()) _character->ChangeState(BattleCharacter::State::Die);
    AnnounceSkillEnd();
}

// Closes in the reverse order of ActionSkill: the awakening began inside the skill and so ends
// before it. Event_Battle_EndTurnReady also comes back to OnMessage, where the passives get it as
// the end of a character's turn.
void BattleCharacterSkillController::AnnounceSkillEnd() {
    if (_currentSkillData->Type == Type_Skill::Awaken) SendMessageImmediate(Event_Battle_SkillAwakenActionEnd);
    SendMessageImmediate(Event_BattleSound_SkillEnd);
    SendMessageImmediate(Event_Battle_SkillActionEnd, _character);
    SendMessage(Event_Battle_EndTurnReady, _character);
    SendMessage(Event_Battle_EndTurnCheckBegin);
}

/// The battle still waits for the skill of a fighter that has fallen in the middle of it.
void BattleCharacterSkillController::OnDestroyImpl() {
    BoltMacro_Listener::OnDestroyImpl();
    // Nothing is announced unless a graph had started and its fighter is in Die; an object that
    // goes away for another reason must not push the battle on.
    if (!_skill || !_character.Readable() || _character->CurrentState != BattleCharacter::State::Die) return;
    // Undoes a pause, dark screen or zoom that the interrupted graph has left behind.
    if (_currentActiveSkill) _currentActiveSkill->GetComponent<BoltMacro_Func>()->ClearStage();
    AnnounceSkillEnd();
}

// The closing message goes out even when the ability is not open or there is no leader skill, so
// whoever asked is not left waiting. A leader that is not a Data_Character_Zovurari needs no
// opened ability.
void BattleCharacterSkillController::OnLeaderSkillRequest() {
    if (!_character->IsLeader) return;
    const auto hero = _character->Data.As<Data_Character_Zovurari>();
    if (!hero || hero->IsEnableAbility(Type_OpenAbility_Awake::LeaderSkill)) ActionLeaderSkill();
    SendMessageImmediate(Event_Battle_ActionLeaderSkill, _character);
}

// Bypasses BeginBolt and _currentActiveSkill, so a leader skill neither blocks a card nor has an
// end that is waited for.
void BattleCharacterSkillController::ActionLeaderSkill() {
    if (!_leaderSkill) return;
    SendMessageImmediate(Event_Battle_LeaderSkillCharacter, _character);
    LogManager::Instance()->GameLog_Skill(_character->Data->Name(), "리더스킬 [" + _leaderSkill->Name() + "]");
    if (const Ref<GameObject> object = EnableSkill(_leaderSkill, 1))
        object->GetComponent<BoltMacro_Event>()->OnLeaderSkill_Start();
}

void BattleCharacterSkillController::LinkEventImpl(const Ref<BoltMacro_Event>& skillEvent) {
    EventOnSkill_Start.Add(skillEvent, &BoltMacro_Event::OnSkill_Start);
}

void BattleCharacterSkillController::UnlinkEventImpl(const Ref<BoltMacro_Event>& skillEvent) {
    EventOnSkill_Start.Remove(skillEvent, &BoltMacro_Event::OnSkill_Start);
}

// Changes what TargetCharacter returns; the record already handed to a running graph stays as it
// was.
void BattleCharacterSkillController::SetTarget(const Ref<BattleCharacter>& target) {
    _targetCharacter = target;
}

Ref<BattleCharacter> BattleCharacterSkillController::TargetCharacter() const {
    return _targetCharacter;
}

// Keeps the rank of the last card after its skill has ended, and is 0 before the first.
int BattleCharacterSkillController::CurrentCardLevel() const {
    return _skillCardLevel;
}
