#pragma once

#include "game/tables/Table_Base.h"

/// A piece of equipment with up to three stats.
class Table_Equipment : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String equip_name;
    String equip_image_name;
    int equip_part = 0;
    int attribution1 = 0; // Type_Attribution
    int attribution2 = 0;
    int attribution3 = 0;
    int attribution1_value = 0;
    int attribution2_value = 0;
    int attribution3_value = 0;
};

/// One level of enhancing a piece of equipment.
class Table_Enhancement : public Table_Base {
public:
    int enhancement_level = 0;
    int gold = 0;
    int increase_percent = 0; // ten-thousandths by which the level raises the stats
    int success_max_cost = 0;
    int base_rate_cost = 0;
};

/// An enchant with up to four stats.
class Table_Enchant : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String enchant_name;
    int enchant_type = 0;
    int enchant_parts = 0; // the part of equipment that takes it
    int attribution1 = 0;  // Type_Attribution
    int attribution1_value = 0;
    int attribution2 = 0;
    int attribution2_value = 0;
    int attribution3 = 0;
    int attribution3_value = 0;
    int attribution4 = 0;
    int attribution4_value = 0;
    int enchant_price = 0; // gold
    int success_max_cost = 0;
    int base_rate_cost = 0;
    String enchant_image_name;
    String navigation_use; // Type_Navigation numbers, joined by "#"
    String navigation_get;
    String enchant_info_name; // text key of its name as a reward
    String enchant_explain;   // text key
    String open_condition_txt;
};

/// A skill that an enchant grants. The client does not read it.
class Table_Enchant_Skill : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String skill_enum_name;
    int skill_target = 0;
    int base_value_type = 0;
    int base_value = 0;
    int start_type = 0;
    int start_value_percent = 0;
    int skill_time_duration = 0;
    int skill_time_period = 0;
    String enchant_skill_description;
};
