#include "game/screens/shop/StorePurchaseController.h"

#include "game/core/TextManager.h"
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

void StorePurchaseController::Pay(const String&) {
    ShowToast(TextManager::GetText("shop_no_store"));
}

void UIShop_Button_Commodity::SendCommodity(int id) {
    SendMessage(MessageID::Request_Shop_Commodity, id);
}
