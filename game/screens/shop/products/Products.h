#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

class Data_User;
class GameObject;
class Image;
class Label;
class Table_Shop;
class UICommonRewardSlot;

namespace Network {
class RewardInfo;
}

// What the screens say of a row of `Table_Shop`.

/// All eight slots; an empty one has the amount 0.
List<Ref<Network::RewardInfo>> GoodsOf(const Table_Shop& product);

/// Whether a purchase would still bring its first goods twice.
bool HasDoubleBonus(const Table_Shop& product, const Data_User& user);

/// For a count to follow directly. A name in Latin letters gets a space, or it would read "Beeswaxx100".
String NameBeforeCount(int kind, int id);

/// "$4.99"
String MoneyPriceOf(const Table_Shop& product);

/// The slot shows the currency, and is hidden for real money.
void ShowPrice(const Table_Shop& product, const Ref<UICommonRewardSlot>& slot, const Ref<Label>& label);

/// The moving picture in the holder where the product has one, else the plain one.
void ShowProductPicture(const Table_Shop& product, const Ref<Image>& plain, const Ref<GameObject>& holder);
