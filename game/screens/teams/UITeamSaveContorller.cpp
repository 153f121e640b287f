#include "game/screens/teams/UITeamSaveContorller.h"

#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/net/packets/UserPackets.h"

using enum MessageID;

namespace {

List<MessageID> Edits() {
    return {Event_Team_SelectionAI,    Event_Team_SelectionPlaceCharacter,
            Event_Team_SelectedLeader, Event_TeamList_SelectedTeamData,
            Call_Team_ReleaseFormTeam, Event_Team_Click_CharacterAutoSelection};
}

List<MessageID> TeamSwitches() {
    return {Event_Team_SelectedTeamSlot, Event_PvPTeam_SelectedTeamSlot, Event_PvP3vs3Team_SelectedTeamSlot};
}

/// Whether there is something to save after this message, given whether there was before.
bool IsUnsavedAfter(MessageID msgID, const Any& data, bool before) {
    const bool savesOneTeam = data.As<Network::Packet_Team>() || data.As<Network::Packet_PvP_Teams>();
    if (msgID == Response_Net_Packet) return before && !savesOneTeam;
    if (msgID == Response_Net_Error) return before || savesOneTeam || data.As<Network::Packet_GroupArenaTeams>();
    return before || Edits().Contains(msgID);
}

} // namespace

void UITeamSaveContorller::CallSave() {
    if (std::exchange(_enableSave, false)) SendMessageImmediate(Call_Team_Save);
}

void UITeamSaveContorller::OnDestroyImpl() {
    MessageListener::OnDestroyImpl();
    CallSave();
}

void UITeamSaveContorller::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Edits());
    AddListener({Request_Team_Save, Response_Net_Packet, Response_Net_Error});
}

void UITeamSaveContorller::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Request_Team_Save) CallSave();
    else _enableSave = IsUnsavedAfter(msgID, data, _enableSave);
}

void UITeam_Button_TeamSettingSaveButton::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    Disable->SetActive(true);
}

void UITeam_Button_TeamSettingSaveButton::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Edits());
    AddListener(TeamSwitches());
    AddListener({Response_Net_Packet, Response_Net_Error});
}

void UITeam_Button_TeamSettingSaveButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    Disable->SetActive(TeamSwitches().Contains(msgID) || !IsUnsavedAfter(msgID, data, !Disable->IsActive()));
}

void UITeam_Button_TeamSettingSaveButton::OnClickImpl() {
    if (Disable->IsActive()) return;
    Disable->SetActive(true);
    SendMessage(Event_Team_Click_SaveButton);
    SendMessageImmediate(Request_Team_Save);
}
