/*
 * Opens screens with sample data, taps until a panel lies open inside, and checks that the back
 * key takes the panel first and the screen only with the next press.
 */
#include "tests/support/OfflineScreen.h"
#include "tests/support/ScreenSamples.h"

using CoveredScreen = OfflineScreen;

TEST_F(CoveredScreen, TheBackKeyClosesItsPanelFirst) {
    const struct {
        const char* screen;
        std::vector<String> taps; // that open the panel
        const char* panel;
    } cases[] = {
        {WindowUIName::InfoGuild, {"Slot_1/Modify"}, "MemberSetting"},
        {WindowUIName::Team_Main, {"Place1/TeamEditButton"}, "CharacterEdit"},
        {WindowUIName::Team_Main, {"Place1/TeamEditButton", "Move"}, "BlurBackGround"},
        {WindowUIName::Team_Main, {"Strip/Slot_4"}, "BlurBackGround"},
        {WindowUIName::Recruit, {"Slot2"}, "Recipe"},
        {WindowUIName::Workshop_Main, {"RuneTab", "Column1/Rune"}, "CloseRune"},
        {WindowUIName::Story, {"ListChapter/Slot_0"}, "StoryWindow"},
        {WindowUIName::AstroneDungeon, {"Treasure"}, "ListStage"},
    };
    // The bag stays at the bottom for the whole loop, so a case starts and ends with one screen.
    // The count of 2 after the first press proves that only the panel went.
    stage.Open(WindowUIName::Bag);
    for (const auto& [screen, taps, panel] : cases) {
        SCOPED_TRACE(panel);
        stage.Open(screen, ScreenSample::For(screen, user));
        for (const String& tap : taps) Click({tap});
        EXPECT_TRUE(IsShown(panel));
        stage.PressBack();
        EXPECT_FALSE(IsShown(panel));
        EXPECT_EQ(stage.GetScreens().Count(), 2);
        stage.PressBack();
        EXPECT_EQ(stage.GetScreens().Count(), 1);
    }
}
