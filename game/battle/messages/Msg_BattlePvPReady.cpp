#include "game/battle/messages/Msg_BattlePvPReady.h"

#include "game/core/UIStateInfoManager.h"

namespace {

int GetMatchIndex() {
    return UIStateInfoManager::GetInfo(UIStateInfoManager::Key::PvP3vs3_Play).As<int>().value_or(0);
}

} // namespace

Ref<Data_Team_Zovurari> Msg_BattlePvPReady::GetAllyTeam() const {
    return PvP3vs3 ? PvP3vs3AllyTeams[GetMatchIndex()] : AllyTeamData;
}

Ref<Data_Team_Enemy> Msg_BattlePvPReady::GetEnemyTeam() const {
    return PvP3vs3 ? PvP3vs3EnemyTeams[GetMatchIndex()] : EnemyTeamData;
}
