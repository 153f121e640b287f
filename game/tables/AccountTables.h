#pragma once

#include "game/tables/Table_Base.h"

/// An account level.
class Table_Account_exp : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int level = 0;
    int energy_maximum = 0;
    int account_exp_maximum = 0; // to the next level; 0 marks the highest
    int diamond = 0;             // given on rising from this level
};

/// The free reward for an account level.
class Table_Account_reward : public Table_Base {
public:
    int account_level = 0;
    int reward_type = 0, reward_id = 0, reward_count = 0;
};

/// The bought reward for an account level.
class Table_Package_account_reward : public Table_Base {
public:
    int account_level = 0;
    int reward_type = 0, reward_id = 0, reward_count = 0;
};

/// A grade of the power ranking.
class Table_Account_rank_reward : public Table_Base {
public:
    int index = 0;
    String name_description;
    int min_per = 0; // the upper bound of its share of the ranking, in percent
    int gold = 0;
    int reward_id = 0;  // Table_Package_reward
    String reward_name; // text key
};

/// The welcome back, by position: a row for each day away, and the 15th for any more.
class Table_Rest_reward : public Table_Base {
public:
    int index = 0;
    int stamina_count = 0;
    int gold_count = 0;
    int pvpticket_count = 0;
    int ether_chip_count = 0;
};
