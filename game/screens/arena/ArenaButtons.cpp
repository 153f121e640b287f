/*
 * Handles the buttons that two arenas share, with `_pvp3vs3` choosing the packet, message or shop
 * behind a press. Popups are opened with a message that hands them their data or mode. The refresh
 * button also keeps a price, worked out anew from the standing when user data comes in, and a
 * short lock after a request. Two of the buttons react to tutorial messages as well as to presses.
 */
#include "game/screens/arena/ArenaButtons.h"

#include "engine/anim/Tween.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

void UIPvP_Button_ReflashButton::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    // Without a standing `UpdateInfo` leaves this state alone, so until one is there the group
    // arena shows the free look.
    Free->SetActive(_pvp3vs3);
    Gold->SetActive(false);
    Disable->SetActive(false);
}

void UIPvP_Button_ReflashButton::SetUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void UIPvP_Button_ReflashButton::UpdateUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void UIPvP_Button_ReflashButton::UpdateInfo() {
    const auto standing = ArenaTeams::GetStanding(_userData, _pvp3vs3);
    if (!standing) return;
    _cost = GameUtil::GetPvPListRefleshCost(standing->DailyEnemyRefreshCount);
    Free->SetActive(_cost < 1);
    Gold->SetActive(_cost >= 1);
    GoldValue->SetText(GameUtil::ToGoldText(_cost));
}

void UIPvP_Button_ReflashButton::OnClickImpl() {
    // The overlay doubles as the lock: while it shows, a press sends nothing.
    if (Disable->IsActive()) return;
    // A price of 50 with 30 gold opens the dialog and ends here, with no request and no lock.
    if (_cost > 0 && _userData->Gold < _cost) return SendMessageImmediate(Call_Popup_ShowDialog_LackGold);

    if (_pvp3vs3) SendMessage(Request_Net_Packet, New<Network::Packet_GroupArenaEnemies>());
    else SendMessage(Request_Net_Packet, New<Network::Packet_PvP_Enemies>());
    // The lock runs on real time from the request, whether or not a reply has come.
    Disable->SetActive(true);
    After(this, Delay, Clock::Real, [this] { Disable->SetActive(false); });
}

void UIPvP_Button_History::OnClickImpl() {
    OpenPopup(WindowUIName::PvP_History, {{_pvp3vs3 ? Event_PvP3vs3_SetHistory : Event_PvP_SetHistory}});
}

void UIPvP_Button_Ranking::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Call_Tutorial_PvP_RankingUI);
}

void UIPvP_Button_Ranking::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID == Call_Tutorial_PvP_RankingUI) OnClickImpl();
}

void UIPvP_Button_Ranking::OnClickImpl() {
    OpenPopup(WindowUIName::PvP_Ranking, {{_pvp3vs3 ? Event_PvP3vs3_RankingWindow_Set : Event_PvP_RankingWindow_Set,
                                           ArenaTeams::GetStanding(_userData, _pvp3vs3)}});
}

void UIPvP_Button_PvPShop::OnClickImpl() {
    using Trade = UIShopWindow_Trade_ListCommon_TradeType;
    OpenPopup(WindowUIName::ShopPopup, {{Event_Shop_Popup_Set_Type, _pvp3vs3 ? Trade::Arena_33 : Trade::Arena}});
}

void UIPvP_Button_TeamSetting::OpenTeams(const Ref<Data_User>& user, bool pvp3vs3, const Any& enemy) {
    using Key = UIStateInfoManager::Key;
    // Stored before the screen is opened, so that the standing is in place when the screen starts.
    UIStateInfoManager::SetInfo(pvp3vs3 ? Key::TeamUI_PvP3vs3_Data : Key::TeamUI_PvP_Data,
                                ArenaTeams::GetStanding(user, pvp3vs3));
    if (pvp3vs3 && enemy) OpenScreen(WindowUIName::Team_Main, {{Event_PvP3vs3Team_EnemyTeamInfo, enemy}});
    else OpenScreen(WindowUIName::Team_Main);
}

void UIPvP_Button_TeamSetting::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Call_Tutorial_PvP_TeamSettingUI);
    // Decided once, when the listeners are added, so `_pvp3vs3` has to be set by then. `OnMessage`
    // can therefore pass true for this message without testing the flag.
    if (_pvp3vs3) AddListener(Call_Tutorial_ToPvP3vs3Team);
}

void UIPvP_Button_TeamSetting::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID == Call_Tutorial_PvP_TeamSettingUI) OnClickImpl();
    if (msgID == Call_Tutorial_ToPvP3vs3Team) OpenTeams(_userData, true, _userData->PvP3vs3Data);
}

void UIPvP_Button_TeamSetting::OnClickImpl() {
    OpenTeams(_userData, _pvp3vs3);
}
