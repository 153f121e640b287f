/*
 * Builds small pieces of user interface from JSON text, taps them by path and checks where the
 * player ends up: locks over buttons, masks, global buttons, the mega menu and shortcut rows.
 * Tests change the shared `user` or swap a table, and the widgets learn of it through messages on
 * the bus. Results are read back as the list of open screens, the toasts and the recorded
 * messages. The last suite repeats one crowded window for several languages and takes pictures of
 * it.
 */
#include "engine/ui/RichLabel.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_Navigation.h"
#include "game/tables/GuideTables.h"
#include "game/ui/navigation/UICommonContentsLock.h"
#include "game/ui/navigation/UICommonItemNavigationList.h"
#include "game/ui/navigation/UIMegaMenu.h"
#include "tests/game/ui/navigation/NavigationTest.h"
#include "tests/support/Tables.h"

using enum MessageID;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Holds one lock entry at a time, so a path that begins with "Entry" means the latest one. Objects
// made with Place alone are not replaced.
class Entries : public NavigationTest {
protected:
    /// In front of the screens, and with the player's data.
    Ref<GameObject> Place(const std::string& keys) {
        // The outer braces are added here, so `keys` is the inside of a JSON object.
        const auto object = Instantiate(TemplateFrom("{" + keys + "}"), stage.scene);
        // Must follow Instantiate: the listener in NavigationTest answers with
        // Event_Info_UserData, which an object made later would not hear.
        Send(Call_Info_UserData);
        StepFrames();
        return object;
    }

    /// A button with a lock over it and a "Prize" that shows while it is open.
    void PlaceLock(const std::string& keys) {
        // Without this, the old and the new entry would share the name that the tap paths use.
        if (_entry) _entry->Destroy();
        // "Prize" starts inactive, so only the lock can bring it up. `keys` lands inside "Cover",
        // whose closing brace is added after it.
        _entry = Place(R"("name": "Entry", "look": "Button", "UIButtonMenu": {}, "+Prize": { "active": false },
                          "+Cover": { "look": "ContentLock", "whenOpen": ["Prize"], )" +
                       keys + "}");
    }

    /// The parts of that entry that are shown.
    std::string Look() {
        // Tests write to fields such as user->Level directly, so the change has to be announced
        // before the parts are looked at.
        Send(Event_InfoUpdate_UserData, user);
        std::vector<std::string> shown;
        // The order of this list fixes the order of the words in the result. A part that is
        // missing is left out just like an inactive one.
        for (const char* name : {"Window", "Lock", "OpenReady", "Prize"})
            if (const auto part = _entry->FindDescendant(name); part && part->IsActive()) shown.push_back(name);
        return fmt::format("{}", fmt::join(shown, " "));
    }

    void TapAndSettle(const String& path) {
        Tap(path);
        Settle();
    }

private:
    // Null until PlaceLock has run, which must therefore come before Look.
    Ref<GameObject> _entry;
};

// The parameter is the language that the texts are shown in.
class EntryPictures : public Entries, public testing::WithParamInterface<TextManager::Language> {};

} // namespace

TEST_F(Entries, ALockTellsItsConditionThenOpensOnceAndLetsTapsThrough) {
    PlaceLock(R"("content": "Tower")");
    EXPECT_EQ(Look(), "Window Lock");
    TapAndSettle("Entry/Cover/Window");
    ExpectToast("opens_at_level%14");

    // The very level that the toast named is enough. "OpenReady" means that the condition is met
    // but the lock still waits for its tap.
    user->Level = 14;
    EXPECT_EQ(Look(), "Window OpenReady");
    const BusLog log;
    TapAndSettle("Entry/Cover/Window");
    EXPECT_EQ(Screens(), "UIPhantomTower UIContentsUnlock");
    EXPECT_EQ(log.Last(Call_ContentUnlock_SetTooltip), Any(23));
    EXPECT_EQ(log.Count(Request_Net_Packet), 1) << "the server keeps the opening";
    EXPECT_EQ(Look(), "Prize");

    // The recorded request doubles as the server's answer.
    Send(Response_Net_Packet, log.Last(Request_Net_Packet));
    // With "Window" gone the tap reaches the button beneath, which puts UISetting on top.
    TapAndSettle("Entry");
    EXPECT_EQ(Screens(), "UIPhantomTower UIContentsUnlock UISetting");
}

TEST_F(Entries, ALockInTheVeryPlaceThatItOpensIsPresentedThere) {
    // The content opens in this screen, so no move takes place: UILobby stays in the list, whereas
    // the Tower's opening above replaced it.
    stage.Open("UIAstrone_Dungeon");
    user->Level = 10;
    PlaceLock(R"("content": "DailyDungeon_Ether")");
    const BusLog log;
    TapAndSettle("Entry/Cover/Window");
    EXPECT_EQ(Screens(), "(UILobby) UIAstrone_Dungeon UIContentsUnlock");
    EXPECT_EQ(log.Last(Call_ContentUnlock_SetTooltip), Any(25));
}

TEST_F(Entries, ALocksLookFollowsItsRow) {
    // The first row has limit_type 2 and limit_value 1011, the stage that is given a state just
    // below. Some contents have no row on purpose.
    SetTable<Table_Contents_open_info>(
        {"id,limit_type,limit_value", "1,2,1011", "2,1,12", "3,3,0", "5,1,99", "7,1,1", "8,1,12", "9,2,1012"});
    user->SetStageState(1011, 1);
    // Keys for the lock, then the parts expected to show. "Prize" alone means that the lock is
    // open without a tap.
    const std::pair<const char*, const char*> cases[] = {
        {R"("content": "Search")", "Window OpenReady"},
        {R"("content": "PvP3vs3")", "Window Lock"},
        {R"("content": "DailyDungeon_Ether")", "Window Lock"}, // an unknown kind of condition
        {R"("content": "Tower")", "Window Lock"},              // no row
        {R"("content": "Root_DailyDungeon_Treasure_Fountain")", "Prize"},
        {R"("content": "AutoPlay")", "Prize"},
        {R"("content": "PvP", "follows": true)", "Window Lock"},
    };
    for (const auto& [keys, look] : cases) {
        PlaceLock(keys);
        EXPECT_EQ(Look(), look) << keys;
    }
    // Still the entry of the last case, PvP with "follows".
    TapAndSettle("Entry/Cover/Window");
    ExpectToast("popup_msg_shop_exchange_pvp");

    // A lock that follows goes straight from "Window Lock" to "Prize", with no "OpenReady" and no
    // tap between.
    tutorials->SetTutorials({5, 7});
    EXPECT_EQ(Look(), "Prize");

    PlaceLock(R"("content": "Guild", "follows": true)");
    TapAndSettle("Entry/Cover/Window");
    ExpectToast("popup_msg_shop_exchange_guild");
    user->GuildName = "Wicks";
    EXPECT_EQ(Look(), "Prize");

    // Now the guild's name is stored before the lock is made, and the cover is not merely hidden
    // but no longer a child of the entry.
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::GuildName, user->GuildName);
    PlaceLock(R"("content": "Guild", "follows": true)");
    EXPECT_FALSE(FindActive("Entry")->FindChild("Cover"));
}

TEST_F(Entries, InABattleALockTakesThePlayerFromTheStart) {
    // Place is avoided because it would ask for the player's data; here Msg_BattleStageReady has
    // to be the source.
    const auto lock = Instantiate(TemplateFrom(R"({ "look": "ContentLock", "content": "AutoPlay" })"), stage.scene);
    const auto start = New<Msg_BattleStageReady>();
    start->UserData = user;
    Send(Call_Battle_Stage_Ready, start);
    StepFrames();
    EXPECT_FALSE(lock->FindChild("Window")->IsActive());
}

TEST_F(Entries, AMaskToastsItsTextIfItHasOne) {
    const BusLog toasts{Call_Popup_ShowToast};
    const auto mask = Place(R"("name": "Mask", "look": "LockMask")")->GetComponent<UICommonLockMask>();
    // Tapped once without a text. ElementsAre accepts exactly one toast at the end, so this tap
    // must stay silent.
    TapAndSettle("Mask");
    mask->text = "Not now";
    TapAndSettle("Mask");
    EXPECT_THAT(toasts.Payloads(Call_Popup_ShowToast), ElementsAre(Any("Not now")));
}

TEST_F(Entries, AGlobalButtonDoesNotOpenItsScreenOverItself) {
    Place(R"("look": "Across", "+Mail": { "look": "MailButton" }, "+Goals": { "look": "AchievementButton" },
             "+Menu": { "look": "MenuButton" })");
    // The second tap comes while the screen is already open and must not add another copy.
    for (int time = 0; time < 2; ++time) TapAndSettle("Goals");
    EXPECT_EQ(Screens(), "(UILobby) UIAchievement");
    Close();
    for (int time = 0; time < 2; ++time) TapAndSettle("Mail");
    EXPECT_EQ(Screens(), "UILobby UIMail");

    const BusLog menu{Call_MegaMenu_Show};
    stage.OpenAsPopup("UILobby_Change");
    // Opened only to be closed again, so that UILobby_Change returns to the top by a close rather
    // than by its own opening. The menu button does nothing there and works again once that popup
    // is closed too.
    stage.OpenAsPopup("UIA");
    Close();
    TapAndSettle("Menu");
    EXPECT_THAT(menu.Ids(), IsEmpty());
    Close();
    TapAndSettle("Menu");
    EXPECT_EQ(menu.Count(Call_MegaMenu_Show), 1);
}

TEST_F(Entries, TheMegaMenuShowsFreshBadgesAndClosesForAMove) {
    const auto menu = Place(R"("template": "UI/UIMegaMenu")")->GetComponent<UIMegaMenu>();
    // Checks first that the menu is closed, so each later call also proves that the step before
    // it, a tile, the close button or the back key, has closed it.
    const auto show = [&] {
        EXPECT_FALSE(menu->Window->IsActive());
        Send(Call_MegaMenu_Show);
        Settle();
    };
    // Changed after the menu was placed and without an announcement, so the mark appears only if
    // the menu looks again when it is shown.
    user->GiftCount = 1;
    show();
    EXPECT_TRUE(FindActive("Tiles/Mail/Mark"));
    TapAndSettle("Tiles/Bag");
    EXPECT_EQ(Screens(), "UIBag");

    show();
    EXPECT_TRUE(FindActive("Tiles/Team/WarningMark"));
    TapAndSettle("Frame/Close");
    show();
    // The back key is used up by the menu: UIBag beneath it stays open.
    stage.PressBack();
    EXPECT_EQ(Screens(), "UIBag");

    show();
    const BusLog log{Call_Navigation_Goto, Call_Corvane_Event};
    TapAndSettle("Tiles/Lobby");
    EXPECT_THAT(log.Ids(), ElementsAre(Call_Navigation_Goto, Call_Corvane_Event));
    EXPECT_EQ(Screens(), "UILobby");
}

TEST_F(Entries, AShortcutNamesItsPlaceAndTakesTheCharacterAlong) {
    const auto list = Place(R"("look": "ShortcutList")")->GetComponent<UICommonItemNavigationList>();
    // Empty pieces and "x" give no row, which leaves 20, 0 and 777 as rows 0, 1 and 2. Row 1 is
    // the shop, and 777 matches no place, so its label is empty.
    list->CreateNaviList(list->ParseNaviList("20##x#0#777"), 9, 3);
    StepFrames();
    const auto row = [&](int index) { return list->GetSlot(index).As<UICommonItemNaviationItem>(); };
    EXPECT_EQ(row(1)->NaviSiteLabel->GetText(), TextManager::GetText("place_shop"));
    EXPECT_TRUE(row(2)->NaviSiteLabel->GetText().IsEmpty());

    const BusLog log{Call_Navigation_Goto};
    TapAndSettle("Slot_0");
    // The 3 given to CreateNaviList travels along as the Value for the first row, while the shop's
    // row sends the bare place.
    EXPECT_EQ(log.Last(Call_Navigation_Goto).As<Msg_Navigation>()->Value, 3);
    TapAndSettle("Slot_1");
    EXPECT_EQ(log.Last(Call_Navigation_Goto), Any(Type_Navigation::Shop));

    // The rows must be gone at once, as no frame is stepped before the count.
    list->CreateNaviList({}, 9, 3);
    EXPECT_EQ(list->ContentWindow->GetGameObject()->GetChildren().Count(), 0);
}

TEST_F(Entries, ANavigationButtonRefusesTheShopsForRealMoney) {
    Place(R"("look": "Across",
        "+Bundles": { "look": "Button", "UICommonNaviation_Button": { "Navigation": "Shop_Package" } },
        "+Stars": { "look": "Button", "UICommonNaviation_Button": { "Navigation": "Shop_Meteor" } })");
    // The refusal belongs to the button: the controller itself does lead to Shop_Package when it
    // is asked directly.
    TapAndSettle("Bundles");
    ExpectToast("ui_tbt_navi_disable");
    EXPECT_EQ(Screens(), "UILobby");
    TapAndSettle("Stars");
    EXPECT_EQ(Screens(), "UIShop");
}

TEST_P(EntryPictures, HaveTextsThatFit) {
    // Comes before Place, so that the labels are made in the right language.
    TextManager::ChangeLanguage(GetParam(), false);
    tutorials->SetTutorials({1, 2});
    user->GiftCount = 2;
    const auto window = Place(R"(
        "look": "Window", "title": "ui_information",
        "/WindowHeader": {
            "+Buttons": {
                "look": "Across", "anchor": "right", "margin": 24, "size": [400, 64], "gather": [1, 0.5], "spacing": 10,
                "+A": { "look": "MonthRewardButton" }, "+B": { "look": "AchievementButton" }, "+C": { "look": "MailButton" },
                "+D": { "look": "OptionButton" }, "+E": { "look": "MenuButton", "warnings": ["TeamWarning"] },
            },
        },
        "+Places": { "look": "Panel", "size": [420, 330], "position": [-250, 0], "+List": { "look": "ShortcutList", "height": 248 } },
        "+Covered": {
            "look": "Down", "position": [250, 0], "size": [260, 330], "gather": 0.5, "spacing": 36,
            "+A": { "look": "SecondButton", "key": "place_tower",
                    "+Cover": { "look": "ContentLock", "content": "Tower", "shape": "UI/Kit#SecondButton" } },
            "+B": { "look": "SecondButton", "key": "place_arena",
                    "+Cover": { "look": "ContentLock", "content": "PvP", "shape": "UI/Kit#SecondButton" } },
            "+C": { "look": "SecondButton", "key": "place_shop",
                    "+Cover": { "look": "LockMask", "shape": "UI/Kit#SecondButton" } },
        },
        "/": { "+Menu": { "template": "UI/UIMegaMenu" } })");
    window->GetComponentInChildren<UICommonItemNavigationList>()->CreateNaviList({41, 7, 48, 20, 22, 55}, 6, 1);
    Send(Event_InfoUpdate_UserData, user);
    StepSeconds(0.25f);
    ExpectTextsFit();
    TakePicture("gallery-entries-" + EnumName(GetParam()));

    // The menu was in the scene from the start but closed, so the texts are measured a second time
    // now that its tiles show.
    Send(Call_MegaMenu_Show);
    StepSeconds(0.5f);
    ExpectTextsFit();
    TakePicture("gallery-mega-menu-" + EnumName(GetParam()));
}

// The language becomes the end of each test's name, as in HaveTextsThatFit/KO.
INSTANTIATE_TEST_SUITE_P(Gallery, EntryPictures,
                         testing::Values(TextManager::Language::CN, TextManager::Language::EN,
                                         TextManager::Language::KO),
                         [](const auto& test) { return EnumName(test.param).Str(); });
