/*
 * Checks that the icons and profile pictures asked for by name are in the demo's content, and lays
 * them out on sheets to look at. Icon names are gathered into one set from the raw table files,
 * the stage rows and the GameUtil functions that make names, so a name used twice is tested once.
 * The icon sheet shows what lies under Icons, whether it is named or not.
 */
#include <regex>

#include "engine/files/Resources.h"
#include "game/content/ResUtil.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "tests/engine/draw/Stage.h"

namespace {

/// Whatever column it stands in, an icon's name begins with "icon_".
void AddNamesInTables(std::set<std::string>& names) {
    // The underscore counts as part of a word, so \b finds icon_gold in "1,icon_gold,5" but
    // nothing in "big_icon_gold".
    const std::regex icon(R"(\bicon_\w+)");
    for (const auto& table : std::filesystem::directory_iterator(SOURCE_FOLDER "/demo/content/tables")) {
        const std::string text = ReadWholeFile(table.path());
        // The search starts behind the header, where a column's own name could otherwise pass for
        // an icon.
        const auto firstRow = text.begin() + text.find('\n');
        names.insert(std::sregex_token_iterator(firstRow, text.end(), icon), {});
    }
    // A box named icon_box also needs icon_box_open, a name that is put together here.
    for (const auto& stage : Table_Manager::Instance()->GetDataList<Table_Stage>())
        if (!stage->info_reward_box.IsEmpty()) names.insert(stage->info_reward_box.Str() + "_open");
}

void AddNamesInCode(std::set<std::string>& names) {
    for (int trophy = 0; trophy < 4; ++trophy) names.insert(GameUtil::GetTrophyIconName(trophy));
    using enum Type_SkillAttribution;
    for (const Type_SkillAttribution kind : {Attack, Buff, Debuff, Recovery}) {
        names.insert(GameUtil::GetCardAttributionToIconName(kind));
        for (int rank = 1; rank <= 3; ++rank) names.insert(GameUtil::GetCardAttributionToCardIconName(kind, rank));
    }
    // Awaken is asked for as a card icon of rank 1 only, so it stays out of the loop.
    names.insert(GameUtil::GetCardAttributionToCardIconName(Awaken, 1));
}

/// In rows from the top left, on night blue.
void TakeContactSheet(const std::string& name, const List<Ref<Sprite>>& sprites, int columns, Vector2 cell) {
    const Ref<GameObject> canvas = AddCanvas();
    AddBlock(canvas, {0.15f, 0.16f, 0.35f}, {-640, -360, 1280, 720});
    for (int place = 0; place < sprites.Count(); ++place) {
        // The canvas has its origin in the middle and y points up. With 20 columns of 64 by 64,
        // place 21 lies at x = 64 - 640 = -576 and y = 360 - 128 = 232.
        const Rect area = {place % columns * cell.x - 640, 360 - (place / columns + 1) * cell.y, cell.x, cell.y};
        AddAt<Image>(canvas, Insets{2, 2, 2, 2}.Shrink(area))->Sprite = sprites[place];
    }
    TakePicture(name);
}

} // namespace

TEST(Icons, AllThatTheTablesAndTheCodeNameAreThere) {
    std::set<std::string> names;
    AddNamesInTables(names);
    // If the search through the tables found nothing, the loop below would have little to test;
    // one known name guards against that.
    ASSERT_TRUE(names.contains("icon_gold"));
    AddNamesInCode(names);
    for (const std::string& name : names) EXPECT_TRUE(ResourceLoad::GetIcon(name)) << name;

    TakeContactSheet("icons-all", ResUtil::TAll<Sprite>("Icons"), 20, {64, 64});
}

TEST(Icons, TheDownloadScreenHasItsHeroes) {
    List<Ref<Sprite>> pictures;
    for (const std::string hero : {"Erica", "lustrelagnes", "LustrelCorla", "LustrelSelka", "lustrelnilla",
                                   "lustreldessa", "lustrelsonia", "lustrelmirra", "jorinde", "Lenna"}) {
        const Ref<Sprite> picture = ResourceLoad::GetUIResourceImage("Profile_" + hero);
        ASSERT_TRUE(picture) << hero;
        pictures.Add(picture);
    }
    TakeContactSheet("icons-profiles", pictures, 4, {320, 180});
}
