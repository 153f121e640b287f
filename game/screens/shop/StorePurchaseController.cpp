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

void StorePurchaseController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Request_Shop_Commodity);
}

void StorePurchaseController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const auto tables = Table_Manager::Instance();
    const Ref<Table_Shop> product = data.Is<int>() ? tables->GetData<Table_Shop>(data.To<int>())
                                                   : tables->GetData(&Table_Shop::product_id, data.As<String>());
    if (product) Pay(product->product_id);
}

void StorePurchaseController::Pay(const String& productID) {
    if (!Device::IsMobile()) return ShowToast(TextManager::GetText("shop_no_store"));
    if (std::exchange(_paying, true)) return;

    const auto onAnswer = [this, productID](bool isPaid, int code, const String&, const String&, const String&) {
        if (!std::exchange(_paying, false)) return;
        const auto reason = Quillon::PayBuyProductError(code);
        if (isPaid) SendMessage(MessageID::Response_Shop_Commodity, productID);
        else if (reason != Quillon::PayBuyProductError::Cancel) ShowToast(TextManager::GetText("nimbla_pay_failed"));
    };
    constexpr int GoodsType = 1;
    Quillon::SDKManagement::SDKPayManager::instance()->SDKPurchaseProduct(
        productID, ServerMgr::GetServerId(), SaveManager::GetString(SaveManager::Key::UserID), GoodsType,
        {this, onAnswer});
}

void UIShop_Button_Commodity::SendCommodity(int id) {
    SendMessage(MessageID::Request_Shop_Commodity, id);
}
