/*
 * Gives graphs and the skill value table their named choices. `ReadValue` in
 * CharacterSkillValueInfo.cpp takes what stands before a text's first underscore, and if it is a
 * known prefix looks for the enum `Type_SkillEditor_` with that ending, so there the member's
 * prefix and the enum's name must agree. Numbers count from 0 in each enum and do not carry over:
 * `Target_Enemy` is 2, but `Type_AIMacro_Target::Enemy` is 1. New members belong at the end, since
 * one put in between shifts all that follow.
 */
#pragma once

// What graphs choose from. They may give a member by name or by number, so both are fixed.

/// A bone is found by its member's name.
enum class Type_CharacterBone {
    None,
    UI_Head_top,
    UI_Head_front,
    UI_Body,
    Fix_Body,
    // Keep the lower case, as the bone is found by this name.
    root,
    Projectile_Pos_1,
    Projectile_Pos_2,
    Projectile_Pos_3
};

/// `Each` is the own side.
enum class Type_SkillEditor_Target { Target_Me, Target_Each, Target_Enemy };

// The table's text must match the spelling here, `Hight` included: `SortType_HP_Rate_Hight` is
// found under the prefix `SortType` and is 3.
enum class Type_SkillEditor_SortType {
    SortType_HP_Low,
    SortType_HP_Hight,
    SortType_HP_Rate_Low,
    SortType_HP_Rate_Hight,
    SortType_Awaken_Gage_Low,
    SortType_Awaken_Gage_Hight
};

// Not to be mixed up with `Type_SkillEditor_Stat`: the prefix is compared whole, so `StatType_UI`
// is looked up here and `Stat_HP` there.
enum class Type_SkillEditor_StatType { StatType_UI, StatType_InGame, StatType_Current };

enum class Type_SkillEditor_CharacterInfo { CharacterInfo_Level, CharacterInfo_GroupID, CharacterInfo_SlotIndex };

enum class Type_SkillEditor_SkillInfo { SkillInfo_Level, SkillInfo_ChainCount };

enum class Type_SkillEditor_PlayType { PlayType_SDAnimation, PlayType_CelAnimation };

enum class Type_SkillEditor_AttackType { AttackType_None, AttackType_Phsical, AttackType_Magic };

// The small second `a` is part of the prefix. `Attribution_AttackAttribution` is no member of this
// enum, as its prefix is `Attribution`.
enum class Type_SkillEditor_Attackattribution {
    Attackattribution_Base,
    Attackattribution_Active,
    Attackattribution_Awaken
};

enum class Type_SkillEditor_RangeType { RangeType_Front, RangeType_Area, RangeType_Back };

// `CameraShakeType` is not among the prefixes that `ReadValue` knows, so a member's name in the
// table yields no value; its number does.
enum class Type_SkillEditor_CameraShakeType { CameraShakeType_Height, CameraShakeType_Side, CameraShakeType_All };

// One behind `Type_SkillEditor_Attribution`, which starts with a none: `Stat_HP` is 3 and
// `Attribution_HP` is 4. A number of one must not be used for the other.
enum class Type_SkillEditor_Stat {
    Stat_Attack,
    Stat_Defense,
    Stat_Magic_Defence,
    Stat_HP,
    Stat_Critical,
    Stat_Critical_Value,
    Stat_Critical_Defence,
    Stat_Dodge,
    Stat_Hit,
    Stat_Blance
};

/// Read as the `Type_Attribution` of the same number.
enum class Type_SkillEditor_Attribution {
    Attribution_None,
    Attribution_Attack,
    Attribution_Physics_Defence,
    Attribution_Magic_Defence,
    Attribution_HP,
    Attribution_Critical,
    Attribution_Critical_Value,
    Attribution_Critical_Defence,
    Attribution_Dodge,
    Attribution_Hit,
    Attribution_Blance,
    Attribution_AttackSpeed,
    Attribution_SkillColltime,
    Attribution_BeneficialEffect,
    Attribution_DetrimentalEffect,
    Attribution_RecoveryValue,
    Attribution_Aggro,
    Attribution_HPRate,
    Attribution_AttackRange,
    Attribution_AttackAttribution
};

// Without an underscore, a name such as `buff` comes out of the value table as plain text, not as
// a member.
enum class Type_SkillEditor_ConditionCount { all, debuff, buff };

/// An animation is found by its member's name.
enum class Type_SkillEditor_SDAnimation {
    Idle,
    Stand,
    Run,
    Condition,
    Dash_1,
    Dash_2,
    Dash_Back_1,
    Dash_Back_2,
    Dashrun_Back,
    Dashrun,
    Damage,
    Skill_1,
    Skill_2,
    Skill_3,
    RSkill_Start,
    RSkill_Play,
    RSkill_End,
    Dead,
    Win,
    Lose,
    Appear,
    // Stands at 21, apart from `Skill_1` at 11. Moved up beside it, it would change the number of
    // `Skill_2` and of everything in between.
    Skill_1_2,
    Skill_1_3,
    Skill_2_2,
    Skill_2_3,
    Pattern
};

/// The number is the character's id.
enum class Type_SkillEditor_Character {
    None,
    // Ids run from 1 here to 17 for `Nilla`, so the next new character is 18.
    Erica,
    Sonia,
    Karen,
    Lenna,
    Mirra,
    Agnes,
    Talvia,
    Merge,
    Selka,
    Orlene,
    Pirra,
    Dessa,
    Kara,
    Vikka,
    Corla,
    Bessa,
    Nilla
};

// The members of these stand for the `Type_Condition` of their name.

enum class Type_SkillEditor_Condition_Control {
    stun,
    hax,
    freezing,
    block_attack,
    block_buff,
    block_debuff,
    block_recovery,
    block_awaken,
    block_recovery_value
};

// The numbers agree with `Type_SkillEditor_Condition_ImmunList` only from `attack_down` (10) to
// `focus_down` (16). That list has no `resist_down`, so `attack_speed_down` is 18 here and 17
// there. Go by the name between the two.
enum class Type_SkillEditor_Condition_Stat {
    attack_up,
    private_lustrelbrienne_attack_up,
    critical_up,
    critical_value_up,
    defence_physical_up,
    defence_magic_up,
    defence_critical_up,
    focus_up,
    resist_up,
    attack_speed_up,
    attack_down,
    critical_down,
    critical_value_down,
    defence_physical_down,
    defence_magic_down,
    defence_critical_down,
    focus_down,
    resist_down,
    attack_speed_down
};

enum class Type_SkillEditor_Condition_Shield { shield_damage, shield_devine };

enum class Type_SkillEditor_Condition_Immun { immun_condition, immun_condition_specific };

enum class Type_SkillEditor_Condition_Clear { clear_debuff, clear_buff, clear_condition_specific };

enum class Type_SkillEditor_Condition_Change {
    recovery,
    awaken_gage_up,
    awaken_gage_down,
    skill_rank_up,
    skill_rank_down
};

enum class Type_SkillEditor_Condition_Addition {
    suck_blood,
    damage_up,
    damage_down,
    hit_damage_up,
    damage_addition,
    electric
};

enum class Type_SkillEditor_Condition_Posture { reflect, provocation, sneak };

enum class Type_SkillEditor_Condition_Dot { recovery_dot, poison_dot, freezing_dot, wound_dot, burn_dot };

enum class Type_SkillEditor_Condition_Attack { atk_crtical_value, atk_suck_blood };

// `clear_stun`, `clear_hax` and `clear_freezing` are chosen here, not from
// `Type_SkillEditor_Condition_Clear`.
enum class Type_SkillEditor_Condition_Mix {
    clear_stun,
    clear_hax,
    clear_freezing,
    mix_stat_atk_up,
    mix_stat_def_up,
    mix_stat_cri_up,
    mix_stat_atk_down,
    mix_stat_def_down,
    mix_stat_cri_down,
    berserk
};

enum class Type_SkillEditor_Condition_Rule { card_select_add, card_carry_add, card_get_add, awaken_gage_max_add };

// Starts with `none`, so `stun` is 1 here but 0 in `Type_SkillEditor_Condition_Control`.
enum class Type_SkillEditor_Condition_ImmunList {
    none,
    stun,
    hax,
    freezing,
    block_attack,
    block_buff,
    block_debuff,
    block_recovery,
    block_awaken,
    block_recovery_value,
    attack_down,
    critical_down,
    critical_value_down,
    defence_physical_down,
    defence_magic_down,
    defence_critical_down,
    focus_down,
    attack_speed_down,
    clear_buff,
    awaken_gage_down,
    action_gage_down,
    skill_rank_down,
    damage_up,
    poison_dot,
    freezing_dot,
    wound_dot,
    burn_dot,
    clear_stun,
    clear_hax,
    clear_freezing,
    mix_stat_atk_down,
    mix_stat_def_down,
    mix_stat_cri_down
};

// How the card AI picks a target.

enum class Type_AIMacro_Target { Each, Enemy };

// `ReadValue` puts `Type_SkillEditor_` before each prefix, so it does not find the `Type_AIMacro_`
// enums.
enum class Type_AIMacro_Condition { HPRate, AwakenSkillReady, Debuff, Buff, AttackEnable, AttackReady };

enum class Type_AIMacro_TargetSelection { Random, HPLower };
