#include "engine/files/TextAsset.h"
#include "game/core/Encrypt.h"
#include "tests/support/TempContent.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Ends with a line break, so rows can be added directly; by itself it makes a texts file without
// rows.
const std::string TextsHeader = "key\tCN\tEN\tKO\n";

// Loads what was packed last, so a test calls Pack() before this.
String Packed(const String& name) {
    return TextAsset::Load("Data/TableData/" + name)->GetText();
}

TEST(PackingTables, PutsTheColumnsInTheRowsOrderAndEncrypts) {
    const TempContent content;
    // The file's columns stand in another order than the packed row, which has index first and
    // resource fifth. The three columns between them are not in the file and stay empty. The
    // header and the blank line vanish, and no line break follows the last row.
    content.Write("tables/Lobby_back_info.csv", "resource,index\r\nLobby_Main,1\r\n\r\nStore,\r\n");
    EXPECT_THAT(content.Pack().faults, IsEmpty());
    EXPECT_EQ(Encrypt::AESDecrypt256(Packed("Lobby_back_info")), "1,,,,Lobby_Main\n,,,,Store");
}

TEST(PackingTables, ReadsWhatASpreadsheetProgramHasSaved) {
    const TempContent content;
    // Starts with a UTF-8 byte order mark, which must not become part of the first column's name.
    // The row with nothing but a comma counts as blank.
    content.Write("tables/Lobby_back_info.csv",
                  "\xEF\xBB\xBF\"resource\",\"index\"\r\n\"Lobby_Main\",1\r\n,\r\nStore,\r\n");
    // Quotation marks are undone only in a cell that begins with one: """Buy"" it" becomes "Buy"
    // it, whereas Say "yes" stays as it is. The row of tabs is dropped.
    content.Write("texts/shop.tsv", TextsHeader + "buy\t买\t\"\"\"Buy\"\" it\"\tSay \"yes\"\n\t\t\t\n");
    EXPECT_THAT(content.Pack().faults, IsEmpty());
    EXPECT_EQ(Encrypt::AESDecrypt256(Packed("Lobby_back_info")), "1,,,,Lobby_Main\n,,,,Store");
    EXPECT_EQ(Packed("String_EN"), "buy\t\"Buy\" it\n");
    EXPECT_EQ(Packed("String_KO"), "buy\tSay \"yes\"\n");
}

TEST(PackingTables, ReportsWhatTheClientCouldNotRead) {
    const std::array<const char*, 3> cases[] = {
        {"Box_slot", "index\n1", R"(there is no table "Box_slot"; is "Box_slots" meant?)"},
        {"Box_slots", "index,ned_dia\n1,2", R"(there is no column "ned_dia"; is "need_dia" meant?)"},
        {"Box_slots", "index,index\n1,2", R"("index" stands twice)"},
        {"Box_slots", "index,need_dia\n\n1,2,500", "line 3: 3 cells under 2 columns"},
        {"Box_slots", "index,need_dia\n1,many", R"(line 2: "many" is no number for need_dia)"},
    };
    for (const auto& [name, text, fault] : cases) {
        const TempContent content;
        content.Write(fmt::format("tables/{}.csv", name), text);
        EXPECT_THAT(content.Pack().faults, ElementsAre(fmt::format("tables/{}.csv: {}", name, fault)));
    }
}

TEST(PackingTables, ReportsIdsAndTextKeysThatLeadNowhere) {
    const TempContent content;
    content.Write("texts/items.tsv", TextsHeader + "potion\t药\tPotion\t물약");
    // What follows the % is not part of the text key, so "potion%2" is found as potion.
    content.Write("tables/Item.csv", "id,item_name\n7,potion%2\n8,elixir");
    // A cell may hold several ids, separated by #. They are compared as numbers, so 08 finds item
    // 8 and only 9 is missing. Here 0 and an empty cell refer to nothing and pass.
    content.Write("tables/Advancement_cost.csv", "grade_id,need_main_item_id\n1,7#08#9\n2,0\n3,");
    // The reward type decides where the id is looked up: 6 leads to Item, 999 to Character, and 2
    // to neither, so 99 passes. Unlike in the costs above, 0 is a fault here. With no Character
    // table in the folder, no id can be found in it.
    content.Write("tables/Account_reward.csv", "reward_type,reward_id\n6,7\n2,99\n6,0\n999,7");
    EXPECT_THAT(content.Pack().faults,
                ElementsAre(R"(tables/Account_reward.csv: line 4, reward_id: "0" is not in Item.id)",
                            R"(tables/Account_reward.csv: line 5, reward_id: "7" is not in Character.id)",
                            R"(tables/Advancement_cost.csv: line 2, need_main_item_id: "9" is not in Item.id)",
                            R"(tables/Item.csv: line 3, item_name: "elixir" is not in the texts)"));
}

TEST(PackingTables, ReportsMapsEffectsSoundsAndPortraitsThatAreNotThere) {
    const TempContent content;
    content.Write("resources/FX/glow.template.json", "{}");
    // Moor is a map because this list has a stage of that name; its layer in turn needs the
    // picture Mist, which does not exist.
    content.Write("resources/Data/BackgroundList.json",
                  R"({"ResourceList": [{"StageName": "Moor", "LayerName": "Sky", "ResourceList": ["Mist"]}]})");
    content.Write("tables/Stage.csv", "id,mapfile_name\n1,Moor\n2,Moon");
    // The effect's name ends at the #, so glow#1 is found as FX/glow.
    content.Write("tables/Condition_info.csv", "condition_enum_name,resource_play_name\nstun,glow#1\nhax,gloom#2");
    content.Write("tables/Character.csv", "id,dashrun_sound,image_key,image_id\n1,patter,fox,1");
    // The second enemy has no image_id, so its missing picture is no fault.
    content.Write("tables/Enemy.csv", "id,image_key,image_id\n1,owl,2\n2,fox,");
    EXPECT_THAT(content.Pack().faults,
                testing::UnorderedElementsAre(HasSubstr("Moon"), HasSubstr("Backgrounds/Mist"), HasSubstr("FX/gloom"),
                                              HasSubstr("Audios/patter"),
                                              HasSubstr("Character.csv, line 2, image_id: there is no Sprite"),
                                              HasSubstr("Enemy.csv, line 2, image_id: there is no Sprite")));
}

TEST(PackingTables, ChecksAgainWhenOnlyTheTextsChange) {
    const TempContent content;
    content.Write("texts/items.tsv", TextsHeader + "potion\t药\tPotion\t물약");
    content.Write("tables/Item.csv", "id,item_name\n7,potion");
    EXPECT_THAT(content.Pack().faults, IsEmpty());
    // This run shows that the table is up to date. The fault that follows can therefore come only
    // from the texts, although Item.csv itself has not changed.
    EXPECT_THAT(content.Pack().packed, IsEmpty());
    content.Write("texts/items.tsv", TextsHeader);
    EXPECT_THAT(content.Pack().faults, ElementsAre(HasSubstr(R"("potion" is not in the texts)")));
}

TEST(PackingTables, GraphsMustCompileAndBeThere) {
    const TempContent content;
    content.Write("tables/Skill_info.csv", "id,skill_prefab_name\n1,Fox_Leap\n2,Fox_Gone");
    // The error call would fail if the graph were run; packing only compiles it, yet the graph it
    // includes must exist.
    content.Write("resources/Macro/5_SkillMacro/Fox/Fox_Leap.lua", "Include \"Lost\"\nerror('not run')");
    content.Write("resources/Macro/Shared/Broken.lua", "local a = 1\nend");
    EXPECT_THAT(content.Pack().faults, testing::Contains(HasSubstr("Broken:2")));
    content.Write("resources/Macro/Shared/Broken.lua", "local a = 1");
    // The list is complete, so the error call has left no trace. Fox_Gone is looked for in the
    // folder Fox, beside Fox_Leap.
    EXPECT_THAT(content.Pack().faults, testing::UnorderedElementsAre(HasSubstr("Macro/Shared/Lost"),
                                                                     HasSubstr("Macro/5_SkillMacro/Fox/Fox_Gone")));
}

TEST(PackingTexts, JoinsTheFilesForEachLanguage) {
    const TempContent content;
    // The \\n is a backslash and an n in the file, and stays so in the packed text, where a real
    // line break would end the row. The placeholder {0:N0} counts as the same as {0}, and {{1}} is
    // an escaped brace, not a placeholder, so the languages agree.
    content.Write("texts/mail.tsv", TextsHeader + "days\t{0}天\t{0:N0} days\\nleft {{1}}\t{0}일\n");
    content.Write("texts/shop.tsv", TextsHeader + "buy\t买\tBuy\t구매\n");
    content.Write("texts/errors.tsv", TextsHeader + "404\t无\tMissing\t없음\n");
    EXPECT_THAT(content.Pack().faults, IsEmpty());
    // "buy" comes before "days" although mail.tsv precedes shop.tsv: the rows are in the order of
    // their keys. The error codes have gone to an asset of their own.
    EXPECT_EQ(Packed("String_EN"), "buy\tBuy\ndays\t{0:N0} days\\nleft {{1}}\n");
    EXPECT_EQ(Packed("String_KO"), "buy\t구매\ndays\t{0}일\n");
    // There are no columns for JA and TW; they repeat EN and CN.
    EXPECT_EQ(Packed("String_JA"), Packed("String_EN"));
    EXPECT_EQ(Packed("String_TW"), Packed("String_CN"));
    EXPECT_EQ(Packed("String_ErrorCode_CN"), "404\t无\n");
}

TEST(PackingTexts, ReportsFaults) {
    // In the fourth case EN may use the placeholders in another order than CN, but KO lacks {1}.
    // In the last, the file named errors takes only codes such as 404 for keys.
    const std::array<std::string, 3> cases[] = {
        {"more", TextsHeader + "ok\t是\tYes\t네", R"(line 2: "ok" already stands in common.tsv, line 2)"},
        {"more", TextsHeader + "no\t否\t\t아니요", "line 2: EN is empty"},
        {"more", TextsHeader + "no\t否\tNo", "line 2: 3 cells under 4 columns"},
        {"more", TextsHeader + "of\t{0}/{1}\t{1}, {0}\t{0}", "line 2: KO has other placeholders than CN"},
        {"more", TextsHeader + "no\t否\t\"No\" way\t아니요",
         "line 2: \"No\" way begins with a quotation mark, so it must end with one and double those between"},
        {"more", "key\tEN\tCN\tKO", "line 1: the columns must be key, CN, EN, KO"},
        {"errors", TextsHeader + "oops\t错\tOops\t앗", R"(line 2: "oops" is no error code)"},
    };
    for (const auto& [name, text, fault] : cases) {
        const TempContent content;
        // Has no fault of its own, so the one fault in the list must come from the file under
        // test.
        content.Write("texts/common.tsv", TextsHeader + "ok\t好\tOK\t확인");
        content.Write("texts/" + name + ".tsv", text);
        EXPECT_THAT(content.Pack().faults, ElementsAre("texts/" + name + ".tsv: " + fault));
    }
}

} // namespace
