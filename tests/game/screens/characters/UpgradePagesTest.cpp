/*
 * Covers awakening and rebirth of a character: the two pages, their result popups and the lists of
 * steps. The tests set up the player through Show or directly, send the update message where the
 * page is already open, and then press the upgrade button. Success is judged by texts, by the
 * sounds and dialogs logged on the bus, and by how many requests went out. The popup that holds
 * the input is tested frame by frame.
 */
#include "engine/ui/Pointer.h"
#include "game/content/audio/Audio.h"
#include "game/core/SaveManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/tables/CharacterTables.h"
#include "tests/game/screens/characters/CharacterPages.h"
#include "tests/support/Tables.h"

using enum MessageID;

namespace {

const ScreenSample samples[] = {
    {WindowUIName::CharacterInfo_AwakeInfo, WithCharacter(Event_CharacterInfo_AwakenInfo)},
    {WindowUIName::CharacterInfo_RebirthInfo, WithCharacter(Event_CharacterInfo_RebirthInfo)},
    {WindowUIName::CharacterInfo_Upgrade_AwakeResult,
     WithCharacter(Event_CharacterInfo_Updage_AwakenResult_ZovurariInfo)},
    {WindowUIName::CharacterInfo_Upgrade_RebirthResult,
     WithCharacter(Event_CharacterInfo_Updage_RebirthResult_ZovurariInfo)},
};

class UpgradePages : public CharacterPages {
protected:
    // Compares whole payloads, so other effects played in between do not count.
    int CountSounds(Audio sound) const { return int(std::ranges::count(bus.Payloads(Call_Audio_PlayFX), Any(sound))); }
};

} // namespace

TEST_F(UpgradePages, NoAwakeningIsAskedForWhileAnythingIsLacking) {
    Show(2, Page::Awaken); // of the second house, whose essence is 11
    const Ref<Data_User> user = game->User();
    // The need is level 20, 3 essence and 2000 gold, and each row misses one of them by one. The
    // bus is not cleared between the rows, so goldDialogs is the total so far: 0, 0 and then 1.
    const struct {
        int level, essence, gold;
        const char* shown;
        int goldDialogs;
    } cases[] = {
        {19, 3, 2000, "MaxLevelNotcie", 0}, {20, 2, 2000, "AwakenButton/Disable", 0}, {20, 3, 1999, "Normal", 1}};
    for (const auto& [level, essence, gold, shown, goldDialogs] : cases) {
        hero->Level = level;
        user->SetItem(11, essence);
        user->Gold = gold;
        Send(Event_InfoUpdate_UserData, user);
        EXPECT_TRUE(IsShown(shown)) << shown;
        EXPECT_EQ(TextOf("Essence/Amount"), fmt::format("{}/3", essence));
        EXPECT_TRUE(IsShown("Stones/Slot"));
        EXPECT_FALSE(IsShown("Tears/Slot")) << "none are needed";
        Press("AwakenButton");
        EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_LackGold), goldDialogs);
    }
    EXPECT_EQ(CountRequests(), 0);
}

TEST_F(UpgradePages, WhatAnAwakeningOpensIsExplainedOnlyForTheFirstCharacter) {
    // Character 5 is raised to level 20 so that it can be awakened right after character 2.
    Show(2, Page::Awaken, R"({"heroes":{"5":{"level":20}}})");
    for (const int id : {2, 5}) {
        Send(Event_CharacterInfo_ZovurariData, game->User()->GetZovurari(id));
        Tap("AwakenButton");
        AwaitAnswer();
        EXPECT_TRUE(IsShown("Step1/Enable"));
        EXPECT_FALSE(IsShown("Step2/Enable"));
        Tap("Column/Close");
        StepSeconds(2.5f); // a lock springs open, and the help follows
        stage->Settle();
        // The help opens after the first awakening alone, so the second round may have no popup to
        // close.
        if (stage->GetScreens().Count() > 1) stage->PressBack();
        // The page asked for level 20 before the awakening and now starts from 25.
        EXPECT_EQ(TextOf("PrevLevel"), "Lv25");
    }
    // Two awakenings give two sounds and two voices but a single help, so the second round leaves
    // out nothing else.
    EXPECT_EQ(std::ranges::count(bus.Payloads(Call_UI_Push_Popup), Any(WindowUIName::ContentsUnlock)), 1);
    EXPECT_EQ(CountSounds(Audio::ui_effect_up_promotion), 2);
    EXPECT_EQ(bus.Count(Call_Audio_Voice_LastOne), 2);
}

TEST_F(UpgradePages, AResultHoldsTheInputForTwoSecondsWhoeverFreesIt) {
    Show(2, Page::Stat);
    // The popup is opened directly with a character already marked as awakened, so no request or
    // answer takes part in the timing.
    hero->Awaken = 1;
    OpenPopup(WindowUIName::CharacterInfo_Upgrade_AwakeResult,
              {{Event_CharacterInfo_Updage_AwakenResult_ZovurariInfo, hero}});
    StepSeconds(1);
    EXPECT_FALSE(Pointer::IsEnabled());
    // A release sent by somebody else after one second must not end the wait early.
    Send(Call_InputEvent_Unlock);
    StepFrames();
    EXPECT_FALSE(Pointer::IsEnabled());

    // A release in the very last frame must not leave a lock behind.
    for (int frame = 0; frame < 80; ++frame) {
        // Releasing in every frame makes sure that one release falls into the last frame of the
        // wait. The 80 frames are an upper bound, and the loop ends as soon as the pointer works.
        Send(Call_InputEvent_Unlock);
        StepFrames();
        if (Pointer::IsEnabled()) break;
    }
    // A few more frames show that the input stays free and is not locked again afterwards.
    StepFrames(3);
    EXPECT_TRUE(Pointer::IsEnabled());

    // The popup has played its sound once. Key A must do nothing with the setting at 0, which
    // keeps the count at 1, and repeat the show with it at 1, which makes 2.
    for (const int developer : {0, 1}) {
        SaveManager::SetInt(SaveManager::Key::Developer, developer);
        PressKey(KeyCode::A);
        StepFrames(3);
        EXPECT_EQ(CountSounds(Audio::ui_effect_up_promotion), 1 + developer);
    }
}

TEST_F(UpgradePages, ARebirthShowsItsRatesRoundedUpWithTheBonusesSoFar) {
    Show(1, Page::Rebirth); // base attack 176, reborn once, with one copy
    // A rate of 500 is 5 percent. The rate is taken from the row of the rebirth itself, while the
    // bonuses add up. Now that is 176 * 1.05 + 10 = 194.8, shown as 195, and next 176 * 1.10 + 10
    // + 20 = 223.6, shown as 224. The last row belongs to another grade and would stand out at
    // once if it were used.
    SetTable<Table_Breaking_limits>({"rebirth_grade,char_grade,attack_up,attribution,attribution_value", "1,3,500,1,10",
                                     "2,3,1000,1,20", "3,3,1500,0,0", "2,4,9000,1,900"});
    // The page was built with the former table, so it has to be told to calculate again.
    Send(Event_InfoUpdate_UserData, game->User());
    EXPECT_EQ(TextOf("Line1/PrevStatValue"), "195");
    EXPECT_EQ(TextOf("Line1/NextStatValue"), "224");

    Tap("RebirthButton");
    AwaitAnswer();
    EXPECT_EQ(TextOf("Column/Line1/NextStatValue"), "224");
    EXPECT_EQ(TextOf("Notice1"), "Base stats rise, Attack +20");
    EXPECT_TRUE(IsShown("Step2/Lit"));
    EXPECT_FALSE(IsShown("Step3/Lit"));
    EXPECT_EQ(CountSounds(Audio::ui_effect_up_awaken_star), 1);

    stage->PressBack();
    // The single copy is spent, so the next press must send nothing. The one request counted below
    // is that of the first rebirth.
    EXPECT_EQ(TextOf("Copy/Amount"), "0/1");
    EXPECT_FALSE(IsShown("RebirthNoticeBox"));
    Press("RebirthButton");
    EXPECT_EQ(CountRequests(), 1);
}

TEST_F(UpgradePages, TheLaddersMarkWhatIsReachedAndThePagesEndAtTheTop) {
    // Character 1 is in the middle of the rebirth ladder, and character 6 is at the top of both
    // ladders.
    Show(1, Page::Rebirth, R"({"heroes":{"1":{"rebirth":2},"6":{"rebirth":5,"awake":5}}})");
    Press("Page6/Steps");
    EXPECT_TRUE(IsShown("Step2/Enable"));
    EXPECT_EQ(TextOf("Step3/Disable/Text"), "Base stats rise, Critical Rate +3%");
    EXPECT_TRUE(IsShown("Who/Star4"));
    EXPECT_FALSE(IsShown("Who/Star3"));
    stage->PressBack();

    Press("AwakenTab");
    Press("Page5/Steps");
    EXPECT_TRUE(IsShown("Step2/Enable"));
    EXPECT_EQ(TextOf("Step3/Disable/Text"), "Unlocks enchanting");
    stage->PressBack();

    Press("RebirthTab");
    // Character 6 arrives while the rebirth page is open, so that page has to switch to its final
    // state, and the awakening page has to open in it.
    Send(Event_CharacterInfo_ZovurariData, game->User()->GetZovurari(6));
    EXPECT_TRUE(IsShown("Page6/Max"));
    EXPECT_FALSE(IsShown("RebirthButton"));
    Press("AwakenTab");
    EXPECT_TRUE(IsShown("MaxAwaken"));
    EXPECT_FALSE(IsShown("AwakenButton"));
    TakePicture("characters-fully-awake");
}
