/*
 * Handles what the player does before an arena battle: starting it, changing the teams and
 * dragging the three attack teams into another order. Both buttons take the opponent from the
 * Msg_ReadyPvP_Set sent to the screen. A pressed team slot reports to the controller, which lifts
 * the team and, once it has been moved, sends the new order to the server. Input stays locked from
 * then until OnSaveEnded.
 */
#include "game/screens/arena/ready/ReadyControls.h"

#include "game/core/TextManager.h"
#include "game/core/messages/BattleSetUpMessages.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialKeys.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/arena/ArenaButtons.h"
#include "game/screens/teams/UITeamWindow.h"
#include "game/ui/dialogs/Dialogs.h"

using enum MessageID;

namespace {

/// A newcomer's attack team is empty, and any can be emptied from this screen. The player is told so.
bool CheckTeams(const Ref<Data_User>& user, bool pvp3vs3) {
    // Read before the mode is looked at, so PvPData has to be there for a 3vs3 battle too.
    const Ref<Data_Team_Zovurari> single = user->PvPData->AttackTeam;
    // The 3vs3 data judges its own readiness. The single team has to exist and hold at least one
    // character.
    if (pvp3vs3 ? user->PvP3vs3Data->IsBattleReady() : single && single->EnableZovurariCount() > 0) return true;
    ShowOKDialog(TextManager::GetText(pvp3vs3 ? "ui_pvp_guide_notice" : "arena_team_empty"));
    return false;
}

} // namespace

void UIReadyPvP_Button_BattleStart::AddMessageListener() {
    ArenaChallengeButton::AddMessageListener();
    AddListener(_pvp3vs3 ? Call_PvP3vs3_Ready_SetPvPData : Call_ReadyPvP_SetPvPData);
}

void UIReadyPvP_Button_BattleStart::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaChallengeButton::OnMessage(msgID, sender, data);
    // Other messages leave the opponent as it is, so the last one set stays valid for the tap.
    if (const auto sides = data.As<Msg_ReadyPvP_Set>()) _enemyData = sides->EnemyData;
}

void UIReadyPvP_Button_BattleStart::OnClickImpl() {
    // The order matters: without an opponent nothing happens, and the ticket is checked only once
    // the teams have passed. A player with an empty team is thus told about the team first.
    if (!_enemyData || !CheckTeams(_userData, _pvp3vs3) || !ArenaEntry::CheckTicket(_userData, _pvp3vs3)) return;
    if (_pvp3vs3) Challenge(Against<Network::Packet_GroupArenaBattleStart>());
    else Challenge(Against<Network::Packet_PvP_Battle>());
}

void UIReadyPvP_Button_TeamSetting::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(_pvp3vs3 ? Call_PvP3vs3_Ready_SetPvPData : Call_ReadyPvP_SetPvPData);
}

void UIReadyPvP_Button_TeamSetting::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (const auto sides = data.As<Msg_ReadyPvP_Set>()) _enemyData = sides->EnemyData;
}

void UIReadyPvP_Button_TeamSetting::OnClickImpl() {
    // The opponent is handed on even when none has been set yet. Unlike the battle, the team
    // screen can be opened without one.
    UIPvP_Button_TeamSetting::OpenTeams(_userData, _pvp3vs3, _enemyData);
}

// At once, or the release of a short tap would pass before the team is lifted, and leave it hanging on the pointer.
void UIReadyPvP3vs3TeamSlot::OnPress() {
    SendMessageImmediate(Event_PvP3vs3_Press_TeamSlot, GetTransform());
}

void UIReadyPvP3vs3TeamSlotController::AddMessageListener() {
    ArenaTeamOrder::AddMessageListener();
    AddListener({Event_PvP3vs3_Press_TeamSlot, Call_Tutorial_PvP3vs3Drag2});
}

void UIReadyPvP3vs3TeamSlotController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaTeamOrder::OnMessage(msgID, sender, data);
    // The tutorial stands in for a press on the first slot. The message sent here comes back to
    // this method and lifts the team, while this call ends at the next line because its id is
    // another.
    if (msgID == Call_Tutorial_PvP3vs3Drag2) SendMessageImmediate(Event_PvP3vs3_Press_TeamSlot, AllySlots.First());
    // No team can be lifted while a save is under way, so one order at a time is on its way to the
    // server.
    if (msgID != Event_PvP3vs3_Press_TeamSlot || _save->IsOpen()) return;
    // The place is negative when the pressed transform is not one of AllySlots, and then nothing
    // is lifted.
    if (const int place = AllySlots.IndexOf(data.As<Transform>()); place >= 0) Lift(AllySlots, place);
}

void UIReadyPvP3vs3TeamSlotController::OnMoved(int from, int to) {
    // The move is made on what CopyTeams returns, and only the request carries the new order. This
    // method does not write it into the player's own data.
    const auto wanted = _userData->PvP3vs3Data->CopyTeams(_userData->Zovuraris);
    wanted->ChangeAttackTeamPosition(from, to);

    // The same callback is given for both ends of the request, so the lock set below is released
    // whichever of them is called.
    const Callback<void()> onEnd(this, &UIReadyPvP3vs3TeamSlotController::OnSaveEnded);
    SendMessageImmediate(Call_InputEvent_Lock);
    _save->Send(UITeamWindow::CreateSidePacket(UITeamWindow::PvPTeamNetType_Attack, wanted->AttackTeams), onEnd, onEnd,
                Timing::AtOnce);
}

void UIReadyPvP3vs3TeamSlotController::OnSaveEnded() {
    PutBack();
    SendMessageImmediate(Call_InputEvent_Unlock);
    // The tutorial goes on after the save has ended in either way, so a failed one does not hold
    // the player up.
    if (IsTutorialWaitingFor(TutorialKeys::event_3v3pvp_drag2)) SendMessage(Call_Tutorial_Next);
}
