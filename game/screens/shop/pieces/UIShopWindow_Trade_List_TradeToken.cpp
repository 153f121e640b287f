/*
 * Fills a list with an entry for each value of GradeSort, and each entry shows its grade's token
 * and opens the trade popup.
 */
#include "game/screens/shop/pieces/UIShopWindow_Trade_List_TradeToken.h"

#include "engine/object/Enum.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/screens/shop/exchange/UIShopWindow_Trade.h"
#include "game/tables/ItemTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"

using GradeSort = UIShopWindow_Trade::GradeSort;

void UIShopWindow_Trade_List_TradeToken::AwakeImpl() {
    UIListHorizontal::AwakeImpl();
    Refill({{107, -108}, {212, 214}, 2}, EnumValues<GradeSort>());
}

void UIShopWindow_Trade_List_Item_TradeToken::UpdateInfo() {
    // The value serves as an index and as an offset: 2 takes the third colour, the third mark and
    // the item CommonToken + 2.
    const int grade = int(_data.To<GradeSort>());
    Image_Background->SetColor(Colors_Back[grade]);
    Image_Mark->Sprite = Sprites_Mark[grade];
    const auto token = Table_Manager::Instance()->GetData<Table_Item>(ID_Item::CommonToken + grade);
    TMP_Name->SetEnabled(bool(token));
    if (token) TMP_Name->SetText(TextManager::GetText(token->item_name));
}

// UIShopTrade_List_AddPiece clears its row on this message and does not read the grade.
void UIShopWindow_Trade_List_Item_TradeToken::OnClickImpl() {
    OpenPopup(WindowUIName::ShopTokenTradePopup, {{MessageID::Event_Shop_Enter_TradePopup, _data}});
}
