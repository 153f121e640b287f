/*
 * Plays two pieces of the story by tapping, one read line by line and one skipped into its battle.
 * Both end in TakeReward, which closes the reward and checks the diamonds on the server.
 */
#include "game/core/SaveManager.h"
#include "tests/support/Frames.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Taps.h"
#include "tests/tour/Steps.h"
#include "tests/tour/Tour.h"

using enum MessageID;

namespace {

class StoryTour : public Tour {
protected:
    void TakeReward(int diamondsAfter) {
        WaitFor("YesButton");
        StepSeconds(1.5f);
        Look("reward");
        Go({"YesButton"});
        // The argument is the whole balance, not the gain: from 12,000, a reward of 20 is checked
        // as 12,020.
        EXPECT_EQ(_game.server.GetNumber("cash"), diamondsAfter);
    }
};

} // namespace

TEST_F(StoryTour, AnEpisode) {
    EnterLobby();
    Go({"Stories", "ListChapter/Slot_0", "ListObject/Slot_0"});
    for (int line = 1; line <= 7; ++line) {
        WaitFor("Carot");
        // Of the seven lines, 1, 4 and 7 leave a remainder of 1 and are pictured.
        if (line % 3 == 1) Look("line");
        if (line == 4) LookOnOtherScreens("line");
        Tap("NextButton");
        StepSeconds(0.5f);
    }
    TakeReward(12'020);
    Go({"ButtonClose", "WindowBack"});
    WaitFor("Calling");
}

TEST_F(StoryTour, ABattleOfTheStory) {
    EnterLobby();
    SaveManager::SetInt(SaveManager::Key::InGameToolTip, 1);
    Go({"Stories", "ListChapter/Slot_0", "ListObject/Slot_2"});
    WaitFor("Carot");
    Look("before");
    Go({"SingleSkipButton", "YesButton"});
    ASSERT_TRUE(StepWhileWaiting([&] { return _game.bus.Count(Event_Battle_BeginTeamTurn) > 0; }));
    Send(Event_Battle_AutoPlay, true);
    ASSERT_TRUE(StepUntil([&] { return _game.bus.Count(Event_Battle_GameResult_Success) > 0; }, 400));
    TakeReward(12'050);
    WaitFor("ListObject");
}
