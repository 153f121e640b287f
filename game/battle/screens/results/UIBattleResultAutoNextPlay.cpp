/*
 * Decides after a victory whether a repeat run goes on, counts down and asks the server for the
 * next battle. Show requests the event list, and the answer leads through OnMessage to
 * DecideNextBattle, which either records an ending or starts the countdown that OnFrame drives
 * down to StartNextBattle. SetSaveRewardInfo adds each battle's gains to totals that outlive the
 * screen in UIStateInfoManager. The RepeatRun functions give typed access to that store, which is
 * the only link between one battle of a run and the next.
 */
#include "game/battle/screens/results/UIBattleResultAutoNextPlay.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/Data_User.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;
using Key = UIStateInfoManager::Key;

void UIBattleResultAutoNextPlay::RewardInfo::AddCount() {
    ++Count;
}

void UIBattleResultAutoNextPlay::RewardInfo::AddGold(int gold) {
    Gold += gold;
}

// Keeps one entry for each pair of currency and item: 5 and then 3 of the same pair give a single
// entry with a count of 8, while the same item ID under another currency gets its own.
void UIBattleResultAutoNextPlay::RewardInfo::AddRewardItem(int currencyID, int itemID, int count) {
    Ref<Item> item =
        Items.Find([=](const auto& held) { return held->CurrencyID == currencyID && held->ItemID == itemID; });
    if (!item) {
        item = New<Item>();
        item->CurrencyID = currencyID;
        item->ItemID = itemID;
        Items.Add(item);
    }
    item->Count += count;
}

void UIBattleResultAutoNextPlay::AwakeImpl() {
    MessageListener::AwakeImpl();
    Window->SetActive(false);
    CloseButton->Clicked.Add(this, &UIBattleResultAutoNextPlay::OnClick);
}

void UIBattleResultAutoNextPlay::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Response_GameEvent_List);
}

void UIBattleResultAutoNextPlay::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Other code may ask for the event list too, so only the first answer after Show counts; the
    // exchange raises the flag and later lists are ignored.
    if (msgID == Response_GameEvent_List && !std::exchange(_checkNextStageEnergy, true))
        DecideNextBattle(data.As<List<Ref<GameEventInfo>>>());
}

// The fields have to be set before the request goes out, because the answer can arrive within that
// call and DecideNextBattle reads them.
void UIBattleResultAutoNextPlay::Show(const Ref<Data_User>& userData, int stageID, int currentTeamIndex) {
    _stageData = Table_Manager::Instance()->GetData<Table_Stage>(stageID);
    _currentTeamIndex = currentTeamIndex;
    _userData = userData;
    _checkNextStageEnergy = false;
    SendMessageImmediate(Request_GameEvent_List);
}

void UIBattleResultAutoNextPlay::SetSaveRewardInfo(const Ref<Msg_BattleResultNetInfo>& msgData) {
    Ref<RewardInfo> totals = RepeatRun::GetTotals();
    if (!totals) {
        totals = New<RewardInfo>();
        totals->StageType = msgData->BattleReadyMsg->StageData->StageType;
        // The same object is filled further after it is stored, so later battles only have to
        // fetch it and add to it.
        UIStateInfoManager::SetInfo(Key::StageAutoNextPlayReward, totals);
    }
    totals->AddCount();
    totals->AddGold(msgData->AcquiredGold);
    for (const auto& reward : msgData->ItemRewardList)
        totals->AddRewardItem(reward->ItemType, reward->ItemID, reward->ItemAmount);
}

void UIBattleResultAutoNextPlay::DecideNextBattle(const List<Ref<GameEventInfo>>& events) {
    Window->SetActive(false);
    if (!_stageData) return;

    const List<int> queue = RepeatRun::GetQueue();
    // A queue decides by its first entry; without one the stage just won is the starting point.
    _nextStageData = GameUtil::GetAutoNextPlayStageData(_userData, queue.IsEmpty() ? _stageData->id : queue.First());
    if (!_nextStageData) return RepeatRun::SetEnding(RepeatRun::Ending::Normal);
    // Hearts equal to the cost are enough: at a cost of 10, a player with 10 goes on and one with
    // 9 ends the run.
    if (_userData->Heart->Value() < GameUtil::CalculateStageEnergy(_userData, _nextStageData, events))
        return RepeatRun::SetEnding(RepeatRun::Ending::LackHearts);
    StartCountdown();
}

void UIBattleResultAutoNextPlay::StartCountdown() {
    const bool isTower = _stageData->stage_type == int(Type_Stage::Tower);
    Window->SetActive(true);
    Text->SetText(TextManager::GetText(isTower ? "ui_continuous_notice" : "ui_autorepeat_notice"));
    _nextStageStart = false;
    _timeCheck = true;
    CountDownTo(NextPlayDelay);
}

// Runs on real time, so the game's own speed doesn't matter. The surplus over a second is dropped
// and a long frame still takes off only one step, so each number stays visible for a little over a
// second.
void UIBattleResultAutoNextPlay::OnFrame() {
    if (!_timeCheck) return;
    _second += Time::GetDelta(Clock::Real);
    if (_second <= 1) return;
    _second = 0;
    CountDownTo(_checkSecond - 1);
}

// Starting from 3 this shows 3, 2, 1 and 0, and the battle is requested in the same call that
// shows 0.
void UIBattleResultAutoNextPlay::CountDownTo(int seconds) {
    _checkSecond = seconds;
    Countdown->SetText(GameUtil::ToNumberText(seconds));
    if (seconds < 1) StartNextBattle();
}

void UIBattleResultAutoNextPlay::StartNextBattle() {
    _timeCheck = false;
    if (!_nextStageData) return LogManager::LogError("next auto play Error!!");

    // From here on OnClick does nothing, since the request is already on its way; a refusal still
    // reaches Stop.
    _nextStageStart = true;
    GameAnalyticsManager::Instance()->GameStartType = GameAnalyticsManager::ResourceItemID::BasicRepeatGame;
    const auto packet = New<Network::Packet_StageStart>(_nextStageData->id);
    packet->Request->team_index = _currentTeamIndex;
    _start->Send(packet, nullptr, {this, &UIBattleResultAutoNextPlay::Stop});

    const List<int> queue = RepeatRun::GetQueue();
    if (queue.IsEmpty()) return;
    // The list shares its content with the store, so this shortens the stored queue: {12, 13}
    // becomes {13}.
    queue.RemoveAt(0);
    // The battle being started is then the last one. Its victory screen finds the ending, skips
    // the countdown and still adds its rewards before the summary.
    if (queue.IsEmpty()) RepeatRun::SetEnding(RepeatRun::Ending::Normal);
}

void UIBattleResultAutoNextPlay::OnClick() {
    if (_nextStageStart) return;
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    Stop();
}

// Reached by the close button and by a refused start. The ending must be stored before the message
// goes out, because the victory screen opens the summary only if it finds one.
void UIBattleResultAutoNextPlay::Stop() {
    _timeCheck = false;
    RepeatRun::SetEnding(RepeatRun::Ending::Normal);
    SendMessage(Call_Battle_Result_ShowAutoNextResult);
    GetGameObject()->SetActive(false);
}

bool RepeatRun::IsOn() {
    return UIStateInfoManager::GetInfo(Key::StageAutoNextPlay).As<bool>().value_or(false);
}

List<int> RepeatRun::GetQueue() {
    return UIStateInfoManager::GetInfo(Key::StageRequests).As<List<int>>();
}

Ref<UIBattleResultAutoNextPlay::RewardInfo> RepeatRun::GetTotals() {
    return UIStateInfoManager::GetInfo(Key::StageAutoNextPlayReward).As<UIBattleResultAutoNextPlay::RewardInfo>();
}

std::optional<RepeatRun::Ending> RepeatRun::GetEnding() {
    return UIStateInfoManager::GetInfo(Key::StageAutoNextPlayRewardShow).As<Ending>();
}

void RepeatRun::SetEnding(Ending ending) {
    UIStateInfoManager::SetInfo(Key::StageAutoNextPlayRewardShow, ending);
}

void RepeatRun::End() {
    UIStateInfoManager::SetInfo(Key::StageAutoNextPlay, false);
    for (const Key key : {Key::StageRequests, Key::StageAutoNextPlayReward, Key::StageAutoNextPlayRewardShow})
        UIStateInfoManager::Remove(key);
}
