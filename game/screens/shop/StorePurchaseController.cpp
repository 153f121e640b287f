#include "game/screens/shop/StorePurchaseController.h"

#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/task/Time.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/scenes/InputEventController.h"
#include "game/net/ServerMgr.h"
#include "game/sdk/managers/StoreManagers.h"
#include "game/sdk/quillon/records/StoreResults.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;
using Quillon::PayBuyProductError;
using Quillon::SDKManagement::SDKPayManager;

namespace {

constexpr float CalmSeconds = 0.3f;

Ref<Table_Shop> Find(const String& productID) {
    return productID.IsEmpty() ? nullptr : Table_Manager::Instance()->GetData(&Table_Shop::product_id, productID);
}

bool IsCancelled(int code) {
    return code == int(PayBuyProductError::Cancel) || code == int(PayBuyProductError::IOSPayCancel);
}

/// The player may have paid, and the sale is still to come.
bool IsUnfinished(int code) {
    using enum PayBuyProductError;
    constexpr PayBuyProductError Codes[] = {PayProcessing, QueryOrderFailed, UploadTokenFailed, ConsumeProductFailed,
                                            UnFinishedOrder};
    return std::ranges::count(Codes, PayBuyProductError(code)) > 0;
}

/// A move sweeps the dialogs away. It may begin some frames after the tap or the answer that leads to it.
Task UntilNothingMoves() {
    for (float seconds = 0; seconds < CalmSeconds; seconds += Time::GetDelta(Clock::Real)) {
        co_await NextFrame();
        if (Input::PointerWentUp() || !InputEventController::IsBackKeyFree()) seconds = 0;
    }
}

} // namespace

void StorePurchaseController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Request_Shop_Commodity, Event_UI_Show, Call_Scene_Load, Event_Login_SyncEnd});
}

void StorePurchaseController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Event_Login_SyncEnd) {
        if (Device::IsMobile())
            SDKPayManager::instance()->SDKRedeemPrevOrders({this, &StorePurchaseController::OnLateAnswer});
        return;
    }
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
    if (_openPayments.Contains(productID) || _unfinishedOrders.Contains(productID))
        return ShowToast(TextManager::GetText("nimbla_pay_open"));
    _openPayments.Add(productID);
    _awaitedProduct = productID;

    constexpr int GoodsType = 1;
    SDKPayManager::instance()->SDKPurchaseProduct(productID, ServerMgr::GetServerId(),
                                                  SaveManager::GetString(SaveManager::Key::UserID), GoodsType,
                                                  {this, &StorePurchaseController::OnAnswer});
}

void StorePurchaseController::OnAnswer(bool success, int code, const String& message, const String& orderID,
                                       const String& namedID) {
    const String productID = namedID.IsEmpty() && _openPayments.Count() == 1 ? _openPayments.First() : namedID;
    if (success) return OnSale(orderID, productID);
    if (IsUnfinished(code)) {
        if (code == int(PayBuyProductError::PayProcessing)) OnProcessing(productID);
        else if (!productID.IsEmpty()) KeepUnfinished(productID);
        return ShowToast(TextManager::GetText("nimbla_pay_open"));
    }
    _unfinishedOrders.Remove(productID);
    EndPayment(productID);
    if (!IsCancelled(code)) ShowToast(TextManager::GetText("nimbla_pay_failed"));
}

/// The oldest payment goes on. One that came after it has been turned away for its sake.
void StorePurchaseController::OnProcessing(const String& productID) {
    if (_openPayments.IndexOf(productID) != 0 || !_unfinishedOrders.IsEmpty()) EndPayment(productID);
}

void StorePurchaseController::OnLateAnswer(bool success, int code, const String& message, const String& orderID,
                                           const String& productID) {
    if (success) return OnSale(orderID, productID);
    if (productID.IsEmpty()) return;
    if (IsUnfinished(code)) return KeepUnfinished(productID);
    if (_unfinishedOrders.Remove(productID) && !IsCancelled(code)) ShowToast(TextManager::GetText("nimbla_pay_failed"));
}

void StorePurchaseController::OnSale(const String& orderID, const String& productID) {
    if (_announcedOrders.Contains(orderID)) return;
    if (!orderID.IsEmpty()) _announcedOrders.Add(orderID);
    KeepUnfinished(productID);
    Start(Announce(productID));
}

void StorePurchaseController::EndPayment(const String& productID) {
    _openPayments.Remove(productID);
    if (productID.IsEmpty()) ++_namelessEnds;
    if (_namelessEnds < _openPayments.Count()) return;
    _openPayments.Clear();
    _namelessEnds = 0;
}

void StorePurchaseController::KeepUnfinished(const String& productID) {
    EndPayment(productID);
    if (!_unfinishedOrders.Contains(productID)) _unfinishedOrders.Add(productID);
}

Task StorePurchaseController::Announce(String productID) {
    co_await UntilNothingMoves();
    _unfinishedOrders.Remove(productID);
    const Ref<Table_Shop> product = Find(productID);
    const bool isAwaited = product && _awaitedProduct == productID;
    SendMessageImmediate(Response_Shop_Commodity, productID); // its popup closes before the result opens
    if (!isAwaited) {
        const String name = product ? TextManager::GetText(product->name) + "\n" : "";
        ShowOKDialog(name + TextManager::GetText("ui_shop_purchase_succeed"), nullptr, Timing::AtOnce);
        SendMessage(Call_Net_PurchaseInfoUpdate);
        co_return;
    }
    // The result reads the player's data from before the purchase. Only then is it fetched anew.
    const bool isInShop = _screen == WindowUIName::ShopDetail;
    OpenScreen(WindowUIName::ShopResultPopup,
               {{isInShop ? Event_Shop_Result : Event_Shop_Result_First, product->id}, {Call_Net_PurchaseInfoUpdate}});
}

void UIShop_Button_Commodity::SendCommodity(int id) {
    SendMessage(Request_Shop_Commodity, id);
}
