/*
 * Fills the one-team arena data from the server's record: first the standing, then both teams,
 * built from the user's own characters.
 */
#include "game/player/arena/Data_PvP.h"

#include "game/net/records/ArenaRecords.h"
#include "game/player/Data_User.h"
#include "game/player/teams/Data_Team_Zovurari.h"

void Data_PvP::Set(const Ref<Network::PVPUserInfo>& pvpInfo, const Ref<Data_User>& userData) {
    SetStanding(*pvpInfo);
    AttackTeam = Data_Team_Zovurari::FromInfo(0, pvpInfo->attack_team, userData->Zovuraris);
    DefenseTeam = Data_Team_Zovurari::FromInfo(1, pvpInfo->defense_team, userData->Zovuraris);
}
