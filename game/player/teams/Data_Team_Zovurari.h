#pragma once

#include "game/player/teams/Data_Team_Characters.h"

namespace Network {
class TeamInfo;
}

/// A team of the player's own characters.
class Data_Team_Zovurari : public Data_Team_Characters {
public:
    /// Finds no character until it is given a list of them.
    Data_Team_Zovurari(int index, const String& name, int leaderID, const List<int>& zovurariIDList);

    /// One entry for each slot; none for an empty one.
    Data_Team_Zovurari(int index, int leaderID, const List<Ref<Data_Character_Zovurari>>& zovurariList);

    /// Four empty slots.
    explicit Data_Team_Zovurari(int index);

    /// A team as the server has it, drawn from the player's characters.
    static Ref<Data_Team_Zovurari> FromInfo(int index, const Ref<Network::TeamInfo>& info,
                                            const List<Ref<Data_Character_Zovurari>>& zovurariList);
    static List<Ref<Data_Team_Zovurari>> FromInfos(const List<Ref<Network::TeamInfo>>& infos,
                                                   const List<Ref<Data_Character_Zovurari>>& zovurariList);

    /// Without a leader, the first member that the team had before leads.
    void Set(int index, const String& name, int leaderID, const List<int>& zovurariIDList);

    /// Brings the members' stats up to date.
    int Power() override;

    int EnableZovurariCount() const;

    /// When the leader leaves, the first who stays leads.
    void RemoveZovurari(int id);

private:
    int GetFirstMemberID(int fallback) const;
};
