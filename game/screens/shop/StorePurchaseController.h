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
/// announced. The store need not name the product in its answer, and then means the latest. So it is asked for nothing
/// else until it has answered, or been silent for a minute.
class StorePurchaseController : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Pay(const String& productID);
    void OnAnswer(bool success, int code, const String& message, const String& orderID, const String& productID);
    /// To an order that is finished after its call, perhaps one of an earlier run.
    void OnLateAnswer(bool success, int code, const String& message, const String& orderID, const String& productID);
    Task Announce(String productID);
    void Tell(const String& text);
    Task TellAgain(String text);

    // By the ids of their products: the store has yet to end them, or the player to hear of the sale.
    List<String> _openPayments;

    String _latestProduct;      // of those that the store has been asked for
    double _answerDueUntil = 0; // by the real clock
    List<String> _soldOrders;   // the store may repeat itself
    List<String> _unreadSales;  // the texts of the open dialogs
    String _awaitedProduct;     // the buyer has stayed where it is sold
    String _screen;             // the one in front
};

/// For a control that buys a product by its id in `Table_Shop`.
class UIShop_Button_Commodity : public MessageListener {
public:
    void SendCommodity(int id);
};
