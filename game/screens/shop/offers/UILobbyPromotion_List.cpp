/*
 * Lists the subscriptions that pay out daily: the player's running ones, those waiting in the
 * locker, and those that the shop sells. InitList collects them in a fixed order when the player's
 * data is set; later updates only renew the running entries and draw the same rows again. Each row
 * picks its look from its entry, and a click on a running one sends a claim. The rewards in the
 * answer are shown by the list, not by the row.
 */
#include "game/screens/shop/offers/UILobbyPromotion_List.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/packets/RewardPackets.h"
#include "game/net/records/ShopRecords.h"
#include "game/net/records/UserRecords.h"
#include "game/player/Data_User.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/screens/shop/products/Products.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"

using Network::Packet_UserSubscriptions;

namespace {

// In seconds, like the expiry that UpdateInfo divides by it.
constexpr int SecondsPerDay = 24 * 60 * 60;

bool IsSoldInShop(int goodsID) {
    // The goods are matched by kind and id together, as an id alone could belong to another kind.
    const auto product = Table_Manager::Instance()->FindData<Table_Shop>(
        [&](const auto& row) { return row->goods1_type == ID_Currency::Booster && row->goods1_id == goodsID; });
    // A product with place_type 0 doesn't count as sold, nor do goods without a product.
    return product && product->place_type != 0;
}

} // namespace

void UILobbyPromotion_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener(MessageID::Response_Net_Packet);
}

void UILobbyPromotion_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    if (const auto claim = data.As<Packet_UserSubscriptions>())
        ShowRewards(claim->Response->rewards, false, Timing::AtOnce);
}

void UILobbyPromotion_List::SetUserData(const Ref<Data_User>& userData) {
    UIListVertical::SetUserData(userData);
    InitList();
}

void UILobbyPromotion_List::UpdateUserData(const Ref<Data_User>& userData) {
    UIListVertical::UpdateUserData(userData);
    for (const Ref<SubscriptionInfo>& entry : _listSubsInfo) {
        const auto current = userData->SubscriptionInfos.Find(
            [&](const auto& info) { return info->subscription_id == entry->GoodsInfo->id; });
        // Only an entry that was running is renewed. If its subscription is gone from the new data
        // the old record stays, so the row doesn't turn into a shop row while the list is open.
        if (entry->SubsInfo && current) entry->SubsInfo = current;
    }
    // No reset here, so the saved scroll position isn't cleared when a claim changes the data.
    CreateSlots(_listSubsInfo, false);
}

void UILobbyPromotion_List::InitList() {
    // Rows appear in the order of the calls below: rewards to collect, the locker, running ones
    // already collected, and then the shop. The shop has to come last because it skips what is
    // listed by then.
    _listSubsInfo.Clear();
    AddRunning(true);
    AddFromLocker();
    AddRunning(false);
    AddFromShop();
    CreateSlots(_listSubsInfo, true);
}

void UILobbyPromotion_List::AddRunning(bool hasReward) {
    // An expired subscription is left out here, so its goods can still be added from the shop.
    for (const auto& info : _userData->SubscriptionInfos)
        if (info->has_reward == hasReward && info->expires > 0) Add(info->subscription_id, info, false);
}

void UILobbyPromotion_List::AddFromLocker() {
    for (const auto& vault : _userData->VaultData->Vaults) {
        // A place in the locker may be empty, and its product may be missing from the table.
        const auto product =
            vault ? Table_Manager::Instance()->GetData(&Table_Shop::product_id, vault->product_id) : nullptr;
        // Add drops an id that the table of repeat goods doesn't have.
        if (product) Add(product->goods1_id, nullptr, true);
    }
}

void UILobbyPromotion_List::AddFromShop() {
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_Repeat_goods>()) {
        // This is the only step that avoids duplicates. The same goods can be listed both as
        // running and as waiting in the locker.
        const bool isListed = _listSubsInfo.Exists([&](const auto& entry) { return entry->GoodsInfo->id == row->id; });
        if (!isListed && IsSoldInShop(row->id)) Add(row->id, nullptr, false);
    }
}

void UILobbyPromotion_List::Add(int goodsID, const Ref<Network::SubscriptionInfo>& subscription, bool isInLocker) {
    const auto entry = New<SubscriptionInfo>();
    entry->GoodsInfo = Table_Manager::Instance()->GetData<Table_Repeat_goods>(goodsID);
    entry->SubsInfo = subscription;
    entry->IsUnAcquiredLocker = isInLocker;
    // Rows and the search above read GoodsInfo without a check, so an entry without it must not
    // get in.
    if (entry->GoodsInfo) _listSubsInfo.Add(entry);
}

void UILobbyPromotion_List::CreateSlots(const List<Ref<SubscriptionInfo>>& infoList, bool reset) {
    if (reset) _lastContentPosition = {};
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infoList);
}

void UILobbyPromotion_List_Item::UpdateInfo() {
    const auto entry = _data.As<UILobbyPromotion_List::SubscriptionInfo>();
    const Table_Repeat_goods& goods = *entry->GoodsInfo;
    Image_Icon->Sprite = ResourceLoad::GetIcon(goods.image_file);
    TMP_Name->SetText(TextManager::GetText(goods.name));
    TMP_Explain->SetText(Format("{0} : {1}{2}", TextManager::GetText("ui_daily_payments"),
                                NameBeforeCount(goods.repeat_goods_type, goods.repeat_goods_id),
                                goods.repeat_goods_count));

    const auto running = entry->SubsInfo;
    TMP_LeftTime->SetEnabled(bool(running));
    if (running) {
        // Rounds up, so a started day counts in full: 86400 seconds give 1 day, 86401 give 2.
        const int days = (running->expires + SecondsPerDay - 1) / SecondsPerDay;
        TMP_LeftTime->SetText(Format("{0}\n{1}", TextManager::GetText("ui_left_time"),
                                     Format(TextManager::GetText("ui_time_day"), days)));
    }
    Locker->SetActive(entry->IsUnAcquiredLocker);
    // The four marks exclude one another, as entries from the locker never have a subscription:
    // reward to collect, already collected, in the locker, or for sale.
    Reward->SetActive(running && running->has_reward);
    Complete->SetActive(running && !running->has_reward);
    Shop->SetActive(!running && !entry->IsUnAcquiredLocker);
}

void UILobbyPromotion_List_Item::OnClickImpl() {
    // Entries from the locker or the shop have no subscription, so a click on them sends nothing.
    if (const auto running = _data.As<UILobbyPromotion_List::SubscriptionInfo>()->SubsInfo)
        _claim->Send(New<Packet_UserSubscriptions>(running->subscription_id), nullptr);
}
