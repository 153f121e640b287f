/*
 * Keeps the tabs of the team screen in step with the arena teams being edited. In the group arena
 * a press goes from a tab to the controller, which either lifts the team or sends a click back.
 * The tab that was pressed answers the click with two messages, the side and then the slot, and
 * the tabs, the controller and the opponent's window each store what they need of these. A
 * finished drag is announced by its new place. The other arena has one team a side, so its tabs
 * need only the side.
 */
#include "game/screens/arena/teams/ArenaTeamTabs.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/battle/arena/ArenaPart.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialKeys.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/teams/UITeamWindow.h"
#include "game/ui/badges/UICommonContentNotice.h"

using enum MessageID;

namespace {

constexpr int Attack = UITeamWindow::PvPTeamType_Attack;
constexpr int Defence = UITeamWindow::PvPTeamType_Defence;

// A team that does not exist counts as one with empty places.
bool HasEmptyPlace(const Ref<Data_Team_Zovurari>& team) {
    return !team || team->EnableZovurariCount() < GameDefine::Zovurari_MaxCharacterCountPerTeam;
}

String GetTeamName(int side, int number) {
    if (side != Attack && side != Defence) return std::to_string(number);
    return Format(TextManager::GetText(side == Attack ? "ui_attack_team_number" : "ui_defence_team_number"), number);
}

} // namespace

void ArenaTeamTab::SetSelected(bool selected) {
    _enable = selected;
    On->SetActive(selected);
    Off->SetActive(!selected);
}

void ArenaTeamTab::SetWarning(bool warning) {
    ContentNotice->SetForceVisible(true);
    ContentNotice->SetVisibleWarning(warning);
}

int UIPvPTeamSlot_Button_AttackTeam::GetSide() const {
    return Attack;
}

int UIPvPTeamSlot_Button_DefenceTeam::GetSide() const {
    return Defence;
}

void UIPvPTeamSlot_Button_AttackTeam::AddMessageListener() {
    ArenaTeamTab::AddMessageListener();
    AddListener({Event_PvPTeam_SelectedTeamSlot, Event_Team_UpdateTeamInfo});
}

void UIPvPTeamSlot_Button_AttackTeam::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaTeamTab::OnMessage(msgID, sender, data);
    if (msgID == Event_PvPTeam_SelectedTeamSlot) SetSelected(data.As<int>() == GetSide());
    // `_enable` is set by the selection message, so a board that comes before this side is chosen
    // is not kept.
    if (msgID != Event_Team_UpdateTeamInfo || !_enable) return;
    _teamInfo = data.As<UITeamWindow_TeamInfo>();
    ShowBoard();
}

// Reads the stored teams, not the board, so both sides have a power from the start. A missing team
// gives 0 and the warning.
void UIPvPTeamSlot_Button_AttackTeam::SetUserData(const Ref<Data_User>&) {
    const auto arena = UIStateInfoManager::GetInfo(UIStateInfoManager::Key::TeamUI_PvP_Data).As<Data_PvP>();
    if (!arena) return;
    const auto team = GetSide() == Attack ? arena->AttackTeam : arena->DefenseTeam;
    Power->SetText(GameUtil::ToPowerText(team ? team->Power() : 0));
    SetWarning(HasEmptyPlace(team));
}

// Only the tab of the chosen side has anything to refresh, from the board it kept last.
void UIPvPTeamSlot_Button_AttackTeam::UpdateUserData(const Ref<Data_User>&) {
    ShowBoard();
}

void UIPvPTeamSlot_Button_AttackTeam::ShowBoard() {
    if (!_enable || !_teamInfo) return;
    Power->SetText(GameUtil::ToPowerText(_teamInfo->Power()));
    SetWarning(_teamInfo->GetMembers().Count() < _teamInfo->SlotList.Count());
}

void UIPvPTeamSlot_Button_AttackTeam::OnClickImpl() {
    SendMessage(Event_PvPTeam_SelectedTeamSlot, GetSide());
}

void UIPvPTeamAI_Button::AwakeImpl() {
    OnOffTab::AwakeImpl();
    ShowChosen(false);
}

void UIPvPTeamAI_Button::AddMessageListener() {
    OnOffTab::AddMessageListener();
    AddListener(Event_Team_UpdateTeamInfo);
}

void UIPvPTeamAI_Button::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    OnOffTab::OnMessage(msgID, sender, data);
    // The type of the data decides here, not the message, so any message that carries a board
    // updates the mark.
    if (const auto board = data.As<UITeamWindow_TeamInfo>()) ShowChosen(board->AIType == AIType);
}

Any UIPvPTeamAI_Button::GetChoice() const {
    return AIType;
}

void UIPvP3vs3TeamSlot_Button_Team::AwakeImpl() {
    ArenaTeamTab::AwakeImpl();
    // Slots count from 0 and names from 1, so slot 2 reads as team 3.
    for (const Ref<Label>& name : {TeamName1, TeamName2}) name->SetText(GetTeamName(TeamType, TeamSlot + 1));
}

void UIPvP3vs3TeamSlot_Button_Team::AddMessageListener() {
    ArenaTeamTab::AddMessageListener();
    AddListener({Event_PvP3vs3Team_Click_TeamSlotButton, Event_PvP3vs3Team_SelectedTeamSlot,
                 Event_PvP3vs3Team_SelectedTeamSubSlot, Event_Team_UpdateTeamInfo});
}

void UIPvP3vs3TeamSlot_Button_Team::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaTeamTab::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_PvP3vs3Team_Click_TeamSlotButton:
        // The click reaches the other tabs as well; only the one whose transform was pressed goes
        // on.
        if (data.As<Transform>() != GetTransform()) return;
        // The side has to come first, since those who hear of the slot read it against the side
        // they stored last.
        SendMessage(Event_PvP3vs3Team_SelectedTeamSlot, TeamType);
        return SendMessage(Event_PvP3vs3Team_SelectedTeamSubSlot, TeamSlot);
    case Event_PvP3vs3Team_SelectedTeamSlot:
        _currentTeamType = data.As<int>().value_or(Attack);
        // For the moment each tab of the side is selected; the slot message that follows narrows
        // this to one.
        return SetSelected(_currentTeamType == TeamType);
    case Event_PvP3vs3Team_SelectedTeamSubSlot:
        return SetSelected(_currentTeamType == TeamType && data.As<int>() == TeamSlot);
    case Event_Team_UpdateTeamInfo:
        ShowTeam(); // an edit or a new order may have changed any of the teams
        // On the selected tab the board's power replaces the stored one that was just shown.
        if (const auto board = data.As<UITeamWindow_TeamInfo>(); board && _enable)
            Power->SetText(GameUtil::ToPowerText(board->Power()));
        return;
    default: return;
    }
}

void UIPvP3vs3TeamSlot_Button_Team::SetUserData(const Ref<Data_User>&) {
    ShowTeam();
}

void UIPvP3vs3TeamSlot_Button_Team::UpdateUserData(const Ref<Data_User>&) {
    ShowTeam();
}

void UIPvP3vs3TeamSlot_Button_Team::ShowTeam() {
    const auto arena = UIStateInfoManager::GetInfo(UIStateInfoManager::Key::TeamUI_PvP3vs3_Data).As<Data_PvP3vs3>();
    const auto teams = UITeamWindow::GetSide(arena, TeamType);
    const auto team = teams.HasIndex(TeamSlot) ? teams[TeamSlot] : nullptr;
    Power->SetText(GameUtil::ToPowerText(team ? team->Power() : 0));
    // A slot beyond the list shows 0 without a warning, while a slot that exists but holds no team
    // does warn.
    SetWarning(teams.HasIndex(TeamSlot) && HasEmptyPlace(team));
}

void UIPvP3vs3TeamSlot_Button_Team::OnPress() {
    SendMessageImmediate(Event_PvP3vs3Team_Press_TeamSlotButton, GetTransform());
}

void UIPvP3vs3TeamSlotButtonController::AddMessageListener() {
    ArenaTeamOrder::AddMessageListener();
    AddListener({Event_PvP3vs3Team_SelectedTeamSlot, Event_PvP3vs3Team_SelectedTeamSubSlot,
                 Event_PvP3vs3Team_Press_TeamSlotButton, Response_Net_Packet, Call_Tutorial_PvP3vs3Drag1});
}

void UIPvP3vs3TeamSlotButtonController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaTeamOrder::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_PvP3vs3Team_SelectedTeamSlot: _currentTeamType = data.As<int>().value_or(Attack); return;
    case Event_PvP3vs3Team_SelectedTeamSubSlot: _currentTeamSlot = data.As<int>().value_or(0); return;
    case Event_PvP3vs3Team_Press_TeamSlotButton: return OnPress(data.As<Transform>());
    case Call_Tutorial_PvP3vs3Drag1:
        // Takes the same path as a real press, so the first attack team is lifted only if it is
        // already the chosen one.
        return SendMessageImmediate(Event_PvP3vs3Team_Press_TeamSlotButton, AttackButtons.First());
    case Response_Net_Packet:
        if (data.As<Network::Packet_GroupArenaTeams>() && IsTutorialWaitingFor(TutorialKeys::event_3v3pvp_drag1))
            SendMessage(Call_Tutorial_Next);
        return;
    default: return;
    }
}

void UIPvP3vs3TeamSlotButtonController::OnPress(const Ref<Transform>& button) {
    const auto column = _currentTeamType == Attack ? AttackButtons : DefenseButtons;
    // No button means that the drag is given up. A button of the other side is not in this column,
    // so it is chosen and not lifted.
    if (!button) PutBack();
    else if (column.IndexOf(button) == _currentTeamSlot) Lift(column, _currentTeamSlot);
    else SendMessage(Event_PvP3vs3Team_Click_TeamSlotButton, button);
}

void UIPvP3vs3TeamSlotButtonController::OnMoved(int, int to) {
    // The buttons go home before the message, since the teams change places and the buttons do
    // not. Dragging the team of slot 0 to the bottom sends 2; the place it left needs no sending,
    // as only the chosen slot can be lifted.
    PutBack();
    SendMessageImmediate(Event_PvP3vs3Team_Changed_TeamSlotButton, to);
}

void UIPvP3vs3TeamEnemyInfo::AwakeImpl() {
    MessageListener::AwakeImpl();
    Window->SetActive(false);
}

void UIPvP3vs3TeamEnemyInfo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(
        {Event_PvP3vs3Team_EnemyTeamInfo, Event_PvP3vs3Team_SelectedTeamSlot, Event_PvP3vs3Team_SelectedTeamSubSlot});
}

void UIPvP3vs3TeamEnemyInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_PvP3vs3Team_EnemyTeamInfo: _enemyData = data.As<Data_PvPEnemy>(); return UpdateTeamInfo();
    // Nothing is drawn yet, because the slot that belongs to this side comes in a message of its
    // own.
    case Event_PvP3vs3Team_SelectedTeamSlot: _currentTeamType = data.As<int>().value_or(Attack); return;
    case Event_PvP3vs3Team_SelectedTeamSubSlot: _currentTeamSlot = data.As<int>().value_or(0); return UpdateTeamInfo();
    default: return;
    }
}

void UIPvP3vs3TeamEnemyInfo::UpdateTeamInfo() {
    // The defence has no opponent to show, so it gets an empty list, which fails the index check
    // and hides the window.
    const auto teams = _enemyData && _currentTeamType == Attack ? ArenaTeams::OfEnemy(_enemyData, true) : nullptr;
    Window->SetActive(teams.HasIndex(_currentTeamSlot));
    // Past this point the slot is known to be in the list.
    if (!Window->IsActive()) return;
    ArenaViews::ShowTeam(TeamInfo, teams[_currentTeamSlot]);
    TeamPower->SetText(GameUtil::ToPowerText(teams[_currentTeamSlot]->Power()));
}
