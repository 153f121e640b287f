/*
 * Plays through the events screen and the pop-ups for running boosts, the welcome back gift and
 * the rating. A test sets settings, tables and clocks first, then hands in a server answer as
 * JSON, opens the screen by message and taps objects by name. What follows is read back from the
 * shown texts, the packets sent and the messages kept by the bus. The answer has to arrive before
 * the screen opens, because the tabs and the days that can be claimed come from it.
 */
#include "engine/device/Device.h"
#include "engine/text/DateTime.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/core/messages/Msg_WebImage.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/RewardPackets.h"
#include "game/net/records/MissionRecords.h"
#include "game/net/records/ServerSetting.h"
#include "game/screens/events/EventController.h"
#include "game/screens/events/EventScreen.h"
#include "game/screens/events/UIEventPanel_Goal.h"
#include "game/screens/events/UILobby_GameEvent_List.h"
#include "game/screens/events/attendance/UIMonthReward.h"
#include "game/screens/events/attendance/WeekCalendars.h"
#include "game/tables/EventTables.h"
#include "game/ui/directions/UIDirection_Lobby.h"
#include "tests/game/screens/missions/RewardScreens.h"
#include "tests/support/ScreenSamples.h"

using enum MessageID;
using namespace Network;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The welcome back pop-up takes its days from the user, so the sample needs no message to fill it.
const ScreenSample away(WindowUIName::RestReward, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    user->WelcomeBackReward = 6;
    return {};
});

// A bare member without the outer braces, so that tests can join several with commas; Attend adds
// the braces.
const String Newbie = R"("newbie_attendance_info": {"rewards": [{"type": 2, "amount": 1}]})";
// The subject becomes the name of the tab, and the image address makes the page ask for a picture
// before it shows its calendar. The last five rewards come without an amount.
const String Period =
    R"("period_attendance_info": {"from": "2030-01-01", "subject": "Fair", "image_url": "http://x/a.png",
    "rewards": [{"type": 2, "amount": 1}, {"type": 2, "amount": 2}, {"type": 2, "amount": 3}, {"type": 2}, {"type": 2},
                {"type": 2}, {"type": 2}, {"type": 2}]})";

class Events : public RewardScreens {
protected:
    // The controller must exist before a test delivers an answer or sends a message, or nobody
    // would act on it.
    Events() { stage.services->AddComponent<EventController>(); }

    // Delivers an answer to a packet that was never sent, so the count of sent packets stays
    // untouched. An empty string gives "{}", an answer without any news.
    void Attend(const String& members) {
        Deliver(New<Packet_UserAttendances>(), "{" + members + "}");
        StepFrames(2);
    }

    // Opens the screen with what is already known; Call_Event_Show_Net is the message that asks
    // the server first.
    void Open() {
        Send(Call_Event_Show);
        stage.Settle();
    }

    /// With a star on the chosen one.
    Texts Tabs() const {
        return Describe<UIEvent_List_ItemTap>(
            [](auto& tab) { return tab.TMP_SubName_1[0]->GetText().Str() + (tab.On->IsActive() ? "*" : ""); });
    }

    // Reads the tabs while the screen is still open, then leaves it, so that the next call opens
    // it afresh and the choice of tab is made again.
    Texts TabsWhenOpened() {
        Open();
        const Texts tabs = Tabs();
        stage.PressBack();
        return tabs;
    }

    /// The days of the month that have this part switched on.
    Texts DaysWith(Ref<GameObject> UIMonthReward_ListItem::* part) const {
        // The part is a pointer to member, such as AbleProd or Complete. Days with the part
        // switched off yield an empty text, which is erased below, leaving the day numbers in list
        // order.
        Texts days = Describe<UIMonthReward_ListItem>(
            [&](auto& day) { return (day.*part)->IsActive() ? day.Day->GetText().Str() : ""; });
        std::erase(days, "");
        return days;
    }

    // The same object that GameDefine holds, so a change made here counts for all code that reads
    // the settings there.
    Ref<ServerSetting> setting = GameDefine::Instance()->ServerSetting;
};

} // namespace

TEST_F(Events, TabsComeAndGoWithTheServersAnswers) {
    Attend(Newbie + R"(,"period_attendance_info": {"subject": "Fair"})");
    EXPECT_THAT(TabsWhenOpened(), ElementsAre("Monthly Gifts*", "First Days", "A Week of Goals", "Fair"));
    // Names the tab to choose at the next opening; without it the star was on the first tab.
    UIDirection_Lobby::s_TargetTag = Data_EventBase::EventTag::Attendance_Newbie;
    EXPECT_EQ(TabsWhenOpened()[1], "First Days*");

    setting->disable_attendance = true;
    // With attendance disabled, even an empty answer takes away the monthly and the newbie tab.
    // Fair stays, although this answer doesn't repeat it.
    Attend("");
    EXPECT_THAT(TabsWhenOpened(), ElementsAre("A Week of Goals*", "Fair"));

    setting->disable_attendance = false;
    Attend(Newbie);
    // Monthly Gifts comes back second, where First Days stood before, and First Days gets the
    // first place and with it the star.
    EXPECT_THAT(TabsWhenOpened(), ElementsAre("First Days*", "Monthly Gifts", "A Week of Goals", "Fair"))
        << "a new entry takes the place of the one removed last";
}

TEST_F(Events, AFinishedGoalEventLeavesTheChoiceToTheNextTab) {
    // One goal and one point reward are the whole event here, so a single claimed id of each kind
    // finishes it and its tab is left out.
    SetTable<Table_Goal_event>({"id", "1"});
    SetTable<Table_Goal_event_reward>({"point", "10"});
    setting->disable_attendance = true;
    Attend(R"("goal_reward_ids": [1], "goal_point_ids": [10],)" + Period);
    EXPECT_THAT(TabsWhenOpened(), ElementsAre("Fair*"));
}

TEST_F(Events, TheButtonAsksOnceAndWorksAgainAfterAnError) {
    // The count covers both rounds: two messages in a row add one request, giving 1 and then 2.
    // The refusal in the first round is what allows the second request.
    for (const int requests : {1, 2}) {
        Send(Call_Event_Show_Net);
        Send(Call_Event_Show_Net);
        StepFrames(2);
        ASSERT_EQ(Sent<Packet_UserAttendances>().Count(), requests);
        if (requests == 1) Refuse<Packet_UserAttendances>();
    }
    Answer<Packet_UserAttendances>("{}");
    // One push for two requests: the refused one opened nothing.
    EXPECT_EQ(bus.Count(Call_UI_Push_Popup), 1);
}

TEST_F(Events, TheMonthGoesByTheServersClock) {
    // The device is already in March while the server still has an hour of 29 February, so the
    // term must end on the 29th of a leap year.
    WallClock::Set(DateTime::FromParts(2032, 3, 1));
    setting->server_date = "2032-02-29 23:00:00";
    GameUtil::UpdateServerTime();
    Attend(R"("attendance_day": 1, "attendance_has_reward": true)");
    Open();
    EXPECT_EQ(TextOf("TMP_Term"), "32.02.01 00:00 ~ 32.02.29 23:59");
    EXPECT_EQ(TextOf("NormalList/Slot_1/RewardCount"), "50");
    // One day is taken and a reward is waiting, so day 2 is the one to claim. Slots count from 0,
    // which makes it Slot_1.
    EXPECT_THAT(DaysWith(&UIMonthReward_ListItem::AbleProd), ElementsAre("2"));

    // Day 3 isn't due yet, so a tap merely shows what it holds.
    Click({"NormalList/Slot_2"});
    EXPECT_EQ(bus.Last(Event_UI_Showed).ToString(), WindowUIName::ItemInfo);
    stage.PressBack();

    Click({"NormalList/Slot_1"});
    // The answer names no rewards, yet the dialog shows the 50 that Slot_1 promised.
    Answer<Packet_UserAttendancesDefault>(R"({"attendance_day": 2})");
    EXPECT_THAT(RewardDialogs(), ElementsAre("1x50"));
    EXPECT_THAT(DaysWith(&UIMonthReward_ListItem::Complete), ElementsAre("1", "2"));
    EXPECT_THAT(DaysWith(&UIMonthReward_ListItem::AbleProd), IsEmpty());
}

TEST_F(Events, ThePeriodWaitsForItsPictureAndKeepsItsPage) {
    Attend(Period + R"(, "period_attendance_day": 1, "period_attendance_has_reward": true)");
    Open();
    // Without the newbie tab, Fair is Slot_2. Leaving it and coming back must not ask for the
    // picture again.
    Click({"EventTabs/Slot_2", "EventTabs/Slot_0", "EventTabs/Slot_2"});
    EXPECT_FALSE(IsShown("Calendar"));
    ASSERT_EQ(bus.Count(Request_Web_Image), 1);
    // No picture at all also ends the wait, and the calendar appears.
    bus.Last(Request_Web_Image).As<Msg_WebImage>()->CallBack(nullptr);
    StepFrames();

    EXPECT_TRUE(IsShown("Day1/Complete"));
    EXPECT_FALSE(IsShown("Day3/Button_Reward"));
    Click({"Day2/Button_Reward"});
    // A second tap while the claim is under way must not send another packet.
    ClickMeanwhile("Day2/Button_Reward");
    ASSERT_EQ(Sent<Packet_UserAttendancesPeriod>().Count(), 1);
    Answer<Packet_UserAttendancesPeriod>(R"({"period_attendance_day": 2, "rewards": [{"type": 2, "amount": 2}]})");
    EXPECT_TRUE(IsShown("Day2/Complete"));
    EXPECT_FALSE(IsShown("Day3/Button_Reward"));
    EXPECT_THAT(RewardDialogs(), ElementsAre("2x2"));
}

TEST_F(Events, GoalsOpenDayByDayAndTheirPointsEarnMore) {
    // Goals 1 to 4 belong to day 2 and goal 5 to day 1. Goal 4 has a navigation that isn't a
    // number, goal 5 leads to 55.
    SetTable<Table_Goal_event>({"id,day,achievement_type,achievement_value,achievement_explain,reward_type,navigation",
                                "1,2,28,1,ui_ok,2,", "2,2,27,10,ui_ok,2,", "3,2,1,10,ui_ok,2,", "4,2,9,3,ui_ok,2,x",
                                "5,1,9,5,ui_ok,2,55"});
    // More than the 10 that goal 3 asks for; the row shows 10/10, not 12/10.
    user->GetAchievementInfo(1)->lifetime = 12;
    setting->disable_attendance = true;
    Attend(R"("goal_day": 2, "goal_point": 40)");
    Open();
    const auto goals = [&] {
        return Describe<UIEventPanel_Goal_List_ItemMission>([](auto& row) {
            return row.TMP_ClearCount->GetText().Str() + Shown({row.Navigation, row.Reward, row.Complete});
        });
    };
    const auto page = stage.scene->GetComponentInChildren<UIEventPanel_Goal>();
    EXPECT_THAT(goals(), ElementsAre("10/10Reward", "1/1Reward", "10/10Reward", "0/3Navigation"));
    // The fill isn't proportional to the points: 40 leave the bar empty, and 50 fill a tenth of it
    // further down.
    EXPECT_EQ(FillOf(page->PointProgresss), 0);

    // The "x" leads nowhere, and day 3 lies beyond goal_day 2, so the list stays on day 2 and
    // Slot_0 is still goal 3.
    Click({"Slot_3/Navigation", "Day3/Dim", "Slot_0/Reward"});
    EXPECT_EQ(bus.Count(Call_Navigation_Goto), 0);
    EXPECT_EQ(Sent<Packet_EventGoal>().Last()->GoalId, 3);
    Answer<Packet_EventGoal>(R"({"goal_point": 50, "goal_reward_ids": [3], "rewards": [{"type": 2, "amount": 4}]})");
    CloseRewards();
    EXPECT_THAT(goals(), ElementsAre("1/1Reward", "10/10Reward", "10/10Complete", "0/3Navigation"));
    EXPECT_NEAR(FillOf(page->PointProgresss), 0.1f, 1e-4);

    Click({"Day1", "Slot_0/Navigation", "Marker1"});
    EXPECT_EQ(bus.Last(Call_Navigation_Goto), Any(55));
    Answer<Packet_GoalPoint>(R"({"goal_point_ids": [50], "rewards": [{"type": 1, "amount": 3}]})");
    EXPECT_TRUE(IsShown("Marker1/Check"));
    EXPECT_THAT(RewardDialogs(), ElementsAre("2x4", "1x3"));
}

TEST_F(Events, AGoalsRewardIsShownAlsoWhenTheListIsRenewedMeanwhile) {
    SetTable<Table_Goal_event>({"id,day,achievement_type,achievement_explain,reward_type", "1,1,28,ui_ok,2"});
    setting->disable_attendance = true;
    Attend(R"("goal_day": 1)");
    Open();
    Click({"Slot_0/Reward"});
    // Kept before the bus is cleared, because the answer has to go to this very packet.
    const auto claim = Sent<Packet_EventGoal>().Last();
    bus.Clear(); // or it would keep the entry that was tapped
    AnnounceChange();
    StepFrames(5);
    Deliver(claim, R"({"goal_reward_ids": [1], "rewards": [{"type": 2, "amount": 4}]})");
    EXPECT_THAT(RewardDialogs(), ElementsAre("2x4"));
}

TEST_F(Events, OnlyRunningBoostsOfKnownKindsAreListedInLocalTime) {
    WallClock::Set(DateTime::FromParts(2030, 1, 2), TimeSpan::FromHours(9));
    // Type 4 runs but is of no listed kind, type 1 starts a day later, and type 2 has no readable
    // start. Type 6 remains, its midnight shown as 09:00 in the zone nine hours ahead.
    Deliver(New<Packet_GameEvents>(), R"({"game_events": [
        {"type": 4, "from": "2030-01-01", "until": "2030-02-01"}, {"type": 1, "from": "2030-01-03", "until": "2030-02-01"},
        {"type": 2, "from": "soon", "until": "2030-02-01"}, {"type": 6, "value": 10, "from": "2030-01-01", "until": "2030-02-01"}]})");
    stage.OpenAsPopup(WindowUIName::GameEvent);
    EXPECT_THAT(Describe<UILobby_GameEvent_List_Item>(
                    [](auto& row) { return row.TMP_Content->GetText().Str() + " " + row.TMP_Time->GetText().Str(); }),
                ElementsAre("Ten summons cost 10% less. 2030/01/01 09:00 - 2030/02/01 09:00"));
}

TEST_F(Events, TheWelcomeBackGrowsForFifteenDaysAndTakesOneChoice) {
    // Twenty hearts a day up to 15 days: 1 gives 20, 15 give 300, and 40 still give 300 although
    // the text says 40. The last pop-up stays open for the choice.
    for (const auto [days, hearts] : {std::pair(1, "20"), {15, "300"}, {40, "300"}}) {
        user->WelcomeBackReward = days;
        stage.OpenAsPopup(WindowUIName::RestReward);
        EXPECT_EQ(TextOf("DefaultReward/Count"), hearts);
        EXPECT_EQ(TextOf("TMP_RestDays"), Text("ui_rest_days", days));
        if (days != 40) stage.PressBack();
    }
    Click({"Choice2/ButtonReward"});
    ClickMeanwhile("Choice3/ButtonReward");
    ASSERT_EQ(Sent<Packet_UserWalcomBackReward>().Count(), 1);
    EXPECT_EQ(Sent<Packet_UserWalcomBackReward>().Last()->Request->select, 2);
    Answer<Packet_UserWalcomBackReward>(R"({"welcome_back_reward": 0, "rewards": [{"type": 11, "amount": 8}]})");
    EXPECT_TRUE(IsShown("Choice1/Disable"));
    CloseRewards();
    EXPECT_THAT(stage.GetScreens().Count(), 0);
}

TEST_F(Events, OnlyRatingIsRememberedAndOnlyAPhoneHasAStore) {
    // The exit comes first because the loop doesn't clear the saved flag, which would still read 1
    // after a rating. On the desktop a rating is remembered though no page opens.
    const std::tuple<Platform, const char*, int, int> cases[] = {{Platform::Android, "Button_Exit", 0, 0},
                                                                 {Platform::Desktop, "Button_Eavaluation", 0, 1},
                                                                 {Platform::Android, "Button_Eavaluation", 1, 1},
                                                                 {Platform::IPhone, "Button_Eavaluation", 1, 1}};
    for (const auto& [platform, button, pages, isComplete] : cases) {
        Device::SetPlatform(platform);
        stage.OpenAsPopup(WindowUIName::Evaluation);
        Click({button});
        EXPECT_EQ(Device::TakeRequests().addresses.Count(), pages);
        EXPECT_EQ(SaveManager::GetInt(SaveManager::Key::EvaluationComplete), isComplete);
        EXPECT_FALSE(IsShown(button));
    }
}
