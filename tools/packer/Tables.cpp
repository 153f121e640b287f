/*
 * Turns the .csv tables into encrypted text resources, one per table. The file's stem picks the
 * layout, the columns are put into the layout's order, and each line is tried against the layout
 * before it is kept. The tables also stay in memory, because the graph and link checks at the end
 * look across them.
 */
#include "tools/packer/Tables.h"

#include "game/core/Encrypt.h"
#include "tools/packer/Graphs.h"
#include "tools/packer/Reading.h"
#include "tools/packer/TableLinks.h"
#include "tools/packer/Texts.h"

using Internal::TableLayout;

namespace Packer {

namespace {

std::string JoinCells(const Sheet::Cells& cells) {
    return fmt::to_string(fmt::join(cells, ","));
}

/// For each written column its place among the known ones.
std::vector<size_t> PlaceColumns(const Sheet::Cells& written, const Sheet::Cells& known) {
    // With known columns id, name, hp, the written header "hp,id" gives the places 2 and 0.
    std::vector<size_t> places;
    for (const std::string& name : written) {
        const auto found = std::ranges::find(known, name);
        if (found == known.end()) throw Unknown("column", name, known);
        if (std::ranges::count(written, name) > 1) throw FormatError(fmt::format("\"{}\" stands twice", name));
        places.push_back(found - known.begin());
    }
    return places;
}

// The result points into `layouts`, which must outlive it. When nothing matches, `names` has come
// to hold every table's name for the message.
const TableLayout& FindLayout(const std::vector<TableLayout>& layouts, const std::string& name) {
    std::vector<std::string> names;
    for (const TableLayout& layout : layouts)
        if (names.emplace_back(layout.GetFileName()) == name) return layout;
    throw Unknown("table", name, names);
}

} // namespace

Sheet ReadTable(const TableLayout& layout, std::string_view text, const Sheet::Complaint& complain) {
    const Sheet written = Sheet::Read(text, ",", complain);
    Sheet table;
    for (const FieldInfo* column : layout.GetColumns()) table.header.cells.push_back(column->GetName());

    const std::vector<size_t> places = PlaceColumns(written.header.cells, table.header.cells);
    for (const auto& [place, writtenCells] : written.lines) {
        // Columns that the sheet leaves out stay empty cells, so every line has the layout's full
        // width.
        Sheet::Cells cells(table.header.cells.size());
        for (size_t index = 0; index < places.size(); ++index) cells[places[index]] = writtenCells[index];
        try {
            // The row itself is dropped: building it only shows whether the line can be read.
            layout.BuildRow(JoinCells(cells));
            table.lines.push_back({place, std::move(cells)});
        } catch (const FormatError& error) {
            complain(place, error.what());
        }
    }
    return table;
}

std::string JoinLines(const Sheet& table) {
    std::vector<std::string> lines;
    for (const Sheet::Line& line : table.lines) lines.push_back(JoinCells(line.cells));
    return fmt::to_string(fmt::join(lines, "\n"));
}

void ConvertTables(Job& job) {
    const std::vector<TableLayout> layouts = TableLayout::FindAll();
    std::map<std::string, Sheet> tables;
    for (const fs::path& file : FindSheets(job, job.GetSource(), ".csv")) {
        try {
            const std::string name = file.stem();
            // The right side runs first, so a table whose header throws leaves no empty entry in
            // `tables`.
            tables[name] = ReadTable(FindLayout(layouts, name), job.Read(file), ComplaintsOf(job, file));
            job.WriteResource(TableLayout::Folder + name + ".txt", Encrypt::AESEncrypt256(JoinLines(tables[name])));
        } catch (const FormatError& error) {
            job.ReportIn(file, "", error.what());
        }
    }
    NeedGraphs(job, tables);
    // A table or a line that was left out would make sound links look broken.
    if (job.GetFaults().empty()) CheckLinks(job, tables, ReadTextKeys(job));
}

} // namespace Packer
