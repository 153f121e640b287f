/*
 * Draws trade rows for several festivals and opens the purchase popup for them. A panel hands the
 * player to its list, which picks one page of the exchange table, wraps each row in a SlotInfo,
 * sorts and refills; the row then draws itself from its SlotInfo. The festivals differ through the
 * constructor's page and currency and by overriding HasLimit, SortOffers or UpdateInfo.
 */
#include "game/screens/events/festivals/TradePanels.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/screens/missions/MissionFace.h"
#include "game/screens/shop/PurchaseLimit.h"
#include "game/screens/shop/UIShop_TradePopup.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

namespace {

using Offer = EventTradeRow::SlotInfo;

// Shared by the Tessarian and Summer lists, which show the same offers in different orders.
constexpr int MelonPage = 101;

} // namespace

// The 100 days shop opens its popup through here too. Type and TableShop go together: the pumpkin
// shop sets another type and fills TablePumpkinShop instead.
void OpenTradePopup(const Ref<Table_Shop_exchange>& offer) {
    const auto info = New<UIShop_TradePopup::ProductionInfo>();
    info->Type = UIShop_TradePopup::PopupType::Comomon;
    info->CostType = offer->price_type;
    info->CostID = offer->price_id;
    info->TableShop = offer;
    UIShop_TradePopup::Open(info);
}

// Purchases in the exchange table are counted by the row's index, not by an id.
PurchaseLimit LimitOf(const Ref<Table_Shop_exchange>& offer, const Ref<Data_User>& user) {
    return {offer->sell_type, offer->sell_count, user->GetExchangeShopPurchaseCount(offer->index)};
}

void EventTradeRow::UpdateInfo() {
    // Must come first, since HasLimit reads the row through _info.
    _info = _data.As<SlotInfo>();
    const Ref<Table_Shop_exchange> row = _info->Table;
    Slot_Reward->Set(row->goods_type, row->goods_id, row->goods_count);
    for (const Ref<UICommonRewardSlot>& slot : Slot_Cost) slot->Set(row->price_type, row->price_id, row->price_count);
    for (const Ref<Label>& label : TMP_Cost) label->SetText(Format("x{0}", row->price_count));

    // A limit of 5 with 2 bought leaves 3. For an offer without a limit the number is zero or less
    // and goes unused.
    const int left = row->sell_count - LimitOf(row, _info->UserData).bought;
    const std::string pattern = TextManager::GetText("ui_summer_event_shop_limit_change");
    // Without a limit the text is cut at its placeholder and ends in ∞, so "Left: {0}" becomes
    // "Left: ∞" and any words after the placeholder are dropped.
    TMP_LeftCout->SetText(HasLimit() ? Format(pattern, left) : String(pattern.substr(0, pattern.find('{')) + "∞"));
    // Hides the label only where HasLimit is overridden to hold for a limit of 0.
    TMP_LeftCout->SetEnabled(!HasLimit() || row->sell_count > 0);

    const bool isSoldOut = HasLimit() && left < 1;
    // A limited offer is checked against the festival's currency, an unlimited one against the
    // item named in its own price.
    const int owned = _info->UserData->GetItemCount(HasLimit() ? _info->CurrencyItemID : row->price_id);
    ShowFace(FaceOf(owned >= row->price_count, isSoldOut), NotEnoughButton, EnableButton, SoldOutButton);
    // A player who owns too little can still press the button; only a sold out row is switched
    // off.
    Button->SetEnabled(!isSoldOut);
}

void EventTradeRow::OnClickImpl() {
    OpenTradePopup(_info->Table);
}

bool EventTradeRow::HasLimit() const {
    return _info->Table->sell_count > 0;
}

EventTradeList::EventTradeList(int pageType, int currencyItemID)
    : _pageType(pageType), _currencyItemID(currencyItemID) {}

void EventTradeList::CreateList(const Ref<Data_User>& data) {
    // A call without data keeps the player from the call before.
    if (data) _userData = data;
    const List<Ref<Offer>> offers;
    for (const auto& row : Table_Manager::Instance()->GetDataList(&Table_Shop_exchange::page_type, _pageType)) {
        const auto offer = New<Offer>();
        offer->Table = row;
        offer->UserData = _userData;
        offer->CurrencyItemID = _currencyItemID;
        offer->SoldOut = LimitOf(row, _userData).IsReached();
        offers.Add(offer);
    }
    // Sorting works on the list itself, so it has to happen before Refill takes it.
    SortOffers(offers);
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, offers);
    TMP_Count->SetText(Format(TextManager::GetText("ui_count"), _userData->GetItemCount(_currencyItemID)));
}

// Rebuilds the whole list, because a purchase may change the order as well as the counts.
void EventTradeList::UpdateUserData(const Ref<Data_User>& userData) {
    CreateList(userData);
}

void EventTradeList::SortOffers(const List<Ref<EventTradeRow::SlotInfo>>& offers) {
    // False sorts before true, which puts sold out offers last; the index orders the rest.
    const auto key = [](const Ref<Offer>& offer) { return std::tuple(offer->SoldOut, offer->Table->index); };
    offers.Sort([&](const Ref<Offer>& a, const Ref<Offer>& b) { return key(a) < key(b); });
}

void EventTradePanel::SetUserDataPanel(const Ref<Data_User>& userData) {
    UIEventPanelBase::SetUserDataPanel(userData);
    List->CreateList(userData);
}

UIEventPanel_TessarianTrade_List::UIEventPanel_TessarianTrade_List()
    : EventTradeList(MelonPage, ID_Item::Event_Watermelon) {}

void UIEventPanel_HalloweenTrade_List_Item::UpdateInfo() {
    EventTradeRow::UpdateInfo();
    Disable->SetActive(_info->Table->goods_open == 0);
    if (Disable->IsActive()) DisableText->SetText(TextManager::GetText(_info->Table->goods_open_string));
}

UIEventPanel_HalloweenTrade_List::UIEventPanel_HalloweenTrade_List()
    : EventTradeList(UIEventPanel_HalloweenTrade::ShopPageType, UIEventPanel_HalloweenTrade::ItemID) {}

void UIEventPanel_HalloweenTrade_List::SortOffers(const List<Ref<EventTradeRow::SlotInfo>>& offers) {
    const auto key = [](const Ref<Offer>& offer) {
        // The minus turns the order round: goods_open of 1 becomes -1 and comes before 0, so open
        // offers lead among those not sold out.
        return std::tuple(offer->SoldOut, -offer->Table->goods_open, offer->Table->index);
    };
    offers.Sort([&](const Ref<Offer>& a, const Ref<Offer>& b) { return key(a) < key(b); });
}

bool UIEventPanel_Summer_ListItem::HasLimit() const {
    return true;
}

UIEventPanel_Summer_List::UIEventPanel_Summer_List() : EventTradeList(MelonPage, ID_Item::Event_Watermelon) {}

// Left empty on purpose of the hook: the offers stay in the order in which the table gave them.
void UIEventPanel_Summer_List::SortOffers(const List<Ref<EventTradeRow::SlotInfo>>&) {}
