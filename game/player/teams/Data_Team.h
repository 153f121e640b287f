#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"
#include "game/player/PlayerTypes.h"

class Data_Character;

/// A row of slots that fight together.
class Data_Team : public Object {
public:
    int Index = 0;
    Type_AI AIType = Type_AI::Attack;
    List<int> ZovurariIDs; // one for each slot, 0 for an empty one

    virtual int Power();

    // Ready the members for a stage, the arena or the group arena.
    virtual void PlayReady();
    virtual void PlayPvPReady();
    virtual void PlayPvP3vs3Ready();

    virtual Ref<Data_Character> GetCharacterDataByIndex(int slot) const;
    Ref<Data_Character> GetCharacterDataByID(int id) const;

    /// -1 when no slot holds it.
    int GetCharacterSlotIndexByID(int id) const;
    int GetCharacterIDByIndex(int index) const;

    /// A team that has no name is called by its number.
    String Name() const;
    void SetTeamName(const String& name);

protected:
    Data_Team() = default;

private:
    String _name = "";
};
