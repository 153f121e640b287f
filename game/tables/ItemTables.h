#pragma once

#include "game/tables/Table_Base.h"

/// Something that is kept in the bag.
class Table_Item : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int item_type = 0;
    String item_name;    // text key
    String item_explain; // text key
    String item_image_name;
    int affiliation = 0;   // Type_Affiliation
    int value1 = 0;        // what using it gives, as a potion's experience
    int value2 = 0;        // the gold that spending it as material costs
    String navigation_use; // Type_Navigation numbers, joined by "#"
    String navigation_get;
    int array = 0;       // the bag's tab: 1 material, 2 use, 3 event, 4 characters; else none
    int main_reward = 0; // above 0: among the main rewards of a battle
};

/// Items for items.
class Table_Item_exchange : public Table_Base {
public:
    int index = 0;
    String name_description;
    int order_num = 0;
    int price_id = 0;
    int price_count = 0;
    int goods_id = 0;
    int goods_count = 0;
};

/// The name, icon and uses of a currency or the like.
class Table_Content_resources : public Table_Base {
public:
    int key = 0;
    String name_description;
    int file_type = 0;
    String name; // text key
    String icon_file_name;
    String item_explain;   // text key
    String navigation_use; // Type_Navigation numbers, joined by "#"
    String navigation_get;
};

/// The rows that share an id are one package.
class Table_Package_reward : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int reward_type = 0, reward_id = 0, reward_count = 0;
    int reward_percent = 0; // the chance
    int reward_max_count = 0;
};
