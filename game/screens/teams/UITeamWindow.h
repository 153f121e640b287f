#pragma once

#include "game/screens/characters/CharacterOrder.h"
#include "game/screens/teams/UITeamWindow_TeamInfo.h"
#include "game/ui/base/UIBase.h"

class Data_PvP;
class Data_PvP3vs3;
class Data_Team_Zovurari;
class Msg_User_ChangedTeamName;

namespace Network {
class Packet_Base;
class TeamInfo;
} // namespace Network

/// The model and the controller of the team screen. It edits the teams for stages, unless its opener has stored the
/// player's data of an arena under `TeamUI_PvP_Data` or `TeamUI_PvP3vs3_Data`. The other parts of the screen send it
/// what the player chooses, and draw themselves from `Event_Team_UpdateTeamInfo`.
class UITeamWindow : public UIBase {
public:
    using CharacterInfo = UITeamWindow_CharacterInfo;
    using SlotInfo = UITeamWindow_SlotInfo;
    using TeamInfo = UITeamWindow_TeamInfo;

    // The sides of an arena, and their names on the server.
    static constexpr int PvPTeamType_Attack = 0;
    static constexpr int PvPTeamType_Defence = 1;
    static constexpr char PvPTeamNetType_Attack[] = "attack";
    static constexpr char PvPTeamNetType_Defence[] = "defense";

    Ref<GameObject> LeaderChangeInputLock;

    /// The teams of one side of the group arena; none for no arena, and for what is no side.
    static List<Ref<Data_Team_Zovurari>> GetSide(const Ref<Data_PvP3vs3>& arena, int side);

    /// The request that saves these as one side of the group arena, which is given by its name on the server.
    static Ref<Network::Packet_Base> CreateSidePacket(const String& side, const List<Ref<Data_Team_Zovurari>>& teams);

    /// Sends the team on the board to the server, changed or not; in the group arena, its whole side.
    void Save();

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    // Choosing the team
    void LeaveTeamFor(int teamSlot);
    void SelectStageTeam(int index);
    void SelectArenaTeam(int side);
    void SelectGroupTeam(int position);
    void MoveGroupTeam(int position);

    /// An index below 1 stands for the team's own.
    void UpdateTeamInfo(const Ref<Data_Team_Zovurari>& team, int index);
    void Update3vs3TeamInfo(const Ref<Data_Team_Zovurari>& team, int index);
    void LoadBoard(const Ref<Data_Team_Zovurari>& team, int index);

    // Editing it
    void OnEdit(MessageID msgID, const Any& data);
    void Place(const Ref<SlotInfo>& target);
    void Release(const Ref<SlotInfo>& slot);
    void SetLeader(const Ref<SlotInfo>& slot);
    void SelectAutomatically();
    void Rename(const Ref<Msg_User_ChangedTeamName>& request);
    void AnnounceEdit();

    /// Writes the board into the group arena's data, and takes its members out of the side's other teams.
    void UpdatePvP3vs3Team();
    bool IsInAnotherTeam(int characterID) const;

    void RearrangeCharacterList();
    void ShowNeighbour(const Ref<Data_Character_Zovurari>& shown, int step);

    Ref<Network::Packet_Base> MakeSavePacket();
    static Ref<Network::TeamInfo> CreateTeamInfo(const Ref<TeamInfo>& board);
    static Ref<Network::TeamInfo> CreateTeamInfo(const Ref<Data_Team_Zovurari>& team);

    List<Ref<CharacterInfo>> _characterInfos;
    Ref<CharacterInfo> _currentSelectedCharacterInfo;
    Ref<TeamInfo> _currentTeamInfo;
    int _currentTeamSlot = 0;    // the team's index, or the side of an arena
    int _currentTeamSubSlot = 0; // the position within a side of the group arena
    CharacterOrder::Type_Sort _sortType = CharacterOrder::Type_Sort::Grade;
    CharacterOrder::Type_Order _orderType = CharacterOrder::Type_Order::Down;

    // At most one of them is there.
    Ref<Data_PvP> _pvpData;
    Ref<Data_PvP3vs3> _pvp3vs3Data;
};
