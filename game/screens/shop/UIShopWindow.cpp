/*
 * Switches the shop's tabs by message: a click on a tab button merely sends
 * `Event_Shop_Click_Tap`, and the windows, the buttons and the side panels change when that
 * message arrives. A forced switch reaches the buttons and panels but not `UIShopWindow`, which
 * does not listen for it here. The player's data takes another path, from `UIShopWindow` to the
 * windows in its list.
 */
#include "game/screens/shop/UIShopWindow.h"

#include "game/core/TextManager.h"
#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/widgets/Showing.h"

using enum MessageID;

namespace {

using Action = GameAnalyticsManager::Event2;

// The packages are reported as the lobby, and the exchanges not at all.
constexpr std::pair<UIShopWindow_Tap, Action> ReportedTabs[] = {
    {UIShopWindow_Tap::Lobby, Action::Lobby},         {UIShopWindow_Tap::Package, Action::Lobby},
    {UIShopWindow_Tap::StarLight, Action::StarLight}, {UIShopWindow_Tap::Bosster, Action::Bosster},
    {UIShopWindow_Tap::Meteor, Action::Meteor},       {UIShopWindow_Tap::Locker, Action::Storage},
};

bool IsPurchase(const Ref<Network::Packet_Base>& packet) {
    using enum Network::PacketID;
    // Data that is no packet arrives here as null, since `OnMessage` tries the cast on whatever
    // message it gets.
    return packet &&
           List<Network::PacketID>{ShopGeneral, ShopExchange, ShopEvent, ShopRandom}.Contains(packet->PacketID);
}

/// The tab of a switch, ordinary or forced, unless it is swallowed.
std::optional<UIShopWindow_Tap> SwitchIn(MessageID msgID, const Any& data, ForcedSwitch& forced) {
    if (msgID != Event_Shop_Click_Tap && msgID != Event_Shop_ForceClick_Tap) return std::nullopt;
    // `Admits` changes its state, so other messages must have been turned away before it is asked.
    // After a forced switch to Meteor, an ordinary one to Lobby is dropped and the next ordinary
    // one to Package goes through. Two forced ones in a row both pass.
    return forced.Admits(msgID == Event_Shop_ForceClick_Tap) ? data.As<UIShopWindow_Tap>() : std::nullopt;
}

} // namespace

void UIShopWindow::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_Shop_Click_Tap);
}

void UIShopWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != Event_Shop_Click_Tap) return;
    if (const auto tap = data.As<Tap>()) ShowWindow(*tap);
}

void UIShopWindow::ShowWindow(Tap tap) {
    // The tab's number is the index into `ListWindow`, so the two orders must change together.
    ShowOnly(ListWindow, int(tap));
    if (tap != Tap::Lobby) SendMessage(Call_Audio_Stop_Voice_LastOne);
    if (tap == Tap::Package) SendMessage(Call_Corvane_Event, "open_payment");
}

void UIShopWindow::SetUserData(const Ref<Data_User>& userData) {
    UIBase::SetUserData(userData);
    // Reads `_userData`, so the base has to take the new data first.
    HandOutUserData();
}

void UIShopWindow::UpdateUserData(const Ref<Data_User>& userData) {
    UIBase::UpdateUserData(userData);
    HandOutUserData();
}

void UIShopWindow::HandOutUserData() {
    // Windows that are switched off get the data too, and objects without a `UIShopWindowBase` are
    // passed over.
    for (const Ref<GameObject>& object : ListWindow)
        if (const auto window = object->GetComponent<UIShopWindowBase>()) window->UserDataSet(_userData);
}

void UIShopWindowBase::UserDataSet(const Ref<Data_User>& userData) {
    _userData = userData;
}

void ShopTabButton::ShowChosen(bool chosen) {
    if (On) On->SetActive(chosen);
    if (Off) Off->SetActive(!chosen);
}

void UIShop_Button_Tap::AddMessageListener() {
    ShopTabButton::AddMessageListener();
    AddListener({Event_Shop_Click_Tap, Event_Shop_ForceClick_Tap});
}

void UIShop_Button_Tap::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ShopTabButton::OnMessage(msgID, sender, data);
    const auto tap = SwitchIn(msgID, data, _isForced);
    if (!tap) return;
    // This is the tab chosen in the shop, not the one this button stands for. A swallowed switch
    // leaves it and the button's face as they were.
    _curTap = *tap;
    ShowChosen(_curTap == Tap);
    SetAnalytics(_curTap);
    if (msgID == Event_Shop_Click_Tap) SendMessageImmediate(Call_ContentNotice_Update);
}

void UIShop_Button_Tap::OnClickImpl() {
    // Clicking the chosen tab again does nothing. `_curTap` is not set here but when the message
    // comes back to `OnMessage`.
    if (_curTap != Tap) SendMessage(Event_Shop_Click_Tap, Tap);
}

void UIShop_Button_Tap::SetAnalytics(UIShopWindow_Tap tap) {
    for (const auto& [reported, action] : ReportedTabs)
        if (reported == tap)
            GameAnalyticsManager::Instance()->DesignEvent(GameAnalyticsManager::Event1::Shop, action, "On");
}

void UIShopTapWindow::OnFirstFrame() {
    // A panel that starts out visible is treated as if its tab had just been chosen, so the Lobby
    // panel sends its initial message without waiting for a switch.
    if (Window->IsActive()) Follow(Tap);
}

void UIShopTapWindow::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Shop_Click_Tap, Event_Shop_ForceClick_Tap, Response_Net_Packet});
}

void UIShopTapWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (const auto tap = SwitchIn(msgID, data, _isForced)) Follow(*tap);
    // The test for Lobby keeps the panels of other tabs from showing the same toast for one
    // purchase.
    if (Tap == UIShopWindow_Tap::Lobby && Window->IsActive() && IsPurchase(data.As<Network::Packet_Base>()))
        ShowToast(TextManager::GetText("ui_shop_purchase_succeed"), Timing::AtOnce);
}

void UIShopTapWindow::Follow(UIShopWindow_Tap tap) {
    Window->SetActive(tap == Tap);
    // `std::exchange` must stay last in the condition: placed earlier, a switch to another tab
    // would use up `_init`, and the message would not be sent once Lobby is shown.
    if (tap == Tap && Tap == UIShopWindow_Tap::Lobby && !std::exchange(_init, true))
        SendMessage(Call_Shop_Init_DiaWindow);
}
