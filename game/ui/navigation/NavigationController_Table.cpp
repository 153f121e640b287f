// How each place is reached.

#include "game/ui/navigation/NavigationController.h"

#include "engine/object/Enum.h"
#include "game/core/GameDefine.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/tables/Type_Affiliation.h"
#include "game/ui/navigation/UIStage_List_WorldInfo.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

using Name = WindowUIName;
using Lock = Type_Contents;
using Messages = List<ScreenMessage>;

// With this, a shown window of the route's name counts as arrival.
constexpr bool Screen = false; // the place is the screen, however it was opened
constexpr bool Tab = true;     // the place is somewhere within the screen

// One row of the table. Rows are filled by position, so the order of the members matters, and
// those after the window may be left out. `messages` holds only what follows the opening of the
// window: BuildTable puts the opening before it and the end of the navigation after it.
struct Route {
    Type_Navigation id;
    const char* window;
    bool nickName = Screen;
    Messages messages = {};
    Lock lock = Lock::None;
    const char* awaited = nullptr; // if not the window
};

/// Arrives so many frames after the window has been made.
ScreenMessage Late(int frames, MessageID id, const Any& data = nullptr) {
    // Each frame of delay is one more wrapper. Late(2, X, d) turns into Late(1,
    // Call_Message_Delay, {X, d}), and that into a Call_Message_Delay holding a Call_Message_Delay
    // holding X with d. Zero frames give the bare message. The count must not be negative, since
    // the recursion ends only at zero.
    return frames == 0 ? ScreenMessage{id, data}
                       : Late(frames - 1, Call_Message_Delay, New<Msg_DeliveryData>(id, data));
}

// All these targets share the shop window, so they are marked Tab: a player who stands on one tab
// can still be taken to another.
Route ShopTab(Type_Navigation id, UIShopWindow_Tap tab) {
    return {id, Name::Shop, Tab, {{Event_Shop_Click_Tap, tab}}};
}

/// The character is chosen at each move.
Route CharacterTab(Type_Navigation id, UICharacterInfoTap_Tap tab) {
    // The popup opens a frame after the window below it, gets its character a frame later and its
    // tab last. The character's payload is null here; SetMessage can reach it through the two
    // delays.
    const Messages messages = {Late(1, Call_UI_Push_Popup, Name::CharacterInfo),
                               Late(2, Event_CharacterInfo_ZovurariData)};
    if (tab != UICharacterInfoTap_Tap::None) messages.Add(Late(3, Event_CharacterInfo_ChangedTap, tab));
    // The window that is opened and the one that is awaited differ: the curtain waits for the
    // popup, not for the window below it.
    return {id, Name::CharacterManagement, Tab, messages, Lock::None, Name::CharacterInfo};
}

Route RuneBoard(Type_Navigation id, Type_Affiliation affiliation) {
    // The page comes first, and the board within that page is picked a frame later.
    const Messages messages = {{Event_Workshop_ChangedTap, UIWorkshopTap_Tap::Affiliation},
                               Late(1, Event_Workshop_Affiliation_Click_Tap, affiliation)};
    return {id, Name::Workshop_Main, Tab, messages, Lock::AffiliationResearch};
}

Route StageList(Type_Navigation id, int worldID) {
    // Made once, when the table is built, and used as the payload again at later moves, so a
    // receiver must not change it.
    const auto world = New<UIStage_List_WorldInfo>();
    world->WorldID = worldID;
    return {id, Name::Stage, Tab, {{Event_StageLobby_Enter, world}}};
}

// The lock is a parameter because the tabs do not share one: Ether has its own, while Treasure and
// Fountain open together.
Route Dungeon(Type_Navigation id, UIAstroneDungeon_List_TapAstrone tab, Lock lock) {
    return {id, Name::AstroneDungeon, Screen, {{Event_AstroneDungeon_ChangedTap_Immedi, tab}}, lock};
}

std::vector<Route> AllRoutes() {
    using enum Type_Navigation;
    using Shelf = UIShopWindow_Tap;
    using Page = UICharacterInfoTap_Tap;
    using Pass = UILustrelPass_Button_Tap_Tap;
    using Cave = UIAstroneDungeon_List_TapAstrone;
    const ScreenMessage grinder = {Event_Workshop_ChangedTap, UIWorkshopTap_Tap::ZovurariGrind};
    // This trade is reached over the PvP window: the popup is opened first, and a frame later it
    // is told which list to show.
    const Messages arenaTrade = {Late(1, Call_UI_Push_Popup, Name::ShopPopup),
                                 Late(2, Event_Shop_Popup_Set_Type, UIShopWindow_Trade_ListCommon_TradeType::Arena)};
    const Messages tokenTrade = {{Event_Shop_Click_Tap, Shelf::Token},
                                 Late(1, Call_UI_Push_Popup, Name::ShopTokenTradePopup)};
    const Messages achievements = {Late(1, Event_Achievement_Click_Tap, UIAchievement_Tap::Tap2_Achievemnet)};

    // What a row leaves out keeps the defaults of Route: no nickname, no further messages, no
    // lock, and the window itself is awaited. World_Tower writes out `Screen` and `{}` only to get
    // to its lock.
    return {
        {Shop, Name::Shop},
        {Shop1, Name::Shop},
        ShopTab(Shop_Package, Shelf::Package),
        ShopTab(Shop_Booster, Shelf::Bosster),
        ShopTab(Shop_Comet, Shelf::StarLight),
        {Shop2, Name::Shop},
        ShopTab(Shop_TradeCenter_Randomshop, Shelf::Random),
        ShopTab(Shop_TradeCenter_SorvelAvatar, Shelf::Token),
        {Shop_TradeCenter_PvP, Name::PvP, Tab, arenaTrade},
        {Shop_TradeCenter_Exchange, Name::Shop, Tab, tokenTrade},
        {Shop_TradeCenter_Guild, Name::Guild, Tab, {Late(1, Call_Guild_Shop)}},
        ShopTab(Shop_Locker_Storage, Shelf::Locker),
        {SorvelManagement, Name::CharacterManagement},
        CharacterTab(SorvelManagement_Info, Page::None),
        CharacterTab(SorvelManagement_Info_Level, Page::Level),
        CharacterTab(SorvelManagement_Info_Skill, Page::Skill),
        CharacterTab(SorvelManagement_Info_Equipment, Page::Equipment),
        CharacterTab(SorvelManagement_Info_Equipment_Enchant, Page::Equipment),
        CharacterTab(SorvelManagement_Info_Awake, Page::Awaken),
        CharacterTab(SorvelManagement_TargetInfo_Awake, Page::Awaken),
        CharacterTab(SorvelManagement_TargetInfo_Rebirth, Page::Rebirth),
        {SorvelProduction, Name::Recruit},
        {Gacha, Name::Gacha},
        {Gacha_Normal, Name::Gacha},
        {Gacha_Custom, Name::Gacha},
        {Gacha_Limit, Name::Gacha},
        {Research, Name::Workshop_Main, Tab, {grinder}},
        {Research_Grind, Name::Workshop_Main, Tab, {grinder}},
        RuneBoard(Research_Affiliation_Rosemary, Type_Affiliation::Rosemary),
        RuneBoard(Research_Affiliation_Dornmark, Type_Affiliation::Dornmark),
        RuneBoard(Research_Affiliation_Fernsong, Type_Affiliation::Fernsong),
        RuneBoard(Research_Affiliation_Quorensa, Type_Affiliation::Quorensa),
        RuneBoard(Research_Affiliation_Tessarian, Type_Affiliation::Tessarian),
        {Collection, Name::Collection},
        {Bag, Name::Bag},
        {Achievement, Name::Achievement},
        {Achievement_Mission, Name::Achievement},
        {Achievement_Achievement, Name::Achievement, Screen, achievements},
        {Achievement_Daily, Name::LustrelPath, Screen, {Late(1, Event_LustrelPath_OnClick_Tap, Pass::Daily)}},
        {Achievement_Weekly, Name::LustrelPath, Screen, {Late(1, Event_LustrelPath_OnClick_Tap, Pass::Weekly)}},
        {World, Name::World},
        StageList(World_Local1, 1),
        StageList(World_Local2, 2),
        StageList(World_Local3, 3),
        StageList(World_Local4, 4),
        StageList(World_Local5, 5),
        {World_Tower, Name::PhantomTower, Screen, {}, Lock::Tower},
        {World_Dungeon, Name::AstroneDungeon, Screen, {}, Lock::DailyDungeon_Treasure_Fountain},
        Dungeon(World_Dungeon_Ether, Cave::Mine, Lock::DailyDungeon_Ether),
        Dungeon(World_Dungeon_Treasure, Cave::Treasure, Lock::DailyDungeon_Treasure_Fountain),
        Dungeon(World_Dungeon_Fountain, Cave::Health, Lock::DailyDungeon_Treasure_Fountain),
        {World_Search, Name::World, Tab, {{Event_World_Tab_Change, false}}, Lock::Search},
        {World_SearchReward, Name::SearchRewardLobby, Screen, {}, Lock::Search},
        {Event, Name::Event},
        {Mail, Name::Mail},
        {PvP, Name::PvP, Screen, {}, Lock::PvP},
        {Guild, Name::Guild, Screen, {}, Lock::Guild},
        {Lobby, Name::Lobby},
        {Lobby_MegaMenu, Name::Lobby, Screen, {{Call_MegaMenu_Show, nullptr}}},
        {PvP3vs3, Name::PvP3vs3},
        ShopTab(Shop_Meteor, Shelf::Meteor),
        StageList(HalloweenStage, GameDefine::WorldID_Halloween),
        {LobbyChange, Name::Lobby, Screen, {Late(1, Call_UI_Push_Popup, Name::LobbyChange)}},
        ShopTab(Shop_SpecialTrade, Shelf::Special),
        {UITest, Name::UITest},
        {LustrelPath, Name::LustrelPath},
        {Notice, Name::Notice},
        {Help, Name::Help},
        {Setting, Name::Setting},
        {Team, Name::Team_Main},
        {Story, Name::Story, Screen, {{Event_Story_FilterChange, UIStory_TabControl_StoryFilter::Main}}},
        {StageExit, ""},
    };
}

// Picks the message that opens the target's window. It goes by target, not by window:
// Achievement_Daily pushes the LustrelPath window, while the target LustrelPath opens the same
// window as a popup.
MessageID OpeningOf(Type_Navigation id) {
    using enum Type_Navigation;
    // The range takes in whatever the enum has between the two ends, so a value inserted there is
    // pushed as well.
    if ((id >= Achievement && id <= Achievement_Weekly) || id == Mail) return Call_UI_Push;
    if (id == LustrelPath || id == Notice || id == Help || id == Setting) return Call_UI_Push_Popup;
    return Call_UI_Set;
}

// Peels off the wrappers that Late adds, until the payload is no longer a message itself. For
// Late(2, X, d) it goes down two levels and returns the one with X.
Ref<Msg_DeliveryData> WithoutDelay(const Ref<Msg_DeliveryData>& message) {
    const auto inner = message->SendMessageData.As<Msg_DeliveryData>();
    return inner ? WithoutDelay(inner) : message;
}

} // namespace

void NavigationController::BuildTable() {
    for (const Route& route : AllRoutes()) {
        // Has to come before the messages are added: it creates the entry that AddNavigationInfo
        // looks up, and it puts the opening message at the head of the list.
        SetNavigationInfo(route.id, route.window, route.awaited, route.nickName, route.lock);
        // Added last, so that each target's list closes with the end of its navigation.
        route.messages.Add(Late(1, Event_Navigation_End));
        for (const auto& [id, data] : route.messages) AddNavigationInfo(route.id, id, data);
    }
}

void NavigationController::SetNavigationInfo(Type_Navigation navigation, const String& uiName,
                                             const String& checkUIName, bool nickName, Type_Contents content) {
    // A nickname is the name of the enum value. Shop_Package thus has the WindowName
    // "Shop_Package", though the window it opens and awaits is Name::Shop.
    const auto info = New<NavigationInfo>(nickName ? String(EnumName(navigation)) : uiName, content);
    const MessageID opening = OpeningOf(navigation);
    info->AddMessage(opening, uiName);
    // A target opened as a popup gets no awaited screen, and so is reached without the curtain.
    // For the others an empty `checkUIName` falls back on the window that is opened.
    if (opening != Call_UI_Push_Popup) info->SetShowCheckUIName(checkUIName.IsEmpty() ? uiName : checkUIName);
    _navigationeInfos.Set(navigation, info);
}

void NavigationController::AddNavigationInfo(Type_Navigation navigation, MessageID messageID, const Any& obj) {
    // A target without an entry is passed over silently.
    if (const auto info = _navigationeInfos.Get(navigation)) info->AddMessage(messageID, obj);
}

NavigationController::NavigationInfo::NavigationInfo(const String& windowName)
    : NavigationInfo(windowName, Lock::None) {}

NavigationController::NavigationInfo::NavigationInfo(const String& windowName, Type_Contents lockCheckContents)
    : WindowName(windowName), LockCheckContents(lockCheckContents) {}

void NavigationController::NavigationInfo::AddMessage(MessageID messageID, const Any& obj) {
    // The order of the calls is the order of the list, and the first entry must be the one that
    // opens the window.
    AddMessageInfos.Add(New<Msg_DeliveryData>(messageID, obj));
}

void NavigationController::NavigationInfo::SetShowCheckUIName(const String& uiName) {
    ShowCheckUIName = uiName;
}

void NavigationController::NavigationInfo::SetMessage(MessageID messageID, const Any& obj) {
    // Each entry is followed down through its delays before the next one is tried. For a
    // CharacterTab route, Event_CharacterInfo_ZovurariData is found in the third entry, below two
    // delays. Only the payload at that level is replaced, so the timing stays, and the new payload
    // remains in the table until it is set again. Without a match nothing changes.
    for (const Ref<Msg_DeliveryData>& outer : AddMessageInfos)
        for (auto message = outer; message; message = message->SendMessageData.As<Msg_DeliveryData>()) {
            if (message->SendMessageID != messageID) continue;
            message->SendMessageData = obj;
            return;
        }
}

List<String> NavigationController::NavigationInfo::GetWindowNames() const {
    List<String> names;
    for (const Ref<Msg_DeliveryData>& outer : AddMessageInfos) {
        // Delays are removed first, as a popup may be wrapped in one. A CharacterTab route gives
        // CharacterManagement and then CharacterInfo.
        const Ref<Msg_DeliveryData> message = WithoutDelay(outer);
        const MessageID id = message->SendMessageID;
        if (id == Call_UI_Set || id == Call_UI_Push || id == Call_UI_Push_Popup)
            names.Add(message->SendMessageData.ToString());
    }
    return names;
}
