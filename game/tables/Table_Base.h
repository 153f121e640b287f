#pragma once

#include "engine/object/Ref.h"
#include "engine/object/String.h"

/// One row of a static table. Rows are shared by all readers, and nobody changes one.
///
/// A class `Table_<name>` derived from this one is all that it takes to have a table: its file is
/// "Data/TableData/<name>", and cell i of a line fills field i, an `int` or a `String`. Two constants may say more:
/// - `KeyColumn`: the column, from 0, that is copied into `DataID`;
/// - `NumbersRequired`: an empty cell where a number belongs is a fault, and not 0.
///
/// Three numbers on one line are goods: a kind of `ID_Currency`, an id in that kind's table, and a count.
class Table_Base : public Object {
public:
    int DataID = 0;
};
