#pragma once

#include "game/tables/Table_Base.h"

/// A character as the player first gets it.
class Table_Character : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int grade = 0; // from 1
    String name;   // text key
    int attack = 0;
    int defence = 0;
    int magic_defence = 0;
    int hp = 0;
    int critical = 0;
    int critical_value = 0;
    int critical_defence = 0;
    int dodge = 0;     // the stat Resist
    int hit = 0;       // the stat Focus
    int balance = 0;   // the stat Luck
    int attack_up = 0; // this and the next three: growth by level
    int defence_up = 0;
    int magic_defence_up = 0;
    int hp_up = 0;
    int skill_id = 0; // this and the next four: Table_Skill_info
    int skill2_id = 0;
    int special_skill_id = 0;
    int passive_id = 0;
    int leader_skill_id = 0;
    int item1_eqip = 0; // Table_Equipment
    int item2_eqip = 0;
    String image_key; // names its portraits, tokens and illustrations
    String image_id;
    String else_sd_key;
    String else_sd_key_2;
    String dashrun_sound;
    String nickname;
    int affiliation = 0; // Type_Affiliation
    String age;
    int sex = 0;
    String height;
    String weight;
    String brithday;
    String blood_groups;
    String character_story;
    String like1;
    String like2;
    String dislike1;
    String dislike2;
    String star;
    String firstget_string; // text key of its greeting
    String cv;              // who speaks it; shown as it stands
};

/// The experience that each character level takes.
class Table_Sorvel_lv_exp : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int level = 0;
    int account_exp_maximum = 0;
    int max_lv_value = 0;
    int reset_reward_1002 = 0;
};

/// The awakening steps, in order: the last row is the highest.
class Table_Advancement : public Table_Base {
public:
    int advancement_id = 0;
    int max_level = 0;
    int equip_enhancement = 0; // the highest level of equipment at this step
    int open_ability = 0;
    int tooltip_id = 0;
};

/// What an awakening step costs a character of one grade.
class Table_Advancement_cost : public Table_Base {
public:
    int grade_id = 0;
    int advancement_id = 0;
    String need_main_item_id; // an item for each affiliation, joined by "#"
    int need_main_item_count = 0;
    int need_item1 = 0;
    int need_item2 = 0;
    int need_item3 = 0;
    int gold = 0;
};

/// What a limit break gives a character of one grade.
class Table_Breaking_limits : public Table_Base {
public:
    int limit_step = 0;
    int rebirth_grade = 0; // the limit-break level
    int char_grade = 0;
    int attack_up = 0; // this and the next four: parts per 10000 of the base stat
    int defence_up = 0;
    int magic_defence_up = 0;
    int hp_up = 0;
    int critical_up = 0;
    int attribution = 0;       // Type_Attribution
    int attribution_value = 0; // adds up over the levels reached
};

/// How much each stat weighs in the combat power.
class Table_Attack_power : public Table_Base {
public:
    int attribution_type = 0; // Type_Attribution
    int attribution_value = 0;
};

/// What unlocks a production slot: a level or diamonds.
class Table_Character_slot_value : public Table_Base {
public:
    int index = 0; // from 1
    int free_account_level = 0;
    int dia = 0;
};

/// How long a character takes to produce. Only the server reads it.
class Table_Production_piece : public Table_Base {
public:
    int zovurar_id = 0;
    int time = 0;
};

/// Grinding a character; a row for each grade, in order from 1.
class Table_Decomposition : public Table_Base {
public:
    int character_grade = 0;
    int gold = 0; // the cost for each character
    int material_1 = 0;
    int material_2 = 0;
    int material_3 = 0;
    int material_4 = 0;
    int kit_per = 0;
    int exchange_count = 0;
    int exchange_result = 0; // gained for each piece traded
};

/// What a character says at each moment: clip names joined by "#", of which one is drawn.
class Table_Voice : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0; // the character
    String ingame_hit;
    String ingame_start;
    String ingame_move;
    String skill_1;
    String skill_2;
    String ingame_dead;
    String ingame_win;
    String ingame_lose;
    String ui_login;
    String ui_base;   // idle in the lobby
    String ui_exceed; // at a limit break
    String ui_lvup;
    String ui_choice; // chosen for a team
    String ui_get;
    String etc_logo; // calls the game's title
    String etc_name;
    String etc_legion; // calls its affiliation
    String etc_intro;
};

/// A picture of the album.
class Table_Album : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String resource_name;
    int open_condition = 0;
    String string_name; // text key
    String string_lock; // text key, shown while locked
};
