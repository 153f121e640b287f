/*
 * Turns the server's team records into plain infos and draws one of them into a list row. SetTeams
 * reads either kind of record through the same template and decides how many TeamInfos there are.
 * ShowPlayer later goes by that count alone: one team opens the 1vs1 part with its members, any
 * other count the 3vs3 part with the leaders. SetTeams therefore has to run before the row is
 * shown.
 */
#include "game/screens/arena/lists/ArenaPlayerRow.h"

#include "game/battle/arena/ArenaPart.h"
#include "game/core/GameDefine.h"
#include "game/net/records/ArenaRecords.h"
#include "game/net/records/RankingRecords.h"
#include "game/screens/arena/UIPvPUserInfo.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"

namespace {

Ref<Table_Character> RowOf(int characterID) {
    return Table_Manager::Instance()->GetData<Table_Character>(characterID);
}

// Gives null for a hero without a table row. ReadTeams adds that null as it is, so the heroes
// after it keep their slots, and ShowMembers draws a blank there.
Ref<ArenaPlayerInfo::CharacterInfo> ReadMember(const auto& hero, int leaderID) {
    const auto row = RowOf(hero->hero_id);
    if (!row) return nullptr;
    const auto member = New<ArenaPlayerInfo::CharacterInfo>();
    member->ResourceKey = row->image_key;
    member->Level = hero->level;
    member->Grade = int(row->grade);
    member->Awaken = hero->awake;
    member->Rebirth = hero->rebirth;
    member->Leader = hero->hero_id == leaderID;
    return member;
}

// `heroes` is a pointer to member, because the two record types name their list of heroes
// differently.
template <class Team>
List<Ref<ArenaPlayerInfo::TeamInfo>> ReadTeams(const List<Ref<Team>>& teams, auto heroes, bool pvp3vs3) {
    List<Ref<ArenaPlayerInfo::TeamInfo>> infos;
    // The mode sets the length, not the record. A 3vs3 record with one team has the other infos
    // read from a new Team, and in 1vs1 a second team is ignored.
    for (int index = 0; index < (pvp3vs3 ? GameDefine::PvP3vs3_TeamCount : 1); ++index) {
        const Ref<Team> team = teams.HasIndex(index) ? teams[index] : New<Team>();
        const auto info = New<ArenaPlayerInfo::TeamInfo>();
        info->TeamPower = team->attack_power;
        info->TeamLeaderID = team->leader_hero_id;
        for (const auto& hero : (*team).*heroes) info->CharacterInfos.Add(ReadMember(hero, team->leader_hero_id));
        infos.Add(info);
    }
    return infos;
}

} // namespace

// The row's slots set the limit: with two members and five slots the last three are blanked, and
// members beyond the last slot are not drawn.
void ArenaPlayerInfo::TeamInfo::ShowMembers(const Ref<UICommonTeamInfo>& row) const {
    for (int slot = 0; slot < row->InfoSlots.Count(); ++slot) {
        const auto member = CharacterInfos.HasIndex(slot) ? CharacterInfos[slot] : nullptr;
        if (!member) row->SetBlank(slot);
        else
            row->Set(slot, member->Level, member->Grade, member->Awaken, member->Rebirth, member->ResourceKey,
                     member->Leader);
    }
}

void ArenaPlayerInfo::SetTeams(const List<Ref<Network::BattleTeamInfo>>& teams, bool pvp3vs3) {
    TeamInfos = ReadTeams(teams, &Network::BattleTeamInfo::battle_heroes, pvp3vs3);
}

void ArenaPlayerInfo::SetTeams(const List<Ref<Network::PublicTeamInfo>>& teams, bool pvp3vs3) {
    TeamInfos = ReadTeams(teams, &Network::PublicTeamInfo::heroes, pvp3vs3);
}

String ArenaPlayerInfo::GetResourceKey(int characterID) {
    const auto row = RowOf(characterID);
    return row ? row->image_key : String();
}

void ArenaPlayerRow::ShowPlayer(const Ref<ArenaPlayerInfo>& player) {
    const auto teams = player->TeamInfos;
    int power = 0;
    for (const auto& team : teams) power += team->TeamPower;
    PvPvUserInfo->Set(player->UserName, player->GuildName, player->UserLevel, power, player->UserGrade,
                      player->UserRating);
    ArenaViews::ShowPortrait(UserImage, player->UserResourceKey);

    PvP1vs1->SetActive(teams.Count() == 1);
    PvP3vs3->SetActive(teams.Count() != 1);
    // Leaves here in 1vs1, so the leader slots below are filled only for the 3vs3 part.
    if (teams.Count() == 1) return teams.First()->ShowMembers(CommonTeamInfo);
    for (int index = 0; index < PvP3vs3InfoSlots.Count(); ++index) {
        const auto leader = teams.HasIndex(index) ? RowOf(teams[index]->TeamLeaderID) : nullptr;
        if (leader) PvP3vs3InfoSlots[index]->Set(int(leader->grade), leader->image_key);
        else PvP3vs3InfoSlots[index]->SetBlank();
    }
}
