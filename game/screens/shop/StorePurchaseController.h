#pragma once

#include "game/core/bus/MessageListener.h"

class Table_Shop;

/// Buys a product for money in the publisher's store: `Request_Shop_Commodity` names it, and
/// `Response_Shop_Commodity` follows once it is paid for, and only then. It is the store that has the game server
/// credit it.
///
/// That may take a while, and the store may never answer. So each sale is announced from here, wherever the player is
/// by then, and not by the screen that has asked for it.
class StorePurchaseController : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Pay(const String& productID);
    void OnAnswer(const String& productID, const String& orderID, int code);
    void Announce(const Ref<Table_Shop>& product);

    List<String> _openPayments;    // by the ids of their products
    List<String> _announcedOrders; // the store may repeat itself
    String _awaitedProduct;        // the buyer has stayed where it is sold
    String _screen;                // the one in front
};

/// For a control that buys a product by its id in `Table_Shop`.
class UIShop_Button_Commodity : public MessageListener {
public:
    void SendCommodity(int id);
};
