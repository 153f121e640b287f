// New days, leaving and coming back, and the end.

#include "engine/math/Random.h"
#include "engine/task/Time.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "game/content/AssetBundleManager.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/MissionPackets.h"
#include "game/net/packets/ServerPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/Data_User.h"
#include "game/player/UserController.h"
#include "game/screens/options/OptionController.h"

using namespace Network;

namespace {

using Key = SaveManager::Key;

/// Each tells that a notice has been shown today.
constexpr UIStateInfoManager::Key NoticeMarks[] = {
    UIStateInfoManager::Key::Notice_Event_Trade,
    UIStateInfoManager::Key::Notice_Event_Roulette,
    UIStateInfoManager::Key::Notice_Event_Halloween_Trade,
    UIStateInfoManager::Key::Notice_Event_NewbieAttendance,
    UIStateInfoManager::Key::Notice_Event_PeriodAttendance,
    UIStateInfoManager::Key::Notice_Event_MonthAttendance,
};

/// False while nothing is stored.
bool HoldsAnotherDay(Key key) {
    // Only the dates are compared, so 23:59 and 00:01 are different days while 00:01 and 23:59 of
    // one date are not. A stored date later than today also counts as another day. Text that can't
    // be parsed is compared as a default `DateTime`.
    const String stored = SaveManager::GetString(key);
    return !stored.IsEmpty() && DateTime::Parse(stored).value_or(DateTime()).GetDate() != DateTime::Now().GetDate();
}

} // namespace

// Counts days with a login, not days gone by: with 4 stored on a Monday and the next visit on
// Friday, the count becomes 5. Storing today's date makes further calls on the same day return at
// once. Before the first login no date is stored, and `CountLoginDay` starts the count instead.
void UserController::CheckDays() {
    if (!HoldsAnotherDay(Key::Date)) return;

    const int days = SaveManager::GetInt(Key::Count) + 1;
    SaveManager::SetInt(Key::Count, days);
    SaveManager::SetInt(Key::EvaluationDayComplete, 0);
    SaveManager::SetString(Key::Date, DateTime::Now().ToString());
    SendMessage(MessageID::Call_Corvane_Event, Format("active_days#{0}", days));
}

void UserController::OnFocus(bool focusStatus) {
    // Must be read before the next line overwrites the date it compares with. This runs on losing
    // focus as well as on gaining it: left at 23:50 and resumed at 00:10, the stored date is
    // yesterday's and the day is new.
    const bool isNewDay = HoldsAnotherDay(Key::ApplicationFocusDate);
    SaveManager::SetString(Key::ApplicationFocusDate, DateTime::Now().ToString());
    if (focusStatus && _login) RefreshOnResume(isNewDay);
}

void UserController::RefreshOnResume(bool isNewDay) {
    // Keeps its own date, apart from the one for the focus, so the two can disagree about whether
    // the day is new.
    CheckDays();
    if (isNewDay)
        for (const UIStateInfoManager::Key mark : NoticeMarks) UIStateInfoManager::Remove(mark);
    // The day's count and the notices are local and have been dealt with by now; this leaves out
    // the requests to the server.
    if (OptionController::IsDebugFast()) return;

    // Its answer goes to `JudgeSetting`, so a maintenance begun while the player was away is
    // noticed on the return.
    SendMessage(MessageID::Request_Net_Packet, New<Packet_Setting>());
    SendMessage(MessageID::Request_Net_Packet, New<Packet_UserCheckDaily>());
    SendMessage(MessageID::Request_Net_Packet, New<Packet_GameEvents>());
    SendMessage(MessageID::Call_ContentNotice_Update);
}

// The daily check renews what has been claimed and spent, but neither the missions' counters nor the calendars.
void UserController::FollowServersDay() {
    const DateTime today = GameUtil::GetServerTime().GetDate();
    // Stores the new day and compares the old one in a single step, so a second check on the same
    // day asks for nothing. The day is the server's, unlike that of `CheckDays`, which goes by
    // `DateTime::Now`.
    if (std::exchange(_serversDay, today) == today) return;
    SendMessage(MessageID::Request_Net_Packet, New<Packet_Achievements>());
    SendMessage(MessageID::Request_Net_Packet, New<Packet_UserAttendances>());
}

// Only asks the server; the name held locally is not changed here. The number is padded to four
// digits, so 7 gives "Test0007".
void UserController::ChangeTempName() {
    const auto packet = New<Packet_Name>();
    packet->Request->name = Format("Test{0:D4}", Random::Range(0, 1000));
    SendMessage(MessageID::Request_Net_Packet, packet);
}

void UserController::ResetSession() {
    // With these cleared, a late answer from the old login can't ask for the next link, and
    // settings are ignored until the logo or the touch sets `_init` again.
    _init = _loginProgress = false;
    Time::SetScale(1);
    // Replaced and not emptied, so objects that still hold the old reference keep reading the old
    // account until they are handed the new one.
    UserData = New<Data_User>();
    AssetBundleManager::Instance()->UnloadAllAssetBunles();
    SendMessageImmediate(MessageID::Call_UI_Pop_Tutorial);
    LogOutWithoutQuitting();
}

void UserController::OnDestroyImpl() {
    // Done while the base class is still intact, since the logout is sent through it.
    LogOutWithoutQuitting();
    MessageListener::OnDestroyImpl();
}

/// The game goes on after a reset, so the answer to its logout must not end it.
void UserController::LogOutWithoutQuitting() {
    const auto packet = New<Packet_UserLogout>();
    packet->QuitsGame = false;
    // Sent immediately and not posted for a later frame, by which time a controller that is being
    // destroyed would be gone.
    SendMessageImmediate(MessageID::Request_Net_Packet, packet);
}
