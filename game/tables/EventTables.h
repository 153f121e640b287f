#pragma once

#include "game/tables/Table_Base.h"

/// An event mission that the client counts itself.
class Table_Achievement_terms : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int achievement_group = 0;
    int terms_1 = 0; // a condition of AchievementTermsController
    int terms_1_param_1 = 0;
    int terms_1_param_2 = 0;
    int achievement_count = 0;
    int reward_type = 0, reward_id = 0, reward_count = 0;
    int next_id = 0;                // the next of its chain
    String achievenemt_title;       // text key
    String achievement_explain;     // text key
    int achievement_open = 0;       // anything but 1 shows it locked
    String achievement_open_string; // text key, shown while locked
};

/// A goal of one day of the goal event.
class Table_Goal_event : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int day = 0;
    int achievement_type = 0; // Type_Achievement
    int achievement_value = 0;
    String achievement_explain; // text key
    int point = 0;
    int reward_type = 0, reward_id = 0, reward_count = 0;
    String navigation; // the Type_Navigation number of its shortcut
};

/// A reward for points of the goal event.
class Table_Goal_event_reward : public Table_Base {
public:
    int point = 0;
    int reward_type = 0, reward_id = 0, reward_count = 0;
};

/// The reward for a day of the month, in odd and in even months.
class Table_Attendance : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0; // the day
    int odd_reward_type = 0, odd_reward_id = 0, odd_reward_count = 0;
    int even_reward_type = 0, even_reward_id = 0, even_reward_count = 0;
};

/// A new player's rewards; they count by position, not by `order`.
class Table_Newbie_attandance : public Table_Base {
public:
    int order = 0;
    int odd_reward_type = 0, odd_reward_id = 0, odd_reward_count = 0;
};

/// A slot of the roulette.
class Table_Random_box : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String name_description;
    int goods_type = 0, goods_id = 0, goods_count = 0;
    int reward_percent = 0; // the chance
    int reward_grade = 0;
};

/// A square of a bingo board. The client does not read it.
class Table_Bingo : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int group_id = 0;
    int goods_type = 0, goods_id = 0, goods_count = 0;
};

/// A reward for a full bingo board. The client does not read it.
class Table_All_bingo_list : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int group_id = 0;
    int goods_type = 0, goods_id = 0, goods_count = 0;
};
