/*
 * Plays an expedition from the choice of a party to the reward, along with the chests, buildings
 * and boxes that pay on the way. Tests put the party, its powers and the remaining time straight
 * into the user's data, open a screen, and tap their way to a packet. They check its request, then
 * deliver or refuse the answer and look at what the screen makes of it. Single boxes are tested
 * without a screen, as parts built from a short JSON layout. The forest, world 1, is the site used
 * nearly throughout.
 */
#include "engine/ui/Image.h"
#include "game/core/GameDefine.h"
#include "game/core/Identifiers.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/WorldPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/rewards/Data_BoxSlot.h"
#include "game/player/world/Data_World.h"
#include "game/screens/exploration/rewards/RewardBoxes.h"
#include "game/screens/exploration/rewards/UISearchReward.h"
#include "game/screens/exploration/setup/UISearch_Portrait_List.h"
#include "game/screens/exploration/setup/UISearch_SearchInfo.h"
#include "tests/game/screens/world/WorldScreens.h"

using enum MessageID;
using namespace Network;

namespace {

// Hands out the table's own row, so OpenSetUp changes the power that the forest asks for wherever
// that row is read.
Ref<Table_World> Forest() {
    return Table_Manager::Instance()->GetData<Table_World>(1);
}

// The doubled braces are fmt's way of writing a single one; the lone pair takes the progress.
std::string Homecoming(int progress) {
    return fmt::format(R"({{"world":{{"world_id":1,"progress":{},"eta":-1}},"rewards":[{{"type":2,"amount":1500}}],
                           "search_result":{{"box_rarity":2,"building_counts":[2,1,0,0]}}}})",
                       progress);
}

const ScreenSample setUp(WindowUIName::Search,
                         [](const Ref<Data_User>&) -> List<ScreenMessage> { return {{Event_Search_Enter, Forest()}}; });

// The result screen works from a finished request, so the sample puts the answer's text into a
// packet itself instead of sending one.
const ScreenSample result(WindowUIName::SearchReward, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    const auto info = New<UISearchReward::ReSearchInfo>();
    info->packet = New<Packet_WorldSearchComplete>(1);
    info->packet->SetResponseJsonText(Homecoming(0));
    info->ListSearchMember = {1, 2, 3};
    info->TableWorld = Forest();
    info->DataWorld = user->GetWorldData(1);
    return {{Event_StageLobby_SearchComplete, info}};
});

class Exploration : public WorldScreens {
protected:
    Exploration() {
        // Lets a test reach the limit with a daily count of 5 and stay just below it with 4.
        GameDefine::Instance()->ServerSetting->world_daily_limit = 5;
        ClearStages(user, 1011, 1022);
    }

    // The 0 is an empty place in the middle of the party; a renewed expedition has to leave it
    // out. With 0 seconds the party is already back.
    void SendOut(int seconds) {
        user->GetWorldData(1)->SearchHeroIDList = {2, 0, 4};
        user->GetWorldData(1)->SetSearchRemainingTime(seconds);
    }

    void OpenSites() { stage.Open(WindowUIName::World, {{Event_World_Tab_Change, false}}); }

    /// The characters 1 to 5 get these powers, and the forest asks for 10,000.
    Ref<UISearch_SearchInfo> OpenSetUp(const List<int>& powers) {
        // A round number to reckon with: 100 power make one percent.
        Forest()->local_attackpoint = 10000;
        // Ids start at 1 and the list at 0. An empty list leaves the characters' powers as they
        // are.
        for (int id = 1; id <= powers.Count(); ++id) user->GetZovurari(id)->Power = powers[id - 1];
        return stage.OpenAsPopup(WindowUIName::Search, {{Event_Search_Enter, Forest()}})
            ->GetComponent<UISearch_SearchInfo>();
    }

    // Builds one slot by itself. The names in the component's block tie its buttons to the child
    // objects, whose names begin with a plus sign here.
    Ref<UISearchReward_List_ItemBox> PlaceBoxSlot(const Ref<Data_BoxSlot>& slot) {
        const auto box = Place(R"({
            "UISearchReward_List_ItemBox": {
                "Button_UnLock": "Lock", "Button_Open": "Open", "Button_ImmediOpen": "ImmediOpen", "Button_Reward": "Reward",
            },
            "+Image_Box": { "look": "Icon" }, "+TMP_Time": { "look": "Text" }, "+TMP_UnLockLevel": { "look": "Text" },
            "+Empty": {}, "+Lock": { "look": "Button" },
            "+Enable": { "+Open": { "look": "Button" }, "+ImmediOpen": { "look": "Button" }, "+Reward": { "look": "Button" } },
        })")
                             ->GetComponent<UISearchReward_List_ItemBox>();
        box->SetBoxInfo(slot);
        return box;
    }

    /// Answers the completion, and closes the dialog that follows the box.
    void ComeBack(int progress) {
        Deliver(Asked<Packet_WorldSearchComplete>(), Homecoming(progress));
        // The box comes before the dialog, so this steps until the dialog is there; pressing back
        // earlier would not close it. ASSERT_TRUE leaves just this helper, not the test.
        ASSERT_TRUE(StepUntil([&] { return !stage.GetDialogs().IsEmpty(); }));
        stage.Settle();
        stage.PressBack();
    }
};

} // namespace

TEST_F(Exploration, ASiteCountsDownAndTurnsCompleteByItself) {
    SendOut(3);
    OpenSites();
    EXPECT_TRUE(IsShown("Camp1/ImmediComplete"));
    EXPECT_TRUE(IsShown("Camp2/Lock"));
    // No message tells the screen that the time is up; stepping the three seconds is enough to
    // turn the site complete.
    StepSeconds(3);
    EXPECT_TRUE(IsShown("Camp1/Complete"));
    EXPECT_EQ(TextOf("Camp1/TMP_Time"), "00:00:00");
}

TEST_F(Exploration, FinishingAtOnceNeedsTheDiamonds) {
    SendOut(60);
    OpenSites();
    // Finishing 60 seconds early costs 10 diamonds. The failing amount has to come first, since a
    // packet from an earlier round would still be found.
    for (const int diamonds : {9, 10}) {
        user->Diamond = diamonds;
        Click({"Camp1/ImmediComplete"});
        PressAndWait("YesButton");
        EXPECT_EQ(bool(Asked<Packet_WorldSearchComplete>()), diamonds == 10);
    }
    EXPECT_EQ(Asked<Packet_WorldSearchComplete>()->Request->use_cash, true);
}

TEST_F(Exploration, ThePartysPowerIsRoundedUpAsTheServerDoesAndFillsTheBars) {
    const auto info = OpenSetUp({});
    // 3000 gives 31 and not 30, which fits single precision: 0.3 is stored slightly too large, so
    // times 100 it lands just above 30 and is rounded up. 0.99 times 100 lands on 99 exactly, 9901
    // goes up to 100, and 50000 stops at 300.
    const std::pair<int, int> cases[] = {{3000, 31}, {9900, 99}, {9901, 100}, {50000, 300}, {15000, 150}};
    for (const auto& [power, percent] : cases) {
        info->SetIcomePercent(power);
        EXPECT_EQ(bus.Last(Event_Search_Percent).As<int>(), percent);
        StepSeconds(0.7f);
    }
    StepSeconds(1);
    // The last case was 150 percent. One bar stands for each hundred, so the first is full, the
    // second half full and the third empty again.
    EXPECT_EQ(info->ImageUnder100->FillAmount, 1);
    EXPECT_EQ(info->ImageUnder200->FillAmount, 0.5f);
    EXPECT_EQ(info->ImageUnder300->FillAmount, 0);
}

TEST_F(Exploration, ACharacterWhoFindsThePartyFullCanJoinLater) {
    OpenSetUp({6000, 5000, 4000, 3000, 2000});
    // The strongest character alone brings 6000 of 10,000, too little to set out.
    Click({"Slot_0", "StartSearchButton"});
    EXPECT_TRUE(WasTold("popup_msg_research_under"));

    // Characters 2 and 3 fill the party, so the first tap on Slot_3 finds no room. Place2 sends
    // character 2 away, and the second tap puts character 4 there, hence the order 1, 4, 3.
    for (const char* tap : {"Slot_1", "Slot_2", "Slot_3", "Place2", "Slot_3"}) Click({tap});
    EXPECT_FALSE(IsShown("Slot_1/Enable"));
    PressAndWait("StartSearchButton");
    ASSERT_TRUE(Asked<Packet_WorldSearchStart>());
    EXPECT_THAT(Asked<Packet_WorldSearchStart>()->Request->hero_ids, testing::ElementsAre(1, 4, 3));

    // After a refusal the button must work again, which makes two requests in all.
    Refuse<Packet_WorldSearchStart>();
    stage.Settle();
    PressAndWait("StartSearchButton");
    EXPECT_EQ(bus.Count(Request_Net_Packet), 2);
}

TEST_F(Exploration, AutomaticFormingTakesNoMoreThanPaysAndFreesTheOthers) {
    // The list goes by power, so Slot_0 is character 2 with 40000 and Slot_2 is character 1 with
    // 8000.
    OpenSetUp({8000, 40000, 9000, 100, 100});
    Click({"Slot_2", "AutoForming"});
    // Character 2 alone reaches 400 percent, beyond the 300 that count, so nobody else is taken
    // and character 1, chosen by hand, is let go.
    EXPECT_TRUE(IsShown("Slot_0/Enable"));
    EXPECT_FALSE(IsShown("Slot_2/Enable"));

    // The limit is checked at the start button: 5 of 5 is refused with a notice, 4 of 5 still
    // goes.
    user->ActivityInfo->daily_world_count = 5;
    Click({"StartSearchButton"});
    EXPECT_TRUE(WasTold("ui_search_count_notice"));
    user->ActivityInfo->daily_world_count = 4;
    PressAndWait("StartSearchButton");
    EXPECT_THAT(Asked<Packet_WorldSearchStart>()->Request->hero_ids, testing::ElementsAre(2));
}

TEST_F(Exploration, SortingKeepsWhoIsInTheParty) {
    const List<int> levels = {20, 50, 10, 40, 30};
    for (int id = 1; id <= levels.Count(); ++id) user->GetZovurari(id)->Level = levels[id - 1];
    OpenSetUp({6000, 5000, 4000, 3000, 2000});
    // Tells which character stands in a slot now, as the slots change hands when the list is
    // sorted.
    const auto at = [](const char* slot) {
        return FindActive(slot)->GetComponent<UISearch_Portrait_ListItem>()->GetInfo()->ZovurariData->ID();
    };

    Click({"Slot_0", "Button_Sort"});
    EXPECT_TRUE(IsShown("search_by_level"));
    // By level the order is 2, 4, 5, 1, 3, so the chosen character 1 moves from Slot_0 to Slot_3.
    EXPECT_EQ(at("Slot_0"), 2);
    EXPECT_TRUE(IsShown("Slot_3/Enable") && !IsShown("Slot_0/Enable"));

    Click({"Button_Order"});
    // Turned round, the lowest level comes first: character 3 with 10, then character 1 with 20 in
    // Slot_1.
    EXPECT_EQ(at("Slot_0"), 3);
    EXPECT_TRUE(IsShown("Greater") && IsShown("Slot_1/Enable"));
}

TEST_F(Exploration, TheListOfExpeditionsSendsTheSamePartyOutAgain) {
    // The party is back already, so the tap on its entry asks for the completion rather than for a
    // new party.
    SendOut(0);
    stage.OpenAsPopup(WindowUIName::Stage_SearchCheck);
    PressAndWait("Slot_0");
    ComeBack(10);
    EXPECT_EQ(bus.Count(Event_StageLobby_SearchComplete), 1);
    PressAndWait("ReSearchButton");
    ASSERT_TRUE(Asked<Packet_WorldSearchStart>());
    // The empty place between 2 and 4 isn't sent along.
    EXPECT_THAT(Asked<Packet_WorldSearchStart>()->Request->hero_ids, testing::ElementsAre(2, 4));
}

TEST_F(Exploration, TheListOfExpeditionsSendsNobodyIntoALockedLand) {
    stage.OpenAsPopup(WindowUIName::Stage_SearchCheck);
    EXPECT_EQ(TextOf("Slot_1/WorkInfo"), Text("ui_search_impossible"));
    // The locked land is tried first, while the set-up is still closed, so that its absence proves
    // the refusal.
    Click({"Slot_1"});
    EXPECT_TRUE(WasTold("world_search_locked"));
    EXPECT_FALSE(IsShown("StartSearchButton"));
    Click({"Slot_0"});
    EXPECT_TRUE(IsShown("StartSearchButton"));
}

TEST_F(Exploration, ChestsArePaidInTheirOrder) {
    SendOut(0);
    OpenSites();
    PressAndWait("Camp1/Complete");
    ComeBack(70);
    // At progress 70 the second chest has to wait for the first, while the third merely shows what
    // it holds.
    Click({"Chest2"});
    EXPECT_TRUE(WasTold("ui_reward_check_notice"));
    Click({"Chest3"});
    EXPECT_EQ(bus.Count(Event_RewardInfo_Info), 1);
    stage.PressBack();

    PressAndWait("Chest1");
    // progress_reward 1 marks the first chest as paid. The dialog takes its 5000 from this answer.
    Deliver(Asked<Packet_WorldReward>(),
            R"({"world":{"world_id":1,"progress":70,"progress_reward":1,"eta":-1},"reward":{"type":2,"amount":5000}})");
    stage.Settle();
    EXPECT_EQ(bus.Last(Call_Popup_ShowDialog_Reward).As<Msg_Popup_Reward>()->Rewards[0]->Count, 5000);
    // A chest that has been paid must stand straight, not stay tilted.
    EXPECT_EQ(FindActive("Chest1/ChestImage")->GetTransform()->GetLocalRotation().z, 0);
    stage.PressBack();

    Click({"Button_NewTeam"});
    EXPECT_TRUE(IsShown("StartSearchButton"));
    EXPECT_FALSE(IsShown("Chests"));
}

TEST_F(Exploration, AFailedClaimDoesNotShowTheNextBuildingsRewardTwice) {
    stage.Open(WindowUIName::SearchRewardLobby);
    PressAndWait("Mine/ActiveButton");
    // Nothing may remain of the refused claim: if it still waited for an answer, the reward of the
    // next building would be shown for it as well.
    Refuse<Packet_BuildingReward>();
    stage.Settle();
    PressAndWait("Press/ActiveButton");
    ASSERT_EQ(Asked<Packet_BuildingReward>()->SlotIndex, 3);
    Deliver(Asked<Packet_BuildingReward>(),
            R"({"activity":{"building_rewards":[3]},"rewards":[{"type":3,"amount":15}]})");
    stage.Settle();
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_Reward), 1);
    EXPECT_TRUE(IsShown("Press/InActiveButton"));
    // The refused building can still be claimed, as the answer lists slot 3 alone.
    EXPECT_TRUE(IsShown("Mine/ActiveButton"));
}

TEST_F(Exploration, ABuildingBesideTheListPaysOnce) {
    stage.OpenAsPopup(WindowUIName::Stage_SearchCheck);
    PressAndWait("Factory/ButtonGain");
    Answer<Packet_BuildingReward>(R"({"activity":{"building_rewards":[2]},"rewards":[{"type":2,"amount":15}]})");
    stage.Settle();
    EXPECT_EQ(Sent<Packet_BuildingReward>().Last()->SlotIndex, 2);
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_Reward), 1);

    stage.PressBack();
    // Taps the same spot once more after the claim; the count of packets below must stay at one.
    TapAt(MiddleOf("Factory/ButtonGain"));
    stage.Settle();
    EXPECT_EQ(TextOf("Factory/ButtonText"), "Claimed");
    EXPECT_EQ(Sent<Packet_BuildingReward>().Count(), 1);
}

TEST_F(Exploration, ABoxSlotCountsDownToItsReward) {
    // The third value is the seconds left. After 1.5 of 3 seconds the clock shows 2, so a started
    // second counts as a whole one, and after 3.5 the reward is there.
    const auto box = PlaceBoxSlot(New<Data_BoxSlot>(1, 1, 3, false));
    StepSeconds(1.5f);
    EXPECT_EQ(box->TMP_Time->GetText(), "00:00:02");
    EXPECT_FALSE(box->Reward->IsActive());
    StepSeconds(2);
    EXPECT_TRUE(box->Reward->IsActive());
    EXPECT_FALSE(box->ImmediOpen->IsActive());
    Click({"Part/Reward"});
    EXPECT_EQ(bus.Count(Event_Box_OpenRequest), 1);
}

TEST_F(Exploration, ABoxOpensEarlyOnlyForEnoughKeysAndASlotNeedsDiamonds) {
    const auto box = PlaceBoxSlot(New<Data_BoxSlot>(1, 1, 50, false));
    // Opening 50 seconds early costs 10 keys. The count runs over both rounds, so 9 keys must
    // leave it at 0.
    for (const int keys : {9, 10}) {
        user->SetItem(ID_Item::Key, keys);
        Click({"ImmediOpen", "YesButton"});
        EXPECT_EQ(bus.Count(Event_Box_OpenRequest), keys == 10 ? 1 : 0);
    }
    EXPECT_TRUE(WasTold("ui_popup_lackkey"));

    user->Diamond = 0;
    // The last value marks the slot as locked, so it shows the lock, and paying for it needs
    // diamonds instead of keys.
    box->SetBoxInfo(New<Data_BoxSlot>(4, 1, -1, true));
    Click({"Part/Lock", "YesButton"});
    EXPECT_TRUE(WasTold("ui_popup_lackdia"));
}

TEST_F(Exploration, TheFreeBoxCanBeTakenOnlyOnceItIsComplete) {
    const auto box = Place(R"({
        "UISearchReward_FreeBox": {},
        "+Image_Box": { "look": "Icon" }, "+Button_Reward": { "look": "Button" }, "+Enable": {}, "+Disable": {},
    })")
                         ->GetComponent<UISearchReward_FreeBox>();
    // The box has its picture in both states; just Enable and Disable change places when no time
    // is left.
    for (const int secondsLeft : {60, 0}) {
        box->SetFreeBoxInfo(New<Data_BoxSlot>(1, 1, secondsLeft, false));
        EXPECT_TRUE(box->Image_Box->Sprite);
        EXPECT_EQ(IsShown("Enable"), secondsLeft == 0);
        EXPECT_EQ(IsShown("Disable"), secondsLeft != 0);
    }
}

TEST_F(Exploration, TheSampleListNumbersItself) {
    // The list gets a template slot and no data. It makes at least eight copies and writes numbers
    // from 1, so Slot_0 shows "1".
    Place(R"({
        "look": "SlotStrip", "size": [800, 560],
        "UISearchCharacterList": {
            "SlotObject": { "UISearchCharacterInfoSlot": { "Button": null }, "+Test_ID": { "look": "Text" } },
        },
    })");
    EXPECT_EQ(TextOf("Slot_0/Test_ID"), "1");
    EXPECT_EQ(TextOf("Slot_7/Test_ID"), "8");
}
