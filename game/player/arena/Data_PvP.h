#pragma once

#include "game/player/arena/Data_PvPStanding.h"

class Data_Team_Zovurari;
class Data_User;

namespace Network {
class PVPUserInfo;
}

/// The player in the arena of one team against one.
class Data_PvP : public Data_PvPStanding {
public:
    // None until the first `Set`.
    Ref<Data_Team_Zovurari> AttackTeam;
    Ref<Data_Team_Zovurari> DefenseTeam;

    /// Teams and opponents are made anew.
    void Set(const Ref<Network::PVPUserInfo>& pvpInfo, const Ref<Data_User>& userData);
};
