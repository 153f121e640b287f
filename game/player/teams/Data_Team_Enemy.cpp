/*
 * Sets up an opponent's team from ids or from character objects. In the second case the ids are
 * derived from the objects. The power is fixed at construction, and Set does not touch it.
 */
#include "game/player/teams/Data_Team_Enemy.h"

Data_Team_Enemy::Data_Team_Enemy(int index, const String& name, int leaderID, bool teamLocked,
                                 const List<int>& zovurariIDList, int power)
    : _power(power) {
    Set(index, name, leaderID, teamLocked, zovurariIDList);
}

Data_Team_Enemy::Data_Team_Enemy(int leaderID, const List<Ref<Data_Character_Zovurari>>& zovurariList, int power)
    : Data_Team_Enemy(0, "", leaderID, false, GetIDs(zovurariList), power) {
    // The constructor called above stores only ids; this gives the lookups the characters to
    // search.
    SetZovurariList(zovurariList);
}

void Data_Team_Enemy::Set(int index, const String& name, int leaderID, bool teamLocked,
                          const List<int>& zovurariIDList) {
    Locked = teamLocked;
    // ZovurariIDs still holds the former formation here, because SetFormation replaces it only
    // after its arguments are evaluated. During construction it is empty, so a leader id below 1
    // is passed on unchanged.
    SetFormation(index, name, leaderID < 1 && !ZovurariIDs.IsEmpty() ? ZovurariIDs.First() : leaderID, zovurariIDList);
}

void Data_Team_Enemy::SetLock(bool locked) {
    Locked = locked;
}

int Data_Team_Enemy::Power() {
    return _power;
}
