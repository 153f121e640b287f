#pragma once

#include "game/player/arena/Data_PvPStanding.h"

class Data_Character_Zovurari;
class Data_Team_Zovurari;
class Data_User;
class UITeamWindow_TeamInfo;

namespace Network {
class GroupArenaUserInfo;
}

/// The player in the group arena, where three teams fight one after the other.
class Data_PvP3vs3 : public Data_PvPStanding {
public:
    // In fighting order.
    List<Ref<Data_Team_Zovurari>> AttackTeams;
    List<Ref<Data_Team_Zovurari>> DefenseTeams;

    /// Teams and opponents are made anew.
    void Set(const Ref<Network::GroupArenaUserInfo>& groupArenaInfo, const Ref<Data_User>& userData);
    void SetRating(int rating);

    /// Teams of the same characters, to be changed before the server has agreed. The rest is not copied.
    Ref<Data_PvP3vs3> CopyTeams(const List<Ref<Data_Character_Zovurari>>& zovurariList) const;

    int AttackTeamPower() const;
    int DefenseTeamPower() const;

    /// Whether three attack teams have somebody in them.
    bool IsBattleReady() const;

    // The team at `moveIndex` ends up at `index`. A place outside the list changes nothing.
    void ChangeAttackTeamPosition(int moveIndex, int index);
    void ChangeDefenceTeamPosition(int moveIndex, int index);

    // The team at `index` gives way to the edited one, which gets `number` as its `Index`.
    void SetAttackBattleTeam(int index, int number, const Ref<UITeamWindow_TeamInfo>& teamInfo);
    void SetDefenseBattleTeam(int index, int number, const Ref<UITeamWindow_TeamInfo>& teamInfo);
};
