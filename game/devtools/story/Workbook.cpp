/*
 * Reads and writes an .xlsx workbook as an archive of XML files. The archive is held as bytes, a
 * file in it is parsed when it is first needed, and saving prints the parsed ones back over their
 * bytes. Relationship ids lead from a sheet's name to its file, whose rows are then indexed by
 * number. A sheet has to be opened or started before its cells are used. Row and cell handles
 * point into the parsed documents, so whatever replaces a sheet's file must open the sheet again.
 */
#include "game/devtools/story/Workbook.h"

#include "engine/files/Files.h"
#include "engine/files/Zip.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"

using pugi::xml_node;

namespace Internal {

namespace {

constexpr char TypesPath[] = "[Content_Types].xml";
constexpr char BookPath[] = "xl/workbook.xml";
constexpr char LinksPath[] = "xl/_rels/workbook.xml.rels";

constexpr char SheetSchema[] = "http://schemas.openxmlformats.org/spreadsheetml/2006/main";
constexpr char LinkSchema[] = "http://schemas.openxmlformats.org/officeDocument/2006/relationships";
constexpr char PackageSchemas[] = "http://schemas.openxmlformats.org/package/2006";
constexpr char ContentType[] = "application/vnd.openxmlformats-officedocument.spreadsheetml";

// Cells without a style use the first `xf`, so it is plain. Spreadsheet programs reserve the first
// two fills, none and gray125, so a fill of our own can be the third at the earliest.
constexpr char PlainStyles[] =
    R"(<fonts count="1"><font><sz val="11"/><name val="Calibri"/></font></fonts>)"
    R"(<fills count="2"><fill><patternFill patternType="none"/></fill>)"
    R"(<fill><patternFill patternType="gray125"/></fill></fills>)"
    R"(<borders count="1"><border/></borders><cellStyleXfs count="1"><xf/></cellStyleXfs>)"
    R"(<cellXfs count="1"><xf xfId="0"/></cellXfs>)"
    R"(<cellStyles count="1"><cellStyle name="Normal" xfId="0" builtinId="0"/></cellStyles>)";

std::string LinkType(const std::string& kind) {
    return fmt::format("{}/{}", LinkSchema, kind);
}

void Set(xml_node node, const char* name, const auto& value) {
    pugi::xml_attribute attribute = node.attribute(name);
    (attribute ? attribute : node.append_attribute(name)).set_value(fmt::format("{}", value).c_str());
}

std::string Print(xml_node node) {
    std::ostringstream text;
    node.print(text, "", pugi::format_raw);
    return text.str();
}

/// The place of an element in a list of the styles, to which it is added unless it is there.
int FindOrAdd(xml_node list, const std::string& element) {
    int index = 0;
    for (const xml_node other : list.children()) {
        if (other.type() != pugi::node_element) continue;
        // Elements match only if they are spelled alike, down to the order of attributes; one that
        // means the same but is written differently is passed over.
        if (Print(other) == element) return index;
        ++index;
    }
    list.append_buffer(element.data(), element.size());
    Set(list, "count", index + 1);
    return index;
}

/// A text is one piece, or runs with looks of their own.
std::string ReadText(xml_node holder) {
    std::string text = holder.child_value("t");
    for (const xml_node run : holder.children("r")) text += run.child_value("t");
    return Strings::Replace(text, "_x000D_", ""); // how office programs store the first half of a line break
}

// Letters count from A as 1 and have no zero, hence the minus one in both steps. Column 28: 27 %
// 26 is 1, a B; 27 / 26 leaves 1, an A before it; so AB.
std::string NameOf(int row, int column) {
    std::string letters;
    for (; column > 0; column = (column - 1) / 26) letters.insert(letters.begin(), 'A' + (column - 1) % 26);
    return fmt::format("{}{}", letters, row);
}

// Reads the letters up to the first digit: AB12 gives 1, then 1 * 26 + 2, which is 28. A node
// without a place gives 0, which is no column.
int ColumnOf(xml_node cell) {
    int column = 0;
    for (const char* letter = cell.attribute("r").value(); *letter >= 'A' && *letter <= 'Z'; ++letter)
        column = column * 26 + (*letter - 'A' + 1);
    return column;
}

} // namespace

Workbook::Workbook() {
    AddPart(TypesPath, fmt::format(R"(<Types xmlns="{}/content-types"><Default Extension="rels" )"
                                   R"(ContentType="application/vnd.openxmlformats-package.relationships+xml"/>)"
                                   R"(<Override PartName="/{}" ContentType="{}.sheet.main+xml"/></Types>)",
                                   PackageSchemas, BookPath, ContentType));
    AddPart("_rels/.rels", fmt::format(R"(<Relationships xmlns="{}/relationships">)"
                                       R"(<Relationship Id="rId1" Type="{}" Target="{}"/></Relationships>)",
                                       PackageSchemas, LinkType("officeDocument"), BookPath));
    AddPart(BookPath, fmt::format(R"(<workbook xmlns="{}"><sheets/></workbook>)", SheetSchema));
    AddPart(LinksPath, fmt::format(R"(<Relationships xmlns="{}/relationships"/>)", PackageSchemas));
}

Workbook::Workbook(const String& file) {
    for (const ZipEntry& entry : Zip::Read(Files::ReadBytes(file))) _files.Set(entry.name, entry.bytes);
    // Cells refer to shared texts by position, so the order here must be that of the file. The
    // lookup also parses the relationships, so an archive without them is refused here.
    if (const std::string path = FindPath("Type", LinkType("sharedStrings")); !path.empty())
        for (const xml_node text : Part(path).children("si")) _sharedTexts.push_back(ReadText(text));
}

void Workbook::Save(const String& file) {
    for (const auto& [path, document] : _parts)
        _files.Set(path, ToBytes(R"(<?xml version="1.0" encoding="UTF-8" standalone="yes"?>)" + Print(document)));
    List<ZipEntry> entries;
    for (const auto& [path, bytes] : _files) entries.Add({path, bytes});
    Files::WriteBytes(file, Zip::Write(entries));
}

// The files in the archive

xml_node Workbook::Part(const std::string& path) {
    if (!_parts.contains(path)) {
        const std::string_view xml = AsText(_files.Get(path, nullptr));
        // Whitespace is kept, or a text that consists of spaces alone would be lost.
        if (!_parts[path].load_buffer(xml.data(), xml.size(), pugi::parse_default | pugi::parse_ws_pcdata))
            throw FormatError("The workbook's " + path + " is missing or damaged");
    }
    return _parts[path].document_element();
}

void Workbook::AddPart(const std::string& path, std::string_view xml) {
    // A document parsed from the earlier bytes has to go, or `Save` would print it over the new
    // ones. Nodes taken from it are dangling afterwards.
    _parts.erase(path);
    _files.Set(path, ToBytes(xml));
}

void Workbook::RemovePart(const std::string& path) {
    _parts.erase(path);
    _files.Remove(path);
}

std::string Workbook::Register(const std::string& target, const std::string& kind) {
    const xml_node type = Part(TypesPath).append_child("Override");
    Set(type, "PartName", "/xl/" + target);
    Set(type, "ContentType", fmt::format("{}.{}+xml", ContentType, kind));

    int number = 1;
    while (!FindPath("Id", fmt::format("rId{}", number)).empty()) ++number;
    const xml_node link = Part(LinksPath).append_child("Relationship");
    Set(link, "Id", fmt::format("rId{}", number));
    Set(link, "Type", LinkType(kind));
    Set(link, "Target", target);
    return link.attribute("Id").value();
}

std::string Workbook::FindPath(const char* attribute, const std::string& value) {
    const std::string target =
        Part(LinksPath).find_child_by_attribute(attribute, value.c_str()).attribute("Target").value();
    if (target.empty()) return "";
    return target.starts_with('/') ? target.substr(1) : "xl/" + target;
}

// Sheets

xml_node Workbook::FindSheet(const String& name) {
    // Some office programs save a first sheet "sheet1" as "sheet1 -1", since they begin with a "Sheet1" of their own.
    for (const String& wanted : {name, name + " -1"})
        for (const xml_node sheet : Part(BookPath).child("sheets").children("sheet"))
            if (Strings::ToLower(sheet.attribute("name").value()) == Strings::ToLower(wanted)) return sheet;
    return {};
}

bool Workbook::HasSheet(const String& name) {
    return FindSheet(name);
}

void Workbook::OpenSheet(const String& name) {
    if (!HasSheet(name)) throw FormatError("The workbook has no sheet " + name);
    _sheet = Part(FindPath("Id", FindSheet(name).attribute("r:id").value()));
    _rows.clear();

    // A row or a cell may leave out its place where it follows the one before.
    int number = 0;
    for (const xml_node row : _sheet.child("sheetData").children("row")) {
        number = row.attribute("r").as_int(number + 1);
        _rows[number] = row;
        for (int column = 0; const xml_node cell : row.children("c")) {
            // The place is written into the cell, since `FindCell` later looks for it there: a
            // cell without one after C5 becomes D5.
            if (!cell.attribute("r")) Set(cell, "r", NameOf(number, column + 1));
            column = ColumnOf(cell);
        }
    }
}

void Workbook::StartSheet(const String& name) {
    xml_node sheet = FindSheet(name);
    if (sheet) {
        MoveToEnd(sheet);
        ForgetOrderOfFormulas();
    } else {
        xml_node sheets = Part(BookPath).child("sheets");
        int number = 1;
        const auto target = [&] { return fmt::format("worksheets/sheet{}.xml", number); };
        // The number must be free both as a file name and as a `sheetId`: with sheet1.xml in the
        // archive and a `sheetId` of 2 it becomes 3.
        while (_files.ContainsKey("xl/" + target()) ||
               sheets.find_child_by_attribute("sheetId", fmt::to_string(number).c_str()))
            ++number;
        sheet = sheets.append_child("sheet");
        Set(sheet, "sheetId", number);
        // The prefix is declared on the element itself, as the workbook's root need not declare
        // it.
        Set(sheet, "xmlns:r", LinkSchema);
        Set(sheet, "r:id", Register(target(), "worksheet"));
        Set(sheet, "name", name);
    }

    const std::filesystem::path path = FindPath("Id", sheet.attribute("r:id").value());
    // The file beside a sheet lists what that sheet refers to, such as drawings; an emptied sheet
    // refers to nothing.
    RemovePart((path.parent_path() / "_rels" / path.filename()).string() + ".rels");
    AddPart(path, fmt::format(R"(<worksheet xmlns="{}"><sheetData/></worksheet>)", SheetSchema));
    OpenSheet(name);
}

/// Print areas and the like know their sheet by its place.
void Workbook::MoveToEnd(xml_node sheet) {
    // Counted before the move, while the old place can still be told. With the sheet at 1, names
    // of sheet 1 go, those of sheets 2 and 3 become 1 and 2, and those of 0 stay.
    int place = 0;
    for (xml_node before = sheet; (before = before.previous_sibling("sheet"));) ++place;
    sheet.parent().append_move(sheet);

    xml_node names = Part(BookPath).child("definedNames");
    for (xml_node name = names.first_child(), next; name; name = next) {
        next = name.next_sibling();
        const int owner = name.attribute("localSheetId").as_int(-1);
        if (owner == place) names.remove_child(name);
        else if (owner > place) Set(name, "localSheetId", owner - 1);
    }
    // Whitespace may be left among the children, so the test is for a name. Without such a list
    // both nodes are empty and nothing happens.
    if (!names.child("definedName")) names.parent().remove_child(names);
}

/// That list must name no formula that is gone; whoever opens the workbook makes it anew.
void Workbook::ForgetOrderOfFormulas() {
    // The path is read first, as the relationship that holds it goes too. File, relationship and
    // content type go together, or the package would name a part that it lacks.
    const std::string path = FindPath("Type", LinkType("calcChain"));
    if (path.empty()) return;
    RemovePart(path);
    Part(LinksPath).remove_child(Part(LinksPath).find_child_by_attribute("Type", LinkType("calcChain").c_str()));
    Part(TypesPath).remove_child(Part(TypesPath).find_child_by_attribute("PartName", ("/" + path).c_str()));
}

// Cells

int Workbook::GetLastRow() const {
    // Rows that carry only a height are passed over: if rows 1 to 5 have cells and row 9 only a
    // height, this gives 5.
    const auto last =
        std::find_if(_rows.rbegin(), _rows.rend(), [](const auto& row) { return bool(row.second.child("c")); });
    return last == _rows.rend() ? 0 : last->first;
}

xml_node Workbook::FindCell(int row, int column) const {
    if (!_rows.contains(row)) return {};
    return _rows.at(row).find_child([=](xml_node cell) { return ColumnOf(cell) == column; });
}

Any Workbook::GetValue(int row, int column) const {
    const xml_node cell = FindCell(row, column);
    const std::string_view kind = cell.attribute("t").as_string("n");
    if (kind == "inlineStr") return String(ReadText(cell.child("is")));

    const String stored = cell.child_value("v");
    if (stored.IsEmpty()) return nullptr;
    if (kind == "str") return stored;
    // Some office programs make a formula of a flag, and store its value as a number.
    const std::string_view formula = cell.child_value("f");
    if (kind == "b" || formula == "TRUE()" || formula == "FALSE()") return stored == "1";
    // Text that is no number becomes the greatest `size_t`, so the comparison below rejects it
    // together with an index past the end.
    const size_t index = Strings::ParseInt(stored).value_or(-1);
    if (kind == "s" && index < _sharedTexts.size()) return String(_sharedTexts[index]);
    if (const auto number = Strings::ParseDouble(stored); number && kind == "n") return *number;
    // Comes here for a formula's error such as #N/A, for a shared text that does not exist and for
    // a number that cannot be read.
    throw FormatError(fmt::format("The cell {} holds {}", NameOf(row, column), stored));
}

bool Workbook::HasFormula(int row, int column) const {
    return FindCell(row, column).child("f");
}

String Workbook::GetText(int row, int column) const {
    const Any value = GetValue(row, column);
    if (value && !value.Is<String>()) throw FormatError("The cell " + NameOf(row, column) + " holds no text");
    return value.As<String>();
}

bool Workbook::GetFlag(int row, int column) const {
    const Any value = GetValue(row, column);
    if (!value.Is<bool>()) throw FormatError("The cell " + NameOf(row, column) + " holds neither TRUE nor FALSE");
    return value.To<bool>();
}

xml_node Workbook::MakeRow(int row) {
    // Rows must stay in ascending order in the file: with rows 2 and 7, row 4 is inserted before
    // 7. `_rows` is kept in step, so the next call finds the row.
    const auto next = _rows.lower_bound(row);
    if (next != _rows.end() && next->first == row) return next->second;

    xml_node rows = _sheet.child("sheetData");
    const xml_node made =
        next == _rows.end() ? rows.append_child("row") : rows.insert_child_before("row", next->second);
    Set(made, "r", row);
    return _rows[row] = made;
}

void Workbook::SetValue(int row, int column, const Any& value, std::optional<CellStyle> style) {
    xml_node cell = FindCell(row, column);
    if (!cell) {
        xml_node line = MakeRow(row);
        const xml_node next = line.find_child([=](xml_node other) { return ColumnOf(other) > column; });
        cell = next ? line.insert_child_before("c", next) : line.append_child("c");
        // The hint about the columns in use may not cover the new cell; it is optional, so it is
        // dropped.
        line.remove_attribute("spans");
        Set(cell, "r", NameOf(row, column));
    }
    if (cell.child("f")) ForgetOrderOfFormulas();
    // Formula, old value and inline text all go, or the cell would hold two contents; its
    // attributes and so its style stay.
    cell.remove_children();
    if (style) Set(cell, "s", IndexOf(*style));

    const bool isText = value.Is<String>() && value;
    Set(cell, "t", isText ? "inlineStr" : value.Is<bool>() ? "b" : "n");
    if (isText) {
        // Stored in the cell itself, so the list of shared texts need not grow. Without
        // `preserve`, spaces at its ends could be lost when it is read.
        const xml_node text = cell.append_child("is").append_child("t");
        Set(text, "xml:space", "preserve");
        text.text().set(value.ToString().Str().c_str());
    } else if (value) {
        // Both branches become a double, so a flag is written as 1 or 0 and not as true or false;
        // `GetValue` compares with 1.
        cell.append_child("v").text().set(value.Is<bool>() ? value.To<bool>() : value.To<double>());
    }
}

int Workbook::IndexOf(const CellStyle& style) {
    if (FindPath("Type", LinkType("styles")).empty()) {
        AddPart("xl/styles.xml", fmt::format(R"(<styleSheet xmlns="{}">{}</styleSheet>)", SheetSchema, PlainStyles));
        Register("styles.xml", "styles");
    }
    const xml_node styles = Part(FindPath("Type", LinkType("styles")));

    // Without a colour of its own, a solid fill would be black.
    constexpr char SolidFill[] =
        R"(<fill><patternFill patternType="solid"><fgColor indexed="65"/></patternFill></fill>)";
    const int fill = style.filled ? FindOrAdd(styles.child("fills"), SolidFill) : 0;
    // The markup is spelled as `Print` gives it, so that a style used twice is found again. In a
    // new workbook the first style gets 1, since the plain one is 0, and a first solid fill gets
    // 2.
    return FindOrAdd(
        styles.child("cellXfs"),
        fmt::format(R"(<xf numFmtId="0" fontId="0" fillId="{}" borderId="0" xfId="0" applyFill="1" )"
                    R"(applyAlignment="1"><alignment horizontal="{}" vertical="{}" wrapText="{:d}"/></xf>)",
                    fill, style.horizontal ? style.horizontal : "general", style.middle ? "center" : "bottom",
                    style.wraps));
}

void Workbook::SetRowHeight(int row, float points) {
    Set(MakeRow(row), "ht", points);
    Set(MakeRow(row), "customHeight", 1);
}

void Workbook::SetColumnWidth(int column, float width) {
    // The format requires `cols` to stand before `sheetData`.
    if (!_sheet.child("cols")) _sheet.insert_child_before("cols", _sheet.child("sheetData"));
    const xml_node entry = _sheet.child("cols").append_child("col");
    Set(entry, "min", column);
    Set(entry, "max", column);
    Set(entry, "width", width);
    Set(entry, "customWidth", 1);
}

void Workbook::FitColumn(int column) {
    constexpr int FirstWideCharacter = 0x1100;
    int widest = 0;
    for (const auto& [row, line] : _rows) {
        int width = 0;
        for (const int character : Strings::GetCodePoints(GetValue(row, column).ToString()))
            width += character < FirstWideCharacter ? 1 : 2;
        widest = std::max(widest, width);
    }
    // Two characters of margin: five wide and three narrow ones make 13, plus 2 is 15. A column of
    // single letters still gets 9, and 255 is the greatest width a column may have.
    SetColumnWidth(column, std::clamp(widest + 2, 9, 255));
}

} // namespace Internal
