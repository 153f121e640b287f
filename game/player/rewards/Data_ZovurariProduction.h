#pragma once

#include "engine/object/Ref.h"
#include "engine/object/String.h"
#include "game/tables/Type_Affiliation.h"

class ReminingTimeChecker;

/// One slot of the workshop in which a character is produced.
class Data_ZovurariProduction : public Object {
public:
    int SlotIndex;
    int Duration = 0; // seconds, of the whole production
    bool IsLock = false;
    bool IsEmpty = false;
    int UnlockLevel = 0; // from this account level on the slot opens for free
    int UnlockCost = 0;  // diamonds
    Type_Affiliation FactionType = Type_Affiliation::None;

    Data_ZovurariProduction(int slotIndex, int eta, int duration, bool locked, int faction);

    /// `eta` is in seconds: 0 for a production that waits to be collected, below 0 for an empty slot.
    void Set(int eta, int duration, bool locked, int faction);

    int LeftSecond() const;
    bool IsDone() const;

    // Of the affiliation.
    String Name() const;
    String Icon_Name() const;

private:
    Ref<ReminingTimeChecker> _remainTime;
};
