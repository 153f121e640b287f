/*
 * Declares a variant of Data_Skill that replaces only the images and the copying; it adds no state
 * of its own.
 */
#pragma once

#include "game/player/skills/Data_Skill.h"

class Data_Skill_Monster : public Data_Skill {
public:
    Data_Skill_Monster(int characterID, Type_Skill skillType, int skillID, int skillIndex, int skillLevel,
                       const Ref<Data_Character>& characterData);

    String Image_Card() const override;
    String Image_IconName() const override;
    Ref<Data_Skill> Copy() const override;
};
