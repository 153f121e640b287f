/*
 * Rebuilds the list of opponents from the server's records; nothing of the previous ones is
 * carried over.
 */
#include "game/player/arena/Data_PvPStanding.h"

#include "game/net/records/ArenaRecords.h"
#include "game/player/arena/Data_PvPEnemy.h"

void Data_PvPStanding::SetEnemies(const List<Ref<Network::PVPEnemyInfo>>& enemies) {
    Enemies.Clear();
    for (const auto& enemy : enemies) Enemies.Add(New<Data_PvPEnemy>(enemy));
}
