/*
 * Pauses the game for the pause popup and for a tooltip that is shown once, each through a
 * HeldPause of its own. The pause window opens the popup and gives the pause back at whichever
 * comes first: the request to hide, the popup being hidden, or the last blow. After the last blow
 * it takes no further pause. Destruction releases what is still held, so the game does not stay
 * paused once the screen is gone.
 */
#include "game/battle/screens/hud/BattlePause.h"

#include "engine/ui/Image.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/core/SaveManager.h"
#include "game/core/TimeManager.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

constexpr float TooltipDelay = 0.5f; // real seconds

} // namespace

bool HeldPause::Hold(bool hold) {
    // Holding twice and then releasing calls Pause once and Resume once, with the results true,
    // false, true. Callers use the result to act on a real change alone.
    if (std::exchange(_held, hold) == hold) return false;
    hold ? TimeManager::Pause() : TimeManager::Resume();
    return true;
}

void UIBattlePauseWindow::OnDestroyImpl() {
    _pause->Hold(false);
}

void UIBattlePauseWindow::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_PvPBattle_Ready, Show_Battle_Pause, Hide_Battle_Pause, Event_Battle_BeginFinishAction,
                 Event_UI_Show, Event_UI_Hidden});
}

void UIBattlePauseWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_PvPBattle_Ready:
        if (const auto ready = data.As<Msg_BattlePvPReady>()) _pvp3vs3Play = ready->PvP3vs3;
        break;
    case Show_Battle_Pause:
        // The decision is checked before Hold, so a decided battle is not paused. Hold gives false
        // while the pause is already held, so a repeated request opens no second popup.
        if (!_isDecided && _pause->Hold(true))
            OpenPopup(WindowUIName::InGamePause, {{Event_Battle_PvP3vs3Play, _pvp3vs3Play}});
        break;
    case Hide_Battle_Pause: _pause->Hold(false); break;
    case Event_Battle_BeginFinishAction: // which runs on real time, and so below any pause
        _isDecided = true;
        // CloseScreen names no popup, so it is called here just when this window's pause was held.
        if (_pause->Hold(false)) CloseScreen();
        break;
    case Event_UI_Show: // the popup may have been on its way
        if (_isDecided && data.As<String>() == WindowUIName::InGamePause) CloseScreen();
        break;
    case Event_UI_Hidden:
        // Catches a popup that was closed without Hide_Battle_Pause. If that message came first,
        // the pause is already released and this does nothing.
        if (data.As<String>() == WindowUIName::InGamePause) _pause->Hold(false);
        break;
    default: break;
    }
}

void UIBattlePause_Button_Close::OnClickImpl() {
    SendMessage(Hide_Battle_Pause);
    CloseScreen();
}

void UIBattlePause_Button_PvP3vs3Skip::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Event_Battle_PvP3vs3Play);
}

void UIBattlePause_Button_PvP3vs3Skip::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID == Event_Battle_PvP3vs3Play) GetGameObject()->SetActive(data.As<bool>() == true);
}

void UIBattlePause_Button_PvP3vs3Skip::OnFirstClickImpl() {
    SendMessage(Call_PvP3vs3_BattleSkip);
}

void UIBattleTooltip::OnDestroyImpl() {
    _pause->Hold(false);
}

void UIBattleTooltip::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Event_Battle_StagePhaseNumber);
}

void UIBattleTooltip::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID != Event_Battle_StagePhaseNumber || SaveManager::GetInt(SaveManager::Key::InGameToolTip) != 0) return;
    // Saved before the tooltip appears, so leaving the battle early does not bring it back next
    // time.
    SaveManager::SetInt(SaveManager::Key::InGameToolTip, 1);
    Tooltip->Sprite = Sprite_Tooltip;
    _pause->Hold(true);
    _tween = After(this, TooltipDelay, Clock::Real, [this] { Window->SetActive(true); });
}

void UIBattleTooltip::OnClickImpl() {
    _pause->Hold(false);
    // A click within the half second has to cancel the wait, or the window would still be switched
    // on after the game has resumed.
    _tween.Stop();
    Tooltip->Sprite = nullptr;
    GetGameObject()->SetActive(false);
}
