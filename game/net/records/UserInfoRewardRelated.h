#pragma once

#include <optional>

#include "game/net/records/HeroInfo.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/UserRecords.h"

namespace Network {

/// The player's balances after a request, and the base of every answer that carries them.
/// A number without a value and a list without entries both mean: unchanged.
class UserInfoRewardRelated : public Object {
public:
    std::optional<int> gold;
    std::optional<int> cash;  // diamonds
    std::optional<int> pcash; // paid diamonds
    std::optional<int> heart;
    std::optional<int> heart_next_regen_seconds;
    std::optional<int> ticket;
    std::optional<int> ticket2; // for the group arena
    List<Ref<HeroInfo>> updated_heroes;
    List<Ref<ItemInfo>> updated_items;
    List<Ref<SubscriptionInfo>> subscriptions;
    List<Ref<ItemInfo>> items; // the whole inventory
    List<int> enchant_ids;
    List<int> wallpaper_ids;
    std::optional<int> guild_coin;
    std::optional<int> arena_coin;
    std::optional<int> arena_coin2; // of the group arena
};

} // namespace Network
