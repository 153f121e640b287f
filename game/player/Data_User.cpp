/*
 * Turns a login answer into the player's account data and takes snapshots of it for later
 * comparison. SetLoginData passes the answer through the Fill steps, which write through the
 * setters or rebuild lists and maps. FillProgress has to run before FillWorlds, which marks tower
 * stages from TowerClearedLevel. Copy builds a second object whose teams work on the copied
 * characters.
 */
#include "game/player/Data_User.h"

#include "engine/text/Format.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/records/EventRecords.h"
#include "game/net/records/UserInfo.h"
#include "game/net/records/WorkshopRecords.h"
#include "game/net/records/WorldRecords.h"
#include "game/player/OrDefault.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/characters/Data_Affiliation.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/player/rewards/Data_ZovurariProduction.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Building.h"
#include "game/player/world/Data_Stage.h"
#include "game/player/world/Data_World.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

namespace {

constexpr int TowerWorldID = 0;

} // namespace

// The records exist from the start because readers such as AttendanceDay dereference them without
// a check. Heart stays null until FillBalances creates it.
Data_User::Data_User()
    : ActivityInfo(New<Network::UserActivityInfo>()), RankingInfo(New<Network::UserRankingInfo>()),
      AttendanceInfo(New<Network::UserAttendanceInfo>()), PvPData(New<Data_PvP>()), PvP3vs3Data(New<Data_PvP3vs3>()),
      VaultData(New<Data_Vault>()) {}

void Data_User::Init() {}

/// A login that broke off is made again on the same object, so each step replaces what it finds.
void Data_User::SetLoginData(const Ref<Network::Packet_Login>& packet) {
    const Ref<Network::UserInfo> info = OrDefault(packet->Response);
    FillProfile(info);
    FillBalances(info);
    FillProgress(info);
    FillTeams(info);
    FillWorkshop(info);
    FillWorlds(info);
}

void Data_User::FillProfile(const Ref<Network::UserInfo>& info) {
    // ServerSetting::IsClosed reads this stored flag before a login, so it takes effect from the
    // next check on. Another player's login leaves it set.
    if (info->developer) SaveManager::SetInt(SaveManager::Key::Developer, 1);
    SaveManager::SetInt(SaveManager::Key::Lobby_Character, info->profile_hero_id);
    SetName(info->name);
    SetMessage(info->profile_message);
    SetMainZovurariID(info->profile_hero_id);
    SetLevel(info->level);
    SetExp(info->exp);
    SetGuildName(info->guild_name);
    SetGuildTotalExp(info->guild_total_exp);
    // Without a countdown TimeLeftUntilGuildRestrict gives 0, so nothing carries over from an
    // earlier login.
    _timeLeftUntilGuildRestrict = nullptr;
    SetRankingInfo(info->ranking);
}

void Data_User::FillBalances(const Ref<Network::UserInfo>& info) {
    // Written directly, not through SetGold and its like: here a missing number has to become 0
    // instead of keeping the old balance, and a lower amount of gold must not play the sound.
    Gold = info->gold.value_or(0);
    Diamond = info->cash.value_or(0);
    PDiamond = info->pcash.value_or(0);
    GuildCoin = info->guild_coin.value_or(0);
    PvPCoin = info->arena_coin.value_or(0);
    PvP3vs3Coin = info->arena_coin2.value_or(0);
    PvPTicket = info->ticket.value_or(0);
    PvP3vs3Ticket = info->ticket2.value_or(0);
    AstronTicket = info->astron_pass;
    // Until this object exists, SetHeartInfo and SetHeartMax do nothing.
    Heart = New<ReminingTimeChecker>(info->heart.value_or(0), info->max_heart, info->heart_regen_amount,
                                     info->heart_regen_interval, info->heart_next_regen_seconds.value_or(0));
    SetItems(info->items, false);
    SetEnchantIds(info->enchant_ids);
    SetWallpaperIDs(info->wallpaper_ids);
    // SetSubscriptionInfos ignores an empty list, so without this line the subscriptions of an
    // earlier login would survive an answer that has none.
    SubscriptionInfos = {};
    SetSubscriptionInfos(info->subscriptions);
}

void Data_User::FillProgress(const Ref<Network::UserInfo>& info) {
    SetDailyPlayGuildStage(info->daily_play_guild_stage);
    SetDailyPlayEventStage(info->daily_play_event_stage);
    SetEventPoint(info->point);
    SetEventDailyPoint(info->daily_point);
    SetLustrelPassPoint(info->s_pass_point);
    SetLustrelPassRewardIDs(info->s_pass_reward_ids);
    SetLustrelPassPremiumRewardIDs(info->s_pass_premium_reward_ids);
    SetAstronProgress(info->astron_progress);
    SetTowerClearedLevel(info->tower_level);
    SetGiftCount(info->gift_count);
    SetWelcomeBackReward(info->welcome_back_reward);
    SetLevelReward(info->level_reward);
    SetLevelPRewardIds(info->level_preward_ids);
    SetCompleteStageMissions(info->complete_stage_missions);
    SetStoryRewardIds(info->story_reward_ids);
    SetCompleteAchievements(info->complete_achievements);
    // The login answer lists completed achievements but not their counts, so counts from an
    // earlier login are dropped here.
    AchievementInfos.Clear();
    SetActivityInfo(info->activity);
}

void Data_User::FillTeams(const Ref<Network::UserInfo>& info) {
    // The list is emptied in place, and its index by id with it, before the teams receive it.
    // Characters added later then show up in the teams, which share the list.
    Zovuraris.Clear();
    _zovurarisByID.Clear();
    ZovurariTeamList.Clear();
    ZovurariTeamList.AddRange(Data_Team_Zovurari::FromInfos(info->teams, Zovuraris));
    SetLastPlayedTeamIndex(info->team_index);
    SetPvPInfo(info->pvp_user);
    SetPvP3vs3Info(info->group_pvp_user);
}

void Data_User::FillWorkshop(const Ref<Network::UserInfo>& info) {
    ZovurariProductionList.Clear();
    // The answer gives slots no number; their position counts. Count() is read before Add, so the
    // first slot gets 0, the second 1.
    for (const auto& slot : info->research_heroes)
        ZovurariProductionList.Add(New<Data_ZovurariProduction>(ZovurariProductionList.Count(), slot->eta,
                                                                slot->duration, slot->locked, slot->faction));

    _affiliationDatas = Data_Affiliation::CreateBoards(info->runes);
    // Entry 0 belongs to the affiliation of value 1, so value 3 reads entry 2. A board without an
    // entry keeps its initial state.
    for (const auto& [kind, board] : _affiliationDatas)
        if (const int index = static_cast<int>(kind) - 1; info->house_reward_progress.HasIndex(index))
            board->SetRewardedPages(info->house_reward_progress[index]);
}

void Data_User::FillWorlds(const Ref<Network::UserInfo>& info) {
    _buildings.Clear();
    for (const auto& building : info->buildings) _buildings.Add(New<Data_Building>(building->level, building->exp));

    _worlds.Clear();
    const auto addWorld = [&](int id) {
        // The tower and Halloween worlds are added whether or not the table lists them; the check
        // keeps an id from being added twice.
        if (!_worlds.ContainsKey(id)) _worlds.Add(id, New<Data_World>(id));
    };
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_World>()) addWorld(row->id);
    addWorld(TowerWorldID);
    addWorld(GameDefine::WorldID_Halloween);

    for (const auto& world : info->worlds) {
        // An unknown world is only logged. SetWorldInfo ignores it, and the remaining worlds are
        // still filled.
        if (!GetWorldData(world->world_id)) LogManager::LogError(Format("Not found worldID:F{0}", world->world_id));
        SetWorldInfo(world);
    }
    // The answer gives the tower as a single level, so its stages are marked from that. With
    // TowerClearedLevel 3, the stages at offsets 0, 1 and 2 from StageID_Tower get a play count of
    // 1.
    for (const auto& floor : _worlds[TowerWorldID]->GetStages(Type_Stage::Tower))
        if (floor->StageID - GameDefine::StageID_Tower < TowerClearedLevel) floor->SetStagePlayCount(1);
}

Ref<Data_User> Data_User::Copy() const {
    const auto copy = New<Data_User>();
    copy->Level = Level;
    copy->IsMaxLevel = IsMaxLevel;
    copy->Exp = Exp;
    copy->ProfileHeroID = ProfileHeroID;
    copy->Message = Message;
    copy->Gold = Gold;
    copy->Diamond = Diamond;
    copy->PDiamond = PDiamond;
    copy->PvPTicket = PvPTicket;
    copy->PvP3vs3Ticket = PvP3vs3Ticket;
    copy->AstronTicket = AstronTicket;
    copy->GuildCoin = GuildCoin;
    copy->PvPCoin = PvPCoin;
    if (Heart) copy->Heart = Heart->Copy();
    copy->Items = Items.Copy();
    // The record itself is shared. The snapshot still keeps the old ranking because SetRankingInfo
    // swaps the reference; writing into the record would change both objects.
    copy->RankingInfo = RankingInfo;

    for (const auto& character : Zovuraris) copy->AddZovurari(character->Copy().As<Data_Character_Zovurari>());
    for (const auto& building : _buildings) copy->_buildings.Add(building->Copy());
    for (const auto& team : ZovurariTeamList) {
        copy->ZovurariTeamList.Add(team->Copy());
        // Gives the copied team the snapshot's own characters, which were copied above, so that it
        // does not depend on the live list.
        copy->ZovurariTeamList.Last()->SetZovurariList(copy->Zovuraris);
    }
    return copy;
}
