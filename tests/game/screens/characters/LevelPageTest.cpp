/*
 * Checks how the level page feeds potions. The page counts them on the client while the pointer is
 * down and sends the total as one request, on release or when something else ends the hold. Tests
 * therefore look at the client during a hold, and compare it with the server only after
 * AwaitAnswer.
 */
#include "game/player/TutorialDataManager.h"
#include "tests/game/screens/characters/CharacterPages.h"

using enum MessageID;

namespace {

class LevelPage : public CharacterPages {
protected:
    void Hold(const String& potion, float seconds) {
        PressOn(potion);
        StepSeconds(seconds);
        ReleasePointer();
    }

    // Holds only once no potion is waiting to be sent, because the client runs ahead of the server
    // during a hold.
    void ExpectAsOnTheServer(int potion) {
        EXPECT_EQ(hero->Level, game->Server.GetNumber(fmt::format("heroes/{}/level", hero->ID())));
        EXPECT_EQ(hero->Exp, game->Server.GetNumber(fmt::format("heroes/{}/exp", hero->ID())));
        EXPECT_EQ(game->User()->GetItemCount(potion), game->Server.GetNumber(fmt::format("items/{}", potion)));
        EXPECT_EQ(TextOf("Page2/Level"), std::to_string(hero->Level));
    }
};

} // namespace

TEST_F(LevelPage, AHoldSpeedsUpAndIsSentAsOneRequest) {
    Show(5, Page::Level, R"({"items":{"1001":100}})");
    Tap("Potions/Slot_0");
    AwaitAnswer();
    EXPECT_EQ(game->Server.GetNumber("items/1001"), 99);

    PressOn("Potions/Slot_0");
    StepSeconds(1);
    const int afterOne = game->User()->GetItemCount(1001);
    StepSeconds(1);
    // Five potions go in the first second and at least eleven in the next, all without a request:
    // the one counted below belongs to the tap before.
    EXPECT_EQ(99 - afterOne, 5);
    EXPECT_GE(afterOne - game->User()->GetItemCount(1001), 11);
    EXPECT_EQ(CountRequests(), 1);

    ReleasePointer();
    AwaitAnswer();
    EXPECT_EQ(CountRequests(), 2);
    ExpectAsOnTheServer(1001);
}

TEST_F(LevelPage, TheLastPotionEndsTheHold) {
    Show(5, Page::Level, R"({"items":{"1001":2}})");
    PressOn("Potions/Slot_0");
    // The answer comes while the pointer is still down, so it was the empty stock that sent the
    // request.
    AwaitAnswer();
    ReleasePointer();
    EXPECT_TRUE(IsShown("Slot_0/Disable"));
    Press("Potions/Slot_0");
    EXPECT_EQ(CountRequests(), 1);
    ExpectAsOnTheServer(1001);
}

TEST_F(LevelPage, TheCapIsCelebratedOnceAndWastesNoPotion) {
    Show(5, Page::Level, R"({"heroes":{"5":{"level":18}}})");
    Hold("Potions/Slot_3", 1.5f);
    AwaitAnswer();
    EXPECT_THAT(bus.Payloads(Call_Popup_ShowToast),
                testing::ElementsAre(Any("+20,000 experience"), Any("From level 18 to level 20!"),
                                     Any("The level cap has been reached.")));
    EXPECT_EQ(bus.Count(Event_CharacterInfo_ZovurariDataLevelUp), 1);
    EXPECT_EQ(bus.Count(Call_Audio_Voice_One), 1);

    // A press at the cap adds a fourth toast but takes no potion: 24 are left both before and
    // after it.
    Press("Potions/Slot_3");
    EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 4);
    EXPECT_EQ(game->User()->GetItemCount(1004), 24);
    ExpectAsOnTheServer(1004);
}

TEST_F(LevelPage, ASecondLevelIsNotWrittenOverTheFirst) {
    Show(5, Page::Level);
    for (int level = 0; level < 2; ++level) {
        Send(Event_CharacterInfo_ZovurariDataLevelUp);
        StepSeconds(0.5f);
    }
    // The second effect takes the place of the first, even half a second later.
    EXPECT_EQ(FindActive("LevelUpEffect2")->GetChildCount(), 1);
}

TEST_F(LevelPage, ARefusalPutsLevelAndPotionsBackToTheLastAnswer) {
    Show(5, Page::Level);
    Tap("Potions/Slot_1");
    AwaitAnswer();
    const int level = hero->Level;

    Refuse("/heroes/5/consumable");
    Hold("Potions/Slot_1", 0.7f);
    // The level rises before the server has agreed, which is what the refusal has to undo.
    EXPECT_GT(hero->Level, level);
    AwaitAnswer();
    EXPECT_EQ(hero->Level, level);
    ExpectAsOnTheServer(1002);

    stage->PressBack();
    Tap("Potions/Slot_1");
    AwaitAnswer();
    // Two of 25 are gone, one for each accepted tap; the refused hold cost nothing.
    EXPECT_EQ(game->Server.GetNumber("items/1002"), 23);
}

TEST_F(LevelPage, PotionsOfAHoldAreSentWhenAnotherCharacterComes) {
    Show(5, Page::Level);
    PressOn("Potions/Slot_0");
    StepSeconds(0.4f);
    Send(Event_CharacterInfo_ZovurariData, game->User()->GetZovurari(2));
    AwaitAnswer();
    ReleasePointer();
    // Two potions were fed in 0.4 seconds, and the change of character sent them for character 5,
    // not for the new one.
    EXPECT_EQ(game->Server.GetNumber("items/1001"), 23);
    EXPECT_EQ(hero->Exp, game->Server.GetNumber("heroes/5/exp"));
}

TEST_F(LevelPage, OnlyARunningTutorialFeedsOneSmallPotion) {
    Show(5, Page::Level);
    Send(Call_Tutorial_UserPotion);
    EXPECT_EQ(game->User()->GetItemCount(1001), 25);

    TutorialDataManager::Instance()->IsTutorialPlay = true;
    Send(Call_Tutorial_UserPotion);
    AwaitAnswer();
    EXPECT_EQ(game->Server.GetNumber("items/1001"), 24);
    EXPECT_EQ(CountRequests(), 1);

    game->User()->SetItem(1001, 0);
    Send(Event_InfoUpdate_UserData, game->User());
    Send(Call_Tutorial_UserPotion);
    // No answer is expected here, so a few frames are stepped instead of waiting for one.
    StepFrames(5);
    EXPECT_EQ(CountRequests(), 1);
}
