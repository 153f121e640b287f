/*
 * Loads the encrypted table files and answers queries for their rows. Load walks the layouts that
 * TableLayout finds, fetches and decrypts each file, and passes the text to LoadLines, which
 * builds the rows and stores them under the name of their class. Queries look the table up by that
 * same name and leave the search by value to TableRows.
 */
#include "game/tables/Table_Manager.h"

#include "engine/files/TextAsset.h"
#include "engine/object/RunInstance.h"
#include "engine/types/Types.h"
#include "game/content/ResourceLoad.h"
#include "game/core/Encrypt.h"
#include "game/core/LogManager.h"
#include "game/tables/TableLayout.h"

using Internal::TableLayout;
using Internal::TableRows;

namespace {

String ReadShippedFile(const String& name) {
    const Ref<TextAsset> file = TextAsset::Load(TableLayout::Folder + name);
    return file ? file->GetText() : "";
}

/// A damaged file costs its own table only.
String Decrypt(const TableLayout& layout, const String& encrypted) {
    try {
        return Encrypt::AESDecrypt256(encrypted);
    } catch (const Error& error) {
        LogManager::LogError(
            fmt::format("{} cannot be decrypted: {}", layout.GetRowType().GetName(), error.ToString()));
        return "";
    }
}

std::vector<Ref<Table_Base>> BuildRows(const TableLayout& layout, std::string_view text) {
    std::vector<Ref<Table_Base>> rows;
    if (text.empty()) return rows;
    for (size_t start = 0; start <= text.size();) {
        // On a last line without a line break, find gives npos and substr cuts the oversized
        // length at the end of the text.
        const std::string_view line = text.substr(start, text.find('\n', start) - start);
        start += line.size() + 1;
        try {
            rows.push_back(layout.BuildRow(line));
        } catch (const Error& error) {
            LogManager::LogError(
                fmt::format("{}[{}] /{} /{}", layout.GetRowType().GetName(), rows.size(), line, error.ToString()));
            // The rows before the bad line are kept. The number in the log is its position from 0.
            break;
        }
    }
    return rows;
}

} // namespace

Ref<Table_Manager> Table_Manager::Instance() {
    return RunInstance<Table_Manager>();
}

Table_Manager::Table_Manager() {
    Init();
}

void Table_Manager::Init(bool force) {
    if (_init && !force) return;
    _init = true;
    Load(false);
}

void Table_Manager::Init_AssetBundle() {
    Load(true);
}

void Table_Manager::LoadLines(const String& rowType, const String& text) {
    const TypeInfo* type = Types::Find(rowType);
    if (!type || type->GetBase() != &TypeOf<Table_Base>()) throw ArgumentError(rowType + " is no class of rows");
    std::string lines = text;
    // Lines are split at '\n' alone, so a '\r' would otherwise end up in the last cell of each
    // line.
    std::erase(lines, '\r');
    // The whole TableRows object is replaced, so the column indexes of the former rows go with it.
    _staticDataList.Set(rowType, New<TableRows>(BuildRows(TableLayout(*type), lines)));
}

void Table_Manager::Load(bool assetbundle) {
    // A table whose file is now absent is dropped, not kept from an earlier load.
    _staticDataList.Clear();
    for (const TableLayout& layout : TableLayout::FindAll()) {
        const String name = layout.GetFileName();
        const String encrypted = assetbundle ? ResourceLoad::GetTableData(name) : ReadShippedFile(name);
        if (encrypted.IsEmpty()) continue;
        if (const String text = Decrypt(layout, encrypted); !text.IsEmpty())
            LoadLines(layout.GetRowType().GetName(), text);
    }
}

Any Table_Manager::GetDataList(const String& rowType) const {
    const Ref<TableRows> table = GetTable(rowType);
    // Without a registered list type for this class the rows go into a list of `Table_Base`.
    const TypeInfo* ownList = Types::Find(fmt::format("List<{}>", rowType));
    const Any rows = (ownList ? *ownList : TypeOf<List<Ref<Table_Base>>>()).Create();
    const auto items = rows.AsObject().As<UntypedList>();
    // The new element is added first and then filled in place, as the element type of whichever
    // list was created.
    for (const Ref<Table_Base>& row : table->GetAll())
        rows.GetType()->GetElement()->Unbox(row, items->InsertDefault(items->Count()));
    return rows;
}

Ref<Table_Base> Table_Manager::GetData(const String& rowType, int id) const {
    const Ref<TableRows> table = _staticDataList.Get(rowType);
    if (!table) {
        LogManager::LogError(fmt::format("GetData:{} ID:{}", rowType, id));
        return nullptr;
    }
    // With duplicate ids the chain starts at the earliest row of the file.
    const int position = table->Find(&Table_Base::DataID, id).first;
    return position != TableRows::Chain::End ? table->GetAll()[position] : nullptr;
}

Ref<TableRows> Table_Manager::GetTable(const String& rowType) const {
    if (const Ref<TableRows> table = _staticDataList.Get(rowType)) return table;
    LogManager::LogError("GetDataList:" + rowType);
    // An empty table lets callers loop over it without a test for none.
    return New<TableRows>(std::vector<Ref<Table_Base>>());
}
