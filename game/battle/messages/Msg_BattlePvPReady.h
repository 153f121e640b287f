#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

class Data_PvP;
class Data_PvP3vs3;
class Data_PvPEnemy;
class Data_Team_Enemy;
class Data_Team_Zovurari;
class Data_User;

/// What an arena battle begins with.
class Msg_BattlePvPReady : public Object {
public:
    String EnemyUserID;
    String MapName;
    Ref<Data_PvP> PvPData;
    String AllyUserName;
    String EnemyUserName;
    Ref<Data_Team_Zovurari> AllyTeamData;
    Ref<Data_Team_Enemy> EnemyTeamData;
    Ref<Data_User> UserData;

    // The group arena has these in place of the record and the two teams above.
    bool PvP3vs3 = false;
    Ref<Data_PvP3vs3> PvP3vs3Data;
    Ref<Data_PvPEnemy> PvP3vs3EnemyData;
    List<Ref<Data_Team_Zovurari>> PvP3vs3AllyTeams;
    List<Ref<Data_Team_Enemy>> PvP3vs3EnemyTeams;

    // The two teams that fight now: in the group arena those of the current match.
    Ref<Data_Team_Zovurari> GetAllyTeam() const;
    Ref<Data_Team_Enemy> GetEnemyTeam() const;
};

/// What the arena's loading screen shows before each match.
class Msg_PvPBattleLoading : public Object {
public:
    bool PvP3vs3 = false;
    Ref<Data_User> UserData;
    int UserGrade = 0;
    Ref<Data_PvPEnemy> EnemyUser;
    Ref<Data_Team_Zovurari> Ally;
    Ref<Data_Team_Enemy> Enemy;
};
