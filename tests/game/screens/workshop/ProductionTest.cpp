/*
 * Covers the recruit screen, where materials and a seal are put into a production slot, and the
 * collecting of finished characters. A test fills the user's items, diamonds and slots first, then
 * opens the screen, clicks or sends messages, and compares the request with what is shown. Answer
 * plays the server, whose slot list replaces the state on screen. Slots are numbered from 1 on
 * screen but from 0 in requests and user data.
 */
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/Identifiers.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/player/TutorialDataManager.h"
#include "game/screens/workshop/UIWorkshopZovurariPieceSlot.h"
#include "game/screens/workshop/production/UIRecruitLatestList.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/Reveal.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/Templates.h"

using enum MessageID;
using namespace Network;
using testing::ElementsAre;

namespace {

// Marks the entry tutorial as seen, and returns no messages because the screen needs none to
// start.
List<ScreenMessage> PastTheFirstVisit(const Ref<Data_User>&) {
    TutorialDataManager::Instance()->SetTutorials(
        {TutorialDataManager::Tutorial_Enter + ID_EnterTutorial::ZovurariProduction});
    return {};
}

const ScreenSample production(WindowUIName::Recruit, PastTheFirstVisit);

const ScreenSample history(WindowUIName::RecruitLatestList, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    const auto recipe = Json::Read<UIRecruitLatestListSlot::Info>(
        R"({"ZovurariName":"Sable", "ZovurariResourceKey":"sable", "ZovurariGrade":4, "FactionID":7,
            "FactionMaterial":100, "BaseMaterial1":1000, "BaseMaterial2":650, "BaseMaterial3":100})");
    return {{Event_Workshop_ZovurariProductionLatestListInfo, List<Ref<UIRecruitLatestListSlot::Info>>{recipe}}};
});

/// Her first slot is producing, the second is empty and the third locked.
class ProductionScreen : public OfflineScreen {
protected:
    // Old items are dropped first, so the bag holds exactly what the test lists. Changes to slots
    // or diamonds belong before this call.
    void Open(const Map<int, int>& items = {}) {
        user->ResetItems();
        for (const auto& [id, count] : items) user->SetItem(id, count);
        stage.Open(WindowUIName::Recruit, PastTheFirstVisit(user));
    }

    void BeginRecipe(const Map<int, int>& items = {{1, 2000}, {2, 300}, {3, 100}, {4, 150}, {6, 35}, {4000, 1}}) {
        Open(items);
        Click({"Slot2"});
    }

    void Type(int number) {
        Send(Event_NumberPad_InputNumber, number);
        StepFrames(4);
    }

    /// The base materials, then the affiliation's item and its amount.
    std::vector<int> Produce() {
        // The button has to be enabled by now, because the values are read from the latest request
        // sent.
        Click({"Produce"});
        const auto request = Sent<Packet_ResearchHero>().Last()->Request;
        const List<int> counts = request->reagent_counts;
        return {counts[0], counts[1], counts[2], request->faction_reagent->item_id, request->faction_reagent->quantity};
    }

    int AskedPrice() const {
        return bus.Last(Call_Popup_ShowDialog_ImmediatelyComplete).As<Msg_Popup>()->Value1.To<int>();
    }
};

} // namespace

TEST_F(ProductionScreen, ASlotTellsItsTimeAndThePriceOfFinishingNow) {
    user->SetZovurariProductionInfo(0, 59, 600, false, 1);
    user->SetZovurariProductionInfo(1, 90090, 100000, false, 2);
    Open();
    EXPECT_EQ(TextOf("Slot1/ImmediatelyCompleteValue"), "10");
    // 90090 seconds are 25 hours, 1 minute and 30 seconds; the seconds are left out.
    EXPECT_EQ(TextOf("Slot2/RemainingTrainingTime"), Text("ui_time_hour_min", 25, 1));
    EXPECT_EQ(TextOf("Slot3/UnlockLevel"), "Lv20");
    EXPECT_EQ(TextOf("Slot3/UnlockPrice"), "x400");
    EXPECT_TRUE(IsShown("EmptyNorne"));
}

TEST_F(ProductionScreen, NothingIsAskedOfTheServerWithoutTheDiamonds) {
    user->SetZovurariProductionInfo(0, 30, 600, false, 1);
    // One less than the 10 that finishing Slot1 costs, and far below the 400 for unlocking Slot3.
    // The first lack opens a dialog, the second gives only a toast.
    user->Diamond = 9;
    Open();
    Click({"Slot3", "YesButton"});
    EXPECT_EQ(LastToast(), Text("ui_popup_lackdia"));
    Click({"Slot1", "YesButton"});
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_LackDiamond), 1);
    EXPECT_EQ(bus.Count(Request_Net_Packet), 0);
}

TEST_F(ProductionScreen, AnUnlockedSlotIsFreeForUse) {
    user->Diamond = 400;
    Open();
    Click({"Slot3", "YesButton"});
    EXPECT_EQ(Sent<Packet_ResearchHeroSlotUnlock>().Last()->Request->index, 2);
    // An eta of -1 stands for an empty slot, so the third slot must now show as open for use.
    Answer<Packet_ResearchHeroSlotUnlock>(R"({"cash":0, "research_heroes":[{"eta":9}, {"eta":-1}, {"eta":-1}]})");
    EXPECT_TRUE(IsShown("Slot3/EmptyWindow"));
}

TEST_F(ProductionScreen, TheRequestHoldsWhatTheSlotsShow) {
    BeginRecipe();
    Click({"Seal1"});
    Type(80);
    // Seals show what is left in the bag. Changing the seal gives the first one its 80 back, and
    // the amount is cut to the 35 held of the new one, leaving 0.
    Click({"Seal3"}); // she has only 35 of that
    EXPECT_EQ(TextOf("Seal1/Count"), "150");
    EXPECT_EQ(TextOf("Seal3/Count"), "0");

    Click({"Material3", "Material1"});
    // Materials show the chosen amount instead. 2000 are held, but a recipe takes at most 1000 of
    // one. Production stays off because Material2 has not been chosen.
    Type(5000);
    EXPECT_EQ(TextOf("Material1/Count"), "1,000");
    EXPECT_TRUE(IsShown("Produce/Disable"));

    Click({"Material2", "Plus"});
    // Plus went from the minimum of 100 to 101. A typed 99 is below that minimum, so it is refused
    // with a toast and 101 stays.
    Type(99);
    EXPECT_EQ(LastToast(), Text("ui_zovurariproduction_notice_1", 100));
    EXPECT_THAT(Produce(), ElementsAre(1000, 101, 100, 6, 35));
    EXPECT_EQ(Sent<Packet_ResearchHero>().Last()->Request->index, 1);

    Answer<Packet_ResearchHero>(R"({"research_heroes":[{"eta":9}, {"faction":3,"duration":600,"eta":600}]})");
    EXPECT_TRUE(IsShown("Slot2/ProductWindow"));
    EXPECT_TRUE(IsShown("StartFx"));
}

TEST_F(ProductionScreen, TheTutorialMakesALanternByMessagesAlone) {
    // Just the minimum for one recipe: 100 of each material and 10 of the seal.
    Open({{1, 100}, {2, 100}, {3, 100}, {4, 10}});
    const ScreenMessage steps[] = {{Call_Tutorial_Recruit_Slot2},
                                   {Event_Workshop_ZovurariProduction_Click_SelectedAffiliation, 4},
                                   {Event_Workshop_ZovurariProduction_Click_SelectedMaterial, 1},
                                   {Event_Workshop_ZovurariProduction_Click_SelectedMaterial, 2},
                                   {Event_Workshop_ZovurariProduction_Click_SelectedMaterial, 3},
                                   {Event_Workshop_ZovurariProduction_Click_Product}};
    for (const auto& [message, data] : steps) {
        // Each message gets a few frames to take effect before the next one builds on it.
        Send(message, data);
        StepFrames(3);
    }
    ASSERT_EQ(Sent<Packet_ResearchHero>().Count(), 1);
    EXPECT_EQ(Sent<Packet_ResearchHero>().Last()->Request->index, 1);
}

TEST_F(ProductionScreen, TheSealOfAnEarlierVisitIsNotSpent) {
    BeginRecipe();
    Click({"Seal1", "ProductionMode/Close", "Slot2", "Material1", "Material2", "Material3", "Produce"});
    // Sent past the button, so the missing seal has to be noticed by the handler too and not just
    // by a disabled button.
    Send(Event_Workshop_ZovurariProduction_Click_Product);
    StepFrames(2);
    EXPECT_EQ(bus.Count(Request_Net_Packet), 0);
}

TEST_F(ProductionScreen, TheSealsSlotLeadsBackToTheChosenSeal) {
    BeginRecipe();
    // Material1 takes over the number input; going back through SealSlot must bring up the seal's
    // 10 + 1 again, not a fresh minimum.
    Click({"Seal1", "Plus", "Material1", "SealSlot"});
    EXPECT_TRUE(IsShown("Seal1/Selection"));
    EXPECT_EQ(TextOf("NumberInput/Value"), "11");
}

TEST_F(ProductionScreen, WhatIsLackingKeepsTheButtonOff) {
    // Item 2 is one short of the minimum of 100, so even the random recipe cannot include it.
    BeginRecipe({{1, 100}, {2, 99}, {3, 100}, {4, 10}});
    Click({"Random", "Material2"});
    EXPECT_EQ(TextOf("NoticeWindow/Notice"), Text("ui_zovurariproduction_notice", 100));
    EXPECT_FALSE(IsShown("Plus"));

    user->SetItem(2, 100);
    Click({"Random"});
    EXPECT_TRUE(IsShown("Produce/Disable")) << "there is no kit";
    user->SetItem(ID_Item::AvatarProductionKit, 1);
    // The screen checks the bag again on this message, which lets the new kit enable the button.
    // With only the minimum held, the random recipe has a single possible outcome.
    Send(Event_InfoUpdate_UserData, user);
    EXPECT_THAT(Produce(), ElementsAre(100, 100, 100, 4, 10));
}

TEST_F(ProductionScreen, ARandomRecipeIsSentAsItIsShown) {
    BeginRecipe();
    Click({"Random"});
    // Only the first material can reach 1,000 and so needs a thousands separator; the bag limits
    // the other two to 300 and 150.
    const std::vector<std::string> shown = {TextOf("Material1/Count"), TextOf("Material2/Count"),
                                            TextOf("SealSlot/Count")};
    const std::vector<int> sent = Produce();
    EXPECT_THAT(shown, ElementsAre(FormatValue(sent[0], "N0").Str(), std::to_string(sent[1]), std::to_string(sent[4])));
    EXPECT_LE(sent[0], 1000);
    EXPECT_LE(sent[1], 300);
}

TEST_F(ProductionScreen, APastRecipeIsCopiedAsFarAsItCanBePaid) {
    BeginRecipe();
    Click({"History"});
    // The entry for hero 404 gets no row, so Slot_0 is hero 8. Its items come unordered and are
    // matched by ID: 1500 is cut to the limit of 1000, 700 to the 300 held, and 150 seals to the
    // limit of 100 although 150 are held.
    Answer<Packet_ResearchHeroGet>(R"({"research_history":[{"hero_id":404}, {"hero_id":8, "items":[
        {"item_id":2,"quantity":700}, {"item_id":1,"quantity":1500}, {"item_id":4,"quantity":150},
        {"item_id":3,"quantity":100}]}]})");
    stage.Settle();
    EXPECT_FALSE(IsShown("Slot_1"));
    Click({"Slot_0"});
    EXPECT_THAT(Produce(), ElementsAre(1000, 300, 100, 4, 100));
}

TEST_F(ProductionScreen, AHeldButtonRepeatsUpToTheBound) {
    BeginRecipe({{1, 104}});
    Click({"Material1"});
    PressOn("Plus");
    StepSeconds(0.7f);
    EXPECT_EQ(TextOf("NumberInput/Value"), "102");
    StepSeconds(3);
    ReleasePointer();
    EXPECT_EQ(TextOf("Material1/Count"), "104");
    // The button was held long after 104 was reached, so repeats at the bound must send nothing
    // more.
    EXPECT_EQ(bus.Count(Event_Workshop_NumberInputValue), 5);

    // Unlike Plus, this button acts on release: the value is still 104 while it is held. Minus
    // then finds the minimum of 100 and changes nothing; from 104 it would have given 103.
    PressOn("ToLeast");
    StepSeconds(1);
    EXPECT_EQ(TextOf("NumberInput/Value"), "104");
    ReleasePointer();
    Click({"Minus"});
    EXPECT_EQ(TextOf("Material1/Count"), "100");
}

TEST_F(ProductionScreen, AllAreFinishedForTheSumOfTheirPricesAndRevealedBeforeTheyAreListed) {
    user->SetZovurariProductionInfo(0, 30, 600, false, 1);
    user->SetZovurariProductionInfo(1, 700, 3600, false, 2);
    user->SetZovurariProductionInfo(2, 0, 600, false, 2);
    user->Diamond = 50;
    Open();
    Click({"CollectAll", "YesButton"});
    // 30 seconds cost 10 and 700 seconds cost 40; the third slot has no time left and adds
    // nothing.
    EXPECT_EQ(AskedPrice(), 10 + 40);

    // Hero 404 is dropped from the results. The first hero 8 is a new character and the second a
    // copy of it, so the reward list holds one of each kind, in that order.
    Answer<Packet_ResearchHeroCompleteAll>(R"({"research_hero_results":[{"hero_id":8}, {"hero_id":404}, {"hero_id":8}],
        "research_heroes":[{"eta":-1}, {"eta":-1}, {"eta":-1}],
        "updated_heroes":[{"hero_id":8, "level":1, "avatar":1, "skill_levels":[1,1,1]}]})");
    EXPECT_TRUE(IsShown("CharacterProduction"));
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_Reward), 0);
    stage.PressBack();
    WatchReveal("CharacterProduction");

    std::vector<int> kinds;
    for (const auto& reward : bus.Last(Call_Popup_ShowDialog_Reward).As<Msg_Popup_Reward>()->Rewards)
        kinds.push_back(reward->Currency);
    EXPECT_THAT(kinds, ElementsAre(ID_Currency::Zovurari, ID_Currency::ZovurariAvatar));

    Send(Event_Workshop_ZovurariProduction_Click_BatchComplete);
    StepFrames(2);
    EXPECT_EQ(bus.Count(Request_Net_Packet), 1) << "all slots are empty now";
}

TEST_F(ProductionScreen, AnAnswerWithoutAResultRevealsNobody) {
    user->SetZovurariProductionInfo(0, 0, 600, false, 1);
    Open();
    // Closes the JSON object that each answer below opens. The eta of 0 keeps the first slot
    // finished, so it can be collected a second time by its own button.
    const std::string others = R"("research_heroes":[{"eta":0}], "updated_heroes":[{"hero_id":8, "level":1}]})";
    Click({"CollectAll"});
    Answer<Packet_ResearchHeroCompleteAll>(R"({"research_hero_results":null, )" + others);
    EXPECT_FALSE(IsShown("CharacterProduction"));
    Click({"Slot1"});
    Answer<Packet_ResearchHeroComplete>(R"({"research_hero_result":null, )" + others);
    EXPECT_FALSE(IsShown("CharacterProduction"));
}

TEST_F(ProductionScreen, AResultSlotShowsANewcomerAsACardAndACopyAsAToken) {
    const auto slot = Instantiate(TemplateFrom(R"({
        "UIWorkshopZovurariPieceSlot": {},
        "+CharacterSlot": { "template": "UI/Widgets/RewardSlot" },
        "+Value": { "look": "Text" },
    })"))
                          ->GetComponent<UIWorkshopZovurariPieceSlot>();
    // Sets the same slot again and gathers its pictures, so the token must also appear when a card
    // was shown before.
    const auto pictures = [&](bool isNew) {
        const auto info = New<UIWorkshopZovurariPieceSlot::SlotInfo>();
        info->ZovurariID = 1;
        info->ZovurariName = "Rowan";
        info->New = isNew;
        slot->Set(info);
        List<Ref<Sprite>> sprites;
        for (const auto& image : slot->GetComponentsInChildren<Image>()) sprites.Add(image->Sprite);
        return sprites;
    };
    const Ref<Sprite> token = ResourceLoad::GetZovurariTokenImage("rowan");
    EXPECT_FALSE(pictures(true).Contains(token));
    EXPECT_TRUE(pictures(false).Contains(token));
    EXPECT_EQ(slot->Value->GetText(), "Rowan 1");
}
