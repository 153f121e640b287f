/*
 * Declares the cells, lists and panels of both shops, which differ in their tables and in how an
 * offer can be closed. EventShopCell holds the drawing and the buying rule that they share, while
 * each shop's Info carries one table row and the player's data from list to cell. The pumpkin shop
 * adds a gauge of points, with markers that report taps to the panel by message.
 */
#pragma once

#include "game/screens/events/UIEventPanelBase.h"
#include "game/screens/missions/RewardClaim.h"
#include "game/ui/lists/UIListHorizontal.h"
#include "game/ui/lists/UIListItemBase.h"

// The two festival shops that show their goods in a grid.

class Label;
class Table_Shop_exchange;
class Table_Shop_select;
class Table_Shop_select_mileage;
class UICommonRewardSlot;
class UIProgressBarBase;

/// What a cell of either shop shows.
class EventShopCell : public UIListItemBase {
public:
    Ref<UICommonRewardSlot> ItemSlot;
    Ref<UICommonRewardSlot> ItemCurrency;
    Ref<Label> ItemName;
    Ref<Label> ItemStock;
    Ref<Label> ItemPrice;
    // Its active state is also the record that ShowPrice and CanBuy consult.
    Ref<GameObject> SoldOut;
    Ref<GameObject> Disable; // it is on sale, but too dear

protected:
    // Call this first and ShowPrice second: the price's look depends on the SoldOut flag set here.
    void ShowGoods(int type, int id, int bought, int limit);
    /// `isLacking` counts only while the goods are not sold out.
    void ShowPrice(int type, int id, int count, bool isLacking);
    // True when neither cover is active. It knows nothing of offers that are not open yet.
    bool CanBuy() const;
};

class UIEventPanel_100DaysShop_List_Item : public EventShopCell {
public:
    class Info : public Object {
    public:
        Ref<Table_Shop_exchange> TableData;
        int PurchaseCount = 0;
        // Serves only to sort the list; the cell works the state out again from PurchaseCount and
        // the row's limit.
        bool SoldOut = false;
        // Needed by the cell to compare what the player owns with the price.
        Ref<Data_User> UserData;
    };

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;

private:
    Ref<Info> _info;
};

class UIEventPanel_100DaysShop_List : public UIListHorizontal {
public:
    // Where the first cell stands and how far apart the cells are, as CreateList hands it to
    // Refill.
    static constexpr float SlotStart_X = 95, SlotStart_Y = -90, SlotSpace_X = 197, SlotSpace_Y = 180;
    static constexpr int ListLine = 2;

    /// Without `data`, for the player that it knows.
    void CreateList(const Ref<Data_User>& data);

protected:
    void UpdateUserData(const Ref<Data_User>& userData) override;
};

class UIEventPanel_100DaysShop : public UIEventPanelBase {
public:
    // Picks this shop's rows from the exchange table, which other festival pages use too.
    static constexpr int PageType = 104;

    Ref<Label> Tickets;
    Ref<UIEventPanel_100DaysShop_List> List;

    void SetUserDataPanel(const Ref<Data_User>& userData) override;
    void UpdateInfo();

protected:
    void UpdateUserData(const Ref<Data_User>& userData) override;
};

class UIEventPanel_PumpkinShop_List_Item : public EventShopCell {
public:
    class Info : public Object {
    public:
        Ref<Table_Shop_select> TableData;
        int PurchaseCount = 0;
        Ref<Data_User> UserData;
    };

    Ref<Label> PointValue;
    // Covers an offer whose goods_open is 0, and blocks its click.
    Ref<GameObject> CommingSoon;
    // Says why or when, from the row's goods_open_string; written only for a closed offer.
    Ref<Label> DisableText;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;

private:
    Ref<Info> _info;
};

class UIEventPanel_PumpkinShop_List : public UIListHorizontal {
public:
    static constexpr float SlotStart_X = 100, SlotStart_Y = -103.65f, SlotSpace_X = 200, SlotSpace_Y = 172;
    static constexpr int ListLine = 2;

    /// Without `data`, for the player that it knows.
    void CreateList(const Ref<Data_User>& data);
    // Rebuilds all cells for the player already known, so CreateList must have been given one
    // before.
    void UpdateItems();
};

/// A reward along the gauge of points.
class UIEventPanel_PumpkinShop_RewardItem : public UIButtonBase {
public:
    // Lit once the points suffice, and still lit after the claim.
    Ref<GameObject> On;
    // Marks a reward that can be claimed now.
    Ref<GameObject> OnFx;
    Ref<GameObject> Off;
    // Marks a claimed reward; the marker then ignores taps.
    Ref<GameObject> Check;
    Ref<GameObject> Reward;
    Ref<Label> PointValue;
    Ref<Label> RewardValue;
    Ref<UICommonRewardSlot> RewardSlot;

    void Set(bool enable, bool rewared, const Ref<Table_Shop_select_mileage>& tableData);

protected:
    void OnClickImpl() override;

private:
    // The row last given to Set, sent along with a tap so that the panel knows which reward is
    // meant.
    Ref<Table_Shop_select_mileage> _tableData;
};

/// Each purchase here earns points, whose rewards are claimed in their order.
class UIEventPanel_PumpkinShop : public UIEventPanelBase {
public:
    Ref<GameObject> RewardItem; // holds the markers
    Ref<UIEventPanel_PumpkinShop_List> ShopList;
    Ref<UIProgressBarBase> PointProgressBar;
    Ref<UICommonRewardSlot> ShopCurrencyItem;
    Ref<Label> ShopCurrencyCount;
    Ref<Label> PointValue;

    void SetUserDataPanel(const Ref<Data_User>& userData) override;
    // Works out the points from the purchases in `data`, then redraws markers, gauge and number
    // together.
    void UpdatePointGage(const Ref<Data_User>& data);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void ClaimPointReward(const Ref<Table_Shop_select_mileage>& tapped);

    // Found in AwakeImpl; the marker at an index shows the reward row at the same index.
    List<Ref<UIEventPanel_PumpkinShop_RewardItem>> RewardItems;
    // Type and id of the first offer's price, read in AwakeImpl; both stay 0 if the table is
    // empty.
    int _currencyType = 0;
    int _currencyID = 0;
    Ref<RewardClaim> _claim = New<RewardClaim>();
};
