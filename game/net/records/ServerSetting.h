#pragma once

#include "engine/object/Ref.h"
#include "engine/object/String.h"

namespace Network {

/// What the server tells before anybody logs in.
class ServerSetting : public Object {
public:
    String server_date = "";         // with its offset from UTC
    int latest_version = 0;          // of the protocol
    String service_maintenance = ""; // the text to show; empty while the service runs
    int hero_awake_reward_cash = 0;
    int hero_hatching_soul = 0;
    int arena_revenge_cash = 0;
    int arena_matching_gold = 0; // refresh number n costs n - 1 times this
    int ticket_purchasable_count = 0;
    int ticket_price_cash = 0;
    int gift_max_user_gold = 0;
    int gift_max_user_cash = 0;
    int gift_max_user_heart = 0;
    int astron_increase_progress = 0;
    int world_daily_limit = 0;
    int guild_daily_donation_limit = 0;
    int bingo_cost_com = 0;
    int bingo_cost_user = 0;
    int bingo_reset_cash = 0;
    int cash_per_pcash = 0;
    int gold_per_pcash = 0;
    int heart_per_pcash = 0;
    String tower_season_text = "";
    bool disable_attendance = false;
    bool disable_tower = false;
    bool disable_exchange_shop_101 = false;
    bool disable_exchange_shop_102 = false;
    bool disable_exchange_shop_103 = false;
    bool disable_arena = false;
    bool disable_group_arena = false;
    String android_asset_ver = "";
    String ios_asset_ver = "";
    String client_custom_data = ""; // chooses the server type
    int guild_stage_free_play = 0;

    /// Maintenance is announced, and this is no developer's device.
    bool IsClosed() const;
    bool NeedsNewerClient() const;
};

} // namespace Network
