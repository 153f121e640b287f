/*
 * Turns a press of the back key into the one action that fits what is open. Screens and dialogs
 * enter and leave `_windowStack` by message; a press waits briefly in `CheckPopBack`, and
 * `PopBack` then picks the case. Beside the stack, `_currentWindowUIName` tells which screen was
 * shown last, and decides what happens when the stack is empty. The quit question stops the game
 * in `AskToQuit`, and `EndQuitQuestion` has to follow on each way out of it.
 */
#include "game/ui/stack/BackKeyController.h"

#include "engine/device/Input.h"
#include "engine/object/Enum.h"
#include "engine/text/Strings.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/TimeManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/scenes/InputEventController.h"
#include "game/core/scenes/SceneName.h"
#include "game/net/packets/AccountPackets.h"
#include "game/player/TutorialDataManager.h"
#include "game/sdk/managers/SDKLoginManager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/dialogs/PopupController.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

using Name = WindowUIName;
using Key = UIStateInfoManager::Key;

/// Presses that come closer together count once.
constexpr float PressSeconds = 0.1f;

bool IsOneOf(const String& name, std::initializer_list<String> names) {
    return std::ranges::count(names, name) > 0;
}

bool IsBattleResult(const String& screen) {
    return IsOneOf(screen, {Name::Battle_Result_Failure, Name::Battle_Result_Success, Name::PvPBattle_Result_Failure,
                            Name::PvPBattle_Result_Success, Name::PvP3vs3BattleResult_Failure,
                            Name::PvP3vs3BattleResult_Success});
}

} // namespace

void BackKeyController::AwakeImpl() {
    MessageListener::AwakeImpl();
    GetGameObject()->SetLifetime(Lifetime::AcrossLoads);
}

void BackKeyController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_Scene_Load, Event_SceneChange_End, Event_UI_Show, Event_UI_Hide, Call_PopupDialog_Exit,
                 Call_Popup_HideAllPopup, Call_MegaMenu_Show, Call_MegaMenu_Hide, Call_BackKey_Register,
                 Call_BackKey_Unregister, Call_BackKey_AllUnregister, Call_BackKey_PopBack, Call_BackKey_SetManual,
                 Call_Popup_ToPopuppCanvas, Event_Tutorial_Begin, Event_Tutorial_End});
}

void BackKeyController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const String name = data.As<String>();
    switch (msgID) {
    case Call_Scene_Load: LeaveScene(); break;
    case Event_SceneChange_End:
        if (IsOneOf(name, {EnumName(SceneName::BattleStageScene), EnumName(SceneName::BattlePvPScene)}))
            _currentWindowUIName = nullptr;
        break;
    case Event_UI_Show:
        _currentWindowUIName = name;
        // A press that still waits was meant for what lay in front before, and could close the
        // screen just shown.
        _backTask.Stop();
        break;
    case Event_UI_Hide:
        // With the name cleared, a press on an empty stack pauses the battle again.
        if (IsOneOf(name, {Name::InGamePause, Name::BattleDetailInfo, Name::StoryViewer}))
            _currentWindowUIName = nullptr;
        break;
    case Call_PopupDialog_Exit: return ShowExitPopupLogout();
    case Call_Popup_HideAllPopup: return EndQuitQuestion(); // the dialog goes without an answer
    case Call_MegaMenu_Show:
    case Call_MegaMenu_Hide: _megaMenuShowed = msgID == Call_MegaMenu_Show; break;
    case Event_Tutorial_Begin:
    case Event_Tutorial_End: _tutorial = msgID == Event_Tutorial_Begin; break;
    case Call_BackKey_Register: return Register(name);
    case Call_Popup_ToPopuppCanvas:
        if (const Ref<Transform> moved = data.As<Transform>()) RaiseAboveDialogs(moved->GetGameObject()->GetName());
        break;
    case Call_BackKey_Unregister: return Unregister(name);
    case Call_BackKey_AllUnregister:
        // The screens are being replaced. Dialogs stay open through that.
        _windowStack.RemoveAll([](const String& entry) { return entry != PopupController::Popup; });
        break;
    // The mark is kept apart from the stack, so it may be set before the entry is registered.
    // `Unregister` removes both.
    case Call_BackKey_SetManual: _manualWindow.TryAdd(name, true); break;
    case Call_BackKey_PopBack: return PopBack();
    default: break;
    }
}

void BackKeyController::OnFrame() {
    // A tap overrules a press that still waits. Else both could be meant for one screen, and close two.
    if (Input::PointerWentUp()) return _backTask.Stop();
    if (!Input::KeyWentDown(KeyCode::Escape) || !InputEventController::IsBackKeyFree()) return;
    if (TutorialDataManager::Instance()->IsTutorialPlay) return;
    // A second press within the wait replaces the first: two presses 0.05 seconds apart lead to
    // one `PopBack`.
    _backTask.Stop();
    _backTask = Start(CheckPopBack());
}

Task BackKeyController::CheckPopBack() {
    co_await RealSeconds(PressSeconds);
    // Asked again, since the key may have been locked during the wait.
    if (InputEventController::IsBackKeyFree()) PopBack();
}

/// A screen that opens while a dialog does lies beneath that.
void BackKeyController::Register(const String& name) {
    // With [A, Popup] the top screen is at 0, so screen B goes in at 1 and gives [A, B, Popup].
    // With dialogs alone the search gives -1, and B goes in at 0, beneath them.
    _windowStack.Insert(name == PopupController::Popup ? _windowStack.Count() : FindTopScreen() + 1, name);
}

void BackKeyController::RaiseAboveDialogs(const String& name) {
    const int place = FindTopScreen();
    // Moves the topmost screen alone, and only if it bears this name. [A, Popup] becomes [Popup,
    // A], so that the next press is for A and not for the dialog.
    if (place < 0 || _windowStack[place] != name) return;
    _windowStack.RemoveAt(place);
    _windowStack.Add(name);
}

int BackKeyController::FindTopScreen() const {
    int place = _windowStack.Count() - 1;
    while (place >= 0 && _windowStack[place] == PopupController::Popup) --place;
    return place;
}

void BackKeyController::Unregister(const String& name) {
    _manualWindow.Remove(name);
    // Searches from the end, because dialogs share one name: of several entries the foremost goes,
    // and the others stay. A name that is not there changes nothing.
    for (int place = _windowStack.Count() - 1; place >= 0; --place)
        if (_windowStack[place] == name) return _windowStack.RemoveAt(place);
}

void BackKeyController::LeaveScene() {
    _backTask.Stop();
    // The stack is emptied before the dialogs are told, so that a dialog which unregisters in
    // answer cannot disturb the loop. They are told foremost first; screens get no message.
    const List<String> entries = std::exchange(_windowStack, {});
    entries.Reverse();
    for (const String& entry : entries)
        if (Strings::Contains(entry, PopupController::Popup)) SendMessageImmediate(Call_BackKey_Back, entry);
    _currentWindowUIName = nullptr;
    _megaMenuShowed = false; // it goes with its scene
}

// The order of the cases matters. An open menu comes before all else, and the tutorial and the
// battle results come before the stack, so that the key asks to quit there instead of closing the
// screen.
void BackKeyController::PopBack() {
    Input::Rest();
    if (_megaMenuShowed) return SendMessage(Call_MegaMenu_Hide);
    if (_tutorial) return QuitOrCloseDialog();
    // Has to come before the test for battle results, which holds for this screen too.
    if (_currentWindowUIName == Name::PvPBattle_Result_Success && UIStateInfoManager::ContainsKey(Key::PvP_Quick))
        return LeaveQuickResult();
    if (IsBattleResult(_currentWindowUIName)) return QuitOrCloseDialog();
    if (_windowStack.IsEmpty()) return GoBackWithoutEntry();
    CloseTopEntry();
}

void BackKeyController::LeaveQuickResult() {
    UIStateInfoManager::Remove(Key::PvP_Quick);
    UIStateInfoManager::SetInfo(Key::PvP_Result_PrevGrade, 0);
    UIStateInfoManager::SetInfo(Key::PvP_Result_CurrentGrade, 0);
    SendMessage(Call_UI_Pop);
}

void BackKeyController::GoBackWithoutEntry() {
    if (IsOneOf(_currentWindowUIName, {Name::Lobby, Name::Intro, Name::ContentsDownload, Name::StoryViewer}))
        return ShowExitPopup();
    // No name means that no screen has been shown over the battle, so the battle is paused; else
    // the screen is closed although it has no entry.
    SendMessageImmediate(_currentWindowUIName.IsEmpty() ? Show_Battle_Pause : Call_UI_Pop);
}

void BackKeyController::CloseTopEntry() {
    PlayBackSound();
    const String entry = _windowStack.Last();
    // A manual entry is told with a message of its own and stays until its owner unregisters it.
    // Any other is taken out before it is told, so that the next press finds the entry beneath.
    if (_manualWindow.ContainsKey(entry)) return SendMessageImmediate(Event_BackKey_Back, entry);
    Unregister(entry);
    SendMessageImmediate(Call_BackKey_Back, entry);
}

void BackKeyController::QuitOrCloseDialog() {
    // The first press asks the question, and the next one closes the dialog.
    if (!_showExitPopup) {
        PlayBackSound();
        ShowExitPopup();
    } else if (_windowStack.Contains(PopupController::Popup)) { // no more once the question is on its way out
        PlayBackSound();
        Unregister(PopupController::Popup);
        SendMessageImmediate(Call_BackKey_Back, PopupController::Popup);
    }
}

void BackKeyController::PlayBackSound() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button_back);
}

void BackKeyController::ShowExitPopup() {
    AskToQuit({this, [this] {
                   // The logout has to be sent before the application ends.
                   SendMessageImmediate(Request_Net_Packet, New<Network::Packet_UserLogout>());
                   GameUtil::ApplicationQuit();
               }});
}

void BackKeyController::ShowExitPopupLogout() {
    AskToQuit({this, [] { Quillon::SDKManagement::SDKLoginManager::GameWrapCallSDKLogout(); }});
}

void BackKeyController::AskToQuit(const Callback<void()>& onYes) {
    // One question at a time: a second would pause the game again, while `EndQuitQuestion` resumes
    // it once.
    if (std::exchange(_showExitPopup, true)) return;
    TimeManager::Pause();
    const Callback<void()> quit(this, [this, onYes] {
        // The question ends first, so the game is resumed before `onYes` runs.
        EndQuitQuestion();
        onYes();
    });
    ShowYesNoDialog(TextManager::GetText("ui_quit"), quit, {this, &BackKeyController::EndQuitQuestion}, Timing::AtOnce);
}

void BackKeyController::EndQuitQuestion() {
    // Both answers and the hiding of all popups lead here, perhaps for the same question. The flag
    // lets the first through, so that each pause is followed by one resume.
    if (std::exchange(_showExitPopup, false)) TimeManager::Resume();
}
