#include "game/screens/shop/StorePurchaseController.h"

#include "engine/device/Device.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/net/ServerMgr.h"
#include "game/sdk/managers/StoreManagers.h"
#include "game/sdk/quillon/records/StoreResults.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

Ref<Table_Shop> Find(const String& productID) {
    return Table_Manager::Instance()->GetData(&Table_Shop::product_id, productID);
}

} // namespace

void StorePurchaseController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Request_Shop_Commodity, Event_UI_Show, Call_Scene_Load});
}

void StorePurchaseController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Request_Shop_Commodity) {
        const Ref<Table_Shop> product =
            data.Is<int>() ? Table_Manager::Instance()->GetData<Table_Shop>(data.To<int>()) : Find(data.As<String>());
        if (product) Pay(product->product_id);
        return;
    }
    _screen = msgID == Event_UI_Show ? data.As<String>() : nullptr;
    _awaitedProduct = nullptr;
}

void StorePurchaseController::Pay(const String& productID) {
    if (!Device::IsMobile()) return ShowToast(TextManager::GetText("shop_no_store"));
    if (_openPayments.Contains(productID)) return ShowToast(TextManager::GetText("nimbla_pay_open"));
    _openPayments.Add(productID);
    _awaitedProduct = productID;

    // The latest caller hears of earlier orders too.
    const auto onAnswer = [this, productID](bool, int code, const String&, const String& orderID,
                                            const String& soldID) {
        OnAnswer(soldID.IsEmpty() ? productID : soldID, orderID, code);
    };
    constexpr int GoodsType = 1;
    Quillon::SDKManagement::SDKPayManager::instance()->SDKPurchaseProduct(
        productID, ServerMgr::GetServerId(), SaveManager::GetString(SaveManager::Key::UserID), GoodsType,
        {this, onAnswer});
}

void StorePurchaseController::OnAnswer(const String& productID, const String& orderID, int code) {
    using enum Quillon::PayBuyProductError;
    const auto outcome = Quillon::PayBuyProductError(code);
    if (outcome == PayProcessing) return ShowToast(TextManager::GetText("nimbla_pay_open"));
    _openPayments.Remove(productID);
    if (outcome == Cancel) return;
    if (outcome != Success) return ShowToast(TextManager::GetText("nimbla_pay_failed"));
    if (_announcedOrders.Contains(orderID)) return;
    if (!orderID.IsEmpty()) _announcedOrders.Add(orderID);
    if (const Ref<Table_Shop> product = Find(productID)) Announce(product);
}

void StorePurchaseController::Announce(const Ref<Table_Shop>& product) {
    const bool isAwaited = _awaitedProduct == product->product_id;
    SendMessageImmediate(Response_Shop_Commodity, product->product_id); // its popup closes before the result opens
    if (!isAwaited) {
        ShowOKDialog(TextManager::GetText(product->name) + "\n" + TextManager::GetText("ui_shop_purchase_succeed"));
        return SendMessage(Call_Net_PurchaseInfoUpdate);
    }
    // The result reads the player's data from before the purchase. Only then is it fetched anew.
    const bool isInShop = _screen == WindowUIName::ShopDetail;
    OpenScreen(WindowUIName::ShopResultPopup,
               {{isInShop ? Event_Shop_Result : Event_Shop_Result_First, product->id}, {Call_Net_PurchaseInfoUpdate}});
}

void UIShop_Button_Commodity::SendCommodity(int id) {
    SendMessage(Request_Shop_Commodity, id);
}
