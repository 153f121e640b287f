#pragma once

#include <optional>

#include "engine/object/TypeInfo.h"
#include "game/battle/conditions/CharacterCondition_Base.h"

// One class for each group of conditions.

/// Stuns, transforms or freezes its carrier, or bars some of its cards.
class CharacterCondition_Control : public CharacterCondition_Duration {
public:
    CharacterCondition_Control(const String& name, const Ref<BattleCharacterConditionController>& controller,
                               const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                               const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, int turn);
    explicit CharacterCondition_Control(const Ref<CharacterCondition_Control>& source);

    Ref<CharacterCondition_Base> Copy() override;

protected:
    void StartConditionImpl() override;
    void EndConditionImpl(bool overlap) override;
    bool ActivationImpl() override;
};

/// Raises or lowers a stat; the controller does the sums.
class CharacterCondition_Stat : public CharacterCondition_Duration {
public:
    int Value = 0; // ten-thousandths of the stat

    CharacterCondition_Stat(const String& name, const Ref<BattleCharacterConditionController>& controller,
                            const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                            const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, bool isSwitch,
                            int value, int turn);
    explicit CharacterCondition_Stat(const Ref<CharacterCondition_Stat>& source);

    void SetValue(int value);
    Ref<CharacterCondition_Base> Copy() override;
    String GetValueString() const override;
};

/// Takes hits in place of its carrier.
class CharacterCondition_Shield : public CharacterCondition_Duration {
public:
    int ShieldHp = 0;
    int ShieldMaxHp = 0;

    CharacterCondition_Shield(const String& name, const Ref<BattleCharacterConditionController>& controller,
                              const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                              const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, int hp, int turn);
    explicit CharacterCondition_Shield(const Ref<CharacterCondition_Shield>& source);

    /// Splits a hit into what it absorbs and what it lets through.
    void Damage_Shiled(const String& attackerName, Type_Attack attack, int damage, Out<int> defendValue,
                       Out<int> unableDefendValue);

    Ref<CharacterCondition_Base> Copy() override;
    String GetValueString() const override;

protected:
    bool ActivationImpl() override;
};

/// Resists all debuffs, or those of one type.
class CharacterCondition_Immun : public CharacterCondition_Duration {
public:
    Type_Condition TargetCondition = Type_Condition::none;

    CharacterCondition_Immun(const String& name, const Ref<BattleCharacterConditionController>& controller,
                             const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                             const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, bool isSwitch,
                             int turn, Type_Condition targetCondition);
    explicit CharacterCondition_Immun(const Ref<CharacterCondition_Immun>& source);

    Ref<CharacterCondition_Base> Copy() override;
    String GetValueString() const override;

protected:
    bool ActivationImpl() override;
};

/// Ends other conditions of its carrier, and is over.
class CharacterCondition_Clear : public CharacterCondition_Base {
public:
    CharacterCondition_Clear(const String& name, const Ref<BattleCharacterConditionController>& controller,
                             const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                             const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                             Type_Condition targetCondition);
    explicit CharacterCondition_Clear(const Ref<CharacterCondition_Clear>& source);

    Ref<CharacterCondition_Base> Copy() override;

protected:
    void StartConditionImpl() override;
    bool ActivationImpl() override;

private:
    Type_Condition _targetCondition = Type_Condition::none;
};

/// Heals, or moves the awaken gauge or the ranks of cards, and is over.
class CharacterCondition_Change : public CharacterCondition_Base {
public:
    int Value = 0;

    CharacterCondition_Change(const String& name, const Ref<BattleCharacterConditionController>& controller,
                              const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                              const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, int value);
    explicit CharacterCondition_Change(const Ref<CharacterCondition_Change>& source);

    Ref<CharacterCondition_Base> Copy() override;
    String GetValueString() const override;

protected:
    void StartConditionImpl() override;
    bool ActivationImpl() override;

private:
    void RaiseAwakenGage();
    void LowerAwakenGage();
    void ChangeCardRanks(int addLevel);
};

/// A rate that the reckoning of hits reads.
class CharacterCondition_Additive : public CharacterCondition_Duration {
public:
    CharacterCondition_Additive(const String& name, const Ref<BattleCharacterConditionController>& controller,
                                const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                                const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, bool isSwitch,
                                int value, int turn);
    explicit CharacterCondition_Additive(const Ref<CharacterCondition_Additive>& source);

    /// 0 while it is switched off.
    int Value() const;
    void SetValue(int value);
    Ref<CharacterCondition_Base> Copy() override;
    String GetValueString() const override;

protected:
    bool ActivationImpl() override;

private:
    int _value = 0;
};

/// A stance: reflecting, provoking or sneaking.
class CharacterCondition_Posture : public CharacterCondition_Duration {
public:
    int Value = 0;

    CharacterCondition_Posture(const String& name, const Ref<BattleCharacterConditionController>& controller,
                               const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                               const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, int value,
                               int turn);
    explicit CharacterCondition_Posture(const Ref<CharacterCondition_Posture>& source);

    Ref<CharacterCondition_Base> Copy() override;
    String GetValueString() const override;

protected:
    void EndConditionImpl(bool overlap) override;
    bool ActivationImpl() override;
};

/// Hurts or heals at the end of every team turn.
class CharacterCondition_Dot : public CharacterCondition_Duration {
public:
    int Value = 0; // hit points

    CharacterCondition_Dot(const String& name, const Ref<BattleCharacterConditionController>& controller,
                           const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                           const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, bool isOverlap,
                           int value, int turn);
    explicit CharacterCondition_Dot(const Ref<CharacterCondition_Dot>& source);

    void SetValue(int value);
    Ref<CharacterCondition_Base> Copy() override;
    String GetValueString() const override;

protected:
    void TurnEndImpl() override;
    bool ActivationImpl() override;
};

/// Strengthens the carrier's skill that is under way, and ends with it.
class CharacterCondition_Attack : public CharacterCondition_Base {
public:
    int Value = 0;

    CharacterCondition_Attack(const String& name, const Ref<BattleCharacterConditionController>& controller,
                              const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                              const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, int value);
    explicit CharacterCondition_Attack(const Ref<CharacterCondition_Attack>& source);

    Ref<CharacterCondition_Base> Copy() override;
    String GetValueString() const override;
};

/// Wears down the fighters of an arena battle that has gone on for too long.
class CharacterCondition_PvPDot : public CharacterCondition_Duration {
public:
    int Value = 0; // ten-thousandths of the full hit points

    CharacterCondition_PvPDot(const String& name, const Ref<BattleCharacterConditionController>& controller,
                              const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                              const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, int value);
    explicit CharacterCondition_PvPDot(const Ref<CharacterCondition_PvPDot>& source);

    Ref<CharacterCondition_Base> Copy() override;
    String GetValueString() const override;

protected:
    void TurnEndImpl() override;
    bool ActivationImpl() override;
};

/// Changes the number of cards or the size of the awaken gauge.
class CharacterCondition_Rule : public CharacterCondition_Base {
public:
    int Value = 0;

    CharacterCondition_Rule(const String& name, const Ref<BattleCharacterConditionController>& controller,
                            const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                            const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, bool isSwitch,
                            int value);
    explicit CharacterCondition_Rule(const Ref<CharacterCondition_Rule>& source);

    Ref<CharacterCondition_Base> Copy() override;
    String GetValueString() const override;

protected:
    void StartConditionImpl() override;
    bool ActivationImpl() override;
};

/// Several conditions that are shown as one and end together.
class CharacterCondition_Mix : public CharacterCondition_Duration {
public:
    CharacterCondition_Mix(const String& name, const Ref<BattleCharacterConditionController>& controller,
                           const Ref<Table_Condition_info>& row, Type_ConditionGroup group,
                           const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, int turn);
    explicit CharacterCondition_Mix(const Ref<CharacterCondition_Mix>& source);

    void AddSubCondition(const Ref<CharacterCondition_Base>& condition);

    /// In percent where it is a rate; none for a kind whose strength a mix does not show.
    static std::optional<int> ShownValueOf(const Ref<CharacterCondition_Base>& part);

    /// What is shown for the whole: the first positive value of a part.
    int Value() const;
    void SetEnd(bool end, bool forceEnd = false) override;
    Ref<CharacterCondition_Base> Copy() override;

protected:
    void EndConditionImpl(bool overlap) override;

private:
    List<Ref<CharacterCondition_Base>> _conditionList;
};
