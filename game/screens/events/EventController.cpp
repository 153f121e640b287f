/*
 * Turns server answers into the entries and game events that screens ask for by message. The full
 * attendance answer creates, refreshes or removes entries, while the smaller answers change
 * entries that exist already and then broadcast the map. User data adds the account level entry.
 * The order of the map is the order of the tabs, so entries are added and removed through
 * GetOrAddEntry and RemoveEntry, which keep the map, the places and the gaps in step.
 */
#include "game/screens/events/EventController.h"

#include "engine/draw/Texture.h"
#include "engine/math/Numbers.h"
#include "engine/text/DateTime.h"
#include "game/core/GameDefine.h"
#include "game/core/TextManager.h"
#include "game/core/messages/Msg_WebImage.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/Data_User.h"
#include "game/player/OrDefault.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;
using namespace Network;

namespace {

using Tag = Data_EventBase::EventTag;
using Badge = Type_ContentNotice;

// What a tag needs to become an entry. A key left null leaves that part of the entry unset.
struct EntryKind {
    Tag tag;
    const char* panel;
    Badge badge;
    const char* nameKey = nullptr;
    const char* tabImage = nullptr;
    const char* dateKey = nullptr;
};

constexpr EntryKind EntryKinds[] = {
    {Tag::Attendance_Default, "UIEventPanel_MonthReward", Badge::MonthAttendance, "ui_month_reward",
     "btn_event_check_month_base_1"},
    {Tag::Attendance_Newbie, "UIEventPanel_NewbieAttandence", Badge::Event_NewbieAttendance, "ui_newbie_attandence",
     "btn_event_check_week_beginner_1"},
    {Tag::Attendance_Period, "UIEventPanel_7DaysReward", Badge::Event_PeriodAttendance}, // the server gives the rest
    {Tag::AccountLevel, "UIEventPanel_AccountReward", Badge::UserReward, "ui_account_reward", "btn_event_lv_account_1"},
    {Tag::Goal, "UIEventPanel_MissionWeek", Badge::Event_Goal, "ui_week_event_name", "btn_event_open_beginner_1"},
    {Tag::Roulett, "UIEventPanel_Roulette", Badge::Event_Roulette, "ui_random_box_sub_title",
     "btn_event_special_rullet_1"},
    {Tag::Halloween_Trade, "UIEventPanel_event_HalloweenShop", Badge::Event_Halloween_Trade,
     "event_shop_title_halloween_trade", "btn_event_2020halloween_exchange_1", "ui_event_halloweenshop_final_date"},
    {Tag::Tessaria, "UIEventPanel_event_Tessaria", Badge::Event_Trade, "event_shop_title_2020_tessaria",
     "btn_event_tessarian_exchange_1", "ui_event_ricecake_tessarian_final_date"},
    {Tag::ThanksGiving, "UIEventPanel_Roulette_MoonStone", Badge::Event_Roulette, "event_roulette_2020chuseok_btn",
     "banner_event_ricecake_shop", "ui_event_ricecake_tessarian_final_date"},
    {Tag::Days100, "UIEventPanel_100DaysShop", Badge::Event_Days100, "event_100days_btn",
     "btn_event_2020open100_exchange_1", "ui_event_100daystrade_final_date"},
};

const EntryKind& KindOf(Tag tag) {
    // The tag needs a row in EntryKinds, because the found position is dereferenced as it is.
    return *std::ranges::find(EntryKinds, tag, &EntryKind::tag);
}

void WriteTexts(const Ref<Data_EventBase>& entry) {
    const EntryKind& kind = KindOf(entry->Tag);
    // Entries without a text key are skipped, so a change of language leaves the period attendance
    // with the name that the server sent.
    if (kind.nameKey) entry->SetName(TextManager::GetText(kind.nameKey));
    if (kind.dateKey) entry->SetDate(kind.dateKey);
}

Ref<Data_EventBase> MakeEntry(Tag tag) {
    const EntryKind& kind = KindOf(tag);
    Ref<Data_EventBase> entry = New<Data_EventBase>();
    // Relies on the order of the enum: tags up to Attendance_Period get the type that
    // SetAttendance casts to. An entry of another type would be passed over there, and its day
    // would not be set.
    if (tag <= Tag::Attendance_Period) entry = New<Data_AttendanceEvent>();
    entry->SetEventTag(tag);
    entry->SetPrefebName(kind.panel);
    entry->SetContentType(kind.badge);
    if (kind.tabImage) entry->SetTabImage(kind.tabImage);
    WriteTexts(entry);
    return entry;
}

Ref<GoalUserInfo> GoalOf(const Ref<UserAttendanceInfo>& info) {
    const auto goal = New<GoalUserInfo>();
    goal->day = info->goal_day;
    goal->point = info->goal_point;
    goal->goal_ids = OrDefault(info->goal_reward_ids);
    goal->goal_point_ids = OrDefault(info->goal_point_ids);
    return goal;
}

} // namespace

void EventController::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Call_Event_Show, Call_Event_Show_Net, Request_Event_List, Request_GameEvent_List, Response_Net_Packet,
                 Event_TextManager_ChangedLanguage});
}

void EventController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_Event_Show: return OpenPopup(WindowUIName::Event);
    case Call_Event_Show_Net:
        // Opens the screen from the callback of the request, whereas Call_Event_Show opens it at
        // once with the entries as they stand.
        _showEventUI->Send(New<Packet_UserAttendances>(), {this, [] { OpenPopup(WindowUIName::Event); }});
        break;
    case Request_Event_List:
        // A request without a tag gets the whole map, one with a tag gets that entry alone. If
        // there is no such entry, no answer is sent.
        if (!data.Is<EventTag>()) return SendMessage(Response_Event_List, _listEvent);
        if (const auto entry = _listEvent.Get(*data.As<EventTag>())) SendMessage(Response_Event_List, entry);
        break;
    case Request_GameEvent_List: return SendMessageImmediate(Response_GameEvent_List, _listGameEvent);
    case Response_Net_Packet: return OnAnswer(data);
    case Event_TextManager_ChangedLanguage:
        for (const Ref<Data_EventBase>& entry : _listEvent.Values()) WriteTexts(entry);
        break;
    default: break;
    }
}

void EventController::SetUserData(const Ref<Data_User>& userData) {
    UpdateUserData(userData);
}

void EventController::UpdateUserData(const Ref<Data_User>& userData) {
    // This entry needs no server answer, so it may take its place ahead of the attendance entries.
    // Later updates find it and change nothing.
    if (userData) GetOrAddEntry(Tag::AccountLevel);
}

// The two full answers return early, without the broadcast at the end. The smaller ones share it,
// and unrelated packets leave through the last branch so that they do not trigger it.
void EventController::OnAnswer(const Any& answer) {
    if (const auto events = answer.As<Packet_GameEvents>()) return SetGameEvents(events->Response->game_events);
    if (const auto all = answer.As<Packet_UserAttendances>()) return SetAttendances(all->Response);

    if (const auto month = answer.As<Packet_UserAttendancesDefault>()) {
        SetAttendance(Tag::Attendance_Default, month->Response->attendance_day, month->Response->attendance_has_reward);
    } else if (const auto newbie = answer.As<Packet_UserAttendancesNewbie>()) {
        SetAttendance(Tag::Attendance_Newbie, newbie->Response->newbie_attendance_day,
                      newbie->Response->newbie_attendance_has_reward);
    } else if (const auto period = answer.As<Packet_UserAttendancesPeriod>()) {
        SetAttendance(Tag::Attendance_Period, period->Response->period_attendance_day,
                      period->Response->period_attendance_has_reward);
    } else if (const auto goal = answer.As<Packet_EventGoal>(); goal && GetGoal()) {
        // Changes the object that the Goal entry holds. Before that entry has its data, GetGoal
        // gives null and the answer is dropped without a broadcast.
        GetGoal()->point = goal->Response->goal_point;
        GetGoal()->goal_ids = OrDefault(goal->Response->goal_reward_ids);
    } else if (const auto points = answer.As<Packet_GoalPoint>(); points && GetGoal()) {
        GetGoal()->goal_point_ids = OrDefault(points->Response->goal_point_ids);
    } else {
        return;
    }
    SendMessage(Event_Update_Event_List, _listEvent);
}

void EventController::SetGameEvents(const List<Ref<Game_events>>& events) {
    _listGameEvent.Clear();
    // Taken once, so that all countdowns start from the same moment.
    const DateTime now = DateTime::UtcNow();
    for (const Ref<Game_events>& event : events) {
        const auto info = New<GameEventInfo>();
        info->EventInfo = event;
        // An end time that can't be parsed counts as now and gives 0 seconds, so the event is not
        // treated as running. An end 90 seconds ahead gives 90.
        info->SetLeftTime(ToInt((DateTime::ParseToUtc(event->until).value_or(now) - now).InSeconds()));
        _listGameEvent.Add(info);
    }
}

// The order of the calls matters: with no gaps, new entries are appended, so the first full answer
// lays out the tabs as month, newbie, goal, period and then the rest.
void EventController::SetAttendances(const Ref<UserAttendanceInfo>& info) {
    const Ref<ServerSetting> setting = GameDefine::Instance()->ServerSetting;
    if (setting->disable_attendance) RemoveEntry(Tag::Attendance_Default);
    else GetOrAddEntry(Tag::Attendance_Default);
    // Does nothing if the entry has just been removed, so it needs no check of its own. The newbie
    // call below works the same way.
    SetAttendance(Tag::Attendance_Default, info->attendance_day, info->attendance_has_reward);

    const auto newbie = OrDefault(info->newbie_attendance_info);
    // Empty rewards mean that there is no newbie attendance for this player, and an entry from an
    // earlier answer goes away.
    if (newbie->rewards.IsEmpty()) RemoveEntry(Tag::Attendance_Newbie);
    else GetOrAddEntry(Tag::Attendance_Newbie)->SetEventData(newbie);
    SetAttendance(Tag::Attendance_Newbie, info->newbie_attendance_day, info->newbie_attendance_has_reward);

    GetOrAddEntry(Tag::Goal)->SetEventData(GoalOf(info));
    SetPeriodAttendance(info);
    GetOrAddEntry(Tag::Roulett);
    if (!setting->disable_exchange_shop_103) GetOrAddEntry(Tag::Halloween_Trade);
    if (!setting->disable_exchange_shop_101) GetOrAddEntry(Tag::Tessaria);
    if (!setting->disable_exchange_shop_102) GetOrAddEntry(Tag::ThanksGiving);
    GetOrAddEntry(Tag::Days100);
}

void EventController::SetPeriodAttendance(const Ref<UserAttendanceInfo>& info) {
    const auto period = OrDefault(info->period_attendance_info);
    if (period->from.IsEmpty() && period->subject.IsEmpty() && period->rewards.IsEmpty()) return; // none was sent

    // Has to be read before GetOrAddEntry, after which the key exists in either case.
    const bool isNew = !_listEvent.ContainsKey(Tag::Attendance_Period);
    const Ref<Data_EventBase> entry = GetOrAddEntry(Tag::Attendance_Period);
    entry->SetEventData(period);
    SetAttendance(Tag::Attendance_Period, info->period_attendance_day, info->period_attendance_has_reward);
    // The name and the banner are set once, when the entry is new. Later answers refresh just its
    // data, day and reward flag, and do not request the picture again.
    if (!isNew) return;

    entry->SetName(period->subject);
    if (period->tab_image_url.IsEmpty()) return;
    const auto banner = New<Msg_WebImage>();
    banner->URL = period->tab_image_url;
    // The callback holds the entry itself, so the picture reaches it even if the map has been
    // rebuilt in the meantime.
    banner->CallBack = {this, [entry](const Ref<Texture>& texture) { entry->SetTabWebTexture(texture); }};
    SendMessage(Request_Web_Image, banner);
}

void EventController::SetAttendance(EventTag tag, int day, bool hasReward) {
    // Null both for a missing entry and for one that is not an attendance.
    const auto entry = _listEvent.Get(tag).As<Data_AttendanceEvent>();
    if (!entry) return;
    entry->SetAttendanceDay(day);
    entry->SetHasReward(hasReward);
}

// Null until a full attendance answer has added the Goal entry and its data.
Ref<GoalUserInfo> EventController::GetGoal() const {
    const Ref<Data_EventBase> entry = _listEvent.Get(Tag::Goal);
    return entry ? entry->EventData.As<GoalUserInfo>() : nullptr;
}

// Gives the entry of the tag, making it if needed. A new one takes the gap left last, or else the
// end. With places A, B, C, D, removing B and then C leaves gaps 1 and 2; the next new entry goes
// to 2, between the gap and D, and the one after that to 1.
Ref<Data_EventBase> EventController::GetOrAddEntry(EventTag tag) {
    if (_listEvent.ContainsKey(tag)) return _listEvent[tag];

    if (_gaps.IsEmpty()) {
        _places.Add(tag);
    } else {
        _places[_gaps.Last()] = tag;
        _gaps.RemoveAt(_gaps.Count() - 1);
    }

    // Adding to the map would put the entry last, so the map is emptied and refilled in the order
    // of the places. The entries themselves are carried over, not made anew.
    const auto entries = _listEvent.Copy();
    entries.Add(tag, MakeEntry(tag));
    _listEvent.Clear();
    for (const EventTag place : _places)
        if (place != Tag::NULL_) _listEvent.Add(place, entries[place]);
    return entries[tag];
}

void EventController::RemoveEntry(EventTag tag) {
    // Leaves early for an absent tag, which has no place to turn into a gap.
    if (!_listEvent.Remove(tag)) return;
    // The index must be looked up before the place is overwritten, since the tag can't be found
    // afterwards.
    _gaps.Add(_places.IndexOf(tag));
    _places[_gaps.Last()] = Tag::NULL_;
}
