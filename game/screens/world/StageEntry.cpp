/*
 * Holds the checks that stand before a stage start, the request itself and two lookups of stage
 * progress. A check that passes is silent; one that fails tells the player why and returns false,
 * so callers can chain them and stop at the first obstacle. RequestStageStart checks the team
 * itself, but hearts and dungeon plays are left to its callers.
 */
#include "game/screens/world/StageEntry.h"

#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/Data_User.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

Ref<Network::Game_events> FindRunningEvent(const Any& eventList, Type_GameEvent type) {
    // The loop runs to the end on purpose: if the first and third entries both match, the third is
    // returned. Without a match the result is null.
    Ref<Network::Game_events> last;
    for (const Ref<GameEventInfo>& event : eventList.As<List<Ref<GameEventInfo>>>())
        if (event->IsActive() && event->EventInfo->type == int(type)) last = event->EventInfo;
    return last;
}

bool HasHeartsFor(const Ref<Data_User>& user, int cost) {
    // An exact amount is enough: 5 hearts pay for a cost of 5.
    if (user->Heart->Value() >= cost) return true;
    SendTimed(Timing::AtOnce, Call_Popup_ShowDialog_LackHeart);
    return false;
}

bool HasDungeonPlay(const Ref<Data_User>& user) {
    if (user->AstronTicket > 0) return true;
    // A charge item in stock can still buy a play, so the popup comes before the refusal.
    if (user->GetItemCount(ID_Item::Astron_TicketCharge) > 0) OpenPopup(WindowUIName::AstroneAlarm);
    else ShowToast(TextManager::GetText("ui_astron_cantenter"), Timing::AtOnce);
    return false;
}

bool HasTeam(const Ref<Data_User>& user, int teamIndex) {
    const Ref<Data_Team_Zovurari> team = user->GetTeamByIndex(teamIndex);
    // A missing team and one without usable members are treated alike.
    if (team && team->EnableZovurariCount() > 0) return true;
    ShowToast(TextManager::GetText("ready_team_empty"), Timing::AtOnce);
    return false;
}

void RequestStageStart(const Ref<Data_User>& user, int stageID, int teamIndex,
                       GameAnalyticsManager::ResourceItemID startType) {
    if (!HasTeam(user, teamIndex)) return;
    // The lock comes at once and the packet a frame later, so no second tap can start another
    // request in between.
    SendTimed(Timing::AtOnce, Call_InputEvent_Lock);
    GameAnalyticsManager::Instance()->GameStartType = startType;
    const auto packet = New<Network::Packet_StageStart>(stageID);
    packet->Request->team_index = teamIndex;
    SendTimed(Timing::NextFrame, Request_Net_Packet, packet);
}

Ref<Table_Stage> FindLastStage(int worldID, Type_Stage type) {
    Ref<Table_Stage> last;
    // Last means last in table order, not the highest id, so the rows of a difficulty must be
    // listed in playing order.
    for (const auto& row : Table_Manager::Instance()->GetDataList(&Table_Stage::world_id, worldID))
        if (row->stage_type == int(type)) last = row;
    return last;
}

bool HasCleared(const Ref<Data_User>& user, const Ref<Table_Stage>& stage) {
    const Ref<Data_Stage> record = user->GetStageData(stage->id);
    return record && record->IsCleared();
}
