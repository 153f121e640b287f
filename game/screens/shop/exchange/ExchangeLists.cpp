/*
 * Fills the shop's lists of exchanges with cards and passes a tapped card on to the trade popup.
 * Rows of two different tables are turned into `ShopExchangeInfo`, which the card reads without
 * caring which table it came from, apart from choosing the popup's type. The purchases are copied
 * into it, so a list is built again when the player's data changes. For `Sorvel`, the list of the
 * shop hands the work to the list of the chosen grade.
 */
#include "game/screens/shop/exchange/ExchangeLists.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/player/Data_User.h"
#include "game/screens/shop/UIShop_TradePopup.h"
#include "game/tables/ItemTables.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/Showing.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;
using ExchangeInfo = UIShopWindow_Trade_List_ItemCommon::ShopExchangeInfo;
using TradeType = UIShopWindow_Trade_ListCommon::TradeType;

namespace {

// A grade's number is added to this: the grade with the value 2 is on page 5.
constexpr int FirstGradePage = 3;

/// The pages 4 and 5, which the numbers of these two shops would name, are those of grades.
int PageOf(TradeType type) {
    // For the other shops the enumerator's value is itself the page in the table, so renumbering
    // them would show the wrong rows.
    if (type == TradeType::Arena_33) return 9;
    if (type == TradeType::ThanksGiving) return 102;
    return int(type);
}

List<Ref<Table_Shop_exchange>> RowsOfPage(int page) {
    return Table_Manager::Instance()->GetDataList(&Table_Shop_exchange::page_type, page);
}

} // namespace

// Needs the player's data, from which it takes the purchases. A later purchase does not show until
// a new info is made. `Type` stays `Normal` and `TableItem` null.
ExchangeInfo::ShopExchangeInfo(const Ref<Table_Shop_exchange>& row, const Ref<Data_User>& userData)
    : SellType(row->sell_type), Purchase(userData->GetExchangeShopPurchaseCount(row->index)),
      SellCount(row->sell_count), PriceType(row->price_type), PriceID(row->price_id), PriceValue(row->price_count),
      GoodsType(row->goods_type), GoodsID(row->goods_id), GoodsCount(row->goods_count), UserData(userData),
      TableNormal(row) {}

// These rows have no limit of sale, so `SellType`, `SellCount` and `Purchase` stay 0. Both sides
// of the exchange are items, hence the fixed kinds.
ExchangeInfo::ShopExchangeInfo(const Ref<Table_Item_exchange>& row, const Ref<Data_User>& userData)
    : Type(Type_Exchange::Item), PriceType(ID_Currency::Item), PriceID(row->price_id), PriceValue(row->price_count),
      GoodsType(ID_Currency::Item), GoodsID(row->goods_id), GoodsCount(row->goods_count), UserData(userData),
      TableItem(row) {}

PurchaseLimit ExchangeInfo::Limit() const {
    return {SellType, SellCount, Purchase};
}

void UIShopWindow_Trade_List_ItemCommon::UpdateInfo() {
    const auto info = _data.As<ShopExchangeInfo>();
    info->Limit().ShowOn(TMP_Stock);
    TMP_Cost->SetText(GameUtil::NumberToText(info->PriceValue));
    TMP_Name->SetText(Format("{0} x{1}", GameUtil::GetRewardName(info->GoodsType, info->GoodsID),
                             GameUtil::NumberToText(info->GoodsCount)));
    Slot_Prod->Set(info->GoodsType, info->GoodsID, info->GoodsCount);
    // The amount is left at 0 here because `TMP_Cost` shows the price.
    Slot_Price->Set(info->PriceType, info->PriceID, 0);

    const bool isSoldOut = info->Limit().IsReached();
    SetAllActive({SoldOut, SoldOutBack}, isSoldOut);
    // Being sold out takes precedence: a card that is both sold out and locked shows no lock, but
    // its button is off for either reason.
    SetAllActive(GuildLock, !isSoldOut && info->GuildLevelLock);
    Button->Interactable = !isSoldOut && !info->GuildLevelLock;
}

void UIShopWindow_Trade_List_ItemCommon::OnClickImpl() {
    using enum UIShop_TradePopup::PopupType;
    const auto info = _data.As<ShopExchangeInfo>();
    const auto offer = New<UIShop_TradePopup::ProductionInfo>();
    // Tells the popup which of the two table references to follow; the other one is null.
    offer->Type = info->Type == ShopExchangeInfo::Type_Exchange::Item ? ItemExchange : Comomon;
    offer->CostType = info->PriceType;
    offer->CostID = info->PriceID;
    offer->TableShop = info->TableNormal;
    offer->TableItem = info->TableItem;
    UIShop_TradePopup::Open(offer);
}

// `guildLevel` matters for `Guild` alone; for another shop, every row of its page is returned.
List<Ref<Table_Shop_exchange>> ExchangeList::RowsOf(TradeType type, int guildLevel) {
    return RowsOfPage(PageOf(type)).FindAll([&](const Ref<Table_Shop_exchange>& row) {
        return type != TradeType::Guild || row->guild_level == guildLevel;
    });
}

void ExchangeList::ShowRows(const List<Ref<Table_Shop_exchange>>& rows, bool guildLevelLock) {
    const List<Ref<ExchangeInfo>> infos;
    for (const Ref<Table_Shop_exchange>& row : rows) {
        infos.Add(New<ExchangeInfo>(row, _userData));
        // The lock applies to the whole list, so a caller that shows a guild level not yet reached
        // passes it once for all rows.
        infos.Last()->GuildLevelLock = guildLevelLock;
    }
    Refill(Cards, SoldOutLast(infos, [](const Ref<ExchangeInfo>& info) { return info->Limit().IsReached(); }));
}

void UIShopWindow_Trade_ListGradeCommon::SetListInfo(const Ref<Data_User>& userData) {
    _userData = userData;
    // Without data the old cards stay, since an info cannot be made without a player.
    if (userData) ShowRows(InShelfOrder(RowsOfPage(FirstGradePage + int(Type))));
}

void UIShopWindow_Trade_ListGradeCommon::UpdateUserData(const Ref<Data_User>& userData) {
    ExchangeList::UpdateUserData(userData);
    // Looks at the parents as well: a grade's list may be switched on itself while the list around
    // it is hidden, and is then not rebuilt.
    if (GetGameObject()->IsActiveInTree()) SetListInfo(userData);
}

void UIShopWindow_Trade_ListCommon::UserDataSet(const Ref<Data_User>& userData) {
    _userData = userData;
    SetListInfo();
}

void UIShopWindow_Trade_ListCommon::AddMessageListener() {
    ExchangeList::AddMessageListener();
    // The two messages concern one shop each, so lists of other shops do not register for them
    // here.
    if (Type == TradeType::Guild) AddListener(Event_shop_Click_GuildLevel_Tap);
    if (Type == TradeType::Sorvel) AddListener(Event_Shop_Click_TradeSort);
}

void UIShopWindow_Trade_ListCommon::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ExchangeList::OnMessage(msgID, sender, data);
    if (msgID == Event_shop_Click_GuildLevel_Tap) {
        const int level = data.As<int>().value_or(_curGuildLevel);
        // `std::exchange` stores the new level and returns the old one: going from 1 to 2 rebuilds
        // the list, while choosing 2 again, or a message without a level, does not.
        if (std::exchange(_curGuildLevel, level) != level) SetListInfo();
    } else if (msgID == Event_Shop_Click_TradeSort) {
        _curSort = data.As<UIShopWindow_Trade::GradeSort>().value_or(_curSort);
        SetListInfo();
    }
}

void UIShopWindow_Trade_ListCommon::UpdateUserData(const Ref<Data_User>& userData) {
    ExchangeList::UpdateUserData(userData);
    // The list of a grade follows the player's data by itself.
    if (GetGameObject()->IsActive() && Type != TradeType::Sorvel) SetListInfo();
}

void UIShopWindow_Trade_ListCommon::SetListInfo() {
    // A level or grade chosen before the data arrives is kept, and takes effect when `UserDataSet`
    // calls this again.
    if (!_userData) return;
    if (Type != TradeType::Sorvel) return ShowRows(RowsOf(Type, _curGuildLevel));
    for (int grade = 0; grade < GradeList.Count(); ++grade)
        GradeList[grade]->GetGameObject()->SetActive(grade == int(_curSort));
    // Filled after it has been switched on. A choice beyond the end of `GradeList` leaves all of
    // them hidden and fills none.
    if (GradeList.HasIndex(int(_curSort))) GradeList[int(_curSort)]->SetListInfo(_userData);
}

void UIShopWindow_SpecialTrade_List::SetListInfo(const Ref<Data_User>& userData) {
    // Data given here counts only if there is none yet, which is why `UserDataSet` assigns
    // `_userData` before it calls this.
    if (!_userData) _userData = userData;
    const auto rows = Table_Manager::Instance()->GetDataList<Table_Item_exchange>();
    // Gives `InShelfOrder` the rows by ascending index, whatever order the table returns.
    rows.Sort([](const auto& left, const auto& right) { return left->index < right->index; });
    const List<Ref<ExchangeInfo>> infos;
    for (const Ref<Table_Item_exchange>& row : InShelfOrder(rows)) infos.Add(New<ExchangeInfo>(row, _userData));
    // Skips the step of `ShowRows` that moves sold-out cards to the end, as these infos carry no
    // limit.
    Refill(Cards, infos);
}

void UIShopWindow_SpecialTrade_List::UserDataSet(const Ref<Data_User>& userData) {
    _userData = userData;
    SetListInfo(userData);
}

void UIShopWindow_SpecialTrade_List::UpdateUserData(const Ref<Data_User>& userData) {
    ExchangeList::UpdateUserData(userData);
    // A hidden list is not rebuilt by an update.
    if (GetGameObject()->IsActive()) SetListInfo(userData);
}
