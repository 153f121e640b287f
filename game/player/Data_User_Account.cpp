// Profile, balances, counters and attendance.

#include "game/player/Data_User.h"

#include "engine/math/Numbers.h"
#include "engine/text/Format.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/devtools/EditorGameAccountManager.h"
#include "game/net/records/EventRecords.h"
#include "game/net/records/UserRecords.h"
#include "game/player/OrDefault.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/AccountTables.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

namespace {

constexpr int SecondsPerDay = 86400;

} // namespace

// Read from the saved data at each call and not held in the object, so a Copy reports the same
// account. The user_id of the login answer is not taken over here.
String Data_User::UserId() const {
    return SaveManager::GetString(SaveManager::Key::UserID);
}

String Data_User::Credential() const {
    return SaveManager::GetString(SaveManager::Key::Credential);
}

// Empty when the table has no row for the portrait's character, for instance before a portrait is
// set.
String Data_User::ResourceKey() const {
    const auto row = Table_Manager::Instance()->GetData<Table_Character>(ProfileHeroID);
    return row ? row->image_key : "";
}

// Gives 0 both at the last level, whose row holds 0, and for a level without a row. IsMaxLevel
// tells the two apart.
int Data_User::MaxExp() const {
    const auto row = Table_Manager::Instance()->GetData<Table_Account_exp>(Level);
    return row ? row->account_exp_maximum : 0;
}

// A full bar at the last level, otherwise the share of the level that is done: 30 of 120 gives
// 0.25. The check for 0 prevents a division by zero when the level has no row. The result is not
// capped at 1.
float Data_User::ExpRate() const {
    if (IsMaxLevel) return 1;
    const int needed = MaxExp();
    return needed == 0 ? 0 : static_cast<float>(Exp) / static_cast<float>(needed);
}

// None stands for content without a condition and is open without asking GameUtil.
bool Data_User::IsEnableContents(Type_Contents content) {
    return content == Type_Contents::None || GameUtil::IsEnableCondtents(content, this);
}

void Data_User::SetName(const String& name) {
    UserName = name;
    // The account manager files the name under the stored DID, not under the user id.
    EditorGameAccountManager::Instance()->SetName(name, SaveManager::GetString(SaveManager::Key::DID));
}

void Data_User::SetMessage(const String& message) {
    Message = message;
}

// Changes this object only; FillProfile saves Lobby_Character separately.
void Data_User::SetMainZovurariID(int id) {
    ProfileHeroID = id;
}

void Data_User::SetLevel(std::optional<int> level) {
    if (!level) return;
    Level = *level;
    EditorGameAccountManager::Instance()->SetLevel(Level, SaveManager::GetString(SaveManager::Key::DID));
    const auto row = Table_Manager::Instance()->GetData<Table_Account_exp>(Level);
    if (!row) LogManager::LogError(Format("SetLevel:{0}", Level));
    // A maximum of 0 in the table marks the last level. A missing row must not count as that, or
    // ExpRate would show a full bar for an unknown level.
    IsMaxLevel = row && row->account_exp_maximum == 0;
}

void Data_User::SetExp(std::optional<int> exp) {
    // A missing value falls back on the current one, while a 0 that is present does overwrite it.
    // The setters below that use value_or with their own field follow the same rule.
    Exp = exp.value_or(Exp);
}

void Data_User::SetLevelReward(int levelReward) {
    LevelReward = levelReward;
}

void Data_User::SetRankingInfo(const Ref<Network::UserRankingInfo>& rankingInfo) {
    RankingInfo = OrDefault(rankingInfo);
}

int Data_User::GetCurrentcyCount(int currencyID, int id) const {
    // Looked up for every kind, though the id means a character in only some of them. For the
    // others the result may be null and is not used.
    const auto character = GetZovurari(id);
    switch (currencyID) {
    case ID_Currency::Diamond: return Diamond;
    case ID_Currency::Gold: return Gold;
    case ID_Currency::Heart: return Heart ? Heart->Value() : 0;
    case ID_Currency::Item: return GetItemCount(id);
    // Things that are owned or not, such as enchants and wallpapers, count as 1 or 0, so callers
    // can compare them like amounts.
    case ID_Currency::Enchant: return HasEnchant(id) ? 1 : 0;
    case ID_Currency::ZovurariPiece: return character ? character->Piece : 0;
    case ID_Currency::ZovurariAvatar: return character ? character->Avatar : 0;
    case ID_Currency::PvPTicket: return PvPTicket;
    case ID_Currency::GuildCoin: return GuildCoin;
    case ID_Currency::PvPCoin: return PvPCoin;
    case ID_Currency::Arena3: return PvP3vs3Ticket;
    case ID_Currency::Arena3Coin: return PvP3vs3Coin;
    case ID_Currency::LobbyBack: return WallpaperIDs.Contains(id) ? 1 : 0;
    case ID_Currency::CashDiamond: return PDiamond;
    case ID_Currency::Zovurari: return character ? 1 : 0;
    // An unknown kind looks the same as owning none of it.
    default: return 0;
    }
}

int Data_User::Key() const {
    return GetItemCount(ID_Item::Key);
}

void Data_User::SetGold(std::optional<int> gold) {
    if (!gold) return;
    // The comparison needs the old balance, so it comes before the assignment. Going from 500 to
    // 300 plays the sound; an unchanged 300 stays silent.
    if (*gold < Gold) MessageManager::SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_effect_gold);
    Gold = *gold;
}

// Takes a difference, not a new balance, and plays no sound even when the amount is negative. A
// missing amount adds 0.
void Data_User::AddGold(std::optional<int> gold) {
    Gold += gold.value_or(0);
}

void Data_User::SetDiamond(std::optional<int> diamond) {
    Diamond = diamond.value_or(Diamond);
}

void Data_User::AddDiamond(std::optional<int> diamond) {
    Diamond += diamond.value_or(0);
}

void Data_User::SetPDiamond(std::optional<int> diamond) {
    PDiamond = diamond.value_or(PDiamond);
}

void Data_User::SetGuildCoin(std::optional<int> coin) {
    GuildCoin = coin.value_or(GuildCoin);
}

void Data_User::SetPvPCoin(std::optional<int> coin) {
    PvPCoin = coin.value_or(PvPCoin);
}

void Data_User::SetPvP3vs3Coin(std::optional<int> coin) {
    PvP3vs3Coin = coin.value_or(PvP3vs3Coin);
}

void Data_User::SetPvPTicket(std::optional<int> ticket) {
    PvPTicket = ticket.value_or(PvPTicket);
}

void Data_User::SetPvP3vs3Ticket(std::optional<int> ticket) {
    PvP3vs3Ticket = ticket.value_or(PvP3vs3Ticket);
}

void Data_User::SetAstronTicket(std::optional<int> ticket) {
    AstronTicket = ticket.value_or(AstronTicket);
}

// Either number may be missing, and that part of the countdown is then left alone. Before the
// login there is no Heart to change.
void Data_User::SetHeartInfo(std::optional<int> value, std::optional<int> leftSecond) {
    if (!Heart) return;
    if (leftSecond) Heart->SetRemainingTime(*leftSecond);
    if (value) Heart->SetValue(*value);
}

void Data_User::SetHeartMax(std::optional<int> max) {
    if (Heart && max) Heart->SetMax(*max);
}

void Data_User::SetEventPoint(std::optional<int> point) {
    EventPoint = point.value_or(EventPoint);
}

void Data_User::SetEventDailyPoint(std::optional<int> point) {
    EventDailyPoint = point.value_or(EventDailyPoint);
}

void Data_User::SetLustrelPassPoint(std::optional<int> point) {
    LustrelPassPoint = point.value_or(LustrelPassPoint);
}

void Data_User::SetAstronProgress(std::optional<int> progress) {
    AstronProgress = progress.value_or(AstronProgress);
}

void Data_User::SetTowerClearedLevel(std::optional<int> level) {
    TowerClearedLevel = level.value_or(TowerClearedLevel);
}

void Data_User::SetWelcomeBackReward(std::optional<int> days) {
    WelcomeBackReward = days.value_or(WelcomeBackReward);
}

void Data_User::SetDailyPlayGuildStage(std::optional<int> count) {
    DailyPlayGuildStage = count.value_or(DailyPlayGuildStage);
}

void Data_User::SetDailyPlayEventStage(std::optional<int> count) {
    DailyPlayEventStage = count.value_or(DailyPlayEventStage);
}

void Data_User::SetGiftCount(int count) {
    GiftCount = count;
}

void Data_User::SetActivityInfo(const Ref<Network::UserActivityInfo>& activityInfo) {
    ActivityInfo = OrDefault(activityInfo);
}

// At 23:59:00 server time this gives 86400 - 86340 = 60. Exactly at midnight it gives the full
// 86400, not 0.
int Data_User::TimeLeftUntilMidnight() const {
    return ToInt(SecondsPerDay - GameUtil::GetServerTime().GetTimeOfDay().InSeconds());
}

// The name is also passed to UIStateInfoManager, so change it through this setter; writing
// GuildName directly would leave the two apart. An empty name is passed on as well.
void Data_User::SetGuildName(const String& name) {
    GuildName = name;
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::GuildName, name);
}

void Data_User::SetGuildTotalExp(std::optional<int> exp) {
    GuildTotalExp = exp.value_or(GuildTotalExp);
}

int Data_User::TimeLeftUntilGuildRestrict() const {
    return _timeLeftUntilGuildRestrict ? _timeLeftUntilGuildRestrict->RemainingTime() : 0;
}

// Replaces a countdown that is still running; the new one starts from the given seconds.
void Data_User::SetTimeLeftUntilGuildRestrict(int seconds) {
    _timeLeftUntilGuildRestrict = New<ReminingTimeChecker>(seconds);
}

// The readers below dereference AttendanceInfo without a check, so it must never be left null.
void Data_User::SetAttendanceInfo(const Ref<Network::UserAttendanceInfo>& attendanceInfo) {
    AttendanceInfo = OrDefault(attendanceInfo);
}

int Data_User::AttendanceDay() const {
    return AttendanceInfo->attendance_day;
}

bool Data_User::IsAttendanceAvail() const {
    return AttendanceInfo->attendance_has_reward;
}

int Data_User::NewbieAttendanceDay() const {
    return AttendanceInfo->newbie_attendance_day;
}

// No separate flag says that the event runs; a reward list with entries does.
bool Data_User::IsNewbieAttendanceActive() const {
    const auto newbie = AttendanceInfo->newbie_attendance_info;
    return newbie && !newbie->rewards.IsEmpty();
}

// The server's reward flag counts only while the event runs, so a flag without a reward list shows
// nothing.
bool Data_User::IsNewbieAttendanceAvail() const {
    return IsNewbieAttendanceActive() && AttendanceInfo->newbie_attendance_has_reward;
}

int Data_User::PeriodAttendanceDay() const {
    return AttendanceInfo->period_attendance_day;
}

// Judged by whether a start date is given. The date is not compared with the current time, so the
// server decides when the event ends by leaving it out.
bool Data_User::IsPeriodAttendanceActive() const {
    const auto period = AttendanceInfo->period_attendance_info;
    return period && !period->from.IsEmpty();
}

bool Data_User::IsPeriodAttendanceAvail() const {
    return IsPeriodAttendanceActive() && AttendanceInfo->period_attendance_has_reward;
}
