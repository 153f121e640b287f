/*
 * Times the loading of five large tables against plain decrypting and splitting of the same files.
 * TableFiles writes the files into a temporary resource folder, with columns taken from the layout
 * of each row type. TablesLoaded calls Init in each round and then asks each table for its last
 * row, and it may take three times as long as TablesSplit.
 */
#include "engine/files/TextAsset.h"
#include "game/core/Encrypt.h"
#include "game/tables/BattleTables.h"
#include "game/tables/ItemTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/TableLayout.h"
#include "game/tables/Table_Manager.h"
#include "tests/bench/Figures.h"
#include "tests/support/TempFolder.h"

namespace {

constexpr int RowsOfEach = 10000;

/// Wide and narrow tables, 50,000 rows in all.
template <class... Rows>
class TableFiles : public TempResources {
public:
    TableFiles() { (WriteTable(Internal::TableLayout(TypeOf<Rows>())), ...); }

    /// Asking for the last id also makes the index.
    static bool AreLoaded() { return (Table_Manager::Instance()->GetData<Rows>(RowsOfEach) && ...); }

private:
    void WriteTable(const Internal::TableLayout& layout) const {
        std::string text;
        for (int id = 1; id <= RowsOfEach; ++id) {
            text += fmt::format("{}{}", id > 1 ? "\n" : "", id);
            // The first column is the id, which is already written. The shift runs through 0 to
            // 13, so the numbers differ in length along a row: with id 10000 the first number is
            // 10000 >> 5 = 312 and the next 10000 >> 6 = 156.
            for (int size = id; const FieldInfo* column : layout.GetColumns().subspan(1)) {
                if (column->GetType().GetKind() == TypeKind::String)
                    text += fmt::format(",{}_{}", column->GetName(), id);
                else text += fmt::format(",{}", id >> (++size % 14));
            }
        }
        Write(layout.Folder + layout.GetFileName() + ".txt", Encrypt::AESEncrypt256(text));
    }
};

using LargeTables = TableFiles<Table_Stage, Table_Stage_reward, Table_Enemy, Table_Item, Table_Package_reward>;

void TablesSplit(benchmark::State& state) {
    const LargeTables files;
    for (auto _ : state)
        for (const Ref<TextAsset>& file : TextAsset::LoadAll("Data/TableData")) {
            const std::string text = Encrypt::AESDecrypt256(file->GetText());
            std::vector<std::string_view> cells;
            // The loop goes one step past the last character, so that the end of the text closes
            // the last cell as a comma would; text[at] is not read there. The cells are views into
            // text and last no longer than it does.
            for (size_t start = 0, at = 0; at <= text.size(); ++at) {
                if (at < text.size() && text[at] != ',' && text[at] != '\n') continue;
                cells.emplace_back(text.data() + start, at - start);
                start = at + 1;
            }
            benchmark::DoNotOptimize(cells);
        }
}
BENCHMARK(TablesSplit);

void TablesLoaded(benchmark::State& state) {
    const LargeTables files;
    const Ref<Table_Manager> tables = Table_Manager::Instance();
    for (auto _ : state) {
        tables->Init(true);
        if (!files.AreLoaded()) state.SkipWithError("a table has not all its rows");
    }
}
BENCHMARK(TablesLoaded);

const Figure figure = Figure::Against("TablesLoaded", "TablesSplit", 3);

} // namespace
