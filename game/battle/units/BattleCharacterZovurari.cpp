/*
 * Drives a fighter built from a character record, and the further bodies that go with it.
 * BattleCharacterZovurari makes its body and opens its passive skill in SetImpl, then acts on
 * battle messages: they fill its awaken points, heal it between waves and switch its stance. The
 * base class handles a message first, and a fallen fighter takes none. At two steps of the
 * tutorial the damage it takes is replaced by scripted amounts. BattleCharacterZovurariSub has an
 * empty record of its own and takes its position from its master in each late update.
 */
#include "game/battle/units/BattleCharacterZovurari.h"

#include "engine/math/Numbers.h"
#include "engine/math/Random.h"
#include "engine/scene/Transform.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/presentation/effects/BattleCharacterConditionFxController.h"
#include "game/battle/presentation/stage/BattleObjectAlphaByBlackScreen.h"
#include "game/battle/skills/BattleCharacterSkillController.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

// In the opening dream the boss's first blow fells all but one character, and its second blow that one.
constexpr const char* FirstBlow = TutorialKeys::event_stage1_boss;
constexpr const char* SecondBlow = TutorialKeys::event_stage1_boss_attack;
constexpr int LastStandingID = 30;
// The share of the HP left that the first blow takes from that one character: with 1000 left it
// loses about 800 and stands on with about 200.
constexpr float LastStandingLoss = 0.8f;

constexpr float SecondsUntilGone = 0.1f;

} // namespace

// The announcement sets a flag that nothing here clears, but CanLead is asked again on each call,
// so a fighter that is no longer leader stops counting at once.
bool BattleCharacterZovurari::EnableLeaderSkill() const {
    return _activateLeaderSkill && CanLead();
}

// SetImpl fills Data_Zovurari, so a leader must not be asked before that has run.
bool BattleCharacterZovurari::CanLead() const {
    return IsLeader && Data_Zovurari->IsEnableAbility(Type_OpenAbility_Awake::LeaderSkill);
}

// Data must be in place beforehand, since the name of the body's resource comes from it.
// Data_Zovurari has to be filled before the abilities are checked.
void BattleCharacterZovurari::SetImpl() {
    CreateBody(ResourceLoad::Instance()->LoadSpineCharacter(Data->SDResourceName()));
    BattleCharacterSpine::SetImpl();
    Data_Zovurari = Data.As<Data_Character_Zovurari>();
    if (Data_Zovurari->IsEnableAbility(Type_OpenAbility_Awake::PassiveSkill))
        SkillController->EanblePassiveSkill(Data_Zovurari->PassiveSkill);
    CreateSubCharacters();
}

void BattleCharacterZovurari::AddMessageListener() {
    BattleCharacterSpine::AddMessageListener();
    AddListener({Call_Tutorial_ReadyAwakePoint, Event_Battle_ShowTextLeaderSkill, Event_Battle_EndTurnCheckBegin,
                 Event_Battle_EndTeamTurnCheckBegin, Event_Battle_StagePhaseEnd, Event_Battle_RemoveCard,
                 Event_Battle_SelectionCard, Call_Battle_SelectionCardReset});
}

void BattleCharacterZovurari::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    if (HasFallen()) return;
    BattleCharacterSpine::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_Tutorial_ReadyAwakePoint:
        AddAwakenPoint(GameDefine::Zovurari_AddMaxAwakenGage);
        // Sent whatever AddAwakenPoint returns, whereas OnRemoveCard sends it only when the result
        // is true.
        SendMessage(Event_Battle_FullAwakenPoint, this);
        return SendMessage(Call_Tutorial_ReadyAwakeCard);
    case Event_Battle_ShowTextLeaderSkill:
        if (CanLead()) _activateLeaderSkill = true;
        return;
    case Event_Battle_EndTurnCheckBegin:
        // The start goes out by the immediate send and the end by the ordinary one, so the start
        // is ahead of the end. The pair for the team's turn keeps the same order.
        SendMessageImmediate(Event_Battle_EndTurnCheckMacroStart);
        return SendMessage(Event_Battle_EndTurnCheckMacroEnd);
    case Event_Battle_EndTeamTurnCheckBegin:
        SendMessageImmediate(Event_Battle_EndTeamTurnCheckMacroStart);
        return SendMessage(Event_Battle_EndTeamTurnCheckMacroEnd);
    case Event_Battle_StagePhaseEnd: return RecoverAfterPhase();
    case Event_Battle_RemoveCard: return OnRemoveCard(data.As<Data_Card>());
    case Event_Battle_SelectionCard: return OnSelectCard(data.As<Data_Card>());
    case Call_Battle_SelectionCardReset: return ChangeState(State::Stand);
    default: return;
    }
}

// Heals a share of the HP stat, not of the HP left, and rounds up: at a rate of 0.1, a stat of
// 1005 would give 101. At the two tutorial steps nothing is healed here.
void BattleCharacterZovurari::RecoverAfterPhase() {
    if (TutorialDataManager::IsAtStep(TutorialKeys::event_stage1_attack) || TutorialDataManager::IsAtStep(FirstBlow))
        return;
    const float hp = float(Data->GetCurrentStat(Type_Attribution::HP));
    Recovery(Data, CeilToInt(hp * GameDefine::InGame_PhaseEnded_HpRecoveryRate), true);
}

// A fighter has to pick out its own cards from the message; a missing card is ignored. Only the
// ally side gains points here, as many as the card's rank: a card of rank 2 passes 2.
void BattleCharacterZovurari::OnRemoveCard(const Ref<Data_Card>& card) {
    if (!card || card->Character != this || GroupID != CharacterGroupID::Ally) return;
    if (AddAwakenPoint(card->Rank)) SendMessage(Event_Battle_FullAwakenPoint, this);
}

// Idle shows that the fighter has been chosen; Call_Battle_SelectionCardReset brings it back to
// Stand.
void BattleCharacterZovurari::OnSelectCard(const Ref<Data_Card>& card) {
    if (!card || card->Character != this) return;
    PlayFx(GameDefine::InGame_Fx_CardSelection, 0, 0, Bone_Root);
    ChangeState(State::Idle);
}

void BattleCharacterZovurari::ChangeStateImpl(State state) {
    if (state == State::Stand) return Rest(Type_SDAnimation::Stand);
    if (state == State::Idle) return Rest(Type_SDAnimation::Idle);
    if (state != State::Die) return;

    // At these two steps the fighter falls with another animation, yet the death is still
    // reported. Any group other than Ally counts as the enemy.
    const bool dreams = TutorialDataManager::IsAtStep(FirstBlow) || TutorialDataManager::IsAtStep(SecondBlow);
    ChangeAnimation(dreams ? Type_SDAnimation::Condition : Type_SDAnimation::Dead);
    SendMessage(GroupID == CharacterGroupID::Ally ? Event_Battle_DeadAlly : Event_Battle_DeadEnemy, this);
}

void BattleCharacterZovurari::Damage_Apply_Normal(const Ref<BattleCharacter>& attacker, int resultDamage,
                                                  int multipleHitCount, int skillChain, bool critical,
                                                  const String& damageFxName, Type_Attack attackType,
                                                  Type_AttackMethod attackMethod, bool showText) {
    // This looks at the damage as it came in, before the script replaces it, so a blow of 0 has no
    // effect even in the tutorial.
    if (IsDead || resultDamage < 1) return;
    TakeSkillDamage(attacker, GetScriptedDamage(resultDamage), multipleHitCount, critical, damageFxName, attackType,
                    showText);
    // A character without a row in the voice table is hit without a cry.
    if (const auto voices = Table_Manager::Instance()->GetData<Table_Voice>(Data->ID()))
        SendMessage(Call_Audio_Voice_One, GameUtil::GetRandomText(voices->ingame_hit));
}

// On the first blow character 30 keeps part of its HP, and the others get at least MaxHp() + 1:
// with a maximum of 500 that is 501 or more, beyond what they can have left. On the second blow
// character 30 gets such an amount too, while the others take the damage unchanged.
int BattleCharacterZovurari::GetScriptedDamage(int damage) const {
    const bool lastStanding = Data->ID() == LastStandingID;
    const bool firstBlow = TutorialDataManager::IsAtStep(FirstBlow);
    if (firstBlow && lastStanding) return ToInt(float(CurrentHp()) * LastStandingLoss);
    if (firstBlow || (lastStanding && TutorialDataManager::IsAtStep(SecondBlow)))
        return Random::Range(MaxHp() + 1, 2 * MaxHp());
    return damage;
}

// It disappears at once; the object itself is destroyed a tenth of a second later.
void BattleCharacterZovurari::Vanish() {
    GetGameObject()->SetActive(false);
    GetGameObject()->DestroyAfter(SecondsUntilGone);
}

// The further body reads no character record, so its resource name is passed in. The fields are
// filled before SetImpl runs, and the effect controller is set up after it.
void BattleCharacterZovurariSub::Set(const String& sdResourceName, const Ref<BattleCharacter>& masterCharacter,
                                     const Ref<BattleCharacterController>& characterController, float order) {
    Data = New<Data_Character>();
    _order = order;
    _masterCharacter = masterCharacter;
    _characterController = characterController;

    CreateBody(ResourceLoad::GetSpineCharacter(sdResourceName));
    _fxController = GetComponent<BattleCharacterConditionFxController>();
    SetImpl();
    _fxController->Set(this, CharacterRoot, 1);

    // It is hidden, and heard by graphs, together with its master.
    const auto body = CharacterTransform()->GetGameObject();
    GetComponent<BattleObjectAlphaByBlackScreen>()->RemoveRenderObject(body);
    masterCharacter->GetComponent<BattleObjectAlphaByBlackScreen>()->AddRenderObject(body);
    masterCharacter->GetComponent<BoltMacro_Listener>()->AddSubCharacterAnimationEvent(this);
}

void BattleCharacterZovurariSub::PlayAnimationImpl(const String& animationName, bool animatinOverride) {
    // Nobody waits for its animations, so it needs only those in which it takes part.
    if (HasAnimation(animationName)) BattleCharacterSpine::PlayAnimationImpl(animationName, animatinOverride);
}

// Done in the late update, so that a move the master made in the ordinary update already counts.
// With an order of 0.5 and a master at z 2, the body stands at z 2.5.
void BattleCharacterZovurariSub::LateUpdateImpl() {
    if (!_masterCharacter) return;
    GetTransform()->SetPosition(_masterCharacter->GetTransform()->GetPosition() + Vector3{0, 0, _order});
}

void BattleCharacterZovurariSub::TrackEntryEventDelegateImpl(int track, Type_SDAnimation animationType,
                                                             const String& animationName, const String& eventName) {
    CallAnimationEvent(animationName, eventName);
}
