/*
 * Turns a box's grade, countdown and lock into one slot state. The slot's own table row is fixed
 * by its index, while the box's row changes with each Set. The state does not move on by itself
 * when time runs out: UpdateState has to be called for that.
 */
#include "game/player/rewards/Data_BoxSlot.h"

#include "game/player/ReminingTimeChecker.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

Data_BoxSlot::Data_BoxSlot(int index, int grade, int eta, bool locked)
    : Index(index), _slotTableData(Table_Manager::Instance()->GetData(&Table_Box_slots::index, index)) {
    Set(grade, eta, locked);
}

void Data_BoxSlot::Set(int grade, int eta, bool locked) {
    Grade = grade;
    // Looked up before the lock is tested, so a locked box still has its id and icon.
    _itemTableData = Table_Manager::Instance()->GetData(&Table_Box_item::box_id, grade);
    if (grade != 0 && locked) {
        SlotState = State::Lock;
        return;
    }
    if (grade != 0) _remainTime = ReminingTimeChecker::FromEta(eta);

    // For an unlocked box of grade 3, 0 gives Complete, 600 gives Activated and -1 gives
    // OpenEnable.
    if (eta == 0) SlotState = State::Complete;
    else if (eta > 0 || grade == 0) SlotState = State::Activated;
    else SlotState = grade > 0 ? State::OpenEnable : State::Empty;
}

void Data_BoxSlot::UpdateState() {
    if (SlotState == State::Activated && RemainingTime() == 0) Set(Grade, 0, false);
}

int Data_BoxSlot::RemainingTime() const {
    return _remainTime ? _remainTime->RemainingTime() : 0;
}

int Data_BoxSlot::ID() const {
    return _itemTableData ? _itemTableData->box_id : -1;
}

String Data_BoxSlot::IconImageName() const {
    return _itemTableData ? _itemTableData->box_file_name : "";
}

int Data_BoxSlot::OpenLevel() const {
    return _slotTableData ? _slotTableData->open_level : 0;
}

int Data_BoxSlot::OpenCost() const {
    return _slotTableData ? _slotTableData->need_dia : 0;
}
