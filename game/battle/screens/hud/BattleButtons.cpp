/*
 * Keeps the player's auto-play and speed choices in the save and applies them to the running
 * battle. A click writes the new value, then the update method reads it back, sets the mark,
 * reports it and tells the battle, so a click and the start of a battle go the same way. The mark
 * doubles as the current state: whether it is showing decides what the next click stores.
 */
#include "game/battle/screens/hud/BattleButtons.h"

#include "engine/ui/Button.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/SaveManager.h"
#include "game/core/TimeManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/world/Data_Stage.h"

using enum MessageID;

namespace {

/// Shows and reports a stored switch, and gives its state.
bool ApplySwitch(SaveManager::Key key, const Ref<GameObject>& mark, GameAnalyticsManager::Event2 name) {
    // 1 means on; any other stored value counts as off. The report below goes out at each call, so
    // also when a battle starts.
    const bool on = SaveManager::GetInt(key) == 1;
    mark->SetActive(on);
    GameAnalyticsManager::Instance()->DesignEvent(GameAnalyticsManager::Event1::Battle, name, on ? "On" : "Off");
    return on;
}

} // namespace

void UIBattle_Button_AutoPlay::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    EnableImage->SetActive(false);
}

void UIBattle_Button_AutoPlay::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Call_Battle_Stage_Ready);
}

void UIBattle_Button_AutoPlay::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    const auto ready = data.As<Msg_BattleStageReady>();
    // A stage without TableData takes the button away and turns auto-play off for this battle; the
    // saved choice stays as it was.
    if (!ready || ready->StageData->TableData) return;
    GetGameObject()->SetActive(false);
    SendMessage(Event_Battle_AutoPlay, false);
}

void UIBattle_Button_AutoPlay::OnFirstFrame() {
    // The flag overrides a saved off and is itself saved, so the switch stays on until it is
    // clicked. A missing value is not equal to true and changes nothing.
    if (UIStateInfoManager::GetInfo(UIStateInfoManager::Key::StageAutoNextPlay).As<bool>() == true)
        SaveManager::SetInt(SaveManager::Key::InGame_Auto_v2, 1);
    UpdateAutoPlay();
}

void UIBattle_Button_AutoPlay::OnClickImpl() {
    SendMessage(Call_Corvane_Event, "action_auto_battle");
    SaveManager::SetInt(SaveManager::Key::InGame_Auto_v2, EnableImage->IsActive() ? 0 : 1);
    UpdateAutoPlay();
}

void UIBattle_Button_AutoPlay::UpdateAutoPlay() {
    SendMessage(Event_Battle_AutoPlay,
                ApplySwitch(SaveManager::Key::InGame_Auto_v2, EnableImage, GameAnalyticsManager::Event2::Auto));
}

void UIBattle_Button_SpeedUp::AwakeImpl() {
    MessageListener::AwakeImpl();
    GetComponent<Button>()->Clicked.Add(this, &UIBattle_Button_SpeedUp::OnClick);
    UpdateSpeed();
}

// A loading cover may have paused the game by now, and must keep it so.
void UIBattle_Button_SpeedUp::OnFirstFrame() {
    if (!TimeManager::IsPause()) UpdateSpeed();
}

void UIBattle_Button_SpeedUp::OnClick() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    SaveManager::SetInt(SaveManager::Key::InGame_SpeedUp, EnableImage->IsActive() ? 0 : 1);
    UpdateSpeed();
}

void UIBattle_Button_SpeedUp::UpdateSpeed() {
    const bool fast = ApplySwitch(SaveManager::Key::InGame_SpeedUp, EnableImage, GameAnalyticsManager::Event2::Speed);
    // Setting the base speed also ends a pause, so a caller that must respect one has to check
    // first, as OnFirstFrame does.
    TimeManager::SetBaseSpeed(fast ? GameDefine::InGame_SpeedUp_Value : GameDefine::InGame_Speed_Value);
    SendMessage(Event_Battle_SetGameSpeedUp, fast);
}
