/*
 * Collects rewards wherever the game hands them out: calendars, goals, mail, pass, missions,
 * levels, festivals and the welcome for those who return. Go presses its way through the pages,
 * Arrive waits for a widget, and Claim takes a reward and confirms the dialog that follows. At the
 * end the tests compare points and counters with the server and let Differences check the rest.
 * Progress that would take days to earn is given to new players before the login.
 */
#include "game/core/Type_Navigation.h"
#include "game/ui/stack/OpenScreen.h"
#include "tests/game/screens/events/EventPages.h"
#include "tests/support/Differences.h"
#include "tests/support/ScreenStage.h"
#include "tests/tour/Steps.h"
#include "tests/tour/Tour.h"

using enum MessageID;

namespace {

// The reward dialog lies over the page, so it is awaited and closed here; otherwise the next press
// would not reach its button. Use it only where a reward is certain, since it waits for that
// dialog.
void Claim(const String& path) {
    Go({path});
    Arrive("YesButton");
    Go({"YesButton"});
}

} // namespace

TEST_F(Tour, Events) {
    EnterLobby();
    Go({"UILoader/Events"});
    Arrive("NormalList");
    Look("month");
    LookOnOtherScreens("month");
    Go({"PopupClose", "GlobalButtons/MonthReward"});
    Claim("NormalList/Slot_0");
    Look("month-alone");
    Go({"PopupClose", "UILoader/Events"});
    // Claimed on the page opened from the lobby, the reward has to be marked as taken here as
    // well.
    Arrive("NormalList/Slot_0/Complete");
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

    // Three calendars were claimed from once, so each has to stand at day 1.
    for (const char* calendar : {"default", "newbie", "period"})
        EXPECT_EQ(_game.server.GetNumber(fmt::format("attendance/{}/day", calendar)), 1) << calendar;
    EXPECT_EQ(_game.server.GetNumber("goal_point"), 10);
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
}

TEST_F(Tour, MissionsPassAndMail) {
    _game.server.ChangeNewPlayers(R"({"s_pass_point": 300})");
    EnterLobby();
    Go({"GlobalButtons/Mail"});
    Arrive("MailListContent");
    Look("mail");
    // The answers take 0.2 seconds from here on, so the pages have to cope with waiting for them.
    _game.server.InjectFault("", {.kind = StandInServer::Fault::Delay, .seconds = 0.2f});
    Go({"ClaimAll"});
    Arrive("YesButton");
    Look("all-mail");
    Go({"YesButton"});
    EXPECT_TRUE(IsShown("NoMail"));
    Go({"PopupClose", "UILoader/Pass"});

    Arrive("Steps");
    Claim("Slot_5/Free");
    Look("pass");
    LookOnOtherScreens("pass");
    Go({"WindowBack"});
    // Goes to the daily missions by message, as a shortcut would, instead of by a button.
    Send(Call_Navigation_Goto, Type_Navigation::Achievement_Daily);
    Arrive("Daily/Rows");
    Look("pass-missions");
    Go({"WindowBack", "GlobalButtons/Achievements"});

    Claim("Stages/Slot_1");
    Look("stage-missions");
    Go({"DeedsTab"});
    Look("achievements");
    Claim("ClaimAll");
    // Presses the button in its disabled state, which must do nothing.
    Go({"ClaimAll/Disable"});
    EXPECT_EQ(_game.bus.Count(Response_Net_Error), 0) << "with nothing left, the server is not asked";
    // One dialog each for the mail, the step of the pass, the stage mission and the achievements.
    EXPECT_EQ(_game.bus.Count(Call_Popup_ShowDialog_Reward), 4);
    EXPECT_THAT(Differences(_game), testing::IsEmpty());

    Go({"StagesTab", "Stages/Slot_0"});
    Arrive("ButtonStartBattle");
    Look("stage-of-a-mission");
}

TEST_F(Tour, RoutinesAndLevels) {
    const char* done = R"({"lifetime": 10, "daily": 10, "weekly": 10})";
    // The same progress is filled in for three deeds, as {0} may be used repeatedly. Doubled
    // braces stand for the single ones of the JSON.
    _game.server.ChangeNewPlayers(fmt::format(R"({{"deeds": {{"8": {0}, "9": {0}, "10": {0}}}}})", done));
    EnterLobby();
    Go({"UILoader/Pass", "DailyTab"});
    Claim("Daily/Slot_0");
    Go({"WeeklyTab"});
    Claim("Weekly/Slot_0");
    Go({"RewardTab"});
    // The daily and the weekly mission together give the 300 points that the claimed step needs.
    EXPECT_EQ(TextOf("TotalPoint"), "300");
    Claim("Steps/Slot_5/Free");

    Go({"WindowBack", "GlobalButtons/Achievements"});
    for (const char* tab : {"DailyTab", "WeeklyTab"}) {
        Go({tab});
        Claim("ClaimAll");
        EXPECT_TRUE(IsShown("ClaimAll/Disable")) << tab;
    }
    Look("weekly");
    // Claiming all daily and weekly missions adds 60 to the 300. Taking a step of the pass uses up
    // no points.
    EXPECT_EQ(_game.server.GetNumber("s_pass_point"), 360);

    Go({"WindowBack"});
    OpenPopup(WindowUIName::AccountReward);
    Claim("Level5/NormalReward");
    Claim("Level10/PackageReward");
    // Level30 lies further along the list, so the page is moved to the player's own level and
    // given a second to settle.
    Go({"ToOwnLevel"});
    StepSeconds(1);
    Claim("Level30/PackageReward");
    Look("levels");
    // Only the normal reward of level 5 counts here; the packages of levels 10 and 30 leave the
    // number as it is.
    EXPECT_EQ(_game.server.GetNumber("level_reward"), 5);
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
}

TEST_F(Tour, Festivals) {
    _game.server.ChangeNewPlayers(R"({"items": {"20001": 50, "20004": 15, "20005": 7}, "event_missions": {
        "1": {"mission_id": 1, "value": 10, "completed": false}, "6": {"mission_id": 6, "value": 5, "completed": false}}})");
    EnterLobby();
    Go({"UILoader/Events"});
    Arrive("NormalList");
    // Both shops work alike: choose the first offer, then trade for it.
    for (const char* page : {"event_Tessaria", "100DaysShop"}) {
        ShowEventPage(page);
        Go({"List/Slot_0"});
        Claim("Button_Trade");
    }
    // Refers to the second shop, the page still open after the loop.
    EXPECT_EQ(TextOf("Tickets"), "Tickets: 0");

    ShowEventPage("PumpkinMission");
    Claim("List/Slot_0");
    Claim("ClaimAll");
    Look("errands");
    ShowEventPage("PumpkinShop");
    Go({"ShopList/Slot_3"});
    Claim("Button_Trade");
    Claim("Marker1");
    Look("pumpkin-shop");
    EXPECT_EQ(TextOf("ShopCurrencyCount"), "10");

    ShowEventPage("Roulette");
    Claim("Button_Single");
    EXPECT_EQ(TextOf("TMP_HasPoint"), "Points: 600P");
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
}

TEST_F(Tour, WelcomeBack) {
    _game.server.ChangeNewPlayers(R"({"welcome_back_reward": 3})");
    EnterLobby();
    Claim("Choice1/ButtonReward");
    Arrive("Dock");
    // The choice may be made only once, so it must not be on offer again in the lobby.
    EXPECT_FALSE(IsShown("SelectRewards"));
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
}
