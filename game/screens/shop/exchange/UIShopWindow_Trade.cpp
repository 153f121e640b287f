/*
 * Switches between the exchanges and sets each one up when it is first needed. A tab button
 * doesn't change the window directly: it sends a message with its tab, and the window and all tab
 * buttons react to that message on their own. Forced switches take the same path and are sorted
 * out by the ForcedSwitch that each receiver owns. The grade buttons work alike with a message of
 * their own.
 */
#include "game/screens/shop/exchange/UIShopWindow_Trade.h"

#include "game/player/Data_User.h"
#include "game/screens/shop/exchange/ExchangeLists.h"
#include "game/ui/widgets/Showing.h"

using enum MessageID;
using TradeTab = UIShopWindow_Trade::TradeTab;

namespace {

/// The tab of a switch, ordinary or forced, unless it is swallowed.
std::optional<TradeTab> SwitchIn(MessageID msgID, const Any& data, ForcedSwitch& forced) {
    // Other messages leave before Admits is asked, so they can't affect the forced state.
    if (msgID != Event_Shop_Click_TradeTap && msgID != Event_Shop_ForceClick_TradeTap) return std::nullopt;
    return forced.Admits(msgID == Event_Shop_ForceClick_TradeTap) ? data.As<TradeTab>() : std::nullopt;
}

} // namespace

void UIShopWindow_Trade::AwakeImpl() {
    UIShopWindowBase::AwakeImpl();
    // Sent as a message and not as a call to ShowTab, so that the tab buttons can mark the same
    // tab.
    SendMessage(Event_Shop_Click_TradeTap, TradeTab::Random);
    _isListSet = List<bool>::Filled(ListTrade.Count());
}

void UIShopWindow_Trade::AddMessageListener() {
    UIShopWindowBase::AddMessageListener();
    AddListener({Event_Shop_Click_TradeTap, Event_Shop_ForceClick_TradeTap});
}

void UIShopWindow_Trade::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIShopWindowBase::OnMessage(msgID, sender, data);
    if (const auto tab = SwitchIn(msgID, data, _isForceChange)) ShowTab(int(*tab));
}

void UIShopWindow_Trade::ShowTab(int tab) {
    ShowOnly(ListTrade, tab);
    // The list of pages may be shorter than the enum, and a page may be none.
    if (!ListTrade.HasIndex(tab) || !ListTrade[tab]) return;
    const auto list = ListTrade[tab]->GetComponent<UIShopWindow_Trade_ListCommon>();
    // The flag is set only when the page has such a list. The first visit hands over the player's
    // data, and later visits leave the list as it is.
    if (list && !std::exchange(_isListSet[tab], true)) list->UserDataSet(_userData);
}

void UIShopWindow_Trade_Tab::AddMessageListener() {
    ShopTabButton::AddMessageListener();
    AddListener({Event_Shop_Click_TradeTap, Event_Shop_ForceClick_TradeTap});
}

void UIShopWindow_Trade_Tab::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ShopTabButton::OnMessage(msgID, sender, data);
    const auto tab = SwitchIn(msgID, data, _isForceChange);
    if (!tab) return;
    // Kept even when another tab was chosen, because OnClickImpl compares against it to ignore a
    // click on the open tab.
    _curTap = *tab;
    ShowChosen(_curTap == Tap);
}

void UIShopWindow_Trade_Tab::OnClickImpl() {
    if (_curTap != Tap) SendMessage(Event_Shop_Click_TradeTap, Tap);
}

void UIShopWindow_Trade_Sort::AddMessageListener() {
    ShopTabButton::AddMessageListener();
    AddListener(Event_Shop_Click_TradeSort);
}

void UIShopWindow_Trade_Sort::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ShopTabButton::OnMessage(msgID, sender, data);
    if (msgID != Event_Shop_Click_TradeSort) return;
    // A message without a grade keeps the current one.
    _curSort = data.As<UIShopWindow_Trade::GradeSort>().value_or(_curSort);
    ShowChosen(_curSort == Sort);
}

void UIShopWindow_Trade_Sort::OnClickImpl() {
    if (_curSort != Sort) SendMessage(Event_Shop_Click_TradeSort, Sort);
}

void UIShopWindow_Token::OnEnable() {
    // The data is tested first, so an early call doesn't use up the flag and a later OnEnable can
    // still build the list.
    if (_userData && !std::exchange(_isInit, true)) List->SetListInfo(_userData);
}

void UIShopWindow_SpecialTrade::OnEnable() {
    // Same order as in UIShopWindow_Token: the flag may only be set once there is data to build
    // from.
    if (_userData && !std::exchange(_isInit, true)) List->SetListInfo(_userData);
}
