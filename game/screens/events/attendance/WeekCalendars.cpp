/*
 * Runs two week-long attendance calendars, one for new players drawn from a table and one for a
 * limited period drawn from the server's record. Both pass the number of claimed days and whether
 * a claim is open to their day widgets, which share one way of showing their state and handling a
 * tap. What a tap claims is left to the derived day, which sends its own packet. The period
 * calendar also fetches a background picture and activates its window once that is settled. User
 * data has to be set before the event data.
 */
#include "game/screens/events/attendance/WeekCalendars.h"

#include "engine/draw/Texture.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RawImage.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/messages/Msg_WebImage.h"
#include "game/net/packets/EventPackets.h"
#include "game/player/Data_User.h"
#include "game/screens/events/attendance/AttendanceDay.h"
#include "game/screens/shop/products/Products.h"
#include "game/tables/EventTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

namespace {

using Period = Network::UserAttendanceInfo::Period_attendance_info;

} // namespace

void WeekCalendarDay::AwakeImpl() {
    MessageListener::AwakeImpl();
    Button_Reward->Clicked.Add(this, &WeekCalendarDay::OnClickReward);
}

// Button and effect appear together on the one claimable day, and the mark on days already
// claimed. With 3 claimed and the claim open, days 1 to 3 are marked and day 4 gets the button.
void WeekCalendarDay::ShowState(int day, int claimedDays, bool isClaimOpen) {
    const AttendanceDayState state = StateOfDay(day, claimedDays, isClaimOpen);
    Button_Reward->GetGameObject()->SetActive(state == AttendanceDayState::Claimable);
    Slot->EnableRewardFX(state == AttendanceDayState::Claimable);
    Complete->SetActive(state == AttendanceDayState::Done);
}

void WeekCalendarDay::OnClickReward() {
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_button);
    // Resolved by the derived day, so the sound is common to both calendars while the request
    // differs.
    Claim();
}

void UIEventPanel_Newbie_Reward::Set(const Ref<Table_Newbie_attandance>& row, int claimedDays, bool isClaimOpen) {
    // This calendar reads the odd-month columns in every month, unlike the monthly one.
    Slot->Set(row->odd_reward_type, row->odd_reward_id, row->odd_reward_count);
    TMP_Count->SetText(
        Format("{0}x{1:N0}", NameBeforeCount(row->odd_reward_type, row->odd_reward_id), row->odd_reward_count));
    // The state follows the widget's own index, not the row, so the index must count from 1 and
    // match the row's place.
    ShowState(index, claimedDays, isClaimOpen);
}

void UIEventPanel_Newbie_Reward::Claim() {
    _claim->Send(New<Network::Packet_UserAttendancesNewbie>());
}

void UIEventPanel_Newbie::AwakeImpl() {
    UIEventPanelBase::AwakeImpl();
    // The background differs by language, so the sprites must stand in the order of the language
    // numbers.
    Image_Background->Sprite = SpriteOfStep(Sprites_Background, int(TextManager::CurrentLanguage()));
}

void UIEventPanel_Newbie::SetEventData(const Any& data) {
    UIEventPanelBase::SetEventData(data);
    // Draws from the user data stored by SetUserDataPanel, without waiting for the next update.
    UpdateUserData(_userData);
}

void UIEventPanel_Newbie::UpdateUserData(const Ref<Data_User>& userData) {
    const auto rows = Table_Manager::Instance()->GetDataList<Table_Newbie_attandance>();
    // Stops at the shorter of table and widgets, so a surplus on either side is left out and
    // surplus widgets stay as they were.
    for (int day = 0; day < std::min(rows.Count(), Rewards.Count()); ++day)
        Rewards[day]->Set(rows[day], userData->NewbieAttendanceDay(), userData->IsNewbieAttendanceAvail());
}

void UIEventPanel_7Attendance_Reward::Set(const Ref<RewardInfo>& info, int claimedDays, bool isClaimOpen) {
    Slot->Set(info->CurrencyID, info->ID, info->Count);
    TMP_Count->SetText(GameUtil::ToNumberText(info->Count));
    ShowState(info->Day, claimedDays, isClaimOpen);
}

void UIEventPanel_7Attendance_Reward::Claim() {
    _claim->Send(New<Network::Packet_UserAttendancesPeriod>());
}

void UIEventPanel_7Attendance::SetEventData(const Any& data) {
    UIEventPanelBase::SetEventData(data);
    UpdateUserData(_userData);
    // Comes after the base has stored the entry, since the picture's address is part of the
    // server's record.
    RequestPicture();
}

void UIEventPanel_7Attendance::OnEnable() {
    // The page can be enabled before its data is there. The request then does nothing, and
    // SetEventData makes it again.
    RequestPicture();
}

void UIEventPanel_7Attendance::UpdateUserData(const Ref<Data_User>& userData) {
    const auto period = GetServerData().As<Period>();
    // User data may arrive before the event data, when there are no rewards to draw yet.
    if (!period) return;
    for (int index = 0; index < std::min(period->rewards.Count(), Rewards.Count()); ++index) {
        const auto info = New<UIEventPanel_7Attendance_Reward::RewardInfo>();
        info->CurrencyID = period->rewards[index]->type;
        info->ID = period->rewards[index]->id;
        info->Count = period->rewards[index]->amount;
        // The server's list counts from 0, but days count from 1: its first reward belongs to day
        // 1.
        info->Day = index + 1;
        Rewards[index]->Set(info, userData->PeriodAttendanceDay(), userData->IsPeriodAttendanceAvail());
    }
}

void UIEventPanel_7Attendance::RequestPicture() {
    const auto period = GetServerData().As<Period>();
    // The flag is set only once a record is present, because the check for it comes first. An
    // early call therefore doesn't use up the single request, and later calls from OnEnable end
    // here.
    if (!period || std::exchange(_isInit, true)) return;
    // Without a picture there is nothing to wait for, so the window is shown at once.
    if (period->image_url.IsEmpty()) return Window->SetActive(true);

    const auto picture = New<Msg_WebImage>();
    picture->URL = period->image_url;
    // The texture is set before the window is activated, so the window doesn't appear with its old
    // background.
    picture->CallBack = {this, [this](const Ref<Texture>& texture) {
                             Image_Background->Texture = texture;
                             Window->SetActive(true);
                         }};
    SendMessage(MessageID::Request_Web_Image, picture);
}
