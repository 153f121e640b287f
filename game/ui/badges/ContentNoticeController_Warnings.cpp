// The rules of the marks for what should be mended, or can still be done today.

#include "game/ui/badges/ContentNoticeController.h"

#include "engine/text/Strings.h"
#include "game/core/GameDefine.h"
#include "game/core/Identifiers.h"
#include "game/core/SaveManager.h"
#include "game/net/records/ServerSetting.h"
#include "game/net/records/UserRecords.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_World.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

namespace {

using Saved = SaveManager::Key;

// Passes a world that has an id other than 0, is not the Halloween one, has an empty search and is
// cleared for beginners. It reads the entry without a null test, so the list it is run over must
// hold no empty references.
bool CanBeExplored(const Ref<Data_World>& world) {
    return world->WorldID != 0 && world->WorldID != GameDefine::WorldID_Halloween && world->IsSearchEmpty() &&
           world->IsBeginnerAllCleared();
}

// A null entry in the team's list is an empty slot. A missing team gives false here, unlike in
// IsMissingOrHasEmptySlot.
bool HasEmptySlot(const Ref<Data_Team_Zovurari>& team) {
    return team && team->Zovuraris().Contains(nullptr);
}

// For the 3vs3 lists, where a team that is missing altogether should raise the mark as well.
bool IsMissingOrHasEmptySlot(const Ref<Data_Team_Zovurari>& team) {
    return !team || HasEmptySlot(team);
}

// Looks at indices 0 to Zovurari_MaxTeam - 1 and stops at the first gap. An index without a team
// is passed over, so it raises no mark.
bool HasIncompleteTeam(const Data_User& user) {
    for (int index = 0; index < GameDefine::Zovurari_MaxTeam; ++index)
        if (HasEmptySlot(user.GetTeamByIndex(index))) return true;
    return false;
}

/// Gold is left out of account. A cost that names no item for the character's affiliation cannot be met.
bool CanAwaken(const Data_User& user, const Data_Character_Zovurari& character) {
    // The cost is looked up only for a character at its level cap with an awakening still to go.
    if (!character.IsMaxLevel() || character.IsMaxAwaken()) return false;
    // The row must match both the character's present Awaken and its grade; without such a row the
    // character does not count as ready.
    const auto cost = Table_Manager::Instance()
                          ->GetDataList(&Table_Advancement_cost::advancement_id, character.Awaken)
                          .Find([&](const auto& row) { return row->grade_id == int(character.Grade()); });
    if (!cost) return false;

    // The column holds one item id per affiliation, joined by "#", and affiliations count from 1.
    // With "101#102#103", affiliation 2 gives place 1 and so item 102, while affiliation 4 gives
    // place 3, which is past the end, and no item.
    const List<String> mainItems = Strings::Split(cost->need_main_item_id, "#");
    const int place = int(character.AffiliationType()) - 1;
    const auto mainItem = mainItems.HasIndex(place) ? Strings::ParseInt(mainItems[place]) : std::nullopt;
    // The test of mainItem has to stay first, because the optional is dereferenced right after it.
    // Holding exactly the needed count is enough.
    return mainItem && user.GetItemCount(*mainItem) >= cost->need_main_item_count &&
           user.GetItemCount(ID_Item::AwakeningStone) >= cost->need_item1 &&
           user.GetItemCount(ID_Item::GoddessTears) >= cost->need_item2 &&
           user.GetItemCount(ID_Item::EtherGemstone) >= cost->need_item3;
}

// The user is not needed, but the parameter must stay, since SaveThoseReady calls both of its
// conditions with a user and a character.
bool CanBeReborn(const Data_User&, const Data_Character_Zovurari& character) {
    return !character.IsMaxRebirth() && character.Avatar > 0;
}

/// Stores the ids of the owned characters that are ready, for the character list; false when there are none. The list
/// is written in one go, so that one which has not changed leaves the disk alone.
bool SaveThoseReady(Saved key, const Data_User& user, auto isReady) {
    List<String> ids;
    for (const auto& character : user.Zovuraris)
        if (character->IsEnable() && isReady(user, *character)) ids.Add(std::to_string(character->ID()));

    // An empty result deletes the key instead of storing an empty string, because the answer below
    // is read from whether the key exists. Ready ids 12 and 40 are stored as "12#40".
    if (ids.IsEmpty()) SaveManager::DeleteKey(key);
    else SaveManager::SetString(key, Strings::Join(ids, "#"));
    return SaveManager::HasKey(key);
}

// With new notices 3 and 5 and only 3 read, 5 makes this true. Read ids that are no longer among
// the new ones have no effect, and without new notices the answer is false.
bool HasUnreadNotice() {
    const List<String> read = SaveManager::GetStringList(Saved::ReadNotice);
    return SaveManager::GetStringList(Saved::NewNotice).Exists([&](const String& id) { return !read.Contains(id); });
}

} // namespace

// Works out the warning flags afresh from the player's current data and writes them into the
// shared record; it sends no message itself. Until there is player data the record stays as it is.
// NewZovurari is not touched here.
void ContentNoticeController::UpdateWarningNoticeInfo() {
    using enum Type_ContentWarningNotice;
    if (!_userData) return;
    const Network::ServerSetting& server = *GameDefine::Instance()->ServerSetting;
    Data_User& user = *_userData;
    ContentNoticeWarningInfo& warnings = *_noticeWarningInfo;

    // The count must be below the limit: with a limit of 5, counts 0 to 4 leave the mark on and 5
    // clears it, whatever worlds remain.
    warnings.SetPending(SearchEnable, user.ActivityInfo->daily_world_count < server.world_daily_limit &&
                                          user.Worlds().Exists(CanBeExplored));
    warnings.SetPending(TeamWarning, HasIncompleteTeam(user));
    warnings.SetPending(PvPPlay, user.IsEnableContents(Type_Contents::PvP) && user.PvPTicket > 0);
    warnings.SetPending(PvP3vs3Play, user.IsEnableContents(Type_Contents::PvP3vs3) && user.PvP3vs3Ticket > 0);
    warnings.SetPending(DailyDungeonPlay,
                        user.IsEnableContents(Type_Contents::DailyDungeon_Treasure_Fountain) && user.AstronTicket > 0);
    warnings.SetPending(DailyHalloweenPlay, user.DailyPlayEventStage < GameDefine::MaxHalloweenEventPlayCount);
    // The guild's name is tested first, since a player without a guild could have a stage count of
    // 0, which would otherwise pass as plays left.
    warnings.SetPending(DailyGuildQuestPlay,
                        !user.GuildName.IsEmpty() && user.DailyPlayGuildStage < server.guild_stage_free_play);
    // This and the next call also rewrite the saved id lists, so they must run on every update, or
    // the lists would keep characters that are no longer ready.
    warnings.SetPending(Sorvel_Awake, SaveThoseReady(Saved::ReadyAwakeZovuraris, user, CanAwaken));
    warnings.SetPending(Sorvel_Rebirth, SaveThoseReady(Saved::ReadyRebirthZovuraris, user, CanBeReborn));
    warnings.SetPending(Notice, HasUnreadNotice());
    warnings.SetPending(TeamWarning_PvP,
                        HasEmptySlot(user.PvPData->AttackTeam) || HasEmptySlot(user.PvPData->DefenseTeam));
    warnings.SetPending(TeamWarning_PvP3vs3, user.PvP3vs3Data->AttackTeams.Exists(IsMissingOrHasEmptySlot) ||
                                                 user.PvP3vs3Data->DefenseTeams.Exists(IsMissingOrHasEmptySlot));
}
