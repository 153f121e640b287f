#pragma once

#include "game/tables/Table_Base.h"

/// An area of the world map, with what exploring it yields.
class Table_World : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String local_image;
    String local_name;         // text key
    int local_attackpoint = 0; // the combat power that exploring it asks for
    int local_enter_level = 0;
    int local_affiliation = 0; // Type_Affiliation
    int local_search_time = 0;
    int mine_count = 0;
    int key_count = 0;
    int factory_count = 0;
    int energy_count = 0;
    int search_reward1 = 0, search_reward1_id = 0, search_reward1_count = 0;
    int search_reward2 = 0, search_reward2_id = 0, search_reward2_count = 0;
    int search_reward3 = 0, search_reward3_id = 0, search_reward3_count = 0;
    int basic_reward = 0, basic_reward_id = 0, basic_reward_count = 0;
    String info_background;
    String limit_string; // text key, shown while locked
    String reserch_limit_string;
};

/// A battle that the player can enter.
class Table_Stage : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int world_id = 0;
    String stage_name; // text key
    int stage_percent = 0;
    int stage_level = 0;  // of its enemies
    int skill_level = 0;  // of its enemies
    int stage_type = 0;   // Type_Stage
    int stage_degree = 0; // the difficulty
    int need_energy = 0;
    int stage_atkpower = 0;
    int stage_enemy_data = 0; // the stage_id of its Table_Stage_enemy_placement rows
    String phase_ai_type;     // the enemies' AI graph
    int stage_play_type = 0;
    int gold = 0; // shared among its enemies
    int basic_reward_user_exp = 0;
    int basic_reward_character_exp = 0;
    int basic_reward_formation_exp = 0;
    int reward_table_id = 0; // this and the next: Table_Stage_reward
    int first_reward_table_id = 0;
    String mapfile_name;
    String info_background;
    String info_reward_box;
    int reward_character_id = 0; // only shown
    int need_character_id = 0;   // only recommended
};

/// The rows that share an id are one list of rewards.
class Table_Stage_reward : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String name_description;
    int reward_type = 0, reward_id = 0, reward_count = 0;
    int reward_percent = 0; // the chance
    int reward_max_count = 0;
    int reward_grade = 0;
};

/// One enemy of a wave.
class Table_Stage_enemy_placement : public Table_Base {
public:
    static constexpr int KeyColumn = 7;

    int stage_id = 0; // a stage's stage_enemy_data, not its id
    int wave = 0;
    int enemy_id = 0;
    String passive_id;             // further passive skills, joined by "#"
    String pattern_char_macro;     // its graph for the end of a turn
    String pattern_team_macro;     // that of its team
    int boss_check = 0;            // Type_Boss
    int level = 0;                 // added to the stage's
    String enemy_formation_info;   // "x.z", each from 1
    String appear_direction_macro; // its entrance graph
};

/// What the buildings of an explored world yield at each level.
class Table_Building_exp : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int level = 0;
    int building_exp_maximum = 0;
    int building_mine_reward = 0;
    int building_key_reward = 0;
    int building_energy_reward = 0;
    int building_core_reward = 0;
    int building_core_count = 0;
};

/// What unlocks a box slot: a level or diamonds.
class Table_Box_slots : public Table_Base {
public:
    int index = 0;
    int open_level = 0;
    int need_dia = 0;
};

/// A box that opens after a while.
class Table_Box_item : public Table_Base {
public:
    int box_id = 0;
    String box_name; // text key
    int box_open_time = 0;
    String box_file_name;
};

/// Requests by level. The client does not read it.
class Table_Local_request_count : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int level = 0;
    int request_count = 0;
};
