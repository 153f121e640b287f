/*
 * Plays the rune board of the workshop against a server whose answers the test writes itself. Open
 * sets the player's rune levels and goods before the screen comes up, clicks then drive it, and
 * AnswerStudy or Refuse settles the request that a study sent. The results are read from the texts
 * on the screen and from the messages counted on the bus. A study locks in a fixed order: request,
 * answer, presentation, new level, and the tests of manual and automatic study step through it in
 * that order.
 */
#include "game/core/GameUtil.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/player/characters/Data_Affiliation.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/screens/workshop/runes/UIWorkshopAffiliation_AutoStudy_Window.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/ScreenSamples.h"

using enum MessageID;
using Study = Network::Packet_HouseRunes;

namespace {

const ScreenSample autoStudy(UIWorkshopAffiliation_AutoStudy_Window::ScreenName,
                             [](const Ref<Data_User>& user) -> List<ScreenMessage> {
                                 const auto board = user->GetAffiliationData(Type_Affiliation::Rosemary);
                                 return {{Event_Workshop_Affiliation_AutoStudy_Set, board->GetRune(111)}};
                             });

const String FirstRune = "Column1/Rune";

class RuneResearch : public OfflineScreen {
protected:
    /// With these levels on the first page of the first house.
    void Open(std::initializer_list<int> levels) {
        // The levels go to runes 111, 112 and so on, so Open({1}) touches only rune 111 and
        // Open({}) leaves all levels as the player has them. They must be set before the stage
        // opens, as the screen is built from them.
        int rune = 111;
        for (const int level : levels) user->SetRuneLevel(rune++, level);
        user->SetItem(110, 500);
        user->SetItem(20, 50);
        stage.Open(WindowUIName::Workshop_Main, {{Event_Workshop_ChangedTap, UIWorkshopTap_Tap::Affiliation}});
    }

    // The quantities are what the player owns after the study, not what it cost: item 110 goes
    // from 500 to 400, and the screen then shows 400. Doubled braces are literal ones to the
    // formatter.
    void AnswerStudy(bool success, int level) {
        Answer<Study>(fmt::format(R"({{"is_success":{}, "gold":40000, "runes":[{{"rune_id":111,"level":{}}}],
                                      "items":[{{"item_id":110,"quantity":400}}, {{"item_id":20,"quantity":40}}]}})",
                                  success, level));
    }

    const String health = GameUtil::GetStatName(Type_Attribution::HP);
};

} // namespace

TEST_F(RuneResearch, TheNextPageOpensOnceEveryRuneIsStudied) {
    Open({1, 1, 1, 1, 1, 0});
    Click({"NextPage"});
    EXPECT_EQ(LastToast(), Text("ui_rune_pagelock"));

    // Rune 116 is the sixth of the page and the only one still at 0, so this one level makes the
    // difference between the toast and the turned page.
    user->SetRuneLevel(116, 1);
    Click({"NextPage"});
    EXPECT_EQ(TextOf("PageNumber"), "2" + Text("ui_grade"));
    EXPECT_EQ(TextOf("SuccessRate"), "80%");

    Click({"House2"});
    EXPECT_EQ(TextOf("PageNumber"), "1" + Text("ui_grade"));
    EXPECT_TRUE(IsShown("rune_no_bonuses"));
}

TEST_F(RuneResearch, TheTutorialSelectsTheFirstRune) {
    Open({});
    Send(Call_Tutorial_AffiliationRune);
    stage.Settle();
    EXPECT_EQ(bus.Count(Event_Workshop_Affiliation_Click_Rune), 1);
    EXPECT_TRUE(IsShown(FirstRune + "/Selection"));
}

TEST_F(RuneResearch, TheNoticeTellsWhatTheNextStudyDoesToThePagesBonus) {
    // The bonus follows the lowest of the six levels, at 50 for each level. With 3 and 4 the
    // lowest is 3, giving 150; studying the first rune lifts it to 4 and 200, so the selected text
    // announces a rise. With 3 and 3 one study leaves five runes at 3, and with 7 and 6 the others
    // hold it at 6, so nothing is announced.
    const struct {
        int first, others;
        std::string unselected, selected;
    } cases[] = {
        {0, 0, "", ""},
        {0, 2, "", Text("ui_rune_bonus_first", health, 50)},
        {3, 3, Text("ui_rune_bonus", 3, health, 150), Text("ui_rune_bonus", 3, health, 150)},
        {3, 4, Text("ui_rune_bonus", 3, health, 150), Text("ui_rune_bonus_levelup", 3, health, 150, 4, health, 200)},
        {7, 6, Text("ui_rune_bonus", 6, health, 300), Text("ui_rune_bonus", 6, health, 300)}};
    Open({});
    for (const auto& [first, others, unselected, selected] : cases) {
        for (int rune = 111; rune <= 116; ++rune) user->SetRuneLevel(rune, rune == 111 ? first : others);
        // Choosing the house again redraws the page with the new levels and drops the selection of
        // the round before, which the first check needs.
        Click({"House1"});
        EXPECT_EQ(TextOf("BonusStatNotice"), unselected);
        Click({FirstRune});
        EXPECT_EQ(TextOf("BonusStatNotice"), selected);
    }
}

TEST_F(RuneResearch, TheNewLevelShowsOnlyAfterThePresentation) {
    Open({1});
    Click({FirstRune, "Study"});
    // A second press while the first study is still unanswered; the count below stays at one
    // request.
    Send(Event_Workshop_Affiliation_Click_Study);
    StepFrames(2);
    ASSERT_EQ(Sent<Study>().Count(), 1);
    AnswerStudy(true, 2);
    EXPECT_EQ(bus.Count(Call_EnhanceDirection_Play), 1);
    EXPECT_EQ(TextOf("RuneLevel"), "Lv1");

    // The answer already carries level 2, but the label keeps Lv1 until the presentation has
    // ended.
    ASSERT_TRUE(StepUntil([&] { return bus.Count(Event_EnhanceDirection_End) > 0; }));
    StepFrames(3);
    EXPECT_EQ(TextOf("RuneLevel"), "Lv2");
    EXPECT_EQ(TextOf("SuccessRate"), "88%");
    EXPECT_EQ(TextOf("Material1Cost"), "400/15");
}

TEST_F(RuneResearch, WhatCannotBePaidIsNotAskedForAndARefusalLocksNothing) {
    Open({0});
    Click({FirstRune});
    user->SetItem(20, 0);
    Click({"Study"});
    EXPECT_EQ(LastToast(), Text("ui_popup_lackmaterial", Text("item_20_name")));

    // One piece is enough at level 0, so this study does go out. The second one after the refusal
    // proves that the button was released again.
    user->SetItem(20, 1);
    Click({"Study"});
    Refuse<Study>();
    Click({"Study"});
    Refuse<Study>();
    EXPECT_EQ(Sent<Study>().Count(), 2);

    // The materials still suffice, so only the gold can stop this study. The count of requests
    // stays at 2.
    user->Gold = 499;
    Click({"Study"});
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_LackGold), 1);
    EXPECT_EQ(Sent<Study>().Count(), 2);
}

TEST_F(RuneResearch, AResearchEventRaisesTheShownChanceUpToCertainty) {
    Open({1});
    Click({FirstRune});
    const auto event = New<GameEventInfo>();
    // The dates lie far apart so that the event is running whenever the test is run.
    event->EventInfo = Json::Read<Network::Game_events>(
        R"({"type":8, "value":10, "from":"2000-01-01T00:00:00Z", "until":"2200-01-01T00:00:00Z"})");
    event->SetLeftTime(3600);
    Send(Response_GameEvent_List, List<Ref<GameEventInfo>>{event});
    EXPECT_EQ(TextOf("SuccessRate"), "94%");
    EXPECT_EQ(TextOf("DiscountValue"), "100%");
}

TEST_F(RuneResearch, ThePagesRewardIsShownUntilItCanBeTakenOnce) {
    Open({7, 7, 7, 7, 7, 7});
    Click({"PageReward"}); // of the second page, on which the board opens
    EXPECT_EQ(bus.Last(Event_RewardInfo_Info).As<Msg_RewardInfo>()->Rewards[1]->Count, 20000);
    // The reward info lies over the board and has to go before the page can be turned.
    stage.PressBack();

    // On the finished first page the same button claims the reward instead of describing it, and
    // it is hidden once the answer lists page 1 as taken.
    Click({"PrevPage", "PageReward"});
    EXPECT_TRUE(IsShown("RuneMaxLevelWindow"));
    EXPECT_EQ(Sent<Network::Packet_HouseReward>().Last()->Request->page, 1);
    Answer<Network::Packet_HouseReward>(R"({"house_reward_progress":[1], "rewards":[{"type":1,"amount":100}]})");
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_Reward), 1);
    EXPECT_FALSE(IsShown("PageReward"));
}

TEST_F(RuneResearch, TheAutomaticStudyGoesOnThroughFailuresUpToItsLevel) {
    Open({4});
    Click({FirstRune, "AutoStudy", "Choice2", "ByCount", "Choice2", "ToLevel"});
    // The second choice was valid as a count, but for a rune at level 4 it is disabled as a
    // target, so the selection moves on to the third.
    EXPECT_TRUE(IsShown("Choice2/Disable"));
    EXPECT_TRUE(IsShown("Choice3/On"));

    Tap("Begin");
    // The failure leaves the rune at 4 and the study asks again by itself; the success reaches 5,
    // the target, and no third request follows. Progress is read before each answer, so it says
    // Lv.4 both times.
    for (const auto& [success, level] : {std::pair(false, 4), {true, 5}}) {
        StepSeconds(1.2f);
        EXPECT_EQ(TextOf("Progress"), "Lv.4/Lv.5");
        AnswerStudy(success, level);
    }
    StepSeconds(1);
    stage.Settle();
    EXPECT_EQ(Sent<Study>().Count(), 2);
    EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 2);
    EXPECT_EQ(bus.Count(Call_EnhanceDirection_Play), 0);
    EXPECT_EQ(stage.GetScreens().Count(), 1);
    EXPECT_EQ(TextOf("RuneLevel"), "Lv5");
}

TEST_F(RuneResearch, AnAutomaticStudyThatIsCutShortLeavesTheBoardUsable) {
    Open({1});
    Click({FirstRune, "AutoStudy", "Cancel"});
    EXPECT_EQ(Sent<Study>().Count(), 0);
    for (const bool refused : {true, false}) {
        Click({"AutoStudy", "ByCount"});
        Tap("Begin");
        StepFrames(5);
        if (refused) {
            Refuse<Study>();
        } else {
            // The window is closed right after a successful answer, before the next round can
            // begin.
            AnswerStudy(true, 2);
            CloseScreen();
        }
        stage.Settle();
        EXPECT_EQ(stage.GetScreens().Count(), 1);
    }
    EXPECT_EQ(TextOf("UpgardeRate"), "4%");
    // A study by hand must still work after both interruptions. It fails, yet it plays the
    // presentation, the only one in this test since the automatic study plays none.
    Click({"Study"});
    AnswerStudy(false, 2);
    EXPECT_EQ(bus.Count(Call_EnhanceDirection_Play), 1);
}
