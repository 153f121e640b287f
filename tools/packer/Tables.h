#pragma once

#include "game/tables/TableLayout.h"
#include "tools/packer/Sheet.h"

namespace Packer {

/// Reads a table as people write it, and gives it with all of its row's columns, in the row's order.
/// A line that the client could not read is complained of and left out; a faulty header throws `FormatError`.
Sheet ReadTable(const Internal::TableLayout& layout, std::string_view text, const Sheet::Complaint& complain);

/// The lines that the client reads: no header, and no line feed after the last.
std::string JoinLines(const Sheet& table);

/// The folder "tables".
void ConvertTables(Job& job);

} // namespace Packer
