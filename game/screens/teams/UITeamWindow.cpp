/*
 * Loads the chosen team onto a board of its own, applies the edits that arrive as messages, and
 * sends the result to the server. SetUserData makes one record for each usable character and then
 * announces the first choice of a team. The strip and the board share these records, whose
 * SlotIndex and Leader tell who stands where. Changes to the members end in AnnounceEdit, which
 * sorts the strip, brings the group arena's copy up to date and tells the listeners. Save builds
 * the packet from the board, and in the group arena from the side's other teams as well.
 */
#include "game/screens/teams/UITeamWindow.h"

#include "engine/text/Format.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/CharacterMessages.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/teams/UITeamCharacterList.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

Ref<Network::Packet_Team> StageTeamPacket(int index, const Ref<Network::TeamInfo>& team) {
    const auto packet = New<Network::Packet_Team>();
    packet->Request->index = index;
    packet->Request->team = team;
    return packet;
}

} // namespace

// The teams in the result are the arena's own objects, so changing one changes the arena. Callers
// treat the missing list as an empty one, which makes their loops and index checks do nothing
// outside the group arena.
List<Ref<Data_Team_Zovurari>> UITeamWindow::GetSide(const Ref<Data_PvP3vs3>& arena, int side) {
    if (arena && side == PvPTeamType_Attack) return arena->AttackTeams;
    if (arena && side == PvPTeamType_Defence) return arena->DefenseTeams;
    return nullptr;
}

void UITeamWindow::OnDestroyImpl() {
    UIBase::OnDestroyImpl();
    Save();
}

void UITeamWindow::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_InfoUpdate_AllyTeam, Event_Team_SelectedTeamSlot, Event_PvPTeam_SelectedTeamSlot,
                 Event_PvP3vs3Team_SelectedTeamSlot, Event_PvP3vs3Team_SelectedTeamSubSlot,
                 Event_PvP3vs3Team_Changed_TeamSlotButton, Call_Team_Save, Event_Team_ChangeSortType,
                 Event_Team_ChangeOrder, Event_CharacterInfo_NextCharacter, Event_CharacterInfo_PrevCharacter});
    AddListener({Event_Team_SelectCharacter, Event_Team_Click_ReadyCharacterEdit, Event_Team_SelectionPlaceCharacter,
                 Event_Team_Click_ReleaseFromTeam, Event_Team_SelectedLeader, Event_Team_Click_CharacterAutoSelection,
                 Event_Team_SelectionAI, Event_TeamList_SelectedTeamData, Call_Team_ChangeTeamName,
                 Event_Team_StartLeaderChange, Event_Team_EndLeaderChange});
}

void UITeamWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    const int number = data.As<int>().value_or(0);
    switch (msgID) {
    // The board is left alone, so edits that are not yet saved survive the update.
    case Event_InfoUpdate_AllyTeam: _userData = data.As<Data_User>(); break;
    case Event_Team_SelectedTeamSlot: return SelectStageTeam(number);
    case Event_PvPTeam_SelectedTeamSlot: return SelectArenaTeam(number);
    case Event_PvP3vs3Team_SelectedTeamSlot: return LeaveTeamFor(number);
    case Event_PvP3vs3Team_SelectedTeamSubSlot: return SelectGroupTeam(number);
    case Event_PvP3vs3Team_Changed_TeamSlotButton: return MoveGroupTeam(number);
    case Call_Team_Save: return Save();
    case Event_Team_ChangeSortType: _sortType = CharacterOrder::Type_Sort(number); return RearrangeCharacterList();
    case Event_Team_ChangeOrder: _orderType = CharacterOrder::Type_Order(number); return RearrangeCharacterList();
    case Event_CharacterInfo_NextCharacter: return ShowNeighbour(data.As<Data_Character_Zovurari>(), 1);
    case Event_CharacterInfo_PrevCharacter: return ShowNeighbour(data.As<Data_Character_Zovurari>(), -1);
    case Event_Team_StartLeaderChange: return LeaderChangeInputLock->SetActive(true);
    case Event_Team_EndLeaderChange: return LeaderChangeInputLock->SetActive(false);
    default:
        // Without a board, edits are dropped here; OnEdit and the methods that it calls therefore
        // use _currentTeamInfo unchecked.
        if (_currentTeamInfo) OnEdit(msgID, data);
    }
}

void UITeamWindow::SetUserData(const Ref<Data_User>& userData) {
    using Key = UIStateInfoManager::Key;
    if (!userData) return;
    for (const auto& character : userData->Zovuraris) {
        if (!character || !character->IsEnable()) continue;
        _characterInfos.Add(New<CharacterInfo>());
        _characterInfos.Last()->ZovurariData = character;
    }
    // The strip holds on to this same list. It has to be sorted in place, as a new list would
    // leave the strip with the old order.
    SendMessage(Event_Team_CharacterInfoList, _characterInfos);

    _pvpData = UIStateInfoManager::GetInfo(Key::TeamUI_PvP_Data).As<Data_PvP>();
    // The window hears its own message, so the first team is loaded in the same way as one chosen
    // by a tap.
    if (_pvpData) return SendMessage(Event_PvPTeam_SelectedTeamSlot, PvPTeamType_Attack);
    const auto arena = UIStateInfoManager::GetInfo(Key::TeamUI_PvP3vs3_Data).As<Data_PvP3vs3>();
    if (!arena) return SendMessage(Event_Team_SelectedTeamSlot, 0);
    _pvp3vs3Data = arena->CopyTeams(userData->Zovuraris);
    UIStateInfoManager::SetInfo(Key::TeamUI_PvP3vs3_Data, _pvp3vs3Data); // the tabs and the list show what is edited
    // The side goes first, because SelectGroupTeam looks up the position on the side that this
    // message sets.
    SendMessage(Event_PvP3vs3Team_SelectedTeamSlot, PvPTeamType_Attack);
    SendMessage(Event_PvP3vs3Team_SelectedTeamSubSlot, 0);
}

// Choosing the team

void UITeamWindow::LeaveTeamFor(int teamSlot) {
    // Has to be handled before the next line. The save takes its side from _currentTeamSlot, so
    // with the new value already in place an attack team would be sent as the defence.
    SendMessageImmediate(Request_Team_Save);
    _currentTeamSlot = teamSlot;
}

void UITeamWindow::SelectStageTeam(int index) {
    using Report = GameAnalyticsManager;
    LeaveTeamFor(index);
    // With -1 the board takes the team's own index.
    UpdateTeamInfo(_userData->GetTeamByIndex(index), -1);
    Report::Instance()->DesignEvent(EnumName(Report::Event1::Teams),
                                    Format("{0}{1}", Report::Event2::TeamSelect, index), "Save");
}

void UITeamWindow::SelectArenaTeam(int side) {
    LeaveTeamFor(side);
    if (_pvpData && side == PvPTeamType_Attack) UpdateTeamInfo(_pvpData->AttackTeam, -1);
    if (_pvpData && side == PvPTeamType_Defence) UpdateTeamInfo(_pvpData->DefenseTeam, -1);
}

// Needs no save of the team being left: its edits are already in the arena's copy, and the next
// packet carries all teams of the side.
void UITeamWindow::SelectGroupTeam(int position) {
    _currentTeamSubSlot = position;
    const auto teams = GetSide(_pvp3vs3Data, _currentTeamSlot);
    if (teams.HasIndex(position)) UpdateTeamInfo(teams[position], position);
}

void UITeamWindow::MoveGroupTeam(int position) {
    // The index check also covers a missing arena, so _pvp3vs3Data can be used below.
    if (!_currentTeamInfo || !GetSide(_pvp3vs3Data, _currentTeamSlot).HasIndex(position)) return;
    // Writes the board to its old position first, so that the team moves with its latest edits.
    UpdatePvP3vs3Team();
    if (_currentTeamSlot == PvPTeamType_Attack) _pvp3vs3Data->ChangeAttackTeamPosition(_currentTeamSubSlot, position);
    else _pvp3vs3Data->ChangeDefenceTeamPosition(_currentTeamSubSlot, position);
    // Has to change before Save, which puts the board at this position. After a move from 0 to 2
    // the old value would send the board as the first team, in place of the one that now stands
    // there.
    _currentTeamSubSlot = position;
    Save();
    SendMessage(Event_PvP3vs3Team_SelectedTeamSubSlot, position);
}

void UITeamWindow::UpdateTeamInfo(const Ref<Data_Team_Zovurari>& team, int index) {
    // The previous board stays when there is no team to load.
    if (!team) return;
    LoadBoard(team, index);
    RearrangeCharacterList();
    SendMessage(Event_Team_UpdateTeamInfo, _currentTeamInfo);
}

// Copies a team but leaves out whoever already stands in another team of the side. From 11, 12,
// 13, 14 with 12 taken, the board gets 11, an empty slot, 13 and 14.
void UITeamWindow::Update3vs3TeamInfo(const Ref<Data_Team_Zovurari>& team, int index) {
    // With nobody left to copy, the board would only be emptied.
    if (!team || !team->ZovurariIDs.Exists([this](int id) { return id > 0 && !IsInAnotherTeam(id); })) return;
    LoadBoard(team, index);
    for (const auto& member : _currentTeamInfo->GetMembers())
        if (IsInAnotherTeam(member->ZovurariData->ID())) _currentTeamInfo->Put(member->SlotIndex, nullptr);
    // The leader may have been among those taken out.
    _currentTeamInfo->EnsureLeader();
    AnnounceEdit();
}

void UITeamWindow::LoadBoard(const Ref<Data_Team_Zovurari>& team, int index) {
    _currentTeamInfo = New<TeamInfo>();
    _currentTeamInfo->TeamName = team->Name();
    // Lets a team taken from the list be saved in the place being edited: loaded with 3, a team
    // whose own index is 7 counts as 3, and with -1 it stays 7.
    _currentTeamInfo->TeamIndex = index > 0 ? index : team->Index;
    _currentTeamInfo->AIType = team->AIType;

    const Ref<Data_Character_Zovurari> leader = team->Leader();
    for (const auto& record : _characterInfos) {
        // The search runs over the records and not over the team, so a member without a record
        // leaves its slot empty.
        const int slot = team->GetCharacterSlotIndexByID(record->ZovurariData->ID());
        const bool isMember = _currentTeamInfo->SlotList.HasIndex(slot);
        // The records outlive the board. Without this reset, a member of the previous team would
        // still be sorted to the front as a member of this one.
        record->SlotIndex = -1;
        record->Leader = isMember && leader && leader->ID() == record->ZovurariData->ID();
        if (isMember) _currentTeamInfo->Put(slot, record);
    }
}

// Editing it

void UITeamWindow::OnEdit(MessageID msgID, const Any& data) {
    // Null for messages that carry something else; the cases that use it need a slot as their
    // data.
    const Ref<SlotInfo> slot = data.As<SlotInfo>();
    switch (msgID) {
    case Event_Team_SelectCharacter:
        if (const auto card = data.As<UITeamCharacterListSlot>()) _currentSelectedCharacterInfo = card->GetInfo();
        break;
    // Opening the edit panel also selects the character, so a placement that follows moves it from
    // its slot.
    case Event_Team_Click_ReadyCharacterEdit: _currentSelectedCharacterInfo = slot->CharacterInfo; break;
    case Event_Team_SelectionPlaceCharacter: return Place(slot);
    case Event_Team_Click_ReleaseFromTeam: return Release(slot);
    case Event_Team_SelectedLeader: return SetLeader(slot);
    case Event_Team_Click_CharacterAutoSelection: return SelectAutomatically();
    case Event_Team_SelectionAI:
        _currentTeamInfo->AIType = data.As<Type_AI>().value_or(_currentTeamInfo->AIType);
        return SendMessage(Event_Team_UpdateTeamInfo, _currentTeamInfo);
    case Event_TeamList_SelectedTeamData:
        if (_pvp3vs3Data) return Update3vs3TeamInfo(data.As<Data_Team_Zovurari>(), _currentTeamInfo->TeamIndex);
        return UpdateTeamInfo(data.As<Data_Team_Zovurari>(), _currentTeamInfo->TeamIndex);
    case Call_Team_ChangeTeamName: return Rename(data.As<Msg_User_ChangedTeamName>());
    default: break;
    }
}

// A character already on the board changes places with the target, so one at 0 sent to 2 leaves
// its own slot to whoever stood at 2. One from the strip is put into the target slot, with a voice
// line if the table has one.
void UITeamWindow::Place(const Ref<SlotInfo>& target) {
    const Ref<CharacterInfo> selected = _currentSelectedCharacterInfo;
    if (!selected) return;
    if (selected->SlotIndex >= 0) {
        _currentTeamInfo->Swap(selected->SlotIndex, target->SlotIndex);
    } else {
        if (const auto voices = Table_Manager::Instance()->GetData<Table_Voice>(selected->ZovurariData->ID()))
            SendMessage(Call_Audio_Voice_One, GameUtil::GetRandomText(voices->ui_choice));
        _currentTeamInfo->Put(target->SlotIndex, selected);
    }
    // Covers the first character on an empty board, for example.
    if (!_currentTeamInfo->GetLeader()) selected->Leader = true;
    AnnounceEdit();
}

void UITeamWindow::Release(const Ref<SlotInfo>& slot) {
    // The last member cannot be released, so this never empties a team.
    if (_currentTeamInfo->GetMembers().Count() < 2) return;
    SendMessage(Call_Team_ReleaseFormTeam, slot);
    _currentTeamInfo->Put(slot->SlotIndex, nullptr);
    // Someone else has to take over if the leader was the one released.
    _currentTeamInfo->EnsureLeader();
    AnnounceEdit();
}

void UITeamWindow::SetLeader(const Ref<SlotInfo>& slot) {
    if (!slot->CharacterInfo) return;
    // Sets the flag of every member, so that the former leader loses it in the same pass.
    for (const auto& member : _currentTeamInfo->GetMembers()) member->Leader = member == slot->CharacterInfo;
    AnnounceEdit();
}

/// The four strongest, with the sturdiest in front and in the lead.
void UITeamWindow::SelectAutomatically() {
    // Only the group arena has other teams to respect; elsewhere every record is a candidate.
    const auto chosen =
        _characterInfos.FindAll([this](const auto& each) { return !IsInAnotherTeam(each->ZovurariData->ID()); });
    // The first sort decides who gets in, the second where they stand. With powers 90, 80, 70, 60,
    // 50 and four slots, 50 is cut, and the best defence among the rest goes to slot 0.
    chosen.Sort([](const auto& a, const auto& b) { return a->ZovurariData->Power > b->ZovurariData->Power; });
    while (chosen.Count() > _currentTeamInfo->SlotList.Count()) chosen.RemoveAt(chosen.Count() - 1);
    chosen.Sort([](const auto& a, const auto& b) {
        return a->ZovurariData->DefenceAbility_UI() > b->ZovurariData->DefenceAbility_UI();
    });

    // Emptied first, since a chosen character may still stand in another slot. If there are fewer
    // candidates than slots, the last ones stay empty.
    for (const auto& slot : _currentTeamInfo->SlotList) _currentTeamInfo->Put(slot->SlotIndex, nullptr);
    for (int index = 0; index < chosen.Count(); ++index) _currentTeamInfo->Put(index, chosen[index]);
    _currentTeamInfo->EnsureLeader();
    // Can come before AnnounceEdit, because building the packet writes the board into the arena's
    // copy anyway.
    if (_pvp3vs3Data) SendMessageImmediate(Request_Team_Save);
    AnnounceEdit();
}

void UITeamWindow::Rename(const Ref<Msg_User_ChangedTeamName>& request) {
    // In an arena the name belongs to the board whatever index the request holds. Saving it sends
    // the board's other edits along.
    if (_pvpData || _pvp3vs3Data || request->TeamIndex == _currentTeamInfo->TeamIndex) {
        _currentTeamInfo->TeamName = request->TeamName;
        return Save();
    }

    const Ref<Data_Team_Zovurari> other = _userData->GetTeamByIndex(request->TeamIndex);
    if (!other) return;
    // The new name goes only into the packet; the stored team is not changed here.
    const Ref<Network::TeamInfo> renamed = CreateTeamInfo(other);
    renamed->name = request->TeamName;
    SendMessageImmediate(Request_Team_Save); // the answer counts as the board's too
    SendMessageImmediate(Request_Net_Packet, StageTeamPacket(request->TeamIndex, renamed));
}

// The arena's copy is updated before the message goes out, so listeners that read the side's teams
// find the new state.
void UITeamWindow::AnnounceEdit() {
    RearrangeCharacterList();
    UpdatePvP3vs3Team();
    SendMessage(Event_Team_UpdateTeamInfo, _currentTeamInfo);
}

// Writes the board to its position and takes its members out of the side's other teams, so that no
// character stands twice on one side.
void UITeamWindow::UpdatePvP3vs3Team() {
    const auto teams = GetSide(_pvp3vs3Data, _currentTeamSlot);
    const List<int> ids = _currentTeamInfo->CharacterIDs();
    for (int position = 0; position < teams.Count(); ++position) {
        if (!teams[position]) continue;
        if (position == _currentTeamSubSlot) {
            teams[position]->Set(position, _currentTeamInfo->TeamName, _currentTeamInfo->LeaderID(), ids);
            continue;
        }
        // Empty slots are listed as 0 and must be skipped. With 5, 0, 9, 0 on the board, only 5
        // and 9 are looked for in the other teams.
        for (const int id : ids)
            if (id > 0 && teams[position]->ZovurariIDs.Contains(id)) teams[position]->RemoveZovurari(id);
    }
}

// Looks only at the chosen side, so a character can serve in attack and defence at once. The
// stored version of the team on the board is passed over, as its members are no obstacle.
bool UITeamWindow::IsInAnotherTeam(int characterID) const {
    const auto teams = GetSide(_pvp3vs3Data, _currentTeamSlot);
    for (int position = 0; position < teams.Count(); ++position)
        if (position != _currentTeamSubSlot && teams[position] && teams[position]->ZovurariIDs.Contains(characterID))
            return true;
    return false;
}

// The order of the characters

void UITeamWindow::RearrangeCharacterList() {
    // Members come first whichever sort is chosen; the chosen sort applies within each of the two
    // groups.
    _characterInfos.Sort([this](const auto& a, const auto& b) {
        if ((a->SlotIndex >= 0) != (b->SlotIndex >= 0)) return a->SlotIndex >= 0;
        return CharacterOrder::Precedes(a->ZovurariData, b->ZovurariData, _sortType, _orderType);
    });
}

// Steps through the records in their present order, so next and previous match what the strip
// shows. Nothing is sent if there is no neighbour.
void UITeamWindow::ShowNeighbour(const Ref<Data_Character_Zovurari>& shown, int step) {
    List<Ref<Data_Character_Zovurari>> characters;
    for (const auto& record : _characterInfos)
        if (record->IsEnable) characters.Add(record->ZovurariData);
    if (const auto next = CharacterOrder::Neighbour(characters, shown, step))
        SendMessage(Event_CharacterInfo_ZovurariData, next);
}

// Saving

void UITeamWindow::Save() {
    // The first choice of a team asks for a save too, at a time when there is no board yet.
    if (_currentTeamInfo) SendMessageImmediate(Request_Net_Packet, MakeSavePacket());
}

Ref<Network::Packet_Base> UITeamWindow::MakeSavePacket() {
    // For stage teams _currentTeamSlot is a team index, which makes this text meaningless, but
    // their packet does not use it.
    const String side = _currentTeamSlot == PvPTeamType_Defence ? PvPTeamNetType_Defence : PvPTeamNetType_Attack;
    if (_pvpData) {
        const auto packet = New<Network::Packet_PvP_Teams>(side);
        packet->Request->team = CreateTeamInfo(_currentTeamInfo);
        return packet;
    }
    if (!_pvp3vs3Data) return StageTeamPacket(_currentTeamInfo->TeamIndex, CreateTeamInfo(_currentTeamInfo));

    // Done before the other teams are read, so that none of them is sent with a character who has
    // moved to the board.
    UpdatePvP3vs3Team();
    const auto packet = New<Network::Packet_GroupArenaTeams>(side);
    for (const auto& team : GetSide(_pvp3vs3Data, _currentTeamSlot)) {
        // The number of teams added so far is the position of the next one. With the board at
        // position 1, the first and third teams come from the arena's copy and the second from the
        // board.
        const bool isOnBoard = packet->Request->teams.Count() == _currentTeamSubSlot;
        packet->Request->teams.Add(isOnBoard ? CreateTeamInfo(_currentTeamInfo) : CreateTeamInfo(team));
    }
    return packet;
}

// Uses the teams as they are stored, without the board; their order in the list is their order in
// the packet.
Ref<Network::Packet_Base> UITeamWindow::CreateSidePacket(const String& side,
                                                         const List<Ref<Data_Team_Zovurari>>& teams) {
    const auto packet = New<Network::Packet_GroupArenaTeams>(side);
    for (const auto& team : teams) packet->Request->teams.Add(CreateTeamInfo(team));
    return packet;
}

Ref<Network::TeamInfo> UITeamWindow::CreateTeamInfo(const Ref<TeamInfo>& board) {
    const auto info = New<Network::TeamInfo>();
    info->name = board->TeamName;
    info->hero_ids = board->CharacterIDs();
    info->leader_hero_id = board->LeaderID();
    return info;
}

Ref<Network::TeamInfo> UITeamWindow::CreateTeamInfo(const Ref<Data_Team_Zovurari>& team) {
    const auto info = New<Network::TeamInfo>();
    // The stored list can be shorter than a team, so missing slots are sent as 0: 7, 8 becomes 7,
    // 8, 0, 0 with four slots.
    info->name = team->Name();
    for (int slot = 0; slot < GameDefine::Zovurari_MaxCharacterCountPerTeam; ++slot)
        info->hero_ids.Add(team->ZovurariIDs.HasIndex(slot) ? team->ZovurariIDs[slot] : 0);
    const Ref<Data_Character_Zovurari> leader = team->Leader();
    // Without a leader the first occupied slot leads, so 0, 8, 9, 0 gives 8.
    info->leader_hero_id = leader ? leader->ID() : info->hero_ids.Find([](int id) { return id != 0; });
    return info;
}
