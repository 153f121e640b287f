/*
 * Runs what does not depend on the kind of battle: player data arrives by message, the frame
 * callback counts play time, and the first success or failure message stops that count.
 * TakeOutcome settles clock and speed before it calls OnOutcome, where a derived scene may open
 * the result screen through ShowStageResult. The server's answer travels apart from this, through
 * AnnounceCompletion, and draws on the same fields for play time, outcome and player data.
 */
#include "game/battle/flow/BattleSceneBase.h"

#include "engine/task/Time.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/core/LogManager.h"
#include "game/core/TimeManager.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/Data_User.h"
#include "game/player/world/Data_Stage.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

void BattleSceneBase::AwakeImpl() {
    MessageListener::AwakeImpl();
    SendMessageImmediate(Call_Audio_LoadAudioReset);
    SendMessageImmediate(Call_InputEvent_Lock);
    SendMessage(Call_Audio_StopBGM);
}

void BattleSceneBase::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Info_UserData, Event_Battle_GameResult_Success, Event_Battle_GameResult_Failure});
}

void BattleSceneBase::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Info_UserData:
        // Every screen that opens has the data sent again, the result screen too.
        _userData = data.As<Data_User>();
        // Once there is a result the copy is left alone, so CreateNetInfo can hand over both the
        // data from before the battle and the latest.
        if (_userData && !_result) _savedData = _userData->Copy();
        return;
    case Event_Battle_GameResult_Success: return TakeOutcome(true);
    case Event_Battle_GameResult_Failure: LogManager::Log("Event_Battle_GameResult_Failure"); return TakeOutcome(false);
    default: return;
    }
}

void BattleSceneBase::StartClock() {
    _checkPlayTime = true;
    _playTime = 0;
    _playSecond = 0;
}

void BattleSceneBase::OnFrame() {
    _playSecond += Time::GetDelta(Clock::Game);
    // The sum must pass one second: with frames of 0.4 s it goes 0.4, 0.8, 1.2, and the third
    // frame adds one to the count.
    if (!_checkPlayTime || _playSecond <= 1) return;
    _playSecond = 0;
    OnPlayTime(++_playTime);
}

void BattleSceneBase::OnPlayTime(int seconds) {}

void BattleSceneBase::TakeOutcome(bool win) {
    // A derived scene can also set _result itself, which shuts out an outcome that comes while it
    // is leaving.
    if (std::exchange(_result, true)) return;
    _checkPlayTime = false;
    _resultSuccess = win;
    // This has to come before OnOutcome, because ShowResultScreen pauses time there and a later
    // reset would undo the pause.
    TimeManager::SetOrigin();
    OnOutcome(win);
}

void BattleSceneBase::ShowResultScreen(const String& name, MessageID infoID, const Any& info) {
    TimeManager::Pause();
    SendMessageImmediate(Call_Audio_StopBGM);
    SendMessageImmediate(Call_Audio_StopAllFx);
    OpenScreen(name, {{infoID, info}});
}

void BattleSceneBase::ShowStageResult(const Ref<Msg_BattleStageReady>& ready, bool win) {
    const auto info = New<Msg_BattleResultInfo>();
    info->UserData = _userData;
    info->StageID = ready->StageData->StageID;
    info->PlaySecond = _playTime;
    info->BattleTeam = ready->AllyTeamData;
    info->Win = win;
    info->ClearedPhantomTower = ready->ClearedPhantomTower;
    ShowResultScreen(win ? WindowUIName::Battle_Result_Success : WindowUIName::Battle_Result_Failure,
                     Event_Battle_GameResult_Info, info);
}

bool BattleSceneBase::AnnounceCompletion(const Ref<Msg_BattleStageReady>& ready, const Any& packet) {
    const auto completion = packet.As<Network::Packet_StageComplete>();
    if (!completion) return false;
    const auto info = CreateNetInfo(ready);
    info->SetStageResult(completion->Response->stage_result);
    SendMessage(MessageID::Event_Battle_GameResult_NetInfo, info);
    return true;
}

Ref<Msg_BattleResultNetInfo> BattleSceneBase::CreateNetInfo(const Ref<Msg_BattleStageReady>& ready) const {
    const auto info = New<Msg_BattleResultNetInfo>();
    info->ResultSuccess = _resultSuccess;
    info->BattleReadyMsg = ready;
    info->CurrentUserData = _userData;
    info->SavedUserData = _savedData;
    info->PlayTime = _playTime;
    return info;
}
