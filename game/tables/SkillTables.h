#pragma once

#include "game/tables/Table_Base.h"

/// A skill of a character or an enemy.
class Table_Skill_info : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String skill_type;
    String condition_type;
    String ai_condition_type;
    String each_select;
    String end_coerce_use;
    String skill_name;        // text key
    String skill_explication; // text key
    String skill_lv_up_value;
    String skill_condition_expl;
    String skill_prefab_name;
    String skill_card_image;
    String skill_icon_image;
    int generate_value = 0; // the weight of its card in the deal
};

/// One value that a skill's graph reads.
class Table_Skill_values : public Table_Base {
public:
    String char_key; // holds for every graph whose name contains it
    String bolt_key; // the value's name inside the graph
    String value;
};

/// What the next level of an ordinary skill costs.
class Table_Basic_skill : public Table_Base {
public:
    int skill_level = 0;
    int needitem_id = 0;
    int needitem_count = 0;
    int token = 0; // skill kits
    int gold = 0;
    int time = 0;
};

/// What the next level of an awakening skill costs.
class Table_Awakening_skill : public Table_Base {
public:
    int skill_level = 0;
    int needitem_id = 0;
    int needitem_count = 0;
    int token = 0;
    int gold = 0;
    int time = 0;
};

/// What unlocks a training slot. The client does not read it.
class Table_Skill_slot_value : public Table_Base {
public:
    int index = 0;
    int free_account_level = 0;
    int dia = 0;
};
