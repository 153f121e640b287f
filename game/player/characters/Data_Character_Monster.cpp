/*
 * Makes an enemy out of a table row, a level and a skill level. The constructor does the whole
 * setup: it adds the skills, runs `UpdateStat` to take the stats from the row into all layers, and
 * resets the health to full. Passive skills are added afterwards through `AddPassiveSkill`. The
 * row may be null; the enemy then has no skills or stats, and the getters that need the row fall
 * back to plain defaults.
 */
#include "game/player/characters/Data_Character_Monster.h"

#include "engine/math/Numbers.h"
#include "engine/text/Strings.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/player/skills/Data_Skill_Monster.h"
#include "game/tables/BattleTables.h"

using enum Type_Attribution;

Data_Character_Monster::Data_Character_Monster(const Ref<Table_Enemy>& data, int level, int skillLevel,
                                               const String& appearDirectionMacro, const String& passiveIDs)
    : AppearDirectionMacroName(appearDirectionMacro), PassiveIDs(passiveIDs), _tableData(data) {
    Level = level;
    if (!data) return;
    // An id of 0 or less means no skill. The slot stays fixed while the list closes up: without a
    // first skill, the second has slot 1 but stands at index 0 of `SkillList`.
    if (data->skill_id > 0) AddSkill(Type_Skill::Active, data->skill_id, SkillIndex_Active1, skillLevel);
    if (data->skill2_id > 0) AddSkill(Type_Skill::Active, data->skill2_id, SkillIndex_Active2, skillLevel);
    if (data->special_skill_id > 0) AddSkill(Type_Skill::Awaken, data->special_skill_id, SkillIndex_Awaken, skillLevel);
    UpdateStat();
    // Must follow `UpdateStat`, since full health is read from the HP that it has just set.
    Reset();
}

void Data_Character_Monster::AddPassiveSkill(int id) {
    // Passives are numbered on from 3, behind the three fixed slots, and have level 1.
    AddSkill(Type_Skill::Passive, id, _passiveSkillIndexCheck++, 1);
}

void Data_Character_Monster::AddSkill(Type_Skill type, int skillID, int slot, int level) {
    SkillList.Add(New<Data_Skill_Monster>(ID(), type, skillID, slot, level, this));
}

void Data_Character_Monster::SetNameTag(const String& tag) {
    _nameTag = tag;
}

int Data_Character_Monster::ID() const {
    return _tableData ? _tableData->DataID : 0;
}

String Data_Character_Monster::Name() const {
    return _tableData ? TextManager::GetText(_tableData->name) : "";
}

String Data_Character_Monster::ResourceKey() const {
    return _tableData ? _tableData->image_key : nullptr;
}

String Data_Character_Monster::SDResourceName() const {
    if (!_tableData) return nullptr;
    // This one kind is drawn with a figure named like those of the player's side.
    if (MonsterType() == Type_Monster::Sorvel) return "sd_ally_" + _tableData->image_key + "_normal";
    return "sd_enemy_" + _tableData->image_key;
}

String Data_Character_Monster::SDSubResourceName1() const {
    return _tableData ? GetSubResourceName(_tableData->else_sd_key) : nullptr;
}

String Data_Character_Monster::SDSubResourceName2() const {
    return _tableData ? GetSubResourceName(_tableData->else_sd_key_2) : nullptr;
}

String Data_Character_Monster::SkillSoundName() const {
    return GameUtil::GetSkillSoundName(ResourceKey());
}

void Data_Character_Monster::UpdateUIStat() {
    if (!_tableData) return;
    const Table_Enemy& row = *_tableData;
    // Level 1 has the bare value of the row. An attack of 100 with 12 per level comes to 100 + 48
    // = 148 at level 5.
    const auto growth = [&](int perLevel) { return CeilToInt(static_cast<float>(perLevel * (Level - 1))); };
    SetUIStat(Attack, row.attack + growth(row.attack_up));
    SetUIStat(Physics_Defence, row.defence + growth(row.defence_up));
    SetUIStat(Magic_Defence, row.magic_defence + growth(row.magic_defence_up));
    SetUIStat(HP, row.hp + growth(row.hp_up));
    // From here on the values come straight from the row and do not grow with the level.
    SetUIStat(Critical, row.critical);
    SetUIStat(Critical_Value, row.critical_value);
    SetUIStat(Critical_Defence, row.critical_defence);
    SetUIStat(Resist, row.dodge);
    SetUIStat(Focus, row.hit);
    SetUIStat(Luck, row.balance);
}

void Data_Character_Monster::UpdateInGameStat() {
    // Each copied stat also refreshes its current value, through `SetInGameStat`.
    if (_tableData) CopyUIStatsToInGame();
}

Type_Monster Data_Character_Monster::MonsterType() const {
    return _tableData ? Type_Monster(_tableData->monster_type) : Type_Monster::Normal;
}

float Data_Character_Monster::Scale() const {
    return _tableData ? GameUtil::ToRate(_tableData->size) : 1;
}

float Data_Character_Monster::ConditionScale() const {
    return _tableData ? GameUtil::ToRate(_tableData->cd_fx_size) : 1;
}

Vector2 Data_Character_Monster::GetCollisionSizeRate() const {
    const auto rates = Strings::Split(_tableData ? _tableData->sd_touch_area_size : nullptr, "#");
    if (rates.Count() < 2) return {1, 1};
    // "1.5#2" gives (1.5, 2). A part that cannot be read counts as 1, so the other one still
    // applies.
    return {Strings::ParseFloat(rates[0]).value_or(1), Strings::ParseFloat(rates[1]).value_or(1)};
}
