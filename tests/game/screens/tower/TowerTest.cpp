#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/net/packets/RankingPackets.h"
#include "game/screens/tower/UIPhantomTower_List.h"
#include "tests/game/screens/world/WorldScreens.h"

using enum MessageID;
using namespace Network;

namespace {

class Tower : public WorldScreens {
protected:
    Ref<GameObject> OpenAfter(int floors) {
        user->TowerClearedLevel = floors;
        ClearStages(user, 50001, 50000 + floors);
        return stage.Open(WindowUIName::PhantomTower);
    }

    void ShowRanking(const std::string& rankers) {
        OpenPopup(WindowUIName::PhantomTower_Ranking);
        StepSeconds(0.5f);
        Deliver(Asked<Packet_RankingTower>(), fmt::format(R"({{"tower_rankers":[{}]}})", rankers));
        stage.Settle();
    }
};

} // namespace

TEST_F(Tower, OpensWithTheNextFloorInViewAndOnlyTheNearOnesMade) {
    const struct {
        int cleared;
        const char* floor;
        const char* bonus;
    } cases[] = {{0, "Sector1/Floor1", "Floor 10 bonus"},    {4, "Sector1/Floor5", "Floor 10 bonus"},
                 {10, "Sector3/Floor1", "Floor 20 bonus"},   {39, "Sector8/Floor5", "Floor 40 bonus"},
                 {97, "Sector20/Floor3", "Floor 100 bonus"}, {100, "Sector20/Floor5", "Floor 100 bonus"}};
    for (const auto& [cleared, floor, bonus] : cases) {
        SCOPED_TRACE(cleared);
        const Ref<GameObject> screen = OpenAfter(cleared);
        EXPECT_TRUE(IsShown(String(floor) + "/Selected"));
        EXPECT_NO_THROW(Tap(String(floor) + "/BackImage"));
        EXPECT_EQ(TextOf("TMP_NextFloower"), bonus);
        EXPECT_LE(screen->GetComponentsInChildren<UIPhantomTower_TowerBody>(Search::IncludeInactive).Count(), 6);
        stage.PressBack();
    }
}

TEST_F(Tower, ANewFloorIsFoughtWithTheServerEvenWhenAnEventMakesItFree) {
    RunEvents({{Type_GameEvent::HeartReduce, 20}, {Type_GameEvent::HeartReduceTower, 100}});
    OpenAfter(2);
    EXPECT_TRUE(IsShown("ready_free"));
    PressAndWait("ButtonStartBattle");
    ASSERT_TRUE(Asked<Packet_StageStart>());
    EXPECT_EQ(Asked<Packet_StageStart>()->StageId, 50003);
}

TEST_F(Tower, AClearedFloorIsReplayedWithoutTheServer) {
    user->SetHeartInfo(0, 300);
    OpenAfter(2);
    Press("Sector1/Floor2/BackImage");
    EXPECT_FALSE(IsShown("Sector1/Floor3/Selected"));
    PressAndWait("ButtonStartBattle");
    EXPECT_EQ(bus.Count(Request_Net_Packet), 0);
    const auto battle =
        bus.Last(Call_Scene_MesssageAfterLoad).As<Msg_DeliveryData>()->SendMessageData.As<Msg_BattleStageReady>();
    EXPECT_TRUE(battle->ClearedPhantomTower);
    EXPECT_EQ(battle->StageData->StageID, 50002);
}

TEST_F(Tower, TheRankingShowsThePlayersOwnLineApart) {
    const std::string other = R"({"user_id":"x","name":"Ash","profile_hero_id":424242,"tower_level":9},)";
    ShowRanking(other + other + other + other +
                fmt::format(R"({{"user_id":"{}","profile_hero_id":1}})", user->UserId()));
    EXPECT_EQ(TextOf("MyRankInfo/Rank"), "5");
    EXPECT_TRUE(IsShown("Slot_0/First"));
    stage.PressBack();

    ShowRanking(R"({"user_id":"x","profile_hero_id":2})");
    EXPECT_TRUE(IsShown("MyRankInfo/Unranked"));
    EXPECT_EQ(TextOf("MyRankInfo/Text_Name"), "Wren");
    stage.PressBack();

    ShowRanking("");
    EXPECT_TRUE(IsShown("tower_ranking_empty"));
}
