#pragma once

#include "game/ui/base/UIBase.h"

class Table_Shop_exchange;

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
        Ref<Table_Shop_exchange> TableShop; // for `Comomon`
    };
};
