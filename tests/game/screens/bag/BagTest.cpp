/*
 * Drives the bag screen through its widgets: a test prepares a player, opens the screen on a
 * stage, taps or scrolls, and reads back texts, visibility and sent messages. Changes to the
 * player or the item table go in before the screen opens. The checks cover what a tab lists, in
 * what order, and which entry counts as selected.
 */
#include <gmock/gmock.h>

#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/bag/UIBag_ListSlot.h"
#include "game/tables/ItemTables.h"
#include "game/ui/stack/WindowUIName.h"
#include "tests/support/Game.h"
#include "tests/support/Players.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Tables.h"

using enum MessageID;
using testing::ElementsAre;

namespace {

class Bag : public testing::Test {
protected:
    void Press(const String& path) {
        Tap(path);
        StepFrames(3);
    }

    std::vector<std::string> Counts() const {
        std::vector<std::string> counts;
        for (const auto& cell : Cells()) counts.push_back(TextOf(cell->GetGameObject()->GetName() + "/TMP_Count"));
        return counts;
    }

    List<Ref<UIBag_List_ItemSlot>> Cells() const {
        return FindActive("Grid")->GetComponentsInChildren<UIBag_List_ItemSlot>();
    }

    const Ref<Data_User> user = DemoPlayer(R"({"items":[{"item_id":20,"quantity":1500},{"item_id":1,"quantity":3},
        {"item_id":1001,"quantity":7},{"item_id":6005,"quantity":1},{"item_id":777777,"quantity":9}]})");
    // Built from user, so user has to stay declared above it: members are initialised in the order
    // of their declaration.
    ScreenStage stage{user};
    BusLog bus;
};

} // namespace

TEST_F(Bag, EachTabListsWhatIsHeldOfItsKindAndSelectsTheFirst) {
    stage.Open(WindowUIName::Bag);
    EXPECT_THAT(Counts(), ElementsAre("3", "1,500"));
    Press("Grid/Slot_1");
    // Slot_1 is the stack of 1,500, and pressing the tab afterwards must keep it selected instead
    // of falling back to the first entry.
    Press("MaterialTab");
    EXPECT_EQ(TextOf("Held/TMP_Count"), "1,500");

    Press("UsesTab");
    Press("UseTab");
    EXPECT_THAT(Counts(), ElementsAre("7", "1"));
    EXPECT_EQ(TextOf("TMP_Name"), GameUtil::GetRewardName(ID_Currency::Item, 1001).Str());
    EXPECT_FALSE(IsShown("NaviList"));
    Press("UseNaviList/Slot_0");
    EXPECT_EQ(bus.Last(Call_Navigation_Goto).As<int>(), 14);

    Send(Call_Tutorial_SelectionGachaTicket);
    Press("EventTab");
    // The tutorial message has moved the selection from 1001 to 6005, and a tab with nothing in it
    // leaves those details standing.
    EXPECT_TRUE(IsShown("EmptyNotice"));
    EXPECT_EQ(TextOf("TMP_Name"), GameUtil::GetRewardName(ID_Currency::Item, 6005).Str());
}

TEST(EmptyBag, ShowsNoDetailsUntilATabHasAnEntry) {
    ScreenStage stage{DemoPlayer(R"({"items":[{"item_id":1001,"quantity":7}]})")};
    stage.Open(WindowUIName::Bag);
    TakePicture("bag-empty");
    EXPECT_TRUE(IsShown("NoSelection"));
    Tap("UseTab");
    stage.Settle();
    EXPECT_FALSE(IsShown("NoSelection"));
}

TEST_F(Bag, PiecesComeBeforeTokensAndHigherGradesFirst) {
    // Clears the demo counts, so that only the stacks set below are listed: 30 and 5 pieces, then
    // 2 tokens.
    for (const auto& character : user->Zovuraris) character->Piece = character->Avatar = 0;
    user->GetZovurari(2)->Piece = 5;
    user->GetZovurari(2)->Avatar = 2;
    user->GetZovurari(6)->Piece = 30;
    stage.Open(WindowUIName::Bag);
    Press("SorvelTab");
    EXPECT_THAT(Counts(), ElementsAre("30", "5", "2"));
    // Slot_1 and Slot_2 both belong to character 2, so a mark decided by id alone would light
    // both.
    Press("Grid/Slot_2");
    EXPECT_FALSE(IsShown("Slot_1/Selected")) << "the pieces have the same id";
}

TEST_F(Bag, OnlyOneCellIsMarkedAfterScrollingAwayAndBack) {
    std::string rows = "id,item_name,item_explain,item_image_name,array";
    for (int id = 1; id <= 200; ++id) {
        rows += fmt::format("\n{},item_1_name,item_1_explain,icon_wax,1", id);
        user->SetItem(id, id);
    }
    SetTable<Table_Item>({rows});
    stage.Open(WindowUIName::Bag);
    const auto marked = [&] {
        return Cells().FindAll([](const auto& cell) { return cell->Selected->IsActive(); }).Count();
    };

    TurnWheel("Grid", -20);
    stage.Settle();
    // The entry selected on opening is now out of view, and no cell in view may carry its mark.
    EXPECT_EQ(marked(), 0);
    TapAt(MiddleOf("Grid"));
    StepFrames(2);
    EXPECT_EQ(marked(), 1);
    TurnWheel("Grid", 20);
    stage.Settle();
    EXPECT_EQ(marked(), 0);
}
