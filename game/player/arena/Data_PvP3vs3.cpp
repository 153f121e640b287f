/*
 * Keeps the attack and defense teams of the group arena: fills them from the server's record,
 * copies them for editing, reorders, replaces and totals them. The public methods mostly come in
 * pairs that hand one of the two lists to a shared helper. A list may hold null for a missing
 * team, and the helpers and the copy allow for that.
 */
#include "game/player/arena/Data_PvP3vs3.h"

#include "game/core/GameDefine.h"
#include "game/net/records/ArenaRecords.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/teams/UITeamWindow_TeamInfo.h"

namespace {

using Teams = List<Ref<Data_Team_Zovurari>>;

int SumPower(const Teams& teams) {
    int power = 0;
    for (const auto& team : teams)
        if (team) power += team->Power();
    return power;
}

bool HasMember(const Ref<Data_Team_Zovurari>& team) {
    return team && team->Zovuraris().Exists([](const auto& character) { return character != nullptr; });
}

// The list is changed through a const reference, so the caller's own list is reordered. Moving 0
// to 2 in A, B, C first leaves B, C and then gives B, C, A. Both places are checked beforehand, so
// the insertion is at most at the end.
void MoveTeam(const Teams& teams, int from, int to) {
    if (!teams.HasIndex(from) || !teams.HasIndex(to)) return;
    const auto team = teams[from];
    teams.RemoveAt(from);
    teams.Insert(to, team);
}

// Empty slots are added as null to keep the others in their places. The leader ID stays 0 if no
// slot is marked as leader.
void ReplaceTeam(const Teams& teams, int index, int number, const UITeamWindow_TeamInfo& edited) {
    if (!teams.HasIndex(index)) return;
    List<Ref<Data_Character_Zovurari>> characters;
    int leaderID = 0;
    for (const auto& slot : edited.SlotList) {
        const auto placed = slot->CharacterInfo;
        characters.Add(placed ? placed->ZovurariData : nullptr);
        if (placed && placed->Leader) leaderID = placed->ZovurariData->ID();
    }
    teams[index] = New<Data_Team_Zovurari>(number, leaderID, characters);
}

} // namespace

// The lists are emptied and refilled rather than replaced, so they stay the same list objects.
void Data_PvP3vs3::Set(const Ref<Network::GroupArenaUserInfo>& groupArenaInfo, const Ref<Data_User>& userData) {
    SetStanding(*groupArenaInfo);
    AttackTeams.Clear();
    AttackTeams.AddRange(Data_Team_Zovurari::FromInfos(groupArenaInfo->attack_teams, userData->Zovuraris));
    DefenseTeams.Clear();
    DefenseTeams.AddRange(Data_Team_Zovurari::FromInfos(groupArenaInfo->defense_teams, userData->Zovuraris));
}

void Data_PvP3vs3::SetRating(int rating) {
    Rating = rating;
}

// A missing team is copied as null, so that every index means the same team in both objects. The
// copied teams are then pointed at the characters of the given list.
Ref<Data_PvP3vs3> Data_PvP3vs3::CopyTeams(const List<Ref<Data_Character_Zovurari>>& zovurariList) const {
    const auto copy = New<Data_PvP3vs3>();
    const auto fill = [&](const Teams& copies, const Teams& teams) {
        for (const auto& team : teams) {
            copies.Add(team ? team->Copy() : nullptr);
            if (team) copies.Last()->SetZovurariList(zovurariList);
        }
    };
    fill(copy->AttackTeams, AttackTeams);
    fill(copy->DefenseTeams, DefenseTeams);
    return copy;
}

int Data_PvP3vs3::AttackTeamPower() const {
    return SumPower(AttackTeams);
}

int Data_PvP3vs3::DefenseTeamPower() const {
    return SumPower(DefenseTeams);
}

// A team that is null or has only empty places does not count, even though it takes up an entry in
// the list.
bool Data_PvP3vs3::IsBattleReady() const {
    return AttackTeams.FindAll(HasMember).Count() >= GameDefine::PvP3vs3_TeamCount;
}

void Data_PvP3vs3::ChangeAttackTeamPosition(int moveIndex, int index) {
    MoveTeam(AttackTeams, moveIndex, index);
}

void Data_PvP3vs3::ChangeDefenceTeamPosition(int moveIndex, int index) {
    MoveTeam(DefenseTeams, moveIndex, index);
}

void Data_PvP3vs3::SetAttackBattleTeam(int index, int number, const Ref<UITeamWindow_TeamInfo>& teamInfo) {
    ReplaceTeam(AttackTeams, index, number, *teamInfo);
}

void Data_PvP3vs3::SetDefenseBattleTeam(int index, int number, const Ref<UITeamWindow_TeamInfo>& teamInfo) {
    ReplaceTeam(DefenseTeams, index, number, *teamInfo);
}
