#pragma once

#include "engine/object/Map.h"
#include "game/battle/skills/BoltMacro_Func.h"

class Data_Projectile_Target;
class Data_Skill;

/// What a fighter's graphs call to carry out a skill: the choice of a target, damage, shots and conditions.
class BoltMacro_Func_Skill : public BoltMacro_Func {
public:
    /// The skill that is about to run, and the rank of its card.
    void SetBattleBlockSkill(const Ref<Data_Skill>& skillData, int chainCount);
    int GetSkillInfo(Type_SkillEditor_SkillInfo skillInfo) const;

    // About a record's first fighter.
    bool HasCondition(const Targets& target, Type_Condition conditionType) const;
    bool HasZovurariTeamCharacter(const Targets& target, Type_SkillEditor_Character characterTableId) const;
    bool CheckLastTurnUsedCondition(const Targets& target, Type_Condition condition) const;
    int GetTeamCharacterDeadCount(const Targets& target) const;
    int GetCharacterDamageCount(const Targets& target) const;
    bool CheckLastTurnDamage(const Targets& target) const;
    bool EnablePassiveSkill(const Targets& target) const;

    /// Whether any of them has no health left.
    bool DeadCheckTargetList(const Targets& target) const;

    /// Fires an event at all skills of the fighter that are running.
    void SetPassiveSkillObject(const Targets& target, const String& eventName, const Ref<GameObject>& targetObject,
                               const Any& value1, const Any& value2);

    /// One of the living: who provokes, else the most hurt of those who neither sneak nor are frozen.
    Targets GetTarget(const Targets& targetList);

    /// Rolls a hit on the first fighter; 0 damage is a miss.
    Targets GetDamageInfo(const Targets& target, Type_SkillEditor_AttackType attackType, int checkAttributionValue,
                          Out<int> resultDamage, Out<bool> critical);
    Targets Damage_Target(const Targets& target, int resultDamage, int multipleHitCount, bool critical,
                          Type_SkillEditor_AttackType attackType, Type_SkillEditor_Attackattribution attackattribution);

    // After `moveDuration` the projectile has arrived and gone. One that is shot at a slot does no damage.
    Targets Damage_Projectile_Target(const Targets& target, Type_SkillEditor_AttackType attackType, int resultDamage,
                                     bool critical, Type_CharacterBone boneName, const String& projectileName,
                                     float pxPerSecond, float destoryDelay, Ease moveEase,
                                     Type_CharacterBone targetBone, int arcHeight, Out<float> moveDuration);
    void Damage_Projectile_Slot(Type_CharacterBone boneName, const String& projectileName, float pxPerSecond,
                                float destoryDelay, Ease moveEase, int slotX, int slotY, int slotZ, int arcHeight,
                                bool ciritical, Out<float> moveDuration);

    /// Hits kill nobody until this is called.
    Targets CheckDead(const Targets& target, Out<bool> dead);

    Targets Condition_SetCharacterFx(const Targets& target, const String& conditionName, const String& conditionFxName);
    Targets Condition_Off(const Targets& target, const String& conditionName);

    // Each asks every fighter of the record to take the condition.
    Targets Condition_Contorl(const Targets& target, const String& conditionName,
                              Type_SkillEditor_Condition_Control conditionType, int turn, const String& startStringKey,
                              Out<Type_ConditionGroup> group);
    Targets Condition_Stat(const Targets& target, const String& conditionName, bool switchType,
                           Type_SkillEditor_Condition_Stat conditionType, int value, int turn,
                           const String& startStringKey, Out<Type_ConditionGroup> group);
    Targets Condition_Shield(const Targets& target, const String& conditionName,
                             Type_SkillEditor_Condition_Shield conditionType, int shieldHp, int turn,
                             const String& startStringKey, Out<Type_ConditionGroup> group);
    Targets Condition_Immun(const Targets& target, const String& conditionName, bool switchType,
                            Type_SkillEditor_Condition_Immun conditionType,
                            Type_SkillEditor_Condition_ImmunList targetCondition, int turn,
                            const String& startStringKey, Out<Type_ConditionGroup> group);
    Targets Condition_Clear(const Targets& target, const String& conditionName,
                            Type_SkillEditor_Condition_Clear conditionType,
                            Type_SkillEditor_Condition_ImmunList targetCondition, const String& startStringKey,
                            Out<Type_ConditionGroup> group);
    Targets Condition_Change(const Targets& target, const String& conditionName,
                             Type_SkillEditor_Condition_Change conditionType, int value, const String& startStringKey,
                             Out<Type_ConditionGroup> group);
    Targets Condition_Additive(const Targets& target, const String& conditionName, bool switchType,
                               Type_SkillEditor_Condition_Addition conditionType, int value, int turn,
                               const String& startStringKey, Out<Type_ConditionGroup> group);
    Targets Condition_Posture(const Targets& target, const String& conditionName,
                              Type_SkillEditor_Condition_Posture conditionType, int value, int turn,
                              const String& startStringKey, Out<Type_ConditionGroup> group);
    Targets Condition_Dot(const Targets& target, const String& conditionName, bool overlap,
                          Type_SkillEditor_Condition_Dot conditionType, int value, int turn,
                          const String& startStringKey, Out<Type_ConditionGroup> group);
    Targets Condition_Attack(const Targets& target, const String& conditionName,
                             Type_SkillEditor_Condition_Attack conditionType, int value, const String& startStringKey,
                             Out<Type_ConditionGroup> group);
    Targets Condition_Rule(const Targets& target, const String& conditionName, bool switchType,
                           Type_SkillEditor_Condition_Rule conditionType, int value, const String& startStringKey,
                           Out<Type_ConditionGroup> group);

    /// `conditionData` has a value for the name of each part's type.
    Targets Condition_Mix(const Targets& target, const String& conditionName,
                          Type_SkillEditor_Condition_Mix conditionType, const Map<String, Any>& conditionData, int turn,
                          const String& overlapName, const String& overlapInfo, const String& overlapIcon,
                          const String& startStringKey, Out<Type_ConditionGroup> group);

private:
    Type_AttackMethod GetAttackMethod() const;

    /// Gives the seconds until the projectile has gone.
    float Shoot(const Ref<Data_Projectile_Target>& shot, Type_CharacterBone boneName, const String& projectileName,
                float pxPerSecond);

    Ref<Data_Skill> _currentSkillData;
    int _currentSkillChain = 0;
};
