/*
 * Supplies the card and icon names from the table row, or null without one. IsMaxLevel is not
 * overridden, so it stays false at every level.
 */
#include "game/player/skills/Data_Skill_Monster.h"

#include "game/player/characters/Data_Character.h"
#include "game/tables/SkillTables.h"

Data_Skill_Monster::Data_Skill_Monster(int characterID, Type_Skill skillType, int skillID, int skillIndex,
                                       int skillLevel, const Ref<Data_Character>& characterData)
    : Data_Skill(characterID, skillType, skillID, skillIndex, skillLevel, characterData) {}

String Data_Skill_Monster::Image_Card() const {
    return _skillInfoTableData ? _skillInfoTableData->skill_card_image : nullptr;
}

String Data_Skill_Monster::Image_IconName() const {
    return _skillInfoTableData ? _skillInfoTableData->skill_icon_image : nullptr;
}

// Overridden so that a copy made through a Data_Skill reference is again a monster's skill and
// keeps its images.
Ref<Data_Skill> Data_Skill_Monster::Copy() const {
    return New<Data_Skill_Monster>(CharacterID, Type, ID(), SkillIndex, Level, _characterData.Lock());
}
