#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

namespace Network {

/// Daily and weekly counters. A list of purchases names a shop entry once for each purchase.
class UserActivityInfo : public Object {
public:
    List<int> shop_double_bonus_purchases;
    List<int> shop_purchases;
    List<int> exchange_shop_purchases;
    List<int> event_shop_purchases;
    int event_shop_point = 0;
    int event_shop_point_reward = 0; // mileage up to this has been rewarded
    int daily_advertisement = 0;
    int daily_world_count = 0;         // explorations started
    bool guild_mission_reward = false; // taken
    bool daily_play_free_gacha = false;
    List<int> daily_complete_missions;
    List<int> weekly_complete_missions;
    List<int> building_rewards; // indexes of the buildings whose reward is taken
    List<int> daily_guild_complete_missions;
    bool guild_attendance_reward = false; // taken
};

class UserRankingInfo : public Object {
public:
    int user_rank = 0;
    int user_grade = 0;
    bool user_reward_avail = false;
    int best_user_rank = 0;
    int best_user_grade = 0;
};

class SubscriptionInfo : public Object {
public:
    int subscription_id = 0;
    String purhcase_date = "";
    String reward_date = "";
    bool has_reward = false;
    int expires = 0; // seconds left
};

} // namespace Network
