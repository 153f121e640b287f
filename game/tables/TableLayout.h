#pragma once

#include "engine/types/Members.h"
#include "game/tables/Table_Base.h"

namespace Internal {

/// How the lines of one table become rows, as the class of the rows says it.
class TableLayout {
public:
    static constexpr const char* Folder = "Data/TableData/";

    explicit TableLayout(const TypeInfo& rowType);

    /// One for each class derived from `Table_Base`.
    static std::vector<TableLayout> FindAll();

    const TypeInfo& GetRowType() const { return *_rowType; }
    std::string GetFileName() const;
    std::span<const FieldInfo* const> GetColumns() const { return _columns; }

    /// Cells beyond the last column are ignored. Throws `FormatError` for too few, and for a number that is none.
    Ref<Table_Base> BuildRow(std::string_view line) const;

private:
    int ReadNumber(std::string_view cell, const FieldInfo& column) const;

    const TypeInfo* _rowType;
    std::span<const FieldInfo* const> _columns;
    const FieldInfo* _key = nullptr;
    bool _numbersRequired = false;
};

} // namespace Internal
