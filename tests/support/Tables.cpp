/*
 * Reads the lines as a table source with the packer's own reader and loads the result under the
 * row type's name. Input that the reader refuses ends in a `FormatError`.
 */
#include "tests/support/Tables.h"

#include "tools/packer/Tables.h"

void SetTable(const TypeInfo& rowType, std::initializer_list<std::string_view> lines) {
    const auto refuse = [&](std::string_view place, std::string_view reason) {
        throw FormatError(fmt::format("{}: {}: {}", rowType.GetName(), place, reason));
    };
    const std::string text = fmt::to_string(fmt::join(lines, "\n"));
    const Packer::Sheet table = Packer::ReadTable(Internal::TableLayout(rowType), text, refuse);
    Table_Manager::Instance()->LoadLines(rowType.GetName(), Packer::JoinLines(table));
}
