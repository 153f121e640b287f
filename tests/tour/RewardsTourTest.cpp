#include "game/core/Type_Navigation.h"
#include "game/player/Data_User.h"
#include "tests/support/Differences.h"
#include "tests/support/ScreenStage.h"
#include "tests/tour/Steps.h"
#include "tests/tour/Tour.h"

using enum MessageID;

namespace {

void Claim(const String& path) {
    Go({path});
    Arrive("YesButton");
    Go({"YesButton"});
}

void ExpectSamePlayerAsTheServer(const Game& game) {
    EXPECT_THAT(Differences(game.bus.Last(Event_Info_UserData).As<Data_User>(), game.server), testing::IsEmpty());
}

} // namespace

TEST_F(Tour, Events) {
    EnterLobby();
    Go({"UILoader/Events"});
    Arrive("NormalList");
    Look("month");
    LookOnOtherScreens("month");
    Claim("NormalList/Slot_0");
    Go({"EventTabs/Slot_2"});
    Claim("Slot_0/Reward");
    Look("goals");
    Go({"EventTabs/Slot_3"});
    Arrive("Calendar");
    Look("lantern-week");
    Claim("Day1/Button_Reward");
    Go({"PopupClose", "FirstDays"});
    Arrive("Day1/Button_Reward");
    Look("first-days");
    Claim("Day1/Button_Reward");
    Go({"PopupClose", "EventUI/StageGold"});
    Look("boosts");

    for (const char* calendar : {"default", "newbie", "period"})
        EXPECT_EQ(_game.server.GetNumber(fmt::format("attendance/{}/day", calendar)), 1) << calendar;
    EXPECT_EQ(_game.server.GetNumber("goal_point"), 10);
    ExpectSamePlayerAsTheServer(_game);
}

TEST_F(Tour, MissionsPassAndMail) {
    EnterLobby();
    Go({"GlobalButtons/Mail"});
    Arrive("MailListContent");
    Look("mail");
    _game.server.InjectFault("", {.kind = StandInServer::Fault::Delay, .seconds = 0.2f});
    Go({"ClaimAll"});
    Arrive("YesButton");
    Look("all-mail");
    Go({"YesButton"});
    EXPECT_TRUE(IsShown("NoMail"));
    Go({"PopupClose", "UILoader/Pass"});

    Arrive("Steps");
    Claim("Slot_0/Free");
    Look("pass");
    LookOnOtherScreens("pass");
    Go({"WindowBack"});
    Send(Call_Navigation_Goto, Type_Navigation::Achievement_Daily);
    Arrive("Daily/Rows");
    Look("pass-missions");
    Go({"WindowBack", "GlobalButtons/Achievements"});

    Claim("Stages/Slot_1");
    Look("stage-missions");
    Go({"DeedsTab"});
    Look("achievements");
    Claim("ClaimAll");
    EXPECT_EQ(_game.bus.Count(Call_Popup_ShowDialog_Reward), 4);
    ExpectSamePlayerAsTheServer(_game);

    Go({"StagesTab", "Stages/Slot_0"});
    Arrive("ButtonStartBattle");
    Look("stage-of-a-mission");
}

TEST_F(Tour, WelcomeBack) {
    _game.server.ChangeNewPlayers(R"({"welcome_back_reward": 3})");
    EnterLobby();
    Claim("Choice1/ButtonReward");
    Arrive("Dock");
    EXPECT_FALSE(IsShown("SelectRewards"));
    ExpectSamePlayerAsTheServer(_game);
}
