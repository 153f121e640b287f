#pragma once

#include "engine/math/Geometry.h"
#include "game/player/PlayerTypes.h"
#include "game/player/teams/Data_Team.h"

class Data_Character_Monster;
class Table_Stage_enemy_placement;

/// The monsters of one wave of a stage, with their places and what they drop.
class Data_Team_Monster : public Data_Team {
public:
    class MonsterInfo : public Object {
    public:
        Ref<Data_Character_Monster> MonsterData;
        int X; // column and depth, from 0
        int Z;
        int RewardGold;
        int RewardBoxGrade; // 0: no box
        Type_Boss BossType;
        String PassiveIDs;
        String TurnEndMacro;
        String TeamTurnEndMacro;

        MonsterInfo(int x, int z, const Ref<Data_Character_Monster>& monsterData, int rewardGold, int rewardBoxGrad,
                    Type_Boss bossType, const String& turnEndMacro, const String& teamTurnEndMacro);
    };

    List<Ref<MonsterInfo>> Monsters;

    /// Shares out the gold, and takes the boxes out of `rewardBoxList` at random, one for each monster.
    Data_Team_Monster(int power, const List<Ref<Table_Stage_enemy_placement>>& placementTableDataList, int rewardGold,
                      const List<int>& rewardBoxList, int stageLevel, int stageSkillLevel);

    /// Ready-made monsters that drop nothing.
    Data_Team_Monster(const List<Ref<Data_Character_Monster>>& monsterDataList, const List<Vector2>& posList);

    int Power() override;
    void PlayReady() override;
    Ref<Data_Character> GetCharacterDataByIndex(int slot) const override;

    int MonsterCount() const;
    Ref<MonsterInfo> GetMonsterInfo(int index) const;
    Ref<MonsterInfo> BossInfo() const;
    bool HasBoss() const;
    List<Ref<Data_Character_Monster>> SlotCharacterList() const;

    /// A wave keeps nothing of a battle but what is in its monsters, and `PlayReady` sees to those.
    void Reset();

private:
    int _power = 0;
};
