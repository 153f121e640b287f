#pragma once

#include "game/tables/Table_Base.h"

/// A monster, or a character that fights as one.
class Table_Enemy : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String name;          // text key
    int monster_type = 0; // 1 for a character's figure, else 0
    int grade = 0;
    int size = 0;       // the scale of its figure
    int cd_fx_size = 0; // the scale of condition effects on it
    String sd_touch_area_size;
    int stage_enemy_size = 0; // its size in the stage list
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
    String image_key;
    String image_id;
    String else_sd_key;
    String else_sd_key_2;
    int skill_id = 0; // this and the next two: Table_Skill_info
    int skill2_id = 0;
    int special_skill_id = 0;
};

/// How a buff or debuff works and looks.
class Table_Condition_info : public Table_Base {
public:
    String condition_enum_name; // a member of Type_Condition
    String skill_text_expl;     // text key
    int condition_type = 0;
    int immun_condition = 0;           // 3 immune to all, 2 in part
    String block_condition_skill_type; // the kinds of skill that it blocks, joined by "#"
    String skill_text_stirng;          // text key of its name
    String timming_text_string;
    int scale_change_lock = 0;  // 1 locks the figure's scale
    String resource_start_name; // this and the next three: effects
    String resource_play_name;
    String resource_play_name_2;
    String resource_end_name;
    String resource_end_timming;
    String ui_icon_resource_name;
};

/// A sound at one event of a condition.
class Table_Condition_sounds : public Table_Base {
public:
    static constexpr bool NumbersRequired = true;

    String condition_key; // a member of Type_Condition
    int type = 0;
    int random = 0;       // of the rows that share a value other than 0, one is drawn
    int file_overlap = 0; // 1 lets the clip overlap itself
    int play_event = 0;
    int play_delay = 0; // milliseconds
    int volume = 0;     // thousandths
    int pitch = 0;      // thousandths
    String resource;    // the clip's name ends at the first "."
};

/// A prepared arena opponent. The client does not read it.
class Table_Dummy_list : public Table_Base {
public:
    int index = 0;
    String name_description;
    String nick_name;
    int pvp_point = 0;
    int account_level = 0;
    int formation_id = 0;
    int formation_level = 0;
    int slot1_character_id = 0;
    int slot1_character_level = 0;
    int slot1_character_Reincarnation = 0;
    int slot1_character_advancement = 0;
    int formation2_id = 0;
    int formation2_level = 0;
    int slot2_character_id = 0;
    int slot2_character_level = 0;
    int slot2_character_Reincarnation = 0;
    int slot2_character_advancement = 0;
    int slot3_character_id = 0;
    int slot3_character_level = 0;
    int slot3_character_Reincarnation = 0;
    int slot3_character_advancement = 0;
    int slot4_character_id = 0;
    int slot4_character_level = 0;
    int slot4_character_Reincarnation = 0;
    int slot4_character_advancement = 0;
    int formation3_id = 0;
    int formation3_level = 0;
    int slot1_character_id_2 = 0;
    int slot1_character_level_2 = 0;
    int slot1_character_Reincarnation_2 = 0;
    int slot1_character_advancement_2 = 0;
    int slot2_character_id_2 = 0;
    int slot2_character_level_2 = 0;
    int slot2_character_Reincarnation_2 = 0;
    int slot2_character_advancement_2 = 0;
    int slot3_character_id_2 = 0;
    int slot3_character_level_2 = 0;
    int slot3_character_Reincarnation_2 = 0;
    int slot3_character_advancement_2 = 0;
    int slot4_character_id_2 = 0;
    int slot4_character_level_2 = 0;
    int slot4_character_Reincarnation_2 = 0;
    int slot4_character_advancement_2 = 0;
    int slot1_character_id_3 = 0;
    int slot1_character_level_3 = 0;
    int slot1_character_Reincarnation_3 = 0;
    int slot1_character_advancement_3 = 0;
    int slot2_character_id_3 = 0;
    int slot2_character_level_3 = 0;
    int slot2_character_Reincarnation_3 = 0;
    int slot2_character_advancement_3 = 0;
    int slot3_character_id_3 = 0;
    int slot3_character_level_3 = 0;
    int slot3_character_Reincarnation_3 = 0;
    int slot3_character_advancement_3 = 0;
    int slot4_character_id_3 = 0;
    int slot4_character_level_3 = 0;
    int slot4_character_Reincarnation_3 = 0;
    int slot4_character_advancement_3 = 0;
};
