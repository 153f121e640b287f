/*
 * Fills the two festival grids, sells their goods through the trade popup and claims the rewards
 * for points. Player data goes from a panel to its list, which makes one Info per table row and
 * hands them all to Refill; a cell then draws its Info in UpdateInfo. The cells keep their state
 * in the active flags of their covers, and the click handlers read those flags back. A tapped
 * point reward travels as a message to the pumpkin panel, which decides whether it may be claimed.
 */
#include "game/screens/events/festivals/EventShops.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/net/packets/ShopPackets.h"
#include "game/player/Data_User.h"
#include "game/screens/events/festivals/TradePanels.h"
#include "game/screens/missions/MissionFace.h"
#include "game/screens/shop/PurchaseLimit.h"
#include "game/screens/shop/UIShop_TradePopup.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

// The list and the ticket count both take their rows from here, so they speak of the same page.
List<Ref<Table_Shop_exchange>> AnniversaryOffers() {
    return Table_Manager::Instance()->GetDataList(&Table_Shop_exchange::page_type, UIEventPanel_100DaysShop::PageType);
}

// The purchase log holds an offer's id once for each purchase, so the matches are counted: a log
// of 4, 7, 4 means that offer 4 was bought twice.
PurchaseLimit LimitOf(const Ref<Table_Shop_select>& offer, const Ref<Data_User>& user) {
    const auto bought = std::ranges::count(user->ActivityInfo->event_shop_purchases.View(), offer->id);
    return {offer->sell_type, offer->sell_count, int(bought)};
}

/// The rewards stand evenly along the gauge, whatever their points.
float GaugeValue(const List<Ref<Table_Shop_select_mileage>>& rewards, int points) {
    // The rewards must stand in rising order of points, since the first one above `points` is
    // taken as the next. With rewards at 100, 300 and 600 and 200 points, next is 1 and from is
    // 100. That is 100 of the 200 points in this step, so the gauge stands at (1 + 0.5) / 3 = 0.5.
    const int next = rewards.FindIndex([&](const auto& reward) { return reward->point > points; });
    // No reward lies ahead: either all are reached and the gauge is full, or there are none and it
    // stays empty.
    if (next < 0) return rewards.IsEmpty() ? 0 : 1;
    const int from = next > 0 ? rewards[next - 1]->point : 0;
    return (next + ShareOf(points - from, rewards[next]->point - from)) / rewards.Count();
}

} // namespace

// Has to run before ShowPrice and CanBuy, which read the SoldOut flag that is set here.
void EventShopCell::ShowGoods(int type, int id, int bought, int limit) {
    ItemSlot->Set(type, id, 0);
    ItemName->SetText(GameUtil::GetRewardName(type, id));
    // Without a positive limit the stock reads as ∞.
    ItemStock->SetText(Format(TextManager::GetText("ui_purchase_enable_count"), bought, limit > 0 ? Any(limit) : "∞"));
    SoldOut->SetActive(PurchaseLimit{.limit = limit, .bought = bought}.IsReached());
}

void EventShopCell::ShowPrice(int type, int id, int count, bool isLacking) {
    // Sold out wins over too dear, so the two covers are not shown together and the price of sold
    // out goods stays white.
    Disable->SetActive(isLacking && !SoldOut->IsActive());
    ItemCurrency->Set(type, id, 0);
    ItemPrice->SetText(GameUtil::ToNumberText(count));
    ItemPrice->SetColor(Disable->IsActive() ? Color::Red : Color::White);
}

// Reads what was last drawn, so it holds only after UpdateInfo has filled the cell.
bool EventShopCell::CanBuy() const {
    return !Disable->IsActive() && !SoldOut->IsActive();
}

void UIEventPanel_100DaysShop_List_Item::UpdateInfo() {
    _info = _data.As<Info>();
    const Ref<Table_Shop_exchange> row = _info->TableData;
    ShowGoods(row->goods_type, row->goods_id, _info->PurchaseCount, row->sell_count);
    ShowPrice(row->price_type, row->price_id, row->price_count,
              _info->UserData->GetItemCount(row->price_id) < row->price_count);
}

void UIEventPanel_100DaysShop_List_Item::OnClickImpl() {
    if (CanBuy()) OpenTradePopup(_info->TableData);
}

void UIEventPanel_100DaysShop_List::CreateList(const Ref<Data_User>& data) {
    using Info = UIEventPanel_100DaysShop_List_Item::Info;
    // A call without data keeps the player from the call before, so the first call must bring one.
    if (data) _userData = data;
    const List<Ref<Info>> offers;
    for (const auto& row : AnniversaryOffers()) {
        const auto offer = New<Info>();
        offer->TableData = row;
        offer->UserData = _userData;
        const PurchaseLimit limit = LimitOf(row, _userData);
        offer->PurchaseCount = limit.bought;
        offer->SoldOut = limit.IsReached();
        offers.Add(offer);
    }
    // False sorts before true: what can still be bought comes first, and within both groups the
    // table's index decides.
    const auto key = [](const Ref<Info>& offer) { return std::tuple(offer->SoldOut, offer->TableData->index); };
    offers.Sort([&](const Ref<Info>& a, const Ref<Info>& b) { return key(a) < key(b); });
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, offers);
}

void UIEventPanel_100DaysShop_List::UpdateUserData(const Ref<Data_User>& userData) {
    CreateList(userData);
}

void UIEventPanel_100DaysShop::SetUserDataPanel(const Ref<Data_User>& userData) {
    UIEventPanelBase::SetUserDataPanel(userData);
    List->CreateList(userData);
    UpdateInfo();
}

// Redraws only the tickets, from the panel's own _userData. The list takes new data through its
// own UpdateUserData.
void UIEventPanel_100DaysShop::UpdateUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void UIEventPanel_100DaysShop::UpdateInfo() {
    if (!_userData) return;
    const auto offers = AnniversaryOffers();
    // The first offer's price stands for the whole page, so the count is right only while all its
    // offers cost the same item.
    const int owned = offers.IsEmpty() ? 0 : _userData->GetItemCount(offers.First()->price_id);
    Tickets->SetText(Format(TextManager::GetText("ui_100days_shop_ticket"), owned));
}

void UIEventPanel_PumpkinShop_List_Item::UpdateInfo() {
    _info = _data.As<Info>();
    const Ref<Table_Shop_select> row = _info->TableData;
    const bool isOpen = row->goods_open != 0;
    PointValue->SetText(Format("{0:N0}P", row->goods_point));
    CommingSoon->SetActive(!isOpen);
    if (!isOpen) DisableText->SetText(TextManager::GetText(row->goods_open_string));

    ShowGoods(row->goods_type, row->goods_id, _info->PurchaseCount, row->sell_count);
    // A closed offer never counts as too dear, which keeps Disable off beneath CommingSoon. CanBuy
    // can therefore be true for it, and OnClickImpl has to check CommingSoon as well.
    ShowPrice(row->price_type, row->price_id, row->price_count,
              isOpen && _info->UserData->GetItemCount(row->price_id) < row->price_count);
}

void UIEventPanel_PumpkinShop_List_Item::OnClickImpl() {
    if (!CanBuy() || CommingSoon->IsActive()) return;
    const auto info = New<UIShop_TradePopup::ProductionInfo>();
    info->Type = UIShop_TradePopup::PopupType::HolloweenPumpkin;
    info->CostType = _info->TableData->price_type;
    info->CostID = _info->TableData->price_id;
    info->TablePumpkinShop = _info->TableData;
    UIShop_TradePopup::Open(info);
}

void UIEventPanel_PumpkinShop_List::CreateList(const Ref<Data_User>& data) {
    if (data) _userData = data;
    UpdateItems();
}

void UIEventPanel_PumpkinShop_List::UpdateItems() {
    using Info = UIEventPanel_PumpkinShop_List_Item::Info;
    const List<Ref<Info>> offers;
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_Shop_select>()) {
        const auto offer = New<Info>();
        offer->TableData = row;
        offer->UserData = _userData;
        offer->PurchaseCount = LimitOf(row, _userData).bought;
        offers.Add(offer);
    }
    // Info has no sold out flag here, so the limit is worked out again from the purchase log
    // whenever an offer is asked about.
    const auto isSoldOut = [&](const Ref<Info>& offer) { return LimitOf(offer->TableData, _userData).IsReached(); };
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, SoldOutLast(offers, isSoldOut));
}

// `enable` says that the points suffice, `rewared` that the reward has been claimed.
void UIEventPanel_PumpkinShop_RewardItem::Set(bool enable, bool rewared,
                                              const Ref<Table_Shop_select_mileage>& tableData) {
    _tableData = tableData;
    const bool isTaken = enable && rewared;
    // The objects stand for not reached, claimable and taken, in that order. On is switched apart
    // from them because it stays lit in both of the last two.
    ShowFace(FaceOf(enable, isTaken), Off, OnFx, Check);
    On->SetActive(enable);
    Reward->SetActive(!isTaken);
    PointValue->SetText(GameUtil::ToNumberText(tableData->point));
    RewardSlot->Set(tableData->reward_type, tableData->reward_id, 0);
    const bool isToken = tableData->reward_type == ID_Currency::ZovurariAvatar;
    RewardValue->SetText(isToken ? String("") : GameUtil::ToNumberText(tableData->reward_count));
}

void UIEventPanel_PumpkinShop_RewardItem::OnClickImpl() {
    // On without Check is exactly the claimable state that Set leaves behind.
    if (On->IsActive() && !Check->IsActive()) SendMessage(Event_Event_Click_PumpkinShopPointReward, _tableData);
}

void UIEventPanel_PumpkinShop::AwakeImpl() {
    UIEventPanelBase::AwakeImpl();
    // UpdatePointGage pairs markers and reward rows by position, so the order of the children must
    // follow the table.
    RewardItems = RewardItem->GetComponentsInChildren<UIEventPanel_PumpkinShop_RewardItem>();
    const auto offers = Table_Manager::Instance()->GetDataList<Table_Shop_select>();
    if (offers.IsEmpty()) return;
    _currencyType = offers.First()->price_type;
    _currencyID = offers.First()->price_id;
}

void UIEventPanel_PumpkinShop::AddMessageListener() {
    UIEventPanelBase::AddMessageListener();
    AddListener(Event_Event_Click_PumpkinShopPointReward);
}

void UIEventPanel_PumpkinShop::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIEventPanelBase::OnMessage(msgID, sender, data);
    if (msgID != Event_Event_Click_PumpkinShopPointReward) return;
    if (const auto tapped = data.As<Table_Shop_select_mileage>()) ClaimPointReward(tapped);
}

void UIEventPanel_PumpkinShop::SetUserDataPanel(const Ref<Data_User>& userData) {
    UIEventPanelBase::SetUserDataPanel(userData);
    ShopCurrencyItem->Set(_currencyType, _currencyID, 0);
    UpdateUserData(userData);
}

// The list does not override UpdateUserData, so new data reaches it from here.
void UIEventPanel_PumpkinShop::UpdateUserData(const Ref<Data_User>& userData) {
    ShopCurrencyCount->SetText(GameUtil::ToNumberText(userData->GetItemCount(_currencyID)));
    ShopList->CreateList(userData);
    UpdatePointGage(userData);
}

void UIEventPanel_PumpkinShop::UpdatePointGage(const Ref<Data_User>& data) {
    // The points are derived from the purchases: three of an offer worth 10 and one of an offer
    // worth 50 make 80.
    int points = 0;
    for (const auto& offer : Table_Manager::Instance()->GetDataList<Table_Shop_select>())
        points += LimitOf(offer, data).bought * offer->goods_point;

    const auto rewards = Table_Manager::Instance()->GetDataList<Table_Shop_select_mileage>();
    for (int index = 0; index < RewardItems.Count(); ++index) {
        // Markers for which the table has no reward are hidden.
        RewardItems[index]->GetGameObject()->SetActive(rewards.HasIndex(index));
        if (!rewards.HasIndex(index)) continue;
        const int needed = rewards[index]->point;
        // One number records all claims: with 300 stored, the rewards at 100 and 300 count as
        // taken and the one at 600 does not.
        RewardItems[index]->Set(points >= needed, data->ActivityInfo->event_shop_point_reward >= needed,
                                rewards[index]);
    }
    PointProgressBar->SetValue(GaugeValue(rewards, points));
    PointValue->SetText(GameUtil::ToNumberText(points));
}

void UIEventPanel_PumpkinShop::ClaimPointReward(const Ref<Table_Shop_select_mileage>& tapped) {
    // Finds the first reward above the last one claimed, which again needs the table in rising
    // order. With 100 claimed out of 100, 300 and 600, only a tap on 300 is sent; a tap on 600
    // gets the notice.
    const auto next = Table_Manager::Instance()->FindData<Table_Shop_select_mileage>(
        [&](const auto& row) { return row->point > _userData->ActivityInfo->event_shop_point_reward; });
    // Everything has been claimed.
    if (!next) return;
    // The packet does not name a reward, so it may go out only when the tapped one is next in
    // line.
    if (next->point == tapped->point) _claim->Send(New<Network::Packet_ShopEventPoint>());
    else ShowToast(TextManager::GetText("ui_reward_check_notice"));
}
