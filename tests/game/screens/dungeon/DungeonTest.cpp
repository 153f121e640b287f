/*
 * Tests the dungeon screen with its three ladders, its tickets and its reward gauge. The tests
 * clear stages or set the player's counts first, then open the screen, press buttons and catch the
 * request that goes out. They answer it by hand and check the texts afterwards. Where the player
 * changes while the screen is open, the update message has to follow.
 */
#include "engine/anim/Tween.h"
#include "game/core/Identifiers.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/HeroPackets.h"
#include "game/net/packets/RewardPackets.h"
#include "game/screens/dungeon/UIAstroneDungeon.h"
#include "tests/game/screens/world/WorldScreens.h"

using enum MessageID;
using namespace Network;

namespace {

class Dungeon : public WorldScreens {
protected:
    void OpenTreasure() {
        stage.Open(WindowUIName::AstroneDungeon,
                   {{Event_AstroneDungeon_ChangedTap_Immedi, UIAstroneDungeon_List_TapAstrone::Treasure}});
    }
};

} // namespace

TEST_F(Dungeon, ALadderOpensOnItsNextStage) {
    // Two stages cleared lead to depth 3 in the Treasure, and none to depth 1 in the Mine. All six
    // cleared in the Spring stay at depth 6, as there is no seventh.
    ClearStages(user, 30001, 30002);
    ClearStages(user, 40001, 40006);
    stage.Open(WindowUIName::AstroneDungeon);
    EXPECT_EQ(TextOf("Mine/CurrentFloor") + TextOf("Treasure/CurrentFloor") + TextOf("Spring/CurrentFloor"),
              "Depth 1Depth 3Depth 6");

    Click({"Treasure"});
    // Slots count from zero, so this is the fourth stage, which is still closed. The tap must
    // leave the third one selected.
    TapAt(MiddleOf("Slot_3"));
    stage.Settle();
    EXPECT_TRUE(IsShown("Slot_2/Selected"));
    EXPECT_TRUE(IsShown("ClearBonus"));
    Click({"Slot_1"});
    EXPECT_FALSE(IsShown("ClearBonus"));

    Click({"ButtonToLobby"});
    EXPECT_TRUE(IsShown("Entrances"));
}

TEST_F(Dungeon, TheTeamOnTheScreenFightsAlsoAfterAnotherStageIsPicked) {
    user->AstronTicket = 1;
    ClearStages(user, 30001, 30001);
    OpenTreasure();
    // The team is changed before the stage, and picking the stage must not set it back. Index 1 is
    // the second team.
    Click({"ButtonNextTeam", "Slot_0"});
    EXPECT_EQ(TextOf("GoldRange"), "2,000 ~ 4,000");
    PressAndWait("ButtonStartBattle");
    const auto start = Asked<Packet_StageStart>();
    ASSERT_TRUE(start);
    EXPECT_EQ(start->StageId, 30001);
    EXPECT_EQ(start->Request->team_index, 1);
}

TEST_F(Dungeon, WithoutAPlayLeftAChargeIsOffered) {
    user->AstronTicket = 0;
    user->SetItem(ID_Item::Astron_TicketCharge, 0);
    OpenTreasure();
    Click({"ButtonStartBattle"});
    EXPECT_TRUE(WasTold("ui_astron_cantenter"));

    user->SetItem(ID_Item::Astron_TicketCharge, 2);
    Click({"ButtonStartBattle"});
    PressAndWait("ButtonOK");
    // The first request fails. The dialog has to stay usable, so that a second press sends a new
    // one.
    Send(Response_Net_Error, Asked<Packet_ItemUse>());
    StepFrames(2);
    // Without this, the failed request would still be in the log and could be taken for the new
    // one.
    bus.Clear();
    PressAndWait("ButtonOK");
    Deliver(Asked<Packet_ItemUse>(), R"({"astron_pass":1,"items":[{"item_id":2000,"quantity":1}]})");
    stage.Settle();
    EXPECT_FALSE(IsShown("ButtonOK"));
    EXPECT_EQ(TextOf("TMP_DailyCount"), "Plays left 1/3");
}

TEST_F(Dungeon, OnlyAFullGaugePaysAndItsEndStopsNoOtherTween) {
    // A full gauge is 10000, so this is one short of it. It must show as 99% and not be rounded
    // up, and the tap below must ask for nothing.
    user->AstronProgress = 9999;
    const auto screen = stage.Open(WindowUIName::AstroneDungeon)->GetComponent<UIAstroneDungeon>();
    EXPECT_EQ(TextOf("TMP_RewardPercent"), "99%");
    TapAt(MiddleOf("Button_Reward"));
    stage.Settle();
    EXPECT_FALSE(Asked<Packet_AstronReward>());

    user->AstronProgress = 10000;
    Send(Event_InfoUpdate_UserData, user);
    // A tween of a minute that has nothing to do with the screen. It has to be still running after
    // the reward has stopped the movement of its image.
    const Tween other = Tween::MoveLocalX(GameObject::Create("Other")->GetTransform(), 1, 60);
    PressAndWait("Button_Reward");
    // The answer holds the new total of diamonds, and the dialog has to show the 50 gained.
    Deliver(Asked<Packet_AstronReward>(), fmt::format(R"({{"astron_progress":0,"cash":{}}})", user->Diamond + 50));
    stage.Settle();
    EXPECT_EQ(bus.Last(Call_Popup_ShowDialog_Reward).As<Msg_Popup_Reward>()->Rewards[0]->Count, 50);
    EXPECT_EQ(FindActive("Image_Reward")->GetTransform()->GetLocalRotation().z, 0);
    EXPECT_TRUE(other.IsPlaying());
}
