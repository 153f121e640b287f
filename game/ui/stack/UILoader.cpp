/*
 * Turns open and close messages into changes of a stack of screens, spread over several frames. A
 * push locks the input, claims its arguments, waits for the curtain if there is one, covers the
 * old top, creates the new screen and shows it a frame later. A close takes the screen off the
 * list at once, while its object lives on until it is destroyed, and reveals the one below or
 * pushes a fallback. _windowList tells what is open, _windowPushTypes what still exists, and
 * _currentWindow lets a step that ends late see that another change has taken over.
 */
#include "game/ui/stack/UILoader.h"

#include "engine/anim/Skeleton.h"
#include "engine/anim/Tween.h"
#include "engine/files/Missing.h"
#include "engine/files/Resources.h"
#include "engine/object/Enum.h"
#include "engine/scene/Scenes.h"
#include "game/content/ResourceLoad.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/scenes/SceneName.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/ui/curtains/Curtain.h"
#include "game/ui/stack/UIDirection_Base.h"
#include "game/ui/stack/UIGlobalCanvas.h"
#include "game/ui/stack/WindowUIName.h"

namespace {

using Name = WindowUIName;

struct NamePair {
    const char* screen;
    const char* value;
};

constexpr NamePair PublisherEvents[] = {
    {Name::Shop, "open_mall"},
    {Name::Bag, "open_backpack"},
    {Name::Setting, "open_settings"},
    {Name::Collection, "open_book"},
    {Name::ShopTokenTradePopup, "change_coin"},
};

// Where the lobby scene goes when its last screen is closed. From all others it goes to the lobby.
constexpr NamePair WindowFallbacks[] = {
    {Name::AstroneDungeon, Name::World}, {Name::PhantomTower, Name::World},      {Name::FastMission, Name::World},
    {Name::Stage, Name::World},          {Name::SearchRewardLobby, Name::World},
};
constexpr NamePair PopupFallbacks[] = {
    {Name::AstroneDungeon, Name::World},
    {Name::PhantomTower, Name::World},
    {Name::FastMission, Name::World},
    {Name::CharacterInfo, Name::CharacterManagement},
};

/// These load many pictures, which are let go when the screen has gone.
constexpr const char* HeavyScreens[] = {
    Name::Story, Name::Collection,          Name::Stage,         Name::World, Name::Collection_CharacterInfo,
    Name::Gacha, Name::CharacterManagement, Name::CharacterInfo,
};

// The first matching row counts. The null default is how CreateWindow recognises a screen that has
// no event.
String LookUp(std::span<const NamePair> table, const String& screen, const String& otherwise = nullptr) {
    for (const NamePair& row : table)
        if (screen == row.screen) return row.value;
    return otherwise;
}

String TemplateOf(const Ref<GameObject>& window) {
    return UILoader::GetWindowName(window->GetName());
}

} // namespace

// Cuts at the last underscore, whatever follows it. A name without one stays whole, but a
// template's own name can be cut too: "UIShop_TradeToken" would become "UIShop". So it must be
// given an object's name.
String UILoader::GetWindowName(const String& checkName) {
    return checkName.Str().substr(0, checkName.Str().rfind('_'));
}

bool UILoader::CheckWindow(const String& windowName) {
    if (ResourceLoad::GetUI(windowName)) return true;
    Log::Info("There is no screen \"{}\"", windowName);
    return false;
}

String UILoader::GetTopScreen() {
    for (const Ref<UILoader>& loader : Scenes::FindComponents<UILoader>())
        if (!loader->_windowList.IsEmpty()) return loader->_windowList.Last()->GetName();
    return nullptr;
}

void UILoader::AwakeImpl() {
    MessageListener::AwakeImpl();
    if (ScreenFx) _curtain = New<Curtain>(ScreenFx);
}

// Goes by _windowPushTypes and not by the list, because a screen that is closing or was dropped
// has left the list while its object still exists.
void UILoader::OnDestroyImpl() {
    MessageListener::OnDestroyImpl();

    // What has moved to a canvas of the services would outlive the scene. Only a screen on the global one is meant to.
    for (const Ref<GameObject>& window : _windowPushTypes.Keys())
        if (window && !window->GetComponentInParent<UIGlobalCanvas>()) window->Destroy();
    if (_tutorial) _tutorial->Destroy();
}

void UILoader::AddMessageListener() {
    using enum MessageID;
    MessageListener::AddMessageListener();
    AddListener({Event_SceneChange_End, Call_UI_Set, Call_UI_Push, Call_UI_Push_Popup, Call_UI_Push_Tutorial,
                 Call_UI_Pop, Call_UI_Pop_Tutorial, Call_UI_Tutorial_MoveToGlobalCanvas,
                 Call_UI_Tutorial_MoveToLobbyCanvas, Call_BackKey_Back, Call_UI_MessageAfterPush});
}

void UILoader::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    using enum MessageID;
    MessageListener::OnMessage(msgID, sender, data);
    if (!GetGameObject()->IsActiveInTree()) return; // the scene lies under another, whose loader is meant

    switch (msgID) {
    case Event_SceneChange_End:
        if (data) _currentScene = data.ToString(); // the return to this scene carries no name
        break;
    case Call_UI_Set:
    case Call_UI_Push:
    case Call_UI_Push_Popup: return Open(msgID, data.ToString());
    case Call_UI_Pop:
        if (!IsInClosedWindow(sender)) PopTop(data.As<String>());
        break;
    case Call_BackKey_Back: return PopWindow(data.ToString());
    case Call_UI_MessageAfterPush:
        if (const auto delivery = data.As<Msg_DeliveryData>()) _deliveryQueue.Add(delivery);
        break;
    case Call_UI_Push_Tutorial: return PushTutorial();
    case Call_UI_Pop_Tutorial:
        if (_tutorial) std::exchange(_tutorial, nullptr)->Destroy();
        break;
    case Call_UI_Tutorial_MoveToGlobalCanvas: return MoveTutorial(Call_Canvas_MoveToGlobal);
    case Call_UI_Tutorial_MoveToLobbyCanvas: return MoveTutorial(Call_Canvas_MoveToLobby);
    default: break;
    }
}

// Opening

void UILoader::Open(MessageID request, const String& windowName) {
    // Screens are dropped only when the new one exists. Otherwise a wrong name would empty the
    // stack with nothing to take its place.
    if (request != MessageID::Call_UI_Push_Popup && ResourceLoad::GetUI(windowName)) {
        if (request == MessageID::Call_UI_Set) DropAllWindows();
        else DropTopIfSwappedFor(windowName);
    }
    PushWindow(request == MessageID::Call_UI_Push_Popup, windowName);
}

// The list is emptied now and the objects are destroyed after the delay, hence the copy. In
// between they count as closed: a late step of CoverWindow does not find them, and a close sent by
// one of their buttons is ignored.
void UILoader::DropAllWindows() {
    After(this, AddHideDuration, Clock::Game, [this, windows = _windowList.Copy()] {
        for (const Ref<GameObject>& window : windows) HideAndDestory(window, nullptr, true);
    });
    Announce(MessageID::Call_BackKey_AllUnregister);
    _windowList.Clear();
    // A close that is still under way compares this with its own screen in RevealBelow, and so
    // leaves the stack to the newer change.
    _currentWindow = nullptr;
}

/// The mail and the achievements lead to each other, and would pile up without end.
void UILoader::DropTopIfSwappedFor(const String& windowName) {
    if (_windowList.IsEmpty()) return;
    const Ref<GameObject> top = _windowList.Last();
    const bool swaps = (TemplateOf(top) == Name::Mail && windowName == Name::Achievement) ||
                       (TemplateOf(top) == Name::Achievement && windowName == Name::Mail);
    if (!swaps) return;

    // The replaced screen goes without an exit and without the hide events. What lies below it
    // stays and is current until the push has created its screen.
    After(this, AddHideDuration, Clock::Game, [this, top] { DestroyWindow(top); });
    _windowList.Remove(top);
    _currentWindow = _windowList.IsEmpty() ? nullptr : _windowList.Last();
    Announce(MessageID::Call_BackKey_Unregister, top->GetName());
}

// Takes one of three ways: a missing screen only gives up its claim and the lock, a popup or a
// loader without ScreenFx starts at once, and a window starts when the curtain has covered the
// view.
void UILoader::PushWindow(bool popup, const String& windowName) {
    Announce(MessageID::Call_InputEvent_Lock);
    // Claimed before the curtain closes, so that another push made in the meantime gets a queue of
    // its own.
    const Arguments arguments = ClaimArguments();
    if (!CheckWindow(windowName)) {
        Start(DropPush(arguments));
    } else if (popup || !ScreenFx) {
        Start(PushStep(popup, windowName, arguments));
    } else {
        ScreenIn({this, [=, this] { Start(PushStep(false, windowName, arguments)); }});
    }
}

// Gives back the claim of a push that comes to nothing. If it stayed, the next push would take the
// queue for another's and throw away arguments that were sent ahead of it.
Task UILoader::DropPush(Arguments arguments) {
    co_await NextFrame(); // the screen's messages follow the push
    TakeArguments(arguments);
    Announce(MessageID::Call_InputEvent_Unlock);
    SendMessage(MessageID::Call_ChangeAction_Hide); // whoever has closed the curtain waits for the screen in vain
}

// The first wait leaves time for arguments that are sent right after the push. The old top has to
// be covered before CreateWindow adds the new one, which is then the last. In the second wait the
// new screen may be closed again, so it is looked up before it is shown.
Task UILoader::PushStep(bool popup, String windowName, Arguments arguments) {
    co_await NextFrame();
    if (!_windowList.IsEmpty()) CoverWindow(_windowList.Last(), popup);
    const Ref<GameObject> window = CreateWindow(popup, windowName, arguments);
    co_await NextFrame();
    if (_windowList.Contains(window)) ShowWindow(window, false, false);
}

// What lies directly above decides after the delay, not what lay there at the call. With A at
// place 0, a popup at place 1 leaves A on and a window switches it off. If A is on top again or
// has left the list, nothing happens.
void UILoader::CoverWindow(const Ref<GameObject>& window, bool byPopup) {
    After(this, AddHideDuration, Clock::Game, [this, window] {
        const int place = _windowList.IndexOf(window);
        if (place >= 0 && _windowList.HasIndex(place + 1)) window->SetActive(_windowPushTypes[_windowList[place + 1]]);
    });
    // Under a popup the screen stays in view, so nobody is told that it is hidden.
    if (byPopup) return;
    Announce(MessageID::Event_UI_Hide, TemplateOf(window));
    Announce(MessageID::Event_UI_Hidden, TemplateOf(window));
}

Ref<GameObject> UILoader::CreateWindow(bool popup, const String& windowName, const Arguments& arguments) {
    if (const String event = LookUp(PublisherEvents, windowName); !event.IsNone())
        SendMessage(MessageID::Call_Corvane_Event, event);
    GameAnalyticsManager::Instance()->DesignEvent_UI(windowName);

    const String objectName = fmt::format("{}_{}", windowName, ++index);
    const Ref<GameObject> window = Instantiate(ResourceLoad::GetUI(windowName), GetGameObject(), objectName);
    _windowPushTypes.Set(window, popup);
    _windowList.Add(window);
    _currentWindow = window;
    _currentWindowPopup = popup;
    // The bottom screen is not registered, so the back key has no entry that would close it.
    if (_windowList.Count() > 1) Announce(MessageID::Call_BackKey_Register, objectName);

    Announce(MessageID::Call_Info_UserData);
    // The arguments can go out only now, when the screen exists and its listeners can be there. It
    // stays switched off afterwards until ShowWindow, which therefore forces its entrance.
    DeliverArguments(TakeArguments(arguments));
    window->SetActive(false);
    return window;
}

/// Pushes can overlap, as when the back key meets a tap. The earlier screen must not take what is meant for the later.
UILoader::Arguments UILoader::ClaimArguments() {
    // If push A has claimed the queue and push B comes before A has created its screen, B starts
    // an empty queue and A keeps the old one.
    if (std::exchange(_queueIsClaimed, true)) _deliveryQueue = {};
    return _deliveryQueue;
}

// Only the push that owns the current queue may reset it. An earlier one finds a newer queue here
// and leaves that and its claim alone.
UILoader::Arguments UILoader::TakeArguments(const Arguments& claimed) {
    if (claimed == _deliveryQueue) {
        _deliveryQueue = {};
        _queueIsClaimed = false;
    }
    return claimed;
}

void UILoader::DeliverArguments(const Arguments& arguments) {
    for (const Ref<Msg_DeliveryData>& delivery : arguments) {
        if (!MessageManager::Instance()->HasListener(delivery->SendMessageID))
            Missing::Reported(fmt::format("a listener for the argument {}", EnumName(delivery->SendMessageID)));
        Announce(delivery->SendMessageID, delivery->SendMessageData);
    }
}

// Serves new screens and revealed ones. A popup that stayed on under another gets no second
// entrance. Without a direction the screen is switched on here, with one that is left to Show. The
// input is unlocked when the entrance is through, or at once if there is none or it fails.
void UILoader::ShowWindow(const Ref<GameObject>& window, bool popWindow, bool showForce) {
    ScreenOut();
    const bool wasActive = window->IsActive();
    const Ref<UIDirection_Base> direction = popWindow && wasActive ? nullptr : window->GetComponent<UIDirection_Base>();
    const Callback<void()> finish(this, [this, window] {
        if (!_windowList.Contains(window)) return;
        Announce(MessageID::Event_UI_Showed, TemplateOf(window));
        Announce(MessageID::Call_InputEvent_Unlock);
    });

    if (!direction) window->SetActive(true);
    Announce(MessageID::Event_UI_Show, TemplateOf(window));
    // A listener of the message just sent may have closed the screen, and its entrance must not
    // start then.
    if (!_windowList.Contains(window)) return;

    // A direction that counts as shown would leave a covered screen switched off.
    if (!direction || !Guarded([&] { direction->Show(finish, showForce || !wasActive); })) finish();
}

// Closing

bool UILoader::IsInClosedWindow(const Any& sender) const {
    const auto button = sender.As<Component>();
    if (!button) return button.Readable(); // it has gone with its window
    // Climbs to the direct child of the loader's object, which is the screen. A sender outside the
    // loader ends at null and counts as not closed.
    Ref<GameObject> window = button->GetGameObject();
    while (window && window->GetParent() != GetGameObject()) window = window->GetParent();
    return window && !_windowList.Contains(window);
}

void UILoader::PopTop(const String& expected) {
    if (!_windowList.Contains(_currentWindow)) return; // there is none, or it is closing already
    const String name = _currentWindow->GetName();
    if (!expected.IsEmpty() && expected != name) return;
    Announce(MessageID::Call_BackKey_Unregister, name);
    PopWindow(name);
}

void UILoader::PopWindow(const String& checkName) {
    Announce(MessageID::Call_InputEvent_Lock);
    if (_windowList.IsEmpty() || _windowList.Last()->GetName() != checkName)
        return Announce(MessageID::Call_InputEvent_Unlock);

    // The screen leaves the list before the curtain or the exit begins, so a second request cannot
    // close it again. It stays current, which is how RevealBelow knows that nothing else has
    // happened since.
    const Ref<GameObject> window = _currentWindow = _windowList.Last();
    _windowList.Remove(window);
    if (!ScreenFx || _currentWindowPopup || _windowPushTypes[window]) HideAndDestory_CurrentWindow(window);
    else ScreenIn({this, [this, window] { HideAndDestory_CurrentWindow(window); }});
}

// A popup is through with its exit before the screen below takes over. _windowPushTypes still
// knows the closed screen here, since only DestroyWindow removes it.
void UILoader::HideAndDestory_CurrentWindow(const Ref<GameObject>& window) {
    if (_windowPushTypes[window])
        return HideAndDestory(window, {this, [this, window] { RevealBelow(window, true); }}, false);

    // The screen below does not wait for a window's exit.
    if (_windowList.IsEmpty()) After(this, 0, Clock::Game, [this, window] { HideAndDestory(window, nullptr, true); });
    else HideAndDestory(window, nullptr, false);
    RevealBelow(window, false);
}

void UILoader::RevealBelow(const Ref<GameObject>& closed, bool popup) {
    // An empty list here means that the newer change has yet to create its screen. The curtain
    // then stays closed until ShowWindow opens it.
    if (_currentWindow != closed) {
        // A later change has taken over, but may have been through before the transition was.
        if (!_windowList.IsEmpty()) ScreenOut();
        return;
    }
    _currentWindow = _windowList.IsEmpty() ? nullptr : _windowList.Last();
    // The copy is needed because ShowWindow takes a reference, and the listeners it calls may
    // change _currentWindow while it still works with its screen.
    if (_currentWindow) ShowWindow(Ref(_currentWindow), _windowPushTypes[_currentWindow], !popup);
    else if (_currentScene == EnumName(SceneName::LobbyScene)) PushFallback(TemplateOf(closed), popup);
    else Announce(MessageID::Call_InputEvent_Unlock);
}

// The way a screen was opened decides too: CharacterInfo leads to CharacterManagement when it was
// a popup, and to the lobby when it was a window.
void UILoader::PushFallback(const String& closedName, bool popup) {
    PushWindow(false, popup ? LookUp(PopupFallbacks, closedName, Name::Lobby)
                            : LookUp(WindowFallbacks, closedName, Name::Lobby));
    if (!popup && closedName == Name::SearchRewardLobby) SendMessage(MessageID::Event_World_Tab_Change, false);
}

// The order is fixed: hide event, exit, destruction, hidden event, callback. The name is taken
// first because the later steps need it when the object has been destroyed. An exit that fails
// counts as finished, or the screen would stay.
void UILoader::HideAndDestory(const Ref<GameObject>& window, const Callback<void()>& callBack, bool immediate) {
    const String windowName = TemplateOf(window);
    const Callback<void()> finish(this, [=, this] {
        DestroyWindow(window);
        Start(UnloadUnusedAssets(windowName));
        Announce(MessageID::Event_UI_Hidden, windowName);
        callBack();
    });

    // On a screen that is switched off an exit would never end.
    const bool playsExit = !immediate && window->IsActiveInTree();
    const Ref<UIDirection_Base> direction = playsExit ? window->GetComponent<UIDirection_Base>() : nullptr;
    Announce(MessageID::Event_UI_Hide, windowName);
    if (!direction || !Guarded([&] { direction->Hide(finish); })) finish();
}

void UILoader::DestroyWindow(const Ref<GameObject>& window) {
    _windowPushTypes.Remove(window);
    if (window) window->Destroy();
}

Task UILoader::UnloadUnusedAssets(String windowName) {
    co_await NextFrame();
    if (std::ranges::any_of(HeavyScreens, [&](const char* heavy) { return windowName == heavy; }))
        Resources::ReleaseUnused();
}

// The transition

void UILoader::ScreenIn(const Callback<void()>& whenCovered) {
    _whenCovered.Add(whenCovered);
    if (_whenCovered.Count() > 1) return;
    _curtain->Close({this, &UILoader::OnCovered});
    _loadFx = true;
}

// Does nothing while changes still wait for the cover, or when the curtain is not closed. Without
// ScreenFx nothing sets _loadFx, so the curtain, which is null then, is not touched.
void UILoader::ScreenOut() {
    if (!_whenCovered.IsEmpty() || !std::exchange(_loadFx, false)) return;
    if (Loading) Loading->SetActive(false);
    _curtain->Open();
}

void UILoader::OnCovered() {
    ScreenFx->GetGameObject()->SetActive(false);
    if (Loading) Loading->SetActive(true);
    // The list is emptied before its changes run, because one of them may call ScreenIn again, as
    // the fallback after the last window does. That call then counts as the first and closes the
    // curtain anew.
    for (const Callback<void()>& change : std::exchange(_whenCovered, {})) change();
}

// The tutorial's overlay

void UILoader::PushTutorial() {
    if (_tutorial) return;
    if (!CheckWindow(Name::Tutorial)) return Announce(MessageID::Call_InputEvent_Unlock);

    Announce(MessageID::Call_InputEvent_Lock); // the tutorial unlocks
    _tutorial = Instantiate(ResourceLoad::GetUI(Name::Tutorial), GetGameObject()->GetParent(), Name::Tutorial);
    SendMessage(MessageID::Event_Tutorial_CreatedTutorialUI, _tutorial);
}

void UILoader::MoveTutorial(MessageID request) {
    if (_tutorial) Announce(request, _tutorial->GetTransform());
}

void UILoader::Announce(MessageID msgID, const Any& data) {
    Guarded([&] { SendMessageImmediate(msgID, data); });
}
