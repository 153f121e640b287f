/*
 * Turns comma-separated lines into row objects, guided by the type information of the row's class.
 * The constructor takes the class's own fields as columns, BuildRow walks columns and cells side
 * by side, and ReadNumber parses each cell that fills an int.
 */
#include "game/tables/TableLayout.h"

#include <charconv>

#include "engine/text/Strings.h"
#include "engine/types/Types.h"

namespace Internal {

// The span leaves out the fields inherited from `Table_Base`, so column 0 is the first field the
// row's class adds.
TableLayout::TableLayout(const TypeInfo& rowType)
    : _rowType(&rowType), _columns(rowType.GetFields().subspan(TypeOf<Table_Base>().GetFields().size())) {
    if (const FieldInfo* key = rowType.FindField("KeyColumn")) _key = _columns[key->Get(nullptr).To<int>()];
    if (const FieldInfo* rule = rowType.FindField("NumbersRequired")) _numbersRequired = rule->Get(nullptr).To<bool>();
}

std::vector<TableLayout> TableLayout::FindAll() {
    std::vector<TableLayout> layouts;
    for (const TypeInfo* type : Types::GetAll())
        if (type->GetBase() == &TypeOf<Table_Base>()) layouts.emplace_back(*type);
    return layouts;
}

std::string TableLayout::GetFileName() const {
    return _rowType->GetName().substr(std::string_view("Table_").size());
}

Ref<Table_Base> TableLayout::BuildRow(std::string_view line) const {
    auto row = Ref<Table_Base>::Unchecked(_rowType->Create().AsObject());
    Table_Base* const fields = row.Get();
    size_t start = 0;
    for (const FieldInfo* column : _columns) {
        if (start > line.size()) throw FormatError(fmt::format("the line ends before {}", column->GetName()));
        const std::string_view cell(line.begin() + start, std::find(line.begin() + start, line.end(), ','));
        // Steps over the comma too. "5," gives the cells "5" and "", because start is then 2 and
        // not beyond the size; a third column finds start at 3 and throws.
        start += cell.size() + 1;

        void* const field = column->AddressIn(fields);
        if (column->GetType().GetKind() == TypeKind::String) *static_cast<String*>(field) = cell;
        else *static_cast<int*>(field) = ReadNumber(cell, *column);
    }
    if (_key) fields->DataID = *static_cast<int*>(_key->AddressIn(fields));
    return row;
}

int TableLayout::ReadNumber(std::string_view cell, const FieldInfo& column) const {
    if (cell.empty() && !_numbersRequired) return 0;

    // Nearly all cells are bare digits, which need no copy and no trimming.
    int number = 0;
    // The end is compared as well, because from_chars stops without failure at the first character
    // that is no digit, as in "12 ".
    const auto [end, failure] = std::from_chars(cell.begin(), cell.end(), number);
    if (failure == std::errc() && end == cell.end()) return number;

    if (const std::optional<int> padded = Strings::ParseInt(cell)) return *padded;
    throw FormatError(fmt::format("\"{}\" is no number for {}", cell, column.GetName()));
}

} // namespace Internal
