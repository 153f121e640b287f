/*
 * Carries a fighter's stats through their three layers and keeps its health in step with them.
 * Subclasses fill the UI layer and copy it to the in-game layer; each in-game write then
 * recomputes the current stat from that value, the condition sum and the rate buff. A new current
 * HP value in turn trims `CurrentHp`. The update methods of this base are empty hooks, apart from
 * the one for power. Before a battle `UpdateStat` has to run ahead of the reset, because the reset
 * rebuilds the current layer from the in-game one.
 */
#include "game/player/characters/Data_Character.h"

#include "game/player/characters/RatedShare.h"
#include "game/player/skills/Data_Skill.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

using enum Type_Attribution;

namespace {

// In ten-thousandths of the HP stat: 1000 hit points get 700 more.
constexpr int ArenaExtraHpRate = 7000;

int AttackAbility(const Internal::StatMap& stats) {
    return stats.Get(Attack) + stats.Get(Focus) + stats.Get(Luck);
}

int DefenceAbility(const Internal::StatMap& stats) {
    return stats.Get(Physics_Defence) + stats.Get(Magic_Defence) + stats.Get(Resist) + stats.Get(Critical_Defence);
}

int CriticalAbility(const Internal::StatMap& stats) {
    return stats.Get(Critical) + stats.Get(Critical_Value);
}

} // namespace

int Data_Character::ID() const {
    return 0;
}

String Data_Character::Name() const {
    return "";
}

int Data_Character::MaxHp() const {
    // The arena extra is kept apart from the stat, so a condition on HP during the battle changes
    // the stat but not the extra.
    return GetCurrentStat(HP) + _pvpPlusHp;
}

String Data_Character::ResourceKey() const {
    return nullptr;
}

String Data_Character::BaseObjectName() const {
    return nullptr;
}

String Data_Character::SDResourceName() const {
    return nullptr;
}

String Data_Character::SDSubResourceName1() const {
    return nullptr;
}

String Data_Character::SDSubResourceName2() const {
    return nullptr;
}

String Data_Character::DamageFxName() const {
    return nullptr;
}

String Data_Character::SkillSoundName() const {
    return nullptr;
}

String Data_Character::GetSubResourceName(const String& key) const {
    return key.IsEmpty() ? String() : SDResourceName() + "_" + key;
}

Ref<Data_Character> Data_Character::Copy() const {
    return nullptr;
}

// The in-game and current layers keep their values; `UpdateStat` is what brings a new level into
// battle.
void Data_Character::SetLevel(int level) {
    Level = level;
    UpdateUIStat();
    UpdatePower();
}

void Data_Character::UpdateUIStat() {}

void Data_Character::UpdateInGameStat() {}

void Data_Character::CopyUIStatsToInGame() {
    for (const Type_Attribution stat : CharacterStats) SetInGameStat(stat, GetUIStat(stat));
}

void Data_Character::UpdatePower() {
    Power = 0;
    for (const auto& weight : Table_Manager::Instance()->GetDataList<Table_Attack_power>()) {
        const int source = GetPowerSource(Type_Attribution(weight->attribution_type));
        // The weight is a percentage, and each product is rounded up before it is added: a weight
        // of 150 on a stat of 33 gives 49.5, so 50. Rounding only the total could give a lower
        // power.
        Power += CeilToInt(static_cast<float>(weight->attribution_value) * 0.01f * static_cast<float>(source));
    }
}

int Data_Character::GetPowerSource(Type_Attribution stat) const {
    return GetUIStat(stat);
}

// The order matters: the in-game hook copies from the UI stats, so these must be fresh. Clearing
// in between drops in-game values that the hook does not write again.
void Data_Character::UpdateStat() {
    UpdateUIStat();
    _statInGameDic.Clear();
    UpdateInGameStat();
    UpdatePower();
}

int Data_Character::GetUIStat(Type_Attribution stat) const {
    return _statUIDic.Get(stat);
}

int Data_Character::GetInGameStat(Type_Attribution stat) const {
    return _statInGameDic.Get(stat);
}

int Data_Character::GetCurrentStat(Type_Attribution stat) const {
    return _statCurrentDic.Get(stat);
}

int Data_Character::GetRateBuff(Type_Attribution stat) const {
    return _buffRateDic.Get(stat);
}

int Data_Character::GetConditionBuff(Type_Attribution stat) const {
    return _conditionValueDic.Get(stat);
}

void Data_Character::SetUIStat(Type_Attribution stat, int value) {
    _statUIDic.Set(stat, value);
}

void Data_Character::SetInGameStat(Type_Attribution stat, int value) {
    _statInGameDic.Set(stat, value);
    UpdateCurrentStat(stat);
}

void Data_Character::SetCurrentStat(Type_Attribution stat, int value) {
    _statCurrentDic.Set(stat, value);
    // A lower maximum cuts the health down to it, but a higher one does not heal.
    if (stat == HP) CurrentHp = std::min(CurrentHp, MaxHp());
}

void Data_Character::SetAddConditionValue(Type_Attribution stat, int value) {
    _conditionValueDic.Set(stat, value);
    UpdateCurrentStat(stat);
}

void Data_Character::ResetConditionValue() {
    _conditionValueDic.Clear();
    // The current stats are stored results, so dropping the conditions shows only after each one
    // is recomputed.
    UpdateAllCurrentStat();
}

void Data_Character::UpdateCurrentStat(Type_Attribution stat) {
    const int value = GetInGameStat(stat) + GetConditionBuff(stat);
    // The rate applies to the in-game value and the condition sum together, not to the in-game
    // value alone.
    SetCurrentStat(stat, value + RatedShare(GetRateBuff(stat), value));
}

void Data_Character::UpdateAllCurrentStat() {
    for (const Type_Attribution stat : CharacterStats) UpdateCurrentStat(stat);
}

int Data_Character::AttackAbility_UI() const {
    return AttackAbility(_statUIDic);
}

int Data_Character::DefenceAbility_UI() const {
    return DefenceAbility(_statUIDic);
}

int Data_Character::CriticalAbility_UI() const {
    return CriticalAbility(_statUIDic);
}

int Data_Character::AttackAbility_Current() const {
    return AttackAbility(_statCurrentDic);
}

int Data_Character::DefenceAbility_Current() const {
    return DefenceAbility(_statCurrentDic);
}

int Data_Character::CriticalAbility_Current() const {
    return CriticalAbility(_statCurrentDic);
}

List<Ref<Data_Skill>> Data_Character::GetSkillDataByType(Type_Skill skillType) const {
    return SkillList.FindAll([&](const auto& skill) { return skill->Type == skillType; });
}

Ref<Data_Skill> Data_Character::GetSkillDataByIndex(int index) const {
    return SkillList.HasIndex(index) ? SkillList[index] : nullptr;
}

Ref<Data_Skill> Data_Character::GetSkillDataByID(int id) const {
    // An unknown id arrives as index -1, which the range check turns into null.
    return GetSkillDataByIndex(GetSkillIndexFromID(id));
}

int Data_Character::GetSkillIndexFromID(int id) const {
    return SkillList.FindIndex([&](const auto& skill) { return skill->ID() == id; });
}

void Data_Character::Reset() {
    ResetWithExtraHp(0);
}

void Data_Character::ResetPvP() {
    ResetWithExtraHp(ArenaExtraHpRate);
}

void Data_Character::ResetPvP3vs3() {
    ResetWithExtraHp(ArenaExtraHpRate);
}

void Data_Character::ResetImpl() {}

// Shared by all three resets, which differ only in the rate of extra hit points; a rate of 0 also
// removes the extra left from an earlier arena battle.
void Data_Character::ResetWithExtraHp(int extraHpRate) {
    // First, so that no condition of the last battle has a say in the extra.
    _statCurrentDic.Clear();
    _buffRateDic.Clear();
    // Also rebuilds the current layer that was just cleared, so the HP read next is the plain
    // in-game value.
    ResetConditionValue();

    _pvpPlusHp = RatedShare(extraHpRate, GetCurrentStat(HP));
    // Set outright, because the rebuild above can only lower the health, never refill it.
    CurrentHp = GetCurrentStat(HP) + _pvpPlusHp;
    // The hook comes last, so a subclass finds the stats and full health already in place.
    ResetImpl();
}
