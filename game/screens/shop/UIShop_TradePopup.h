#pragma once

#include "game/net/records/ShopRecords.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/base/UIBase.h"

class Button;
class Label;
class Table_Item_exchange;
class Table_Shop_exchange;
class Table_Shop_select;
class UICommonRewardSlot;

namespace Network {
class RewardInfo;
}

/// The popup in which an offer of a shop is traded, in a quantity of the player's choice.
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

    Ref<UICommonRewardSlot> Slot_Item;
    Ref<UICommonRewardSlot> Slot_Cost; // of one
    Ref<UICommonRewardSlot> Slot_ButtonCost;
    Ref<Label> TMP_CostName;
    List<Ref<Label>> TMP_ProductionName;
    Ref<Label> TMP_TradeAbleCount;
    Ref<Label> TMP_MinQuantity;
    Ref<Label> TMP_MaxQuantity;
    Ref<Label> TMP_Quantity;
    Ref<Label> TMP_CostValue; // of all
    Ref<Button> Button_Minimum;
    Ref<Button> Button_Minus;
    Ref<Button> Button_Add;
    Ref<Button> Button_Maximum;
    Ref<Button> Button_KeyPad;
    Ref<Button> Button_Trade;

    static void Open(const Ref<ProductionInfo>& info);
    /// The popup that presents a lobby background among the rewards, if there is one.
    static String PresentationOf(const List<Ref<Network::RewardInfo>>& rewards);

    /// What the player can pay for and the limit still allows.
    int GetMaxPurchasCount() const;
    int GetMinPurchasCount() const;

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void SetTradeInfo();
    void ShowLimit();
    void SetQuantity(int quantity);
    void OpenNumberPad();

    void Trade();
    /// Tells the player why not.
    bool CanPay();
    bool CloseIfOffersHaveChanged();
    void SendRequest();
    void Report();
    void Finish(const List<Ref<Network::RewardInfo>>& rewards);

    Ref<ProductionInfo> _info;
    int _purchaseCount = 1;
    Ref<PendingRequest> _request = New<PendingRequest>();
};
