#pragma once

// The payloads with which screens, tutorials and tools set a battle up. What a battle says itself stands with it.

#include "engine/object/Any.h"
#include "game/core/GameTypes.h"

class BattleCharacter;
class Data_PvP;
class Data_PvP3vs3;
class Data_PvPEnemy;
class Data_Skill_Zovurari;
class Data_Team_Monster;
class Data_Team_Zovurari;

class Msg_ReadyPvP_Set : public Object {
public:
    Ref<Data_PvP3vs3> AllyData_3vs3;
    Ref<Data_PvP> AllyData;
    Ref<Data_PvPEnemy> EnemyData;
};

class Msg_Tutorial_CardSelection : public Object {
public:
    Ref<BattleCharacter> Target;
    int CardIndex = 0;
};

class Msg_Editor_Skill : public Object {
public:
    Ref<BattleCharacter> Character;
    Ref<Data_Skill_Zovurari> SkillData;
    Type_Skill SkillType = Type_Skill::Active;
    int Power = 1;
};

class Msg_Test_SkillTestReady : public Object {
public:
    String MapName;
    Ref<Data_Team_Zovurari> AllyTeamData;
    Ref<Data_Team_Monster> MonsterTeamData;
};
