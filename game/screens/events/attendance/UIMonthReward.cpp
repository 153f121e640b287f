/*
 * Shows the monthly attendance calendar and claims its days. SetRewardList joins each table row
 * with the player's claimed days and splits the rows between two lists, one of which holds every
 * seventh day. Each item derives its state from that data: a claimable day sends the claim when
 * tapped, and other days open a description of their reward. The fuller calendar adds the month
 * and its term, and redraws itself as closed when the claim's response arrives. User data must be
 * stored before the lists are built.
 */
#include "game/screens/events/attendance/UIMonthReward.h"

#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/net/packets/EventPackets.h"
#include "game/player/Data_User.h"
#include "game/screens/events/attendance/AttendanceDay.h"
#include "game/tables/EventTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

namespace {

using DayInfo = UIMonthReward_ListItem::AttendanceInfo;

constexpr int DaysPerWeek = 7;
// With a week's length added, days 28 to 34 get the end colour, which covers the close of a month
// of any length.
constexpr int FirstEndDay = 28;

/// By the server's month, for it is the server that pays.
Ref<Network::RewardInfo> RewardOf(const Ref<Table_Attendance>& day) {
    // Each row holds two rewards, one for odd months and one for even: March pays the odd one,
    // April the even one.
    const bool isOdd = GameUtil::GetServerTime().GetMonth() % 2 == 1;
    const auto reward = New<Network::RewardInfo>();
    reward->type = isOdd ? day->odd_reward_type : day->even_reward_type;
    reward->id = isOdd ? day->odd_reward_id : day->even_reward_id;
    reward->amount = isOdd ? day->odd_reward_count : day->even_reward_count;
    return reward;
}

void ShowRewardOfDay(int day) {
    const auto row = Table_Manager::Instance()->GetData<Table_Attendance>(day);
    // A day without a row shows no reward.
    if (row) ShowRewards({RewardOf(row)}, false, Timing::AtOnce);
}

// With 9 days claimed and today's claim open, day 9 is done, day 10 claimable and day 11 ahead.
// Once the claim is closed, day 10 counts as ahead too.
AttendanceDayState StateOf(const Ref<DayInfo>& info) {
    return StateOfDay(info->TableAttendance->id, info->AttendanceDay, info->IsAttendanceAvail);
}

} // namespace

void UIMonthReward_ListItem::AwakeImpl() {
    UIListItemBase::AwakeImpl();
    // Saved before UpdateInfo can paint the end colour over it, so that an item refilled with an
    // ordinary day gets its own colour back.
    _backColor = Background->GetColor();
}

void UIMonthReward_ListItem::UpdateInfo() {
    _info = _data.As<AttendanceInfo>();
    const int day = _info->TableAttendance->id;
    const bool isEndDay = day >= FirstEndDay && day < FirstEndDay + DaysPerWeek;
    Background->SetColor(isEndDay ? EndDayBackColor : _backColor);
    Day->SetText(std::to_string(day));

    const auto reward = RewardOf(_info->TableAttendance);
    // The slot gets a count of 0 because the amount has a label of its own.
    Reward->Set(reward->type, reward->id, 0);
    RewardCount->SetText(GameUtil::NumberToText(reward->amount));
    Complete->SetActive(StateOf(_info) == AttendanceDayState::Done);
    AbleProd->SetActive(StateOf(_info) == AttendanceDayState::Claimable);
}

void UIMonthReward_ListItem::OnClickImpl() {
    if (StateOf(_info) == AttendanceDayState::Claimable) {
        const auto packet = New<Network::Packet_UserAttendancesDefault>();
        // The callback holds the packet, which keeps its response within reach when it runs. The
        // reward shown is that of the day the server reports, not of the item that was tapped.
        _claim->Send(packet, {this, [packet] { ShowRewardOfDay(packet->Response->attendance_day); }});
        return;
    }
    // Days done and days ahead both come here, and so does the next day while the claim is closed.
    const auto reward = RewardOf(_info->TableAttendance);
    const auto item = New<Msg_ItemInfo>();
    item->CurrentcyID = reward->type;
    item->ItemID = reward->id;
    OpenPopup(WindowUIName::ItemInfo, {{MessageID::Call_ItemInfo_Info, item}});
}

void UIMonthReward_List_Normal::CreateSlots(const List<Ref<UIMonthReward_ListItem::AttendanceInfo>>& days) {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, days);
}

void UIMonthReward_List_7Days::CreateSlots(const List<Ref<UIMonthReward_ListItem::AttendanceInfo>>& days) {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, days);
}

void UIMonthReward_Rewars::SetUserDataPanel(const Ref<Data_User>& userData) {
    // Must run first: SetUserData leads to SetRewardList, which reads the stored user data.
    UIEventPanelBase::SetUserDataPanel(userData);
    SetUserData(userData);
}

void UIMonthReward_Rewars::SetUserData(const Ref<Data_User>& userData) {
    SetRewardList(userData->IsAttendanceAvail());
}

// Days 7, 14, 21 and 28 go to the list of sevenths and the others to the normal list. That one is
// six wide, so its lines hold days 1 to 6, 8 to 13 and so on, level with their seventh day.
void UIMonthReward_Rewars::SetRewardList(bool isClaimOpen) {
    const List<Ref<DayInfo>> weekdays, sevenths;
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_Attendance>()) {
        const auto day = New<DayInfo>();
        day->TableAttendance = row;
        day->IsAttendanceAvail = isClaimOpen;
        // Every item gets the same count of claimed days and compares it with its own day.
        day->AttendanceDay = _userData->AttendanceDay();
        (row->id % DaysPerWeek == 0 ? sevenths : weekdays).Add(day);
    }
    NormalList->CreateSlots(weekdays);
    Days7List->CreateSlots(sevenths);
}

void UIMonthReward::AddMessageListener() {
    UIMonthReward_Rewars::AddMessageListener();
    AddListener(MessageID::Response_Net_Packet);
}

void UIMonthReward::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIMonthReward_Rewars::OnMessage(msgID, sender, data);
    // The response of any other packet fails the cast and is ignored. One day can be claimed at a
    // time, so after this the calendar is drawn with nothing claimable.
    if (msgID == MessageID::Response_Net_Packet && data.As<Network::Packet_UserAttendancesDefault>())
        SetRewardList(false);
}

// The base calls this virtually, so the month and term are refreshed on new user data as well as
// after a claim.
void UIMonthReward::SetRewardList(bool isClaimOpen) {
    UIMonthReward_Rewars::SetRewardList(isClaimOpen);
    const DateTime now = GameUtil::GetServerTime();
    TMP_Month->SetText(Format(TextManager::GetText("ui_month"), now.GetMonth()));
    // A June in year 25 gives "25.06.01 00:00 ~ 25.06.30 23:59". The last day is computed, so leap
    // years come out right.
    TMP_Term->SetText(Format("{0}.01 00:00 ~ {0}.{1} 23:59", now.ToString("yy.MM"),
                             DateTime::DaysInMonth(now.GetYear(), now.GetMonth())));
}
