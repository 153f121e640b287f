/*
 * Sends purchases to the store's SDK one at a time and tells the player how they ended. A request
 * passes through Pay, the SDK answers to OnAnswer or, for earlier orders, to OnLateAnswer, and a
 * sale ends in Announce. Open payments block a product from being bought again, sold orders filter
 * repeated answers, and unread sales keep a message until it is confirmed. If the player is still
 * where the purchase began, the result screen opens; otherwise a dialog tells of the sale.
 */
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

/// A store that is silent for longer holds up no other purchase.
constexpr float PatienceSeconds = 60;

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
        // Starts the count over, so the calm must last 0.3 seconds without a break, measured in
        // real time.
        if (Input::PointerWentUp() || !InputEventController::IsBackKeyFree()) seconds = 0;
    }
}

} // namespace

void StorePurchaseController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Request_Shop_Commodity, Event_UI_Show, Call_Scene_Load, Call_Popup_HideAllPopup, Event_Login_SyncEnd});
}

void StorePurchaseController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Event_Login_SyncEnd) {
        if (Device::IsMobile())
            SDKPayManager::instance()->SDKRedeemPrevOrders({this, &StorePurchaseController::OnLateAnswer});
        return;
    }
    if (msgID == Request_Shop_Commodity) {
        // An int is the id of a shop row, and a string is the store's product id.
        const Ref<Table_Shop> product =
            data.Is<int>() ? Table_Manager::Instance()->GetData<Table_Shop>(data.To<int>()) : Find(data.As<String>());
        if (product) Pay(product->product_id);
        return;
    }
    _screen = msgID == Event_UI_Show ? data.As<String>() : nullptr;
    // Another screen, a scene load or a sweep of the popups ends the wait for the result; a sale
    // that arrives later is told in a dialog.
    _awaitedProduct = nullptr;
    if (msgID == Event_UI_Show) return;
    // These messages may sweep dialogs away, so each unconfirmed text is told again. The list is
    // emptied first because Tell adds the text anew.
    for (const String& text : std::exchange(_unreadSales, {})) Start(TellAgain(text));
}

void StorePurchaseController::Pay(const String& productID) {
    if (!Device::IsMobile()) return ShowToast(TextManager::GetText("shop_no_store"));
    // Two separate locks: the first holds back every product until the latest answer or the
    // deadline, the second holds back this product while its payment is open, even past the
    // deadline.
    if (!Time::HasReached(_answerDueUntil, Clock::Real) || _openPayments.Contains(productID))
        return ShowToast(TextManager::GetText("nimbla_pay_open"));
    _openPayments.Add(productID);
    _latestProduct = _awaitedProduct = productID;
    // A payment begun at second 100 holds up others until 160 at most.
    _answerDueUntil = Time::GetNow(Clock::Real) + PatienceSeconds;

    constexpr int GoodsType = 1;
    SDKPayManager::instance()->SDKPurchaseProduct(productID, ServerMgr::GetServerId(),
                                                  SaveManager::GetString(SaveManager::Key::UserID), GoodsType,
                                                  {this, &StorePurchaseController::OnAnswer});
}

void StorePurchaseController::OnAnswer(bool success, int code, const String& message, const String& orderID,
                                       const String& productID) {
    if (IsUnfinished(code)) ShowToast(TextManager::GetText("nimbla_pay_open"));
    // An answer without a product id is taken to mean the latest purchase.
    OnLateAnswer(success, code, message, orderID, productID.IsEmpty() ? _latestProduct : productID);
}

void StorePurchaseController::OnLateAnswer(bool success, int code, const String& message, const String& orderID,
                                           const String& productID) {
    // The same order may be answered both directly and on redemption; only its first sale is
    // announced. Orders without an id are never noted.
    if (_soldOrders.Contains(orderID)) return;
    // An answer for some other product must not end the wait for the latest one.
    if (productID == _latestProduct) _answerDueUntil = 0;
    if (!success && !IsUnfinished(code)) {
        // Frees the product for another try. The toast appears only if the payment was known to be
        // open and the player did not cancel it.
        if (_openPayments.Remove(productID) && !IsCancelled(code)) ShowToast(TextManager::GetText("nimbla_pay_failed"));
        return;
    }
    // Redeemed orders may be new to this list. An unfinished payment stays here until a later
    // answer settles it.
    if (!_openPayments.Contains(productID)) _openPayments.Add(productID);
    if (!success) return;
    if (!orderID.IsEmpty()) _soldOrders.Add(orderID);
    Start(Announce(productID));
}

// Takes the id by value, since the task outlives the call whose reference it was given.
Task StorePurchaseController::Announce(String productID) {
    co_await UntilNothingMoves();
    // Only now may the product be bought again; until here the lock covers the wait too.
    _openPayments.Remove(productID);
    const Ref<Table_Shop> product = Find(productID);
    // Read after the wait, because a change of screen during it clears the awaited product.
    const bool isAwaited = product && _awaitedProduct == productID;
    SendMessageImmediate(Response_Shop_Commodity, productID); // its popup closes before the result opens
    if (!isAwaited) {
        const String name = product ? TextManager::GetText(product->name) + "\n" : "";
        Tell(name + TextManager::GetText("ui_shop_purchase_succeed"));
        SendMessage(Call_Net_PurchaseInfoUpdate);
        co_return;
    }
    // The result reads the player's data from before the purchase. Only then is it fetched anew.
    const bool isInShop = _screen == WindowUIName::ShopDetail;
    OpenScreen(WindowUIName::ShopResultPopup,
               {{isInShop ? Event_Shop_Result : Event_Shop_Result_First, product->id}, {Call_Net_PurchaseInfoUpdate}});
}

void StorePurchaseController::Tell(const String& text) {
    // Noted before the dialog opens and removed only by its OK, so a dialog that is swept away
    // leaves its text to be told again.
    _unreadSales.Add(text);
    ShowOKDialog(text, {this, [this, text] { _unreadSales.Remove(text); }}, Timing::AtOnce);
}

Task StorePurchaseController::TellAgain(String text) {
    co_await UntilNothingMoves();
    Tell(text);
}

void UIShop_Button_Commodity::SendCommodity(int id) {
    // The int makes the controller look the row up by its id.
    SendMessage(Request_Shop_Commodity, id);
}
