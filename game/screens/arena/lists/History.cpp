/*
 * Requests the player's last fights, lists them and opens the statistics saved with each. A window
 * event makes the list send a packet, and the answer returns to the same OnMessage, where the
 * packet's type tells the arena. Each info keeps its statistics as raw JSON, which is parsed only
 * on a tap. One battle travels to the popup in the message itself, while the matches of a 3vs3
 * fight are also left in UIStateInfoManager, together with the index of the one shown.
 */
#include "game/screens/arena/lists/History.h"

#include "engine/types/Json.h"
#include "game/battle/messages/Msg_BattleStaistics.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/player/OrDefault.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

using State = UIStateInfoManager;
using Statistics = Ref<Msg_BattleStaistics>;

/// None for a text that is no such JSON. The server keeps whatever a device has sent it.
template <class T>
T TryRead(const String& json) {
    // Only a FormatError is turned into null, anything else passes through. T must be
    // constructible from nullptr, as the Ref and the List read here are.
    try {
        return Json::Read<T>(json.Str());
    } catch (const FormatError&) {
        return nullptr;
    }
}

void ForgetMatches() {
    State::Remove(State::Key::PvP3vs3_Staistics);
    State::Remove(State::Key::PvP3vs3_Staistics_Index);
}

void OpenBattle(const Statistics& battle) {
    if (battle) OpenPopup(WindowUIName::Battle_Staistics, {{Event_BattleStaistics_Info, battle}});
}

void OpenMatches(const List<Statistics>& matches) {
    // Cleared before the check below, so that a fight that cannot be shown does not leave the
    // matches of the one opened before it.
    ForgetMatches();
    // A JSON list can hold null entries. One of them is enough to turn the whole fight down before
    // anything is stored.
    if (matches.IsEmpty() || matches.Contains(nullptr)) return;
    // Stored before the popup opens. The index 0 belongs to matches.First(), which the message
    // carries, so the two must change together.
    State::SetInfo(State::Key::PvP3vs3_Staistics, matches);
    State::SetInfo(State::Key::PvP3vs3_Staistics_Index, 0);
    OpenPopup(WindowUIName::Battle_Staistics,
              {{Event_BattleStaistics_PvP3vs3}, {Event_BattleStaistics_Info, matches.First()}});
}

} // namespace

void UIPvP_History_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener(
        {Event_PvP_SetHistory, Event_PvP3vs3_SetHistory, Response_Net_Packet, Event_TextManager_ChangedLanguage});
}

void UIPvP_History_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    using namespace Network;
    UIListVertical::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_PvP_SetHistory: return SendMessage(Request_Net_Packet, New<Packet_PvP_Histories>());
    case Event_PvP3vs3_SetHistory: return SendMessage(Request_Net_Packet, New<Packet_GroupArenaHistories>());
    case Event_TextManager_ChangedLanguage: return UpdateInfos();
    case Response_Net_Packet:
        // This listener gets the answers to other requests as well. They match neither cast and
        // change nothing.
        if (const auto single = data.As<Packet_PvP_Histories>()) ShowFights(single->Response->pvp_histories, false);
        if (const auto group = data.As<Packet_GroupArenaHistories>()) ShowFights(group->Response->pvp_histories, true);
        return;
    default: return;
    }
}

void UIPvP_History_List::ShowFights(const List<Ref<Network::PVPHistoryInfo>>& fights, bool pvp3vs3) {
    List<Ref<UIPvP_History_ListItem::Info>> infos;
    for (const auto& fight : fights) {
        const auto enemy = OrDefault(fight->enemy);
        const auto info = New<UIPvP_History_ListItem::Info>();
        info->SetPlayer(*enemy);
        info->SetTeams(enemy->battle_teams, pvp3vs3);
        info->Win = fight->win;
        info->ResultStaistics = fight->custom;
        infos.Add(info);
    }
    Empty->SetActive(infos.IsEmpty());
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
}

void UIPvP_History_ListItem::UpdateInfo() {
    const auto info = _data.As<Info>();
    if (!info) return;
    Win->SetActive(info->Win);
    Lose->SetActive(!info->Win);
    ShowPlayer(info);
}

void UIPvP_History_ListItem::OnDestroyImpl() {
    ArenaPlayerRow::OnDestroyImpl();
    // The stored matches last no longer than the rows: the first row destroyed removes them, and
    // the removals after it find nothing left.
    ForgetMatches();
}

void UIPvP_History_ListItem::OnClickImpl() {
    const auto info = _data.As<Info>();
    if (!info) return;
    // The number of teams tells the shape of the JSON, as ShowFights gives a 1vs1 fight exactly
    // one team. One team means a single record, otherwise a list is read.
    if (info->TeamInfos.Count() == 1) OpenBattle(TryRead<Statistics>(info->ResultStaistics));
    else OpenMatches(TryRead<List<Statistics>>(info->ResultStaistics));
}

void UIPvP_History_Button_Detail::Set(const String& resultStaistics) {
    _resultStaistics = resultStaistics;
}

void UIPvP_History_Button_Detail::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Request_BattleStaistics_Info);
}

void UIPvP_History_Button_Detail::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    // The request names no button, so each one that listens receives it, and only the one tapped
    // answers. The mark is taken off in the same step, so a tap gives one answer at most. The
    // message is compared first, or any other message would use the mark up.
    if (msgID != Request_BattleStaistics_Info || !std::exchange(_selected, false)) return;
    if (const auto battle = TryRead<Statistics>(_resultStaistics)) SendMessage(Response_BattleStaistics_Info, battle);
}

void UIPvP_History_Button_Detail::OnClickImpl() {
    // Set before the popup is opened, because the request that comes with it is answered only by a
    // marked button.
    _selected = true;
    OpenPopup(WindowUIName::Battle_Staistics, {{Request_BattleStaistics_Info}});
}
