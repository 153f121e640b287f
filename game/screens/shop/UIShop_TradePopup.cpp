/*
 * Trades one offer in a chosen quantity. `Open` sends the offer along as a message, `OnMessage`
 * stores it and fills the popup, and the buttons and the number pad then change the quantity
 * through `SetQuantity`. `Trade` checks the offer and the balance, sends the request and reports
 * it; the answer ends in `Finish`, which closes the popup and shows what was won. `DealOf` brings
 * the four kinds of offer into one form and is asked anew at each step, so that limits and balance
 * follow the player's current data.
 */
#include "game/screens/shop/UIShop_TradePopup.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/ShopPackets.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/screens/shop/PurchaseLimit.h"
#include "game/tables/ItemTables.h"
#include "game/tables/LobbyTables.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;
using enum UIShop_TradePopup::PopupType;
using namespace Network;
using State = UIStateInfoManager;

namespace {

// An amount of something, used for what is sold as well as for its price. `kind` is an
// `ID_Currency`, and `id` tells apart the things of one kind.
struct Goods {
    int kind, id, count;

    String Name() const { return GameUtil::GetRewardName(kind, id); }
};

/// What the four kinds of offer have in common.
struct Deal {
    Goods goods;
    // For a quantity of one; callers multiply it.
    Goods price;
    PurchaseLimit limit;
    // What the player holds of the price, or 0 for a `Comomon` price that cannot be counted here,
    // which makes the maximum quantity 0.
    int balance;
};

/// The prices whose balance is tested before an exchange. Paid diamonds are left to the server.
bool IsTestedPrice(int kind) {
    using Kind = ID_Currency;
    return List<int>{Kind::Diamond, Kind::Gold, Kind::Item, Kind::GuildCoin, Kind::PvPCoin, Kind::Arena3Coin}.Contains(
        kind);
}

// The reference that belongs to `info.Type` must be set, as it is followed without a test; the
// others may be null.
Deal DealOf(const UIShop_TradePopup::ProductionInfo& info, const Data_User& user) {
    switch (info.Type) {
    case Random: {
        const auto& offer = *info.ItemInfo;
        // A random offer is priced in gold, so its balance is `user.Gold`. `CostType` and `CostID`
        // merely tell the slots what to show.
        return {{offer.reward->type, offer.reward->id, offer.reward->amount},
                {info.CostType, info.CostID, offer.gold},
                {0, offer.stock, offer.purchase},
                user.Gold};
    }
    case Comomon: {
        const auto& row = *info.TableShop;
        // Paid diamonds count here though `IsTestedPrice` leaves them out: the balance still
        // bounds the quantity that can be chosen, while `CanPay` lets the server decide.
        const bool payable = IsTestedPrice(row.price_type) || row.price_type == ID_Currency::CashDiamond;
        return {{row.goods_type, row.goods_id, row.goods_count},
                {row.price_type, row.price_id, row.price_count},
                {row.sell_type, row.sell_count, user.GetExchangeShopPurchaseCount(row.index)},
                payable ? user.GetCurrentcyCount(row.price_type, row.price_id) : 0};
    }
    case HolloweenPumpkin: {
        const auto& row = *info.TablePumpkinShop;
        // The id is in the list once for each purchase counted, so three entries of it mean three
        // bought.
        const int bought = int(std::ranges::count(user.ActivityInfo->event_shop_purchases.View(), row.id));
        return {{row.goods_type, row.goods_id, row.goods_count},
                {row.price_type, row.price_id, row.price_count},
                {int(Type_PurchaseAble::Account), row.sell_count, bought},
                user.GetItemCount(row.price_id)};
    }
    case ItemExchange: break;
    }
    const auto& row = *info.TableItem;
    return {{ID_Currency::Item, row.goods_id, row.goods_count},
            {ID_Currency::Item, row.price_id, row.price_count},
            {},
            user.GetItemCount(row.price_id)};
}

} // namespace

// The first lobby background decides, and later ones are not looked at. The result is a null
// string if there is none or the table has no row for it, which `Finish` takes as a sign to show
// the plain rewards.
String UIShop_TradePopup::PresentationOf(const List<Ref<Network::RewardInfo>>& rewards) {
    const auto reward = rewards.Find([](const auto& one) { return one->type == ID_Currency::LobbyBack; });
    const auto row =
        reward ? Table_Manager::Instance()->GetData(&Table_Background_img_info::index, reward->id) : nullptr;
    return row ? row->reward_effect_name : nullptr;
}

void UIShop_TradePopup::Open(const Ref<ProductionInfo>& info) {
    OpenPopup(WindowUIName::ShopTradePopup, {{Event_Shop_TradePopUp_Enter, info}});
}

void UIShop_TradePopup::AwakeImpl() {
    UIBase::AwakeImpl();
    // The click sounds in any case, but the action waits for an offer, since the actions below
    // read `_info`. `action` is captured by copy because it must outlive this call.
    const auto bind = [this](const Ref<Button>& button, auto action) {
        button->Clicked.Add(this, [this, action] {
            SendMessage(Call_Audio_PlayFX, Audio::ui_button);
            if (_info) action();
        });
    };
    bind(Button_Minimum, [this] { SetQuantity(GetMinPurchasCount()); });
    // The floor is 1, or 0 when nothing can be bought.
    bind(Button_Minus, [this] { SetQuantity(std::max(_purchaseCount - 1, GetMinPurchasCount())); });
    bind(Button_Add, [this] { SetQuantity(std::min(_purchaseCount + 1, GetMaxPurchasCount())); });
    bind(Button_Maximum, [this] { SetQuantity(GetMaxPurchasCount()); });
    bind(Button_KeyPad, [this] { OpenNumberPad(); });
    bind(Button_Trade, [this] { Trade(); });
}

void UIShop_TradePopup::OnDestroyImpl() {
    UIBase::OnDestroyImpl();
    // `SetTradeInfo` sets this key for random offers; it is removed here whatever the type.
    State::Remove(State::Key::RandomShopTradePopup);
}

void UIShop_TradePopup::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Shop_TradePopUp_Enter, Event_NumberPad_InputNumber});
}

void UIShop_TradePopup::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Event_Shop_TradePopUp_Enter) {
        _info = data.As<ProductionInfo>();
        if (_info) SetTradeInfo();
    } else if (msgID == Event_NumberPad_InputNumber && _info) {
        const int typed = data.As<int>().value_or(0);
        // Zero, a negative number or a message without a number becomes 1. A larger number is cut
        // to the maximum: 50 typed with a maximum of 7 gives 7.
        SetQuantity(typed < 1 ? 1 : std::min(typed, GetMaxPurchasCount()));
    }
}

int UIShop_TradePopup::GetMaxPurchasCount() const {
    const auto [goods, price, limit, balance] = DealOf(*_info, *_userData);
    // With a balance of 950 and a price of 300, 3 are affordable. If the limit is 5 and 3 are
    // bought, 2 remain, so the result is 2. A price of 0 gives 0 instead of a division by zero,
    // and a limit of 0 means that the balance alone decides.
    const int affordable = price.count > 0 ? balance / price.count : 0;
    return std::max(limit.limit > 0 ? std::min(affordable, limit.limit - limit.bought) : affordable, 0);
}

int UIShop_TradePopup::GetMinPurchasCount() const {
    // 1 as long as something can be bought, otherwise 0.
    return std::min(GetMaxPurchasCount(), 1);
}

void UIShop_TradePopup::SetTradeInfo() {
    if (_info->Type == Random) State::SetInfo(State::Key::RandomShopTradePopup, 0);
    const auto [goods, price, limit, balance] = DealOf(*_info, *_userData);
    for (const Ref<Label>& label : TMP_ProductionName)
        label->SetText(
            Format(_info->Type == Random ? "{0}" : "{0} x{1}", goods.Name(), GameUtil::NumberToText(goods.count)));
    Slot_Item->Set(goods.kind, goods.id, goods.count);
    Slot_Cost->Set(price.kind, price.id, price.count);
    Slot_ButtonCost->Set(price.kind, price.id, 0);
    // This name comes from the offer's own cost fields, while the slots above use the table row,
    // so whoever opens the popup must fill both alike.
    TMP_CostName->SetText(GameUtil::GetRewardName(_info->CostType, _info->CostID));
    TMP_MinQuantity->SetText("Min " + GameUtil::NumberToText(GetMinPurchasCount()));
    TMP_MaxQuantity->SetText("Max " + GameUtil::NumberToText(GetMaxPurchasCount()));
    ShowLimit();
    // Replaces the quantity left from an earlier offer and refreshes the total along with it.
    SetQuantity(GetMinPurchasCount());
}

void UIShop_TradePopup::ShowLimit() {
    const PurchaseLimit limit = DealOf(*_info, *_userData).limit;
    if (_info->Type != Random) return limit.ShowOn(TMP_TradeAbleCount);
    TMP_TradeAbleCount->SetText(Format(TextManager::GetText("ui_purchaseable"), limit.bought, limit.limit));
}

// Does not check the range: callers must pass a bounded quantity. As the maximum is the balance
// divided by the price, the total shown is at most the balance, or the price of one when 1 was
// forced by the number pad.
void UIShop_TradePopup::SetQuantity(int quantity) {
    _purchaseCount = quantity;
    TMP_Quantity->SetText(std::to_string(quantity));
    TMP_CostValue->SetText(GameUtil::NumberToText(DealOf(*_info, *_userData).price.count * quantity));
}

void UIShop_TradePopup::OpenNumberPad() {
    // The pad answers with `Event_NumberPad_InputNumber`, which `OnMessage` bounds. The name is
    // taken from the first label, so the list must have one.
    OpenPopup(WindowUIName::NumberPad,
              {{Call_NumberPad_SetName, String(TMP_ProductionName.First()->GetText())},
               {Call_NumberPad_SetNumber, _purchaseCount}},
              Timing::AtOnce);
}

void UIShop_TradePopup::Trade() {
    // While a request is open, further clicks are dropped, so a double click does not trade twice.
    if (_request->IsOpen()) return;
    if (_info->Type == Random && _purchaseCount < 1) return SendMessage(Call_Popup_ShowDialog_LackGold);
    // Whether the offer still stands is asked first, so that an outdated one closes the popup
    // instead of complaining about the balance.
    if (CloseIfOffersHaveChanged() || !CanPay()) return;
    SendRequest();
    // Follows the sending, not the answer, so a trade that the server refuses is reported too.
    Report();
}

bool UIShop_TradePopup::CloseIfOffersHaveChanged() {
    const auto change = DateTime::Parse(State::GetInfo(State::Key::RandomShopCheckNextOpenDate).As<String>());
    // Without a readable date the offer counts as still standing. The moment of the change itself
    // already counts as changed.
    if (_info->Type != Random || !change || DateTime::Now() < *change) return false;
    State::Remove(State::Key::RandomShopCheckNextOpenDate);
    ShowToast(TextManager::GetText("ui_randomshop_end"));
    CloseScreen(Timing::AtOnce);
    return true;
}

bool UIShop_TradePopup::CanPay() {
    const auto [goods, price, limit, balance] = DealOf(*_info, *_userData);
    // Skips the balance for `Comomon` prices outside `IsTestedPrice`, such as paid diamonds; a
    // quantity of 0 is refused even then. Otherwise 3 at a price of 300 need a balance of 900.
    const bool isTested = _info->Type != Comomon || IsTestedPrice(price.kind);
    if (_purchaseCount > 0 && (!isTested || balance >= price.count * _purchaseCount)) return true;
    if (_info->Type == Random) ShowToast(TextManager::GetText("ui_popup_lackgold"));
    else ShowToast(Format(TextManager::GetText("ui_popup_lackmaterial"), price.Name()));
    return false;
}

void UIShop_TradePopup::SendRequest() {
    // Generic because the four packets are different types that share `Request->count` and
    // `Response->rewards`. The callback holds the packet, so its response can still be read when
    // the answer comes.
    const auto send = [this](const auto& packet) {
        packet->Request->count = _purchaseCount;
        _request->Send(packet, Callback(this, [this, packet] { Finish(packet->Response->rewards); }));
    };
    switch (_info->Type) {
    case Random: return send(New<Packet_ShopRandom>(_info->ItemInfo->data_id));
    case Comomon: return send(New<Packet_ShopExchange>(_info->TableShop->index));
    case HolloweenPumpkin: return send(New<Packet_ShopEvent>(_info->TablePumpkinShop->id));
    case ItemExchange: return send(New<Packet_ShopExchangeItem>(_info->TableItem->index));
    }
}

void UIShop_TradePopup::Report() {
    const auto analytics = GameAnalyticsManager::Instance();
    if (_info->Type == HolloweenPumpkin)
        analytics->DesignEvent("Event", "PumpkinShop", "2020Holloween",
                               std::to_string(_info->TablePumpkinShop->goods_id));
    if (_info->Type != Comomon) return;
    SendMessage(Call_Corvane_Event_Exchange, _info->TableShop);
    if (_info->TableShop->price_id == ID_Item::Event_Watermelon)
        analytics->DesignEvent("Event", "Exchnage", "2020Tessaria", std::to_string(_info->TableShop->goods_id));
}

void UIShop_TradePopup::Finish(const List<Ref<RewardInfo>>& rewards) {
    // Worked out before the popup closes, as it depends on `_info`. For the other types a lobby
    // background is listed among the ordinary rewards.
    const String presentation = _info->Type == Comomon ? PresentationOf(rewards) : nullptr;
    CloseScreen(Timing::AtOnce);
    if (presentation.IsEmpty()) ShowRewards(rewards);
    else OpenPopup(presentation);
}
