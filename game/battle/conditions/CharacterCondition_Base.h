#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"
#include "game/core/GameTypes.h"
#include "game/core/bus/MessageID.h"

class BattleCharacter;
class BattleCharacterConditionController;
class CharacterCondition_Mix;
class Table_Condition_info;

/// What a second condition of the same name does to the first.
enum class Type_ConditionForm {
    None,      // replaces it
    Overlap,   // stacks beside it
    Switch,    // turns it on; it does not count down, and outlasts phases and clearing
    Sub = 100, // a part of a mixed condition, which alone can end it
};

/// One buff or debuff on one fighter. Each step of its life is announced on the bus at once, with itself as payload.
class CharacterCondition_Base : public Object {
public:
    Type_Condition ConditionType = Type_Condition::none;
    Type_ConditionForm ConditionForm = Type_ConditionForm::None;
    Type_ConditionGroup ConditionGroup = Type_ConditionGroup::None;
    Ref<BattleCharacter> Target; // the carrier
    Ref<BattleCharacter> Caster;
    String ConditionName; // unique on the carrier
    bool IsOn = true;
    bool IsSubCondition = false; // shows no texts and does not count down
    String ConditionStartStringKey;
    String ConditionUINameKey;
    String ConditionUIInfo; // a text, not a key
    String ConditionIconName;
    bool IsEnd = false; // the next sweep removes it

    CharacterCondition_Base(const String& conditionName,
                            const Ref<BattleCharacterConditionController>& conditionController,
                            const Ref<Table_Condition_info>& conditionTableData, Type_ConditionGroup conditionGroup,
                            const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                            bool isSwitch = false, bool isOverLap = false);

    /// Leaves out the form, the texts and the icon.
    explicit CharacterCondition_Base(const Ref<CharacterCondition_Base>& source);

    Type_ConditionKind ConditionKind() const;
    Ref<Table_Condition_info> TableData() const;
    bool IsAllImmunity() const;
    bool IsPartImmunity() const;
    bool IsScaleLock() const;
    bool IsSwitchType() const;

    /// The kinds of card that the carrier may not play meanwhile.
    List<int> BlockSkillTypeList() const;

    void Start();
    void ShowStartText();
    void TurnStart();
    void TurnEnd();
    void Activation();

    /// Runs the end step, at most once. A switch ends only after `SetEnd`.
    void EndCondition(bool overlap = false);
    void ForceEndCondition(bool mixEnd = false);
    void ForceEndCondition_Overlap();

    /// False when it was so already.
    bool SetOn(bool on);

    void SetStartStringKey(const String& conditionStartStringKey);

    /// Shows it under another name, explanation and icon; what is empty stays.
    void SetOverlap(const String& conditionName, const String& conditionInfo, const String& conditionIcon);
    void SetConditionName(const String& conditionName);
    void SetConditionForm(Type_ConditionForm form);
    void SetParentCondition(const Ref<CharacterCondition_Mix>& parent);
    void SetSubCondition(bool check);

    /// Counts one more stack on top of this one.
    int GetOverlapCount();

    void ShowText(const String& stringKey);
    void ShowText(const String& stringKey, Type_BattleText valueTextType);
    void ShowText(const String& stringKey, Type_BattleText valueTextType, int value);

protected:
    virtual void StartConditionImpl();

    /// `overlap`: another of its name is taking its place.
    virtual void EndConditionImpl(bool overlap);
    virtual void TurnStartImpl();
    virtual void TurnEndImpl();

    /// Whether it has acted.
    virtual bool ActivationImpl();

public:
    virtual Ref<CharacterCondition_Base> Copy();

    /// One line for the developer's lists.
    virtual String GetValueString() const;
    virtual void SetEnd(bool end, bool mixEnd = false);

protected:
    Ref<BattleCharacterConditionController> _conditionController;
    int _skillChain = 1;
    Ref<Table_Condition_info> _conditionTableData;
    Weak<CharacterCondition_Mix> _parentCondition;

private:
    void StartCondition();
    void Announce(MessageID msgID);

    bool _unappliedCondition = false; // the end step has run
    List<int> _blockSkillTypeList;
    int _overlapCount = 0;
};

/// A condition that lasts for a number of team turns, of either side; for ever if that is negative.
class CharacterCondition_Duration : public CharacterCondition_Base {
public:
    int Turn = 0;
    int CurrentTurn = 0; // those left

    CharacterCondition_Duration(const String& conditionName,
                                const Ref<BattleCharacterConditionController>& conditionController,
                                const Ref<Table_Condition_info>& conditionSData, Type_ConditionGroup conditionGroup,
                                const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, int turn,
                                bool isSwitch = false, bool isOverlap = false);
    explicit CharacterCondition_Duration(const Ref<CharacterCondition_Duration>& source);

    Ref<CharacterCondition_Base> Copy() override;
    String GetValueString() const override;

protected:
    void TurnEndImpl() override;

private:
    bool _infinity = false;
};
