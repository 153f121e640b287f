/*
 * Turns battle slots into positions and translates between the enums, numbers and names that
 * describe attacks and conditions. One constant table holds the group and the label of each listed
 * condition, and both lookups go through the same search, so one row is all there is to edit. A
 * condition without a row still gets an answer: the neutral group and the enumerator's own name.
 * The way back, from a name to a condition, exists in two forms, one that throws and one that logs
 * and falls back.
 */
#include "game/core/GameUtil.h"

#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"

namespace {

using Group = Type_ConditionGroup;

// One row of the table below. A null label means that the enumerator's name is used instead.
struct ConditionFacts {
    Type_Condition condition;
    Group group;
    const char* label;
};

// Rows are found by condition and each condition appears once, so their order carries no meaning;
// the clear_ and Stat rows are in fact spread over several places. A new condition needs a row to
// belong to a group. The row of furify gives the same answers as having no row.
constexpr ConditionFacts Conditions[] = {
    {Type_Condition::stun, Group::Control, "스턴"},
    {Type_Condition::hax, Group::Control, "핵스"},
    {Type_Condition::freezing, Group::Control, "빙결"},
    {Type_Condition::block_attack, Group::Control, "공격 불가"},
    {Type_Condition::block_buff, Group::Control, "버프 불가"},
    {Type_Condition::block_debuff, Group::Control, "디버프 불가"},
    {Type_Condition::block_recovery, Group::Control, "회복 불가"},
    {Type_Condition::block_awaken, Group::Control, "궁극 사용 불가"},
    {Type_Condition::block_recovery_value, Group::Control, "부패"},
    {Type_Condition::attack_up, Group::Stat, "Attack Bonus"},
    {Type_Condition::critical_up, Group::Stat, "크리티컬 확률 증가"},
    {Type_Condition::critical_value_up, Group::Stat, "크리티컬 배율 증가"},
    {Type_Condition::defence_physical_up, Group::Stat, "PhysicalDefense Bonus"},
    {Type_Condition::defence_magic_up, Group::Stat, "MagicDefense Bonus"},
    {Type_Condition::defence_critical_up, Group::Stat, "크리티컬 저항 증가"},
    {Type_Condition::focus_up, Group::Stat, "Hit Bonus"},
    {Type_Condition::resist_up, Group::Stat, "Dodge Bonus"},
    {Type_Condition::attack_down, Group::Stat, "공격력 감소"},
    {Type_Condition::critical_down, Group::Stat, "크리티컬 확률 감소"},
    {Type_Condition::critical_value_down, Group::Stat, "크리티컬 배율 감소"},
    {Type_Condition::defence_physical_down, Group::Stat, "PhysicalDefense Penalty"},
    {Type_Condition::defence_magic_down, Group::Stat, "MagicDefense Penalty"},
    {Type_Condition::defence_critical_down, Group::Stat, "크리티컬 저항 감소"},
    {Type_Condition::focus_down, Group::Stat, "Hit Penalty"},
    {Type_Condition::resist_down, Group::Stat, "Dodge Penalty"},
    {Type_Condition::shield_damage, Group::Shield, "대미지 실드"},
    {Type_Condition::shield_devine, Group::Shield, "무적 실드"},
    {Type_Condition::immun_condition, Group::Immun, "면역"},
    {Type_Condition::immun_condition_specific, Group::Immun, "지정 면역"},
    {Type_Condition::clear_debuff, Group::Clear, "버프 제거"},
    {Type_Condition::clear_buff, Group::Clear, "디버프 제거"},
    {Type_Condition::clear_condition_specific, Group::Clear, "지정 제거"},
    {Type_Condition::recovery, Group::Change, "회복"},
    {Type_Condition::recovery_hp_max, Group::Change, "회복hpMax"},
    {Type_Condition::awaken_gage_up, Group::Change, "궁극 게이지 회복"},
    {Type_Condition::awaken_gage_down, Group::Change, "궁극 게이지 감소"},
    {Type_Condition::skill_rank_up, Group::Change, "스킬 등급 업"},
    {Type_Condition::skill_rank_down, Group::Change, "스킬 등급 감소"},
    {Type_Condition::suck_blood, Group::Addition, "흡혈"},
    {Type_Condition::damage_up, Group::Addition, "받는 대미지 증가"},
    {Type_Condition::damage_down, Group::Addition, "받는 대미지 감소"},
    {Type_Condition::hit_damage_up, Group::Addition, "주는 데미지 증가"},
    {Type_Condition::damage_addition, Group::Addition, "고정 대미지"},
    {Type_Condition::electric, Group::Addition, nullptr},
    {Type_Condition::reflect, Group::Posture, "반사"},
    {Type_Condition::provocation, Group::Posture, "도발"},
    {Type_Condition::sneak, Group::Posture, "은신"},
    {Type_Condition::recovery_dot, Group::Dot, "지속 회복"},
    {Type_Condition::poison_dot, Group::Dot, "중독"},
    {Type_Condition::freezing_dot, Group::Dot, "오한"},
    {Type_Condition::wound_dot, Group::Dot, "자상"},
    {Type_Condition::burn_dot, Group::Dot, "화상"},
    {Type_Condition::atk_crtical_value, Group::Attack, "단발 치명 확률 증가"},
    {Type_Condition::atk_suck_blood, Group::Attack, "단발 흡혈"},
    {Type_Condition::clear_stun, Group::Clear, "상태 이상 해제 + 스턴"},
    {Type_Condition::clear_hax, Group::Clear, "상태 이상 해제 + 핵스"},
    {Type_Condition::clear_freezing, Group::Clear, "상태 이상 해제 + 빙결"},
    {Type_Condition::mix_stat_atk_up, Group::Stat, "광분 (공격 관련 능력 증가)"},
    {Type_Condition::mix_stat_def_up, Group::Stat, "인내 (방어 관련 능력 증가)"},
    {Type_Condition::mix_stat_cri_up, Group::Stat, "신속 (기타 관련 능력 증가)"},
    {Type_Condition::mix_stat_atk_down, Group::Stat, "무기 파괴 (공격 관련 능력 감소)"},
    {Type_Condition::mix_stat_def_down, Group::Stat, "갑옷 파괴 (방어 관련 능력 감소)"},
    {Type_Condition::mix_stat_cri_down, Group::Stat, "근육 파괴 (기타 관련 능력 감소)"},
    {Type_Condition::berserk, Group::Addition, "버서크 (주는 데미지 + 받는 데미지 증가)"},
    {Type_Condition::pvp_dot, Group::PvPDot, "PvP 시간 제한 디버프(도트 데미지)"},
    {Type_Condition::card_select_add, Group::Rule, "카드 선택 개수 증가"},
    {Type_Condition::card_carry_add, Group::Rule, "카드 소지 개수 증가"},
    {Type_Condition::card_get_add, Group::Rule, "카드 받는 개수 증가"},
    {Type_Condition::awaken_gage_max_add, Group::Rule, "궁극 게이지 최대치 증가"},
    {Type_Condition::furify, Group::None, nullptr},
    {Type_Condition::private_lustrelbrienne_attack_up, Group::Stat, "Attack Bonus(lustrelbrienne)"},
};

// Returns a copy and never a null row, so callers can read the fields without a check.
ConditionFacts FactsOf(Type_Condition condition) {
    const auto found = std::ranges::find(Conditions, condition, &ConditionFacts::condition);
    return found != std::end(Conditions) ? *found : ConditionFacts{condition, Group::None, nullptr};
}

} // namespace

Vector3 GameUtil::GetCharacterLocalPosition(int slotX, int slotY) {
    // Row 8 has no diagonal shift, and the rows before and after it lean to opposite sides. Slot
    // (2, 8) gives x = -2 * Zovurari_SpaceX and y = 8 * Zovurari_SpaceY - 0.02.
    const float x =
        float(slotY - 8) * GameDefine::Zovurari_DiagonalLineRate + float(slotX) * -GameDefine::Zovurari_SpaceX;
    // The small step per column keeps neighbours in a row from sharing one height and so, as y
    // also serves as z, one depth.
    const float y = float(slotY) * GameDefine::Zovurari_SpaceY + float(slotX) * -0.01f;
    return {x, y, y}; // whoever stands further up is further away
}

// Only physical and magical hits have a critical variant; for the other types the flag is ignored.
Type_BattleText GameUtil::Convert_AttackTypeToFontType(Type_Attack attackType, bool critical) {
    using enum Type_BattleText;
    switch (attackType) {
    case Type_Attack::Physical: return critical ? PhysicalCriticalDamage : PhysicalDamage;
    case Type_Attack::Magical: return critical ? MagicCriticalDamage : MagicDamage;
    case Type_Attack::Dot:
    case Type_Attack::Refection:
    case Type_Attack::Addition: return DotDamage;
    // A type without a case looks like a plain physical hit, even when critical.
    default: return PhysicalDamage;
    }
}

// A bare cast without a range check: the numbers must already match the enumerators.
Type_Attack GameUtil::Convert_Editor_AttackType(int attackType) {
    return Type_Attack(attackType);
}

Type_Attribution GameUtil::Convert_Editor_Attackattribution(int attribution) {
    return Type_Attribution(attribution);
}

// The inverse of the cast above. Renumbering Type_Attribution changes the meaning of stored
// numbers in both directions.
int GameUtil::Convert_Editor_Attackattribution(Type_Attribution attribution) {
    return int(attribution);
}

Type_Attribution GameUtil::Convert_Attackattribution(int attribution) {
    return Type_Attribution(attribution);
}

// Group::None does not tell whether the condition has no row or a row without a group.
Type_ConditionGroup GameUtil::ToConditionGroup(Type_Condition condition) {
    return FactsOf(condition).group;
}

// Lets the exception for an unreadable name reach the caller.
Type_Condition GameUtil::ToConditionType(const String& name) {
    return StringToEnum<Type_Condition>(name);
}

// For callers that cannot handle an exception: a FormatError is logged together with the name and
// becomes Type_Condition::none. Exceptions of other kinds still pass through.
Type_Condition GameUtil::StringToConditionType(const String& conditionName) {
    try {
        return ToConditionType(conditionName);
    } catch (const FormatError& error) {
        LogManager::LogError("StringToConditionType [" + conditionName + "]:" + error.ToString());
        return Type_Condition::none;
    }
}

String GameUtil::CoditionToKorean(Type_Condition condition) {
    const char* label = FactsOf(condition).label;
    // The row of electric has no label, for example, so its enumerator's name is returned. The
    // result is finished text and not a key for TextManager.
    return label ? label : EnumName(condition);
}
