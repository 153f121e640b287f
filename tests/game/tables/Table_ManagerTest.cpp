#include "game/tables/Table_Manager.h"

#include "engine/files/Resources.h"
#include "game/core/Encrypt.h"
#include "game/tables/BattleTables.h"
#include "game/tables/LobbyTables.h"
#include "game/tables/SkillTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/StoryTables.h"
#include "game/tables/TableLayout.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Tables.h"
#include "tests/support/TempFolder.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Of two numbers, the first of them the key.
using Pair = Table_Local_request_count;

class TableManager : public testing::Test {
protected:
    void Ship(const std::string& name, const String& lines) {
        _resources.Write("Data/TableData/" + name + ".txt", Encrypt::AESEncrypt256(lines));
        Resources::SetFolder(_resources.GetPath());
    }

    static Ref<Table_Manager> Tables() { return Table_Manager::Instance(); }

    static std::vector<int> Counts(const List<Ref<Pair>>& rows = Tables()->GetDataList<Pair>()) {
        std::vector<int> counts;
        for (const Ref<Pair>& row : rows) counts.push_back(row->request_count);
        return counts;
    }

    TempResources _resources;
};

TEST_F(TableManager, CellsFillTheFieldsInOrder) {
    Ship("Lobby_back_info", " 12 ,, a na\rme ,,track,one too many\r\n-3,+2147483647,,,");
    const auto rows = Tables()->GetDataList<Table_Lobby_back_info>();
    ASSERT_EQ(rows.Count(), 2);
    const auto fields = [](const auto& row) {
        return std::tuple(row->DataID, row->index, row->type, row->name, row->thumbnail, row->resource);
    };
    EXPECT_THAT(fields(rows[0]), testing::FieldsAre(0, 12, 0, " a name ", "", "track"));
    EXPECT_THAT(fields(rows[1]), testing::FieldsAre(0, -3, 2147483647, "", "", ""));
}

TEST_F(TableManager, ALineThatIsNoRowEndsItsTable) {
    const Ref<Table_Manager> tables = Tables();
    for (const std::string line : {"2", "", "2,x", "2,12.5", "2, ", "2,2147483648"}) {
        Ship("Local_request_count", "1,10\n" + line + "\n3,30");
        ExpectError("Table_Local_request_count[1] /" + line + " /FormatError");
        tables->Init(true);
        EXPECT_THAT(Counts(), ElementsAre(10)) << line;
    }
}

TEST_F(TableManager, ALastLineFeedCostsAnErrorLineButNoRow) {
    Ship("Local_request_count", "1,10\n");
    ExpectError("Table_Local_request_count[1] / /");
    EXPECT_THAT(Counts(), ElementsAre(10));
}

TEST_F(TableManager, ConditionSoundsNeedTheirNumbers) {
    Ship("Condition_sounds", "burn,1,0,0,1,0,,1000,fire.wav");
    ExpectError("is no number for volume");
    EXPECT_TRUE(Tables()->GetDataList<Table_Condition_sounds>().IsEmpty());
}

TEST_F(TableManager, FindsRowsByIdByColumnAndByMatch) {
    Ship("Local_request_count", "5,10\n7,20\n5,30\n9,20");
    EXPECT_EQ(Tables()->GetData<Pair>(5)->request_count, 10);
    EXPECT_FALSE(Tables()->GetData<Pair>(6));
    EXPECT_THAT(Counts(Tables()->GetDataList(&Pair::level, 5)), ElementsAre(10, 30));
    EXPECT_THAT(Counts(Tables()->GetDataList(&Pair::level, 20)), IsEmpty());
    EXPECT_EQ(Tables()->GetData(&Pair::request_count, 20)->level, 7);
    EXPECT_FALSE(Tables()->GetData(&Pair::request_count, 5));
    EXPECT_EQ(Tables()->FindData<Pair>([](const auto& row) { return row->level > 5; })->level, 7);
    EXPECT_FALSE(Tables()->FindData<Pair>([](const auto& row) { return row->level > 9; }));

    SetTable<Table_Skill_values>({"value,char_key", "1,slash", "2,arrow", "3,slash"});
    EXPECT_EQ(Tables()->GetDataList(&Table_Skill_values::char_key, "slash").Last()->value, "3");
}

TEST_F(TableManager, APlacementsIdIsItsLevel) {
    SetTable<Table_Stage_enemy_placement>({"stage_id,level", "101,4"});
    EXPECT_EQ(Tables()->GetData<Table_Stage_enemy_placement>(4)->stage_id, 101);
    EXPECT_FALSE(Tables()->GetData<Table_Stage_enemy_placement>(101));
}

TEST_F(TableManager, TheListIsTheCallersAndTheRowsAreShared) {
    Ship("Local_request_count", "1,10\n2,20");
    const auto mine = Tables()->GetDataList<Pair>();
    mine.RemoveAt(0);
    EXPECT_THAT(Counts(), ElementsAre(10, 20));
    EXPECT_EQ(mine[0], Tables()->GetData<Pair>(2));
}

TEST_F(TableManager, AMissingEmptyOrDamagedFileCostsOnlyItsOwnTable) {
    _resources.Write("Data/TableData/Enemy.txt", "damaged");
    Ship("Box_item", "");
    Ship("Local_request_count", "1,10");
    ExpectError("Table_Enemy cannot be decrypted");
    EXPECT_THAT(Counts(), ElementsAre(10));

    for (const char* line : {"GetData:Table_Enemy ID:3", "GetDataList:Table_Box_item", "GetDataList:Table_Stage"})
        ExpectError(line);
    EXPECT_FALSE(Tables()->GetData<Table_Enemy>(3));
    EXPECT_TRUE(Tables()->GetDataList<Table_Box_item>().IsEmpty());
    EXPECT_FALSE(Tables()->GetData(&Table_Stage::world_id, 1));
}

TEST_F(TableManager, LoadsAnewOnlyWhenToldAndKeptRowsStayGood) {
    AllowMissingContent();
    Ship("Local_request_count", "1,10");
    const Ref<Pair> kept = Tables()->GetData<Pair>(1);
    Ship("Local_request_count", "2,20\n1,11");
    Tables()->Init(false);
    EXPECT_THAT(Counts(), ElementsAre(10));
    Tables()->Init(true);
    EXPECT_EQ(Tables()->GetData<Pair>(1)->request_count, 11);
    Ship("Local_request_count", "1,12");
    Tables()->Init_AssetBundle();
    EXPECT_THAT(Counts(), ElementsAre(12));
    EXPECT_EQ(kept->request_count, 10);
}

TEST_F(TableManager, AStoryVoiceGivesItsTextFieldsByName) {
    SetTable<Table_Story_Voice>({"id,char_name,d_greet_2", "1,rowan,rowan_hello"});
    const auto row = Tables()->GetData<Table_Story_Voice>(1);
    EXPECT_EQ(row->GetText("d_greet_2"), "rowan_hello");
    for (const char* name : {"id", "KeyColumn", "d_greet_3"}) EXPECT_TRUE(row->GetText(name).IsNone()) << name;
}

TEST(DemoTables, LoadWithoutAnError) {
    EXPECT_FALSE(Table_Manager::Instance()->GetDataList<Table_Stage>().IsEmpty());
}

// Rows are filled by address, so a field of another type would be overwritten with a number.
TEST(TableLayout, EveryRowHasOnlyNumbersAndTexts) {
    const auto layouts = Internal::TableLayout::FindAll();
    ASSERT_FALSE(layouts.empty());
    for (const auto& layout : layouts)
        for (const FieldInfo* column : layout.GetColumns())
            EXPECT_THAT(column->GetType().GetKind(), testing::AnyOf(TypeKind::Int32, TypeKind::String))
                << layout.GetFileName() << "." << column->GetName();
}

} // namespace
