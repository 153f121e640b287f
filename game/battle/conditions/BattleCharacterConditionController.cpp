/*
 * Keeps the conditions on one fighter: makes them from requests, turns away those that an immunity
 * stops, ticks and ends them, and rebuilds the fighter's stats from what is left. A normal request
 * runs from OnMessage through SetCondition to CreateCondition and AddCondition. Live conditions
 * are held by name, by type and in order of arrival, and AddCondition, AddSubCondition and Forget
 * must keep the three in step. Removal goes through a queue that CheckRemoveCondition empties, so
 * other code marks or queues first and sweeps afterwards. Until Set has supplied the fighter,
 * messages are ignored.
 */
#include "game/battle/conditions/BattleCharacterConditionController.h"

#include "engine/text/Format.h"
#include "game/battle/conditions/CharacterConditions.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/units/BattleCharacterSpine.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/TextManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/RatedShare.h"
#include "game/player/skills/Data_Skill.h"
#include "game/tables/BattleTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;
using Condition = Ref<CharacterCondition_Base>;
using Form = Type_ConditionForm;
using Group = Type_ConditionGroup;

namespace {

// Ties a stat to the condition type that raises it and the one that lowers it, with none where
// there is no counterpart. A condition whose type is in no row leaves the stats alone, whatever
// value it carries.
struct StatChange {
    Type_Attribution stat;
    Type_Condition up;
    Type_Condition down;
};

// A stat may have several rows, whose bonuses add up. The search stops at the first match, so a
// condition type repeated within one column would count only for its first row.
constexpr StatChange StatChanges[] = {
    {Type_Attribution::Attack, Type_Condition::attack_up, Type_Condition::attack_down},
    {Type_Attribution::Attack, Type_Condition::private_lustrelbrienne_attack_up, Type_Condition::none},
    {Type_Attribution::Critical, Type_Condition::critical_up, Type_Condition::critical_down},
    {Type_Attribution::Critical, Type_Condition::atk_crtical_value, Type_Condition::none},
    {Type_Attribution::Critical_Value, Type_Condition::critical_value_up, Type_Condition::critical_value_down},
    {Type_Attribution::Physics_Defence, Type_Condition::defence_physical_up, Type_Condition::defence_physical_down},
    {Type_Attribution::Magic_Defence, Type_Condition::defence_magic_up, Type_Condition::defence_magic_down},
    {Type_Attribution::Critical_Defence, Type_Condition::defence_critical_up, Type_Condition::defence_critical_down},
    {Type_Attribution::Focus, Type_Condition::focus_up, Type_Condition::focus_down},
    {Type_Attribution::Resist, Type_Condition::resist_up, Type_Condition::resist_down},
};

/// The rate by which a condition changes a stat right now, if it is of a kind that does.
std::optional<int> StatRateOf(const Condition& condition) {
    // Ended conditions stay in the lists until the next sweep, so they have to be left out here.
    if (condition->IsEnd) return std::nullopt;
    // A stat condition gives a rate only while it is on, which lets a switch stay in the lists
    // without effect.
    if (const auto stat = condition.As<CharacterCondition_Stat>(); stat && stat->IsOn) return stat->Value;
    if (const auto attack = condition.As<CharacterCondition_Attack>()) return attack->Value;
    return std::nullopt;
}

/// Calls `apply(stat, rate)` for each condition that changes a stat in this direction.
void ForStatChanges(const List<Condition>& conditions, Type_Condition StatChange::* direction, auto apply) {
    // The direction is the column to search, up for bonuses or down for penalties. Conditions come
    // in order of arrival, which matters for penalties, as each works on the result of the one
    // before.
    for (const Condition& condition : conditions) {
        const auto change = std::ranges::find(StatChanges, condition->ConditionType, direction);
        const std::optional<int> rate = StatRateOf(condition);
        if (rate && change != std::end(StatChanges)) apply(change->stat, *rate);
    }
}

/// Whether the holder's value has changed.
bool TakeValue(const Condition& holder, const Condition& from) {
    // A value passes only between two conditions of the same kind. Equal values count as no
    // change, so MakeRoom does not show the start text again for them.
    const auto stat = holder.As<CharacterCondition_Stat>();
    const auto newStat = from.As<CharacterCondition_Stat>();
    if (stat && newStat && stat->Value != newStat->Value) {
        stat->SetValue(newStat->Value);
        return true;
    }
    const auto additive = holder.As<CharacterCondition_Additive>();
    const auto newAdditive = from.As<CharacterCondition_Additive>();
    if (additive && newAdditive && additive->Value() != newAdditive->Value()) {
        additive->SetValue(newAdditive->Value());
        return true;
    }
    return false;
}

// The member pointer chooses which immunity is looked for. The name is written in either case and
// is reset when nothing is found, so a second call with the same variable loses the first result.
bool FindImmunity(const List<Condition>& conditions, bool (CharacterCondition_Base::*grants)() const, String& name) {
    const Condition found = conditions.Find([&](const Condition& one) { return !one->IsEnd && ((*one).*grants)(); });
    name = found ? found->ConditionName : nullptr;
    return bool(found);
}

/// A request together with what every kind of condition is made from.
struct Order {
    Ref<Msg_BattleCharacterCondition> request;
    Ref<BattleCharacterConditionController> controller;
    Ref<Table_Condition_info> row;
    Group group;

    /// Hands on the given fields of the request; none when that is not a `Request`.
    template <class Kind, class Request>
    Condition Make(auto... fields) const {
        // Catches a request whose message class does not fit its condition group; CreateCondition
        // then logs the null.
        const Ref<Request> values = request.As<Request>();
        if (!values) return nullptr;
        // The six shared arguments come first, then the request's fields in the order given, so
        // each list in MakeCondition must follow its constructor's parameters: Stat passes its
        // switch, value and turn.
        return New<Kind>(request->ConditionName, controller, row, group, request->Target, request->Caster,
                         (*values).*fields...);
    }
};

Condition MakeCondition(const Order& order) {
    using Control = Msg_BattleCharacterCondition_Control;
    using Stat = Msg_BattleCharacterCondition_Stat;
    using Shield = Msg_BattleCharacterCondition_Shield;
    using Immun = Msg_BattleCharacterCondition_Immun;
    using Clear = Msg_BattleCharacterCondition_Clear;
    using Change = Msg_BattleCharacterCondition_Change;
    using Additive = Msg_BattleCharacterCondition_Additive;
    using Posture = Msg_BattleCharacterCondition_Posture;
    using Dot = Msg_BattleCharacterCondition_Dot;
    using Attack = Msg_BattleCharacterCondition_Attack;
    using Rule = Msg_BattleCharacterCondition_Rule;

    // A mix is known by its message class, not by its group, so it has to be tested before the
    // switch.
    if (const auto mix = order.request.As<Msg_BattleCharacterCondition_Mix>()) {
        // Cannot be null, since the cast just above has already succeeded.
        const Condition made = order.Make<CharacterCondition_Mix, Msg_BattleCharacterCondition_Mix>(
            &Msg_BattleCharacterCondition_Mix::Turn);
        made->SetOverlap(mix->OverlapName, mix->OverlapInfo, mix->OverlapIcon);
        return made;
    }
    switch (order.group) {
    case Group::Control: return order.Make<CharacterCondition_Control, Control>(&Control::Turn);
    case Group::Stat: return order.Make<CharacterCondition_Stat, Stat>(&Stat::Switch, &Stat::Value, &Stat::Turn);
    case Group::Shield: return order.Make<CharacterCondition_Shield, Shield>(&Shield::ShieldHp, &Shield::Turn);
    case Group::Immun:
        return order.Make<CharacterCondition_Immun, Immun>(&Immun::Switch, &Immun::Turn, &Immun::TargetCondition);
    case Group::Clear: return order.Make<CharacterCondition_Clear, Clear>(&Clear::TargetCondition);
    case Group::Change: return order.Make<CharacterCondition_Change, Change>(&Change::Value);
    case Group::Addition:
        return order.Make<CharacterCondition_Additive, Additive>(&Additive::Switch, &Additive::Value, &Additive::Turn);
    case Group::Posture: return order.Make<CharacterCondition_Posture, Posture>(&Posture::Value, &Posture::Turn);
    case Group::Dot: return order.Make<CharacterCondition_Dot, Dot>(&Dot::Overlap, &Dot::Value, &Dot::Turn);
    // Carries no turn count; the end of the fighter's skill action ends it, in OnMessage.
    case Group::Attack: return order.Make<CharacterCondition_Attack, Attack>(&Attack::Value);
    // Reads the same message as Dot but takes only the value, with no overlap or turn count.
    case Group::PvPDot: return order.Make<CharacterCondition_PvPDot, Dot>(&Dot::Value);
    case Group::Rule: return order.Make<CharacterCondition_Rule, Rule>(&Rule::Switch, &Rule::Value);
    default: return nullptr;
    }
}

} // namespace

void BattleCharacterConditionController::AwakeImpl() {
    MessageListener::AwakeImpl();
    // Rows are filed under their condition type. When two rows give the same type, the first one
    // stays and the second is logged.
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_Condition_info>())
        if (!_conditionTableDataDic.TryAdd(GameUtil::StringToConditionType(row->condition_enum_name), row))
            LogManager::LogError("condition : " + row->condition_enum_name);
}

void BattleCharacterConditionController::Set(const Ref<BattleCharacter>& character,
                                             const Ref<BattleCharacterController>& characterController) {
    _character = character;
    _characterController = characterController;
}

void BattleCharacterConditionController::AddMessageListener() {
    MessageListener::AddMessageListener();
    // A new message needs an entry here as well as a case in OnMessage or OnRequest.
    AddListener({Call_Battle_SetCharacterContition, Call_Battle_SetCharacterContition_Off, Call_PvPBattle_BuffApply,
                 Event_Battle_DeadAlly, Event_Battle_DeadEnemy, Event_Battle_DeadMonster, Event_Battle_BeginTeamTurn,
                 Event_Battle_StagePhaseEnd, Event_Battle_UpdateTurn, Event_Battle_ConditionOverlapCheck,
                 Event_Battle_CharacterSkillDamage, Event_Battle_SkillActionEnd, Call_Battle_ActionReadyLeaderSkill,
                 Event_Battle_ActionLeaderSkill, Event_Battle_LeaderSkillCharacter, Call_Battle_ShowConditionText});
}

void BattleCharacterConditionController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (!_character) return;
    // Condition requests are told by their payload, not by the message ID, so they never reach the
    // switch below.
    if (const auto request = data.As<Msg_BattleCharacterCondition>()) return OnRequest(msgID, request);

    switch (msgID) {
    case Event_Battle_DeadAlly:
    case Event_Battle_DeadEnemy:
    case Event_Battle_DeadMonster: return OnDeath(data.As<BattleCharacter>());
    case Event_Battle_BeginTeamTurn:
        // Start ticks come only with the fighter's own side's turn, while the end ticks below
        // follow every Event_Battle_UpdateTurn.
        if (data.As<int>() == _character->GroupID) TickTurnStart();
        return;
    case Event_Battle_UpdateTurn: return TickTurnEnd();
    case Event_Battle_StagePhaseEnd: return EndPhase();
    case Event_Battle_ConditionOverlapCheck: return OnConditionStarted(data.As<CharacterCondition_Base>());
    case Event_Battle_CharacterSkillDamage: return OnSkillDamage(data.As<Msg_BattleDamgeInfo>());
    case Event_Battle_SkillActionEnd:
        if (data.As<BattleCharacter>() != _character) return;
        // Attack conditions last until the fighter's own skill action is over; another fighter's
        // action leaves them alone.
        return EndAndSweep(_conditionInputOrderList.FindAll(
            [](const Condition& one) { return bool(one.As<CharacterCondition_Attack>()); }));
    case Call_Battle_ActionReadyLeaderSkill:
    case Event_Battle_ActionLeaderSkill:
    case Event_Battle_LeaderSkillCharacter: return OnLeaderSkillMessage(msgID, data.As<BattleCharacter>());
    case Call_Battle_ShowConditionText:
        if (const auto text = data.As<Msg_BattleConditionText>(); text && text->Target == _character)
            ShowText(text->StringKey, _character, text->TextType, false);
        return;
    default: return;
    }
}

// Each controller hears the requests for other fighters too, hence the test on the target. A PvP
// buff goes straight to AddCondition, past the checks for death, immunity and resistance that
// SetCondition makes.
void BattleCharacterConditionController::OnRequest(MessageID msgID, const Ref<Msg_BattleCharacterCondition>& request) {
    if (request->Target != _character) return;
    if (msgID == Call_Battle_SetCharacterContition) SetCondition(request);
    if (msgID == Call_Battle_SetCharacterContition_Off) SwitchOff(request->ConditionName);
    if (msgID == Call_PvPBattle_BuffApply) AddCondition(CreateCondition(request), request->StartStringKey);
}

Map<String, Condition> BattleCharacterConditionController::ConditionDic() const {
    return _conditionDic;
}

bool BattleCharacterConditionController::IsInvincibility() const {
    return HasCondition(Type_Condition::shield_devine);
}

bool BattleCharacterConditionController::HasCondition(Type_Condition condition) const {
    // A live condition counts even if it is a switch that is off, and an ended one counts if it is
    // a switch that is still on. GetConditionByType is stricter and leaves out whatever has ended.
    return _conditionListDic.Get(condition, nullptr).Exists([](const Condition& one) {
        return !one->IsEnd || (one->IsSwitchType() && one->IsOn);
    });
}

bool BattleCharacterConditionController::HasConditionKind(Type_ConditionKind conditionKind) const {
    // Looks at everything still in the list, including conditions that have ended and await the
    // sweep; GetConditionByKind leaves those out.
    return _conditionInputOrderList.Exists([&](const Condition& one) { return one->ConditionKind() == conditionKind; });
}

List<Ref<CharacterCondition_Shield>> BattleCharacterConditionController::GetShield(Type_Condition conditionType) const {
    // Gives null when the fighter has no condition of this type, but an empty list when it has
    // some and none is a shield. Ended shields not yet swept are included.
    if (!_conditionListDic.ContainsKey(conditionType)) return nullptr;
    List<Ref<CharacterCondition_Shield>> shields;
    for (const Condition& condition : _conditionListDic[conditionType])
        if (const auto shield = condition.As<CharacterCondition_Shield>()) shields.Add(shield);
    return shields;
}

List<Condition> BattleCharacterConditionController::GetConditionByType(Type_Condition conditionType) const {
    // Gives a separate list in order of arrival, the parts of a mix included, so callers can end
    // or remove its members while walking it.
    return _conditionInputOrderList.FindAll(
        [&](const Condition& one) { return !one->IsEnd && one->ConditionType == conditionType; });
}

List<Condition> BattleCharacterConditionController::GetConditionByKind(Type_ConditionKind conditionKind) const {
    return _conditionInputOrderList.FindAll(
        [&](const Condition& one) { return !one->IsEnd && one->ConditionKind() == conditionKind; });
}

bool BattleCharacterConditionController::HasAllImmunity(Out<String> conditionName) const {
    return FindImmunity(_conditionInputOrderList, &CharacterCondition_Base::IsAllImmunity, conditionName);
}

bool BattleCharacterConditionController::HasPartImmunity(Out<String> conditionName) const {
    return FindImmunity(_conditionInputOrderList, &CharacterCondition_Base::IsPartImmunity, conditionName);
}

Ref<Table_Condition_info>
BattleCharacterConditionController::GetConditionTableData(Type_Condition conditionType) const {
    return _conditionTableDataDic.Get(conditionType);
}

void BattleCharacterConditionController::ActivationCondition(Type_Condition condition) {
    for (const Condition& one : GetConditionByType(condition)) one->Activation();
}

void BattleCharacterConditionController::RemoveCondition(const Condition& condition) {
    // Only queues the condition, and only once; it stays in force until CheckRemoveCondition runs.
    if (condition && !_conditionRemoveList.Contains(condition)) _conditionRemoveList.Add(condition);
}

void BattleCharacterConditionController::RemoveCondition(Type_Condition condition) {
    // All are queued before the sweep, because the sweep takes conditions out of the very list
    // walked here.
    for (const Condition& one : _conditionListDic.Get(condition, nullptr)) RemoveCondition(one);
    CheckRemoveCondition();
}

void BattleCharacterConditionController::CheckRemoveCondition() {
    // Picks up conditions that ended without anyone queuing them, such as those that ran out on a
    // turn tick.
    for (const Condition& condition : _conditionInputOrderList)
        if (condition->IsEnd) RemoveCondition(condition);

    // Whoever hears of an end may queue more, or sweep.
    while (!_conditionRemoveList.IsEmpty()) {
        // Taken off the queue before it is ended. The end may set off a nested sweep that empties
        // the queue, and removing the first entry after that would hit a different condition or
        // none.
        const Condition condition = _conditionRemoveList.First();
        _conditionRemoveList.RemoveAt(0);
        condition->ForceEndCondition();
        Forget(condition);
    }
}

void BattleCharacterConditionController::Forget(const Condition& condition) {
    // A nested sweep or the fighter's death may have taken the condition out already. Stopping
    // here also protects a newer condition that has since been filed under the same name, because
    // the next line removes by name alone.
    if (!_conditionInputOrderList.Remove(condition)) return;
    _conditionDic.Remove(condition->ConditionName);
    if (const List<Condition> ofType = _conditionListDic.Get(condition->ConditionType, nullptr)) {
        ofType.Remove(condition);
        // Dropping the empty list keeps GetShield's null answer true for a type that the fighter
        // no longer has.
        if (ofType.IsEmpty()) _conditionListDic.Remove(condition->ConditionType);
    }
    // The parts of a mix have just ended with it, and must not count until the next sweep finds them.
    if (condition.As<CharacterCondition_Stat>() || condition.As<CharacterCondition_Attack>() ||
        condition.As<CharacterCondition_Mix>())
        UpdateCharacterStat();
}

void BattleCharacterConditionController::SetCondition(const Ref<Msg_BattleCharacterCondition>& msgData) {
    // Both are tested, so a fighter at 0 HP that is not yet marked dead takes no condition either.
    if (_character->IsDead || _character->CurrentHp() < 1) return;
    if (!GetConditionTableData(msgData->ConditionType))
        return LogManager::Instance()->GameLog(
            LogManager::Tag::ERROR, _character->Data->Name() + " 테이블 데이터 없음" + msgData->ConditionName);

    // Comes before the refusals, so the leader skill is announced even if this fighter then turns
    // the condition away.
    AnnounceLeaderSkill();
    const auto switchable = msgData.As<Msg_BattleCharacterCondition_Switch>();
    // A request that turns a switch on skips every test in Refuses, even invincibility; one that
    // carries the switch as off is tested like the rest.
    if (!(switchable && switchable->Switch) && Refuses(msgData)) return;

    // Clearing comes first, so the clearing parts of a mix act on what the fighter already had and
    // not on the parts the mix is about to add. A plain clearing request is finished after
    // ApplyClearing and must not be added a second time.
    const bool clears = msgData->HasConditionGroup(Group::Clear);
    if (clears) ApplyClearing(msgData);
    if (const auto mix = msgData.As<Msg_BattleCharacterCondition_Mix>()) ApplyMix(mix);
    else if (!clears) AddCondition(CreateCondition(msgData), msgData->StartStringKey);
    // Ended conditions give no rate, so the rebuild need not wait for the sweep. The sweep
    // rebuilds again if it drops a stat, an attack or a mix.
    UpdateCharacterStat();
    CheckRemoveCondition();
}

// Speaks once for each leader skill, when the first condition arrives between the ready message
// and the action message. The text has to be forced, because ShowText is otherwise silent during
// that time.
void BattleCharacterConditionController::AnnounceLeaderSkill() {
    if (!_leaderSkillApplying || _leaderSkillTextShowed) return;
    ShowText(_leaderSkillNameKey.IsEmpty() ? "ui_leader_skill_activation" : _leaderSkillNameKey, _character, true);
    SendMessage(Event_Battle_ShowTextLeaderSkill);
    _leaderSkillTextShowed = true;
}

// The first test that applies decides. Resistance comes last because it activates the condition
// that resists, which must not happen for a request that is refused anyway.
bool BattleCharacterConditionController::Refuses(const Ref<Msg_BattleCharacterCondition>& msgData) {
    if (IsInvincibility()) {
        Log(" [무적]");
        return true;
    }
    String name;
    const bool toAll = HasAllImmunity(name);
    // When the full immunity applies, the second search is skipped, so the name in the log stays
    // that of the full immunity. Clearing requests get past a partial immunity but not a full one.
    if (toAll || (HasPartImmunity(name) && !msgData->HasConditionGroup(Group::Clear))) {
        Log(Format(" [상태이상면역({0})({1})]", toAll ? "전체" : "일반", name));
        ShowResistFx();
        ShowText("immun_condition", Type_BattleText::Immun, -1, _character, false);
        return true;
    }
    // The kind comes from the table row, which SetCondition has already found to exist. Conditions
    // that are not debuffs are never resisted.
    const auto kind = Type_ConditionKind(GetConditionTableData(msgData->ConditionType)->condition_type);
    return kind == Type_ConditionKind::Debuff && Resists(msgData->ConditionType);
}

// Looks for one condition to do the resisting: first a general immunity that is not a switch, then
// a general one that is, and last an immunity to this very debuff. A specific immunity to another
// debuff does not help.
bool BattleCharacterConditionController::Resists(Type_Condition debuff) {
    const List<Condition> general = GetConditionByType(Type_Condition::immun_condition);
    Condition resisting = general.Find([](const Condition& one) { return !one->IsSwitchType(); });
    if (!resisting && !general.IsEmpty()) resisting = general.First();
    if (!resisting)
        resisting = GetConditionByType(Type_Condition::immun_condition_specific).Find([&](const Condition& one) {
            const auto immunity = one.As<CharacterCondition_Immun>();
            return immunity && immunity->TargetCondition == debuff;
        });
    if (!resisting) return false;

    resisting->Activation();
    Log(general.IsEmpty() ? Format(" [상태이상저항]({0})", debuff) : " [상태이상저항]");
    // Drops the resisting condition at once if its activation has ended it.
    CheckRemoveCondition();
    return true;
}

void BattleCharacterConditionController::ApplyClearing(const Ref<Msg_BattleCharacterCondition>& msgData) {
    if (const auto mix = msgData.As<Msg_BattleCharacterCondition_Mix>()) {
        for (const auto& request : mix->GetConditions(Group::Clear)) {
            const Condition part = CreateCondition(request);
            if (!part) continue;
            // Each clearing part of a mix goes in under a fresh name of its own, so it never meets
            // an earlier condition, as a plain clearing request can in AddCondition.
            part->SetSubCondition(true);
            AddSubCondition(part);
        }
    } else {
        AddCondition(CreateCondition(msgData), msgData->StartStringKey);
    }
    // Takes out what the clearing has ended before SetCondition goes on to add the rest of a mix.
    CheckRemoveCondition();
}

void BattleCharacterConditionController::ApplyMix(const Ref<Msg_BattleCharacterCondition_Mix>& msgData) {
    // Not null here: SetCondition has checked the table row, and a mix message always yields a
    // mix.
    const auto mix = CreateCondition(msgData).As<CharacterCondition_Mix>();
    AddCondition(mix, msgData->StartStringKey);
    for (const auto& request : msgData->ConditionDataList) {
        // The clearing parts have already run in ApplyClearing.
        const Condition part = request->HasConditionGroup(Group::Clear) ? nullptr : CreateCondition(request);
        if (!part) continue;
        part->SetConditionForm(Form::Sub);
        // The part is held twice: by the mix, with which it ends, and by this controller, whose
        // lists make it count for stats and searches.
        mix->AddSubCondition(part);
        AddSubCondition(part);
    }
}

// The condition stays filed under its name while off, so a later request with that name finds it
// in MakeRoom and turns it on again. Conditions that are not switches are left as they are.
void BattleCharacterConditionController::SwitchOff(const String& conditionName) {
    const Condition holder = _conditionDic.Get(conditionName);
    if (!holder || !holder->IsSwitchType()) return;
    holder->SetOn(false);
    UpdateCharacterStat();
}

// Only makes the condition and files it nowhere. The result is null, and logged, when the type has
// no table row or the message does not fit the type's group.
Condition BattleCharacterConditionController::CreateCondition(const Ref<Msg_BattleCharacterCondition>& msgData) {
    const Ref<Table_Condition_info> row = GetConditionTableData(msgData->ConditionType);
    const Group group = GameUtil::ToConditionGroup(msgData->ConditionType);
    const Condition condition = row ? MakeCondition({msgData, this, row, group}) : nullptr;
    if (!condition) LogManager::LogError(Format("Condition Error:{0}", msgData->ConditionType));
    return condition;
}

void BattleCharacterConditionController::AddCondition(const Condition& condition, const String& startStringKey) {
    if (!condition) return;
    // An unnamed condition is named after the fighter and its type, so a second unnamed one of
    // that type meets the first as its holder.
    if (condition->ConditionName.IsEmpty())
        condition->SetConditionName(GetCreateConditionName(condition->ConditionType));
    if (const Condition holder = _conditionDic.Get(condition->ConditionName); holder && !MakeRoom(holder, condition))
        return;

    // Read only now, because MakeRoom may have renamed the condition. All three collections are
    // filled before Start, so whatever Start sets off can already find it.
    _conditionDic.Set(condition->ConditionName, condition);
    _conditionInputOrderList.Add(condition);
    _conditionListDic.GetOrAdd(condition->ConditionType).Add(condition);
    condition->SetStartStringKey(startStringKey);
    condition->Start();
}

// Settles what happens when a name is taken. True means the new condition is to be added, perhaps
// under another name; false means the holder has absorbed it and the new object is dropped.
bool BattleCharacterConditionController::MakeRoom(const Condition& holder, const Condition& condition) {
    if (!holder->IsEnd && condition->IsSwitchType()) {
        // Kept apart from the test below so that both the switching and the taking over of the
        // value happen. The text appears if either changed something, and repeating an identical
        // request shows nothing.
        const bool turnedOn = holder->SetOn(true);
        if (TakeValue(holder, condition) || turnedOn) holder->ShowStartText();
        return false;
    }
    if (!holder->IsEnd && condition->ConditionForm == Form::Overlap) {
        // The counter keeps stacked names apart: a holder named a, with the counter at 4 and an
        // overlap count of 2, gives a_5_2. The holder keeps its own name, so the next one to stack
        // finds the same holder.
        condition->SetConditionName(Format("{0}_{1}_{2}", holder->ConditionName, ++_index, holder->GetOverlapCount()));
        return true;
    }
    if (!holder->IsEnd) holder->ForceEndCondition_Overlap();
    RemoveCondition(holder);
    // The old condition must be gone before the new one is filed, since Forget removes by name and
    // would otherwise take the newcomer out.
    CheckRemoveCondition();
    return true;
}

void BattleCharacterConditionController::AddSubCondition(const Condition& condition) {
    // The name is always new, so no holder has to make room.
    condition->SetConditionName(GetCreateSubConditionName(condition->ConditionType));
    _conditionDic.Set(condition->ConditionName, condition);
    _conditionInputOrderList.Add(condition);
    condition->Start();
    // If Start has led to a sweep that forgot the part, it must not enter the type list now:
    // Forget stops at conditions missing from the arrival list, so no later sweep would take it
    // out.
    if (_conditionInputOrderList.Contains(condition))
        _conditionListDic.GetOrAdd(condition->ConditionType).Add(condition);
}

String BattleCharacterConditionController::GetCreateConditionName(Type_Condition conditionType) const {
    return Format("{0}_{1}", _character->CharacterID(), conditionType);
}

// Shares its counter with MakeRoom. For fighter 12 and a counter at 4, the name is sub_12_, then
// the type, then _5.
String BattleCharacterConditionController::GetCreateSubConditionName(Type_Condition conditionType) {
    return Format("sub_{0}_{1}", GetCreateConditionName(conditionType), ++_index);
}

/// Bonuses add up, each on the stat as the battle began; then penalties compound, each on what the last has left.
void BattleCharacterConditionController::UpdateCharacterStat() {
    const Ref<Data_Character> data = _character->Data;
    Map<Type_Attribution, int> bonuses;
    ForStatChanges(_conditionInputOrderList, &StatChange::up, [&](Type_Attribution stat, int rate) {
        // Summed per stat before anything is written, because two condition types can raise the
        // same stat, as the two attack rows do.
        bonuses.GetOrAdd(stat) += RatedShare(rate, data->GetInGameStat(stat));
    });
    // Every rebuild starts afresh, so calling this again does not count a condition twice.
    data->ResetConditionValue();
    for (const auto& [stat, bonus] : bonuses) data->SetAddConditionValue(stat, bonus);

    // Has to follow the bonuses, as it reads the stat they have raised. If every rate is worth a
    // tenth, a stat of 1000 with two bonuses becomes 1200, and two penalties then bring it to 1080
    // and 972.
    ForStatChanges(_conditionInputOrderList, &StatChange::down, [&](Type_Attribution stat, int rate) {
        const int current = data->GetCurrentStat(stat);
        data->SetCurrentStat(stat, current - RatedShare(rate, current));
    });
}

void BattleCharacterConditionController::TickTurnStart() {
    for (const Condition& condition : _conditionInputOrderList) condition->TurnStart();
    // Waits until the loop is done, because it takes conditions out of the list just walked. Stats
    // need no call here: Forget rebuilds them when a condition that affects them goes.
    CheckRemoveCondition();
}

void BattleCharacterConditionController::TickTurnEnd() {
    for (const Condition& condition : _conditionInputOrderList) condition->TurnEnd();
    CheckRemoveCondition();
}

// Switches outlast the phase. The others are ended at once but only queued for removal, so they
// leave the lists at the next sweep.
void BattleCharacterConditionController::EndPhase() {
    for (const Condition& condition : _conditionInputOrderList) {
        if (condition->IsSwitchType()) continue;
        condition->ForceEndCondition();
        RemoveCondition(condition);
    }
}

void BattleCharacterConditionController::EndAndSweep(const List<Condition>& conditions) {
    // All are marked before the sweep, so whoever hears of the first end no longer finds the
    // others live.
    for (const Condition& condition : conditions) condition->SetEnd(true);
    CheckRemoveCondition();
}

void BattleCharacterConditionController::OnDeath(const Ref<BattleCharacter>& dead) {
    if (!dead.Identity()) return;
    // Conditions that the dead fighter cast on this one go with it, switches included.
    if (dead != _character)
        return EndAndSweep(_conditionInputOrderList.FindAll([&](const Condition& one) { return one->Caster == dead; }));

    // On the fighter's own death everything ends, and the collections are emptied directly instead
    // of through Forget. A sweep still under way then finds its queue empty, and Forget has
    // nothing left to remove.
    for (const Condition& condition : _conditionInputOrderList) condition->ForceEndCondition();
    _conditionDic.Clear();
    _conditionListDic.Clear();
    _conditionRemoveList.Clear();
    _conditionInputOrderList.Clear();
}

/// Only the latest on a side provokes.
void BattleCharacterConditionController::OnConditionStarted(const Condition& condition) {
    if (!condition || condition->ConditionType != Type_Condition::provocation) return;
    // When an ally starts to provoke, this fighter stops. If A provokes and B of the same group
    // begins, A's controller ends A's provocation, while B's sees itself as the target and keeps
    // the new one.
    if (condition->Target != _character && condition->Target->GroupID == _character->GroupID)
        EndAndSweep(GetConditionByType(Type_Condition::provocation));
}

/// A blow breaks a hex.
void BattleCharacterConditionController::OnSkillDamage(const Ref<Msg_BattleDamgeInfo>& hit) {
    if (!hit || hit->Target != _character) return;
    if (hit->AttackType != Type_Attack::Physical && hit->AttackType != Type_Attack::Magical) return;
    // Queued, not ended, so the hex leaves at the next sweep. Other types of attack do not touch
    // it.
    for (const Condition& hex : GetConditionByType(Type_Condition::hax)) RemoveCondition(hex);
}

void BattleCharacterConditionController::OnLeaderSkillMessage(MessageID msgID, const Ref<BattleCharacter>& leader) {
    // Stands before the test on the leader, so the ready message needs no fighter as payload and
    // works on every group except Monster.
    if (msgID == Call_Battle_ActionReadyLeaderSkill && _character->GroupID != CharacterGroupID::Monster) {
        _leaderSkillApplying = true;
        _leaderSkillTextShowed = false;
    }
    if (!leader || leader->GroupID != _character->GroupID) return;
    // From here on ordinary texts show again, and a leader skill that was never announced stays
    // unannounced.
    if (msgID == Event_Battle_ActionLeaderSkill) {
        _leaderSkillApplying = false;
        _leaderSkillTextShowed = true;
    }
    // The key changes only when the leader's data is of this class and has a leader skill;
    // otherwise the previous key stays. While it is empty, AnnounceLeaderSkill uses the general
    // text.
    const auto hero = leader->Data.As<Data_Character_Zovurari>();
    if (msgID == Event_Battle_LeaderSkillCharacter && hero && hero->LeaderSkill)
        _leaderSkillNameKey = hero->LeaderSkill->NameKey();
}

void BattleCharacterConditionController::ShowText(const String& stringKey, const Ref<BattleCharacter>& target,
                                                  bool force) {
    ShowText(stringKey, target, Type_BattleText::Condition, force);
}

void BattleCharacterConditionController::ShowText(const String& stringKey, const Ref<BattleCharacter>& target,
                                                  Type_BattleText valueTextType, bool force) {
    // The -1 stands for no value, so the caption appears alone.
    if (!stringKey.IsEmpty()) ShowText(stringKey, valueTextType, -1, target, force);
}

// A caption with a negative value is shown alone. From 0 upwards the number takes the first place,
// with the given type, and the caption moves to the second as a condition text. Without a key,
// only the number is shown.
void BattleCharacterConditionController::ShowText(const String& stringKey, Type_BattleText valueTextType, int value,
                                                  const Ref<BattleCharacter>& target, bool force) {
    // Ordinary texts are dropped, not delayed, while a leader skill is being applied.
    if (_leaderSkillApplying && !force) return;
    const bool hasCaption = !stringKey.IsEmpty();
    const String caption = hasCaption ? TextManager::GetText(stringKey) : "";
    // A key without a text shows nothing at all, not even the number that came with it.
    if (hasCaption && caption.IsEmpty()) return;

    const auto text = New<Msg_BattleCharacterText>();
    text->Target = target;
    text->TextType1 = valueTextType;
    text->Text1 = hasCaption && value < 0 ? caption : FormatValue(value);
    if (hasCaption && value >= 0) {
        text->TextType2 = Type_BattleText::Condition;
        text->Text2 = caption;
    }
    SendMessageImmediate(Call_Battle_CharacterText, text);
}

void BattleCharacterConditionController::ShowResistFx() {
    // The effect is placed at the body bone, so a fighter of another class shows none.
    const auto figure = _character.As<BattleCharacterSpine>();
    if (!figure) return;
    const auto effect = New<Msg_BattleFX>();
    effect->FXName = "cd_hit_common_resist";
    effect->Position = figure->GetBoneWorldPosition(BattleCharacterSpine::Bone_Body);
    SendMessage(Call_Battle_SpawnFx, effect);
}

// Callers begin their text with a space, because it is joined directly to the fighter's name.
void BattleCharacterConditionController::Log(const String& text) const {
    LogManager::Instance()->GameLog(LogManager::Tag::CONDITION_READY, _character->Data->Name() + text);
}
