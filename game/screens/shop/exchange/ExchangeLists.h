#pragma once

#include "game/screens/shop/PurchaseLimit.h"
#include "game/screens/shop/exchange/UIShopWindow_Trade.h"
#include "game/ui/lists/UIListHorizontal.h"

class Table_Item_exchange;
class Table_Shop_exchange;
class UICommonRewardSlot;

/// One exchange. A tap opens the popup that trades it.
class UIShopWindow_Trade_List_ItemCommon : public UIListItemBase {
public:
    /// A row of either table, with the purchases at the time when the list was built.
    class ShopExchangeInfo : public Object {
    public:
        enum class Type_Exchange { Normal, Item };

        Type_Exchange Type = Type_Exchange::Normal;
        int SellType = 0;
        int Purchase = 0;
        int SellCount = 0;
        int PriceType = 0;
        int PriceID = 0;
        int PriceValue = 0;
        int GoodsType = 0;
        int GoodsID = 0;
        int GoodsCount = 0;
        Ref<Data_User> UserData;
        bool GuildLevelLock = false;
        Ref<Table_Shop_exchange> TableNormal;
        Ref<Table_Item_exchange> TableItem;

        ShopExchangeInfo(const Ref<Table_Shop_exchange>& row, const Ref<Data_User>& userData);
        ShopExchangeInfo(const Ref<Table_Item_exchange>& row, const Ref<Data_User>& userData);

        PurchaseLimit Limit() const;
    };

    Ref<Label> TMP_Name;
    Ref<Label> TMP_Stock;
    Ref<Label> TMP_Cost;
    Ref<UICommonRewardSlot> Slot_Prod;
    Ref<UICommonRewardSlot> Slot_Price;
    Ref<GameObject> SoldOut;
    Ref<GameObject> SoldOutBack;
    List<Ref<GameObject>> GuildLock;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;
};

/// The base of the lists of exchanges.
class ExchangeList : public UIListHorizontal {
public:
    static constexpr ListLayout Cards = {{121.7f, -109}, {243.8f, 215.4f}, 2};

    /// The rows of a shop in the table's order; of the guild's, those of one level.
    static List<Ref<Table_Shop_exchange>> RowsOf(UIShopWindow_Trade_ListCommon_TradeType type, int guildLevel);

protected:
    /// With those that are sold out at the end.
    void ShowRows(const List<Ref<Table_Shop_exchange>>& rows, bool guildLevelLock = false);
};

/// What the tokens of one grade buy.
class UIShopWindow_Trade_ListGradeCommon : public ExchangeList {
public:
    UIShopWindow_Trade::GradeSort Type = UIShopWindow_Trade::GradeSort::N;

    void SetListInfo(const Ref<Data_User>& userData);

protected:
    void UpdateUserData(const Ref<Data_User>& userData) override;
};

/// The exchanges of one shop. For `Sorvel` it lists nothing itself, but shows the list of the chosen grade.
class UIShopWindow_Trade_ListCommon : public ExchangeList {
public:
    using TradeType = UIShopWindow_Trade_ListCommon_TradeType;

    TradeType Type = TradeType::Arena;
    List<Ref<UIShopWindow_Trade_ListGradeCommon>> GradeList; // in the order of the grades

    void UserDataSet(const Ref<Data_User>& userData);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void SetListInfo();

    UIShopWindow_Trade::GradeSort _curSort = UIShopWindow_Trade::GradeSort::N;
    int _curGuildLevel = 1;
};

/// All exchanges of items for items.
class UIShopWindow_SpecialTrade_List : public ExchangeList {
public:
    /// Keeps the player's data that it has.
    void SetListInfo(const Ref<Data_User>& userData);
    void UserDataSet(const Ref<Data_User>& userData);

protected:
    void UpdateUserData(const Ref<Data_User>& userData) override;
};
