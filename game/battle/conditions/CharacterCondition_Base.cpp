/*
 * Carries one buff or debuff through its life of start, turn start, turn end, activation and end,
 * with hooks that derived conditions fill in. The turn and activation steps stop once IsEnd is
 * set, and most steps send a bus message through the controller. Ending uses two flags: IsEnd
 * marks the condition as over, and _unappliedCondition records that the end step has run, so the
 * two may come from different callers. A lasting condition adds a turn count that sets the mark,
 * and TurnEnd then runs the end step. Taking it out of the carrier's store is left to the
 * controller.
 */
#include "game/battle/conditions/CharacterCondition_Base.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/battle/conditions/BattleCharacterConditionController.h"
#include "game/battle/conditions/CharacterConditions.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/TextManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/tables/BattleTables.h"

using Form = Type_ConditionForm;

namespace {

// The values of the table's column `immun_condition`.
constexpr int PartImmunity = 2;
constexpr int AllImmunity = 3;

// Gives an empty name for a fighter that is not readable, so log lines can be written without a
// usable caster.
String NameOf(const Ref<BattleCharacter>& fighter) {
    return fighter.Readable() ? fighter->Data->Name() : "";
}

} // namespace

// The table row must not be null, since the initialisers read it before the body runs. Overlap
// wins when both flags are set. The texts start as keys, except ConditionUIInfo, which is resolved
// here.
CharacterCondition_Base::CharacterCondition_Base(const String& conditionName,
                                                 const Ref<BattleCharacterConditionController>& conditionController,
                                                 const Ref<Table_Condition_info>& conditionTableData,
                                                 Type_ConditionGroup conditionGroup, const Ref<BattleCharacter>& target,
                                                 const Ref<BattleCharacter>& caster, bool isSwitch, bool isOverLap)
    : ConditionType(GameUtil::ToConditionType(conditionTableData->condition_enum_name)),
      ConditionForm(isOverLap  ? Form::Overlap
                    : isSwitch ? Form::Switch
                               : Form::None),
      ConditionGroup(conditionGroup), Target(target), Caster(caster), ConditionName(conditionName),
      ConditionStartStringKey(conditionTableData->skill_text_stirng),
      ConditionUINameKey(conditionTableData->skill_text_stirng),
      ConditionUIInfo(TextManager::GetText(conditionTableData->skill_text_expl)),
      ConditionIconName(conditionTableData->ui_icon_resource_name), _conditionController(conditionController),
      _conditionTableData(conditionTableData) {
    // The column holds numbers joined by #, so 2#5 gives the list 2, 5. A piece that does not
    // parse as a number is skipped.
    for (const String& piece : Strings::Split(conditionTableData->block_condition_skill_type, "#"))
        if (const auto skillType = Strings::ParseInt(piece)) _blockSkillTypeList.Add(*skillType);

    // The words mean overlap, switch and normal, tested in the same order as ConditionForm above.
    const char* form = isOverLap ? "중첩" : isSwitch ? "스위치" : "일반";
    LogManager::Instance()->GameLog(LogManager::Tag::CONDITION_READY, NameOf(target) + " [형태]: " + form);
}

// Both end flags come along, so the copy of a condition that has run its end step will not run it
// again. The form falls back to None, so EndCondition can end the copy of a switch directly.
CharacterCondition_Base::CharacterCondition_Base(const Ref<CharacterCondition_Base>& source)
    : ConditionType(source->ConditionType), ConditionGroup(source->ConditionGroup), Target(source->Target),
      Caster(source->Caster), ConditionName(source->ConditionName), IsOn(source->IsOn), IsEnd(source->IsEnd),
      _conditionController(source->_conditionController), _skillChain(source->_skillChain),
      _conditionTableData(source->_conditionTableData), _parentCondition(source->_parentCondition),
      _unappliedCondition(source->_unappliedCondition), _blockSkillTypeList(source->_blockSkillTypeList.Copy()),
      _overlapCount(source->_overlapCount) {}

Type_ConditionKind CharacterCondition_Base::ConditionKind() const {
    return Type_ConditionKind(_conditionTableData->condition_type);
}

Ref<Table_Condition_info> CharacterCondition_Base::TableData() const {
    return _conditionTableData;
}

bool CharacterCondition_Base::IsAllImmunity() const {
    return _conditionTableData->immun_condition == AllImmunity;
}

bool CharacterCondition_Base::IsPartImmunity() const {
    return _conditionTableData->immun_condition == PartImmunity;
}

bool CharacterCondition_Base::IsScaleLock() const {
    return _conditionTableData->scale_change_lock == 1;
}

bool CharacterCondition_Base::IsSwitchType() const {
    return ConditionForm == Form::Switch;
}

List<int> CharacterCondition_Base::BlockSkillTypeList() const {
    return _blockSkillTypeList;
}

// The overlap check goes out first and at once, so a listener can still change the start text with
// SetOverlap before ShowStartText reads the key.
void CharacterCondition_Base::Start() {
    Announce(MessageID::Event_Battle_ConditionOverlapCheck);
    ShowStartText();
    StartCondition();
}

void CharacterCondition_Base::ShowStartText() {
    if (ConditionStartStringKey != "none") ShowText(ConditionStartStringKey);
}

// An instant condition calls EndCondition inside StartConditionImpl. Its Unapplied message then
// goes out before the Appy message sent here, and listeners receive it with IsEnd already set.
void CharacterCondition_Base::StartCondition() {
    LogManager::Instance()->GameLog_ConditionBegin(NameOf(Target), TextManager::GetText(ConditionUINameKey),
                                                   ConditionType, NameOf(Caster));
    StartConditionImpl();
    Announce(MessageID::Event_Battle_ConditionAppy);
}

void CharacterCondition_Base::TurnStart() {
    if (!IsEnd) TurnStartImpl();
}

// The hook may set IsEnd, as the countdown does, and the second test then runs the end step in the
// same turn. A condition marked before the call gets nothing here, so EndCondition has to be
// called for it elsewhere.
void CharacterCondition_Base::TurnEnd() {
    if (IsEnd) return;
    TurnEndImpl();
    Announce(MessageID::Event_Battle_ConditionTurnEnd);
    if (IsEnd) EndCondition();
}

// IsEnd is tested before the hook and not after it, so an instant condition that ends itself while
// acting is still announced.
void CharacterCondition_Base::Activation() {
    if (!IsEnd && ActivationImpl()) Announce(MessageID::Event_Battle_ConditionActivation);
}

// A switch is not marked by this call, so it gets past the test below only if SetEnd has marked it
// before.
void CharacterCondition_Base::EndCondition(bool overlap) {
    if (!IsSwitchType()) IsEnd = true;
    if (!IsEnd || _unappliedCondition) return;

    // Set before the hook, so a call that comes back here from the hook or from a listener stops
    // at the test above.
    _unappliedCondition = true;
    EndConditionImpl(overlap);
    Announce(MessageID::Event_Battle_ConditionUnapplied);
    LogManager::Instance()->GameLog_ConditionEnd(NameOf(Target), ConditionName, ConditionType);
}

// A part of form Sub ignores the call unless mixEnd is given, so clearing debuffs cannot take
// single parts out of a mix.
void CharacterCondition_Base::ForceEndCondition(bool mixEnd) {
    if (ConditionForm != Form::Sub || mixEnd) EndCondition();
}

void CharacterCondition_Base::ForceEndCondition_Overlap() {
    EndCondition(true);
}

// Sets the mark without running the end step or sending a message; that takes a call of
// EndCondition.
void CharacterCondition_Base::SetEnd(bool end, bool mixEnd) {
    if (ConditionForm != Form::Sub || mixEnd) IsEnd = end;
}

// Turning off sends the Unapplied message but neither runs EndConditionImpl nor sets IsEnd, so the
// condition stays and can be turned on again.
bool CharacterCondition_Base::SetOn(bool on) {
    if (IsOn == on) return false;
    IsOn = on;
    // Reopens the end step, which EndCondition would otherwise skip if it had run before.
    if (on) _unappliedCondition = false;
    Announce(on ? MessageID::Event_Battle_ConditionAppy : MessageID::Event_Battle_ConditionUnapplied);
    LogManager::Instance()->GameLog(
        LogManager::Tag::CONDITION,
        Format("{0} [스위치 변경] {1} /{2} - {3}", NameOf(Target), on, ConditionName, ConditionType));
    return true;
}

void CharacterCondition_Base::SetStartStringKey(const String& conditionStartStringKey) {
    ConditionStartStringKey = conditionStartStringKey.IsEmpty() ? ConditionUINameKey : conditionStartStringKey;
}

void CharacterCondition_Base::SetOverlap(const String& conditionName, const String& conditionInfo,
                                         const String& conditionIcon) {
    if (!conditionName.IsEmpty()) ConditionUINameKey = ConditionStartStringKey = conditionName;
    if (!conditionInfo.IsEmpty()) ConditionUIInfo = conditionInfo;
    if (!conditionIcon.IsEmpty()) ConditionIconName = conditionIcon;
}

void CharacterCondition_Base::SetConditionName(const String& conditionName) {
    ConditionName = conditionName;
}

void CharacterCondition_Base::SetConditionForm(Type_ConditionForm form) {
    ConditionForm = form;
}

// The reference back is weak, because the mix owns its parts and a strong one would keep both
// alive. ConditionForm is not set here; a part also needs the form Sub to be protected from being
// ended alone.
void CharacterCondition_Base::SetParentCondition(const Ref<CharacterCondition_Mix>& parent) {
    _parentCondition = parent;
    IsSubCondition = true;
}

void CharacterCondition_Base::SetSubCondition(bool check) {
    IsSubCondition = check;
}

// Changes the count with each call, 1 at first and then 2, so call it once for each new stack.
int CharacterCondition_Base::GetOverlapCount() {
    return ++_overlapCount;
}

void CharacterCondition_Base::ShowText(const String& stringKey) {
    ShowText(stringKey, Type_BattleText::Condition);
}

void CharacterCondition_Base::ShowText(const String& stringKey, Type_BattleText valueTextType) {
    if (!IsSubCondition) _conditionController->ShowText(stringKey, Target, valueTextType, false);
}

void CharacterCondition_Base::ShowText(const String& stringKey, Type_BattleText valueTextType, int value) {
    if (!IsSubCondition) _conditionController->ShowText(stringKey, valueTextType, value, Target, false);
}

void CharacterCondition_Base::StartConditionImpl() {}

void CharacterCondition_Base::EndConditionImpl(bool overlap) {}

void CharacterCondition_Base::TurnStartImpl() {}

void CharacterCondition_Base::TurnEndImpl() {}

bool CharacterCondition_Base::ActivationImpl() {
    return false;
}

Ref<CharacterCondition_Base> CharacterCondition_Base::Copy() {
    return New<CharacterCondition_Base>(this);
}

String CharacterCondition_Base::GetValueString() const {
    String text = "[" + ConditionName + "/" + GameUtil::CoditionToKorean(ConditionType) + "]";
    if (IsSwitchType()) text += Format(" [스위치]: {0}", IsOn);
    if (ConditionForm == Form::Overlap) text += " [중첩]";
    return text + Format(" 상태이상면역:[{0}]", _conditionTableData->immun_condition);
}

void CharacterCondition_Base::Announce(MessageID msgID) {
    _conditionController->SendMessageImmediate(msgID, this);
}

CharacterCondition_Duration::CharacterCondition_Duration(
    const String& conditionName, const Ref<BattleCharacterConditionController>& conditionController,
    const Ref<Table_Condition_info>& conditionSData, Type_ConditionGroup conditionGroup,
    const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, int turn, bool isSwitch, bool isOverlap)
    : CharacterCondition_Base(conditionName, conditionController, conditionSData, conditionGroup, target, caster,
                              isSwitch, isOverlap),
      Turn(turn), CurrentTurn(turn), _infinity(turn < 0) {}

// The copy starts with the full count: from a source with 1 of 3 turns left it gets 3.
CharacterCondition_Duration::CharacterCondition_Duration(const Ref<CharacterCondition_Duration>& source)
    : CharacterCondition_Base(source), Turn(source->Turn), CurrentTurn(source->Turn) {}

// With 2 turns, the first turn end leaves 1 and the second leaves 0, which marks the condition. A
// switch keeps its count, so one with at least 1 turn is not ended here.
void CharacterCondition_Duration::TurnEndImpl() {
    if (IsEnd || _infinity || IsSubCondition) return;
    if (!IsSwitchType()) --CurrentTurn;
    // SetEnd is virtual, so a mix also hands the mark to its parts. The end step follows in
    // TurnEnd.
    if (CurrentTurn < 1) SetEnd(true);
}

Ref<CharacterCondition_Base> CharacterCondition_Duration::Copy() {
    return New<CharacterCondition_Duration>(this);
}

String CharacterCondition_Duration::GetValueString() const {
    return CharacterCondition_Base::GetValueString() + Format(" 턴: {0}/{1}", CurrentTurn, Turn);
}
