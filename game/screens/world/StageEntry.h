#pragma once

#include "game/core/GameTypes.h"
#include "game/player/analytics/GameAnalyticsManager.h"

// What all the ways into a stage have in common.

namespace Network {
struct Game_events;
}

/// Of a `Response_GameEvent_List`, the last running event of a kind, which is the one that the server applies.
Ref<Network::Game_events> FindRunningEvent(const Any& eventList, Type_GameEvent type);

/// If not, the player is offered more.
bool HasHeartsFor(const Ref<Data_User>& user, int cost);

/// If not, the player is offered a charge, or told that it is over for today.
bool HasDungeonPlay(const Ref<Data_User>& user);

/// If nobody stands in that team, the player is told so.
bool HasTeam(const Ref<Data_User>& user, int teamIndex);

/// Unless the team is empty, locks the input and asks the server. The answer loads the battle; an error frees the
/// input.
void RequestStageStart(const Ref<Data_User>& user, int stageID, int teamIndex,
                       GameAnalyticsManager::ResourceItemID startType);

/// Of a world's difficulty; none when the world lacks that difficulty.
Ref<Table_Stage> FindLastStage(int worldID, Type_Stage type);

/// False for a stage that the player's data does not know.
bool HasCleared(const Ref<Data_User>& user, const Ref<Table_Stage>& stage);
