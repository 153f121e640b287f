/*
 * Keeps two records of marks up to date from the messages it hears and passes them on. Messages
 * deliver the player, the guild and the pass, which are stored here; the update methods then work
 * out the marks from them. Results go out as broadcasts or as answers to requests. The shop goods
 * are grouped at the intro, before the shop rules can find any.
 */
#include "game/ui/badges/ContentNoticeController.h"

#include "game/core/SaveManager.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/records/EventRecords.h"
#include "game/player/Data_User.h"
#include "game/player/guild/Data_Guild.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

/// Every player has these tracks from the start.
void MarkFirstMusicAsSeen() {
    // These are the entries that HasNewMusic looks for, as text because the saved list holds
    // strings.
    for (const char* track : {"1", "2", "3", "4"})
        SaveManager::AddStringListItem(SaveManager::Key::New_LobbyBGM, track);
}

} // namespace

void ContentNoticeController::AwakeImpl() {
    MessageListener::AwakeImpl();
    _noticeInfo->SetCheck(Type_ContentNotice::Legacy_Box, true);
}

void ContentNoticeController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_Intro_Show, Event_Info_UserData, Event_InfoUpdate_UserData, Event_Net_UpdateGuildData,
                 Event_Login_SyncEnd, Event_UI_Show, Request_Notice_ContentInfo, Request_Notice_ContentWarningInfo,
                 Response_EventMission_RewardEnableCheck, Response_Net_Packet, Call_ContentNotice_Update});
}

void ContentNoticeController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_Intro_Show: IndexShopGoods(); return MarkFirstMusicAsSeen();
    case Event_Info_UserData:
        // Later deliveries are ignored; changes to the player arrive as Event_InfoUpdate_UserData
        // and are read from the object kept here.
        if (_userData) return;
        _userData = data.As<Data_User>();
        // The marks are worked out but not broadcast here. They go out with the next update of the
        // player, shown screen or request.
        if (_userData) UpdateAll();
        return;
    case Event_InfoUpdate_UserData:
        if (!_userData) return;
        UpdateAll();
        return Broadcast();
    // Only stored: the mark for waiting members follows with the next UpdateNoticeInfo.
    case Event_Net_UpdateGuildData: _guildData = data.As<Data_Guild>(); return;
    case Event_Login_SyncEnd:
        MarkFirstMusicAsSeen(); // at a first start's title there was no player yet to store it for
        UpdateNoticeInfo();
        return UpdateWarningNoticeInfo();
    case Event_UI_Show: return Broadcast();
    case Request_Notice_ContentInfo: return SendMessageImmediate(Response_Notice_ContentInfo, _noticeInfo);
    case Request_Notice_ContentWarningInfo:
        return SendMessageImmediate(Response_Notice_ContentWarningInfo, _noticeWarningInfo);
    case Response_Net_Packet:
        if (const auto packet = data.As<Network::Packet_GameContens>()) {
            // The pass rule reads this record, so it must be stored before the marks are worked
            // out again.
            _lustrelPassContentInfo = packet->Response->lustrel_pass;
            UpdateNoticeInfo();
        }
        return;
    case Call_ContentNotice_Update: UpdateNoticeInfo(); return SendMessage(Event_Notice_ContentInfo, _noticeInfo);
    default: return;
    }
}

void ContentNoticeController::IndexShopGoods() {
    // Without this, a second intro would add each of the goods to its place again.
    _shopInfo.Clear();
    for (const Ref<Table_Shop>& goods : Table_Manager::Instance()->GetDataList<Table_Shop>())
        _shopInfo.GetOrAdd(Type_ShopPlace(goods->place_type)).Add(goods);
}

void ContentNoticeController::UpdateAll() {
    UpdateNoticeInfo();
    UpdateWarningNoticeInfo();
    // The goals of the event are worked out here and not in UpdateNoticeInfo, so the paths that
    // call only the latter leave their marks as they are.
    UpdateEventGoalUser(_userData->AttendanceInfo->goal_day, _userData->AttendanceInfo->goal_reward_ids);
}

void ContentNoticeController::Broadcast() {
    SendMessage(Event_Notice_ContentInfo, _noticeInfo);
    SendMessage(Event_Notice_ContentWarningInfo, _noticeWarningInfo);
}
