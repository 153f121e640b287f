#pragma once

#include "game/core/Identifiers.h"
#include "game/screens/events/UIEventPanelBase.h"
#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/lists/UIListVertical.h"

// The pages on which a festival's currency is traded for goods. Three festivals share them, each under its own names.

class Label;
class Table_Shop_exchange;
class UICommonRewardSlot;
struct PurchaseLimit;

/// Asks how many the player wants of an offer, in the shop's popup.
void OpenTradePopup(const Ref<Table_Shop_exchange>& offer);

PurchaseLimit LimitOf(const Ref<Table_Shop_exchange>& offer, const Ref<Data_User>& user);

class EventTradeRow : public UIListItemBase {
public:
    class SlotInfo : public Object {
    public:
        Ref<Table_Shop_exchange> Table;
        Ref<Data_User> UserData;
        int CurrencyItemID = 0; // the festival's
        bool SoldOut = false;
    };

    Ref<UICommonRewardSlot> Slot_Reward;
    List<Ref<UICommonRewardSlot>> Slot_Cost;
    Ref<Label> TMP_LeftCout;
    List<Ref<Label>> TMP_Cost;
    Ref<GameObject> EnableButton;
    Ref<GameObject> NotEnoughButton;
    Ref<GameObject> SoldOutButton;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;
    virtual bool HasLimit() const;

    Ref<SlotInfo> _info;
};

class EventTradeList : public UIListVertical {
public:
    static constexpr float SlotStart_X = 255, SlotStart_Y = -51, SlotSpace_X = 0, SlotSpace_Y = 100;
    static constexpr int ListLine = 1;

    Ref<Label> TMP_Count; // of the currency

    /// Without `data`, for the player that it knows.
    void CreateList(const Ref<Data_User>& data);

protected:
    /// Of the table of exchanges, and the item that pays.
    EventTradeList(int pageType, int currencyItemID);

    void UpdateUserData(const Ref<Data_User>& userData) override;
    /// What is sold out goes last.
    virtual void SortOffers(const List<Ref<EventTradeRow::SlotInfo>>& offers);

private:
    int _pageType;
    int _currencyItemID;
};

class EventTradePanel : public UIEventPanelBase {
public:
    Ref<EventTradeList> List;

    void SetUserDataPanel(const Ref<Data_User>& userData) override;
};

class UIEventPanel_TessarianTrade : public EventTradePanel {};
class UIEventPanel_TessarianTrade_List_Item : public EventTradeRow {};
class UIEventPanel_TessarianTrade_List : public EventTradeList {
public:
    UIEventPanel_TessarianTrade_List();
};

class UIEventPanel_HalloweenTrade : public EventTradePanel {
public:
    static constexpr int ItemID = 20003;
    static constexpr int ShopPageType = 103;
};

/// Some of its offers are not open yet.
class UIEventPanel_HalloweenTrade_List_Item : public EventTradeRow {
public:
    Ref<GameObject> Disable;
    Ref<Label> DisableText;

    void UpdateInfo() override;
};

class UIEventPanel_HalloweenTrade_List : public EventTradeList {
public:
    UIEventPanel_HalloweenTrade_List();

protected:
    void SortOffers(const List<Ref<EventTradeRow::SlotInfo>>& offers) override;
};

class UIEventPanel_Summer : public EventTradePanel {};

/// Here every offer has a limit: one of 0 is sold out.
class UIEventPanel_Summer_ListItem : public EventTradeRow {
protected:
    bool HasLimit() const override;
};

/// Keeps the order of the table.
class UIEventPanel_Summer_List : public EventTradeList {
public:
    UIEventPanel_Summer_List();

protected:
    void SortOffers(const List<Ref<EventTradeRow::SlotInfo>>& offers) override;
};
