#pragma once

// The kinds of things that tables, player data, battles and screens all speak of. Tables and the server know them by
// number, so the order is fixed.

/// A character's stats. `Attack` to `HP` are flat values; the others up to `Add_Gold` are rates.
enum class Type_Attribution {
    None,
    StatStart = None,
    Attack,
    Physics_Defence,
    Magic_Defence,
    HP,
    Critical,
    Critical_Value,
    Critical_Defence,
    Resist,
    Focus,
    Luck,
    StatEnd,
    Add_Exp,
    Add_Gold,
    SkillLevel = 100,
    FormationLevel,
};

/// What a step of awakening opens.
enum class Type_OpenAbility_Awake {
    None,
    LeaderSkill,
    EquipmentEnchant,
    EquipmentBreakMaxLevel,
    PassiveSkill,
    BreakingMaxLevel,
};

enum class Type_Skill { Active, Awaken, Leader, Passive };

/// The kind of a skill's card.
enum class Type_SkillAttribution { None, Attack, Buff, Debuff, Recovery, Awaken, Passive, Leader };

enum class Type_Attack { None, Physical, Magical, Dot, Refection, Addition };

/// The texts that float above a fighter; the battle knows them as `BattleCharacterTextController::Type_Text`.
enum class Type_BattleText {
    None,
    Formation,
    LeaderSkill,
    PassiveSkill,
    Condition,
    PhysicalDamage,
    PhysicalCriticalDamage,
    MagicDamage,
    MagicCriticalDamage,
    DotDamage,
    Shield,
    Recovery,
    Dodge,
    Immun,
};

/// `Beginner`, `Expert` and `Veteran` are the three difficulties of a world.
enum class Type_Stage {
    None,
    Story,
    Beginner,
    Expert,
    Veteran,
    GuildRequest,
    Astron,
    Tower,
    Arena3vs3 = 995,
    Tutorial,
    Arena,
    StoryStage,
    Etc,
};

/// The parts of the game that open as the player gets on.
enum class Type_Contents {
    None,
    Search,
    DailyDungeon_Treasure_Fountain,
    DailyDungeon_Ether,
    AffiliationResearch,
    Guild,
    Tower,
    PvP,
    AutoPlay,
    PvP3vs3,
    Root_DailyDungeon_Treasure_Fountain = 99,
};

/// What a row of `Table_Content_resources` describes.
enum class Type_ContentResources {
    Currency = 1,
    Affiliation,
    DropBox,
    Building,
    PvPGrade,
    AccountGrade,
    Navigation,
    ZovurariAvatar,
    Achievement,
    ZovurariPiece,
};

/// The timed events that the server runs.
enum class Type_GameEvent {
    HeartReduce = 1,
    StageGold,
    StageItem,
    HeartReduceTower = 5,
    DiscountGacha,
    NormalExp,
    AffiliationResearch,
};

enum class Type_ConditionKind { None, Buff, Debuff };

enum class Type_ConditionGroup {
    None,
    Control,
    Stat,
    Shield,
    Immun,
    Clear,
    Change,
    Addition,
    Posture,
    Dot,
    Attack,
    PvPDot,
    Rule,
    Mix,
};

/// Buffs and debuffs. The condition table names them exactly as they are spelled here.
enum class Type_Condition {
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
    attack_up,
    critical_up,
    critical_value_up,
    defence_physical_up,
    defence_magic_up,
    defence_critical_up,
    focus_up,
    resist_up,
    attack_down,
    critical_down,
    critical_value_down,
    defence_physical_down,
    defence_magic_down,
    defence_critical_down,
    focus_down,
    resist_down,
    shield_damage,
    shield_devine,
    immun_condition,
    immun_condition_specific,
    clear_debuff,
    clear_buff,
    clear_condition_specific,
    recovery,
    recovery_hp_max,
    awaken_gage_up,
    awaken_gage_down,
    skill_rank_up,
    skill_rank_down,
    suck_blood,
    damage_up,
    damage_down,
    hit_damage_up,
    damage_addition,
    electric,
    reflect,
    provocation,
    sneak,
    recovery_dot,
    poison_dot,
    freezing_dot,
    wound_dot,
    burn_dot,
    atk_crtical_value,
    atk_suck_blood,
    clear_stun,
    clear_hax,
    clear_freezing,
    mix_stat_atk_up,
    mix_stat_def_up,
    mix_stat_cri_up,
    mix_stat_atk_down,
    mix_stat_def_down,
    mix_stat_cri_down,
    berserk,
    pvp_dot,
    card_select_add,
    card_carry_add,
    card_get_add,
    awaken_gage_max_add,
    furify,
    private_lustrelbrienne_attack_up,
};
