#pragma once

#include "game/core/bus/MessageListener.h"

/// Buys a product for money in the publisher's store: `Request_Shop_Commodity` names it, and
/// `Response_Shop_Commodity` follows once it is paid for, and only then. It is the store that has the game server
/// credit it.
///
/// That may take a while, and the store may never answer. So each sale is announced from here, wherever the player is
/// by then, and not by the screen that has asked for it.
///
/// Nothing is paid twice: a product is not asked for again before the store has turned it down or its sale has been
/// announced. A refusal may name no product, and reach the latest caller for an earlier one. While several payments are
/// open, it frees none of them, until as many have ended in that way as are left.
class StorePurchaseController : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Pay(const String& productID);
    void OnAnswer(bool success, int code, const String& message, const String& orderID, const String& namedID);
    /// To an order that is finished after its call, perhaps one of an earlier run.
    void OnLateAnswer(bool success, int code, const String& message, const String& orderID, const String& productID);
    void OnProcessing(const String& productID);
    void OnSale(const String& orderID, const String& productID);
    void EndPayment(const String& productID);
    void KeepUnfinished(const String& productID);
    Task Announce(String productID);

    // By the ids of their products.
    List<String> _openPayments;     // not yet answered, the oldest first
    List<String> _unfinishedOrders; // answered, but the store has yet to finish them, or the player to hear of the sale

    int _namelessEnds = 0;         // of open payments
    List<String> _announcedOrders; // the store may repeat itself
    String _awaitedProduct;        // the buyer has stayed where it is sold
    String _screen;                // the one in front
};

/// For a control that buys a product by its id in `Table_Shop`.
class UIShop_Button_Commodity : public MessageListener {
public:
    void SendCommodity(int id);
};
