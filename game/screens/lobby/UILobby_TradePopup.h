/*
 * Declares the popup with its two kinds of offer, and the lobby button that opens it. The button's
 * `Type` travels as the payload of the enter message and becomes `_curType`, which decides what
 * the trade button buys.
 */
#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/UIButtonBase.h"

class Label;
class Table_Shop_exchange;
class UICommonRewardSlot;

namespace Network {
class RewardInfo;
}

/// The lobby's popup for trading diamonds.
class UILobby_TradePopup : public UIBase {
public:
    /// What is on offer; the payload of `Event_Lobby_TradePopUp_Enter`.
    enum class PopupType {
        Meteor, // diamonds for paid diamonds
        Active, // hearts for diamonds
    };

    Ref<Label> TMP_Title;
    Ref<Label> TMP_Notice;
    Ref<Label> TMP_TradeAbleCount;
    Ref<Label> TMP_CostName;
    // Each of these shows the same goods name; the number pad takes its title from the first, so
    // the list must not be empty.
    List<Ref<Label>> TMP_ProductionName;
    // Hidden for a heart offer whose `sell_count` is 0.
    Ref<Label> TMP_MaxQuantity;
    Ref<Label> TMP_Quantity;
    Ref<Label> TMP_CostValue;
    Ref<UICommonRewardSlot> Slot_ButtonCost;
    Ref<UICommonRewardSlot> Slot_Cost;
    Ref<UICommonRewardSlot> Slot_Item;
    Ref<Button> Button_Minimum;
    Ref<Button> Button_Minus;
    Ref<Button> Button_Add;
    Ref<Button> Button_Maximum;
    Ref<Button> Button_KeyPad;
    Ref<Button> Button_Trade;
    // Switched on by Disable(), together with taking the input from the six buttons.
    Ref<GameObject> ButtonDim;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void OfferHearts();
    void OfferDiamonds();
    void ShowOffer(int priceKind, int priceID, int price, const String& goodsName);
    void Disable();

    /// The most units that can be had now.
    int Limit() const;
    // In diamonds for hearts, and 1 for paid diamonds.
    int UnitPrice() const;
    void SetQuantity(int count);
    void OnClickQuantity(int count);
    void OnClickKeyPad();

    void OnClickTrade();
    void BuyHearts();
    void BuyDiamonds();
    void ShowResult(const List<Ref<Network::RewardInfo>>& rewards);

    // In units of the offer, not in single goods. At least 1.
    int _purchaseCount = 1;
    PopupType _curType = PopupType::Meteor;
    // Null while diamonds are on offer.
    Ref<Table_Shop_exchange> _table; // of the hearts
    Ref<PendingRequest> _trade = New<PendingRequest>();
};

class UILobby_Trade_Button : public UIButtonBase {
public:
    UILobby_TradePopup::PopupType Type = UILobby_TradePopup::PopupType::Meteor;

protected:
    void OnClickImpl() override;
};
