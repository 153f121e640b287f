#pragma once

#include <optional>

#include "engine/object/Map.h"
#include "engine/object/String.h"
#include "game/core/GameTypes.h"
#include "game/tables/Type_Affiliation.h"

class Data_Affiliation;
class Data_Building;
class Data_Character_Zovurari;
class Data_PvP;
class Data_PvP3vs3;
class Data_Stage;
class Data_Team_Zovurari;
class Data_Vault;
class Data_World;
class Data_ZovurariProduction;
class ReminingTimeChecker;

namespace Network {
class AchievementInfo;
class EventMissionInfo;
struct Game_events;
class GroupArenaUserInfo;
class HeroInfo;
class ItemInfo;
class Packet_Login;
class PVPUserInfo;
class ResearchHeroInfo;
class SubscriptionInfo;
class TeamInfo;
class UserActivityInfo;
class UserAttendanceInfo;
class UserInfo;
class UserRankingInfo;
class WorldInfo;
} // namespace Network

/// The client's copy of one player's account. The server's answers change it; screens only read it.
///
/// A setter that takes an optional number does nothing without one. Lists and records of an answer are kept as they
/// are, not copied. A look-up that finds nothing gives none, and a setter for something that is not there does nothing.
class Data_User : public Object {
public:
    String UserName = "";
    String Message = ""; // on the profile
    int ProfileHeroID = 0;
    int Level = 0;
    int Exp = 0; // within the level
    bool IsMaxLevel = false;

    int Gold = 0;
    int Diamond = 0;
    int PDiamond = 0; // paid for
    int GuildCoin = 0;
    int PvPCoin = 0;
    int PvP3vs3Coin = 0;
    int PvPTicket = 0;
    int PvP3vs3Ticket = 0;
    int AstronTicket = 1;
    Ref<ReminingTimeChecker> Heart; // none before the login

    String GuildName = ""; // empty without a guild
    int GuildTotalExp = 0;
    int DailyPlayGuildStage = 0;
    int DailyPlayEventStage = 0;
    int EventPoint = 0;
    int EventDailyPoint = 0;
    int LustrelPassPoint = 0;
    int AstronProgress = 0;
    int TowerClearedLevel = 0;
    int GiftCount = 0;
    int WelcomeBackReward = 0; // the days away, while their reward waits

    // What has been taken or completed.
    int LevelReward = 0; // up to this level
    List<int> LevelPRewardIds;
    List<int> LustrelPassRewardIDs;
    List<int> LustrelPassPremiumRewardIDs;
    List<int> StoryRewardIds;
    List<int> CompleteStageMissions;
    List<int> CompleteAchievements;

    Ref<Network::UserActivityInfo> ActivityInfo;
    Ref<Network::UserRankingInfo> RankingInfo;
    Ref<Network::UserAttendanceInfo> AttendanceInfo;
    List<Ref<Network::EventMissionInfo>> EventMissionInfos;
    List<Ref<Network::AchievementInfo>> AchievementInfos;
    List<Ref<Network::SubscriptionInfo>> SubscriptionInfos;

    /// All that the server has described, owned or not. Every team holds this very list; only `SetZovurariInfo` adds.
    List<Ref<Data_Character_Zovurari>> Zovuraris;
    List<Ref<Data_Team_Zovurari>> ZovurariTeamList;
    int LastPlayedTeamIndex = 0;
    List<Ref<Data_ZovurariProduction>> ZovurariProductionList;
    Map<int, int> Items; // quantities by id, none below 1
    List<int> EnchantIDs;
    List<int> WallpaperIDs;

    Ref<Data_PvP> PvPData;
    Ref<Data_PvP3vs3> PvP3vs3Data;
    Ref<Data_Vault> VaultData;

    Data_User();

    /// Called once the tables are loaded.
    void Init();

    /// The characters are not in this answer: they follow through `SetZovurariInfos`.
    void SetLoginData(const Ref<Network::Packet_Login>& packet);

    /// The state before an answer, to compare with: level, portrait, balances apart from the group arena's coins,
    /// hearts, teams, buildings, characters, items and ranking. Everything else is as in a new object.
    Ref<Data_User> Copy() const;

    // Profile and level

    String UserId() const;
    String Credential() const;

    /// Of the portrait's character.
    String ResourceKey() const;

    int MaxExp() const;
    float ExpRate() const;

    /// Of all owned characters, whose stats it brings up to date.
    int Power() const;

    bool IsEnableContents(Type_Contents content);

    void SetName(const String& name);
    void SetMessage(const String& message);
    void SetMainZovurariID(int id);
    void SetLevel(std::optional<int> level);
    void SetExp(std::optional<int> exp);
    void SetLevelReward(int levelReward);
    void SetRankingInfo(const Ref<Network::UserRankingInfo>& rankingInfo);

    // Balances

    /// How much the player has of a reward: its kind, of `ID_Currency`, and the id within that kind.
    int GetCurrentcyCount(int currencyID, int id) const;
    int Key() const;

    /// Coins clink when it falls.
    void SetGold(std::optional<int> gold);
    void AddGold(std::optional<int> gold);
    void SetDiamond(std::optional<int> diamond);
    void AddDiamond(std::optional<int> diamond);
    void SetPDiamond(std::optional<int> diamond);
    void SetGuildCoin(std::optional<int> coin);
    void SetPvPCoin(std::optional<int> coin);
    void SetPvP3vs3Coin(std::optional<int> coin);
    void SetPvPTicket(std::optional<int> ticket);
    void SetPvP3vs3Ticket(std::optional<int> ticket);
    void SetAstronTicket(std::optional<int> ticket);

    /// `leftSecond` is the time until the next heart.
    void SetHeartInfo(std::optional<int> value, std::optional<int> leftSecond);
    void SetHeartMax(std::optional<int> max);

    // Counters and countdowns

    void SetEventPoint(std::optional<int> point);
    void SetEventDailyPoint(std::optional<int> point);
    void SetLustrelPassPoint(std::optional<int> point);
    void SetAstronProgress(std::optional<int> progress);
    void SetTowerClearedLevel(std::optional<int> level);
    void SetWelcomeBackReward(std::optional<int> days);
    void SetDailyPlayGuildStage(std::optional<int> count);
    void SetDailyPlayEventStage(std::optional<int> count);
    void SetGiftCount(int count);
    void SetActivityInfo(const Ref<Network::UserActivityInfo>& activityInfo);

    /// Seconds, by the server's clock.
    int TimeLeftUntilMidnight() const;

    // Guild

    void SetGuildName(const String& name);
    void SetGuildTotalExp(std::optional<int> exp);

    // Seconds until the player may join a guild again.
    int TimeLeftUntilGuildRestrict() const;
    void SetTimeLeftUntilGuildRestrict(int seconds);

    // Attendance. "Active": it is running; "Avail": today's reward waits.

    void SetAttendanceInfo(const Ref<Network::UserAttendanceInfo>& attendanceInfo);
    int AttendanceDay() const;
    bool IsAttendanceAvail() const;
    int NewbieAttendanceDay() const;
    bool IsNewbieAttendanceActive() const;
    bool IsNewbieAttendanceAvail() const;
    int PeriodAttendanceDay() const;
    bool IsPeriodAttendanceActive() const;
    bool IsPeriodAttendanceAvail() const;

    // Characters

    /// Of those that are owned.
    int ZovurariCount() const;
    Ref<Data_Character_Zovurari> GetZovurari(int id) const;
    Ref<Data_Character_Zovurari> GetZovurari(const String& resourceKey) const;

    /// True when the character was not owned until now. With `newCheck` such a one gets the mark for what is new.
    bool SetZovurariInfo(const Ref<Network::HeroInfo>& heroInfo, bool newCheck);

    /// Also posts `Event_InfoUpdate_Zovuraris`.
    void SetZovurariInfos(const List<Ref<Network::HeroInfo>>& heroInfos, bool newCheck);

    /// The owned characters that are not away exploring, and those that are.
    List<Ref<Data_Character_Zovurari>> SearchEanbleZovurariList() const;
    List<Ref<Data_Character_Zovurari>> ZovurariExplorers() const;

    Ref<Data_Affiliation> GetAffiliationData(Type_Affiliation kind) const;

    /// The stats and the power of the affiliation's characters follow.
    void SetRuneLevel(int id, int level);

    // Teams and arenas

    Ref<Data_Team_Zovurari> LastPlayedTeam() const;
    Ref<Data_Team_Zovurari> GetTeamByIndex(int index) const;
    void SetLastPlayedTeamIndex(int index);
    void UpdateTeamData(int index, const Ref<Network::TeamInfo>& teamInfo);
    void SetPvPInfo(const Ref<Network::PVPUserInfo>& pvpInfo);
    void SetPvP3vs3Info(const Ref<Network::GroupArenaUserInfo>& groupArenaInfo);

    // Items

    int GetItemCount(int id) const;
    void SetItem(int id, int quantity);

    /// With `update` only the items named change; without it the list is all that the player has.
    void SetItems(const List<Ref<Network::ItemInfo>>& items, bool update);
    void ResetItems();

    bool HasEnchant(int id) const;
    void SetEnchantIds(const List<int>& ids);
    void SetWallpaperIDs(const List<int>& ids);

    // Buildings and production

    Ref<Data_Building> GetBuilding(int index) const;
    void SetBuilding(int index, int level, int exp);
    bool IsEnableBuildingReward(int index) const;

    Ref<Data_ZovurariProduction> GetZovurariProduction(int index) const;
    void SetZovurariProductionInfos(const List<Ref<Network::ResearchHeroInfo>>& infos);
    void SetZovurariProductionInfo(int index, int eta, int duration, bool locked, int faction);

    // Worlds and stages

    List<Ref<Data_World>> Worlds() const;
    Ref<Data_World> GetWorldData(int id) const;
    void SetWorldInfo(const Ref<Network::WorldInfo>& worldInfo);
    Ref<Data_Stage> GetStageData(int id) const;

    /// `state` is how often the stage was cleared.
    void SetStageState(int id, int state);

    /// The stage of the first mission that is open to the player and still needs a victory.
    Ref<Data_Stage> GetNextMissionStage() const;

    // Achievements, missions and rewards

    /// A type that has not been counted yet gets a record.
    Ref<Network::AchievementInfo> GetAchievementInfo(int type);
    void SetAchievementInfos(const List<Ref<Network::AchievementInfo>>& infos);
    bool IsCompleteAchievement(int id) const;
    bool IsCompleteAchievement_Daily(int id) const;
    bool IsCompleteAchievement_Weekly(int id) const;
    bool CheckRewardedStory(int id) const;

    void SetCompleteAchievements(const List<int>& ids);
    void SetCompleteStageMissions(const List<int>& ids);
    void SetStoryRewardIds(const List<int>& ids);
    void SetLevelPRewardIds(const List<int>& ids);
    void SetLustrelPassRewardIDs(const List<int>& ids);
    void SetLustrelPassPremiumRewardIDs(const List<int>& ids);
    void SetEventMissionInfos(const List<Ref<Network::EventMissionInfo>>& infos);
    void SetCurrentGameEvents(const List<Ref<Network::Game_events>>& events);

    // Shops

    int GetShopPurchaseCount(int id) const;

    /// An enchant counts as bought once, however the player came by it.
    int GetExchangeShopPurchaseCount(int id) const;

    /// An empty list changes nothing. Those that have expired are dropped.
    void SetSubscriptionInfos(const List<Ref<Network::SubscriptionInfo>>& infos);

private:
    void FillProfile(const Ref<Network::UserInfo>& info);
    void FillBalances(const Ref<Network::UserInfo>& info);
    void FillProgress(const Ref<Network::UserInfo>& info);
    void FillTeams(const Ref<Network::UserInfo>& info);
    void FillWorkshop(const Ref<Network::UserInfo>& info);
    void FillWorlds(const Ref<Network::UserInfo>& info);
    void AddZovurari(const Ref<Data_Character_Zovurari>& character);

    Map<int, Ref<Data_Character_Zovurari>> _zovurarisByID;
    List<Ref<Data_Building>> _buildings;
    Map<Type_Affiliation, Ref<Data_Affiliation>> _affiliationDatas;
    Map<int, Ref<Data_World>> _worlds;
    List<Ref<Network::Game_events>> _currentGameEventInfos;
    Ref<ReminingTimeChecker> _timeLeftUntilGuildRestrict;
};
