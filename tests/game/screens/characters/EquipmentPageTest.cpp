/*
 * Checks the equipment page with its enhancing and enchanting, and the popup that plays the
 * result. A typical test logs in through Show, chooses stones, taps the button, awaits the
 * server's answer and closes the verdict, since the page shows the new level only after that.
 * Chances follow from points: the level's own plus those of the chosen stones, over the points
 * needed. Requests are read back from the message log, so what is sent can be compared with what
 * was shown.
 */
#include "game/core/messages/CharacterMessages.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/characters/Data_Affiliation.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/tables/EquipmentTables.h"
#include "tests/game/screens/characters/CharacterPages.h"
#include "tests/support/Tables.h"

using enum MessageID;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

namespace {

const ScreenSample
    enchanting(WindowUIName::CharacterInfo_EquipmentEnchant, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
        // The player has to own enchants before the window is given its piece of equipment.
        user->SetEnchantIds({1, 2});
        return {{Call_CharacterInfo_Equipment_SetEnchantWindow, user->GetZovurari(1)->GetEquipment(0)}};
    });

const ScreenSample verdict(WindowUIName::EnhanceDirection, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    const auto success = New<Msg_EnhanceDirection>();
    success->Equipment = user->GetZovurari(1)->GetEquipment(0);
    return {{Call_EnhanceDirection_Play, success}};
});

/// The three stones give 100, 300 and 1,000 points, and cost as much gold.
class EquipmentPage : public CharacterPages {
protected:
    // Taps without a pause between them, one unit each, and steps only afterwards. Units the page
    // refuses are simply not added, so a test may tap more often than there is room.
    void Choose(const String& stone, int units = 1) {
        for (int unit = 0; unit < units; ++unit) Tap(stone);
        StepFrames(2);
    }

    // Reads the latest request, which must be of type Packet, as pairs of item ID and quantity in
    // the order sent.
    template <class Packet>
    std::vector<std::pair<int, int>> SentItems() const {
        std::vector<std::pair<int, int>> items;
        for (const auto& item : bus.Last(Request_Net_Packet).As<Packet>()->Request->items)
            items.emplace_back(item->item_id, item->quantity);
        return items;
    }

    // The close button appears only once the result has been played, hence the wait before the
    // tap.
    void CloseVerdict() {
        WaitFor("Popup/Close");
        Tap("Popup/Close");
        stage->Settle();
    }
};

} // namespace

TEST_F(EquipmentPage, TheChanceGrowsUntilItIsCertainAndWhatIsShownIsSent) {
    Show(1, Page::Equipment); // +3: 1,220 of 1,600 points for 2,300 gold
    Press("Enhance");
    EXPECT_EQ(LastToast(), "Choose at least one material first.");
    EXPECT_EQ(TextOf("TotalRate"), "+76%");
    EXPECT_EQ(TextOf("FineStone/Rate"), "18.8%");

    Choose("BestStone");
    // Changing the piece drops the stone chosen for the other one.
    Press("SubPiece");
    EXPECT_FALSE(IsShown("Cancel/Window"));
    Choose("FineStone");
    EXPECT_EQ(TextOf("TotalRate"), "+95%");
    // The fine stone made it 1,520 of 1,600 points, or 95%. One rough stone brings 1,620 and
    // certainty, so the other two taps take nothing: 29 stones are left, and the gold is 2,300 +
    // 300 + 100.
    Choose("RoughStone", 3);
    EXPECT_EQ(TextOf("TotalRate"), "+100%");
    EXPECT_EQ(TextOf("RoughStone/Count"), "29");
    EXPECT_EQ(TextOf("Enhance/GoldValue"), "2,700");

    Tap("Enhance");
    AwaitAnswer();
    EXPECT_THAT(SentItems<Network::Packet_HeroEquipment>(), ElementsAre(Pair(101, 1), Pair(100, 1)));
    EXPECT_EQ(game->User()->Gold, 500000 - 2700);
    EXPECT_EQ(TextOf("SubPiece/Level"), "+3") << "the result is given away";
    EXPECT_EQ(TextOf("TotalRate"), "+100%");

    CloseVerdict();
    EXPECT_EQ(TextOf("SubPiece/Level"), "+4");
    EXPECT_EQ(TextOf("Second/Level"), "+4");
    EXPECT_EQ(TextOf("TotalRate"), "+67%");
    EXPECT_TRUE(IsShown("Enhance/Disable"));
}

TEST_F(EquipmentPage, AHoldStopsAtWhatIsHeldAndAtWhatCanBePaid) {
    Show(1, Page::Equipment, R"({"gold":1750,"items":{"100":4}})");
    // Needing 10,000 points keeps the chance far from certain, so that only the stock or the gold
    // can stop the choice.
    SetTable<Table_Enhancement>({"enhancement_level,gold,success_max_cost", "3,800,10000"});
    PressOn("RoughStone");
    StepSeconds(0.25f);
    EXPECT_EQ(TextOf("RoughStone/Count"), "4");
    StepSeconds(1.5f);
    ReleasePointer();
    EXPECT_EQ(TextOf("RoughStone/Count"), "0");
    // Running out of stones ends a hold quietly; the toast is kept for missing gold.
    EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 0);

    // The four rough stones made it 800 + 400 = 1,200 gold. The first fine stone brings 1,500, the
    // second would need 1,800 of the 1,750 held. The 700 points chosen are 7% of 10,000.
    Choose("FineStone", 2);
    EXPECT_EQ(LastToast(), "You don't have the gold for another one.");
    EXPECT_EQ(TextOf("Enhance/GoldValue"), "1,500");
    EXPECT_EQ(TextOf("TotalRate"), "+7%");

    Press("Cancel");
    EXPECT_EQ(TextOf("RoughStone/Count"), "4");
    EXPECT_EQ(TextOf("TotalRate"), "+0%");
}

TEST_F(EquipmentPage, ALevelThatIsCertainStillTakesItsOneUnit) {
    Show(30, Page::Equipment);
    EXPECT_EQ(TextOf("TotalRate"), "+100%");
    // A request needs at least one stone, so the first is accepted although the chance is already
    // 100%; the second is not.
    for (int unit = 0; unit < 2; ++unit) {
        Send(Call_Tutorial_Equipment_SelectionItem);
        StepFrames(2);
    }
    Tap("Enhance");
    AwaitAnswer();
    EXPECT_THAT(SentItems<Network::Packet_HeroEquipment>(), ElementsAre(Pair(100, 1)));
}

TEST_F(EquipmentPage, NeitherARefusalNorAnEarlyBackKeyLeavesThePageWaiting) {
    Show(1, Page::Equipment);
    Refuse("/heroes/1/equipment");
    Choose("BestStone");
    Tap("Enhance");
    AwaitAnswer();
    // Closes the error dialog. The refused choice is gone and all 30 stones are back, so the page
    // can be used again at once.
    stage->PressBack();
    EXPECT_EQ(TextOf("TotalRate"), "+76%");
    EXPECT_EQ(TextOf("BestStone/Count"), "30");

    Choose("BestStone");
    Tap("Enhance");
    WaitFor("DirectionEquipmentSlot");
    // Back during the animation closes the popup, and the page must still take over the level that
    // the server has already granted.
    stage->PressBack();
    EXPECT_EQ(stage->GetScreens().Count(), 1);
    EXPECT_EQ(TextOf("MainPiece/Level"), "+4");
    EXPECT_EQ(TextOf("BestStone/Count"), "29");
}

TEST_F(EquipmentPage, TheCapNamesTheAwakeningThatRaisesIt) {
    Show(1, Page::Equipment);
    EXPECT_EQ(TextOf("StatList/Slot_0/NextStatValue"), "48");
    EXPECT_EQ(TextOf("AwakenLimitInfoText"), "Awakening 3 opens enchanting.");

    hero->SetEquipmentLevel(0, 7);
    // The level was changed directly on the character, so the piece is pressed again to have the
    // page redrawn.
    Press("MainPiece");
    EXPECT_THAT(TextOf("AwakenLimitInfo/Text"), HasSubstr("Awakening 3"));
    EXPECT_FALSE(IsShown("Enhance"));
    EXPECT_FALSE(IsShown("StatList/Slot_0/Next"));
    TakePicture("characters-equipment-cap");

    hero->SetAwake(5);
    hero->SetEquipmentLevel(0, 15);
    Press("MainPiece");
    EXPECT_TRUE(IsShown("MaxLevelInfo"));
}

TEST_F(EquipmentPage, AnEnchantReplacesTheOneOfItsTypeAndCannotBeAppliedTwice) {
    Show(6, Page::Equipment, R"({"enchant_ids":[2,4,6]})");
    hero->SetEquipmentEnchant(1, 0, 2);
    Press("SubPiece");
    // Left chosen on purpose: the last check of this test is that it is no longer chosen after
    // enchanting.
    Choose("Enhancing/BestStone");
    Press("Enchants/Enable");

    EXPECT_EQ(TextOf("Heads/Slot_0/Normal/Name"), "Sturdy");
    EXPECT_FALSE(IsShown("Heads/Slot_2")) << "that one is for the other piece";
    Press("Heads/Slot_1");
    EXPECT_EQ(LastToast(), "Sold in the arena shop.");
    EXPECT_TRUE(IsShown("Work/BestStone/Disable"));
    Press("Heads/Slot_0");
    EXPECT_EQ(TextOf("Now/Bonus1/StatValue"), "");
    Choose("Work/RoughStone");

    // Choosing another enchant also drops the rough stone, which is why the request below holds
    // best stones only.
    Press("Tails/Slot_1");
    EXPECT_FALSE(IsShown("Heads/Slot_0/Selected"));
    EXPECT_EQ(TextOf("Now/Bonus1/StatValue"), "+200");
    EXPECT_EQ(TextOf("After/Bonus2/StatValue"), "+3.00%");
    EXPECT_EQ(TextOf("Work/TotalRate"), "+25%");
    // Two of these are enough, and the third tap adds nothing.
    Choose("Work/BestStone", 3);
    Tap("Apply");
    AwaitAnswer();
    EXPECT_THAT(SentItems<Network::Packet_HeroEquipmentEnchant>(), ElementsAre(Pair(102, 2)));
    CloseVerdict();

    EXPECT_EQ(hero->GetEquipment(1)->Enchant2, 6);
    EXPECT_TRUE(IsShown("Tails/Slot_1/Applied"));
    EXPECT_FALSE(IsShown("Tails/Slot_0/Applied"));
    EXPECT_EQ(TextOf("Now/Bonus1/StatValue"), "+300");
    Choose("Work/BestStone");
    // The enchant is already on the piece, so no second request may leave; Press gives one the
    // time to show up.
    Press("Apply");
    EXPECT_EQ(CountRequests(), 1);

    stage->PressBack();
    EXPECT_THAT(TextOf("Suffix"), HasSubstr("Tidal"));
    EXPECT_FALSE(IsShown("Cancel/Window")) << "a stone that was chosen before may be gone";
}

TEST_F(EquipmentPage, AFailureIsPlayedToItsEndAndToldOnce) {
    Show(1, Page::Stat);
    const auto failure = New<Msg_EnhanceDirection>();
    failure->EnhanceType = Msg_EnhanceDirection::Type::AffiliationRune;
    failure->AffiliationRune = hero->AffiliationData->GetRunes(1).First();
    failure->Succeed = false;
    // The failure is handed straight to the popup, with no request to the server. Until it has
    // been played there is neither a close button nor an end message, and closing then sends
    // exactly one.
    stage->OpenAsPopup(WindowUIName::EnhanceDirection, {{Call_EnhanceDirection_Play, failure}});
    TakePicture("characters-rune-work");
    EXPECT_FALSE(IsShown("Popup/Close"));
    EXPECT_EQ(bus.Count(Event_EnhanceDirection_End), 0);

    WaitFor("FailFx");
    StepSeconds(0.3f);
    TakePicture("characters-rune-failure");
    EXPECT_EQ(TextOf("ResultText"), TextManager::GetText("ui_runestudy_failed").Str());
    EXPECT_THAT(TextOf("ItemName"), testing::StartsWith("Attack +"));
    CloseVerdict();
    EXPECT_EQ(bus.Count(Event_EnhanceDirection_End), 1);
}
