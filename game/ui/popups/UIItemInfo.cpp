/*
 * Fills a popup with the name, count, explanation and shortcuts of one reward. The reward comes by
 * message and the player's data through `SetUserData`; each arrival tries `Show()`, which draws
 * once both are there, so their order does not matter. An enchant's explanation is put together
 * here from its table row, while the other kinds get theirs from `GameUtil`. Both navigation
 * messages end in `Close`, which lets one request through.
 */
#include "game/ui/popups/UIItemInfo.h"

#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/player/Data_User.h"
#include "game/tables/EquipmentTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/navigation/UICommonItemNavigationList.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

void ShowShortcuts(const Ref<UICommonItemNavigationList>& list, const String& targets, int kind, int id) {
    // Without targets the list is not touched.
    if (!targets.IsEmpty()) list->CreateNaviList(UICommonItemNavigationList::ParseNaviList(targets), kind, id);
}

} // namespace

void UIItemInfo::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Call_ItemInfo_Info, Call_Navigation_Goto, Event_Navigation_SamePlace});
}

void UIItemInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_ItemInfo_Info: _itemInfo = data.As<Msg_ItemInfo>(); return Show();
    case Call_Navigation_Goto: return Close(Timing::AtOnce);
    case Event_Navigation_SamePlace: return Close(Timing::NextFrame);
    default: break;
    }
}

// One shortcut may bring both messages, and a second pop would close the screen below.
void UIItemInfo::Close(Timing timing) {
    if (!std::exchange(_closing, true)) CloseScreen(timing);
}

// Draws anew with the data now held, so that the count is read again. `Show()` tests `_userData`,
// not the argument.
void UIItemInfo::SetUserData(const Ref<Data_User>& userData) {
    Show();
}

void UIItemInfo::Show() {
    if (_itemInfo && _userData) Show(_itemInfo, _userData);
}

void UIItemInfo::Show(const Ref<Msg_ItemInfo>& infoData, const Ref<Data_User>& userData) {
    const int kind = infoData->CurrentcyID;
    const int id = infoData->ItemID;
    const bool isItem = kind == ID_Currency::Item;

    ItemSlot->Set(kind, id, 0);
    ItemCountText->SetActive(isItem);
    // Other kinds empty the text, or the count of an earlier item would stay in it.
    ItemCount->SetText(isItem ? GameUtil::ToNumberText(userData->GetItemCount(id)) : "");
    ItemName->SetText(GameUtil::GetRewardName(kind, id));
    ItemExplanation->SetText(kind == ID_Currency::Enchant ? ExplainEnchant(id)
                                                          : GameUtil::GetRewardExplanation(kind, id));
    ShowShortcuts(NavigationList, GameUtil::GetNavigation(kind, id), kind, id);
    ShowShortcuts(UseNavigationList, GameUtil::GetUseNavigation(kind, id), kind, id);
    SendMessage(Call_Popup_ToPopuppCanvas, GetTransform());
}

String UIItemInfo::ExplainEnchant(int id) const {
    const auto enchant = Table_Manager::Instance()->GetData<Table_Enchant>(id);
    // An id without a row gives an empty explanation.
    if (!enchant) return "";
    const std::pair<int, int> stats[] = {{enchant->attribution1, enchant->attribution1_value},
                                         {enchant->attribution2, enchant->attribution2_value},
                                         {enchant->attribution3, enchant->attribution3_value},
                                         {enchant->attribution4, enchant->attribution4_value}};
    String text = TextManager::GetText(enchant->enchant_explain);
    // A pair counts when its attribution is above zero and its value is not zero. Of (3, 20), (5,
    // -4), (0, 7) and (2, 0) the first two are added, each after a space.
    for (const auto& [attribution, value] : stats)
        if (attribution > 0 && value != 0) text += " " + GetStatString(Type_Attribution(attribution), value);
    return text;
}

String UIItemInfo::GetStatString(Type_Attribution attribution, int value) const {
    // Zero would take the second colour and no plus, as a loss does; `ExplainEnchant` leaves zeros
    // out beforehand.
    return GameUtil::GetStatName(attribution) + (value > 0 ? "<color=#0099FF>+" : "<color=#FF3300>") +
           GameUtil::ToStatValueString(attribution, value, true) + "</color>";
}
