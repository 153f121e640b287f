/*
 * Decides whether a purchase offer tied to a stage may be shown, and opens its popup. The offer's
 * id and the time of its first showing live in SaveManager, so a checker made later can be
 * measured against them. The popup receives the checker itself as its message data.
 */
#include "game/screens/shop/InducementPurchaseChecker.h"

#include "engine/math/Numbers.h"
#include "engine/text/DateTime.h"
#include "game/core/SaveManager.h"
#include "game/player/Data_User.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"

using Key = SaveManager::Key;

namespace {

// An offer noted at 10:00 has 30 minutes left at 13:30. A time that cannot be parsed gives an
// empty span.
TimeSpan TimeLeft() {
    const auto shown = DateTime::Parse(SaveManager::GetString(Key::Inducement_Time));
    return shown ? *shown + TimeSpan::FromHours(InducementPurchaseChecker::OfferHours) - DateTime::Now() : TimeSpan();
}

} // namespace

InducementPurchaseChecker::InducementPurchaseChecker(int stageID, const Ref<Data_User>& userData)
    : _userData(userData) {
    const auto offer = Table_Manager::Instance()->GetData(&Table_First_purchase::condition_stage_id, stageID);
    // TableGoods stays null without a user or an offer for the stage, and the checks below then
    // refuse.
    if (userData && offer) TableGoods = Table_Manager::Instance()->GetData<Table_Shop>(offer->shop_goods_id);
}

InducementPurchaseChecker::InducementPurchaseChecker(const Ref<Data_User>& userData, int shopID)
    : TableGoods(Table_Manager::Instance()->GetData<Table_Shop>(shopID)), _userData(userData) {}

bool InducementPurchaseChecker::IsFirstPopupViewAble() const {
    return false;
}

bool InducementPurchaseChecker::IsAfterPopupViewAble() const {
    if (!_userData || !TableGoods || SaveManager::GetInt(Key::Inducement_ID) != TableGoods->id) return false;
    // Either a vault entry or a counted purchase is enough to count as bought.
    if (_userData->VaultData->HasVault(TableGoods->id) || _userData->GetShopPurchaseCount(TableGoods->id) > 0)
        return false;
    // Strictly more than nothing, so an unreadable time counts as ended.
    return TimeLeft() > TimeSpan();
}

int InducementPurchaseChecker::LeftSeconds() {
    // Turns negative once the offer has run out.
    return ToInt(TimeLeft().InSeconds());
}

void InducementPurchaseChecker::InitSaveData() {
    SaveManager::SetInt(Key::Inducement_ID, 0);
    SaveManager::SetString(Key::Inducement_Time, "");
}

void InducementPurchaseChecker::ShowFirstPopup() {
    if (!IsFirstPopupViewAble() || !TableGoods) return;
    SaveManager::SetInt(Key::Inducement_ID, TableGoods->id);
    SaveManager::SetString(Key::Inducement_Time, DateTime::Now().ToString());
    Open();
}

void InducementPurchaseChecker::ShowAfterPopup() {
    // Notes no new time, so showing the offer again does not prolong it.
    if (IsAfterPopupViewAble()) Open();
}

void InducementPurchaseChecker::Open() {
    OpenPopup(WindowUIName::FirstPurchasePopup, {{MessageID::Event_Shop_FirstPurchase, this}}, Timing::AtOnce);
}
