/*
 * Chooses between the single teams and the lists; one match index serves both lists, so their
 * entries must pair up.
 */
#include "game/battle/messages/Msg_BattlePvPReady.h"

#include "game/battle/arena/ArenaEntry.h"

Ref<Data_Team_Zovurari> Msg_BattlePvPReady::GetAllyTeam() const {
    return PvP3vs3 ? PvP3vs3AllyTeams[ArenaSeries::GetMatch()] : AllyTeamData;
}

Ref<Data_Team_Enemy> Msg_BattlePvPReady::GetEnemyTeam() const {
    return PvP3vs3 ? PvP3vs3EnemyTeams[ArenaSeries::GetMatch()] : EnemyTeamData;
}
