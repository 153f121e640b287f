/*
 * Carries out requests to go to a place in the game: it checks them, closes a curtain where the
 * target calls for one, and posts the messages that open the target's windows. A request passes
 * from `OnMessage` to `ShowChangeAction`, waits in `_messageID` and `_messageData` until the
 * curtain is closed, and is taken up by `Goto`. `Deliver` then posts the windows, and `Complete`
 * opens the curtain once the awaited window is shown. Follow-up messages for unlocks and tutorials
 * wait in `_messageInfos` until `Event_Navigation_End`.
 */
#include "game/ui/navigation/NavigationController.h"

#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/messages/Msg_Navigation.h"
#include "game/core/scenes/SceneName.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/player/world/Data_World.h"
#include "game/tables/GuideTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/navigation/ContentOpening.h"
#include "game/ui/stack/UILoader.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

using Name = WindowUIName;
using Place = Type_Navigation;
using Page = UICharacterInfoTap_Tap;

// The character shown when a request names none, or one the player has no data for.
constexpr int FirstCharacterID = 1;

// Two places share the equipment page, so the table is searched for a pair of place and page, not
// by page alone.
constexpr std::pair<Place, Page> CharacterPages[] = {
    {Place::SorvelManagement_Info, Page::Stat},
    {Place::SorvelManagement_Info_Level, Page::Level},
    {Place::SorvelManagement_Info_Skill, Page::Skill},
    {Place::SorvelManagement_Info_Equipment, Page::Equipment},
    {Place::SorvelManagement_Info_Equipment_Enchant, Page::Equipment},
    {Place::SorvelManagement_Info_Awake, Page::Awaken},
    {Place::SorvelManagement_TargetInfo_Rebirth, Page::Rebirth},
};

// Tries the three message types first and a bare place last. Data of any other kind gives no
// value, and `OnMessage` then ignores the request.
std::optional<Place> PlaceOf(const Any& request) {
    if (const auto plain = request.As<Msg_Navigation>()) return plain->Navigation;
    if (const auto unlock = request.As<Msg_NavigationGotoUnlockContents>()) return unlock->Navigation;
    if (const auto tutorial = request.As<Msg_NavigationGotoTutorial>()) return tutorial->Navigation;
    return request.As<Place>();
}

/// 0 for a place that is no world's stage list.
int WorldOf(Place place) {
    // The offset from `Place::World` is used as the world's id, so reordering these enumerators
    // would change which world is checked.
    return place >= Place::World_Local1 && place <= Place::World_Local5 ? int(place) - int(Place::World) : 0;
}

Ref<Table_Contents_open_info> RowOf(Type_Contents content) {
    return Table_Manager::Instance()->GetData<Table_Contents_open_info>(GetContentRowID(content));
}

/// The row of a content that has yet to be opened, else none.
Ref<Table_Contents_open_info> FindUnopened(Type_Contents content) {
    // The entrance is left out by name because `GetContentRowID` would give it the fountain's row,
    // and the fountain would then be presented in its stead.
    if (content == Type_Contents::None || content == Type_Contents::Root_DailyDungeon_Treasure_Fountain) return nullptr;
    const auto row = RowOf(content);
    return row && !HasBeenOpened(row) ? row : nullptr;
}

bool HasFinishedWorld(const Data_User& user, int worldID) {
    // The last beginner stage stands for the whole world, which relies on the rows coming in stage
    // order. A world without such stages counts as finished; a last stage without player data does
    // not.
    const auto stages =
        Table_Manager::Instance()->GetDataList(&Table_Stage::world_id, worldID).FindAll([](const auto& row) {
            return row->stage_type == int(Type_Stage::Beginner);
        });
    if (stages.IsEmpty()) return true;
    const Ref<Data_Stage> last = user.GetStageData(stages.Last()->id);
    return last && last->IsCleared();
}

/// Always false.
bool Refuse(const String& reasonKey) {
    ShowToast(TextManager::GetText(reasonKey));
    return false;
}

/// The group arena's tutorial begins with the first team.
void PrepareScreenFor(int tutorialID) {
    if (tutorialID == ID_Tutorial::PvP3vs3) UIStateInfoManager::SetInfo(UIStateInfoManager::Key::PvP3vs3_Set, 0);
}

/// All messages but the first wait for the window that the first opens.
List<Ref<Msg_DeliveryData>> AsWindowWithArguments(const List<Ref<Msg_DeliveryData>>& messages) {
    List<Ref<Msg_DeliveryData>> wrapped;
    // Messages A, B and C become A, then B and C each wrapped in `Call_UI_MessageAfterPush`.
    for (const Ref<Msg_DeliveryData>& message : messages)
        wrapped.Add(wrapped.IsEmpty() ? message : New<Msg_DeliveryData>(Call_UI_MessageAfterPush, message));
    return wrapped;
}

} // namespace

void NavigationController::AwakeImpl() {
    MessageListener::AwakeImpl();
    BuildTable();
}

void NavigationController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_Scene_Load, Event_UI_Show, Event_UI_Showed, Event_Info_UserData, Call_Navigation_Goto,
                 Call_Navigation_GotoUnlockContents, Call_Navigation_GotoTutorial, Event_CharacterInfo_ChangedTap,
                 Event_ChangeAction_Showed, Event_Navigation_End});
}

void NavigationController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_Scene_Load:
        _currentSceneName = data.ToString();
        // The windows of the scene being left must no longer count as the player's present place.
        _preUIName = _currentUIName = "";
        return;
    // When an item's popup opens over the character screen, the popup becomes the current name and
    // the character screen the previous one. `IsAt` and `IsOnTab` depend on this pair.
    case Event_UI_Show: _preUIName = std::exchange(_currentUIName, data.ToString()); return;
    case Event_UI_Showed: return Complete(data.ToString());
    case Event_Info_UserData: _userData = data.As<Data_User>(); return;
    case Call_Navigation_Goto:
    case Call_Navigation_GotoUnlockContents:
    case Call_Navigation_GotoTutorial:
        if (const auto place = PlaceOf(data)) ShowChangeAction(*place, msgID, data);
        return;
    // Data of another type leaves the known page as it was.
    case Event_CharacterInfo_ChangedTap: _zovurariInfoTap = data.As<Page>().value_or(_zovurariInfoTap); return;
    case Event_ChangeAction_Showed: return Goto();
    case Event_Navigation_End: return SendMessageInfo();
    default: return;
    }
}

// The checks

bool NavigationController::IsMoveEnable(Type_Navigation navigation) {
    // Beyond answering, this may show a notice, send messages and free the input. It runs twice
    // for a move, in `ShowChangeAction` and again in `Goto`, because the state can change while
    // the curtain closes.
    if (IsOnTab(navigation)) {
        SendMessage(Event_Navigation_SamePlace);
        return false;
    }
    if (const int world = WorldOf(navigation); world > 0 && !MayEnterWorld(world)) return false;

    const Ref<NavigationInfo> target = _navigationeInfos.Get(navigation);
    // A place without an entry passes here, so callers have to test for the entry themselves.
    if (!target) return true;

    const bool toEvents = navigation == Place::Event;
    const bool overItem = _currentUIName == Name::ItemInfo;
    // Being there already means there is nothing to do, except for the events without an item's
    // popup on top: that request goes on, and in the lobby ends in a fresh fetch below.
    if (IsAt(target->WindowName) && (!toEvents || overItem)) return false;
    if (!MayUse(target->LockCheckContents)) return false;
    if (!std::ranges::all_of(target->GetWindowNames(), UILoader::CheckWindow)) return false;
    // The direct way is for other places, for requests from outside the lobby, and for those where
    // an item's popup is the current or previous window.
    if (!toEvents || !IsInLobbyScene() || overItem || _preUIName == Name::ItemInfo) return true;

    // The events' own controller fetches their data, and then opens the screen.
    SendMessage(Call_MegaMenu_Hide);
    SendMessage(Call_Event_Show_Net);
    return false;
}

bool NavigationController::IsOnTab(Type_Navigation navigation) const {
    // With an item's popup over the character screen on its level page, a request for
    // `SorvelManagement_Info_Level` is true here and one for the skill page is false.
    return _currentUIName == Name::ItemInfo &&
           (_preUIName == Name::CharacterInfo || _preUIName == Name::CharacterInfo_EquipmentEnchant) &&
           std::ranges::count(CharacterPages, std::pair(navigation, _zovurariInfoTap)) > 0;
}

/// An item's popup counts as a part of the screen below.
bool NavigationController::IsAt(const String& windowName) const {
    return _currentUIName == windowName || (_currentUIName == Name::ItemInfo && _preUIName == windowName);
}

bool NavigationController::IsInLobbyScene() const {
    return _currentSceneName == EnumName(SceneName::LobbyScene);
}

bool NavigationController::MayEnterWorld(int id) {
    const auto world = Table_Manager::Instance()->GetData<Table_World>(id);
    // A world without a row has no limit. Otherwise missing user data counts as a refusal, as does
    // a low level or an unfinished world before it.
    if (!world) return true;
    if (_userData && _userData->Level >= world->local_enter_level && HasFinishedWorld(*_userData, id - 1)) return true;
    return Refuse(world->limit_string);
}

bool NavigationController::MayUse(Type_Contents content) {
    if (content == Type_Contents::None || (_userData && _userData->IsEnableContents(content))) return true;
    ShowToast(GameUtil::GetTextCondtentLockNotice(content));
    // Frees the input here because `ShowChangeAction`, when refused, sees only to the curtain.
    SendMessageImmediate(Call_InputEvent_Unlock);
    return false;
}

bool NavigationController::MayTrade(Type_Navigation navigation) {
    if (navigation == Place::Shop_TradeCenter_PvP && FindUnopened(Type_Contents::PvP))
        return Refuse("popup_msg_shop_exchange_pvp");
    // Guild trade is free if the table has no guild row; otherwise the guild content must have
    // been opened and the player must belong to a guild.
    if (navigation != Place::Shop_TradeCenter_Guild || !RowOf(Type_Contents::Guild)) return true;
    if (!FindUnopened(Type_Contents::Guild) && _userData && !_userData->GuildName.IsEmpty()) return true;
    return Refuse("popup_msg_shop_exchange_guild");
}

// Answers the opposite way to `MayEnterWorld`: true means blocked, with the notice already shown.
// It reads the player's world data instead of the table, and a world missing there is not blocked.
bool NavigationController::CheckWorldLimit(int id) {
    const Ref<Data_World> world = _userData ? _userData->GetWorldData(id) : nullptr;
    if (!world) return false;
    const Ref<Data_World> before = id > 1 ? _userData->GetWorldData(id - 1) : nullptr;
    if (_userData->Level >= world->EnterLevel() && (!before || before->IsBeginnerAllCleared())) return false;
    // `Refuse` gives false, so this shows the notice and returns true.
    return !Refuse(world->LimitString());
}

// The move

void NavigationController::ShowChangeAction(Type_Navigation navigation, MessageID messageID, const Any& data) {
    const Ref<NavigationInfo> target = _navigationeInfos.Get(navigation);
    const auto unlock = data.As<Msg_NavigationGotoUnlockContents>();
    // Has to precede `IsMoveEnable`, which turns down a target that is already on screen and would
    // lose the unlock.
    if (unlock && target && IsAt(target->WindowName)) return UnlockHere(unlock);
    if (!IsMoveEnable(navigation) || !target) return OpenCurtainIfIdle();

    // Both are stored before `Goto` can run, since it takes the request from here. A newer request
    // replaces one still waiting.
    _messageID = messageID;
    _messageData = data;
    // Without a window name to wait for, nothing would tell when to open the curtain again, so the
    // move is made without one.
    if (target->ShowCheckUIName.IsEmpty()) return Goto();
    _holdsCurtain = true;
    SendMessage(Call_ChangeAction_Show);
}

/// What has opened has its entry on this very screen.
void NavigationController::UnlockHere(const Ref<Msg_NavigationGotoUnlockContents>& request) {
    _messageInfos.Clear();
    PrepareUnlock(request);
    // `SendMessageInfo` does nothing while this is true; it sets it back, so a later
    // `Event_Navigation_End` does not send the same messages twice.
    _messageInfoSend = false;
    SendMessageInfo();
    OpenCurtainIfIdle();
}

void NavigationController::Goto() {
    // Emptying `_messageID` also lets `OpenCurtainIfIdle` act, should the move be dropped further
    // on.
    if (std::exchange(_messageID, None) == None) return; // the curtain has closed for somebody else
    const Any request = std::exchange(_messageData, nullptr);

    _messageInfos.Clear();
    // An unlock, or a tutorial with an id, puts the input lock among its queued messages. A plain
    // request has no such queue and locks at once.
    if (const auto unlock = request.As<Msg_NavigationGotoUnlockContents>()) PrepareUnlock(unlock);
    else if (const auto tutorial = request.As<Msg_NavigationGotoTutorial>()) PrepareTutorial(tutorial);
    else SendMessageImmediate(Call_InputEvent_Lock);

    const auto plain = request.As<Msg_Navigation>();
    // `PlaceOf` has a value here, because `OnMessage` passes on only requests for which it found a
    // place.
    Goto(*PlaceOf(request), plain ? plain->Value : 0);
}

void NavigationController::PrepareUnlock(const Ref<Msg_NavigationGotoUnlockContents>& request) {
    _messageInfos.Add(Call_InputEvent_Lock, nullptr);
    _messageInfos.Add(Call_UI_Push_Popup, Name::ContentsUnlock);
    // At most one of the two follows the popup, the tutorial before the tooltip. Both wait for the
    // push, as the popup has to exist to receive them.
    if (request->TutorialID > 0)
        _messageInfos.Add(Call_UI_MessageAfterPush,
                          New<Msg_DeliveryData>(Call_ContentUnlock_SetTutorial, request->TutorialID));
    else if (request->Tooltip > 0)
        _messageInfos.Add(Call_UI_MessageAfterPush,
                          New<Msg_DeliveryData>(Call_ContentUnlock_SetTooltip, request->Tooltip));
    PrepareScreenFor(request->TutorialID);
    GameAnalyticsManager::Instance()->DesignEvent_Tutorial(request->TutorialID);
}

void NavigationController::PrepareTutorial(const Ref<Msg_NavigationGotoTutorial>& request) {
    // A tutorial outranks a tooltip; with neither id above 0 nothing is queued and the move is a
    // plain change of place.
    if (request->TutorialID > 0) {
        PrepareScreenFor(request->TutorialID);
        TutorialDataManager::Instance()->Set(request->TutorialID);
        TutorialDataManager::Instance()->Add(request->NextTutorialID);
        for (const MessageID id : {Call_InputEvent_Lock, Call_UI_Push_Tutorial, Call_Tutorial_TutorialStart})
            _messageInfos.Add(id, nullptr);
    } else if (request->TooltipID > 0) {
        _messageInfos.Add(Call_UI_Push_Popup, Name::Help);
        _messageInfos.Add(Call_UI_MessageAfterPush, New<Msg_DeliveryData>(Event_Help_Tab_Change, request->TooltipID));
    }
}

void NavigationController::Goto(Type_Navigation navigation, int value) {
    const Ref<NavigationInfo> target = _navigationeInfos.Get(navigation);
    // From here on a refusal goes through `Drop`, because the input may be locked and the curtain
    // closed.
    if (!IsMoveEnable(navigation) || !target) return Drop();

    // An unopened content takes over the move. If its row names no place, its popup shows where
    // the player is and the move ends.
    if (const auto content = FindUnopened(target->LockCheckContents)) {
        OpenContent(content);
        if (content->result_navigation < 1) return Drop();

        // The opening is a navigation of its own, which finds the curtain closed and opens it.
        return SendMessageImmediate(Call_InputEvent_Unlock);
    }
    if (!MayTrade(navigation)) return Drop();
    // After the table's check in `IsMoveEnable`, this applies the limits held in the player's own
    // world data.
    if (const int world = WorldOf(navigation); world > 0 && CheckWorldLimit(world)) return Drop();

    // Must run before `Deliver`, as it writes the character into the entry whose messages are
    // about to be posted.
    ChooseCharacter(navigation, value);
    Deliver(target);
}

void NavigationController::ChooseCharacter(Type_Navigation navigation, int value) {
    if (!_userData) return;
    const bool named = navigation == Place::SorvelManagement_TargetInfo_Awake ||
                       navigation == Place::SorvelManagement_TargetInfo_Rebirth;
    // A value of 7 for `SorvelManagement_TargetInfo_Awake` picks character 7 if the player has
    // data for it, else 1. Other places ignore the value.
    const int id = named && _userData->GetZovurari(value) ? value : FirstCharacterID;
    _navigationeInfos[navigation]->SetMessage(Event_CharacterInfo_ZovurariData, _userData->GetZovurari(id));
}

/// The input stays locked: the window stack frees it when it has shown the window.
void NavigationController::Deliver(const Ref<NavigationInfo>& target) {
    if (IsInLobbyScene()) {
        SendMessage(Call_Popup_HideAllPopup);
        SendMessage(Call_MegaMenu_Hide);
    }
    Post(AsWindowWithArguments(target->AddMessageInfos));
    // Arms `SendMessageInfo`, so that the end of this navigation sends what was prepared for it.
    _messageInfoSend = false;
    // Set before the call below, which would otherwise open the curtain while the window is still
    // on its way.
    _currentNavigationInfo = target->ShowCheckUIName.IsEmpty() ? nullptr : target;
    OpenCurtainIfIdle();
}

/// To the lobby scene, which is loaded first if need be.
void NavigationController::Post(const List<Ref<Msg_DeliveryData>>& messages) {
    if (IsInLobbyScene()) {
        for (const Ref<Msg_DeliveryData>& message : messages)
            SendMessage(message->SendMessageID, message->SendMessageData);
        return;
    }
    UIStateInfoManager::Remove(UIStateInfoManager::Key::Battle_Type);
    // A message already wrapped to wait for its window gains a second wrapping here: it waits for
    // the scene first, then for the window. The messages are handed over before the load is
    // requested.
    for (const Ref<Msg_DeliveryData>& message : messages) SendMessage(Call_Scene_MesssageAfterLoad, message);
    SendMessage(Call_Scene_Load, SceneName::LobbyScene);
}

void NavigationController::Complete(const String& shownName) {
    // Other windows shown on the way do not end the move.
    if (!_currentNavigationInfo || _currentNavigationInfo->ShowCheckUIName != shownName) return;
    // All three are cleared first, since a waiting request or an unfinished target would keep the
    // curtain closed.
    _messageID = None;
    _messageData = nullptr;
    _currentNavigationInfo = nullptr;
    OpenCurtainIfIdle();
}

void NavigationController::Drop() {
    // Undoes the lock that `Goto` may have set, as no window will appear to free the input.
    SendMessageImmediate(Call_InputEvent_Unlock);
    OpenCurtainIfIdle();
}

void NavigationController::OpenCurtainIfIdle() {
    if (_messageID != None || _currentNavigationInfo) return;
    // The flag limits this to a curtain closed by this controller, and clearing it sends the
    // request to open just once.
    if (std::exchange(_holdsCurtain, false)) SendMessage(Call_ChangeAction_Hide);
}

void NavigationController::SendMessageInfo() {
    if (std::exchange(_messageInfoSend, true)) return;
    for (const auto& [id, data] : _messageInfos) SendMessage(id, data);
}

void NavigationController::Move() {
    List<Ref<Msg_DeliveryData>> messages;
    for (const auto& [id, data] : _messageInfos) messages.Add(New<Msg_DeliveryData>(id, data));
    // In the lobby, the later messages wait for the window that the first opens. From another
    // scene they go without that wrapping, and `Post` holds each until the lobby has loaded.
    Post(IsInLobbyScene() ? AsWindowWithArguments(messages) : messages);
}
