#pragma once

#include "engine/object/Ref.h"

namespace Network {

/// In a request the quantity to spend, in an answer the quantity held.
class ItemInfo : public Object {
public:
    int item_id = 0;
    int quantity = 0;
};

/// One reward or one price.
class RewardInfo : public Object {
public:
    int type = 0; // an ID_Currency
    int id = 0;   // of the item, enchant, character or wallpaper, else 0
    int amount = 0;
};

/// Reserved: no answer carries it.
class ChipInfo : public Object {
public:
    int chip_id = 0;
    int level = 0;
    int eta = 0;
    int max_level = 0;
};

/// Reserved: no answer carries it.
class BoxInfo : public Object {
public:
    bool locked = false;
    int rarity = 0;
    int eta = 0;
};

} // namespace Network
