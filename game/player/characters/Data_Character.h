#pragma once

#include "engine/math/Geometry.h"
#include "engine/object/String.h"
#include "game/core/GameTypes.h"
#include "game/player/characters/StatMap.h"

class Data_Skill;

/// One fighter. Each stat has three layers: the UI stat is its full value outside a battle, the in-game stat is what a
/// battle starts from, and the current stat is that under the conditions of the moment.
class Data_Character : public Object {
public:
    static constexpr int SkillIndex_Active1 = 0;
    static constexpr int SkillIndex_Active2 = 1;
    static constexpr int SkillIndex_Awaken = 2;

    List<Ref<Data_Skill>> SkillList;
    int Level = 0;
    int MaxLevel = 0;
    int MaxEquipmentLevel = 0;
    int CurrentHp = 0;
    int Power = 0; // as `UpdatePower` last found it
    Vector2 AttackRange;

    virtual int ID() const;
    virtual String Name() const;

    /// With the extra hit points of an arena battle.
    virtual int MaxHp() const;

    virtual String ResourceKey() const;
    virtual String BaseObjectName() const;
    virtual String SDResourceName() const;
    virtual String SDSubResourceName1() const;
    virtual String SDSubResourceName2() const;
    virtual String DamageFxName() const;
    virtual String SkillSoundName() const;

    /// Brings the UI stats and the power up to date too.
    virtual void SetLevel(int level);

    virtual void UpdateUIStat();
    virtual void UpdateInGameStat();
    virtual void UpdatePower();

    /// None, except for the player's kind of character.
    virtual Ref<Data_Character> Copy() const;

    int GetUIStat(Type_Attribution stat) const;
    int GetInGameStat(Type_Attribution stat) const;
    int GetCurrentStat(Type_Attribution stat) const;
    int GetRateBuff(Type_Attribution stat) const;
    int GetConditionBuff(Type_Attribution stat) const;

    void SetUIStat(Type_Attribution stat, int value);
    void SetInGameStat(Type_Attribution stat, int value);
    void SetCurrentStat(Type_Attribution stat, int value);

    /// The sum of all conditions on that stat; it takes the place of the sum before.
    void SetAddConditionValue(Type_Attribution stat, int value);
    void ResetConditionValue();

    void UpdateCurrentStat(Type_Attribution stat);
    void UpdateAllCurrentStat();

    /// All three layers and the power.
    void UpdateStat();

    int AttackAbility_UI() const;
    int DefenceAbility_UI() const;
    int CriticalAbility_UI() const;
    int AttackAbility_Current() const;
    int DefenceAbility_Current() const;
    int CriticalAbility_Current() const;

    List<Ref<Data_Skill>> GetSkillDataByType(Type_Skill skillType) const;
    Ref<Data_Skill> GetSkillDataByIndex(int index) const;
    Ref<Data_Skill> GetSkillDataByID(int id) const;

    /// -1 for a skill that the character does not have.
    int GetSkillIndexFromID(int id) const;

    // Ready for a battle: no conditions, full health. In the arenas that is 170 %.
    void Reset();
    void ResetPvP();
    void ResetPvP3vs3();

protected:
    virtual void ResetImpl();

    /// What a row of the power table weighs.
    virtual int GetPowerSource(Type_Attribution stat) const;

    void CopyUIStatsToInGame();

    /// The name of a second figure that belongs to this one; none without a key.
    String GetSubResourceName(const String& key) const;

private:
    void ResetWithExtraHp(int extraHpRate);

    Internal::StatMap _statUIDic;
    Internal::StatMap _statInGameDic;
    Internal::StatMap _statCurrentDic;
    Internal::StatMap _buffRateDic; // in ten-thousandths
    Internal::StatMap _conditionValueDic;
    int _pvpPlusHp = 0;
};
