#pragma once

#include "engine/object/String.h"
#include "game/net/records/ItemInfo.h"

namespace Network {

/// One draw group of a gacha.
class GachaGroupInfo : public Object {
public:
    struct Gacha_heroes : Object {
        int hero_id = 0;
        int count = 0;
    };

    int group = 0;
    int count = 0;     // draws made
    int max_count = 0; // draws that the group holds
    List<Ref<Gacha_heroes>> gacha_heroes;
    bool reset = false;
};

class GachaInfo : public Object {
public:
    int gacha = 0;
    int count = 0;
    int custom_group = 0; // 0: none chosen
    List<Ref<GachaGroupInfo>> gacha_groups;
};

class RandomShopInfo : public Object {
public:
    struct Items : Object {
        int data_id = 0;
        int stock = 0;
        int gold = 0;
        Ref<RewardInfo> reward = New<RewardInfo>();
        int purchase = 0; // sold out once this reaches the stock
    };

    int duration = 0; // seconds until the offers are renewed
    List<Ref<Items>> items;
};

/// The rewards of a purchase, kept to be opened later.
class VaultInfo : public Object {
public:
    String _id = "";
    String product_id = "";
    String string_id = ""; // text key of its name
    List<Ref<RewardInfo>> rewards;
};

} // namespace Network
