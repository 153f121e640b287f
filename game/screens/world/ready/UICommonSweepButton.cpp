/*
 * Drives a button that clears an already cleared stage again without a fight, from the tap to the
 * result screen. Messages keep the stage, the team and a running discount event up to date, and a
 * tap checks them, locks input and opens the result screen. The request goes out only when that
 * screen's message comes back here, and the answer is then passed on to the screen as another
 * message. `_click` covers the time from tap to answer, while `_savedData` lasts until the result
 * is left.
 */
#include "game/screens/world/ready/UICommonSweepButton.h"

#include "engine/ui/Label.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/Data_User.h"
#include "game/player/OrDefault.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/world/StageEntry.h"
#include "game/screens/world/UIStage_List_Item_StageInfo.h"
#include "game/tables/StageTables.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

void UICommonSweepButton::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    // Without player data this shows zero tickets and a dimmed button, which holds until
    // `SetUserData` refreshes it.
    UpdateButtonInfo();
    SendMessage(Call_Info_UserData);
}

void UICommonSweepButton::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({Event_Stage_Info, Event_AstroneDungeon_SelectStage, Event_AstroneDungeon_ChangedTap,
                 Event_AstroneDungeon_ChangedTap_Immedi, Event_Change_Team_Index, Call_SweepBack_Active,
                 Response_GameEvent_List, Event_Battle_GameResult_SweepInfo, Event_Battle_Click_Exit});
}

void UICommonSweepButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Stage_Info:
    case Event_AstroneDungeon_SelectStage:
        // The stage comes either as a list entry or as a bare table row. If it is neither, the
        // last `_stageID` stays in force.
        if (const auto entry = data.As<UIStage_List_Item_StageInfo>()) _stageID = entry->DataStage->StageID;
        if (const auto row = data.As<Table_Stage>()) _stageID = row->id;
        return UpdateButtonInfo();
    case Event_AstroneDungeon_ChangedTap:
    case Event_AstroneDungeon_ChangedTap_Immedi: return UpdateButtonInfo();
    case Event_Change_Team_Index:
        // A message without a number counts as team 0. No refresh is needed, since neither the
        // ticket count nor the dimming depends on the team.
        _battleStageReady->AllyTeamData = _userData->GetTeamByIndex(data.As<int>().value_or(0));
        break;
    case Call_SweepBack_Active:
        FirstAttack->SetActive(data.As<bool>() == true);
        SecondAttack->SetActive(data.As<bool>() != true);
        break;
    case Response_GameEvent_List: _eventInfo = FindRunningEvent(data, Type_GameEvent::HeartReduce); break;
    case Event_Battle_GameResult_SweepInfo: return SendRequest();
    case Event_Battle_Click_Exit:
        // Tests and clears the copy in one step, so an exit that follows no sweep of this button
        // closes nothing, and a second exit message does nothing either.
        if (std::exchange(_savedData, nullptr)) CloseScreen();
        break;
    default: break;
    }
}

void UICommonSweepButton::SetUserData(const Ref<Data_User>& userData) {
    _battleStageReady->UserData = userData;
    UpdateButtonInfo();
}

void UICommonSweepButton::UpdateUserData(const Ref<Data_User>&) {
    UpdateButtonInfo();
}

void UICommonSweepButton::UpdateButtonInfo() {
    _count = _userData ? _userData->GetItemCount(ID_Item::Sweep_Ticket) : 0;
    Cost->SetText(GameUtil::ToSweepTicket(_count));
    const Ref<Data_Stage> stage = _battleStageReady->StageData =
        _userData ? _userData->GetStageData(_stageID) : nullptr;
    // Only a look: `OnClickImpl` checks the same conditions again. Three tickets and a stage not
    // yet cleared still give a dimmed button.
    Dim->SetActive(_count <= 0 || !stage || !stage->IsCleared());
    if (!_userData) return;
    Ref<Data_Team_Zovurari>& team = _battleStageReady->AllyTeamData;
    // Fetched anew by index, so the team belongs to the current player data. A chosen team 2 stays
    // team 2; until there is one, the last played team is taken.
    team = _userData->GetTeamByIndex(team ? team->Index : _userData->LastPlayedTeamIndex);
}

void UICommonSweepButton::OnClickImpl() {
    const Ref<Data_Stage> stage = _battleStageReady->StageData;
    if (_click || !stage || !stage->IsCleared() || !_battleStageReady->AllyTeamData) return;
    if (_count <= 0) return ShowToast(TextManager::GetText("ui_popup_no_sweep_ticket"));
    if (stage->StageType != Type_Stage::Astron || HasDungeonPlay(_userData)) StartQuickBattle();
}

void UICommonSweepButton::StartQuickBattle() {
    const int cost = GameUtil::CalculatEventValue(_battleStageReady->StageData->TableData->need_energy, _eventInfo);
    // Both checks must come before `_click` is set, because only `EndSweep` clears it and a return
    // after that point would leave the button dead.
    if (!HasHeartsFor(_userData, cost) || !HasTeam(_userData, _battleStageReady->AllyTeamData->Index)) return;
    _click = true;
    // A copy, because the result screen is handed the player's state from before the sweep next to
    // the current one.
    _savedData = _userData->Copy();
    SendMessageImmediate(Call_InputEvent_Lock);

    const auto info = New<Msg_BattleResultInfo>();
    info->UserData = _userData;
    info->StageID = _stageID;
    info->BattleTeam = _battleStageReady->AllyTeamData;
    info->Win = true;
    OpenScreen(WindowUIName::Battle_Result_Success, {{Event_Battle_GameResult_SweepInfo, info}});
    GameAnalyticsManager::Instance()->DesignEvent(GameAnalyticsManager::Event1::Battle,
                                                  GameAnalyticsManager::Event2::Sweep, nullptr);
}

/// Only once the result screen is there, so that however quick the answer is, it has somebody to go to.
void UICommonSweepButton::SendRequest() {
    if (!_click) return;
    const auto packet = New<Network::Packet_StageQuick>(_stageID);
    packet->Request->team_index = _battleStageReady->AllyTeamData->Index;
    // Either outcome ends in `EndSweep`, which is what releases the input lock taken in
    // `StartQuickBattle`.
    _sweep->Send(packet, {this, [this, packet] { ShowResult(OrDefault(packet->Response->stage_result)); }},
                 {this, [this] {
                      SendMessage(Event_Battle_GameResult_SweepError);
                      EndSweep();
                  }});
}

void UICommonSweepButton::ShowResult(const Ref<Network::StageResult>& result) {
    const auto info = New<Msg_BattleResultNetInfo>();
    info->ResultSuccess = true;
    info->BattleReadyMsg = _battleStageReady;
    info->CurrentUserData = _userData;
    info->SavedUserData = _savedData;
    info->SetStageResult(result);
    SendMessage(Call_Message_Delay, New<Msg_DeliveryData>(Event_Battle_GameResult_NetInfo, info));
    EndSweep();
}

void UICommonSweepButton::EndSweep() {
    // `_savedData` is left alone here, as the exit message still needs it to know that the result
    // shown was a sweep's.
    _click = false;
    SendMessageImmediate(Call_InputEvent_Unlock);
}
