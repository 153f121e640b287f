/*
 * Checks which tutorial steps are played, what is noted as finished and which reports on the steps
 * are sent.
 */
#include "game/player/TutorialDataManager.h"

#include "game/net/packets/UserPackets.h"
#include "game/tables/GuideTables.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/Tables.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class TutorialProgress : public OfflineScreen {
protected:
    const Ref<TutorialDataManager> tutorials = TutorialDataManager::Instance();
};

} // namespace

TEST_F(TutorialProgress, AFinishedGroupNotesTheNextUnlessItWasATest) {
    SetTable<Table_Tutorial>({"id,tutorial_id", "1,5", "2,6", "3,5"});
    // Of 1005 and 1002 the higher one leads to group 5, whose steps are rows 1 and 3. When they
    // are over, 1006 is added to this very list, as the manager shares it.
    const List<int> done = {3, 1005, 1002};
    tutorials->SetTutorials(done);
    tutorials->InitFirstTutorial(0);
    tutorials->Set(tutorials->FirstTutorialType);
    std::vector<int> steps;
    while (tutorials->NextFirstTutorial()) steps.push_back(tutorials->CurrentTutorial->id);
    EXPECT_THAT(steps, ElementsAre(1, 3));
    EXPECT_FALSE(tutorials->IsTutorialPlay);
    EXPECT_THAT(done, ElementsAre(3, 1005, 1002, 1006));

    // In test mode the end of a group adds nothing, so the list keeps its four entries.
    tutorials->SetTestMode(7);
    EXPECT_FALSE(tutorials->NextFirstTutorial());
    EXPECT_FALSE(tutorials->CheckFirstTutorial());
    EXPECT_EQ(done.Count(), 4);
}

TEST_F(TutorialProgress, EachStepsEndIsReportedOnce) {
    tutorials->ReportStepStart(1);
    tutorials->ReportStepEnd(1, TutorialDataManager::FlowAction::Skip);
    // Starting 3 ends step 2, but starting 2 does not end step 1 again, since the skip has done
    // so. A repeated start of 3 is reported without an end.
    for (const int step : {2, 3, 3}) tutorials->ReportStepStart(step);
    StepFrames(2);

    std::vector<std::string> reports;
    for (const auto& packet : Sent<Network::Packet_NimblaTutorialFlow>())
        reports.push_back(fmt::format("{}:{}", packet->Request->tutorial_id, packet->Request->action));
    EXPECT_THAT(reports, ElementsAre("1:1", "1:3", "2:1", "2:2", "3:1", "3:1"));
}
