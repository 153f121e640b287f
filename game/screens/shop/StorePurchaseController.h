#pragma once

#include "game/core/bus/MessageListener.h"

/// Buys a product for money in the publisher's store: `Request_Shop_Commodity` names it, and
/// `Response_Shop_Commodity` follows once it is paid for, and only then. It is the store that has the game server
/// credit it.
class StorePurchaseController : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Pay(const String& productID);

    bool _paying = false;
};

/// For a control that buys a product by its id in `Table_Shop`.
class UIShop_Button_Commodity : public MessageListener {
public:
    void SendCommodity(int id);
};
