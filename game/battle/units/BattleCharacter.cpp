/*
 * Keeps what a fighter has without a body: its place, state, requested move, awaken gauge and
 * record of hits. Set must come first, since health, names and ids are read from Data without a
 * check. Messages pass one gate in OnMessage, which drops them once the fighter has fallen, and
 * then change the gauge, the state or PlayData. State changes run through ChangeState, which calls
 * EnterState and then the hook of the subclass; the hooks at the end are empty so that a subclass
 * overrides just those it needs.
 */
#include "game/battle/units/BattleCharacter.h"

#include "engine/device/Input.h"
#include "engine/math/Random.h"
#include "engine/object/Enum.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Transform.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/conditions/BattleCharacterConditionController.h"
#include "game/battle/conditions/CharacterConditions.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/presentation/effects/BattleCharacterConditionFxController.h"
#include "game/battle/presentation/sounds/BattleCharacterSoundController.h"
#include "game/battle/skills/BattleCharacterSkillController.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"
#include "game/devtools/battle/Test_Manager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"

using enum MessageID;

namespace {

struct Place {
    int x;
    int y;
};

// Indexed by slot, so slot 2 stands at x 7, y 8.
constexpr Place FormationPlaces[] = {{2, 8}, {3, 2}, {7, 8}, {8, 2}};

struct TestText {
    KeyCode key;
    Type_BattleText type;
    const char* text;
};

// SendTestMessages polls these keys in test mode and shows the text as written; nothing is
// computed or changed by it.
constexpr TestText TestTexts[] = {
    {KeyCode::BackQuote, Type_BattleText::Formation, "포메이션"},
    {KeyCode::Digit1, Type_BattleText::LeaderSkill, "리더 스킬 발동"},
    {KeyCode::Digit2, Type_BattleText::PassiveSkill, "Attack Bonus"},
    {KeyCode::Digit3, Type_BattleText::Condition, "치명 배율 증가"},
    {KeyCode::Digit4, Type_BattleText::PhysicalDamage, "999"},
    {KeyCode::Digit5, Type_BattleText::PhysicalCriticalDamage, "999"},
    {KeyCode::Digit6, Type_BattleText::MagicDamage, "999"},
    {KeyCode::Digit7, Type_BattleText::MagicCriticalDamage, "999"},
    {KeyCode::Digit8, Type_BattleText::DotDamage, "999"},
    {KeyCode::Digit9, Type_BattleText::Shield, "999"},
    {KeyCode::Digit0, Type_BattleText::Recovery, "999"},
    {KeyCode::Minus, Type_BattleText::Dodge, "저항"},
    {KeyCode::Equals, Type_BattleText::Immun, "면역"},
};

// Gives one condition's share of the sum in GetConditionValue.
int GetStrength(const Ref<CharacterCondition_Base>& condition) {
    using enum Type_Condition;
    const Type_Condition type = condition->ConditionType;
    // Tested before the casts, so these four types count 0 whichever class carries them.
    if (type == focus_up || type == focus_down || type == resist_up || type == resist_down) return 0;
    if (const auto stat = condition.As<CharacterCondition_Stat>()) return stat->Value;
    if (const auto additive = condition.As<CharacterCondition_Additive>()) return additive->Value();
    // Of the postures only reflect has a strength to add, and of the attack conditions below only
    // atk_suck_blood; the others count 0.
    if (const auto posture = condition.As<CharacterCondition_Posture>()) return type == reflect ? posture->Value : 0;
    if (const auto attack = condition.As<CharacterCondition_Attack>())
        return type == atk_suck_blood ? attack->Value : 0;
    if (const auto rule = condition.As<CharacterCondition_Rule>()) return rule->Value;
    return 0;
}

} // namespace

// Data with id 1000 gives 1010 in group 1 and 1020 in group 2.
int BattleCharacter::CharacterID() const {
    return Data->ID() + GroupID * 10;
}

int BattleCharacter::CurrentHp() const {
    return Data->CurrentHp;
}

int BattleCharacter::MaxHp() const {
    return Data->MaxHp();
}

float BattleCharacter::CurrentHpRate() const {
    // The casts prevent whole-number division: 45 of 60 gives 0.75, not 0. A maximum of 0 gives 0
    // instead of a division by zero.
    return MaxHp() > 0 ? float(CurrentHp()) / float(MaxHp()) : 0;
}

bool BattleCharacter::IsFlip() const {
    // A mirrored body has a negative x scale in the world, so a flipped parent counts as well.
    // Without a root the answer is false.
    return CharacterRoot && CharacterRoot->GetWorldScale().x < 0;
}

Vector3 BattleCharacter::SDLocalPosition() const {
    return {};
}

// There is no body at this level, so callers must be ready for null.
Ref<Transform> BattleCharacter::CharacterTransform() const {
    return nullptr;
}

Vector2 BattleCharacter::Size() const {
    return {};
}

// IsDead can be set before the state changes to Die, and either is enough. In between, the fighter
// already ignores messages.
bool BattleCharacter::HasFallen() const {
    return IsDead || CurrentState == State::Die;
}

List<Ref<BattleCharacter>> BattleCharacter::GetSubCharacters() const {
    List<Ref<BattleCharacter>> subs;
    if (SubCharacter1) subs.Add(SubCharacter1);
    if (SubCharacter2) subs.Add(SubCharacter2);
    return subs;
}

void BattleCharacter::AwakeImpl() {
    MessageListener::AwakeImpl();
    SetShowTarget(false);
}

void BattleCharacter::OnDestroyImpl() {
    // The further bodies have objects of their own, which would otherwise outlive this one.
    for (const auto& sub : GetSubCharacters()) sub->GetGameObject()->Destroy();
}

// Fills the fields before the controllers, which are handed this fighter and may read them. The
// controllers are looked up as components and used unchecked, so all four must be on the object.
void BattleCharacter::Set(int group, int enemyGroup, const Ref<Data_Character>& characterData,
                          const Ref<BattleCharacterController>& characterController, bool leader,
                          float conditionScale) {
    GroupID = group;
    EnemyGroupIDFlag = enemyGroup;
    IsLeader = leader;
    _characterController = characterController;
    Data = characterData;

    ConditionController = GetComponent<BattleCharacterConditionController>();
    ConditionController->Set(this, characterController);
    SkillController = GetComponent<BattleCharacterSkillController>();
    SkillController->Set(characterController, this);
    GetComponent<BattleCharacterSoundController>()->Set(this);
    // Comes before the effects controller receives CharacterRoot, so a subclass can still settle
    // its root in SetImpl.
    SetImpl();
    _fxController = GetComponent<BattleCharacterConditionFxController>();
    _fxController->Set(this, CharacterRoot, conditionScale);
}

void BattleCharacter::SetTeam(const Ref<BattleCharacterTeam>& team) {
    _team = team;
}

void BattleCharacter::SetSlotInfo(int slotIndex) {
    // An index outside 0 to 3 is still stored, but the fighter keeps the x and y it had. ssize is
    // signed, so a negative index compares correctly.
    const bool known = slotIndex >= 0 && slotIndex < std::ssize(FormationPlaces);
    const Place place = known ? FormationPlaces[slotIndex] : Place{SlotX, SlotY};
    SetSlotInfo(slotIndex, place.x, place.y);
}

void BattleCharacter::SetSlotInfo(int slotIndex, int slotX, int slotY) {
    SlotIndex = slotIndex;
    SlotX = slotX;
    SlotY = slotY;
    for (const auto& sub : GetSubCharacters()) sub->SetSlotInfo(slotIndex, slotX, slotY);
}

void BattleCharacter::SetParent(const Ref<Transform>& parent) {
    // A null parent detaches the object.
    GetGameObject()->SetParent(parent ? parent->GetGameObject() : nullptr);
    for (const auto& sub : GetSubCharacters()) sub->SetParent(parent);
    SetParentImpl(parent);
}

void BattleCharacter::SetShowTarget(bool show) {
    if (TargetMarkObject) TargetMarkObject->SetActive(show);
}

bool BattleCharacter::IsRayCastHit(Vector2 origin, Vector2 direction) const {
    // The greatest float as length makes the ray practically endless.
    return bool(BoxCollider::Raycast(origin, direction, std::numeric_limits<float>::max()));
}

// Entering the current state again is not filtered out: its animation is requested once more and
// LastState becomes equal to CurrentState.
void BattleCharacter::ChangeState(State state, bool force) {
    if (CurrentState == State::Die) return;
    if (CurrentState == State::Freezing) {
        // A skill may freeze whom it has just killed, and the battle waits to hear of that death.
        if (!force && state != State::Die) return;
        // Entering Freezing paused the animation, so it has to be resumed before another state
        // takes over.
        ResumeCurrentAnimation();
    }
    // Both fields are updated before the two calls below, so a hook already sees the new state and
    // can ask LastState where it came from.
    LastState = std::exchange(CurrentState, state);
    EnterState(state);
    ChangeStateImpl(state);
}

// States that are not listed, such as Idle, Skill and Hax, start nothing here and are left to
// ChangeStateImpl.
void BattleCharacter::EnterState(State state) {
    switch (state) {
    case State::Run: return ChangeAnimation(Type_SDAnimation::Run);
    case State::Damage: return ChangeAnimation(Type_SDAnimation::Damage);
    case State::Dash: return ChangeAnimation(Type_SDAnimation::Dash_1);
    case State::Dash_Back: return ChangeAnimation(Type_SDAnimation::Dash_Back_1);
    case State::Dashrun: return ChangeAnimation(Type_SDAnimation::DashRun);
    case State::Dashrun_Back: return ChangeAnimation(Type_SDAnimation::DashRun_Back);
    case State::Posture: return ChangeAnimation(Type_SDAnimation::Posture_Play);
    case State::Posture_Restore: return ChangeAnimation(Type_SDAnimation::Posture_End);
    case State::Stun: return ChangeAnimation(Type_SDAnimation::Condition);
    case State::Freezing: return PauseCurrentAnimation();
    case State::Die: return GetGameObject()->SetParentKeepingWorldPlace(nullptr); // the team walks on without it
    default: return;
    }
}

void BattleCharacter::ChangeAnimation(Type_SDAnimation animation) {
    ChangeAnimationImpl(animation);
}

void BattleCharacter::PlayAnimation(const String& animationName, bool animatinOverride) {
    PlayAnimationImpl(animationName, animatinOverride);
}

void BattleCharacter::CallAnimationStart(const String& animationName) {
    OnAnimationStart(animationName);
}

void BattleCharacter::CallAnimationEvent(const String& animationName, const String& eventName) {
    OnAnimationEvent(animationName, eventName);
}

void BattleCharacter::CallAnimationEnd(const String& animationName) {
    OnAnimationEnd(animationName);
}

void BattleCharacter::SetMoveReady(Type_MoveAnimationType moveType, Vector3 position, float pxPerSecond, Ease ease,
                                   const String& endTrigger, bool back) {
    if (CurrentState == State::Die) return;
    // Refusing before any field is written keeps the target and the end trigger of the running
    // move intact. This holds for None as well.
    if (_moveReady) return LogManager::LogWarning(Data->Name() + " SetMoveReady !! " + EnumName(moveType));

    _moveAnimationType = moveType;
    _movePosition = position;
    _pxPerSecond = pxPerSecond;
    _moveEase = ease;
    _moveEndTrigger = endTrigger;

    switch (moveType) {
    // Leaves _moveReady false, so another move can follow at once.
    case Type_MoveAnimationType::None: return GetTransform()->SetPosition(position);
    case Type_MoveAnimationType::Dash:
        // Set before ChangeState, so the hooks of the new state find the move already marked. It
        // outlasts this call: whoever finishes the move must clear it, or later moves are refused.
        _moveReady = true;
        ChangeState(back ? State::Dash_Back : State::Dash);
        if (back) DashMoveStart(true); // forwards it first takes a run-up
        return;
    case Type_MoveAnimationType::DashRun:
        _moveReady = true;
        ChangeState(back ? State::Dashrun_Back : State::Dashrun);
        return DashMoveStart(back);
    }
}

// A fighter without a condition controller has none of the three and so gets true.
bool BattleCharacter::IsSkillEnable() const {
    using enum Type_Condition;
    return !HasCondition(stun) && !HasCondition(hax) && !HasCondition(freezing);
}

// A further body has no conditions and no skills, and neither has a fighter that is gone.

bool BattleCharacter::HasCondition(Type_Condition condition) const {
    return ConditionController && ConditionController->HasCondition(condition);
}

bool BattleCharacter::HasConditionKind(Type_ConditionKind kind) const {
    return ConditionController && ConditionController->HasConditionKind(kind);
}

void BattleCharacter::ActivationCondition(Type_Condition condition) {
    if (ConditionController) ConditionController->ActivationCondition(condition);
}

void BattleCharacter::RemoveCondition(Type_Condition condition) {
    if (ConditionController) ConditionController->RemoveCondition(condition);
}

List<Ref<CharacterCondition_Base>> BattleCharacter::GetConditions() const {
    if (!ConditionController) return {};
    return ConditionController->ConditionDic().Values();
}

List<String> BattleCharacter::GetConditionNames() const {
    List<String> names;
    for (const auto& condition : GetConditions()) names.Add(condition->GetValueString());
    return names;
}

// Two conditions of the type with strengths 10 and 15 give 25.
int BattleCharacter::GetConditionValue(Type_Condition condition) const {
    if (!ConditionController) return 0;
    int sum = 0;
    for (const auto& each : ConditionController->GetConditionByType(condition)) sum += GetStrength(each);
    return sum;
}

void BattleCharacter::GetConditionValue_Shield(Type_Condition condition, Out<int> currentHp, Out<int> maxHp) const {
    currentHp = maxHp = 0;
    if (!ConditionController) return;
    // Overwrites instead of adding: shields of 30 out of 50 and then 20 out of 40 report 20 and
    // 40. With no shield both stay 0.
    for (const auto& shield : ConditionController->GetShield(condition)) {
        currentHp = shield->ShieldHp;
        maxHp = shield->ShieldMaxHp;
    }
}

bool BattleCharacter::IsEnableSkill(int skillID) const {
    return SkillController && SkillController->IsEnableSkill(skillID);
}

Ref<GameObject> BattleCharacter::GetSkillObject(int skillID) const {
    return SkillController ? SkillController->GetSkillObject(skillID) : nullptr;
}

List<Ref<GameObject>> BattleCharacter::GetSkillObjects() const {
    if (!SkillController) return {};
    return SkillController->GetSkillObjects();
}

// Returns true only on the step from not full to full, so callers can announce that moment once.
// With a maximum of 6, a gauge of 5 and 3 points gives 6 and true; 3 more points give false.
bool BattleCharacter::AddAwakenPoint(int addPoint, bool condition) {
    const int before = AwakenGage;
    // A loss is applied before the test for a full gauge, because a full gauge must still be able
    // to lose points. A gain waits until after the test and is dropped, without an announcement,
    // if the gauge is full.
    AwakenGage += std::min(addPoint, 0);
    if (IsMaxAwakenPoint()) return false;

    AwakenGage += std::max(addPoint, 0);
    const bool filled = AwakenGage >= MaxAwakenGage;
    // Keeps the gauge between 0 and the maximum: a gauge of 1 with a loss of 3 passes through -2
    // and ends at 0.
    AwakenGage = filled ? MaxAwakenGage : std::max(AwakenGage, 0);
    AnnounceAwakenPoint(before, AwakenGage, IsMaxAwakenPoint());
    return filled;
}

void BattleCharacter::MinusAwakenPoint(int point) {
    // The new value is worked out from the old gauge before the exchange stores it. Taking 3 from
    // 2 leaves 0.
    const int before = std::exchange(AwakenGage, std::max(AwakenGage - point, 0));
    AnnounceAwakenPoint(before, AwakenGage, IsMaxAwakenPoint());
}

void BattleCharacter::ResetAwakenPoint() {
    // The other arguments are constants because C++ does not fix the order in which arguments are
    // evaluated; reading AwakenGage beside the exchange could give the old value.
    AnnounceAwakenPoint(std::exchange(AwakenGage, 0), 0, false);
}

bool BattleCharacter::IsMaxAwakenPoint() const {
    // Equality is enough after AddAwakenPoint, which cuts its result to the maximum.
    return AwakenGage == MaxAwakenGage;
}

void BattleCharacter::SetMaxAwakenGage(int awakenGage) {
    MaxAwakenGage = std::min(awakenGage, GameDefine::Zovurari_AddMaxAwakenGage);
}

// Also sent when nothing has changed, as when points are taken from an empty gauge, so listeners
// may see equal values before and after.
void BattleCharacter::AnnounceAwakenPoint(int before, int after, bool full) {
    const auto change = New<Msg_BattleChangedAwakePoint>();
    change->Target = this;
    change->BeforeAwakePoint = before;
    change->AfterAwakePoint = after;
    change->Full = full;
    SendMessage(Event_Battle_ChangedAwakePoint, change);
}

void BattleCharacter::AddMessageListener() {
    MessageListener::AddMessageListener();
    // A message handled in OnMessage or UpdatePlayData has to be registered in one of these two
    // lists, unless a base class does it.
    AddListener({Event_Battle_UseCard, Event_Battle_IssueSkillCardSum, Event_Battle_MoveSkillCardSum,
                 Event_Battle_ResetCardList, Event_Battle_BeginTeamTurn, Event_Battle_ActionSkill});
    AddListener({Event_Battle_BeginTurn, Event_Battle_EndTurn, Event_Battle_CharacterSkillDamage,
                 Event_Battle_StagePhaseNumber, Event_Battle_DeadMonster, Event_Battle_DeadAlly,
                 Call_Battle_SetCharacterContition});
}

void BattleCharacter::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    // Stands before the base call, so a fallen fighter skips the inherited handling too.
    if (HasFallen()) return;
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_UseCard: return OnUseCard(data.As<Data_Card>());
    case Event_Battle_IssueSkillCardSum: return OnCardsMerged(data.As<Data_Card>(), false);
    case Event_Battle_MoveSkillCardSum: return OnCardsMerged(data.As<Data_Card>(), true);
    case Event_Battle_ResetCardList: return TakeBackMovedPoints();
    // Points won by moving cards in an earlier team turn become final here, as a later reset has
    // nothing left to take back.
    case Event_Battle_BeginTeamTurn: _tempAwakePoint = 0; return;
    case Event_Battle_ActionSkill:
        // Only the fighter's own awakening skill empties its gauge; its other skills leave it
        // alone.
        if (const auto skill = data.As<Msg_BattleSkill>(); skill && skill->Character == this)
            if (skill->SkillData && skill->SkillData->Type == Type_Skill::Awaken) ResetAwakenPoint();
        return;
    case Event_Battle_EndTurn:
        // Cleared when anyone's turn ends, so the next turn can be counted, while only the fighter
        // whose turn it was goes back to Idle. Without force, a frozen one stays frozen.
        PlayData->CheckDamageCountPerSkill = false;
        if (data.As<BattleCharacter>() == this) ChangeState(State::Idle);
        return;
    default: return UpdatePlayData(msgID, data);
    }
}

void BattleCharacter::UpdatePlayData(MessageID msgID, const Any& data) {
    switch (msgID) {
    case Event_Battle_BeginTurn:
        // Forgotten at the start of every turn, whereas the list of conditions is emptied only
        // when this fighter's own turn begins.
        PlayData->LastTurnDamage = false;
        if (data.As<BattleCharacter>() == this) PlayData->UsedSkillConditions.Clear();
        return;
    case Event_Battle_CharacterSkillDamage:
        if (const auto hit = data.As<Msg_BattleDamgeInfo>(); !hit || hit->Target != this) return;
        PlayData->LastTurnDamage = true;
        // The exchange lets the first hit of a turn count and blocks the rest: three hits in one
        // turn raise the count by 1.
        if (!std::exchange(PlayData->CheckDamageCountPerSkill, true)) ++PlayData->DamageCountPerSkill;
        return;
    case Event_Battle_StagePhaseNumber: PlayData->DamageCountPerSkill = 0; return;
    case Event_Battle_DeadMonster:
    case Event_Battle_DeadAlly:
        // Both messages are filtered by group, so a fighter counts the losses of its own side
        // whichever side that is.
        if (const auto dead = data.As<BattleCharacter>(); dead && dead->GroupID == GroupID)
            ++PlayData->TeamDeadCharacterCount;
        return;
    case Call_Battle_SetCharacterContition:
        // Compares the caster and not the target, so conditions that others put on this fighter
        // are left out.
        if (const auto request = data.As<Msg_BattleCharacterCondition>(); request && request->Caster == this)
            PlayData->UsedSkillConditions.Add(request->ConditionType);
        return;
    default: return;
    }
}

void BattleCharacter::OnUseCard(const Ref<Data_Card>& card) {
    if (!card || card->Character != this || !IsSkillEnable()) return;
    // A card gives as many points as its rank: rank 2 lifts a gauge of 3 to 5. A fighter that
    // cannot use skills gains none.
    if (AddAwakenPoint(card->Rank)) SendMessage(Event_Battle_FullAwakenPoint, this);
}

void BattleCharacter::OnCardsMerged(const Ref<Data_Card>& card, bool moved) {
    if (!card || card->Character != this) return;
    // Fighters of other groups, monsters among them, gain nothing from merged cards.
    if (GroupID != CharacterGroupID::Ally && GroupID != CharacterGroupID::Enemy) return;
    // Must run before the point is added, since that may fill the gauge and spoil the test. At 5
    // of 6 a move counts one point and fills it; the next move adds nothing and so is not counted
    // either.
    if (moved && AwakenGage < MaxAwakenGage) ++_tempAwakePoint;
    if (AddAwakenPoint(1)) SendMessageImmediate(Event_Battle_FullAwakenPoint, this);
}

void BattleCharacter::TakeBackMovedPoints() {
    if (_tempAwakePoint < 1) return;
    // Sent while the gauge is still full, before the points go. A gauge filled from 5 to 6 by one
    // move cancels its full state here and returns to 5.
    if (AwakenGage >= MaxAwakenGage) SendMessageImmediate(Event_Battle_FullCancelAwakenPoint, this);
    // The exchange also clears the counter, so a second reset takes nothing more.
    MinusAwakenPoint(std::exchange(_tempAwakePoint, 0));
}

void BattleCharacter::OnFrame() {
    // Only slot 0 listens, so one key press does not set off every fighter of a side.
    if (SlotIndex == 0 && Test_Manager::Instance()->TestMode) SendTestMessages();
    UpdateImpl();
}

void BattleCharacter::OnLateFrame() {
    LateUpdateImpl();
}

void BattleCharacter::SendTestMessages() {
    // Only announces a hit. No health is taken here, but the fighter hears its own message and
    // records the hit in PlayData.
    if (GroupID == CharacterGroupID::Monster && Input::KeyWentDown(KeyCode::T)) {
        const auto hit = New<Msg_BattleDamgeInfo>();
        hit->Target = this;
        hit->Damage = Random::Range(10, 9999);
        SendMessageImmediate(Event_Battle_CharacterSkillDamage, hit);
    }
    for (const auto& [key, type, text] : TestTexts)
        if (Input::KeyWentDown(key)) ShowText(type, text);
}

void BattleCharacter::DebugLog(const String& tag, const String& text) const {
    // Group 1, tag Hit and text 50 give a line of the form 1/name/Hit:50.
    LogManager::Log(fmt::format("{}/{}/{}:{}", GroupID, Data->Name(), tag, text));
}

void BattleCharacter::DebugLogWatch(const String& tag, const String& text) const {
    DebugLog(tag, text);
}

// What a fighter without a body leaves undone.

void BattleCharacter::SetImpl() {}
void BattleCharacter::SetParentImpl(const Ref<Transform>& parent) {}
void BattleCharacter::SetAppearDirectionReady() {}
void BattleCharacter::UpdateSDLocalPosition() {}
void BattleCharacter::ChangeStateImpl(State state) {}
void BattleCharacter::ChangeAnimationImpl(Type_SDAnimation animation) {}
void BattleCharacter::PlayAnimationImpl(const String& animationName, bool animatinOverride) {}
// ChangeState calls this on entering Freezing and ResumeCurrentAnimation on leaving it, so a
// subclass that overrides one needs the other.
void BattleCharacter::PauseCurrentAnimation() {}
void BattleCharacter::ResumeCurrentAnimation() {}
// Called by SetMoveReady with the move's fields already filled in, so an override can read target,
// speed and ease from them.
void BattleCharacter::DashMoveStart(bool back) {}
void BattleCharacter::Condition_KnockBack(float distnace, float pxPerSecond) {}
void BattleCharacter::SetColor(Color color, float delay) {}
void BattleCharacter::PlayFx(const String& fxName, float x, float y, const String& boneName) {}
void BattleCharacter::TurnOnHax() {}
void BattleCharacter::TurnOffHax() {}
void BattleCharacter::AppliedConditionImpl(Type_Condition condition) {}
void BattleCharacter::UnappliedConditionImpl(Type_Condition condition) {}
// Runs each frame after the test keys have been read.
void BattleCharacter::UpdateImpl() {}
void BattleCharacter::LateUpdateImpl() {}
