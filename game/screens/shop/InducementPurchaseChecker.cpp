#include "game/screens/shop/InducementPurchaseChecker.h"

#include "engine/text/DateTime.h"
#include "game/core/SaveManager.h"
#include "game/player/Data_User.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"

InducementPurchaseChecker::InducementPurchaseChecker(int stageID, const Ref<Data_User>& userData)
    : _userData(userData) {
    const auto offer = Table_Manager::Instance()->GetData(&Table_First_purchase::condition_stage_id, stageID);
    if (userData && offer) TableGoods = Table_Manager::Instance()->GetData<Table_Shop>(offer->shop_goods_id);
}

bool InducementPurchaseChecker::IsFirstPopupViewAble() const {
    return false;
}

void InducementPurchaseChecker::ShowFirstPopup() {
    if (!IsFirstPopupViewAble() || !TableGoods) return;
    SaveManager::SetInt(SaveManager::Key::Inducement_ID, TableGoods->id);
    SaveManager::SetString(SaveManager::Key::Inducement_Time, DateTime::Now().ToString());
    OpenPopup(WindowUIName::FirstPurchasePopup, {{MessageID::Event_Shop_FirstPurchase, this}}, Timing::AtOnce);
}
