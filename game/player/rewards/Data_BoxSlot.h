#pragma once

#include "engine/object/Ref.h"
#include "engine/object/String.h"

class ReminingTimeChecker;
class Table_Box_item;
class Table_Box_slots;

/// A place for a reward box, which opens after a countdown.
class Data_BoxSlot : public Object {
public:
    enum class State { Empty, OpenEnable, Activated, Lock, Complete };

    State SlotState = State::Empty;
    int Index;
    int Grade = 0; // the box's id; 0 without a box

    Data_BoxSlot(int index, int grade, int eta, bool locked);

    /// `eta` is in seconds: 0 for a box that can be taken, below 0 for one that has not been started.
    void Set(int grade, int eta, bool locked);

    /// Completes a box whose time is over.
    void UpdateState();

    int RemainingTime() const;

    /// -1 without a box.
    int ID() const;
    String IconImageName() const;

    int OpenLevel() const;

    /// In diamonds.
    int OpenCost() const;

private:
    Ref<ReminingTimeChecker> _remainTime;
    Ref<Table_Box_item> _itemTableData;
    Ref<Table_Box_slots> _slotTableData;
};
