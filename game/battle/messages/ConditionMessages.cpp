/*
 * Sorts conditions into groups and assembles the parts of a mixed condition. Add hands a type and
 * a number to MakePart, which picks the message class by the type's group, and GetConditions later
 * filters the stored parts by the same grouping.
 */
#include "game/battle/messages/ConditionMessages.h"

#include "engine/object/Log.h"
#include "game/core/GameUtil.h"

bool Msg_BattleCharacterCondition::HasConditionGroup(Type_ConditionGroup conditionGroup) const {
    return GameUtil::ToConditionGroup(ConditionType) == conditionGroup;
}

void Msg_BattleCharacterCondition_Mix::Add(Type_Condition condition, int value) {
    if (const auto part = MakePart(condition, value)) ConditionDataList.Add(part);
    else Log::Error("Condition Error:{}", EnumName(condition));
}

List<Ref<Msg_BattleCharacterCondition>>
Msg_BattleCharacterCondition_Mix::GetConditions(Type_ConditionGroup conditionGroup) const {
    return ConditionDataList.FindAll([&](const auto& part) { return part->HasConditionGroup(conditionGroup); });
}

// Parts take over the mix's target, caster and turn count as they are at this moment; a later
// change to the mix's `Turn` does not reach them.
Ref<Msg_BattleCharacterCondition> Msg_BattleCharacterCondition_Mix::MakePart(Type_Condition condition,
                                                                             int value) const {
    // Supplies the arguments that all parts have in common, so each case lists only the middle
    // ones, in the order of that class's constructor.
    const auto make = [&]<class Part>(auto... values) {
        return New<Part>(nullptr, condition, Target, Caster, values..., nullptr);
    };
    using enum Type_ConditionGroup;
    switch (GameUtil::ToConditionGroup(condition)) {
    case Control: return make.operator()<Msg_BattleCharacterCondition_Control>(Turn);
    case Stat: return make.operator()<Msg_BattleCharacterCondition_Stat>(value, false, Turn);
    case Shield: return make.operator()<Msg_BattleCharacterCondition_Shield>(value, Turn);
    case Immun: return make.operator()<Msg_BattleCharacterCondition_Immun>(false, Turn, Type_Condition::none);
    case Clear: return make.operator()<Msg_BattleCharacterCondition_Clear>(Type_Condition::none);
    case Change: return make.operator()<Msg_BattleCharacterCondition_Change>(value);
    case Addition: return make.operator()<Msg_BattleCharacterCondition_Additive>(value, false, Turn);
    case Posture: return make.operator()<Msg_BattleCharacterCondition_Posture>(value, Turn);
    case Dot: return make.operator()<Msg_BattleCharacterCondition_Dot>(value, false, Turn);
    case Attack: return make.operator()<Msg_BattleCharacterCondition_Attack>(value);
    // A group without a case yields null, which Add logs.
    default: return nullptr;
    }
}
