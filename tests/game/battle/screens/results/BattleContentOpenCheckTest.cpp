/*
 * Checks which newly opened content or guide is offered after a battle, in which order, and where
 * following an offer leads. The fixture replaces the tables and texts with tiny ones and clears
 * the finished tutorials. Its helper then repeats the check, following or declining each time, and
 * returns the names offered until none is left.
 */
#include "game/battle/screens/results/BattleContentOpenCheck.h"

#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_Navigation.h"
#include "game/player/TutorialDataManager.h"
#include "game/tables/GuideTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/navigation/ContentOpening.h"
#include "tests/support/Bus.h"
#include "tests/support/Players.h"
#include "tests/support/Screens.h"
#include "tests/support/Tables.h"
#include "tests/support/Texts.h"

using enum MessageID;
using testing::ElementsAre;

namespace {

class ContentOpenCheck : public testing::Test {
protected:
    ContentOpenCheck() {
        // One key and its text per line, so a row with open_string "b" is offered as "B".
        SetTexts("a\tA\nb\tB\nc\tC\nd\tD\ne\tE\n");
        // A header without rows leaves this table empty, so only the guides can be offered unless
        // a test fills it.
        SetTable<Table_Contents_open_info>({"id"});
        SetTable<Table_Contents_enter_info>(
            {"id,enter_tutorial_id,open_string", "2,0,a", "12,7,c", "13,0,d", "10,16,e"});
        TutorialDataManager::Instance()->SetTutorials({});
    }

    /// Wins again and again and follows or declines each offer, until there is none.
    std::vector<std::string> Offers(int stageID, bool levelUp, bool follows = true) {
        std::vector<std::string> names;
        // The limit of nine ends the loop should the same offer keep coming back. The round
        // without an offer still runs to its end, so Move is also seen to return false.
        for (bool goesOn = true; goesOn && names.size() < 9;) {
            const auto check = New<BattleContentOpenCheck>();
            check->Set(stageID, levelUp, user);
            const bool offered = check->IsTutorialPlay();
            if (offered) names.push_back(check->GetTutorialName());
            if (follows) EXPECT_EQ(check->Move(), offered);
            else check->Decline();
            goesOn = offered;
        }
        StepFrames();
        return names;
    }

    const Ref<Data_User> user = DemoPlayer();
    BusLog bus;
};

} // namespace

TEST_F(ContentOpenCheck, OfTheContentsOfALevelOnlyTheMostImportantIsOffered) {
    // Type 1 asks for a level, type 2 for a cleared stage. Row 2 beats row 1 by priority, which is
    // then passed over, and row 3 follows for the stage. Row 4 needs a higher level, row 5 leads
    // nowhere, the tutorial of row 6 is done and the stage of row 7 is not cleared.
    SetTable<Table_Contents_open_info>({"id,priority,limit_type,limit_value,open_string,result_navigation",
                                        "1,3,1,12,a,46", "2,5,1,10,b,46", "3,1,2,1012,c,46", "4,9,1,13,d,46",
                                        "5,9,1,2,d,0", "6,9,2,1012,e,46", "7,9,2,1013,e,46"});
    user->SetStageState(1012, 1);
    user->SetStageState(1013, 0);
    TutorialDataManager::Instance()->SetTutorials({6});

    EXPECT_THAT(Offers(1012, false), ElementsAre("B", "C"));
    EXPECT_EQ(bus.Count(Call_Navigation_GotoUnlockContents), 2);
    EXPECT_EQ(bus.Count(Event_Battle_ToTutorial), 2);
}

TEST_F(ContentOpenCheck, LevelUpsLeadThroughTheGuidesInOrderAndPastThoseWithoutARow) {
    EXPECT_THAT(Offers(1012, false), ElementsAre());
    EXPECT_THAT(Offers(1012, true), ElementsAre("A", "C"));
    EXPECT_EQ(bus.Last(Call_Navigation_GotoTutorial).As<Msg_NavigationGotoTutorial>()->TutorialID, 7);
    // Guide 9 has no row, so it was completed in passing on the way to 12.
    EXPECT_TRUE(TutorialDataManager::Instance()->IsCompleteEnterTutorial(9));
}

TEST_F(ContentOpenCheck, AContentThatIsDeclinedIsNotOfferedAgainButStillUnopened) {
    SetTable<Table_Contents_open_info>({"id,priority,limit_type,limit_value,open_string,result_navigation",
                                        "1,3,1,12,a,46", "2,5,1,10,b,46", "3,1,2,1012,d,46"});
    user->SetStageState(1012, 1);
    EXPECT_THAT(Offers(1012, false, false), ElementsAre("B", "D"));
    EXPECT_THAT(Offers(1012, false), ElementsAre());
    // Declining stops the offers but must not count as having opened the content.
    EXPECT_FALSE(HasBeenOpened(Table_Manager::Instance()->GetData<Table_Contents_open_info>(2)));
}

TEST_F(ContentOpenCheck, TheFirstStageStartsTheMissionsTutorialDuringWhichNothingIsOffered) {
    // The level-up passed below would lead to "A" and "C"; the tutorial started by "E" holds them
    // back. It also leaves by the plain exit, not by the navigation to a tutorial.
    user->SetStageState(1011, 1);
    EXPECT_THAT(Offers(1011, true), ElementsAre("E"));
    EXPECT_EQ(TutorialDataManager::Instance()->CurrentTutorialID, 16);
    EXPECT_TRUE(UIStateInfoManager::ContainsKey(UIStateInfoManager::Key::TutorialReady_AchievementAndMission));
    EXPECT_EQ(bus.Count(Event_Battle_Click_Exit), 1);
    EXPECT_EQ(bus.Count(Call_Navigation_GotoTutorial), 0);
}
