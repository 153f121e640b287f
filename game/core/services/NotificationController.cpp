/*
 * Turns the player's timers, meal rewards and shop opening into reminders, each a text key with a
 * delay in seconds. OnMessage gathers the state: the end of the login sync, the user data and the
 * options. Losing the focus then runs one planning method for each option that is on, and these
 * pass their results to SetNotification. The delays are worked out afresh each time from the
 * current clocks and timers.
 */
#include "game/core/services/NotificationController.h"

#include "engine/math/Numbers.h"
#include "game/core/Data_Option.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/net/records/MissionRecords.h"
#include "game/player/Data_User.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/rewards/Data_ZovurariProduction.h"
#include "game/player/world/Data_World.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/tables/Type_Achievement.h"

namespace {

// Also the limit of PlanEarliest: a timer with this long or longer to run, about 115 days, gets no
// reminder.
constexpr int TooFarOff = 10'000'000; // seconds
constexpr int NoonHour = 12;
constexpr int EveningHour = 18;

bool IsOn(Data_Option::Value_OnOff option) {
    return option == Data_Option::Value_OnOff::On;
}

/// The hour counts from the start of the day of `now`, and may lie in a later day.
int SecondsUntilHour(DateTime now, int hour) {
    // An hour that has passed gives a negative result. At 13:00, hour 12 gives -3600, and hour 36,
    // noon of the next day, gives 82800.
    return ToInt((TimeSpan::FromHours(hour) - now.GetTimeOfDay()).InSeconds());
}

} // namespace

void NotificationController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Event_Login_SyncEnd, MessageID::Event_Info_UserData, MessageID::Event_Option_Data});
}

void NotificationController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case MessageID::Event_Login_SyncEnd: _enable = true; break;
    case MessageID::Event_Info_UserData: _userData = data.As<Data_User>(); break;
    case MessageID::Event_Option_Data: _optionData = data.As<Data_Option>(); break;
    default: break;
    }
}

void NotificationController::OnFocus(bool focused) {
    if (focused || !_enable || !_optionData) return;
    if (_userData) {
        if (IsOn(_optionData->MovePower)) NotificationContent_Heart();
        if (IsOn(_optionData->SearchComplete)) NotificationContent_Search();
        if (IsOn(_optionData->ZovurariRecruit)) NotificationContent_ZovurariRecruit();
        if (IsOn(_optionData->SystemAlarm)) NotificationContent_SystemAlarm();
    }
    // Stands outside the check for user data because the shop's opening time comes from
    // SaveManager.
    if (IsOn(_optionData->RandomShop)) NotificationContent_RandomShop();
}

void NotificationController::SetNotification(const String&, int) {}

void NotificationController::NotificationContent_Heart() {
    const Ref<ReminingTimeChecker> heart = _userData->Heart;
    const int missing = heart ? heart->MaxValue - heart->Value() : 0;
    // RemainingTime covers the first missing point, and each further one takes a whole interval.
    // With 7 of 10 points, 40 seconds left and an interval of 300, the reminder is due in 40 + 2 *
    // 300 = 640 seconds. A full or overfull store gets none.
    if (missing > 0)
        SetNotification("pushMessage_staminaMax", heart->RemainingTime() + (missing - 1) * heart->IntervalSecond);
}

void NotificationController::NotificationContent_Search() {
    const List<int> seconds;
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_World>())
        if (const Ref<Data_World> world = _userData->GetWorldData(row->id)) seconds.Add(world->SearchRemainingTime());
    PlanEarliest("pushMessage_explorationComplate", seconds);
}

void NotificationController::NotificationContent_ZovurariRecruit() {
    const List<int> seconds;
    for (int index = 0; index < GameDefine::Zovurari_MaxProductionSlotCount; ++index)
        if (const auto slot = _userData->GetZovurariProduction(index)) seconds.Add(slot->LeftSecond());
    PlanEarliest("pushMessage_recruitComplate", seconds);
}

void NotificationController::PlanEarliest(const String& stringKey, const List<int>& seconds) {
    // Starts at the limit so that a list that is empty or has no running timer plans nothing. From
    // 0, 500 and 90 it picks 90.
    int earliest = TooFarOff;
    for (const int left : seconds)
        if (left > 0) earliest = std::min(earliest, left);
    if (earliest < TooFarOff) SetNotification(stringKey, earliest);
}

void NotificationController::NotificationContent_SystemAlarm() {
    PlanMeal();
    const DateTime now = DateTime::Now();
    // Each falls at noon, so many days after today: day 1 is hour 36 counted from this midnight,
    // day 7 is hour 180.
    for (const int days : {1, 3, 5, 7})
        SetNotification(fmt::format("pushMessage_dontaccess_day{}", days), SecondsUntilHour(now, NoonHour + 24 * days));
}

void NotificationController::PlanMeal() {
    const auto taken = [&](Type_Achievement meal) { return _userData->GetAchievementInfo(int(meal))->daily != 0; };
    const DateTime now = GameUtil::GetServerTime();
    // At most one meal is planned, the next one by server time. Before noon that is lunch, and if
    // lunch has been taken, dinner is not planned in its place. From noon until 18:00 it is
    // dinner, and after that neither.
    if (const int untilLunch = SecondsUntilHour(now, NoonHour); untilLunch > 0) {
        if (!taken(Type_Achievement::LunchReward)) SetNotification("pushMessage_lunchStamina", untilLunch);
    } else if (const int untilDinner = SecondsUntilHour(now, EveningHour); untilDinner > 0) {
        if (!taken(Type_Achievement::EveningReward)) SetNotification("pushMessage_dinnerStamina", untilDinner);
    }
}

void NotificationController::NotificationContent_RandomShop() {
    const auto opening = DateTime::ParseToLocal(SaveManager::GetString(SaveManager::Key::RandomShopNextOpenDate));
    const DateTime now = DateTime::Now();
    // No reminder comes from a saved date that gives no time or lies in the past.
    if (opening && now < *opening) SetNotification("pushMessage_randomStore", ToInt((*opening - now).InSeconds()));
}
