#pragma once

#include "game/player/PlayerTypes.h"
#include "game/player/characters/Data_Character.h"

class Table_Enemy;

/// One enemy of a stage, ready to fight once it is made.
class Data_Character_Monster : public Data_Character {
public:
    String AppearDirectionMacroName;
    String PassiveIDs; // joined by '#'; the monster's team makes skills of them

    Data_Character_Monster(const Ref<Table_Enemy>& data, int level, int skillLevel, const String& appearDirectionMacro,
                           const String& passiveIDs);

    int ID() const override;
    String Name() const override;
    String ResourceKey() const override;
    String SDResourceName() const override;
    String SDSubResourceName1() const override;
    String SDSubResourceName2() const override;
    String SkillSoundName() const override;
    void UpdateUIStat() override;
    void UpdateInGameStat() override;

    void AddPassiveSkill(int id);
    void SetNameTag(const String& tag);

    Type_Monster MonsterType() const;

    // Factors for the figure, for the effects of conditions on it, and for its touch area.
    float Scale() const;
    float ConditionScale() const;
    Vector2 GetCollisionSizeRate() const;

private:
    void AddSkill(Type_Skill type, int skillID, int slot, int level);

    Ref<Table_Enemy> _tableData;
    int _passiveSkillIndexCheck = 3; // the slot of the next passive skill
    String _nameTag = "";
};
