/*
 * Holds the fighters and cards that graph steps hand to one another. A target record is an ordered
 * list that steps build, sort, cut and query; those changes happen in place, so whoever shares the
 * record sees them. The static number queries go through OnlyOneOf and answer for a single
 * fighter, while FirstOf and AllOf also take a null record and spare their callers the check.
 */
#include "game/battle/skills/BoltMacro_Data.h"

#include "engine/math/Numbers.h"
#include "game/battle/conditions/CharacterCondition_Base.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/core/GameDefine.h"
#include "game/player/characters/Data_Character.h"

namespace {

// Null for no record, an empty one, several entries, or one entry that is null, so the queries
// need a single test. [A] gives A; [A, B] gives null.
Ref<BattleCharacter> OnlyOneOf(const Ref<BoltMacro_Data_Target>& target) {
    return target && target->Count() == 1 ? target->Character() : nullptr;
}

/// The smaller comes first.
double SortKey(const BattleCharacter& fighter, Type_SkillEditor_SortType type) {
    using enum Type_SkillEditor_SortType;
    // The high-first orders negate the value: health of 300 and 500 becomes -300 and -500, which
    // puts 500 first.
    switch (type) {
    case SortType_HP_Low: return fighter.CurrentHp();
    case SortType_HP_Hight: return -fighter.CurrentHp();
    case SortType_HP_Rate_Low: return fighter.CurrentHpRate();
    case SortType_HP_Rate_Hight: return -fighter.CurrentHpRate();
    case SortType_Awaken_Gage_Low: return fighter.AwakenGage;
    case SortType_Awaken_Gage_Hight: return -fighter.AwakenGage;
    }
    return 0;
}

// Health is read from the fighter itself, the other stats from its data.
int CurrentStat(const BattleCharacter& fighter, Type_SkillEditor_Attribution stat) {
    if (stat == Type_SkillEditor_Attribution::Attribution_HP) return fighter.CurrentHp();
    // Rounded up, so a small rate above zero does not read as 0.
    if (stat == Type_SkillEditor_Attribution::Attribution_HPRate)
        return CeilToInt(fighter.CurrentHpRate() * GameDefine::Game_OneHundredPercent);
    // Converted by number, so both enums must keep the same numbering.
    return fighter.Data->GetCurrentStat(Type_Attribution(stat));
}

} // namespace

BoltMacro_Data_Card::BoltMacro_Data_Card(const Ref<UISkillCard>& skillCard) : SkillCard(skillCard) {}

BoltMacro_Data_Target::BoltMacro_Data_Target() = default;

// A null fighter still makes one entry, so Count is 1. An empty record comes from the default
// constructor.
BoltMacro_Data_Target::BoltMacro_Data_Target(const Ref<BattleCharacter>& character) : _characterList{character} {}

// Copied, so sorting or cutting this record leaves the caller's list alone.
BoltMacro_Data_Target::BoltMacro_Data_Target(const List<Ref<BattleCharacter>>& characterList)
    : _characterList(characterList.Copy()) {
    if (!characterList) throw ArgumentError("there is no list of targets to copy");
}

// A null record ends in the error of the list constructor, so callers must check first, as
// Sum_Target does.
BoltMacro_Data_Target::BoltMacro_Data_Target(const Ref<BoltMacro_Data_Target>& target)
    : BoltMacro_Data_Target(target ? target->_characterList : nullptr) {}

List<Ref<BattleCharacter>> BoltMacro_Data_Target::CharacterList() const {
    return _characterList;
}

Ref<BattleCharacter> BoltMacro_Data_Target::Character() const {
    return _characterList.IsEmpty() ? nullptr : _characterList.First();
}

int BoltMacro_Data_Target::Count() const {
    return _characterList.Count();
}

// Counts from 0: with two entries, 0 and 1 are valid and 2 throws.
Ref<BattleCharacter> BoltMacro_Data_Target::GetCharacter(int index) const {
    if (!_characterList.HasIndex(index))
        throw ArgumentError(fmt::format("there is no target {} of {}", index, Count()));
    return _characterList[index];
}

// False for null, even if the record holds a null entry.
bool BoltMacro_Data_Target::IsExistence(const Ref<BattleCharacter>& character) const {
    return character && _characterList.Contains(character);
}

void BoltMacro_Data_Target::Add(const Ref<BattleCharacter>& character) {
    _characterList.Add(character);
}

void BoltMacro_Data_Target::Remove(const Ref<BattleCharacter>& character) {
    _characterList.Remove(character);
}

// The count is what stays, not what goes: 5 entries with a count of 2 lose those at 4, 3 and 2. A
// count below 0 or above the size throws.
void BoltMacro_Data_Target::RemoveRange(int count) {
    if (count < 0 || count > Count())
        throw ArgumentError(fmt::format("{} of {} targets cannot be kept", count, Count()));
    while (Count() > count) _characterList.RemoveAt(Count() - 1);
}

void BoltMacro_Data_Target::Sort(Type_SkillEditor_SortType type) {
    _characterList.Sort([type](const Ref<BattleCharacter>& a, const Ref<BattleCharacter>& b) {
        // A null on the left is never less, and a fighter is less than a null on the right. Two
        // nulls compare as equal, which a sort needs.
        return a && (!b || SortKey(*a, type) < SortKey(*b, type));
    });
}

int BoltMacro_Data_Target::GetAwakenGage(const Ref<BoltMacro_Data_Target>& target) {
    const Ref<BattleCharacter> fighter = OnlyOneOf(target);
    return fighter ? fighter->AwakenGage : -1;
}

int BoltMacro_Data_Target::GetConditionCount(const Ref<BoltMacro_Data_Target>& target,
                                             Type_SkillEditor_ConditionCount type) {
    using enum Type_SkillEditor_ConditionCount;
    const Ref<BattleCharacter> fighter = OnlyOneOf(target);
    if (!fighter) return 0;
    const auto counts = [type](const Ref<CharacterCondition_Base>& condition) {
        // These are left out for each requested type, even for all. Beyond them, all also counts
        // conditions that are neither buff nor debuff.
        if (condition->IsSwitchType() || condition->IsSubCondition) return false;
        const Type_ConditionKind kind = condition->ConditionKind();
        return type == all || (type == debuff && kind == Type_ConditionKind::Debuff) ||
               (type == buff && kind == Type_ConditionKind::Buff);
    };
    return fighter->GetConditions().FindAll(counts).Count();
}

// Just the StatType_Current branch knows health and health rate as they stand in the battle; the
// other two pass the number straight to the fighter's data.
int BoltMacro_Data_Target::GetStat(const Ref<BoltMacro_Data_Target>& target, Type_SkillEditor_StatType statType,
                                   Type_SkillEditor_Attribution stat) {
    const Ref<BattleCharacter> fighter = OnlyOneOf(target);
    if (!fighter) return -1;
    switch (statType) {
    case Type_SkillEditor_StatType::StatType_UI: return fighter->Data->GetUIStat(Type_Attribution(stat));
    case Type_SkillEditor_StatType::StatType_InGame: return fighter->Data->GetInGameStat(Type_Attribution(stat));
    case Type_SkillEditor_StatType::StatType_Current: return CurrentStat(*fighter, stat);
    }
    return 0;
}

int BoltMacro_Data_Target::GetInfo(const Ref<BoltMacro_Data_Target>& target, Type_SkillEditor_CharacterInfo infoType) {
    const Ref<BattleCharacter> fighter = OnlyOneOf(target);
    if (!fighter) return -1;
    switch (infoType) {
    case Type_SkillEditor_CharacterInfo::CharacterInfo_Level: return fighter->Data->Level;
    case Type_SkillEditor_CharacterInfo::CharacterInfo_GroupID: return fighter->GroupID;
    case Type_SkillEditor_CharacterInfo::CharacterInfo_SlotIndex: return fighter->SlotIndex;
    }
    return 0;
}

Ref<BattleCharacter> BoltMacro_Data_Target::FirstOf(const Ref<BoltMacro_Data_Target>& target) {
    return target ? target->Character() : nullptr;
}

// Drops null entries but keeps repeats, so a fighter listed twice is handled twice by a caller's
// loop.
List<Ref<BattleCharacter>> BoltMacro_Data_Target::AllOf(const Ref<BoltMacro_Data_Target>& target) {
    if (!target) return {};
    return target->_characterList.FindAll([](const Ref<BattleCharacter>& fighter) { return bool(fighter); });
}
