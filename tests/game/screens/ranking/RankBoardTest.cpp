/*
 * Tests the ranking screen: its list of grades, the list of top players, the claim of the ranking
 * reward and the reward preview. The fixture opens the screen for a prepared player, and the tests
 * then click, answer packets and count what was sent.
 */
#include "game/screens/ranking/RankBoard.h"

#include "game/core/messages/GoodsMessages.h"
#include "game/net/packets/RankingPackets.h"
#include "game/tables/ItemTables.h"
#include "tests/support/Game.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/Tables.h"

using enum MessageID;
using namespace Network;

namespace {

// Changes the user in place and returns no messages, since the screen needs none to open. The
// sample and the fixture both use it.
List<ScreenMessage> RankPlayer(const Ref<Data_User>& user) {
    user->RankingInfo = New<UserRankingInfo>();
    user->RankingInfo->user_rank = user->RankingInfo->best_user_rank = 12;
    user->RankingInfo->user_grade = 7;
    user->RankingInfo->user_reward_avail = true;
    return {};
}

const ScreenSample sample(WindowUIName::RankBoard, RankPlayer);

class RankBoard : public OfflineScreen {
protected:
    // Opened while the fixture is built, before a test body runs. RankPlayer is evaluated as an
    // argument, so the ranking is set before the screen reads it.
    const Ref<GameObject> board = stage.Open(WindowUIName::RankBoard, RankPlayer(user));
};

} // namespace

TEST_F(RankBoard, ListsTheGradesAndAsksForTheRankersOnce) {
    EXPECT_EQ(TextOf("Row1/Standard"), "0% - 1%");
    EXPECT_EQ(TextOf("Row2/Standard"), "1.0% - 3.0%");
    EXPECT_EQ(TextOf("Row12/Number") + " " + TextOf("Row12/Income"), "12 1,000");
    EXPECT_EQ(Sent<Packet_RankingAttackPower>().Count(), 0);

    Click({"RankTab"});
    // Rank 3 has a badge of its own, while 1234 is shown as a number. Grade 99 has no icon, so the
    // icon is hidden. Coming back to the tab uses this list again.
    Answer<Packet_RankingAttackPower>(R"({"ap_rankers":[{"rank":3, "grade":11}, {"rank":1234, "grade":99}]})");
    Click({"GradeTab", "RankTab"});
    EXPECT_EQ(Sent<Packet_RankingAttackPower>().Count(), 1);
    const auto rows = board->GetComponentsInChildren<UIRank_ListItem_RankInfo>();
    ASSERT_EQ(rows.Count(), 2);
    EXPECT_TRUE(rows[0]->Rank3->IsActive() && !rows[0]->Rank->IsActive());
    EXPECT_EQ(rows[1]->NormalRank->GetText(), "1,234");
    EXPECT_FALSE(rows[1]->RankGradeIcon->GetGameObject()->IsActive());
}

TEST_F(RankBoard, TheRewardIsClaimedOnce) {
    Click({"Claim"});
    Answer<Packet_UserRankingReward>(R"({"rewards":[{"type":2,"amount":8000}], "ranking":{"user_grade":7}})");
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_Reward), 1);
    // The reward dialog is taken away first so that the second click reaches the claim button.
    Send(Call_Popup_HideAllPopup);
    stage.Settle();
    Click({"Claim"});
    EXPECT_EQ(Sent<Packet_UserRankingReward>().Count(), 1);
}

TEST_F(RankBoard, ThePreviewListsSharedRewardsOnce) {
    // Three rows but two rewards, because packages 1 and 4 both give type 6 with ID 1001.
    SetTable<Table_Package_reward>({"id,reward_type,reward_id", "1,6,1001", "4,6,1001", "4,2,0"});
    Click({"Preview"});
    EXPECT_EQ(bus.Last(Event_RewardInfo_Info).As<Msg_RewardInfo>()->Rewards.Count(), 2);
}
