/*
 * Carries out the steps of a fighter's skill for the graph that runs it: choosing a target,
 * working out and applying damage, shooting projectiles and asking for conditions.
 * SetBattleBlockSkill comes first, because later steps read the skill and chain count it stores.
 * GetDamageInfo then works out a number, Damage_Target or Damage_Projectile_Target puts it to use,
 * and CheckDead settles the deaths afterwards. The steps that hit or give conditions hand back the
 * record they were given, so that a graph can pass it on. Shots and conditions leave as messages,
 * while a direct hit calls the defender itself.
 */
#include "game/battle/skills/BoltMacro_Func_Skill.h"

#include "engine/math/Numbers.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/skills/BattleCharacterSkillController.h"
#include "game/battle/skills/Data_Projectile.h"
#include "game/battle/skills/GraphRunner.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/battle/units/BattleCharacterZovurari.h"
#include "game/core/GameUtil.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/skills/Data_Skill.h"

using enum MessageID;
using Fighter = Ref<BattleCharacter>;
using Record = BoltMacro_Data_Target;
using Targets = BoltMacro_Func::Targets;

namespace {

/// Between a projectile's end and the graph's going on.
constexpr float ShotMargin = 0.05f;

// A missing record gives a null list, which the callers here loop over, search or pass on without
// a check of their own.
List<Fighter> EntriesOf(const Targets& target) {
    return target ? target->CharacterList() : nullptr;
}

// Null when there is no first fighter or when that one is dead. The flag decides, not the health:
// a fighter at 0 health whose death is not settled yet still counts as living, so further hits of
// the same skill reach it.
Fighter LivingFirstOf(const Targets& target) {
    const Fighter fighter = Record::FirstOf(target);
    return fighter && !fighter->IsDead ? fighter : nullptr;
}

// With 300 against 200 health the second is picked. On equal health a roll below 51 gives `b`, so
// the same two fighters can give a different answer on the next call.
Fighter PickWeaker(const Fighter& a, const Fighter& b) {
    if (a->CurrentHp() != b->CurrentHp()) return a->CurrentHp() < b->CurrentHp() ? a : b;
    return Random::Range(0, 100) < 51 ? b : a;
}

// The fuller gauge wins, 80 over 50; only equal gauges leave the choice to health.
Fighter PickByGauge(const Fighter& a, const Fighter& b) {
    if (a->AwakenGage != b->AwakenGage) return a->AwakenGage > b->AwakenGage ? a : b;
    return PickWeaker(a, b);
}

/// Of two or more: by the share of health, then by the gauge, then by health. The first of these in which any of them
/// differ picks two, and the choice is between those.
Fighter PickMostHurt(const List<Fighter>& candidates) {
    using enum Type_SkillEditor_SortType;
    // The record is made for its Sort. `sorted` has to be the record's own list and not a copy,
    // because it is read again after each Sort below and must show the new order.
    const Targets record = New<Record>(candidates);
    const List<Fighter> sorted = record->CharacterList();

    // Lowest share first. Shares of 0.3, 0.5 and 0.8 settle it at once; 0.3, 0.3 and 0.8 leave the
    // first two to the gauge. Comparing with the last entry tells whether all shares are equal,
    // since the list is in order.
    record->Sort(SortType_HP_Rate_Low);
    if (sorted[0]->CurrentHpRate() < sorted[1]->CurrentHpRate()) return sorted[0];
    if (sorted[0]->CurrentHpRate() < sorted.Last()->CurrentHpRate()) return PickByGauge(sorted[0], sorted[1]);

    // Reached only when all shares are equal. Fullest gauge first: 80, 50 and 20 give the 80,
    // while 50, 50 and 20 leave the first two to their health.
    record->Sort(SortType_Awaken_Gage_Hight);
    if (sorted[0]->AwakenGage > sorted.Last()->AwakenGage) return PickByGauge(sorted[0], sorted[1]);

    // Shares and gauges are all equal here, yet health can still differ: half of 200 is 100, half
    // of 1000 is 500, and the 100 is picked.
    record->Sort(SortType_HP_Low);
    return PickWeaker(sorted[0], sorted[1]);
}

// The order of the checks is the order of precedence. A lone fighter is taken even if it sneaks or
// is frozen, and a provoker is taken before hiding or health is looked at. Of several provokers,
// the one that Find gives is the target.
Fighter PickTarget(const List<Fighter>& living) {
    if (living.Count() < 2) return living.IsEmpty() ? nullptr : living.First();
    if (const Fighter provoker =
            living.Find([](const Fighter& one) { return one->HasCondition(Type_Condition::provocation); }))
        return provoker;

    // One of the two conditions is enough to leave a fighter out.
    const List<Fighter> exposed = living.FindAll([](const Fighter& one) {
        return !one->HasCondition(Type_Condition::sneak) && !one->HasCondition(Type_Condition::freezing);
    });
    // A single exposed fighter must be returned here, because PickMostHurt reads the second entry
    // of its list.
    if (exposed.Count() == 1) return exposed.First();
    // If all of them sneak or are frozen, the choice falls back to everyone living, so that there
    // is still a target. That list has at least two entries, as the first check of this function
    // made sure.
    return PickMostHurt(exposed.IsEmpty() ? living : exposed);
}

/// The fighter's own place when it has no such bone.
Vector3 PlaceOfBone(const Fighter& fighter, Type_CharacterBone bone) {
    // Only a BattleCharacterSpine is asked for bones. The bone is looked up by the text of the
    // enum's member, so renaming a member changes which bone is found.
    const auto figure = fighter.As<BattleCharacterSpine>();
    const String name = FormatValue(bone);
    return figure && figure->GetBone(name) ? figure->GetBoneWorldPosition(name)
                                           : fighter->GetTransform()->GetPosition();
}

// Fills in only the end and the manner of the flight. Shoot adds the attacker, the start and the
// duration; a shot at a fighter also gets its target and damage from Damage_Projectile_Target.
// `arcHeight` comes in pixels and is scaled to world units.
Ref<Data_Projectile_Target> MakeShot(Vector3 end, float destroyDelay, Ease ease, int arcHeight) {
    const auto shot = New<Data_Projectile_Target>();
    shot->EndPosition = end;
    shot->DestroyDelay = destroyDelay;
    shot->MoveEase = ease;
    shot->ArcHeight = float(arcHeight) * BoltMacro_Func::PixelToWorldValue;
    return shot;
}

/// By a text, or by the name of an enum's member.
Type_Condition KindNamed(const Any& name) {
    // Going by name lets the separate enums of the skill editor share one lookup: their members
    // have to be named like those of Type_Condition, but need not have the same numbers.
    return GameUtil::StringToConditionType(name.ToString());
}

// The text "12" and the int 12 both give 12. Zero is a valid result, since only a missing number
// throws.
int ToWholeNumber(const Any& value) {
    const std::optional<int> number = value.Is<String>() ? Strings::ParseInt(value.ToString()) : value.As<int>();
    if (!number) throw ArgumentError("\"" + value.ToString() + "\" is no value for a condition");
    return *number;
}

/// Sends a `Request` for each entry; `values` are what its constructor takes behind the caster.
template <class Request>
Targets Cast(MessageListener& sender, const Fighter& caster, const Targets& target, const String& conditionName,
             const Any& conditionType, Type_ConditionGroup& group, const auto&... values) {
    // The kind and its group are worked out before the loop, so the caller gets the group even
    // when the record has no entries.
    const Type_Condition type = KindNamed(conditionType);
    group = GameUtil::ToConditionGroup(type);
    // Dead entries are not left out here, unlike in the damage methods, which go through
    // LivingFirstOf.
    for (const Fighter& fighter : EntriesOf(target))
        sender.SendMessageImmediate(Call_Battle_SetCharacterContition,
                                    New<Request>(conditionName, type, fighter, caster, values...));
    return target;
}

} // namespace

// Both values stay until the next call. They feed GetSkillInfo, the attack method of hits and
// shots, and the chain count that Damage_Target passes on, so they must be set before the graph
// runs.
void BoltMacro_Func_Skill::SetBattleBlockSkill(const Ref<Data_Skill>& skillData, int chainCount) {
    _currentSkillData = skillData;
    _currentSkillChain = chainCount;
}

// Without a skill the answer is 0 even for the chain count, and so it is for any other kind of
// info.
int BoltMacro_Func_Skill::GetSkillInfo(Type_SkillEditor_SkillInfo skillInfo) const {
    if (!_currentSkillData) return 0;
    if (skillInfo == Type_SkillEditor_SkillInfo::SkillInfo_Level) return _currentSkillData->Level;
    return skillInfo == Type_SkillEditor_SkillInfo::SkillInfo_ChainCount ? _currentSkillChain : 0;
}

// False also when the record has no fighter, so a graph can't tell the two cases apart. The other
// questions about a first fighter answer false or 0 in the same way, except EnablePassiveSkill.
bool BoltMacro_Func_Skill::HasCondition(const Targets& target, Type_Condition conditionType) const {
    const Fighter fighter = Record::FirstOf(target);
    return fighter && fighter->HasCondition(conditionType);
}

// Looks through all characters of the battle for one in the fighter's group with this table ID.
// The fighter itself is not left out, nor are the dead.
bool BoltMacro_Func_Skill::HasZovurariTeamCharacter(const Targets& target,
                                                    Type_SkillEditor_Character characterTableId) const {
    const Fighter fighter = Record::FirstOf(target);
    return fighter && _characterController->GetAllCharacterList().Exists([&](const Fighter& other) {
        // Readable has to come first, as the rest of the condition reads the character's members.
        // The enum's number is compared with the ID directly, so its members must have the values
        // of the table.
        return other.Readable() && other->GroupID == fighter->GroupID && other->Data->ID() == int(characterTableId);
    });
}

bool BoltMacro_Func_Skill::CheckLastTurnUsedCondition(const Targets& target, Type_Condition condition) const {
    const Fighter fighter = Record::FirstOf(target);
    return fighter && fighter->PlayData->UsedSkillConditions.Contains(condition);
}

int BoltMacro_Func_Skill::GetTeamCharacterDeadCount(const Targets& target) const {
    const Fighter fighter = Record::FirstOf(target);
    return fighter ? fighter->PlayData->TeamDeadCharacterCount : 0;
}

int BoltMacro_Func_Skill::GetCharacterDamageCount(const Targets& target) const {
    const Fighter fighter = Record::FirstOf(target);
    return fighter ? fighter->PlayData->DamageCountPerSkill : 0;
}

bool BoltMacro_Func_Skill::CheckLastTurnDamage(const Targets& target) const {
    const Fighter fighter = Record::FirstOf(target);
    return fighter && fighter->PlayData->LastTurnDamage;
}

// Only a BattleCharacterZovurari can be refused: anyone else passes. Such a hero without a passive
// skill gets false, otherwise its own IsEnableSkill decides.
bool BoltMacro_Func_Skill::EnablePassiveSkill(const Targets& target) const {
    const auto hero = Record::FirstOf(target).As<BattleCharacterZovurari>();
    if (!hero) return true;
    const Ref<Data_Skill> passive = hero->Data_Zovurari->PassiveSkill;
    return passive && hero->IsEnableSkill(passive->ID());
}

// Goes by health and not by IsDead, so it already finds those whose death CheckDead has yet to
// settle. It looks at the whole record, not just the first fighter.
bool BoltMacro_Func_Skill::DeadCheckTargetList(const Targets& target) const {
    return EntriesOf(target).Exists(
        [](const Fighter& fighter) { return fighter.Readable() && fighter->CurrentHp() < 1; });
}

void BoltMacro_Func_Skill::SetPassiveSkillObject(const Targets& target, const String& eventName,
                                                 const Ref<GameObject>& targetObject, const Any& value1,
                                                 const Any& value2) {
    // The dead get no events. Each graph receives the three arguments in this order, which its
    // handler for the event has to match.
    const Fighter fighter = LivingFirstOf(target);
    if (!fighter) return;
    for (const Ref<GameObject>& skill : fighter->GetSkillObjects())
        GraphRunner::Fire(skill, eventName, {targetObject, value1, value2});
}

// A null record ends the call before the skill controller is touched. A record with nobody living
// goes on, and sets the controller's target to null.
Targets BoltMacro_Func_Skill::GetTarget(const Targets& targetList) {
    if (!targetList) return nullptr;
    const Fighter choice =
        PickTarget(Record::AllOf(targetList).FindAll([](const Fighter& one) { return !one->IsDead; }));
    // The choice is kept in two places: the skill controller's target and the new record for the
    // graph. The record passed in is not narrowed.
    _characterSkillController->SetTarget(choice);
    return New<Record>(choice);
}

Targets BoltMacro_Func_Skill::GetDamageInfo(const Targets& target, Type_SkillEditor_AttackType attackType,
                                            int checkAttributionValue, Out<int> resultDamage, Out<bool> critical) {
    using enum Type_Attribution;
    // Cleared first, so that a missing or dead defender and a miss all leave 0 and false behind
    // instead of values from an earlier hit.
    resultDamage = 0;
    critical = false;
    const Fighter defender = LivingFirstOf(target);
    // The numbers come from the attacker's current stats at the time of this call; the defender
    // only rolls against them.
    const auto own = [&](Type_Attribution stat) { return _character->Data->GetCurrentStat(stat); };
    // Focus decides whether the blow lands, and only then is damage worked out, which also fills
    // `critical`. Nothing is taken from the defender's health here. The attack type is converted
    // by number, not by name as conditions are, so both enums must keep the same values.
    if (defender && defender->IsHit(float(own(Focus))))
        resultDamage = defender->GetDamage(Type_Attack(attackType), checkAttributionValue, own(Critical),
                                           own(Critical_Value), own(Luck), critical);
    return target;
}

Targets BoltMacro_Func_Skill::Damage_Target(const Targets& target, int resultDamage, int multipleHitCount,
                                            bool critical, Type_SkillEditor_AttackType attackType,
                                            Type_SkillEditor_Attackattribution attackattribution) {
    // Only the record's first fighter is hit. Without a living one there is neither sound nor
    // damage, and the graph goes on with the same record.
    const Fighter defender = LivingFirstOf(target);
    if (!defender) return target;

    const auto sound = New<Msg_BattleSoundSkillHit>();
    sound->Target = defender;
    // A damage of 0 stands for the miss that GetDamageInfo reports. It changes the sound, but the
    // event and Damage_Apply still follow, the latter with 0.
    sound->Hit = resultDamage != 0;
    if (!sound->Hit) SendMessage(Call_Audio_PlayFX, "hit_miss");
    SendMessageImmediate(Event_BattleSound_SkillHit, sound);
    defender->Damage_Apply(_character, resultDamage, multipleHitCount, _currentSkillChain, critical, "",
                           Type_Attack(attackType), GetAttackMethod(), true);
    return target;
}

Targets BoltMacro_Func_Skill::Damage_Projectile_Target(const Targets& target, Type_SkillEditor_AttackType attackType,
                                                       int resultDamage, bool critical, Type_CharacterBone boneName,
                                                       const String& projectileName, float pxPerSecond,
                                                       float destoryDelay, Ease moveEase, Type_CharacterBone targetBone,
                                                       int arcHeight, Out<float> moveDuration) {
    // Set before the early return, so that a graph that waits for this time does not wait for a
    // shot that was not fired.
    moveDuration = 0;
    const Fighter defender = LivingFirstOf(target);
    if (!defender) return target;

    // None means that the graph named no bone, and the shot then goes for UI_Body.
    const Type_CharacterBone aim = targetBone == Type_CharacterBone::None ? Type_CharacterBone::UI_Body : targetBone;
    // The end is taken from where the bone is now. Damage is not applied here but travels in the
    // shot, so target, damage and attack method must all be set before Shoot sends it off.
    const auto shot = MakeShot(PlaceOfBone(defender, aim) + InFront, destoryDelay, moveEase, arcHeight);
    shot->Target = defender;
    shot->Damage = resultDamage;
    shot->Critical = critical;
    shot->AttackType = Type_Attack(attackType);
    shot->AttackMethod = GetAttackMethod();
    moveDuration = Shoot(shot, boneName, projectileName, pxPerSecond);
    return target;
}

void BoltMacro_Func_Skill::Damage_Projectile_Slot(Type_CharacterBone boneName, const String& projectileName,
                                                  float pxPerSecond, float destoryDelay, Ease moveEase, int slotX,
                                                  int slotY, int slotZ, int arcHeight, bool ciritical,
                                                  Out<float> moveDuration) {
    // No fighter is looked up, so there is no early return: the shot is fired even at an empty
    // slot, and the time comes from Shoot in each case.
    const auto shot = MakeShot(GetSlotPos(false, slotX, slotZ) + InFront, destoryDelay, moveEase, arcHeight);
    moveDuration = Shoot(shot, boneName, projectileName, pxPerSecond);
}

float BoltMacro_Func_Skill::Shoot(const Ref<Data_Projectile_Target>& shot, Type_CharacterBone boneName,
                                  const String& projectileName, float pxPerSecond) {
    // Expects the end position and the destroy delay to be set, as the travel time and the result
    // are worked out from them. The request goes out last, once the shot is complete.
    shot->Attacker = _character;
    shot->StartPosition = PlaceOfBone(_character, boneName);
    shot->Duration = GetTravelTime(shot->StartPosition, shot->EndPosition, pxPerSecond);

    const auto request = New<Msg_BattleShotArrow>();
    request->ProjectileData = shot;
    request->ObjectName = projectileName;
    SendMessageImmediate(Call_Battle_ShotArrow, request);
    // With a flight of 0.5 and a destroy delay of 0.2 this gives 0.75, the margin of 0.05
    // included.
    return shot->Duration + ShotMargin + shot->DestroyDelay;
}

// Every skill that is not of the Awaken type counts as active, and so does a call before any skill
// is set.
Type_AttackMethod BoltMacro_Func_Skill::GetAttackMethod() const {
    const bool awaken = _currentSkillData && _currentSkillData->Type == Type_Skill::Awaken;
    return awaken ? Type_AttackMethod::AwakenSkill : Type_AttackMethod::ActiveSkill;
}

// Takes the whole record, though a hit reaches only its first fighter. It belongs after the last
// hit of the skill, because the damage methods skip whoever is marked dead.
Targets BoltMacro_Func_Skill::CheckDead(const Targets& target, Out<bool> dead) {
    dead = SettleDeaths(EntriesOf(target));
    return target;
}

Targets BoltMacro_Func_Skill::Condition_SetCharacterFx(const Targets& target, const String& conditionName,
                                                       const String& conditionFxName) {
    // Must come before `target->` below. The effect is asked for one fighter only, unlike the
    // conditions, which go to each entry.
    if (!Record::FirstOf(target)) return target;
    const auto request = New<Msg_BattleCharacterConditionFx>();
    request->Target = target->Character();
    request->ConditionName = conditionName;
    request->CharacterFxName = conditionFxName;
    SendMessageImmediate(Call_Battle_SetCharacterContitionFx, request);
    return target;
}

// The request carries no type, so the name alone says which condition is meant.
Targets BoltMacro_Func_Skill::Condition_Off(const Targets& target, const String& conditionName) {
    for (const Fighter& fighter : EntriesOf(target))
        SendMessageImmediate(Call_Battle_SetCharacterContition_Off,
                             New<Msg_BattleCharacterCondition_Off>(conditionName, fighter, _character));
    return target;
}

Targets BoltMacro_Func_Skill::Condition_Contorl(const Targets& target, const String& conditionName,
                                                Type_SkillEditor_Condition_Control conditionType, int turn,
                                                const String& startStringKey, Out<Type_ConditionGroup> group) {
    // The values behind `group` go to the message's constructor in the order written, here and in
    // the methods below. That order differs between the messages, and bools and ints convert into
    // each other, so a swap may compile unnoticed.
    return Cast<Msg_BattleCharacterCondition_Control>(*this, _character, target, conditionName, conditionType, group,
                                                      turn, startStringKey);
}

Targets BoltMacro_Func_Skill::Condition_Stat(const Targets& target, const String& conditionName, bool switchType,
                                             Type_SkillEditor_Condition_Stat conditionType, int value, int turn,
                                             const String& startStringKey, Out<Type_ConditionGroup> group) {
    // The value stands before the switch here; Condition_Rule has them the other way round.
    return Cast<Msg_BattleCharacterCondition_Stat>(*this, _character, target, conditionName, conditionType, group,
                                                   value, switchType, turn, startStringKey);
}

Targets BoltMacro_Func_Skill::Condition_Shield(const Targets& target, const String& conditionName,
                                               Type_SkillEditor_Condition_Shield conditionType, int shieldHp, int turn,
                                               const String& startStringKey, Out<Type_ConditionGroup> group) {
    // Both numbers are ints, so only their order tells the shield's health from its turns.
    return Cast<Msg_BattleCharacterCondition_Shield>(*this, _character, target, conditionName, conditionType, group,
                                                     shieldHp, turn, startStringKey);
}

Targets BoltMacro_Func_Skill::Condition_Immun(const Targets& target, const String& conditionName, bool switchType,
                                              Type_SkillEditor_Condition_Immun conditionType,
                                              Type_SkillEditor_Condition_ImmunList targetCondition, int turn,
                                              const String& startStringKey, Out<Type_ConditionGroup> group) {
    // Two kinds are involved: `conditionType` is the condition given, and `targetCondition` the
    // one it is about. Both are translated by name.
    return Cast<Msg_BattleCharacterCondition_Immun>(*this, _character, target, conditionName, conditionType, group,
                                                    switchType, turn, KindNamed(targetCondition), startStringKey);
}

Targets BoltMacro_Func_Skill::Condition_Clear(const Targets& target, const String& conditionName,
                                              Type_SkillEditor_Condition_Clear conditionType,
                                              Type_SkillEditor_Condition_ImmunList targetCondition,
                                              const String& startStringKey, Out<Type_ConditionGroup> group) {
    // Has no turns to pass, but a second kind, as in Condition_Immun.
    return Cast<Msg_BattleCharacterCondition_Clear>(*this, _character, target, conditionName, conditionType, group,
                                                    KindNamed(targetCondition), startStringKey);
}

Targets BoltMacro_Func_Skill::Condition_Change(const Targets& target, const String& conditionName,
                                               Type_SkillEditor_Condition_Change conditionType, int value,
                                               const String& startStringKey, Out<Type_ConditionGroup> group) {
    return Cast<Msg_BattleCharacterCondition_Change>(*this, _character, target, conditionName, conditionType, group,
                                                     value, startStringKey);
}

Targets BoltMacro_Func_Skill::Condition_Additive(const Targets& target, const String& conditionName, bool switchType,
                                                 Type_SkillEditor_Condition_Addition conditionType, int value, int turn,
                                                 const String& startStringKey, Out<Type_ConditionGroup> group) {
    return Cast<Msg_BattleCharacterCondition_Additive>(*this, _character, target, conditionName, conditionType, group,
                                                       value, switchType, turn, startStringKey);
}

Targets BoltMacro_Func_Skill::Condition_Posture(const Targets& target, const String& conditionName,
                                                Type_SkillEditor_Condition_Posture conditionType, int value, int turn,
                                                const String& startStringKey, Out<Type_ConditionGroup> group) {
    return Cast<Msg_BattleCharacterCondition_Posture>(*this, _character, target, conditionName, conditionType, group,
                                                      value, turn, startStringKey);
}

Targets BoltMacro_Func_Skill::Condition_Dot(const Targets& target, const String& conditionName, bool overlap,
                                            Type_SkillEditor_Condition_Dot conditionType, int value, int turn,
                                            const String& startStringKey, Out<Type_ConditionGroup> group) {
    // `overlap` takes the place that the switch has in Condition_Stat.
    return Cast<Msg_BattleCharacterCondition_Dot>(*this, _character, target, conditionName, conditionType, group, value,
                                                  overlap, turn, startStringKey);
}

Targets BoltMacro_Func_Skill::Condition_Attack(const Targets& target, const String& conditionName,
                                               Type_SkillEditor_Condition_Attack conditionType, int value,
                                               const String& startStringKey, Out<Type_ConditionGroup> group) {
    return Cast<Msg_BattleCharacterCondition_Attack>(*this, _character, target, conditionName, conditionType, group,
                                                     value, startStringKey);
}

Targets BoltMacro_Func_Skill::Condition_Rule(const Targets& target, const String& conditionName, bool switchType,
                                             Type_SkillEditor_Condition_Rule conditionType, int value,
                                             const String& startStringKey, Out<Type_ConditionGroup> group) {
    // The switch comes first here, then the value.
    return Cast<Msg_BattleCharacterCondition_Rule>(*this, _character, target, conditionName, conditionType, group,
                                                   switchType, value, startStringKey);
}

Targets BoltMacro_Func_Skill::Condition_Mix(const Targets& target, const String& conditionName,
                                            Type_SkillEditor_Condition_Mix conditionType,
                                            const Map<String, Any>& conditionData, int turn, const String& overlapName,
                                            const String& overlapInfo, const String& overlapIcon,
                                            const String& startStringKey, Out<Type_ConditionGroup> group) {
    // Does not go through Cast, because each message needs its parts added before it is sent. The
    // group is fixed as Mix and not derived from the type.
    const Type_Condition type = KindNamed(conditionType);
    group = Type_ConditionGroup::Mix;
    for (const Fighter& fighter : EntriesOf(target)) {
        // A new request for each fighter, so that no two share a list of parts.
        const auto request = New<Msg_BattleCharacterCondition_Mix>(
            conditionName, type, fighter, _character, turn, overlapName, overlapInfo, overlapIcon, startStringKey);
        // An entry "freezing" with the text "2" is added as that kind with the number 2. A value
        // that is no number throws before this fighter's request is sent; as all fighters get the
        // same data, that happens at the first one, before any request has gone out.
        for (const auto& [name, value] : conditionData) request->Add(KindNamed(name), ToWholeNumber(value));
        SendMessageImmediate(Call_Battle_SetCharacterContition, request);
    }
    return target;
}
