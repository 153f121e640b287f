/*
 * Shows how many shop tokens and coins the player holds. A table links each shop type to the
 * currency kind and item that it takes. UIShop_CommonToken keeps one current type, set by a shop
 * message or worked out from the price of an opened offer, and looks its token up in that table.
 * UIShop_Tokens has no type and fills a fixed set of labels. Both write their labels again on
 * every update of the player's data.
 */
#include "game/screens/shop/exchange/TokenBars.h"

#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/player/Data_User.h"
#include "game/screens/shop/UIShop_TradePopup.h"
#include "game/tables/ShopTables.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;
using TradeType = UIShopWindow_Trade_ListCommon_TradeType;

namespace {

constexpr int HarvestToken = 20002;

constexpr struct {
    TradeType type;
    int kind;
    // 0 means that the kind alone names the token, so the price's id is not compared.
    int item;
} Tokens[] = {
    {TradeType::Arena, ID_Currency::PvPCoin, 0},
    {TradeType::Guild, ID_Currency::GuildCoin, 0},
    {TradeType::Sorvel, ID_Currency::Item, ID_Item::CommonToken},
    {TradeType::Arena_33, ID_Currency::Arena3Coin, 0},
    {TradeType::ThanksGiving, ID_Currency::Item, HarvestToken},
};

TradeType TypeOfPrice(const Table_Shop_exchange& row) {
    // An item price has to match by id as well: price type Item with id 20002 gives ThanksGiving,
    // while PvPCoin gives Arena whatever its id.
    for (const auto& token : Tokens)
        if (token.kind == row.price_type && (token.item == 0 || token.item == row.price_id)) return token.type;
    // Item prices with an id that the table lacks, and unlisted currencies, end here.
    return TradeType::Sorvel;
}

} // namespace

void UIShop_CommonToken::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Shop_Popup_Set_Type, Event_Shop_TradePopUp_Enter});
}

void UIShop_CommonToken::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Empty unless the message carries an offer, so it can be taken before the message is known.
    const auto offer = data.As<UIShop_TradePopup::ProductionInfo>();
    if (msgID == Event_Shop_Popup_Set_Type) Type = data.As<TradeType>().value_or(Type);
    else if (offer && offer->TableShop) Type = TypeOfPrice(*offer->TableShop);
    else return;
    SetTokenInfo();
}

void UIShop_CommonToken::UpdateUserData(const Ref<Data_User>& userData) {
    UIBase::UpdateUserData(userData);
    SetTokenInfo();
}

void UIShop_CommonToken::SetTokenInfo() {
    for (const auto& token : Tokens) {
        // Before the player's data arrives nothing is drawn; UpdateUserData then calls this again
        // with the type chosen meanwhile.
        if (token.type != Type || !_userData) continue;
        Slot->Set(token.kind, token.item, 0);
        TMP_Count->SetText(std::to_string(_userData->GetCurrentcyCount(token.kind, token.item)));
    }
}

void UIShop_Tokens::SetUserData(const Ref<Data_User>& userData) {
    UIBase::SetUserData(userData);
    SetTokenAmount();
}

void UIShop_Tokens::UpdateUserData(const Ref<Data_User>& userData) {
    UIBase::UpdateUserData(userData);
    SetTokenAmount();
}

void UIShop_Tokens::SetTokenAmount() {
    // Relies on the item ids of the grades following one another: label 0 counts CommonToken,
    // label 2 counts CommonToken + 2.
    for (int grade = 0; grade < TMPs_TokenAmount.Count(); ++grade)
        TMPs_TokenAmount[grade]->SetText(std::to_string(_userData->GetItemCount(ID_Item::CommonToken + grade)));
    if (TMP_TokenArena) TMP_TokenArena->SetText(GameUtil::ToNumberText(_userData->PvPCoin));
    if (TMP_TokenGuild) TMP_TokenGuild->SetText(GameUtil::ToNumberText(_userData->GuildCoin));
}
