/*
 * Runs the shop whose offers the server replaces after a set time. Showing the window sends a
 * request; the list picks the answer out of the general packet message, fills its cards and starts
 * a countdown, whose end sends the same request again. The time of the next change is also saved
 * as a date, so that an update of the player's data can notice that it has passed. A purchase
 * answer swaps the offers in place, and a click on a card hands its offer to the trade popup.
 */
#include "game/screens/shop/exchange/UIShopWindow_Random.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/ShopPackets.h"
#include "game/screens/shop/UIShop_TradePopup.h"
#include "game/screens/shop/exchange/ExchangeLists.h"
#include "game/screens/shop/products/Products.h"
#include "game/ui/widgets/Showing.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;
using namespace Network;
using Offer = RandomShopInfo::Items;

namespace {

/// Until the next question, when the server has nothing new although the time is up.
constexpr int SecondsWithoutNews = 10;

// Counts what was bought against the limit: 2 of 3 is still open, 3 of 3 is sold out.
bool IsSoldOut(const Ref<Offer>& offer) {
    return offer->purchase >= offer->stock;
}

// An offer without a reward must not reach a card, because UpdateInfo dereferences the reward
// unchecked.
List<Ref<Offer>> OffersOf(const Ref<RandomShopInfo>& shop) {
    return shop->items.FindAll([](const Ref<Offer>& offer) { return bool(offer->reward); });
}

} // namespace

void UIShopWindow_Random::OnEnable() {
    SendMessage(Request_Net_Packet, New<Packet_ShopRandomInfo>());
}

void UIShopWindow_Trade_List_Random::AddMessageListener() {
    UIListHorizontal::AddMessageListener();
    AddListener(Response_Net_Packet);
}

void UIShopWindow_Trade_List_Random::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListHorizontal::OnMessage(msgID, sender, data);
    // Both answers come as the same message; the type of the packet tells a new set from a
    // purchase.
    if (const auto info = data.As<Packet_ShopRandomInfo>()) ShowOffers(info->Response->random_shop);
    if (const auto purchase = data.As<Packet_ShopRandom>()) RefreshOffers(purchase->Response->random_shop);
}

void UIShopWindow_Trade_List_Random::ShowOffers(const Ref<RandomShopInfo>& shop) {
    if (!shop) return;
    // A time of 0 or less would make the countdown ask again almost at once, so it is replaced by
    // the pause.
    _duration = shop->duration > 0 ? shop->duration : SecondsWithoutNews;
    _deltaTime = 0;
    Refill(ExchangeList::Cards, SoldOutLast(OffersOf(shop), IsSoldOut));
    ShowDuration();
    // Has to come after _duration is set, since the saved date is worked out from it.
    NoteNextChange();
}

void UIShopWindow_Trade_List_Random::RefreshOffers(const Ref<RandomShopInfo>& shop) {
    if (!shop) return;
    for (const Ref<Offer>& offer : OffersOf(shop)) {
        // Offers are matched by data_id and not by position, because the cards were reordered when
        // they were filled.
        const int index =
            _slots.FindIndex([&](const Any& shown) { return shown.As<Offer>()->data_id == offer->data_id; });
        // An offer that is not on show gives a negative index and is passed over.
        if (index >= 0) _slots[index] = offer;
    }
    // Slots are drawn again by hand, as replacing entries in _slots alone doesn't call Set on
    // them. A negative Index has no entry to read.
    for (const Ref<UIListItemBase>& slot : _slotList)
        if (slot->Index >= 0) slot->Set(slot->Index, _slots[slot->Index]);
}

void UIShopWindow_Trade_List_Random::NoteNextChange() {
    using State = UIStateInfoManager;
    // Saved as a point in time, so it still holds when the countdown hasn't been running.
    const String date = (DateTime::Now() + TimeSpan::FromSeconds(_duration)).ToString();
    SaveManager::SetString(SaveManager::Key::RandomShopNextOpenDate, date);

    // An offer that is open in the popup ends with the set that it came from.
    if (!State::ContainsKey(State::Key::RandomShopTradePopup))
        State::SetInfo(State::Key::RandomShopCheckNextOpenDate, date);
}

void UIShopWindow_Trade_List_Random::UpdateUserData(const Ref<Data_User>& userData) {
    UIListHorizontal::UpdateUserData(userData);
    const auto change = DateTime::Parse(SaveManager::GetString(SaveManager::Key::RandomShopNextOpenDate));
    // With no readable date there is nothing to compare, and the countdown goes on as it was.
    if (!change || DateTime::Now() < *change) return;
    // These two values make the next UpdateImpl pass its one-second test, count from 0 to -1 and
    // send the request, so the asking stays in one place.
    _duration = 0;
    _deltaTime = 1;
}

void UIShopWindow_Trade_List_Random::UpdateImpl() {
    // Below 0 a request is already out. Stopping here keeps it from being sent every second until
    // ShowOffers sets a new time.
    if (_duration < 0) return;
    _deltaTime += Time::GetDelta(Clock::Game);
    if (_deltaTime < 1) return;
    _deltaTime = 0;
    // Zero is still shown for a second: from 1 the first step shows 0, and the second reaches -1
    // and asks.
    if (--_duration < 0) SendMessage(Request_Net_Packet, New<Packet_ShopRandomInfo>());
    else ShowDuration();
}

void UIShopWindow_Trade_List_Random::ShowDuration() {
    // Minutes and seconds, so 125 is passed as 2 and 5.
    TMP_Duration->SetText(Format(TextManager::GetText("ui_random_shop_duration"), _duration / 60, _duration % 60));
}

void UIShopWindow_Trade_List_ItemRandom::UpdateInfo() {
    const auto offer = _data.As<Offer>();
    const RewardInfo& goods = *offer->reward;
    TMP_Stock->SetText(Format(TextManager::GetText("ui_purchaseable"), offer->purchase, offer->stock));
    TMP_Cost->SetText(GameUtil::NumberToText(offer->gold));
    TMP_Name->SetText(Format("{0}x{1}", NameBeforeCount(goods.type, goods.id), GameUtil::NumberToText(goods.amount)));
    Slot_Prod->Set(goods.type, goods.id, goods.amount);
    SetAllActive({SoldOut, SoldOutBack}, IsSoldOut(offer));
    // A sold-out card stays in the list but can't open the popup.
    Button->Interactable = !IsSoldOut(offer);
}

void UIShopWindow_Trade_List_ItemRandom::OnClickImpl() {
    const auto info = New<UIShop_TradePopup::ProductionInfo>();
    info->Type = UIShop_TradePopup::PopupType::Random;
    info->CostType = ID_Currency::Gold;
    info->ItemInfo = _data.As<Offer>();
    UIShop_TradePopup::Open(info);
}
