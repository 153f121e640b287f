/*
 * Drives the tower screen, its ranking popup and three smaller parts without a server, and checks
 * what they show and send. The player's progress is the main input: OpenAfter sets it before the
 * screen opens, and the expected stage is 50000 plus the floor. ShowRanking hands in the server's
 * answer once the popup has asked for it. Later tests use Place to build a single part from a JSON
 * sheet.
 */
#include "engine/text/DateTime.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/core/GameDefine.h"
#include "game/net/packets/RankingPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/screens/tower/TowerRanking.h"
#include "game/screens/tower/UIPhantomTower_List.h"
#include "tests/game/screens/world/WorldScreens.h"

using enum MessageID;
using namespace Network;

namespace {

class Tower : public WorldScreens {
protected:
    // The level and the cleared stages must agree: 2 floors clear 50001 and 50002, while 0 puts
    // the upper bound below the lower.
    Ref<GameObject> OpenAfter(int floors) {
        user->TowerClearedLevel = floors;
        ClearStages(user, 50001, 50000 + floors);
        return stage.Open(WindowUIName::PhantomTower);
    }

    // Takes the entries as JSON without the outer brackets. The half second gives the popup time
    // to send the request that Asked looks up.
    void ShowRanking(const std::string& rankers) {
        OpenPopup(WindowUIName::PhantomTower_Ranking);
        StepSeconds(0.5f);
        Deliver(Asked<Packet_RankingTower>(), fmt::format(R"({{"tower_rankers":[{}]}})", rankers));
        stage.Settle();
    }
};

} // namespace

TEST_F(Tower, OpensWithTheNextFloorInViewAndOnlyTheNearOnesMade) {
    // The selected floor follows the last cleared one, five to a sector: 10 leads to floor 11, the
    // first of Sector3. After 100 there is no next floor, so the last stays selected. The bonus is
    // the next multiple of ten, counting the selected floor itself.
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
        // Inactive bodies count too, so floors that are made but hidden also fall under the limit.
        EXPECT_LE(screen->GetComponentsInChildren<UIPhantomTower_TowerBody>(Search::IncludeInactive).Count(), 6);
        stage.PressBack();
    }
}

TEST_F(Tower, ANewFloorIsFoughtWithTheServerEvenWhenAnEventMakesItFree) {
    // The tower's own reduction of 100 makes the floor free, yet its start must still be
    // requested.
    RunEvents({{Type_GameEvent::HeartReduce, 20}, {Type_GameEvent::HeartReduceTower, 100}});
    OpenAfter(2);
    EXPECT_TRUE(IsShown("ui_free"));
    PressAndWait("ButtonStartBattle");
    ASSERT_TRUE(Asked<Packet_StageStart>());
    EXPECT_EQ(Asked<Packet_StageStart>()->StageId, 50003);
}

TEST_F(Tower, AClearedFloorIsReplayedWithoutTheServer) {
    user->SetHeartInfo(0, 300);
    OpenAfter(2);
    Click({"Sector1/Floor2/BackImage"});
    EXPECT_FALSE(IsShown("Sector1/Floor3/Selected"));
    PressAndWait("ButtonStartBattle");
    EXPECT_EQ(bus.Count(Request_Net_Packet), 0);
    // The battle message travels inside the one that is sent after the scene has loaded, hence the
    // two casts.
    const auto battle =
        bus.Last(Call_Scene_MesssageAfterLoad).As<Msg_DeliveryData>()->SendMessageData.As<Msg_BattleStageReady>();
    EXPECT_TRUE(battle->ClearedPhantomTower);
    EXPECT_EQ(battle->StageData->StageID, 50002);
}

TEST_F(Tower, TheRankingShowsThePlayersOwnLineApart) {
    const std::string other = R"({"user_id":"x","name":"Ash","profile_hero_id":424242,"tower_level":9},)";
    // The entries carry no rank, so the place comes from their order: four others, then the
    // player, found by user ID.
    ShowRanking(other + other + other + other +
                fmt::format(R"({{"user_id":"{}","profile_hero_id":1}})", user->UserId()));
    EXPECT_EQ(TextOf("MyRankInfo/Place"), "5");
    EXPECT_TRUE(IsShown("Slot_0/First"));
    stage.PressBack();

    ShowRanking(R"({"user_id":"x","profile_hero_id":2})");
    EXPECT_TRUE(IsShown("MyRankInfo/Unranked"));
    EXPECT_EQ(TextOf("MyRankInfo/Text_Name"), "Wren");
    stage.PressBack();

    ShowRanking("");
    EXPECT_TRUE(IsShown("tower_ranking_empty"));
}

TEST_F(Tower, TheSeasonHasItsPlateOnlyWhileThereIsOne) {
    GameDefine::Instance()->ServerSetting->tower_season_text = "";
    OpenAfter(0);
    EXPECT_FALSE(IsShown("Season"));
    stage.PressBack();

    // The raw string holds a backslash and an n; the screen has to turn them into a real line
    // break.
    GameDefine::Instance()->ServerSetting->tower_season_text = R"(Embers\nuntil May)";
    OpenAfter(0);
    EXPECT_EQ(TextOf("TMP_Season"), "Embers\nuntil May");
}

TEST_F(Tower, TheSmallSheetStartsTheNextFloorWithItsOwnTeam) {
    constexpr auto sheet = R"({
        "UIPhantomTower_StageInfo": { "Infos": [] },
        "+TeamName": { "look": "Text" }, "+TeamPower": { "look": "Text" }, "+StageName": { "look": "Text" },
        "+FirstAttack": {}, "+SecondAttack": {}, "+EnterCost": { "look": "EnterCost" },
        "+Reward": { "template": "UI/Widgets/RewardSlot", "position": [0, 200] },
        "+ButtonPreTeam": { "look": "Button", "position": [-300, 0] },
        "+ButtonNextTeam": { "look": "Button", "position": [300, 0] },
        "+ButtonStartBattle": { "look": "Button", "position": [0, -200] },
    })";
    user->TowerClearedLevel = GameDefine::Tower_MaxStage;
    EXPECT_FALSE(Place(sheet)->IsActive());

    user->TowerClearedLevel = 9;
    Place(sheet);
    EXPECT_TRUE(IsShown("Part/Reward"));
    Click({"ButtonPreTeam"});
    EXPECT_EQ(TextOf("TeamName"), "Team 4");
    EXPECT_TRUE(IsShown("SecondAttack"));
    // Teams wrap round: back from the first is Team 4, and two steps forward end at Team 2, which
    // is index 1 in the request.
    Click({"ButtonNextTeam", "ButtonNextTeam"});
    PressAndWait("ButtonStartBattle");
    ASSERT_TRUE(Asked<Packet_StageStart>());
    EXPECT_EQ(Asked<Packet_StageStart>()->StageId, 50010);
    EXPECT_EQ(Asked<Packet_StageStart>()->Request->team_index, 1);
}

TEST_F(Tower, AStepShowsItsFloorsOfThisMonthsTower) {
    const auto step = Place(R"({
        "UIPhantomTower_List_SectorItem": { "StepIndex": 2, "Stages": ["Floor1", "Floor2"] },
        "+Body": { "template": "UI/World/TowerBody" },
    })")
                          ->GetComponent<UIPhantomTower_List_SectorItem>();

    // Steps count from zero and span ten floors, so step 2 starts at 2 * 10 + 1 = 21, even with
    // two floors listed.
    WallClock::Set(DateTime::FromParts(2030, 3, 15));
    step->SetStageInfo();
    EXPECT_EQ(TextOf("Floor1/StageNumber") + " " + TextOf("Floor2/StageNumber"), "21 22");

    WallClock::Set(DateTime::FromParts(2030, 4, 15)); // the demo has no tower for the even months
    step->SetStageInfo();
    EXPECT_FALSE(IsShown("Floor1"));
}

TEST_F(Tower, ARankersCardTellsLevelAndPower) {
    Place(R"({
        "UIPhantomTower_RankUserInfo": {},
        "+Name": { "look": "Text" }, "+Level": { "look": "Text" }, "+Power": { "look": "Text" },
    })")
        ->GetComponent<UIPhantomTower_RankUserInfo>()
        ->Set("Ash", 31, 12500);
    EXPECT_EQ(TextOf("Part/Name") + ", " + TextOf("Part/Level") + ", " + TextOf("Part/Power"),
              "Ash, 31, Power : 12,500");
}
