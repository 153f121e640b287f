// The rules of the marks for what is new, or waits to be taken. They run on every change of the player's data, so none
// of them searches a list once for each row or character.

#include "game/ui/badges/ContentNoticeController.h"

#include <unordered_set>

#include "engine/text/Strings.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/SaveManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/records/EventRecords.h"
#include "game/net/records/MissionRecords.h"
#include "game/net/records/ServerSetting.h"
#include "game/net/records/UserRecords.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/guild/Data_Guild.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/player/rewards/Data_ZovurariProduction.h"
#include "game/player/world/Data_Stage.h"
#include "game/player/world/Data_World.h"
#include "game/tables/AccountTables.h"
#include "game/tables/ArenaTables.h"
#include "game/tables/EventTables.h"
#include "game/tables/GuildTables.h"
#include "game/tables/LobbyTables.h"
#include "game/tables/MissionTables.h"
#include "game/tables/ShopTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/StoryTables.h"
#include "game/tables/Table_Manager.h"
#include "game/tables/Type_Achievement.h"

using enum Type_ContentNotice;
using Network::AchievementInfo;

namespace {

using Saved = SaveManager::Key;
using IdSet = std::unordered_set<int>;

constexpr int LastFirstWallpaper = 4; // every player has those up to this one
// The two values of `Table_Story::story_type` that UpdateStoryNotices asks for.
constexpr int MainStory = 1;
constexpr int CharacterStory = 2;

// The order matters: entry 0 stands for world 1, as UpdateSearchNotices counts the worlds from 1.
constexpr Type_ContentNotice SearchByWorld[] = {SearchFinish_1, SearchFinish_2, SearchFinish_3,
                                                SearchFinish_4, SearchFinish_5, SearchFinish_6,
                                                SearchFinish_7, SearchFinish_8, SearchFinish_9};
// Entry 0 stands for building 0. The length also serves UpdateSearchNotices as the number of
// rewards there are to take.
constexpr Type_ContentNotice RewardByBuilding[] = {BuildingReward_Mine, BuildingReward_Key, BuildingReward_Factory,
                                                   BuildingReward_Energy};
// Entry 0 stands for day 1. A reached goal of a day after the seventh has no entry here and raises
// only Event_Goal.
constexpr Type_ContentNotice GoalByDay[] = {Event_Goal_1, Event_Goal_2, Event_Goal_3, Event_Goal_4,
                                            Event_Goal_5, Event_Goal_6, Event_Goal_7};

// Both ends of a range belong to it, and each range starts one above the end of the one before: 0
// to 30, 31 to 70, 71 to 100. So a level fits at most one package, and a level above 100 fits
// none.
constexpr struct {
    int goods;
    int firstLevel;
    int lastLevel;
} AccountPackages[] = {
    {ID_ShopGoods::AccountLevelPackage1, 0, ContentNoticeController::AccountPackegeLimit1},
    {ID_ShopGoods::AccountLevelPackage2, ContentNoticeController::AccountPackegeLimit1 + 1,
     ContentNoticeController::AccountPackegeLimit2},
    {ID_ShopGoods::AccountLevelPackage3, ContentNoticeController::AccountPackegeLimit2 + 1,
     ContentNoticeController::AccountPackegeLimit3},
};

// Ties a mark to the shop place it watches and to the saved list of goods already seen there.
// UpdateShopNotices loops over this array, so a further shelf needs only a further entry.
constexpr struct {
    Type_ContentNotice kind;
    Type_ShopPlace place;
    Saved seen;
} ShopShelves[] = {
    {Shop_Package_Special, Type_ShopPlace::Special, Saved::New_ShopGoods_Special},
    {Shop_Package_Gacha, Type_ShopPlace::Gacha, Saved::New_ShopGoods_Gacha},
    {Shop_Package_Growth, Type_ShopPlace::Growth, Saved::New_ShopGoods_Growth},
    {Shop_Package_Awake, Type_ShopPlace::Awake, Saved::New_ShopGoods_Awake},
    {Shop_Package_Currency, Type_ShopPlace::Currency, Saved::New_ShopGoods_Currency},
    {Shop_Comet, Type_ShopPlace::Comet, Saved::New_ShopGoods_Comet},
    {Shop_Booster, Type_ShopPlace::Booster, Saved::New_ShopGoods_Booster},
};

// What the rules share

IdSet ToSet(const List<int>& ids) {
    return {ids.View().begin(), ids.View().end()};
}

// Saved items are text. One that is no number is left out and so cannot hide anything as seen.
IdSet SavedIds(Saved key) {
    IdSet ids;
    for (const String& item : SaveManager::GetStringList(key))
        if (const auto id = Strings::ParseInt(item)) ids.insert(*id);
    return ids;
}

// Stops at the first row that matches, as FindData does.
template <class Row>
bool AnyRow(auto matches) {
    return Table_Manager::Instance()->FindData<Row>(matches) != nullptr;
}

/// Whether a counter has reached the goal of a row whose reward has not been taken.
template <class Row>
bool AnyGoalReached(const List<Ref<AchievementInfo>>& counters, int AchievementInfo::* count, const List<int>& taken) {
    // `taken` holds ids of rows and not achievement types, because one type may have several rows
    // with different goals. `count` picks the total that is compared: lifetime, daily or weekly.
    const IdSet takenIds = ToSet(taken);
    return counters.Exists([&](const Ref<AchievementInfo>& counter) {
        // This goes through the column's index, so each counter meets only the rows of its own
        // type. A type without rows gives an empty list and matches nothing.
        const auto rows = Table_Manager::Instance()->GetDataList(&Row::achievement_type, counter->achievement_type);
        // With goals of 10, 20 and 30 and a count of 25, the first two rows are reached, and one
        // of them that is not taken is enough.
        return rows.Exists(
            [&](const auto& row) { return row->achievement_count <= *counter.*count && !takenIds.contains(row->id); });
    });
}

/// Whether the last step that a count has reached is another than the one taken.
template <class Row>
bool HasUntakenStep(int Row::* needed, int count, int takenIndex) {
    // FindAll keeps the order of the file, so the table must list its steps by rising need for the
    // last match to be the highest. With needs of 1, 3 and 5, indexes 1, 2 and 3 and a count of 4,
    // the last match is index 2; a taken index of 1 then means that a reward waits.
    const auto reached =
        Table_Manager::Instance()->GetDataList<Row>().FindAll([&](const auto& row) { return *row.*needed <= count; });
    // The test for an empty list must come first, as below the first step there is no last row to
    // read.
    return !reached.IsEmpty() && reached.Last()->index != takenIndex;
}

/// The event list notes each tab that the player has looked at today.
bool WasVisited(UIStateInfoManager::Key tab) {
    return UIStateInfoManager::ContainsKey(tab);
}

// The longer rules

bool HasPremiumLevelReward(const Data_User& user) {
    // The package must fit the present level, be among the purchases and no longer lie in the
    // vault. At level 45 only the second package can fulfil this, whatever else was bought.
    const bool holdsPackage = std::ranges::any_of(AccountPackages, [&](const auto& package) {
        return user.Level >= package.firstLevel && user.Level <= package.lastLevel &&
               user.ActivityInfo->shop_purchases.Contains(package.goods) && !user.VaultData->HasVault(package.goods);
    });
    if (!holdsPackage) return false;
    // This list holds account levels and not ids of rows, which is why the rows are compared by
    // account_level below.
    const IdSet taken = ToSet(user.LevelPRewardIds);
    return AnyRow<Table_Package_account_reward>(
        [&](const auto& row) { return row->account_level <= user.Level && !taken.contains(row->account_level); });
}

bool HasLevelReward(const Data_User& user) {
    int reached = 0;
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_Account_reward>()) {
        // Relies on rows sorted by rising level. With rows for 5, 10 and 15 and a player at level
        // 12, the loop ends with reached at 10.
        if (row->account_level > user.Level) break;
        reached = row->account_level;
    }
    // LevelReward is compared with the highest level reached, so any other value means that
    // something waits. Below the first rewarded level the premium rewards are not looked at
    // either.
    return reached >= 1 && (user.LevelReward != reached || HasPremiumLevelReward(user));
}

bool HasAchievementReward(const Data_User& user) {
    // Counters with a type outside 1 to Max - 1 are dropped before any rows are looked up for
    // them.
    const auto counters = user.AchievementInfos.FindAll([](const auto& counter) {
        return counter->achievement_type >= 1 && counter->achievement_type < int(Type_Achievement::Max);
    });
    return AnyGoalReached<Table_Achievement>(counters, &AchievementInfo::lifetime, user.CompleteAchievements);
}

bool HasMissionReward(const Data_User& user) {
    const IdSet taken = ToSet(user.CompleteStageMissions);
    return AnyRow<Table_Mission>([&](const auto& row) {
        // A mission already taken skips the search for its stage. A stage that the player has no
        // data for counts as not played.
        const Ref<Data_Stage> stage = taken.contains(row->id) ? nullptr : user.GetStageData(row->mission_stage_id);
        return stage && stage->PlayCount >= row->mission_count;
    });
}

bool HasAwakeningReward(const Ref<Data_Character_Zovurari>& character) {
    return character->IsEnable() && !character->AwakenReward && character->IsMaxAwaken();
}

bool HasAllPieces(const Ref<Data_Character_Zovurari>& character) {
    // IsEnable is tested the opposite way in HasAwakeningReward, so a character cannot raise both
    // marks at once.
    return !character->IsEnable() && character->Piece >= GameDefine::Zovurari_MaxPieceCount;
}

bool HasNewWallpaper(const Data_User& user) {
    const IdSet seen = SavedIds(Saved::New_LobbyBack);
    // Ids 1 to 4 are passed over without a look at the saved list. An id of 5 is new until that
    // list contains it.
    return user.WallpaperIDs.Exists([&](int id) { return (id < 1 || id > LastFirstWallpaper) && !seen.contains(id); });
}

bool HasNewMusic() {
    const IdSet seen = SavedIds(Saved::New_LobbyBGM);
    // This goes over the table and not over anything the player owns: the mark stays up until the
    // index of every row is in the saved list. MarkFirstMusicAsSeen puts the first four there.
    return AnyRow<Table_Lobby_back_info>([&](const auto& row) { return !seen.contains(row->index); });
}

/// An episode whose number or condition is missing, or is no number, never opens.
bool HasUnreadEpisode(const Table_Story& chapter, int progress, const IdSet& read) {
    // The caller chooses the scale of progress: the account level for a main chapter, the
    // awakening for a character's.
    if (progress < chapter.story_condition) return false;
    const List<String> episodes = Strings::Split(chapter.story_low_num, "#");
    const List<String> conditions = Strings::Split(chapter.low_condition, "#");
    // Numbers and conditions are paired by position, and the shorter list sets the end. With
    // "101#102#103", "1#5", a progress of 3 and 101 read, 101 is skipped, 102 needs 5 and 103 is
    // not reached, so the result is false.
    for (int index = 0; index < std::min(episodes.Count(), conditions.Count()); ++index) {
        const auto episode = Strings::ParseInt(episodes[index]);
        if (!episode || read.contains(*episode)) continue;
        // A closed episode does not end the loop, because a later one may have a lower condition.
        if (const auto needed = Strings::ParseInt(conditions[index]); needed && progress >= *needed) return true;
    }
    return false;
}

bool HasGuildReward(Data_User& user) {
    if (user.GuildName.IsEmpty()) return false;
    const Network::UserActivityInfo& activity = *user.ActivityInfo;
    // An attendance reward not yet taken settles the answer without a look at the missions.
    if (!activity.guild_attendance_reward) return true;

    // The missions not yet completed; both rules below work on this list.
    const auto open = Table_Manager::Instance()->GetDataList<Table_Guild_mission>().FindAll(
        [&](const auto& row) { return !activity.daily_guild_complete_missions.Contains(row->id); });
    int missingExp = 0;
    for (const auto& row : open) missingExp += row->exp;
    // Once no open mission has exp left to give, the shared mission reward waits unless it was
    // taken. Open missions with 20 and 30 exp leave 50 missing, so that reward does not count yet.
    if (missingExp <= 0 && !activity.guild_mission_reward) return true;

    // An open visit mission counts without a look at its counter. Every other type needs today's
    // count to reach the row's goal.
    return open.Exists([&](const auto& row) {
        return row->achievement_type == int(Type_Achievement::GuildVisit) ||
               user.GetAchievementInfo(row->achievement_type)->daily >= row->achievement_count;
    });
}

/// A date that cannot be read counts as past: the visit to the shop then writes a new one.
bool HasRandomShopChanged() {
    const auto change = DateTime::Parse(SaveManager::GetString(Saved::RandomShopNextOpenDate));
    // The saved moment itself already counts as changed.
    return !change || DateTime::Now() >= *change;
}

bool HasPassReward(const Data_User& user, const Network::LustrelPassContentInfo& pass) {
    const bool premium = user.GetItemCount(ID_Item::LustrelPath) >= 1;
    const IdSet taken = ToSet(user.LustrelPassRewardIDs);
    const IdSet premiumTaken = ToSet(user.LustrelPassPremiumRewardIDs);
    // The id of a step is also the number of points it needs. At 50 points, with the free reward
    // of step 40 taken and its premium one not, that step waits only for a player who holds the
    // pass item. Empty entries are passed over.
    return pass.contents.Exists([&](const auto& step) {
        return step && step->id <= user.LustrelPassPoint &&
               (!taken.contains(step->id) || (premium && !premiumTaken.contains(step->id)));
    });
}

/// Points are spent on their rewards in order, so only the next one counts.
bool HasGoalPointReward(const Network::UserAttendanceInfo& event) {
    // This takes the first row in file order that is not yet taken, so the rows must rise by
    // points. With rows for 10, 20 and 30, 10 taken and 15 points, the next is 20 and nothing
    // waits. When all are taken there is no next row, and the answer is false.
    const auto next = Table_Manager::Instance()->FindData<Table_Goal_event_reward>(
        [&](const auto& row) { return !event.goal_point_ids.Contains(row->point); });
    return next && event.goal_point >= next->point;
}

} // namespace

void ContentNoticeController::UpdateNoticeInfo() {
    // The update methods called below read _userData without a test of their own and rely on this
    // one.
    if (!_userData) return;
    Data_User& user = *_userData;
    const Network::UserActivityInfo& activity = *user.ActivityInfo;
    ContentNoticeInfo& notices = *_noticeInfo;

    notices.SetPending(UserReward, HasLevelReward(user));
    notices.SetPending(UserRankReward, user.RankingInfo->user_reward_avail);
    notices.SetPending(Achievement, HasAchievementReward(user));
    notices.SetPending(Mission, HasMissionReward(user));
    notices.SetPending(Mail, user.GiftCount != 0);
    notices.SetPending(ZovurariProduction,
                       user.ZovurariProductionList.Exists([](const auto& slot) { return slot->IsDone(); }));
    notices.SetPending(AstronReward, GameUtil::ToRate(user.AstronProgress) >= 1);
    UpdateSearchNotices();
    UpdateArenaNotices();
    notices.SetPending(Notice, false);
    notices.SetPending(ZovurariReward, user.Zovuraris.Exists(HasAwakeningReward));
    UpdateWaitingMembers();
    // Daily and weekly missions use the same counters as the achievements but read another total
    // of each, and each has its own list of taken rows.
    notices.SetPending(DailyMission, AnyGoalReached<Table_Daily_mission>(user.AchievementInfos, &AchievementInfo::daily,
                                                                         activity.daily_complete_missions));
    notices.SetPending(WeeklyMission,
                       AnyGoalReached<Table_Weekly_mission>(user.AchievementInfos, &AchievementInfo::weekly,
                                                            activity.weekly_complete_missions));
    notices.SetPending(NewLobbyItem, HasNewWallpaper(user));
    notices.SetPending(NewLobbyItem_BGM, HasNewMusic());
    UpdateStoryNotices();
    // This mark belongs to the other record, so a run of UpdateNoticeInfo alone changes the
    // warnings too.
    _noticeWarningInfo->SetPending(Type_ContentWarningNotice::NewZovurari,
                                   !SaveManager::GetString(Saved::NewZovuraris).IsEmpty());
    notices.SetPending(ReadyZovurari, user.Zovuraris.Exists(HasAllPieces));
    notices.SetPending(Gacha_Free, !activity.daily_play_free_gacha);
    notices.SetPending(Guild, HasGuildReward(user));
    UpdateShopNotices();
    UpdateEventNotices();
}

void ContentNoticeController::UpdateSearchNotices() {
    const bool open = _userData->IsEnableContents(Type_Contents::Search);
    // Stays empty while the search is closed, which takes down the general mark and those of the
    // worlds without a further test.
    IdSet finished;
    if (open)
        for (const auto& row : Table_Manager::Instance()->GetDataList<Table_World>())
            if (const auto world = _userData->GetWorldData(row->id); world && world->IsSearchComplete())
                finished.insert(row->id);

    // A finished world beyond the ninth raises only this general mark.
    _noticeInfo->SetPending(SearchFinish, !finished.empty());
    // The counter runs along with the array: SearchFinish_1 asks for world 1 and SearchFinish_9
    // for world 9.
    for (int world = 1; const Type_ContentNotice kind : SearchByWorld)
        _noticeInfo->SetPending(kind, finished.contains(world++));

    // Buildings count from 0, unlike the worlds above. The call stands before `open` so that the
    // number moves on in every round.
    for (int building = 0; const Type_ContentNotice kind : RewardByBuilding)
        _noticeInfo->SetPending(kind, _userData->IsEnableBuildingReward(building++) && open);
    // This compares only the number of rewards taken: with three of the four the mark stays up,
    // with all four it goes down.
    _noticeInfo->SetPending(BuildingReward,
                            open && _userData->ActivityInfo->building_rewards.Count() != std::ssize(RewardByBuilding));
}

void ContentNoticeController::UpdateArenaNotices() {
    // One rule serves both arenas, though their steps lie in different row classes. The pointers
    // to the columns bring the classes along, and Week and Day are deduced from them.
    const auto update = [this]<class Week, class Day>(Type_Contents content, const Data_PvPStanding& arena,
                                                      int Week::* wins, Type_ContentNotice weekly, int Day::* plays,
                                                      Type_ContentNotice daily, Type_ContentNotice grade) {
        // While the arena is closed all three marks go down, and the tables of steps are not
        // searched.
        const bool open = _userData->IsEnableContents(content);
        _noticeInfo->SetPending(weekly,
                                open && HasUntakenStep(wins, arena.PvPWeeklyWinCount, arena.PvPWeeklyPlayReward));
        _noticeInfo->SetPending(daily,
                                open && HasUntakenStep(plays, arena.PvPDailyPlayCount, arena.PvPDailyPlayReward));
        _noticeInfo->SetPending(grade, open && arena.IsEnablePvPWeeklyGradeReward);
    };
    update(Type_Contents::PvP, *_userData->PvPData, &Table_Pvp_reward_week::pvp_point, PvPWeekyReward,
           &Table_Pvp_reward_daily::pvp_play_count, PvPDailyReward, PvPGradeReward);
    update(Type_Contents::PvP3vs3, *_userData->PvP3vs3Data, &Table_Pvp_TtT_reward_week::pvp_point, PvP3vs3WeekyReward,
           &Table_Pvp_TtT_reward_daily::pvp_play_count, PvP3vs3DailyReward, PvP3vs3GradeReward);
}

void ContentNoticeController::UpdateWaitingMembers() {
    // A closed guild feature takes the mark down even before any guild record has arrived.
    if (!_userData->IsEnableContents(Type_Contents::Guild)) return _noticeInfo->SetPending(WaitingMembers, false);
    // Without a guild record the mark keeps the state it had.
    if (!_guildData) return;
    const bool isInGuild = !_userData->GuildName.IsEmpty(); // the record of one that was dissolved stays
    // Only the owner of the guild gets this mark; for other members it stays down even while
    // somebody waits.
    _noticeInfo->SetPending(WaitingMembers, isInGuild && _guildData->OwnerID == _userData->UserId() &&
                                                !_guildData->WaitingMembers.IsEmpty());
}

void ContentNoticeController::UpdateStoryNotices() {
    // An episode counts as read once its id is among the story rewards taken.
    const IdSet read = ToSet(_userData->StoryRewardIds);
    const auto chapters = [](int type) {
        return Table_Manager::Instance()->GetDataList(&Table_Story::story_type, type);
    };
    const bool main =
        chapters(MainStory).Exists([&](const auto& row) { return HasUnreadEpisode(*row, _userData->Level, read); });

    std::unordered_map<String, int> awakenings; // by resource key, of the first character that has it
    for (const auto& character : _userData->Zovuraris)
        awakenings.try_emplace(character->ResourceKey(), character->Awaken);
    // The chapter's image is matched with the characters' resource keys, and the awakening found
    // there is the progress. A chapter with story_condition 3 stays closed at awakening 2, and one
    // whose image fits no character in the player's list is passed over.
    const bool ofCharacter = chapters(CharacterStory).Exists([&](const auto& row) {
        const auto hero = awakenings.find(row->image);
        return hero != awakenings.end() && HasUnreadEpisode(*row, hero->second, read);
    });

    _noticeInfo->SetPending(Story, main || ofCharacter);
    _noticeInfo->SetPending(Story_Main, main);
    _noticeInfo->SetPending(Story_Zovurari, ofCharacter);
}

void ContentNoticeController::UpdateShopNotices() {
    _noticeInfo->SetPending(VaultCount, _userData->VaultData->Count != 0);
    // One subscription is enough, but it must both have a reward and an expires value of at least
    // 1.
    _noticeInfo->SetPending(Subscription, _userData->SubscriptionInfos.Exists(
                                              [](const auto& info) { return info->expires >= 1 && info->has_reward; }));
    _noticeInfo->SetPending(RandomShopNewOpen, HasRandomShopChanged());
    for (const auto& shelf : ShopShelves) {
        // Read once for each shelf and not for each of its goods, as the saved items must be
        // parsed.
        const IdSet seen = SavedIds(shelf.seen);
        // The mark stays up until all goods of the shelf are in the saved list: with goods 7, 8
        // and 9 and only 7 and 9 seen, 8 keeps it up.
        _noticeInfo->SetPending(shelf.kind, _shopInfo.Get(shelf.place, nullptr).Exists([&](const auto& row) {
            return !seen.contains(row->id);
        }));
    }
    _noticeInfo->SetPending(Shop_Lobby, false);
}

void ContentNoticeController::UpdateEventNotices() {
    using Tab = UIStateInfoManager::Key;
    const Network::ServerSetting& server = *GameDefine::Instance()->ServerSetting;
    const Data_User& user = *_userData;
    ContentNoticeInfo& notices = *_noticeInfo;

    // The server's switches keep this mark and those of the two exchange shops down, whatever the
    // player's state.
    notices.SetPending(MonthAttendance, !server.disable_attendance && user.IsAttendanceAvail());
    notices.SetPending(Event_NewbieAttendance, user.IsNewbieAttendanceAvail());
    notices.SetPending(Event_PeriodAttendance, user.IsPeriodAttendanceAvail());
    notices.SetPending(Event_Trade, !server.disable_exchange_shop_101 && !WasVisited(Tab::Notice_Event_Trade));
    // A visit to the tab takes the mark down even while the points still suffice.
    notices.SetPending(Event_Roulette,
                       user.EventPoint >= GameDefine::Event_SpineMinCost && !WasVisited(Tab::Notice_Event_Roulette));
    notices.SetPending(Event_Halloween_Trade,
                       !server.disable_exchange_shop_103 && !WasVisited(Tab::Notice_Event_Halloween_Trade));
    // The test of the record comes first, because HasPassReward needs its steps and the record
    // arrives only with its own packet.
    notices.SetPending(Event_LustrelPass, _lustrelPassContentInfo && HasPassReward(user, *_lustrelPassContentInfo));
}

// Needs _userData to be set, which UpdateAll's callers ensure. It sets the marks of the single
// days and then the one for the whole event.
void ContentNoticeController::UpdateEventGoalUser(int goalDay, const List<int>& goal_ids) {
    const IdSet taken = ToSet(goal_ids);
    IdSet days; // those with a goal that is reached
    // Notes days and not goals, so several reached goals of one day raise one mark. On day 3 a
    // goal of day 4 is passed over even if its value is reached already.
    const auto noteGoals = [&](int type, int progress) {
        for (const auto& goal : Table_Manager::Instance()->GetDataList(&Table_Goal_event::achievement_type, type))
            if (goal->day <= goalDay && goal->achievement_value <= progress && !taken.contains(goal->id))
                days.insert(goal->day);
    };
    for (const auto& counter : _userData->AchievementInfos) noteGoals(counter->achievement_type, counter->lifetime);
    // The largest int reaches any achievement_value, so for these goals only the day and the list
    // of taken ones decide.
    noteGoals(int(Type_Achievement::Visit), std::numeric_limits<int>::max()); // being here is enough

    for (int day = 1; const Type_ContentNotice kind : GoalByDay) _noticeInfo->SetPending(kind, days.contains(day++));
    // The mark for the whole event also covers the point rewards, which belong to no day.
    _noticeInfo->SetPending(Event_Goal, !days.empty() || HasGoalPointReward(*_userData->AttendanceInfo));
}
