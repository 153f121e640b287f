/*
 * Plays the workshop's grinder, where spare copies of characters are chosen, priced and ground for
 * items. Choices go onto dishes in the order of the clicks, and the grind sends one request per
 * character in that order, the next one following the answer to the last. The fixture prepares the
 * user and opens the tab; AnswerGrind then plays the server for the latest request, and ShownYield
 * reads the total from the result dialog.
 */
#include "game/core/Identifiers.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/ScreenSamples.h"

using enum MessageID;
using Grind = Network::Packet_ResearchBreakHero;

namespace {

/// She has four spare copies of each character, and has been here before.
List<ScreenMessage> WithSpares(const Ref<Data_User>& user) {
    TutorialDataManager::Instance()->SetTutorials(
        {ID_UnlockTutorial::Affiliation, TutorialDataManager::Tutorial_Enter + ID_EnterTutorial::Grind});
    for (const auto& character : user->Zovuraris) character->SetAvatar(4);
    return {{Event_Workshop_ChangedTap, UIWorkshopTap_Tap::ZovurariGrind}};
}

const ScreenSample workshop(WindowUIName::Workshop_Main, WithSpares);

class Grinder : public OfflineScreen {
protected:
    // WithSpares runs as an argument, so the user is ready before the screen opens.
    Grinder() { stage.Open(WindowUIName::Workshop_Main, WithSpares(user)); }

    /// Each copy yields ten of item 1.
    void AnswerGrind() {
        // The answer is built from the latest request: an amount of 4 yields 40 and leaves 0
        // copies. It assumes that the character still had the four copies from WithSpares.
        const auto request = Sent<Grind>().Last()->Request;
        Answer<Grind>(fmt::format(R"({{"gold":50000, "rewards":[{{"type":6,"id":1,"amount":{}}}],
                                      "hero":{{"hero_id":{}, "level":10, "avatar":{}, "skill_levels":[1,1,1]}}}})",
                                  10 * request->amount, request->hero_id, 4 - request->amount));
    }

    int ShownYield() const { return bus.Last(Call_Popup_ShowDialog_GrindResult).As<Map<int, Map<int, int>>>()[6][1]; }
};

} // namespace

TEST_F(Grinder, TheSelectionAndItsPriceFollowThePlayer) {
    // Slot_0 goes to two copies at 600 and Slot_1 to all four at 200, so 1,200 + 800 = 2,000.
    // Taking Slot_0's dish away later leaves the 800.
    Click({"Slot_0", "Plus", "Slot_1", "ToMost"});
    EXPECT_EQ(TextOf("RequiredGoldText"), "2,000"); // two of grade 3, four of grade 1
    EXPECT_EQ(TextOf("Slot_0/ValueText"), "2");

    Click({"Slot_0"});
    EXPECT_EQ(TextOf("NumberInput/Value"), "2");
    Click({"Dish1"});
    EXPECT_EQ(TextOf("Slot_0/ValueText"), "4");
    EXPECT_EQ(TextOf("RequiredGoldText"), "800");
    EXPECT_TRUE(IsShown("grinder_hint"));

    Send(Event_Workshop_ChangedTap, UIWorkshopTap_Tap::Affiliation);
    stage.Settle();
    Click({"GrinderTab"});
    EXPECT_FALSE(IsShown("Dish2/Window"));
    EXPECT_TRUE(IsShown("Grind/Disable"));
}

TEST_F(Grinder, ATypedCountIsKeptWithinWhatIsHeld) {
    Click({"Slot_1", "Plus", "NumberInput/Amount", "Key0", "Enter"});
    // Zero is below the minimum of 1, so the earlier 2 stays; a 9 is instead cut to the four
    // copies held.
    EXPECT_EQ(LastToast(), Text("ui_zovurariproduction_notice_1", 1));
    EXPECT_EQ(TextOf("Dish1/Value"), "2");
    Click({"NumberInput/Amount", "Key9", "Enter"});
    EXPECT_EQ(TextOf("Dish1/Value"), "4");
    Send(Event_Workshop_NumberInputValue, 9); // from an input that still has another character's limit
    stage.Settle();
    EXPECT_EQ(TextOf("Dish1/Value"), "4");

    Click({"Reset"});
    EXPECT_EQ(TextOf("Slot_1/ValueText"), "4");
    EXPECT_TRUE(IsShown("Grind/Disable"));
}

TEST_F(Grinder, CharactersAreGroundInTurnAndTheirYieldIsShownOnce) {
    Click({"Slot_1", "ToMost", "Slot_0", "Grind"});
    ASSERT_EQ(Sent<Grind>().Count(), 1);
    EXPECT_EQ(Sent<Grind>().Last()->Request->hero_id, 2);
    AnswerGrind();
    EXPECT_EQ(TextOf("Slot_1/ValueText"), "0") << "the list waits for the machine";
    // This answers the second request, for the single copy of hero 1. The dialog still has to wait
    // for the machine, and then shows 40 + 10 = 50 in one go.
    AnswerGrind();
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_GrindResult), 0);

    StepSeconds(2);
    Click({"YesButton"});
    EXPECT_EQ(Sent<Grind>().Count(), 2);
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_GrindResult), 1);
    EXPECT_EQ(ShownYield(), 50);
    EXPECT_EQ(TextOf("Slot_0/ValueText"), "3");
    EXPECT_EQ(TextOf("Slot_1/ValueText"), "4") << "the next character has moved up";
    EXPECT_FALSE(IsShown("Dish1/Window"));
}

TEST_F(Grinder, WhatIsBeingGroundCannotBeChanged) {
    Click({"Slot_1", "Slot_0"});
    // All four messages go out before a frame is stepped, so the changes arrive right behind the
    // start. Both characters must still be requested with their single copy.
    Send(Event_Workshop_Grinder_Click_Grind);
    Send(Event_Workshop_NumberInputValue, 3); // the input is not locked yet
    Send(Event_Workshop_Grinder_RemoveCharacter, user->GetZovurari(1));
    Send(Event_Workshop_Grinder_Click_Reset);
    StepFrames();
    for (const int expected : {2, 1}) {
        EXPECT_EQ(Sent<Grind>().Last()->Request->hero_id, expected);
        EXPECT_EQ(Sent<Grind>().Last()->Request->amount, 1);
        AnswerGrind();
    }
    StepSeconds(2);
    EXPECT_EQ(Sent<Grind>().Count(), 2);
}

TEST_F(Grinder, ARefusalEndsTheGrindAndShowsWhatCameOfIt) {
    Click({"Slot_0", "Slot_1", "Slot_2", "Grind"});
    AnswerGrind();
    // The second of three requests is refused, so the third is never sent. The first one's yield
    // of 10 is still shown, and its copy stays spent.
    Refuse<Grind>();
    stage.Settle();
    EXPECT_EQ(Sent<Grind>().Count(), 2);
    EXPECT_EQ(ShownYield(), 10);
    for (const char* dish : {"Dish1/Window", "Dish2/Window", "Dish3/Window"}) EXPECT_FALSE(IsShown(dish));
    EXPECT_EQ(TextOf("Slot_0/ValueText"), "3");
    EXPECT_EQ(TextOf("Slot_2/ValueText"), "4");
}

TEST_F(Grinder, NothingIsGroundWithoutTheGold) {
    // One short of the 600 that a single copy in Slot_0 costs.
    user->Gold = 599;
    Click({"Slot_0"});
    Send(Event_Workshop_Grinder_Click_Grind);
    stage.Settle();
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_LackGold), 1);
    EXPECT_TRUE(Sent<Grind>().IsEmpty());
}
