#pragma once

#include "game/tables/Table_Base.h"

/// The weekly reward of a grade of the 1vs1 arena.
class Table_Pvp_reward : public Table_Base {
public:
    int index = 0; // the grade; 35 is the first rank
    String name_description;
    int min_per = 0; // its share of the ranking, in percent
    int week_reward_type_1 = 0, week_reward_id_1 = 0, week_reward_count_1 = 0;
    int week_reward_type_2 = 0, week_reward_id_2 = 0, week_reward_count_2 = 0;
    int dia = 0;
};

/// A reward for the day's plays in the 1vs1 arena.
class Table_Pvp_reward_daily : public Table_Base {
public:
    int index = 0;
    int pvp_play_count = 0;
    int daily_reward_type1 = 0, daily_reward_id_1 = 0, daily_reward_count1 = 0;
    int daily_reward_type2 = 0, daily_reward_id_2 = 0, daily_reward_count2 = 0;
    int daily_reward_type3 = 0, daily_reward_id_3 = 0, daily_reward_count3 = 0;
};

/// A chest for the week's wins in the 1vs1 arena.
class Table_Pvp_reward_week : public Table_Base {
public:
    int index = 0;
    String name_description;
    int pvp_point = 0;      // the wins
    int week_reward_id = 0; // Table_Package_reward
};

/// As `Table_Pvp_reward`, for the 3vs3 arena.
class Table_Pvp_TtT_reward : public Table_Base {
public:
    int index = 0;
    String name_description;
    int min_per = 0;
    int week_reward_type_1 = 0, week_reward_id_1 = 0, week_reward_count_1 = 0;
    int week_reward_type_2 = 0, week_reward_id_2 = 0, week_reward_count_2 = 0;
    int dia = 0;
};

/// As `Table_Pvp_reward_daily`, for the 3vs3 arena.
class Table_Pvp_TtT_reward_daily : public Table_Base {
public:
    int index = 0;
    int pvp_play_count = 0;
    int daily_reward_type1 = 0, daily_reward_id_1 = 0, daily_reward_count1 = 0;
    int daily_reward_type2 = 0, daily_reward_id_2 = 0, daily_reward_count2 = 0;
    int daily_reward_type3 = 0, daily_reward_id_3 = 0, daily_reward_count3 = 0;
};

/// As `Table_Pvp_reward_week`, for the 3vs3 arena.
class Table_Pvp_TtT_reward_week : public Table_Base {
public:
    int index = 0;
    String name_description;
    int pvp_point = 0;
    int week_reward_id = 0;
};
