/*
 * Gives each family of conditions its effect by filling in the hooks of the base class. Instant
 * ones act in the start step and end themselves there; lasting ones change the fighter's state,
 * act at turn end, or just hold a number for others to read. Effects go straight to the target or
 * out as messages through the controller. ActivationImpl does the work where there is some, and
 * its result decides whether the base announces it. A mix owns other conditions as parts, keeps
 * one turn count for them and ends them together.
 */
#include "game/battle/conditions/CharacterConditions.h"

#include "engine/math/Numbers.h"
#include "engine/text/Format.h"
#include "game/battle/conditions/BattleCharacterConditionController.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/characters/RatedShare.h"
#include "game/tables/BattleTables.h"

using enum Type_Condition;
using State = BattleCharacter::State;

namespace {

String ValueText(int value) {
    return Format(" 값: {0}", value);
}

} // namespace

// Takes neither a switch nor an overlap flag, so it is built with the form None, and a second one
// of the same name replaces it.
CharacterCondition_Control::CharacterCondition_Control(const String& name,
                                                       const Ref<BattleCharacterConditionController>& controller,
                                                       const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                                                       const Ref<BattleCharacter>& target,
                                                       const Ref<BattleCharacter>& caster, int turn)
    : CharacterCondition_Duration(name, controller, row, group, target, caster, turn) {}

CharacterCondition_Control::CharacterCondition_Control(const Ref<CharacterCondition_Control>& source)
    : CharacterCondition_Duration(source) {}

Ref<CharacterCondition_Base> CharacterCondition_Control::Copy() {
    return New<CharacterCondition_Control>(this);
}

// Types not named here, such as block_recovery_value, change nothing at the start. That one works
// by being present: CharacterCondition_Dot looks for it before it heals.
void CharacterCondition_Control::StartConditionImpl() {
    if (ConditionType == stun) Target->ChangeState(State::Stun);
    if (ConditionType == hax) Target->TurnOnHax();
    if (ConditionType == freezing) Target->ChangeState(State::Freezing);
}

// Undoes the start step type by type. The overlap flag is not looked at, so the fighter goes back
// to Stand even when a condition of the same name takes over, unlike in
// CharacterCondition_Posture.
void CharacterCondition_Control::EndConditionImpl(bool overlap) {
    if (ConditionType == hax) Target->TurnOffHax();
    if (ConditionType == hax || ConditionType == stun) Target->ChangeState(State::Stand);
    if (ConditionType == freezing) Target->ChangeState(State::Stand, true);
}

// Returning false holds back the activation message, so stun, for one, neither shows a text nor is
// announced. For block_recovery_value the call can come from a CharacterCondition_Dot whose
// healing was refused.
bool CharacterCondition_Control::ActivationImpl() {
    if (ConditionType != hax && ConditionType != block_recovery_value && ConditionType != freezing) return false;
    ShowText(_conditionTableData->timming_text_string,
             ConditionType == freezing ? Type_BattleText::Immun : Type_BattleText::Condition);
    return true;
}

// Value stays the same while the condition is switched off, so a reader has to look at IsOn as
// well. CharacterCondition_Additive does that inside Value().
CharacterCondition_Stat::CharacterCondition_Stat(const String& name,
                                                 const Ref<BattleCharacterConditionController>& controller,
                                                 const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                                                 const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                                 bool isSwitch, int value, int turn)
    : CharacterCondition_Duration(name, controller, row, group, target, caster, turn, isSwitch), Value(value) {}

CharacterCondition_Stat::CharacterCondition_Stat(const Ref<CharacterCondition_Stat>& source)
    : CharacterCondition_Duration(source), Value(source->Value) {}

Ref<CharacterCondition_Base> CharacterCondition_Stat::Copy() {
    return New<CharacterCondition_Stat>(this);
}

String CharacterCondition_Stat::GetValueString() const {
    return CharacterCondition_Duration::GetValueString() + ValueText(Value);
}

// Sends no message, so a stat worked out from the old number stays as it is until it is worked out
// again.
void CharacterCondition_Stat::SetValue(int value) {
    Value = value;
}

CharacterCondition_Shield::CharacterCondition_Shield(const String& name,
                                                     const Ref<BattleCharacterConditionController>& controller,
                                                     const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                                                     const Ref<BattleCharacter>& target,
                                                     const Ref<BattleCharacter>& caster, int hp, int turn)
    : CharacterCondition_Duration(name, controller, row, group, target, caster, turn), ShieldHp(hp), ShieldMaxHp(hp) {}

// The copy is filled up: a source with 120 of 500 HP left gives a copy with 500 of 500.
CharacterCondition_Shield::CharacterCondition_Shield(const Ref<CharacterCondition_Shield>& source)
    : CharacterCondition_Duration(source), ShieldHp(source->ShieldMaxHp), ShieldMaxHp(source->ShieldMaxHp) {}

Ref<CharacterCondition_Base> CharacterCondition_Shield::Copy() {
    return New<CharacterCondition_Shield>(this);
}

String CharacterCondition_Shield::GetValueString() const {
    return CharacterCondition_Duration::GetValueString() + Format(" HP: {0}/{1}", ShieldHp, ShieldMaxHp);
}

// Splits a hit into what the shield takes and what is left over; the two add up to damage. With
// 300 HP and a hit of 500, defendValue is 300, unableDefendValue is 200 and ShieldHp ends at -200.
// With 500 HP and a hit of 300 they are 300, 0 and 200.
void CharacterCondition_Shield::Damage_Shiled(const String& attackerName, Type_Attack attack, int damage,
                                              Out<int> defendValue, Out<int> unableDefendValue) {
    // Both results are set before the early return, so an ended shield takes 0 and leaves the
    // whole hit to the caller.
    defendValue = 0;
    unableDefendValue = damage;
    // An ended condition stays stored until the sweep, so a hit can still reach a shield that has
    // already broken.
    if (IsEnd) return;

    const int before = ShieldHp;
    // This may fall below 0, which is why the amount taken is worked out from the HP before the
    // hit and not from what remains.
    ShieldHp -= damage;
    LogManager::Instance()->GameLog_Damage_Shield(Target->Data->Name(), attackerName, ConditionName, attack, damage,
                                                  before, ShieldHp);
    defendValue = std::min(before, damage);
    unableDefendValue = damage - defendValue;
    // Nothing is shown when the shield took nothing, as with a hit of 0.
    if (defendValue > 0) ShowText(_conditionTableData->timming_text_string, Type_BattleText::Shield, defendValue);
    // Has to come before the shield is marked as ended, because Activation does nothing once IsEnd
    // is set and the breaking hit would go unannounced.
    Activation();

    if (const auto mix = _parentCondition.Lock()) mix->SetEnd(true);
    else if (ShieldHp <= 0) SetEnd(true);
}

// The result is true for any type of shield, so each hit that gets this far is announced. The
// immunity text of shield_devine comes in addition to the number shown by Damage_Shiled.
bool CharacterCondition_Shield::ActivationImpl() {
    if (ConditionType == shield_devine) ShowText(_conditionTableData->timming_text_string, Type_BattleText::Immun);
    return true;
}

// TargetCondition is stored and printed here but not compared with anything, so the refusing
// itself does not happen in this class.
CharacterCondition_Immun::CharacterCondition_Immun(const String& name,
                                                   const Ref<BattleCharacterConditionController>& controller,
                                                   const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                                                   const Ref<BattleCharacter>& target,
                                                   const Ref<BattleCharacter>& caster, bool isSwitch, int turn,
                                                   Type_Condition targetCondition)
    : CharacterCondition_Duration(name, controller, row, group, target, caster, turn, isSwitch),
      TargetCondition(targetCondition) {}

CharacterCondition_Immun::CharacterCondition_Immun(const Ref<CharacterCondition_Immun>& source)
    : CharacterCondition_Duration(source) {}

Ref<CharacterCondition_Base> CharacterCondition_Immun::Copy() {
    return New<CharacterCondition_Immun>(this);
}

String CharacterCondition_Immun::GetValueString() const {
    return CharacterCondition_Duration::GetValueString() + Format(" 타겟 상태이상:{0}", TargetCondition);
}

// Reports that the immunity has worked. As a part of a mix it shows no text, because ShowText
// skips parts, but the message still goes out.
bool CharacterCondition_Immun::ActivationImpl() {
    ShowText(_conditionTableData->timming_text_string, Type_BattleText::Immun);
    return true;
}

// The target type matters for clear_condition_specific alone; the other clearing types choose by
// kind. It needs no turn count, as it is over as soon as it has started.
CharacterCondition_Clear::CharacterCondition_Clear(const String& name,
                                                   const Ref<BattleCharacterConditionController>& controller,
                                                   const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                                                   const Ref<BattleCharacter>& target,
                                                   const Ref<BattleCharacter>& caster, Type_Condition targetCondition)
    : CharacterCondition_Base(name, controller, row, group, target, caster), _targetCondition(targetCondition) {}

CharacterCondition_Clear::CharacterCondition_Clear(const Ref<CharacterCondition_Clear>& source)
    : CharacterCondition_Base(source) {}

Ref<CharacterCondition_Base> CharacterCondition_Clear::Copy() {
    return New<CharacterCondition_Clear>(this);
}

// Going through Activation sends the activation message, and its IsEnd test keeps the clearing
// from running a second time.
void CharacterCondition_Clear::StartConditionImpl() {
    Activation();
}

// A type that matches none of the three tests leaves the list empty, and the condition then just
// ends itself.
bool CharacterCondition_Clear::ActivationImpl() {
    List<Ref<CharacterCondition_Base>> cleared;
    if (ConditionType == clear_debuff) cleared = _conditionController->GetConditionByKind(Type_ConditionKind::Debuff);
    if (ConditionType == clear_buff) cleared = _conditionController->GetConditionByKind(Type_ConditionKind::Buff);
    if (ConditionType == clear_condition_specific) cleared = _conditionController->GetConditionByType(_targetCondition);
    // Called without mixEnd, this passes over parts of form Sub, and a switch that is not marked
    // stays as well. The others run their end step now but remain stored until the sweep.
    for (const auto& condition : cleared) condition->ForceEndCondition();
    EndCondition();
    return true;
}

// Built on the base without a turn count, since Value is spent once in the start step and the
// condition is over in the same call.
CharacterCondition_Change::CharacterCondition_Change(const String& name,
                                                     const Ref<BattleCharacterConditionController>& controller,
                                                     const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                                                     const Ref<BattleCharacter>& target,
                                                     const Ref<BattleCharacter>& caster, int value)
    : CharacterCondition_Base(name, controller, row, group, target, caster), Value(value) {}

CharacterCondition_Change::CharacterCondition_Change(const Ref<CharacterCondition_Change>& source)
    : CharacterCondition_Base(source) {}

Ref<CharacterCondition_Base> CharacterCondition_Change::Copy() {
    return New<CharacterCondition_Change>(this);
}

String CharacterCondition_Change::GetValueString() const {
    return CharacterCondition_Base::GetValueString() + ValueText(Value);
}

void CharacterCondition_Change::StartConditionImpl() {
    Activation();
}

// recovery heals by Value itself, while recovery_hp_max treats Value as a rate and takes that
// share of the maximum HP at this moment. Both read Caster->Data, so they need a caster. A type
// without a case changes nothing but still ends and is announced.
bool CharacterCondition_Change::ActivationImpl() {
    switch (ConditionType) {
    case recovery: Target->Recovery(Caster->Data, Value, true); break;
    case recovery_hp_max: Target->Recovery(Caster->Data, RatedShare(Value, Target->MaxHp()), true); break;
    case awaken_gage_up: RaiseAwakenGage(); break;
    case awaken_gage_down: LowerAwakenGage(); break;
    case skill_rank_up: ChangeCardRanks(Value); break;
    // The type gives the direction and Value the size: skill_rank_down with 2 asks for -2.
    case skill_rank_down: ChangeCardRanks(-Value); break;
    default: break;
    }
    // Comes after the effect and marks the condition, so a second Activation does not apply Value
    // again.
    EndCondition();
    return true;
}

// The message hangs on the result of AddAwakenPoint, so it can go out only after the points have
// been added.
void CharacterCondition_Change::RaiseAwakenGage() {
    if (Target->AddAwakenPoint(Value, true))
        _conditionController->SendMessage(MessageID::Event_Battle_FullAwakenPoint, Target);
}

void CharacterCondition_Change::LowerAwakenGage() {
    // Tested before the points come off, because afterwards the gauge may no longer be at its
    // maximum and the cancel message would be missed.
    if (Target->IsMaxAwakenPoint())
        _conditionController->SendMessage(MessageID::Event_Battle_FullCancelAwakenPoint, Target);
    Target->AddAwakenPoint(-Value, true);
}

// The cards are not touched here. The request names the fighter and a signed number of levels, and
// its receiver has to make the change.
void CharacterCondition_Change::ChangeCardRanks(int addLevel) {
    const auto request = New<Msg_BattleSkillCardLevelUpDown>();
    request->Character = Target;
    request->AddLevel = addLevel;
    _conditionController->SendMessage(MessageID::Call_Battle_SkillCardLevelUpDown, request);
}

CharacterCondition_Additive::CharacterCondition_Additive(const String& name,
                                                         const Ref<BattleCharacterConditionController>& controller,
                                                         const Ref<Table_Condition_info>& row,
                                                         Type_ConditionGroup group, const Ref<BattleCharacter>& target,
                                                         const Ref<BattleCharacter>& caster, bool isSwitch, int value,
                                                         int turn)
    : CharacterCondition_Duration(name, controller, row, group, target, caster, turn, isSwitch), _value(value) {}

// Takes _value and not Value(), so the copy of a condition that is switched off keeps its amount
// for when it is turned on.
CharacterCondition_Additive::CharacterCondition_Additive(const Ref<CharacterCondition_Additive>& source)
    : CharacterCondition_Duration(source), _value(source->_value) {}

Ref<CharacterCondition_Base> CharacterCondition_Additive::Copy() {
    return New<CharacterCondition_Additive>(this);
}

String CharacterCondition_Additive::GetValueString() const {
    return CharacterCondition_Duration::GetValueString() + ValueText(Value());
}

// Gives 0 while switched off, so a sum over these conditions needs no test of the switch: with
// _value 150 it is 150 when on and 0 when off. The developer's line shows the same 0.
int CharacterCondition_Additive::Value() const {
    return IsOn ? _value : 0;
}

void CharacterCondition_Additive::SetValue(int value) {
    _value = value;
}

// There is nothing to do but report: the true result makes Activation send its message.
bool CharacterCondition_Additive::ActivationImpl() {
    return !IsEnd;
}

// The fighter's state is not set when this starts; this class only puts it back at the end.
CharacterCondition_Posture::CharacterCondition_Posture(const String& name,
                                                       const Ref<BattleCharacterConditionController>& controller,
                                                       const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                                                       const Ref<BattleCharacter>& target,
                                                       const Ref<BattleCharacter>& caster, int value, int turn)
    : CharacterCondition_Duration(name, controller, row, group, target, caster, turn), Value(value) {}

CharacterCondition_Posture::CharacterCondition_Posture(const Ref<CharacterCondition_Posture>& source)
    : CharacterCondition_Duration(source) {}

Ref<CharacterCondition_Base> CharacterCondition_Posture::Copy() {
    return New<CharacterCondition_Posture>(this);
}

String CharacterCondition_Posture::GetValueString() const {
    return CharacterCondition_Duration::GetValueString() + ValueText(Value);
}

void CharacterCondition_Posture::EndConditionImpl(bool overlap) {
    // When another posture of the same name takes over, the state is left alone, so the fighter
    // does not drop to Stand in between.
    if (!overlap) Target->ChangeState(State::Stand);
}

bool CharacterCondition_Posture::ActivationImpl() {
    return !IsEnd;
}

// With isOverlap each stack is a condition of its own, with its own Value and turn count, and acts
// separately at turn end. It is not built as a switch, so a limited count runs down.
CharacterCondition_Dot::CharacterCondition_Dot(const String& name,
                                               const Ref<BattleCharacterConditionController>& controller,
                                               const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                                               const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                               bool isOverlap, int value, int turn)
    : CharacterCondition_Duration(name, controller, row, group, target, caster, turn, false, isOverlap), Value(value) {}

CharacterCondition_Dot::CharacterCondition_Dot(const Ref<CharacterCondition_Dot>& source)
    : CharacterCondition_Duration(source), Value(source->Value) {}

Ref<CharacterCondition_Base> CharacterCondition_Dot::Copy() {
    return New<CharacterCondition_Dot>(this);
}

String CharacterCondition_Dot::GetValueString() const {
    return CharacterCondition_Duration::GetValueString() + ValueText(Value);
}

void CharacterCondition_Dot::SetValue(int value) {
    Value = value;
}

// Acts before counting, so the last turn has its effect too: with 3 turns it acts at three turn
// ends and is marked at the third. If acting has already ended the condition, the countdown stops
// at its own IsEnd test.
void CharacterCondition_Dot::TurnEndImpl() {
    Activation();
    CharacterCondition_Duration::TurnEndImpl();
}

bool CharacterCondition_Dot::ActivationImpl() {
    // recovery_dot is the one type that heals; any other type given to this class does damage.
    const bool heals = ConditionType == recovery_dot;
    // The blocking condition is activated instead and shows its text, while the false result keeps
    // this one from being announced. The turn is used up all the same, because TurnEndImpl goes on
    // to count it.
    if (heals && Target->HasCondition(block_recovery_value)) {
        Target->ActivationCondition(block_recovery_value);
        return false;
    }
    if (heals) Target->Recovery(Caster->Data, Value, false);
    else
        Target->Damage_Apply(Caster, Value, 1, _skillChain, false, Target->Data->DamageFxName(), Type_Attack::Dot,
                             Type_AttackMethod::Dot, false);
    // Shows Value as it was set, not an amount handed back by Recovery or Damage_Apply.
    ShowText(_conditionTableData->timming_text_string, heals ? Type_BattleText::Recovery : Type_BattleText::DotDamage,
             Value);
    return true;
}

// Holds a number for others to read and fills in no step of its life here. Without a turn count it
// stays until it is ended from outside.
CharacterCondition_Attack::CharacterCondition_Attack(const String& name,
                                                     const Ref<BattleCharacterConditionController>& controller,
                                                     const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                                                     const Ref<BattleCharacter>& target,
                                                     const Ref<BattleCharacter>& caster, int value)
    : CharacterCondition_Base(name, controller, row, group, target, caster), Value(value) {}

CharacterCondition_Attack::CharacterCondition_Attack(const Ref<CharacterCondition_Attack>& source)
    : CharacterCondition_Base(source) {}

Ref<CharacterCondition_Base> CharacterCondition_Attack::Copy() {
    return New<CharacterCondition_Attack>(this);
}

String CharacterCondition_Attack::GetValueString() const {
    return CharacterCondition_Base::GetValueString() + ValueText(Value);
}

// The fixed -1 means no turn limit, so the countdown leaves it alone and it goes on until it is
// ended from outside. It is also built as an overlap, so several can lie on one fighter, each
// doing its own damage.
CharacterCondition_PvPDot::CharacterCondition_PvPDot(const String& name,
                                                     const Ref<BattleCharacterConditionController>& controller,
                                                     const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                                                     const Ref<BattleCharacter>& target,
                                                     const Ref<BattleCharacter>& caster, int value)
    : CharacterCondition_Duration(name, controller, row, group, target, caster, -1, false, true), Value(value) {}

CharacterCondition_PvPDot::CharacterCondition_PvPDot(const Ref<CharacterCondition_PvPDot>& source)
    : CharacterCondition_Duration(source), Value(source->Value) {}

Ref<CharacterCondition_Base> CharacterCondition_PvPDot::Copy() {
    return New<CharacterCondition_PvPDot>(this);
}

String CharacterCondition_PvPDot::GetValueString() const {
    return CharacterCondition_Duration::GetValueString() + ValueText(Value);
}

void CharacterCondition_PvPDot::TurnEndImpl() {
    Activation();
    CharacterCondition_Duration::TurnEndImpl();
}

bool CharacterCondition_PvPDot::ActivationImpl() {
    // Value is a rate here, not an amount. The share is worked out anew each time, so a change of
    // the maximum HP between two turns changes the damage, and the text shows the result and not
    // the rate.
    const int damage = RatedShare(Value, Target->MaxHp());
    Target->Damage_Apply_PvPDot(damage);
    ShowText(_conditionTableData->timming_text_string, Type_BattleText::DotDamage, damage);
    return true;
}

CharacterCondition_Rule::CharacterCondition_Rule(const String& name,
                                                 const Ref<BattleCharacterConditionController>& controller,
                                                 const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                                                 const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                                 bool isSwitch, int value)
    : CharacterCondition_Base(name, controller, row, group, target, caster, isSwitch), Value(value) {}

CharacterCondition_Rule::CharacterCondition_Rule(const Ref<CharacterCondition_Rule>& source)
    : CharacterCondition_Base(source) {}

Ref<CharacterCondition_Base> CharacterCondition_Rule::Copy() {
    return New<CharacterCondition_Rule>(this);
}

String CharacterCondition_Rule::GetValueString() const {
    return CharacterCondition_Base::GetValueString() + ValueText(Value);
}

// Unlike CharacterCondition_Change it does not end itself after acting, so the rule stays on the
// fighter and can be activated again.
void CharacterCondition_Rule::StartConditionImpl() {
    Activation();
}

// For types other than awaken_gage_max_add this does no more than let the activation message go
// out.
bool CharacterCondition_Rule::ActivationImpl() {
    if (ConditionType != awaken_gage_max_add) return true;
    LogManager::Instance()->GameLog(LogManager::Tag::CONDITION,
                                    Format("{0} [궁극 게이지 최대치 증가]: {1}", Target->Data->Name(), Value));
    // Sets the maximum from the fixed base and does not add to the present one, so acting twice
    // with Value 2 gives the base plus 2 both times, not plus 4. For the same reason two such
    // rules on one fighter do not add up: the one that acts last counts.
    Target->SetMaxAwakenGage(GameDefine::Zovurari_BaseMaxAwakenGage + Value);
    return true;
}

// The turn count of the mix stands for all its parts, since a part with IsSubCondition set does
// not count down.
CharacterCondition_Mix::CharacterCondition_Mix(const String& name,
                                               const Ref<BattleCharacterConditionController>& controller,
                                               const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                                               const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                               int turn)
    : CharacterCondition_Duration(name, controller, row, group, target, caster, turn) {}

CharacterCondition_Mix::CharacterCondition_Mix(const Ref<CharacterCondition_Mix>& source)
    : CharacterCondition_Duration(source) {
    // Goes through the virtual Copy, so each part keeps its class and the two mixes share none.
    for (const auto& part : source->_conditionList) _conditionList.Add(part->Copy());
}

Ref<CharacterCondition_Base> CharacterCondition_Mix::Copy() {
    return New<CharacterCondition_Mix>(this);
}

// Naming the parent silences the part and stops its own countdown. The form is left as it is, so
// the caller has to set Sub as well if the part is to be ended by the mix alone.
void CharacterCondition_Mix::AddSubCondition(const Ref<CharacterCondition_Base>& condition) {
    condition->SetParentCondition(this);
    _conditionList.Add(condition);
}

// Gives the number to show for a part. Stat and additive values are rates and become whole
// percents, rounded down, so 12.7 shows as 12; the rest are shown as stored. A class that is not
// listed, such as a shield or a posture, gives nothing, which Value() treats differently from 0. A
// new class with a number to show needs a line here.
std::optional<int> CharacterCondition_Mix::ShownValueOf(const Ref<CharacterCondition_Base>& part) {
    const auto percent = [](int rate) { return FloorToInt(GameUtil::ToPercent_Float(rate)); };
    if (const auto stat = part.As<CharacterCondition_Stat>()) return percent(stat->Value);
    if (const auto additive = part.As<CharacterCondition_Additive>()) return percent(additive->Value());
    if (const auto change = part.As<CharacterCondition_Change>()) return change->Value;
    if (const auto dot = part.As<CharacterCondition_Dot>()) return dot->Value;
    if (const auto attack = part.As<CharacterCondition_Attack>()) return attack->Value;
    if (const auto rule = part.As<CharacterCondition_Rule>()) return rule->Value;
    return std::nullopt;
}

// Gives the first positive number among the parts, in the order in which they were added. Parts
// that show -10, nothing and 50 take value to -10, leave it there and then end the loop with 50.
// If none is positive, the last number found is returned, so -10 followed by a shield gives -10,
// and a mix without numbers gives 0.
int CharacterCondition_Mix::Value() const {
    int value = 0;
    for (const auto& part : _conditionList) {
        value = ShownValueOf(part).value_or(value);
        if (value > 0) break;
    }
    return value;
}

// The parts receive the same two flags, so one of form Sub takes the mark only with forceEnd. The
// countdown does not force, which leaves such parts unmarked until EndConditionImpl ends them.
void CharacterCondition_Mix::SetEnd(bool end, bool forceEnd) {
    CharacterCondition_Duration::SetEnd(end, forceEnd);
    for (const auto& part : _conditionList) part->SetEnd(end, forceEnd);
}

// Needs the true, as parts of form Sub would otherwise ignore the call and keep their effect after
// the mix has gone. The overlap flag is not handed on, so a posture inside a mix goes back to
// Stand even when the mix is being replaced. A part whose end step has already run is passed over
// by EndCondition.
void CharacterCondition_Mix::EndConditionImpl(bool overlap) {
    for (const auto& part : _conditionList) part->ForceEndCondition(true);
}
