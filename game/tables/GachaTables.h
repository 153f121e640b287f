#pragma once

#include "game/tables/Table_Base.h"

enum class Type_Gacha {
    Gacha_Normal = 1,
    Gacha_Custom, // the player picks a group of characters
    Gacha_Limit,  // drawn with tickets
};

/// A gacha, and who sees it when.
class Table_Gacha_basic : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String gacha_name;            // a note of the designers
    int open_option = 0;          // 0 hides it
    int free_value = 0;           // 1 gives a free draw a day
    int gacha_limit_num = 0;      // draws for each player; no limit below 1
    int gacha_type = 0;           // Type_Gacha
    int limit_account_lv = 0;     // seen up to this level; 0 for all
    int condition_account_lv = 0; // seen above this level
    String open_tim;              // date and time; counts only if close_time is given too
    String close_time;
    int order_num = 0;
    String gacha_image; // the banner
    int ticket_id = 0;  // Table_Item
    int cost_type = 0;  // ID_Currency
    int cost_value = 0;
    int chain_cost_value = 0;     // ten draws
    int chain_ticket_id = 0;      // the ticket for ten draws
    String gacha_date_string_key; // text key of the period, or empty
};

/// Three characters that the player can choose to draw for.
class Table_Gacha_custom_group : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0; // the gacha
    int group = 0;
    int sorvel1_id = 0;
    String name1_description;
    int sorvel2_id = 0;
    String name2_description;
    int sorvel3_id = 0;
    String name3_description;
    int group_order = 0;
};

/// The chance of one character in a gacha.
class Table_Gacha_step_sorvel_rate : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0; // the gacha
    int step_id = 0;
    int custom_group = 0; // 0 for every group
    int sorvel_id = 0;
    int sorvel_rate = 0; // a weight among those of the gacha
    int max_value = 0;
    int recommend = 0;
};

/// A step of a gacha's rising chances.
class Table_Gacha_step_rate : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0; // the gacha
    int step_id = 0;
    int step_max = 0;
    int step_rate = 0;
    int reset_value = 0; // 1 shows the draws left to the top grade
};
