/*
 * Takes one companion through level, awakening, equipment, enchanting, skill and rebirth in a
 * single sitting, and then follows a potion from the bag to the page that uses it. Nearly every
 * step is a Visit, which names the button to tap and the widget that proves the next page is
 * there. The steps build on one another, so one that is left out or moved changes what the later
 * pages show.
 */
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/skills/Data_Skill.h"
#include "tests/support/Differences.h"
#include "tests/tour/Tour.h"

namespace {

// The awaited widget can appear while its page is still moving, so 0.8 seconds are added before
// the next tap or picture.
void Visit(const String& button, const String& awaited) {
    Tap(button);
    WaitFor(awaited);
    StepSeconds(0.8f);
}

} // namespace

TEST_F(Tour, GrowingACompanion) {
    EnterLobby();
    Visit("Dock/Companions", "Cards/Slot_0");
    Look("list");
    LookOnOtherScreens("list");
    Visit("SortType", "hero_sort_level");
    Visit("Cards/Slot_1", "Page1");
    // Fatal on a mismatch, as all that follows is about this companion, and the slot it stands in
    // depends on the sorting.
    ASSERT_EQ(TextOf("Nameplate/Name"), "Rowan");
    Look("stats");
    LookOnOtherScreens("stats");

    Visit("LevelTab", "Potions");
    // The slot is held rather than tapped: half a second up to the picture and at least one more
    // after it. The level is read only once the finger is off and three seconds have passed.
    PressOn("Potions/Slot_3");
    StepSeconds(0.5f);
    Look("level-up");
    StepSeconds(1);
    ReleasePointer();
    StepSeconds(3);
    WaitFor("Potions");
    EXPECT_EQ(TextOf("Page2/Level"), "30");

    Visit("AwakenTab", "AwakenButton");
    Look("awakening");
    Visit("AwakenButton", "Column/Close");
    StepSeconds(0.6f);
    Look("awakened");
    WaitFor("Column/Close");
    Visit("Column/Close", "PopupClose");
    Look("what-has-opened");
    Visit("PopupClose", "AwakenButton");

    Visit("EquipmentTab", "BestStone");
    Visit("BestStone", "Cancel/Window");
    Look("equipment");
    Visit("Enhance", "DirectionEquipmentSlot");
    Look("at-the-anvil");
    WaitFor("SucceedFx");
    StepSeconds(0.4f);
    Look("enhanced");
    Visit("Popup/Close", "Enhance");
    EXPECT_EQ(TextOf("MainPiece/Level"), "+4");

    Visit("Enchants/Enable", "Heads/Slot_0");
    Visit("Heads/Slot_0", "Heads/Slot_0/Selected");
    Visit("Work/BestStone", "Work/Cancel/Window");
    Look("enchanting");
    Visit("Apply", "DirectionEquipmentSlot");
    Look("in-the-circle");
    WaitFor("SucceedFx");
    StepSeconds(0.4f);
    Visit("Popup/Close", "Heads/Slot_0/Applied");
    Visit("PopupClose", "Enhance");
    Look("enchanted");

    Visit("SkillTab", "Train");
    // The whole text has to match: digits, dots and slashes with one percent sign at the end, such
    // as "12.5%".
    EXPECT_THAT(TextOf("Value1/NextStatValue"), testing::MatchesRegex("[0-9./]+%"));
    Look("skills");
    Visit("Train", "Button_Close");
    Look("trained");
    Visit("Button_Close", "Train");

    Visit("RebirthTab", "RebirthButton");
    Look("rebirth");
    Visit("RebirthButton", "Column/Close");
    StepSeconds(0.6f);
    Look("reborn");
    WaitFor("Column/Close");
    Visit("Column/Close", "RebirthButton");

    // The latest user data that went over the bus shows what the game itself believes, whereas
    // Differences sets the game against the server.
    const auto user = _game.bus.Last(MessageID::Event_InfoUpdate_UserData).As<Data_User>();
    EXPECT_EQ(user->GetZovurari(1)->Awaken, 3);
    EXPECT_EQ(user->GetZovurari(1)->Active1Skill->Level, 4);
    EXPECT_THAT(Differences(_game), testing::IsEmpty());

    Visit("WindowBack", "Cards");
    PressKey(KeyCode::Escape);
    WaitFor("Dock");
}

TEST_F(Tour, FromTheBagToWhereAPotionIsUsed) {
    EnterLobby();
    Visit("Dock/Bag", "Grid/Slot_0");
    Look("materials");
    LookOnOtherScreens("materials");
    Visit("SorvelTab", "Grid/Slot_0");
    Look("pieces");
    Visit("UseTab", "Grid/Slot_0");
    Visit("UsesTab", "UseNaviList");
    Visit("UseNaviList/Slot_0", "Potions");
    EXPECT_EQ(TextOf("Page2/Level"), "28");
    Look("level-page");
    Visit("Following", "Potions");
    // The next companion opens on the same tab, so only the name tells that the page has changed.
    EXPECT_NE(TextOf("Nameplate/Name"), "Rowan");
}
