/*
 * Turns the mission tables and a player's counters into entries for rows to show, and sends and
 * recognises the claims of their rewards. Describe picks a builder by kind; the builder copies the
 * shared columns with MakeEntry, adds what its kind needs and has SetProgress work out the gauge.
 * WithPackets is the one place that ties a kind to its packets, so sending a claim and recognising
 * its answer cannot drift apart. Nothing is kept here between calls, and an entry is a snapshot
 * that does not follow later changes by itself.
 */
#include "game/screens/missions/MissionBook.h"

#include "engine/text/Format.h"
#include "game/core/TextManager.h"
#include "game/core/Type_Navigation.h"
#include "game/core/bus/MessageManager.h"
#include "game/net/packets/MissionPackets.h"
#include "game/player/Data_User.h"
#include "game/player/world/Data_Stage.h"
#include "game/player/world/Data_World.h"
#include "game/screens/missions/RewardClaim.h"
#include "game/tables/MissionTables.h"
#include "game/tables/Table_Manager.h"
#include "game/tables/Type_Achievement.h"

using namespace Network;

namespace {

using Kind = MissionBook::Kind;
using Entries = List<Ref<MissionEntry>>;
using Deed = Type_Achievement;
using Place = Type_Navigation;

// A deed that is not listed has no place, and GoToPlaceOf then does nothing. Its search does not
// stop at a match, so a deed listed twice would send two navigation messages.
constexpr std::pair<Deed, Place> PlacesOfDeeds[] = {
    {Deed::AdventureProgress, Place::World},
    {Deed::Request, Place::World},
    {Deed::TowerClear, Place::World_Tower},
    {Deed::TowerLevel, Place::World_Tower},
    {Deed::AstronMineClear, Place::World_Dungeon_Ether},
    {Deed::AstronTreasureClear, Place::World_Dungeon_Treasure},
    {Deed::AstronHealthClear, Place::World_Dungeon_Fountain},
    {Deed::WorldSearch, Place::World_Search},
    {Deed::ArenaChallenge, Place::PvP},
    {Deed::ArenaVictory, Place::PvP},
    {Deed::ArenaDefeat, Place::PvP},
    {Deed::Zovuraris, Place::Gacha},
    {Deed::Awaken, Place::SorvelManagement},
    {Deed::Enhancement, Place::SorvelManagement},
    {Deed::EnhancementFailure, Place::SorvelManagement},
    {Deed::SkillTraining, Place::SorvelManagement},
    {Deed::ZovurariProduction, Place::SorvelProduction},
    {Deed::Enchantment, Place::SorvelManagement},
    {Deed::AffiliationRune, Place::Research_Affiliation_Rosemary},
    {Deed::GuildJoin, Place::Guild},
    {Deed::ZovurariGrind, Place::Research_Grind},
    {Deed::AstronClear, Place::World_Dungeon},
};

// Callers depend on the order of these rows: achievements take the first unclaimed step of a type,
// and stage missions stop at the first unplayed stage.
template <class Row>
List<Ref<Row>> RowsOf() {
    return Table_Manager::Instance()->GetDataList<Row>();
}

/// From the columns that all four tables have.
Ref<MissionEntry> MakeEntry(Kind kind, const auto& row, const String& titleKey, const String& explanationKey,
                            const Ref<Data_User>& user) {
    const auto entry = New<MissionEntry>();
    entry->CheckType = kind;
    entry->ID = row->id;
    // The texts are looked up now, in the current language, so a change of language needs new
    // entries. The keys are passed in because the tables name these columns differently.
    entry->Name = TextManager::GetText(titleKey);
    entry->Explanation = TextManager::GetText(explanationKey);
    entry->RewardCurrencyID = row->reward_type;
    entry->RewardID = row->reward_id;
    entry->RewardCount = row->reward_count;
    entry->UserData = user;
    return entry;
}

// Finish must be set before this call, because a claimed entry shows a full gauge whatever its
// counter says. With a target of 10, a count of 12 gives 10/10 and Complete; the same entry once
// claimed gives 10/10 without Complete, even if its counter is back at 0.
void SetProgress(const Ref<MissionEntry>& entry, int count, int target) {
    entry->MaxGage = target;
    entry->CurGage = entry->Finish ? target : std::min(count, target);
    entry->Complete = !entry->Finish && count >= target;
}

// False sorts before true, so the order is: ready to claim, still in progress, claimed. Within
// each group the lower type comes first.
Entries Sorted(const Entries& entries) {
    const auto key = [](const Ref<MissionEntry>& entry) {
        return std::tuple(entry->Finish, !entry->Complete, entry->Type);
    };
    entries.Sort([&](const Ref<MissionEntry>& a, const Ref<MissionEntry>& b) { return key(a) < key(b); });
    return entries;
}

Ref<MissionEntry> DescribeAchievement(const Ref<Table_Achievement>& row, const Ref<Data_User>& user) {
    const auto entry = MakeEntry(Kind::Achievement, row, row->achievenemt_title, row->achievement_explain, user);
    entry->Type = row->achievement_type;
    entry->Trophy = row->trophy;

    const int lifetime = user->GetAchievementInfo(row->achievement_type)->lifetime;
    const int target = row->achievement_count;
    // A level is either reached or not, so the gauge is 0/1 or 1/1 and the level itself goes into
    // the text. For level 20, a lifetime value of 15 shows 0/1.
    if (Deed(entry->Type) == Deed::TowerLevel) {
        entry->Explanation = Format(entry->Explanation, target);
        SetProgress(entry, lifetime >= target ? 1 : 0, 1);
    } else if (Deed(entry->Type) == Deed::Zovuraris) {
        // This count is held against the whole target, with nothing taken off for the step before.
        SetProgress(entry, user->ZovurariCount(), target);
    } else { // a step counts from where the one before has ended
        // The step before is the row whose next_id points here; the first step of a chain has none
        // and starts from 0.
        const auto before = Table_Manager::Instance()->GetData(&Table_Achievement::next_id, row->id);
        const int start = before ? before->achievement_count : 0;
        // With steps at 10 and 30 and a lifetime count of 25, the second step shows 15 of 20.
        SetProgress(entry, lifetime - start, start == target ? target : target - start);
    }
    return entry;
}

/// Of each type, the first step that is not claimed.
Entries DescribeAchievements(const Ref<Data_User>& user) {
    // The first unclaimed row takes the place of its type and later ones are passed over. A type
    // whose steps are all claimed gets no entry.
    const Map<int, Ref<MissionEntry>> byType;
    for (const auto& row : RowsOf<Table_Achievement>())
        if (!user->IsCompleteAchievement(row->id) && !byType.ContainsKey(row->achievement_type))
            byType.Add(row->achievement_type, DescribeAchievement(row, user));
    return Sorted(byType.Values());
}

// Daily and weekly missions differ only in their table, their list of claimed ids and the counter
// they read. The counter comes as a pointer to a member, so one body serves both.
template <class Row>
Entries DescribeRoutine(Kind kind, const List<int>& claimed, int AchievementInfo::* counter,
                        const Ref<Data_User>& user) {
    const Entries entries;
    for (const auto& row : RowsOf<Row>()) {
        const auto entry = MakeEntry(kind, row, row->mission_title, row->mission_explain, user);
        entry->Type = row->achievement_type;
        entry->Point = row->lustrel_path_reward_pt;
        entry->Finish = claimed.Contains(row->id);
        SetProgress(entry, (*user->GetAchievementInfo(entry->Type)).*counter, row->achievement_count);
        entries.Add(entry);
    }
    return Sorted(entries);
}

/// Up to the first whose stage was never played, the latest first.
Entries DescribeStageMissions(const Ref<Data_User>& user) {
    const Entries entries;
    for (const auto& row : RowsOf<Table_Mission>()) {
        const Ref<Data_Stage> stage = user->GetStageData(row->mission_stage_id);
        const Ref<Data_World> world = stage ? user->GetWorldData(stage->WorldID) : nullptr;
        // A row whose stage or world is unknown, or whose world needs a higher level, is skipped
        // without ending the list, so later rows can still appear.
        if (!world || user->Level < world->EnterLevel()) continue;

        const auto entry = MakeEntry(Kind::StageMission, row, row->mission_title, row->mission_explain, user);
        entry->StageID = row->mission_stage_id;
        entry->Trophy = row->trophy;
        entry->MaxGage = row->mission_count;
        MissionBook::UpdateStageMission(entry);
        entries.Add(entry);
        // The unplayed stage is added before the loop ends, so the player sees what comes next.
        // With play counts of 3, 0 and 0, the first two rows are listed, and the sort below puts
        // the unplayed one on top if its id is higher.
        if (stage->PlayCount == 0) break;
    }
    entries.Sort([](const Ref<MissionEntry>& a, const Ref<MissionEntry>& b) { return a->ID > b->ID; });
    return entries;
}

/// Only the last step that a counter has reached is looked at.
bool CanClaimAchievement(const Ref<Data_User>& user) {
    return user->AchievementInfos.Exists([&](const Ref<AchievementInfo>& counter) {
        if (counter->achievement_type < 1 || counter->achievement_type >= int(Deed::Max)) return false;
        // The last reached row is taken in table order, so the steps of a type must be stored with
        // rising counts. With steps at 10, 30 and 50 and a lifetime count of 35, the step at 30
        // decides.
        const auto reached = Table_Manager::Instance()
                                 ->GetDataList(&Table_Achievement::achievement_type, counter->achievement_type)
                                 .FindAll([&](const auto& row) { return row->achievement_count <= counter->lifetime; });
        return !reached.IsEmpty() && !user->IsCompleteAchievement(reached.Last()->id);
    });
}

bool CanClaimStageMission(const Ref<Data_User>& user) {
    return RowsOf<Table_Mission>().Exists([&](const Ref<Table_Mission>& row) {
        const Ref<Data_Stage> stage = user->GetStageData(row->mission_stage_id);
        return stage && stage->PlayCount >= row->mission_count && !user->CompleteStageMissions.Contains(row->id);
    });
}

/// Calls `action` with a kind's two packets as its template arguments: that for one mission, and that for all.
auto WithPackets(Kind kind, auto action) {
    // This turns a kind known only at run time into packet types, which must be known at compile
    // time. The return type is deduced, so an action has to return the same type for each pair.
    switch (kind) {
    case Kind::DailyMission: return action.template operator()<Packet_UserDailyMission, Packet_UserDailyMissions>();
    case Kind::WeeklyMission: return action.template operator()<Packet_UserWeeklyMission, Packet_UserWeeklyMissions>();
    case Kind::StageMission: return action.template operator()<Packet_StageMission, Packet_StageMissions>();
    default: return action.template operator()<Packet_UserAchievement, Packet_UserAchievements>();
    }
}

} // namespace

List<Ref<MissionEntry>> MissionBook::Describe(Kind kind, const Ref<Data_User>& user) {
    const Ref<UserActivityInfo> activity = user->ActivityInfo;
    switch (kind) {
    case Kind::DailyMission:
        return DescribeRoutine<Table_Daily_mission>(kind, activity->daily_complete_missions, &AchievementInfo::daily,
                                                    user);
    case Kind::WeeklyMission:
        return DescribeRoutine<Table_Weekly_mission>(kind, activity->weekly_complete_missions, &AchievementInfo::weekly,
                                                     user);
    case Kind::StageMission: return DescribeStageMissions(user);
    default: return DescribeAchievements(user);
    }
}

// MaxGage has to be filled in already, since the target is read from the entry and not from the
// table. If the stage is unknown, the entry stays as it was.
void MissionBook::UpdateStageMission(const Ref<MissionEntry>& entry) {
    const Ref<Data_Stage> stage = entry->UserData->GetStageData(entry->StageID);
    if (!stage) return;
    entry->Finish = entry->UserData->CompleteStageMissions.Contains(entry->ID);
    SetProgress(entry, stage->PlayCount, entry->MaxGage);
    // This overrides SetProgress, which clears Complete on a claimed entry. A claimed stage
    // mission thus has both Complete and Finish set, and readers must test Finish first.
    entry->Complete = entry->CurGage == entry->MaxGage;
}

// Stage missions cannot use the test on Complete below, because theirs stays set after the claim;
// their check compares play counts with the claimed ids instead. Daily and weekly entries lose
// Complete once claimed, so for them it is enough.
bool MissionBook::CanClaimAny(Kind kind, const Ref<Data_User>& user) {
    if (kind == Kind::Achievement) return CanClaimAchievement(user);
    if (kind == Kind::StageMission) return CanClaimStageMission(user);
    return Describe(kind, user).Exists([](const Ref<MissionEntry>& entry) { return entry->Complete; });
}

void MissionBook::Claim(Kind kind, int id, const Ref<RewardClaim>& claim) {
    WithPackets(kind, [&]<class One, class All>() { claim->Send(New<One>(id)); });
}

void MissionBook::ClaimAll(Kind kind, const Ref<RewardClaim>& claim) {
    WithPackets(kind, [&]<class One, class All>() { claim->Send(New<All>()); });
}

// Both packets count, so a list also notices a claim of everything that was sent from elsewhere.
bool MissionBook::IsClaim(Kind kind, const Any& packet) {
    return WithPackets(kind, [&]<class One, class All>() { return packet.As<One>() || packet.As<All>(); });
}

void MissionBook::GoToPlaceOf(int type) {
    for (const auto& [deed, place] : PlacesOfDeeds)
        if (deed == Deed(type)) MessageManager::SendMessage(MessageID::Call_Navigation_Goto, place);
}
