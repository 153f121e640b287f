#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

class Data_Character_Zovurari;

namespace Network {
class PVPEnemyInfo;
}

/// An opponent in either arena, with characters and rune boards of its own.
class Data_PvPEnemy : public Object {
public:
    class BattleTeamInfo : public Object {
    public:
        int LeaderID = 0;
        List<Ref<Data_Character_Zovurari>> Zovuraris; // none for an empty place
        int Power = 0;                                // as the server reported it
    };

    String UserID;
    String Name;
    String GuildName;
    int Level;
    int Rank;
    int Rating;
    int Grade;
    int BattleResult; // 0 until the player has fought this opponent
    List<Ref<BattleTeamInfo>> Teams;

    explicit Data_PvPEnemy(const Ref<Network::PVPEnemyInfo>& info);

    int Power() const;
    Ref<BattleTeamInfo> MainTeam() const;

    /// Whether it can still be challenged.
    bool IsEnable() const;

    String ProfileResourceKey() const;
    String LeaderResourceKey() const;

    /// `slot` is the place of a team in `Teams`.
    Ref<Data_Character_Zovurari> GetEnemyData(int id, int slot) const;

private:
    int _profileID;
};
