#pragma once

#include "game/tables/Table_Base.h"

/// The guild levels, in order.
class Table_Guild_exp : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int level = 0;
    int account_exp_maximum = 0;
    int guild_total_exp = 0; // the total at which a guild leaves this level
};

/// Rewards for attending members. The client does not read it.
class Table_Guild_attendance : public Table_Base {
public:
    int count = 0;
    int gold = 0;
    int guild_coin_count = 0;
    int dia = 0;
};

/// What a member can donate, and what comes of it.
class Table_Guild_donation : public Table_Base {
public:
    int donation_id = 0;
    int donation_item = 0, donation_item_id = 0, donation_item_count = 0;
    int reward_guildexp = 0;
    int reward_guildcoin = 0;
};

/// A guild mission that counts by the day.
class Table_Guild_mission : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int achievement_type = 0; // Type_Achievement
    int achievement_count = 0;
    int exp = 0; // for the guild
    int reward_type = 0, reward_id = 0, reward_count = 0;
    String mission_title; // text key
};

/// A stage of the guild.
class Table_Guild_request_info : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int open_guild_lv = 0;
    int stage_id = 0;
    int cost_guild_coin = 0; // for each play after the day's free ones
};
