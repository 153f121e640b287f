/*
 * Flattens the client's player and the server's JSON record into two maps from path to text, and
 * lists the paths whose texts differ. The `Note...` functions fill the client's map under the
 * names that the server uses, and by doing so mark which branches take part. The server's record
 * is noted whole, but what it has outside those branches is ignored. Since zero and empty values
 * are stored on neither side, a field that is missing and one that is 0 count as equal.
 */
#include "tests/support/Differences.h"

#include "engine/scene/Scenes.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "game/net/records/EventRecords.h"
#include "game/net/records/MissionRecords.h"
#include "game/net/records/UserRecords.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/player/characters/Data_Affiliation.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/player/rewards/Data_ZovurariProduction.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Building.h"
#include "game/player/world/Data_Stage.h"
#include "game/player/world/Data_World.h"
#include "game/tables/HouseTables.h"
#include "game/tables/Table_Manager.h"

#include <map>

namespace {

/// A player as values by their paths in the server's record. What is 0, false or empty is left out.
class Facts {
public:
    // The trip through JSON turns the client's types, such as a list of integers, into the same
    // maps, lists and plain values that the server's record consists of, so that `Flatten` has to
    // know only those.
    void Note(const String& path, const Any& value) { Flatten(path, Json::Parse(Json::Write(value))); }

    /// Several fields below one path. From here on those fields are among the ones compared.
    void Note(const String& path, std::initializer_list<std::pair<const char*, Any>> fields) {
        // The name is put straight behind the path, which must therefore be empty or end in a
        // slash: "heroes/7/" and "level" give "heroes/7/level".
        for (const auto& [name, value] : fields) Cover(path + name, value);
    }

    void Cover(const String& path, const Any& value) {
        // The slash closes the last name, so that "level" covers itself and what lies below it,
        // but not "level_reward". A path is covered even if its value is then left out, which is
        // how a field that is 0 here and set on the server gets noticed.
        _covered.push_back(path + "/");
        Note(path, value);
    }

    bool Covers(const std::string& path) const {
        return std::ranges::any_of(_covered, [&](const auto& start) { return (path + "/").starts_with(start); });
    }

    std::map<std::string, std::string> Values;

private:
    // Goes down through maps and lists until it meets plain values: {"items": {"5": 3, "7": 0}}
    // leaves the single entry "items/5" with the text "3".
    void Flatten(const String& path, const Any& value) {
        const auto below = [&](const Any& key) {
            return path.IsEmpty() ? key.ToString() : Format("{0}/{1}", path, key);
        };
        if (const auto fields = value.As<Map<String, Any>>()) {
            for (const auto& [name, field] : fields) Flatten(below(name), field);
        } else if (const auto items = value.As<List<Any>>()) {
            // The index is that of the list, not of the values kept: [7, 0, 9] below "hero_ids"
            // gives "hero_ids/0" and "hero_ids/2", so an empty slot does not shift those behind
            // it.
            for (int index = 0; index < items.Count(); ++index) Flatten(below(index), items[index]);
        } else if (const String text = value.ToString(); !text.IsEmpty() && text != "0" && text != "False") {
            Values[path] = text;
        }
    }

    std::vector<std::string> _covered;
};

void NoteAccount(Facts& facts, Data_User& user) {
    facts.Note("", {{"name", user.UserName},
                    {"profile_message", user.Message},
                    {"profile_hero_id", user.ProfileHeroID},
                    {"level", user.Level},
                    {"exp", user.Exp},
                    {"gold", user.Gold},
                    {"cash", user.Diamond},
                    {"pcash", user.PDiamond},
                    {"heart", user.Heart->Value()},
                    {"ticket", user.PvPTicket},
                    {"ticket2", user.PvP3vs3Ticket},
                    {"guild_coin", user.GuildCoin},
                    {"arena_coin", user.PvPCoin},
                    {"arena_coin2", user.PvP3vs3Coin},
                    {"point", user.EventPoint},
                    {"daily_point", user.EventDailyPoint},
                    {"astron_pass", user.AstronTicket},
                    {"astron_progress", user.AstronProgress},
                    {"tower_level", user.TowerClearedLevel},
                    {"team_index", user.LastPlayedTeamIndex},
                    {"daily_play_guild_stage", user.DailyPlayGuildStage},
                    {"daily_play_event_stage", user.DailyPlayEventStage},
                    {"enchant_ids", user.EnchantIDs},
                    {"wallpaper_ids", user.WallpaperIDs},
                    {"activity", user.ActivityInfo},
                    {"items", nullptr},
                    {"gift_count", user.GiftCount},
                    {"vault_count", user.VaultData->Count}});
    // The empty `items` field above covers the whole branch, so an item that only the server has
    // is reported too. Plain `Note` is enough here for that reason.
    for (const auto& [id, quantity] : user.Items) facts.Note(Format("items/{0}", id), quantity);
}

void NoteRewardsTaken(Facts& facts, Data_User& user) {
    const Network::UserAttendanceInfo& attendance = *user.AttendanceInfo;
    facts.Note("", {{"welcome_back_reward", user.WelcomeBackReward},
                    {"level_reward", user.LevelReward},
                    {"level_preward_ids", user.LevelPRewardIds},
                    {"story_reward_ids", user.StoryRewardIds},
                    {"s_pass_point", user.LustrelPassPoint},
                    {"s_pass_reward_ids", user.LustrelPassRewardIDs},
                    {"s_pass_premium_reward_ids", user.LustrelPassPremiumRewardIDs},
                    {"complete_achievements", user.CompleteAchievements},
                    {"complete_stage_missions", user.CompleteStageMissions},
                    {"ranking_reward_waits", user.RankingInfo->user_reward_avail},
                    {"goal_point", attendance.goal_point},
                    {"goal_point_ids", attendance.goal_point_ids},
                    {"goal_reward_ids", attendance.goal_reward_ids},
                    {"attendance/default/day", attendance.attendance_day},
                    {"attendance/newbie/day", attendance.newbie_attendance_day},
                    {"attendance/period/day", attendance.period_attendance_day}});
    // Covered one by one, so that only the completion of missions the client knows is compared,
    // and no other field that the server keeps about them.
    for (const auto& mission : user.EventMissionInfos)
        facts.Cover(Format("event_missions/{0}/completed", mission->mission_id), mission->completed);
}

void NoteCharacters(Facts& facts, Data_User& user) {
    // Covers all that the server stores about heroes, including heroes the client lacks. Any field
    // below "heroes" that is not noted in this function therefore shows up as a difference as soon
    // as the server gives it a value.
    facts.Cover("heroes", nullptr);
    for (const auto& hero : user.Zovuraris) {
        const String path = Format("heroes/{0}/", hero->ID());
        facts.Note(path, {{"hero_id", hero->ID()},
                          {"level", hero->Level},
                          {"exp", hero->Exp},
                          {"rebirth", hero->Rebirth},
                          {"awake", hero->Awaken},
                          {"awake_reward", hero->AwakenReward},
                          {"avatar", hero->Avatar},
                          {"soul", hero->Piece}});
        for (const int index : {0, 1, 2})
            facts.Note(path + Format("skill_levels/{0}", index), hero->GetSkillDataByIndex(index)->Level);
        // Both slots are read without a check, so `GetEquipment` has to return an object for each
        // of them, even where nothing is worn.
        for (const int slot : {0, 1}) {
            const auto equipment = hero->GetEquipment(slot);
            facts.Note(path + Format("equips/{0}/", slot), {{"level", equipment->Level},
                                                            {"upgrade_bonus", equipment->UpgradeBonusRate},
                                                            {"prefix", equipment->Enchant1},
                                                            {"suffix", equipment->Enchant2}});
        }
    }
}

// Teams are matched by their position in the list, so the same teams in another order count as
// different. A team without a leader gets 0, which is left out. The path comes without a slash at
// its end, unlike the one for `NoteStanding`.
void NoteTeams(Facts& facts, const String& path, const List<Ref<Data_Team_Zovurari>>& teams) {
    for (int index = 0; const auto& team : teams)
        facts.Note(Format("{0}/{1}/", path, index++),
                   {{"hero_ids", team->ZovurariIDs}, {"leader_hero_id", team->Leader() ? team->Leader()->ID() : 0}});
}

// Serves both arenas through the part that their data have in common; the path must end in a
// slash. The teams are left to `NoteArenas`, because one arena has a single team for each side and
// the other a list.
void NoteStanding(Facts& facts, const String& path, const Data_PvPStanding& arena) {
    facts.Note(path, {{"rating", arena.Rating},
                      {"weekly_win", arena.PvPWeeklyWinCount},
                      {"weekly_rating_reward", arena.PvPWeeklyPlayReward},
                      {"weekly_grade_reward_avail", arena.IsEnablePvPWeeklyGradeReward},
                      {"daily_ticket_purchase", arena.PvPDailyTicketPurchaseCount},
                      {"daily_enemy_refresh", arena.DailyEnemyRefreshCount},
                      {"daily_play_count", arena.PvPDailyPlayCount},
                      {"daily_play_reward", arena.PvPDailyPlayReward},
                      {"battle/token", arena.Token},
                      {"enemies", nullptr}});
    // Opponents are compared by place, and since "enemies" is covered as a whole above, one that
    // only the server lists is reported as well.
    for (int index = 0; const auto& enemy : arena.Enemies)
        facts.Note(Format("{0}enemies/{1}/", path, index++),
                   {{"user_id", enemy->UserID}, {"battle_result", enemy->BattleResult}});
}

void NoteArenas(Facts& facts, Data_User& user) {
    NoteStanding(facts, "arenas/single/", *user.PvPData);
    // A list of one, so that the path gets an index as in the group arena:
    // "arenas/single/attack/0/hero_ids".
    NoteTeams(facts, "arenas/single/attack", {user.PvPData->AttackTeam});
    NoteTeams(facts, "arenas/single/defense", {user.PvPData->DefenseTeam});
    NoteStanding(facts, "arenas/group/", *user.PvP3vs3Data);
    NoteTeams(facts, "arenas/group/attack", user.PvP3vs3Data->AttackTeams);
    NoteTeams(facts, "arenas/group/defense", user.PvP3vs3Data->DefenseTeams);
}

void NoteWorkshop(Facts& facts, Data_User& user) {
    for (const auto& slot : user.ZovurariProductionList)
        facts.Note(Format("productions/{0}/order/", slot->SlotIndex),
                   {{"duration", slot->Duration}, {"faction", static_cast<int>(slot->FactionType)}});
    // Goes by the table rather than by what the player owns, so that a rune of level 0 here is
    // still covered and compared with the server's level.
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_House>())
        facts.Cover(Format("runes/{0}", row->id),
                    user.GetAffiliationData(Type_Affiliation(row->affiliation))->GetRune(row->id)->Level);
    // The client numbers the kinds from 1 and the server from 0. The loop ends at the first kind
    // for which there is no data.
    for (int kind = 1; const auto board = user.GetAffiliationData(Type_Affiliation(kind)); ++kind) {
        int pages = 0;
        // Packs the pages into bits, page 1 being the lowest: if pages 1 and 3 are rewarded, the
        // result is 1 | 4 = 5.
        for (int page = 1; page <= board->MaxPage(); ++page) pages |= board->CheckRewarded(page) << (page - 1);
        facts.Cover(Format("house_reward_progress/{0}", kind - 1), pages);
    }
}

void NoteWorlds(Facts& facts, Data_User& user) {
    // Asks for one index after another until no building comes back, so the indices must have no
    // gap.
    for (int index = 0; const auto building = user.GetBuilding(index); ++index)
        facts.Note(Format("buildings/{0}/", index), {{"level", building->Level}, {"exp", building->Exp}});
    for (const auto& world : user.Worlds()) {
        facts.Note(Format("worlds/{0}/", world->WorldID),
                   {{"progress", world->Progress},
                    {"progress_reward", static_cast<int>(world->RewardedProgress)},
                    {"building_counts", world->BuildingCounts},
                    {"party/ids", world->SearchHeroIDList}});
        // Stages lie beside the worlds in the record, by their own ID. The client's play count is
        // held against the server's "victory"; a stage not yet played is covered all the same.
        for (const auto& stage : world->Stages)
            facts.Cover(Format("stages/{0}/victory", stage->StageID), stage->PlayCount);
    }
}

void NoteCounts(Facts& facts, Data_User& user) {
    using enum Type_Achievement;
    // The server reads three of these off the player, and the client does not count how often guilds are joined.
    constexpr std::array Uncounted = {TowerLevel, Zovuraris, AccountLevel, GuildJoin};
    for (int type = 1; type <= int(Max); ++type) {
        if (std::ranges::count(Uncounted, Type_Achievement(type)) > 0) continue;
        const auto counts = user.GetAchievementInfo(type);
        // The path takes its number from the entry itself, not from the loop.
        facts.Note(Format("deeds/{0}/", counts->achievement_type),
                   {{"lifetime", counts->lifetime}, {"daily", counts->daily}, {"weekly", counts->weekly}});
    }
}

} // namespace

// Notes the client's side first, because its covered paths decide which of the server's values
// matter. Neither the player nor the server is changed. An empty result means that all compared
// fields agree.
std::vector<std::string> Differences(const Ref<Data_User>& user, const StandInServer& server) {
    Facts here;
    for (const auto note :
         {NoteAccount, NoteRewardsTaken, NoteCharacters, NoteArenas, NoteWorkshop, NoteWorlds, NoteCounts})
        note(here, *user);
    NoteTeams(here, "teams", user->ZovurariTeamList);

    const auto player = server.GetPlayer("", user->UserId()).As<Map<String, Any>>();
    Facts there;
    // With an empty path the record's own names become the paths, without a slash in front.
    // Covering is needed on the client's side alone.
    there.Note("", player);
    // The client keeps only the numbers of gifts and vaults, so the server's lists are counted to
    // give fields of the same name.
    there.Note("gift_count", player["gifts"].As<List<Any>>().Count());
    there.Note("vault_count", player["vaults"].As<List<Any>>().Count());

    // The loop below visits only paths of the client's map, so what just the server has is entered
    // there first. With no gold here and 80 on the server, the line reads "gold: nothing here, 80
    // there".
    for (const auto& [path, value] : there.Values)
        if (!here.Values.contains(path) && here.Covers(path)) here.Values[path] = "nothing";
    std::vector<std::string> lines;
    // The map sorts the lines by path as text, so "items/10" comes before "items/2". A path that
    // the server lacks yields an empty text, which differs from every stored value.
    for (const auto& [path, value] : here.Values)
        if (there.Values[path] != value)
            lines.push_back(Format("{0}: {1} here, {2} there", path, value, there.Values[path]));
    return lines;
}

// Takes the player from the first `UserController` in the scenes, so the game must have come far
// enough to have one with its data.
std::vector<std::string> Differences(const Game& game) {
    return Differences(Scenes::FindComponents<UserController>().First()->UserData, game.server);
}
