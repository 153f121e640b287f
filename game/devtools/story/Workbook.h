#pragma once

#include "engine/object/Any.h"

#include <pugixml.hpp>

namespace Internal {

struct CellStyle {
    const char* horizontal = nullptr; // "left" or "center"
    bool middle = false;
    bool wraps = false;
    bool filled = false;
};

/// An .xlsx file, and the one sheet of it that is being worked on. All else in the file is saved as it was read.
/// Rows and columns count from 1. What is no workbook, and a cell of the wrong kind, throw a `FormatError`.
class Workbook {
public:
    /// A new one, without a sheet.
    Workbook();
    explicit Workbook(const String& file);
    /// The file is replaced as a whole, or else stays as it was.
    void Save(const String& file);

    // Names of sheets are compared without regard to case.
    bool HasSheet(const String& name);
    void OpenSheet(const String& name);
    /// Opens an empty sheet behind all others. One that is there is emptied; formulas may go by its name.
    void StartSheet(const String& name);

    /// The last row that has a cell.
    int GetLastRow() const;
    /// A `String`, a double, a bool or none.
    Any GetValue(int row, int column) const;
    /// None for an empty cell.
    String GetText(int row, int column) const;
    bool GetFlag(int row, int column) const;
    bool HasFormula(int row, int column) const;

    /// A text, a number or a flag. Without a style the cell keeps its own.
    void SetValue(int row, int column, const Any& value, std::optional<CellStyle> style = std::nullopt);
    void SetRowHeight(int row, float points);
    /// In characters; once for each column of a started sheet, from the left.
    void SetColumnWidth(int column, float width);
    void FitColumn(int column);

private:
    pugi::xml_node Part(const std::string& path);
    void AddPart(const std::string& path, std::string_view xml);
    void RemovePart(const std::string& path);
    /// Gives the id by which the workbook refers to it.
    std::string Register(const std::string& target, const std::string& kind);
    /// Of the first part that the workbook refers to with this value; empty if there is none.
    std::string FindPath(const char* attribute, const std::string& value);

    pugi::xml_node FindSheet(const String& name);
    void MoveToEnd(pugi::xml_node sheet);
    void ForgetOrderOfFormulas();
    pugi::xml_node FindCell(int row, int column) const;
    pugi::xml_node MakeRow(int row);
    int IndexOf(const CellStyle& style);

    Map<String, Bytes> _files;
    std::map<std::string, pugi::xml_document> _parts; // the files that have been looked into
    std::vector<std::string> _sharedTexts;
    pugi::xml_node _sheet;
    std::map<int, pugi::xml_node> _rows;
};

} // namespace Internal
