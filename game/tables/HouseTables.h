#pragma once

#include "game/tables/Table_Base.h"

/// A rune on a page of an affiliation's research.
class Table_House : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int affiliation = 0; // Type_Affiliation
    int page_number = 0;
    String icon_file;
    int attribution = 0;       // Type_Attribution
    int attribution_value = 0; // for each level
    int percent = 0;           // an upgrade's chance at first, in parts per 10000
    String position;           // "column_row", each from 1
    int house_type = 0;        // selects its rows of Table_House_type_cost
};

/// What upgrading a rune from one level costs.
class Table_House_type_cost : public Table_Base {
public:
    int house_type = 0;
    int house_lv = 0;
    int base_item_count = 0;
    int material_item_id = 0;
    int material_count = 0;
    int gold = 0;
};

/// The bonus of a page of runes.
class Table_House_step_bonus : public Table_Base {
public:
    int affiliation = 0; // Type_Affiliation
    int page_number = 0;
    int attribution = 0; // Type_Attribution
    int attribution_value = 0;
    int addition_value = 0; // the bonus
};

/// The rewards for a page of runes.
class Table_House_rewrad : public Table_Base {
public:
    int affiliation = 0; // Type_Affiliation
    int page_number = 0;
    int reward_type1 = 0, reward_id1 = 0, reward_count1 = 0;
    int reward_type2 = 0, reward_id2 = 0, reward_count2 = 0;
    int reward_type3 = 0, reward_id3 = 0, reward_count3 = 0;
};
