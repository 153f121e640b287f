#pragma once

#include "game/player/teams/Data_Team_Characters.h"

/// An opponent's team in the form in which it is fought.
class Data_Team_Enemy : public Data_Team_Characters {
public:
    bool Locked = false;

    Data_Team_Enemy(int index, const String& name, int leaderID, bool teamLocked, const List<int>& zovurariIDList,
                    int power);

    /// One entry for each slot; none for an empty one.
    Data_Team_Enemy(int leaderID, const List<Ref<Data_Character_Zovurari>>& zovurariList, int power);

    /// Without a leader, whoever stood in the first slot before leads.
    void Set(int index, const String& name, int leaderID, bool teamLocked, const List<int>& zovurariIDList);
    void SetLock(bool locked);

    /// As the server reported it.
    int Power() override;

private:
    int _power;
};
