#pragma once

#include "game/player/teams/Data_Team.h"

class Data_Character_Zovurari;
class Data_Team_Zovurari;

namespace Network {
class Packet_Team;
}

/// What the player's teams and the opponents' have in common: a leader, and slots whose ids are looked up in a list of
/// characters.
class Data_Team_Characters : public Data_Team {
public:
    enum class HPType { Normal, PvP, PvP3vs3 };

    void PlayReady() override;
    void PlayPvPReady() override;
    void PlayPvP3vs3Ready() override;
    Ref<Data_Character> GetCharacterDataByIndex(int slot) const override;

    /// One for each slot; none for an empty one.
    List<Ref<Data_Character_Zovurari>> Zovuraris() const;
    Ref<Data_Character_Zovurari> Leader() const;
    int MaxHp() const;
    int CurrentHp() const;

    /// The list is shared, so the team also finds characters that are added to it later.
    void SetZovurariList(const List<Ref<Data_Character_Zovurari>>& zovurariList);
    void SetLeader(int id);

    /// Does nothing for a slot that the team does not have.
    void SetSlot(int index, int id);

    /// The request that saves this team.
    Ref<Network::Packet_Team> GetPacket() const;

    /// Without the list of characters.
    Ref<Data_Team_Zovurari> Copy() const;

protected:
    Data_Team_Characters() = default;

    static List<int> GetIDs(const List<Ref<Data_Character_Zovurari>>& zovurariList);
    void SetFormation(int index, const String& name, int leaderID, const List<int>& zovurariIDList);

    /// Without the empty slots.
    List<Ref<Data_Character_Zovurari>> GetMembers() const;

    int _leaderID = 0;

private:
    void Ready(HPType hpType);

    List<Ref<Data_Character_Zovurari>> _zovurariList = nullptr;
    HPType _hpType = HPType::Normal;
};
