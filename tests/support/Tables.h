#pragma once

#include "game/tables/Table_Manager.h"

void SetTable(const TypeInfo& rowType, std::initializer_list<std::string_view> lines);

/// Puts a test's own rows in the place of one table, until the tables are loaded anew. The first line names the columns
/// that matter; the others are empty: `SetTable<Table_Item>({"id,value1", "7,100", "8,250"})`.
template <class T>
void SetTable(std::initializer_list<std::string_view> lines) {
    SetTable(TypeOf<T>(), lines);
}
