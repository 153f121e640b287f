/*
 * Carries the data of a condition from whoever asks for it to whoever applies it, with almost no
 * logic of its own. The classes form a tree by lifetime: requests without a turn count derive
 * straight from the base, lasting ones from the Duration class, and below that come those that may
 * stack and those that may be switched. A mix is itself a lasting request and builds its parts out
 * of the other classes. At the end stand two messages about conditions that are not requests of
 * this tree.
 */
#pragma once

// The requests to put a condition on a fighter: one class for each `Type_ConditionGroup`, with the values that such a
// condition needs. Every constructor takes the target before the caster.

#include "engine/object/List.h"
#include "engine/object/String.h"
#include "game/core/GameTypes.h"

// Declarations are enough here, since the messages only hold these types through Ref and never
// look inside them.
class BattleCharacter;
class CharacterCondition_Base;

// The class and `ConditionType` are independent of each other: no constructor checks that they
// match, so the caller has to pass a type that fits the class. HasConditionGroup goes by the type
// alone.
class Msg_BattleCharacterCondition : public Object {
public:
    // Target and caster have the same type, so swapping them compiles without a word. The members
    // are declared the other way round, which does not matter, as each is set from its own
    // parameter.
    Msg_BattleCharacterCondition(const String& conditionName, Type_Condition conditionType,
                                 const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                 const String& startStringKey)
        : ConditionName(conditionName), ConditionType(conditionType), Caster(caster), Target(target),
          StartStringKey(startStringKey) {}

    String ConditionName; // what it is stored under; empty has one made
    Type_Condition ConditionType;
    Ref<BattleCharacter> Caster;
    Ref<BattleCharacter> Target;
    String StartStringKey; // the text at its start; empty for its name

    /// By its own type, also for a mix.
    virtual bool HasConditionGroup(Type_ConditionGroup conditionGroup) const;
};

// Has no turn count, so a mix hands over only the value and its own `Turn` plays no part in it.
class Msg_BattleCharacterCondition_Attack : public Msg_BattleCharacterCondition {
public:
    Msg_BattleCharacterCondition_Attack(const String& conditionName, Type_Condition conditionType,
                                        const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                        int value, const String& startStringKey)
        : Msg_BattleCharacterCondition(conditionName, conditionType, target, caster, startStringKey), Value(value) {}

    int Value;
};

// Built just like the attack request, with a value and no turns; only the class and the type tell
// the two apart.
class Msg_BattleCharacterCondition_Change : public Msg_BattleCharacterCondition {
public:
    Msg_BattleCharacterCondition_Change(const String& conditionName, Type_Condition conditionType,
                                        const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                        int value, const String& startStringKey)
        : Msg_BattleCharacterCondition(conditionName, conditionType, target, caster, startStringKey), Value(value) {}

    int Value;
};

class Msg_BattleCharacterCondition_Clear : public Msg_BattleCharacterCondition {
public:
    // Takes two condition types: the first says what kind of request this is, the second what it
    // is aimed at. Swapped, they still compile.
    Msg_BattleCharacterCondition_Clear(const String& conditionName, Type_Condition conditionType,
                                       const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                       Type_Condition clearCondition, const String& startStringKey)
        : Msg_BattleCharacterCondition(conditionName, conditionType, target, caster, startStringKey),
          TargetCondition(clearCondition) {}

    // A part made by a mix has `none` here, because Add takes just a type and a number and has no
    // way to name a target condition.
    Type_Condition TargetCondition; // what `clear_condition_specific` removes
};

/// Turns the switch condition of that name off.
class Msg_BattleCharacterCondition_Off : public Msg_BattleCharacterCondition {
public:
    // The name does all the work, so the type is `none` and there is no start text.
    // HasConditionGroup therefore says nothing about the condition being turned off.
    Msg_BattleCharacterCondition_Off(const String& conditionName, const Ref<BattleCharacter>& target,
                                     const Ref<BattleCharacter>& caster)
        : Msg_BattleCharacterCondition(conditionName, Type_Condition::none, target, caster, nullptr) {}
};

// The common base of the requests that count turns. Code that only cares how long a condition
// lasts can treat them alike through this class.
class Msg_BattleCharacterCondition_Duration : public Msg_BattleCharacterCondition {
public:
    // The derived constructors put their own values in front of `turn`, except for the immunity,
    // whose target condition follows it, and the rule, which takes no turn at all.
    Msg_BattleCharacterCondition_Duration(const String& conditionName, Type_Condition conditionType,
                                          const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                          int turn, const String& startStringKey)
        : Msg_BattleCharacterCondition(conditionName, conditionType, target, caster, startStringKey), Turn(turn) {}

    int Turn; // negative for no end
};

// Adds no data; the separate class is what lets a control request be told from other lasting ones.
class Msg_BattleCharacterCondition_Control : public Msg_BattleCharacterCondition_Duration {
public:
    Msg_BattleCharacterCondition_Control(const String& conditionName, Type_Condition conditionType,
                                         const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                         int turn, const String& startStringKey)
        : Msg_BattleCharacterCondition_Duration(conditionName, conditionType, target, caster, turn, startStringKey) {}
};

class Msg_BattleCharacterCondition_Posture : public Msg_BattleCharacterCondition_Duration {
public:
    // Value and turn are both plain ints, so only their order keeps them apart: 3, 2 means a value
    // of 3 for 2 turns.
    Msg_BattleCharacterCondition_Posture(const String& conditionName, Type_Condition conditionType,
                                         const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                         int value, int turn, const String& startStringKey)
        : Msg_BattleCharacterCondition_Duration(conditionName, conditionType, target, caster, turn, startStringKey),
          Value(value) {}

    int Value;
};

class Msg_BattleCharacterCondition_Shield : public Msg_BattleCharacterCondition_Duration {
public:
    // The shield's points come before the turns, both as ints. In a mix the points are the number
    // given to Add.
    Msg_BattleCharacterCondition_Shield(const String& conditionName, Type_Condition conditionType,
                                        const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                        int shieldHp, int turn, const String& startStringKey)
        : Msg_BattleCharacterCondition_Duration(conditionName, conditionType, target, caster, turn, startStringKey),
          ShieldHp(shieldHp) {}

    int ShieldHp;
};

class Msg_BattleCharacterCondition_Overlap : public Msg_BattleCharacterCondition_Duration {
public:
    // The flag comes before the turns, and bool and int convert into each other: passing 2, true
    // by mistake would give `Overlap` true and a `Turn` of 1.
    Msg_BattleCharacterCondition_Overlap(const String& conditionName, Type_Condition conditionType,
                                         const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                         bool overlap, int turn, const String& startStringKey)
        : Msg_BattleCharacterCondition_Duration(conditionName, conditionType, target, caster, turn, startStringKey),
          Overlap(overlap) {}

    bool Overlap; // stacks beside a condition of the same name
};

class Msg_BattleCharacterCondition_Dot : public Msg_BattleCharacterCondition_Overlap {
public:
    // Its own value goes first, then the flag and the turns that are passed on to the base. A mix
    // always passes false for the flag, so its parts do not ask to stack.
    Msg_BattleCharacterCondition_Dot(const String& conditionName, Type_Condition conditionType,
                                     const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, int value,
                                     bool overlap, int turn, const String& startStringKey)
        : Msg_BattleCharacterCondition_Overlap(conditionName, conditionType, target, caster, overlap, turn,
                                               startStringKey),
          Value(value) {}

    int Value; // points a turn; for `pvp_dot` a rate of the maximum HP
};

// Carries both a switch flag and a turn count. A request that is to be switched off later needs a
// name its sender knows, because the request to turn it off refers to it by name.
class Msg_BattleCharacterCondition_Switch : public Msg_BattleCharacterCondition_Duration {
public:
    Msg_BattleCharacterCondition_Switch(const String& conditionName, Type_Condition conditionType,
                                        const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                        bool switchType, int turn, const String& startStringKey)
        : Msg_BattleCharacterCondition_Duration(conditionName, conditionType, target, caster, turn, startStringKey),
          Switch(switchType) {}

    bool Switch; // lasts until it is turned off
};

class Msg_BattleCharacterCondition_Additive : public Msg_BattleCharacterCondition_Switch {
public:
    // Expects value, switch, turns: 15, false, 2 is a value of 15 for 2 turns that is not a
    // switch. The stat request has the same order, the rule another.
    Msg_BattleCharacterCondition_Additive(const String& conditionName, Type_Condition conditionType,
                                          const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                          int value, bool switchType, int turn, const String& startStringKey)
        : Msg_BattleCharacterCondition_Switch(conditionName, conditionType, target, caster, switchType, turn,
                                              startStringKey),
          Value(value) {}

    int Value;
};

// Has no value of its own, so the number given to Add is ignored when a mix makes one, and the
// target condition is then `none`.
class Msg_BattleCharacterCondition_Immun : public Msg_BattleCharacterCondition_Switch {
public:
    Msg_BattleCharacterCondition_Immun(const String& conditionName, Type_Condition conditionType,
                                       const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                       bool switchType, int turn, Type_Condition targetCondition,
                                       const String& startStringKey)
        : Msg_BattleCharacterCondition_Switch(conditionName, conditionType, target, caster, switchType, turn,
                                              startStringKey),
          TargetCondition(targetCondition) {}

    Type_Condition TargetCondition; // what `immun_condition_specific` resists
};

// Add cannot make one of these, as MakePart has no case that builds this class.
class Msg_BattleCharacterCondition_Rule : public Msg_BattleCharacterCondition_Switch {
public:
    // The switch comes before the value here, the reverse of the additive and stat requests: 5,
    // true would compile and end up as `Switch` true and `Value` 1. The base gets a fixed turn
    // count of 0.
    Msg_BattleCharacterCondition_Rule(const String& conditionName, Type_Condition conditionType,
                                      const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster,
                                      bool switchType, int value, const String& startStringKey)
        : Msg_BattleCharacterCondition_Switch(conditionName, conditionType, target, caster, switchType, 0,
                                              startStringKey),
          Value(value) {}

    int Value;
};

class Msg_BattleCharacterCondition_Stat : public Msg_BattleCharacterCondition_Switch {
public:
    // In a mix this is made with the switch off, so the part goes by the mix's turns.
    Msg_BattleCharacterCondition_Stat(const String& conditionName, Type_Condition conditionType,
                                      const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, int value,
                                      bool switchType, int turn, const String& startStringKey)
        : Msg_BattleCharacterCondition_Switch(conditionName, conditionType, target, caster, switchType, turn,
                                              startStringKey),
          Value(value) {}

    int Value; // a rate of the stat
};

/// Several conditions that come, show and go as one.
class Msg_BattleCharacterCondition_Mix : public Msg_BattleCharacterCondition_Duration {
public:
    // Starts with no parts; they follow through Add. Target, caster and turn have to be right by
    // then, since each part receives them when it is made.
    Msg_BattleCharacterCondition_Mix(const String& conditionName, Type_Condition conditionType,
                                     const Ref<BattleCharacter>& target, const Ref<BattleCharacter>& caster, int turn,
                                     const String& overlapName, const String& overlapInfo, const String& overlapIcon,
                                     const String& startStringKey)
        : Msg_BattleCharacterCondition_Duration(conditionName, conditionType, target, caster, turn, startStringKey),
          OverlapName(overlapName), OverlapInfo(overlapInfo), OverlapIcon(overlapIcon) {}

    String OverlapName; // these three are shown in place of what its table row says
    String OverlapInfo;
    String OverlapIcon;
    // Holds each part under its own class, so a reader has to find out which one it is before it
    // can get at the values.
    List<Ref<Msg_BattleCharacterCondition>> ConditionDataList;

    /// A kind that cannot be part of a mix is logged and left out.
    void Add(Type_Condition condition, int value);
    // Asks each part for its group, so the type of the mix itself has no influence. The parts
    // returned are the same objects as in the list.
    List<Ref<Msg_BattleCharacterCondition>> GetConditions(Type_ConditionGroup conditionGroup) const;

private:
    // Null means that the group cannot be part of a mix. The value is ignored for control,
    // immunity and clearing, which have no number to take.
    Ref<Msg_BattleCharacterCondition> MakePart(Type_Condition condition, int value) const;
};

/// Names the effect that a fighter shows for as long as it has the condition of that name.
class Msg_BattleCharacterConditionFx : public Object {
public:
    Ref<BattleCharacter> Target;
    // Has to match the name that the condition is stored under, since this is the only link
    // between the two.
    String ConditionName;
    String CharacterFxName;
};

// Unlike the requests above, it refers to a condition object itself and not to the values for
// making one.
class Msg_BattleConditionMetastasis : public Object {
public:
    Ref<CharacterCondition_Base> Condition;
};
