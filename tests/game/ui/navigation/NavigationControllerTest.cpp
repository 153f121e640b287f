/*
 * Sends requests for places over the bus and checks what the navigation makes of them: which
 * screens stand, what those screens were told and which messages were sent on the way. Most tests
 * use Go, which waits until the curtain is open again; those that look into the middle of a move
 * use Send and StepUntil. Screens are kept from one request to the next within a test, so the
 * order of the cases matters. Locks, refusals, first visits and moves out of a battle each have
 * their own tests.
 */
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/messages/Msg_Navigation.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/player/world/Data_World.h"
#include "game/tables/GuideTables.h"
#include "game/ui/navigation/UIStage_List_WorldInfo.h"
#include "tests/game/ui/navigation/NavigationTest.h"
#include "tests/support/Tables.h"

using enum MessageID;
using testing::ElementsAre;

namespace {

using Place = Type_Navigation;

// Its logs are members of the derived class, so they start after the base constructor has opened
// the lobby.
class Navigation : public NavigationTest {
protected:
    /// Gives the screens that stand afterwards.
    std::string Go(const Any& request, MessageID id = Call_Navigation_Goto) {
        // Counts read after Go therefore concern its one request. `arguments` is not cleared here;
        // tests do that themselves where they need it.
        log.Clear();
        Send(id, request);
        Settle();
        return Screens();
    }

    // Meets the conditions on level, guild, tutorials and stages together, so that no place is
    // refused.
    void OpenEverything() {
        user->Level = 99;
        user->GuildName = "Wicks";
        tutorials->SetTutorials({1, 2, 3, 4, 5, 6, 7, 8, 9});
        // A stage with a PlayCount of 1 counts as cleared, which opens the worlds behind it.
        for (const auto& world : user->Worlds())
            for (const auto& stage : world->Stages) stage->PlayCount = 1;
    }

    /// What the screens have been told, as "Event_Shop_Click_Tap:Token".
    std::string Arguments() const {
        std::vector<std::string> lines;
        for (const BusLog::Delivery& message : arguments.All()) {
            // The payload's text is the default. The two payloads that are objects are replaced by
            // something readable, a world's number or a character's key, so a character and then a
            // tab read as "bramble Rebirth".
            String value = message.data.ToString();
            if (const auto world = message.data.As<UIStage_List_WorldInfo>()) value = std::to_string(world->WorldID);
            if (const auto character = message.data.As<Data_Character_Zovurari>()) value = character->ResourceKey();
            lines.push_back(value);
        }
        return fmt::format("{}", fmt::join(lines, " "));
    }

    // Takes no list of messages and records whatever passes, which lets tests use Ids to prove
    // that nothing else was sent.
    BusLog log;
    // Limited to the messages that tell a screen what to show.
    BusLog arguments{Event_Shop_Click_Tap,           Event_Shop_Popup_Set_Type, Event_CharacterInfo_ZovurariData,
                     Event_CharacterInfo_ChangedTap, Event_Workshop_ChangedTap, Event_Workshop_Affiliation_Click_Tap,
                     Event_LustrelPath_OnClick_Tap,  Event_StageLobby_Enter,    Event_AstroneDungeon_ChangedTap_Immedi,
                     Event_World_Tab_Change,         Event_Help_Tab_Change,     Call_ContentUnlock_SetTooltip,
                     Call_ContentUnlock_SetTutorial};
};

} // namespace

TEST_F(Navigation, EveryPlaceIsReachedWithTheCurtainOpenAndTheInputFree) {
    OpenEverything();
    for (const Place place : EnumValues<Place>()) {
        // Event asks for its data before it moves, and StageExit names no screen. Both are tested
        // further down.
        if (place == Place::Event || place == Place::StageExit) continue;
        // No place leads to UIA, so leaving it proves that a move took place.
        SetScreen("UIA");
        StepSeconds(0.2f);
        log.Clear();
        Send(Call_Navigation_Goto, place);
        // The end must be announced exactly once, with the curtain open and the input free in the
        // same frame.
        ASSERT_TRUE(StepUntil([&] {
            return log.Count(Event_Navigation_End) == 1 && !IsCovered() && Pointer::IsEnabled();
        })) << EnumName(place);
        EXPECT_NE(Screens(), "UIA") << EnumName(place);
    }
}

TEST_F(Navigation, OpensTheTargetsScreensAndTellsThemWhatToShow) {
    OpenEverything();
    // The first request is a plain int, which must work like the enum. The value 3 picks bramble
    // for a TargetInfo place, but the same 3 with SorvelManagement_Info_Skill still shows rowan.
    // Help comes last and lies over the screens of the case before it.
    const struct {
        Any request;
        const char* screens;
        const char* arguments;
    } cases[] = {
        {int(Place::Shop), "UIShop", ""},
        {Place::Shop_Package, "UIShop", "Package"},
        {Place::Shop_TradeCenter_Exchange, "UIShop UIShop_TradeToken", "Token"},
        {Place::Shop_TradeCenter_PvP, "UIPvP UIShop_popup", "Arena"},
        {New<Msg_Navigation>(Place::SorvelManagement_TargetInfo_Rebirth, 3), "UICharacterManagement UICharacterInfo",
         "bramble Rebirth"},
        {New<Msg_Navigation>(Place::SorvelManagement_TargetInfo_Rebirth, 57), "UICharacterManagement UICharacterInfo",
         "rowan Rebirth"},
        {New<Msg_Navigation>(Place::SorvelManagement_Info_Skill, 3), "UICharacterManagement UICharacterInfo",
         "rowan Skill"},
        {Place::Research_Affiliation_Quorensa, "UIWorkshop_Main", "Affiliation Quorensa"},
        {Place::World_Local3, "UIStage", "3"},
        {Place::HalloweenStage, "UIStage", "100"},
        {Place::World_Dungeon_Fountain, "UIAstrone_Dungeon", "Health"},
        {Place::World_Search, "UIWorld", "False"},
        {Place::Achievement_Weekly, "(UIWorld) UILustrelPass", "Weekly"},
        {Place::Help, "(UIWorld) UILustrelPass UIHelp", ""},
    };
    for (const auto& test : cases) {
        arguments.Clear();
        EXPECT_EQ(Go(test.request), test.screens);
        EXPECT_EQ(Arguments(), test.arguments) << test.screens;
    }
    // Go clears the log each time, so this looks at the last case alone, Help.
    EXPECT_EQ(log.Count(Call_ChangeAction_Show), 0) << "a popup needs no curtain";
}

TEST_F(Navigation, ScreensChangeBehindTheClosedCurtain) {
    Send(Call_Navigation_Goto, Place::SorvelManagement_Info);
    // Stops at the change of screens. By then the curtain must have reported itself closed, and
    // the input must still be off.
    ASSERT_TRUE(StepUntil([&] { return log.Count(Call_UI_Set) > 0; }));
    EXPECT_EQ(log.Count(Event_ChangeAction_Showed), 1);
    EXPECT_FALSE(Pointer::IsEnabled());
    ASSERT_TRUE(StepUntil([&] { return log.Count(Call_ChangeAction_Hide) > 0; }));
    // The upper of the two screens has been shown before the curtain starts to open.
    EXPECT_EQ(log.Last(Event_UI_Showed), Any("UICharacterInfo"));
}

TEST_F(Navigation, ARefusalIsToldAndLeavesThePlayerFree) {
    // Gets World_Local2 past the first check, so that it is refused only once the curtain is
    // closed. World_Local3 is still turned away in front of it.
    user->GetWorldData(1)->GetStages(Type_Stage::Beginner).Last()->PlayCount = 1;
    const struct {
        Place place;
        const char* reason;
        bool behindCurtain;
    } cases[] = {
        {Place::World_Tower, "opens_at_level%14", false},
        {Place::World_Local3, "world_3_locked", false},
        {Place::World_Local2, "world_2_locked", true}, // only the last stage before it is cleared
        {Place::Shop_TradeCenter_PvP, "popup_msg_shop_exchange_pvp", true},
        {Place::Shop_TradeCenter_Guild, "popup_msg_shop_exchange_guild", true},
    };
    for (const auto& test : cases) {
        EXPECT_EQ(Go(test.place), "UILobby");
        ExpectToast(test.reason);
        // The bool is compared as a number: one closing of the curtain, or none.
        EXPECT_EQ(log.Count(Call_ChangeAction_Show), test.behindCurtain) << test.reason;
    }

    EXPECT_EQ(Go(Place::StageExit), "UILobby") << "it names no screen";

    // The lobby is where the player already is, and 777 is no place. Neither causes a toast, a
    // curtain or any other message.
    for (const Any& pointless : {Any(Place::Lobby), Any(777)}) {
        Go(pointless);
        EXPECT_THAT(log.Ids(), ElementsAre(Call_Navigation_Goto));
    }
}

TEST_F(Navigation, APlaceWithoutItsScreensLeavesThePlayerWhereTheyWere) {
    content.Remove("UIShop_TradeToken");
    content.Remove("UIEvent");
    for (const SceneName scene : {SceneName::LobbyScene, SceneName::BattleStageScene})
        for (const Place place : {Place::Shop_TradeCenter_Exchange, Place::Event}) {
            // Tells only the controller, so the lobby screen stands in the battle case as well.
            EnterScene(scene);
            EXPECT_EQ(Go(place), "UILobby");
            // From a battle a move would normally load the lobby scene. It must not do so when the
            // target cannot be opened.
            EXPECT_EQ(log.Count(Call_Scene_Load), 0);
        }
}

TEST_F(Navigation, TheCurtainOpensWhateverHappensWhileItCloses) {
    Send(Call_Navigation_Goto, Place::Bag);
    // Arrives while the curtain for the same screen is still closing, so the move finds its target
    // already there.
    SetScreen("UIBag");
    Settle();
    EXPECT_EQ(stage.GetScreens().Last()->GetName(), "UIBag_2") << "made once only";

    Send(Call_Navigation_Goto, Place::Shop);
    // No frame passes between the two requests. The later one wins, and UIShop never appears.
    EXPECT_EQ(Go(Place::Help), "UIBag UIHelp");

    // A refused request does not make the controller forget the screen that it waits for.
    Send(Call_Navigation_Goto, Place::Shop);
    // Waits until the shop has been set, so that the refused request falls into the middle of the
    // move.
    ASSERT_TRUE(StepUntil([&] { return log.Count(Call_UI_Set) > 0; }));
    EXPECT_EQ(Go(Place::World_Tower), "UIShop");
}

TEST_F(Navigation, AScreenThatIsTappedInTheSameMomentDoesNotOpenToo) {
    // Both lambdas are wrapped in one Callback type, so that they can change places in the pairs
    // below.
    const Callback<void()> navigate(nullptr, [] { Send(Call_Navigation_Goto, Place::SorvelManagement_Info); });
    const Callback<void()> tap(nullptr, [] { OpenBehindCurtain("UICharacterInfo", {}); });
    for (const auto& [first, second] : {std::pair(navigate, tap), {tap, navigate}}) {
        SetScreen("UILobby");
        Settle();
        // The two calls share a frame. Whichever comes first, UICharacterInfo must stand only
        // once.
        first();
        second();
        Settle();
        EXPECT_EQ(Screens(), "UICharacterManagement UICharacterInfo");
    }
}

TEST_F(Navigation, AnItemsPopupCountsAsTheScreenBelow) {
    stage.OpenAsPopup("UICharacterInfo");
    // Puts the screen on the tab that the request asks for, which makes the request pointless.
    Send(Event_CharacterInfo_ChangedTap, UICharacterInfoTap_Tap::Awaken);
    stage.OpenAsPopup("UIItemInfo");
    Go(Place::SorvelManagement_Info_Awake);
    EXPECT_THAT(log.Ids(), ElementsAre(Call_Navigation_Goto, Event_Navigation_SamePlace));
    // A TargetInfo place moves even though the same tab is open.
    EXPECT_EQ(Go(Place::SorvelManagement_TargetInfo_Awake), "UICharacterManagement UICharacterInfo");

    for (const auto [screen, place] : {std::pair("UIShop", Place::Shop), {"UIEvent", Place::Event}}) {
        stage.Open(screen);
        stage.OpenAsPopup("UIItemInfo");
        Go(place);
        // Here not even Event_Navigation_SamePlace is sent.
        EXPECT_THAT(log.Ids(), ElementsAre(Call_Navigation_Goto));
    }
}

TEST_F(Navigation, TheEventsAreFetchedFirstUnlessAnItemLeadsThere) {
    Go(Place::Event);
    // The request ends with the call for the events; no screen opens yet. With UIItemInfo on top,
    // the second request opens UIEvent directly.
    EXPECT_THAT(log.Ids(), ElementsAre(Call_Navigation_Goto, Call_MegaMenu_Hide, Call_Event_Show_Net));
    stage.OpenAsPopup("UIItemInfo");
    EXPECT_EQ(Go(Place::Event), "UIEvent");
}

TEST_F(Navigation, TheFirstVisitOpensTheContent) {
    // A first visit goes to result_navigation, if there is one, and UIContentsUnlock opens over
    // it. With 0 there is no move, and it opens over the screens that stand.
    SetTable<Table_Contents_open_info>({"id,limit_type,limit_value,result_navigation,tooltip_id,enter_tutorial_id",
                                        "1,1,1,51,20,0", "5,1,1,0,0,0", "6,1,1,55,0,0", "7,1,99,0,0,0",
                                        "2,1,1,59,20,27"});
    EXPECT_EQ(Go(Place::World_SearchReward), "UIWorld UIContentsUnlock");
    // "False" was told to UIWorld, and 20 is the row's tooltip_id.
    EXPECT_EQ(Arguments(), "False 20");
    EXPECT_EQ(log.Count(Call_ChangeAction_Hide), 1) << "the curtain stays closed between the two moves";
    EXPECT_EQ(Go(Place::World_SearchReward), "UISearchRewardLobby");

    EXPECT_EQ(Go(Place::Guild), "UISearchRewardLobby UIContentsUnlock");
    EXPECT_EQ(Go(Place::Guild), "UIGuild");

    // The place of this opening is itself locked.
    EXPECT_EQ(Go(Place::World_Tower), "UIGuild");

    // Needed because Go leaves the earlier arguments in place.
    arguments.Clear();
    EXPECT_EQ(Go(Place::World_Dungeon), "UIPvP3vs3 UIContentsUnlock");
    // The row has both tooltip 20 and tutorial 27, and only the tutorial is passed on.
    EXPECT_EQ(Arguments(), "27");
    EXPECT_EQ(UIStateInfoManager::GetInfo(UIStateInfoManager::Key::PvP3vs3_Set), Any(0));
}

TEST_F(Navigation, AHelpPageOrATutorialFollowsOnce) {
    const auto request = New<Msg_NavigationGotoTutorial>();
    request->Navigation = Place::Bag;
    request->TooltipID = 12;
    EXPECT_EQ(Go(request, Call_Navigation_GotoTutorial), "UIBag UIHelp");
    EXPECT_EQ(Arguments(), "12");
    // A second end of a move must not open the page again.
    EXPECT_EQ(Go(nullptr, Event_Navigation_End), "UIBag UIHelp");

    // The same request is used again and still carries tooltip 12. The tutorial takes its place,
    // so no popup is pushed.
    request->Navigation = Place::Shop;
    request->TutorialID = 16;
    Send(Call_Navigation_GotoTutorial, request);
    ASSERT_TRUE(StepUntil([&] { return log.Count(Call_Tutorial_TutorialStart) > 0; }));
    EXPECT_TRUE(stage.scene->FindChild("UITutorial"));
    EXPECT_EQ(tutorials->CurrentTutorialID, 16);
    EXPECT_EQ(log.Count(Call_UI_Push_Popup), 0);
}

TEST_F(Navigation, FromABattleTheMessagesWaitForTheLobbyScene) {
    EnterScene(SceneName::BattleStageScene);
    // Stored to see that leaving the battle removes it.
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Battle_Type, 1);
    Send(Call_Navigation_Goto, Place::Shop_Meteor);
    ASSERT_TRUE(StepUntil([&] { return log.Count(Call_Scene_Load) > 0; }));
    EXPECT_EQ(log.Last(Call_Scene_Load), Any(SceneName::LobbyScene));
    EXPECT_FALSE(UIStateInfoManager::ContainsKey(UIStateInfoManager::Key::Battle_Type));
    // Nothing opens before the new scene is there.
    EXPECT_EQ(Screens(), "UILobby");

    // Plays the part of the scene loader and delivers the queued messages in their order.
    for (const Any& queued : log.Payloads(Call_Scene_MesssageAfterLoad))
        Send(queued.As<Msg_DeliveryData>()->SendMessageID, queued.As<Msg_DeliveryData>()->SendMessageData);
    Settle();
    EXPECT_EQ(Screens(), "UIShop");
    EXPECT_EQ(Arguments(), "Meteor");
}
