#pragma once

#include "game/tables/Table_Base.h"

/// An achievement; it counts over the account's whole life.
class Table_Achievement : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int achievement_type = 0; // Type_Achievement
    int achievement_count = 0;
    int reward_type = 0, reward_id = 0, reward_count = 0;
    String achievenemt_title;   // text key
    String achievement_explain; // text key
    int trophy = 0;             // the trophy class, 0 to 3
    int next_id = 0;            // the next of its chain
};

/// A trophy level.
class Table_Trophy_exp : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int level = 0;
    int trophy_exp_maximum = 0; // the score that passes it
    String trophy_image;
    String trophy_name; // text key
};

/// Playing one stage so many times.
class Table_Mission : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int mission_stage_id = 0;
    int mission_count = 0;
    int reward_type = 0, reward_id = 0, reward_count = 0;
    String mission_title;   // text key
    String mission_explain; // text key
    int trophy = 0;         // the trophy class, 0 to 3
    int next_id = 0;        // the next of its chain
};

/// A mission that counts by the day.
class Table_Daily_mission : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int achievement_type = 0; // Type_Achievement
    int achievement_count = 0;
    int reward_type = 0, reward_id = 0, reward_count = 0;
    String mission_title;           // text key
    String mission_explain;         // text key
    int lustrel_path_reward_pt = 0; // points for the season pass
};

/// A mission that counts by the week.
class Table_Weekly_mission : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int achievement_type = 0; // Type_Achievement
    int achievement_count = 0;
    int reward_type = 0, reward_id = 0, reward_count = 0;
    String mission_title;           // text key
    String mission_explain;         // text key
    int lustrel_path_reward_pt = 0; // points for the season pass
};

/// A task of the day. The client does not read it.
class Table_Daily_task : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int task_type = 0;
    int task_count = 0;
    int reward_type = 0, reward_id = 0, reward_count = 0;
    String task_title;
    String task_explain;
};

/// A task of the week. The client does not read it.
class Table_Weekly_task : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int task_type = 0;
    int task_count = 0;
    int reward_type = 0, reward_id = 0, reward_count = 0;
    String task_title;
    String task_explain;
};

/// A step of the season pass. The client gets these from the server instead.
class Table_Lustrel_path_reward : public Table_Base {
public:
    int lustrel_pt = 0;
    int basic_reward_type = 0, basic_reward_id = 0, basic_reward_count = 0;
    int extra_reward_type = 0, extra_reward_id = 0, extra_reward_count = 0;
};
