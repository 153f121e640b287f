#pragma once

#include "game/net/records/ShopRecords.h"
#include "game/ui/base/UIBase.h"

class Table_Item_exchange;
class Table_Shop_exchange;
class Table_Shop_select;

/// The popup in which an offer of a shop is traded.
class UIShop_TradePopup : public UIBase {
public:
    enum class PopupType { Random, Comomon, HolloweenPumpkin, ItemExchange };

    /// The offer with which it is opened.
    class ProductionInfo : public Object {
    public:
        PopupType Type = PopupType::Random;
        int CostType = 0; // an `ID_Currency`
        int CostID = 0;

        // One of these, in the order of the types.
        Ref<Network::RandomShopInfo::Items> ItemInfo;
        Ref<Table_Shop_exchange> TableShop;
        Ref<Table_Shop_select> TablePumpkinShop;
        Ref<Table_Item_exchange> TableItem;
    };
};
