/*
 * Handles clicks on the buttons that lead on from a battle, and decides whether a stage can be
 * repeated. The two tutorial buttons receive the same `BattleContentOpenCheck` by message and act
 * on it when clicked. The repeat button works in two steps: the ready message stores the battle
 * and asks for the events, and the first list that comes back settles its visibility and its
 * state. That state is also written to `UIStateInfoManager`, outside the button.
 */
#include "game/battle/screens/results/ResultButtons.h"

#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/screens/results/BattleContentOpenCheck.h"
#include "game/battle/screens/results/UIBattleResultAutoNextPlay.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/UIStateInfoManager.h"
#include "game/player/Data_User.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/tables/StageTables.h"

using enum MessageID;
using Key = UIStateInfoManager::Key;

void UIBattle_Button_NextStage::OnClickImpl() {
    // The lock goes out immediately and ahead of the call, so that input is stopped before the
    // stage changes.
    SendMessageImmediate(Call_InputEvent_Lock);
    SendMessage(Call_Battle_NextStage);
}

void UIBattle_Button_TutorialPlay::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Event_Battle_ContentOpenCheck);
}

void UIBattle_Button_TutorialPlay::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    // The decline button inherits this, so both buttons hold the object before they are clicked.
    if (msgID == Event_Battle_ContentOpenCheck) _contentsOpenCheck = data.As<BattleContentOpenCheck>();
}

void UIBattle_Button_TutorialPlay::OnClickImpl() {
    // Without a check the click does nothing. With one that has nowhere to go, it leaves the
    // battle like the ordinary exit.
    if (_contentsOpenCheck && !_contentsOpenCheck->Move()) SendMessage(Event_Battle_Click_Exit);
}

void UIBattle_Button_TutorialDecline::OnClickImpl() {
    if (_contentsOpenCheck) _contentsOpenCheck->Decline();
    SendMessage(Event_Battle_Click_Exit);
}

void UIBattle_Button_Repeat::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    EnableImage->SetActive(false);
}

void UIBattle_Button_Repeat::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({Call_Battle_Stage_Ready, Response_GameEvent_List});
}

void UIBattle_Button_Repeat::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_Battle_Stage_Ready:
        _stageReadyData = data.As<Msg_BattleStageReady>();
        // Has to be reset before the request, because the answer may arrive before the immediate
        // send returns.
        _eventCheck = false;
        return SendMessageImmediate(Request_GameEvent_List);
    case Response_GameEvent_List:
        // `std::exchange` lets only the first list after the ready message decide. Later lists
        // would otherwise set the switch back after the player has changed it.
        if (_stageReadyData && !std::exchange(_eventCheck, true)) Decide(data.As<List<Ref<GameEventInfo>>>());
        return UpdateState();
    default: break;
    }
}

void UIBattle_Button_Repeat::SetUserData(const Ref<Data_User>&) {
    // User data can arrive after the battle is ready, so the tower is checked again here.
    UpdateState();
}

void UIBattle_Button_Repeat::Decide(const List<Ref<GameEventInfo>>& events) {
    _stageData = _stageReadyData->StageData->TableData;
    if (!_stageData) return GetGameObject()->SetActive(false);

    _autoNextPlay = RepeatRun::IsOn();
    // The stored value and the image below are set from the same flag, so that they agree from the
    // start.
    UIStateInfoManager::SetInfo(Key::StageAutoNextPlay, _autoNextPlay);
    GetGameObject()->SetActive(CanRepeat(events));
    EnableImage->SetActive(_autoNextPlay);
}

bool UIBattle_Button_Repeat::CanRepeat(const List<Ref<GameEventInfo>>& events) const {
    // Without user data there is no next stage either, and the button is hidden.
    const Ref<Table_Stage> next = _userData ? GameUtil::GetAutoNextPlayStageData(_userData, _stageData->id) : nullptr;
    if (!next) return false;
    // The cost is that of the next stage, not of the one being played. Having exactly enough
    // passes: 10 against a cost of 10 does not return here.
    if (_userData->Heart->Value() < GameUtil::CalculateStageEnergy(_stageReadyData->UserData, next, events))
        return false;
    return GameUtil::GetStageRemainingPlayCount(_userData, _stageData->id) >= 2; // this battle counts too
}

// This can only hide the button and never shows it, so it is harmless to run at any time after
// `Decide`.
void UIBattle_Button_Repeat::UpdateState() {
    if (!_stageData || !_userData || _stageData->stage_type != int(Type_Stage::Tower)) return;
    const Ref<Data_Stage> floor = _userData->GetStageData(_stageData->id);
    if (floor && floor->IsCleared()) GetGameObject()->SetActive(false);
}

void UIBattle_Button_Repeat::OnClickImpl() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // The image itself holds the state of the switch. Whatever changes its visibility also changes
    // what the next click does.
    const bool on = !EnableImage->IsActive();
    EnableImage->SetActive(on);
    if (on) {
        UIStateInfoManager::SetInfo(Key::StageAutoNextPlay, true);
        UIStateInfoManager::Remove(Key::StageAutoNextPlayRewardShow);
    } else {
        // Switching off is left to `RepeatRun`, with `Stop` given as the way the run ended, rather
        // than writing the key here.
        RepeatRun::SetEnding(RepeatRun::Ending::Stop);
    }
    using Analytics = GameAnalyticsManager;
    Analytics::Instance()->DesignEvent(Analytics::Event1::Battle, Analytics::Event2::Repeat, on ? "On" : "Off");
}
