/*
 * Steers what opens when an arena window comes up: a waiting grade popup first, then the weekly
 * reward once that popup is hidden, alongside a request for the current state. `ArenaWindow` holds
 * this order for both arenas and picks popup and packet by `_pvp3vs3`. `UIPvPWindow` adds the
 * result of a quick game, whose score change is the rating now less the rating noted at the click.
 * `UIPvP3vs3Window` deals the characters into teams when a stored key asks for it and the state
 * has arrived.
 */
#include "game/screens/arena/ArenaWindows.h"

#include "game/battle/arena/results/GradePopups.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/core/GameDefine.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/arena/info/InfoPanels.h"
#include "game/screens/teams/UITeamWindow.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

using State = UIStateInfoManager;

/// Like cards, the strongest first, so that the teams come out about even.
void DealCharacters(const List<Ref<Data_Character_Zovurari>>& characters, const List<Ref<Data_Team_Zovurari>>& teams) {
    const auto owned = characters.FindAll([](const auto& character) { return character && character->IsEnable(); });
    owned.Sort([](const auto& one, const auto& other) { return one->Power > other->Power; });
    for (int position = 0; position < teams.Count(); ++position) {
        List<int> ids;
        for (int slot = 0; slot < GameDefine::Zovurari_MaxCharacterCountPerTeam; ++slot) {
            // With three teams, team 0 takes ranks 0, 3, 6 and team 1 ranks 1, 4, 7. Ranks past
            // the end become empty slots, so five characters are split 2, 2 and 1.
            const int next = slot * teams.Count() + position;
            ids.Add(owned.HasIndex(next) ? owned[next]->ID() : 0);
        }
        teams[position]->ZovurariIDs = ids;
        // The first slot holds the team's strongest; when the characters run out before it is
        // filled, 0 is passed on as the leader.
        teams[position]->SetLeader(ids.First());
    }
}

} // namespace

void ArenaWindow::AddMessageListener() {
    UIBase::AddMessageListener();
    // This class itself does nothing with the packet replies; its subclasses handle them.
    AddListener({Event_UI_Hide, Response_Net_Packet});
}

void ArenaWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != Event_UI_Hide || data.As<String>() != GetGradePopup()) return;
    // Lets the next grade change open the popup again; with the flag still set,
    // `ShowCheckPvPResultInfo` would return at once.
    _showResultPopup = false;
    ArenaGradeChange::Forget(_pvp3vs3); // the back key passes the popup's own button by
    ShowCheckPvPWeeklyResultInfo();
}

void ArenaWindow::SetUserData(const Ref<Data_User>&) {
    // Opened together, the popup of the grade would take the week's arguments. So the week waits its turn.
    if (!ArenaGradeChange::IsWaiting(_pvp3vs3)) ShowCheckPvPWeeklyResultInfo();
}

void ArenaWindow::Init() {
    ShowCheckPvPResultInfo();
    RequestState();
}

void ArenaWindow::RequestState() {
    if (_pvp3vs3) SendMessageImmediate(Request_Net_Packet, New<Network::Packet_GroupArenaUser>());
    else SendMessageImmediate(Request_Net_Packet, New<Network::Packet_PvP_User>());
}

String ArenaWindow::GetGradePopup() const {
    return _pvp3vs3 ? WindowUIName::PvP3vs3Battle_Result_Info : WindowUIName::PvPBattle_Result_Info;
}

bool ArenaWindow::ShowCheckPvPResultInfo() {
    // The flag stays set until the popup is hidden, so a second call in between does not open it
    // twice.
    if (_showResultPopup || !ArenaGradeChange::IsWaiting(_pvp3vs3)) return false;
    _showResultPopup = true;
    OpenPopup(GetGradePopup(), {}, Timing::AtOnce);
    return true;
}

bool ArenaWindow::ShowCheckPvPWeeklyResultInfo() {
    const auto standing = ArenaTeams::GetStanding(_userData, _pvp3vs3);
    if (!standing || !standing->IsEnablePvPWeeklyGradeReward) return false;
    if (_pvp3vs3) OpenPopup(WindowUIName::PvP3vs3Battle_Result_Weekly, {{Call_PvP3vs3_SetWeeklyResultInfo, standing}});
    else OpenPopup(WindowUIName::PvPBattle_Result_Weekly, {{Call_PvP_SetWeeklyResultInfo, standing}});
    return true;
}

void UIPvPWindow::AddMessageListener() {
    ArenaWindow::AddMessageListener();
    AddListener({Event_PvP_Click_Sweep, Response_Net_Error});
}

void UIPvPWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaWindow::OnMessage(msgID, sender, data);
    const bool isQuickGame = bool(data.As<Network::Packet_PvP_Quick>());
    switch (msgID) {
    // Noted before the reply changes the rating: 1200 here and 1215 afterwards give a difference
    // of 15. `ShowQuickResult` needs the new rating to be in `PvPData` by the time the reply gets
    // here.
    case Event_PvP_Click_Sweep: _pvpScore = _userData->PvPData->Rating; return;
    case Response_Net_Packet:
        if (isQuickGame) ShowQuickResult();
        return;
    case Response_Net_Error:
        // A failed quick game brings no result screen that would unlock the input.
        if (isQuickGame) SendMessageImmediate(Call_InputEvent_Unlock);
        return;
    case Event_UI_Hide:
        if (data.As<String>() == WindowUIName::PvPBattle_Result_Success) OnBackFromQuickResult();
        return;
    default: return;
    }
}

void UIPvPWindow::ShowQuickResult() {
    State::SetInfo(State::Key::PvP_Quick, 0);
    const auto result = New<Msg_PvPBattleQuickGameResultInfo>();
    result->UserData = _userData;
    result->PvPData = _userData->PvPData;
    result->DiffScore = result->PvPData->Rating - _pvpScore;
    SendMessage(Call_InputEvent_Lock); // the result screen unlocks
    SendMessage(Event_PvPBattle_QuickGameResult_Info, result);
}

void UIPvPWindow::OnBackFromQuickResult() {
    ShowCheckPvPResultInfo();
    // An empty list has no enabled enemy either, so it leads to a new request too.
    if (!_userData->PvPData->Enemies.Exists([](const auto& enemy) { return enemy->IsEnable(); })) RequestState();
}

void UIPvP3vs3Window::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaWindow::OnMessage(msgID, sender, data);
    if (!data.As<Network::Packet_GroupArenaUser>()) return;
    SendMessage(Event_PvP3vs3_Click_InfoTap, UIPvP3vs3InfoTap::Tap::Team);
    // `UpdateUserData` waits for this, so the teams are not set up from the state before the
    // reply.
    _updatedPvPData = true;
}

void UIPvP3vs3Window::UpdateUserData(const Ref<Data_User>&) {
    if (!_updatedPvPData || !State::ContainsKey(State::Key::PvP3vs3_Set)) return;
    // Removed before the packets go out, so that a user data update they bring on does not set the
    // teams up a second time.
    State::Remove(State::Key::PvP3vs3_Set);
    SetUpTeams();
}

void UIPvP3vs3Window::SetUpTeams() {
    const auto setUp = [this](const char* side, const List<Ref<Data_Team_Zovurari>>& teams) {
        // The packet is built from the teams as dealt, so the dealing comes first.
        DealCharacters(_userData->Zovuraris, teams);
        SendMessageImmediate(Request_Net_Packet, UITeamWindow::CreateSidePacket(side, teams));
    };
    const auto wanted = _userData->PvP3vs3Data->CopyTeams(_userData->Zovuraris);
    // Both sides draw on the same characters, so equal numbers of teams give the same line-ups.
    setUp(UITeamWindow::PvPTeamNetType_Attack, wanted->AttackTeams);
    setUp(UITeamWindow::PvPTeamNetType_Defence, wanted->DefenseTeams);
}
