#pragma once

#include "game/tables/Table_Base.h"

/// Where a product is offered.
enum class Type_ShopPlace {
    Special = 1,
    Gacha,
    Growth,
    Awake,
    Currency,
    Comet,
    Booster,
    MeteorExchange,
    AvatarExchange,
    RandomExchange,
    Etc1,
    Etc2,
    Etc3,
    Etc4,
    Etc5
};

/// The period in which a limit on purchases counts.
enum class Type_PurchaseAble { Account, Daily, Weekly, Monthly };

/// A product of up to eight goods.
class Table_Shop : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String cartType; // this and the next two: for analytics
    String itemType;
    String itemId;
    String amount; // the price in real money, a decimal number
    String currency;
    int money_type = 0; // 0 for real money, else the ID_Currency of the price
    int price = 0;
    int recommend = 0;  // 1 marks the best offer
    int place_type = 0; // Type_ShopPlace
    int order_num = 0;
    int sell_type = 0;    // Type_PurchaseAble
    int sell_count = 0;   // purchases in that period; 0 for no limit
    int double_event = 0; // 1 doubles the first purchase
    String product_id;    // the store's id, and that of the player's vault
    String name;          // text key
    String expain;        // text key
    String image_file;
    int goods1_type = 0, goods1_id = 0, goods1_count = 0;
    int goods2_type = 0, goods2_id = 0, goods2_count = 0;
    int goods3_type = 0, goods3_id = 0, goods3_count = 0;
    int goods4_type = 0, goods4_id = 0, goods4_count = 0;
    int goods5_type = 0, goods5_id = 0, goods5_count = 0;
    int goods6_type = 0, goods6_id = 0, goods6_count = 0;
    int goods7_type = 0, goods7_id = 0, goods7_count = 0;
    int goods8_type = 0, goods8_id = 0, goods8_count = 0;
    int instant_get = 0; // not 0: credited at once, past the locker
};

/// A product that is offered after a stage.
class Table_First_purchase : public Table_Base {
public:
    int index = 0;
    String name_description;
    int shop_goods_id = 0; // Table_Shop
    int condition_stage_id = 0;
};

/// A booster: goods that are delivered every day.
class Table_Repeat_goods : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int period = 0;
    String repeat_script;
    String repeat_reward_icon;
    int repeat_goods_type = 0, repeat_goods_id = 0, repeat_goods_count = 0;
    String name;   // text key
    String expain; // text key
    String image_file;
};

/// Goods for goods, on a page of the exchange.
class Table_Shop_exchange : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int index = 0;
    String name_description;
    int page_type = 0;
    int order_num = 0;
    int guild_level = 0; // the level whose guild list shows it
    int goods_type = 0, goods_id = 0, goods_count = 0;
    int price_type = 0, price_id = 0, price_count = 0;
    int sell_type = 0; // Type_PurchaseAble
    int sell_count = 0;
    int goods_open = 0;       // 0 shows it locked
    String goods_open_string; // text key, shown while locked
};

/// An offer of the event shop.
class Table_Shop_select : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int goods_type = 0, goods_id = 0, goods_count = 0;
    int goods_point = 0; // event points for each purchase
    int goods_num = 0;
    int goods_open = 0;       // 0 shows it as not yet on sale
    String goods_open_string; // text key, shown until then
    int price_type = 0, price_id = 0, price_count = 0;
    int sell_type = 0; // Type_PurchaseAble
    int sell_count = 0;
};

/// A reward for points of the event shop.
class Table_Shop_select_mileage : public Table_Base {
public:
    int point = 0;
    int reward_type = 0, reward_id = 0, reward_count = 0;
};

/// An offer during an event. The client does not read it.
class Table_Shop_event : public Table_Base {
public:
    int index = 0;
    String name_description;
    int event_type = 0;
    int goods_type = 0, goods_id = 0, goods_count = 0;
    int price_type = 0, price_id = 0, price_count = 0;
    int sell_count = 0;
};

/// What the server draws the random shop's offers from.
class Table_Random_store : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String name_description;
    int goods_type = 0, goods_id = 0, goods_count = 0;
    int goods_price = 0;
    int reward_percent = 0; // the chance
    int sell_count = 0;
    int reward_grade = 0;
};
