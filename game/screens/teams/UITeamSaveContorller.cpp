/*
 * Keeps one flag that tells whether there are edits to save. Edit messages raise it, and
 * Request_Team_Save or the end of this object passes Call_Team_Save on only while it is up. The
 * button reads the flag and asks for the save through the same request.
 */
#include "game/screens/teams/UITeamSaveContorller.h"

#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/net/packets/UserPackets.h"

using enum MessageID;

namespace {

// Used both for listening and for the test in OnMessage, so the two cannot drift apart.
List<MessageID> Edits() {
    return {Event_Team_SelectionAI,    Event_Team_SelectionPlaceCharacter,
            Event_Team_SelectedLeader, Event_TeamList_SelectedTeamData,
            Call_Team_ReleaseFormTeam, Event_Team_Click_CharacterAutoSelection};
}

} // namespace

bool UITeamSaveContorller::HasChange() const {
    return _enableSave;
}

void UITeamSaveContorller::CallSave() {
    // Lowered before the message goes out, so a second request sends nothing until there is a new
    // edit or an error.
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
    // An error raises the flag again for all three kinds of team packet. A successful answer
    // lowers it for these two only.
    const bool isOneTeam = data.As<Network::Packet_Team>() || data.As<Network::Packet_PvP_Teams>();
    if (msgID == Request_Team_Save) CallSave();
    else if (msgID == Response_Net_Packet) _enableSave &= !isOneTeam;
    else if (msgID == Response_Net_Error) _enableSave |= isOneTeam || data.As<Network::Packet_GroupArenaTeams>();
    else if (Edits().Contains(msgID)) _enableSave = true;
}

void UITeam_Button_TeamSettingSaveButton::vUpdate() {
    // Polled, because the controller announces no change of its flag.
    Disable->SetActive(!SaveController->HasChange());
}

void UITeam_Button_TeamSettingSaveButton::OnClickImpl() {
    if (!SaveController->HasChange()) return;
    SendMessage(Event_Team_Click_SaveButton);
    // Sent as a request and not as Call_Team_Save, so that the controller lowers its flag.
    SendMessageImmediate(Request_Team_Save);
}
