/*
 * Takes a monster through a battle: setup, the wait for its wave, the checks at the end of a turn,
 * damage and removal. SetImpl builds the figure, and SetMonsterInfo prepares the graphs for the
 * checks. Until SetReadyMonster sets `_battleReady`, messages and both updates stop here instead
 * of going on to BattleCharacterSpine. From then on a check message goes through OnMessage to
 * AnswerCheck, which starts the graph or, without one, answers itself.
 */
#include "game/battle/units/BattleCharacterMonster.h"

#include "engine/scene/BoxCollider.h"
#include "game/battle/presentation/BattleCharacterAppearDirectionController.h"
#include "game/battle/skills/BattleCharacterSkillController.h"
#include "game/battle/skills/BoltMacro_Event.h"
#include "game/content/ResourceLoad.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character_Monster.h"

using enum MessageID;

namespace {

/// The boss of the opening dream, whom nothing can hurt there.
constexpr int DreamBossID = 90001;

} // namespace

// The body must exist before the base SetImpl, which looks for its Skeleton and measures it.
// `Data_Monster` must be set before FitTouchBox reads the rate from it.
void BattleCharacterMonster::SetImpl() {
    CreateBody(ResourceLoad::GetSpineCharacter(Data->SDResourceName()));
    CreateSubCharacters();
    BattleCharacterSpine::SetImpl();
    Data_Monster = Data.As<Data_Character_Monster>();
    FitTouchBox();
}

void BattleCharacterMonster::FitTouchBox() {
    const auto box = GetComponentInChildren<BoxCollider>();
    if (!box) return;
    // Multiplies the size the box already has, so a second call would scale it again. With height
    // 2 and rate 1.5 the box becomes 3 high, and the offset of 1.5 keeps its lower edge at the
    // origin.
    box->Size = box->Size * Data_Monster->GetCollisionSizeRate();
    box->Offset.y = box->Size.y / 2;
}

void BattleCharacterMonster::SetMonsterInfo(int rewardGold, int rewardBoxGrade, Type_Boss bossType,
                                            const String& trunEndMacro, const String& teamTurnEndMacro) {
    RewardGold = rewardGold;
    RewardBoxGrade = rewardBoxGrade;
    BossType = bossType;
    SkillController->CreateTurnEndMacro(trunEndMacro, teamTurnEndMacro, _characterController, this, _trunEndMacro,
                                        _teamTrunEndMacro);
}

void BattleCharacterMonster::SetReadyMonster() {
    // Set before the passive skills are enabled, so that a message they raise on the way is not
    // dropped by OnMessage.
    _battleReady = true;
    for (const auto& skill : Data->GetSkillDataByType(Type_Skill::Passive)) SkillController->EanblePassiveSkill(skill);
}

void BattleCharacterMonster::SetAppearDirectionReady() {
    if (Data_Monster->AppearDirectionMacroName.IsEmpty()) return;
    GetComponent<BattleCharacterAppearDirectionController>()->Set(Data_Monster->AppearDirectionMacroName, this,
                                                                  _characterController);
}

void BattleCharacterMonster::AddMessageListener() {
    BattleCharacterSpine::AddMessageListener();
    AddListener({Event_Battle_EndTurnCheckBegin, Event_Battle_EndTeamTurnCheckBegin});
}

void BattleCharacterMonster::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    // A fallen monster is cut off as well, even from what the base class does with messages.
    if (!_battleReady || HasFallen()) return;
    BattleCharacterSpine::OnMessage(msgID, sender, data);
    if (msgID == Event_Battle_EndTurnCheckBegin)
        AnswerCheck(Event_Battle_EndTurnCheckMacroStart, Event_Battle_EndTurnCheckMacroEnd, _trunEndMacro);
    if (msgID == Event_Battle_EndTeamTurnCheckBegin)
        AnswerCheck(Event_Battle_EndTeamTurnCheckMacroStart, Event_Battle_EndTeamTurnCheckMacroEnd, _teamTrunEndMacro);
}

void BattleCharacterMonster::AnswerCheck(MessageID start, MessageID end, const Ref<GameObject>& macro) {
    SendMessageImmediate(start);
    if (!macro) return SendMessage(end);

    _checkEnd = end;
    SkillController->BeginBolt(macro);
    const auto events = macro->GetComponent<BoltMacro_Event>();
    // The same steps serve both checks, and `end` alone decides which event the graph receives.
    if (end == Event_Battle_EndTurnCheckMacroEnd) events->OnPlay_TurnEndCheck();
    else events->OnPlay_TeamTurnEndCheck();
}

void BattleCharacterMonster::UpdateImpl() {
    if (_battleReady) BattleCharacterSpine::UpdateImpl();
}

void BattleCharacterMonster::LateUpdateImpl() {
    if (_battleReady) BattleCharacterSpine::LateUpdateImpl();
}

void BattleCharacterMonster::ChangeStateImpl(State state) {
    // Rest plays Idle only if no condition or earlier posture calls for another state.
    if (state == State::Stand || state == State::Idle) return Rest(Type_SDAnimation::Idle);
    if (state != State::Die) return;
    ChangeAnimation(Type_SDAnimation::Dead);
    SendMessage(Event_Battle_DeadMonster, this);
}

void BattleCharacterMonster::Damage_Apply_Normal(const Ref<BattleCharacter>& attacker, int resultDamage,
                                                 int multipleHitCount, int skillChain, bool critical,
                                                 const String& damageFxName, Type_Attack attackType,
                                                 Type_AttackMethod attackMethod, bool showText) {
    // The dream boss is spared only while the tutorial is played; elsewhere the same ID takes
    // damage as usual.
    if (resultDamage < 1 || (TutorialDataManager::Instance()->IsTutorialPlay && Data->ID() == DreamBossID)) return;
    TakeSkillDamage(attacker, resultDamage, multipleHitCount, critical, damageFxName, attackType, showText);
}

void BattleCharacterMonster::Vanish() {
    // The battle still waits for the check of a monster that has fallen in the middle of it.
    if (_checkEnd && _trunEndMacro->IsActive()) SendMessage(*_checkEnd);
    GetGameObject()->SetActive(false);
    GetGameObject()->Destroy();
}
