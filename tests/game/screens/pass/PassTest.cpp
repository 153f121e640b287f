/*
 * Checks the reward page of the pass and the mission lists that share its screen. A test sets
 * points and claimed IDs on the shared user, opens the screen, answers its request for the steps
 * and reads the slots as short texts. Changes made to the user afterwards reach the page only when
 * they are announced.
 */
#include "game/core/Identifiers.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/MissionPackets.h"
#include "game/screens/pass/UILustrelPassReward.h"
#include "tests/game/screens/missions/RewardScreens.h"

using enum MessageID;
using namespace Network;
using testing::ElementsAre;

namespace {

class Pass : public RewardScreens {
protected:
    /// Five steps of 100 points.
    Ref<UILustrelPassReward> Open() {
        const auto screen = stage.Open(WindowUIName::LustrelPath);
        // The IDs 100 to 500 are also what the claimed lists and the claim packet refer to. The
        // doubled braces are fmt's escape for single ones.
        std::string steps;
        for (int points = 100; points <= 500; points += 100)
            steps += fmt::format(R"({}{{"id": {}, "reward": {{"type": 2, "amount": 1}}, "preward": {{"type": 1}}}})",
                                 steps.empty() ? "" : ",", points);
        Answer<Packet_GameContens>(R"({"lustrel_pass": {"subject": "Frost", "until": "?", "contents": [)" + steps +
                                   "]}}");
        return screen->GetComponentInChildren<UILustrelPassReward>();
    }

    /// The free and the premium reward of each step.
    Texts Steps() const {
        // Gives one text per step, free before the slash and premium after it. "Enable" can be
        // claimed, "Disable" has been claimed, and an empty side shows neither.
        return Describe<UILustrelPassReward_ListItem>([](auto& step) {
            return Shown({step.Reward->Enable, step.Reward->Disable}) + "/" +
                   Shown({step.PremiumReward->Enable, step.PremiumReward->Disable});
        });
    }
};

} // namespace

TEST_F(Pass, TheBarFollowsThePoints) {
    const auto page = Open();
    // The fill is not points divided by 500: 250 gives 0.35 and not 0.5. It is empty below the
    // first step and stays full beyond the last.
    for (const auto [points, fill] : {std::pair(50, 0.f), {150, 0.1f}, {250, 0.35f}, {500, 1.f}, {900, 1.f}}) {
        user->LustrelPassPoint = points;
        AnnounceChange();
        EXPECT_NEAR(FillOf(page->ProgressBar), fill, 1e-4) << points;
    }
}

TEST_F(Pass, ThePremiumRowOpensWithTheItem) {
    user->LustrelPassPoint = 200;
    user->LustrelPassRewardIDs = {100, 400};
    user->LustrelPassPremiumRewardIDs = {100};
    Open();
    // With 200 points, step 200 is open and 300 is not. Step 400 counts as claimed although the
    // points do not reach it, because its ID is in the list.
    EXPECT_THAT(Steps(), ElementsAre("Disable/", "Enable/", "/", "Disable/", "/"));
    EXPECT_TRUE(IsShown("DisableLock"));
    Click({"Buy"});

    user->SetItem(ID_Item::LustrelPath, 1);
    AnnounceChange();
    // The premium side of step 400 opens with only 200 points; its claimed free reward is what
    // sets it apart from step 500.
    EXPECT_THAT(Steps(), ElementsAre("Disable/Disable", "Enable/Enable", "/", "Disable/Enable", "/"));
    Click({"Buy", "Slot_1/Premium"});
    // Buy was clicked once without the item and once with it, and only one request may come of the
    // two.
    EXPECT_THAT(bus.Payloads(Request_Shop_Commodity), ElementsAre(Any(String("lantern.pass"))));
    EXPECT_EQ(Sent<Packet_LustrelPassPremium>().Last()->LustrelPassId, 200);

    Answer<Packet_LustrelPassPremium>(
        R"({"s_pass_premium_reward_ids": [100, 200], "rewards": [{"type": 1, "amount": 9}]})");
    EXPECT_EQ(Steps()[1], "Enable/Disable");
    EXPECT_THAT(RewardDialogs(), ElementsAre("1x9"));
}

TEST_F(Pass, OnlyTheListInViewClaimsAndNoScreenBeneathShowsTheReward) {
    user->GetAchievementInfo(1)->daily = 3;
    stage.Open(WindowUIName::Achievement);
    Open();
    // The weekly click must send nothing, whether as a single claim or as a claim of all, so both
    // packets are counted.
    Click({"Tabs/WeeklyTab", "Weekly/ClaimAll", "Tabs/DailyTab", "Daily/Slot_0"});
    EXPECT_EQ(Sent<Packet_UserWeeklyMission>().Count() + Sent<Packet_UserWeeklyMissions>().Count(), 0);
    ASSERT_EQ(Sent<Packet_UserDailyMission>().Count(), 1);
    EXPECT_TRUE(IsShown("Daily/ClaimAll/Enable"));

    Answer<Packet_UserDailyMission>(
        R"({"activity": {"daily_complete_missions": [1]}, "rewards": [{"type": 3, "amount": 20}]})");
    // The achievement screen lies open beneath, and still there is just one dialog. The claimed
    // mission then moves from slot 0 down to slot 5.
    EXPECT_THAT(RewardDialogs(), ElementsAre("3x20"));
    EXPECT_TRUE(IsShown("Daily/Slot_5/Complete"));
    EXPECT_TRUE(IsShown("Daily/ClaimAll/Disable"));
}

TEST_F(Pass, ItsMissionsFollowANewDay) {
    user->GetAchievementInfo(1)->daily = 3;
    Open();
    Click({"Tabs/DailyTab"});
    EXPECT_TRUE(IsShown("Daily/Slot_0/Receive"));

    // This packet is made by the test and answers no click, so the open list has to follow it by
    // itself.
    Deliver(New<Packet_Achievements>(), R"({"achievements": [{"achievement_type": 1, "daily": 0}]})");
    StepFrames(5);
    EXPECT_FALSE(IsShown("Daily/Slot_0/Receive"));
    EXPECT_TRUE(IsShown("Daily/ClaimAll/Disable"));
}
