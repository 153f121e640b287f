/*
 * Switches the dungeon screen between the entrances and one ladder's stages, and starts battles
 * and reward claims from there. A tab message opens a ladder, and a chosen stage is kept in _info
 * and shown on the battle sheet, whose start message leads to OnClickStart. The running event, the
 * team index and the chosen stage arrive by separate messages and are held in fields until the
 * start needs them. The reward button follows the player's progress, which UpdateUserData reads
 * anew at each update.
 */
#include "game/screens/dungeon/UIAstroneDungeon.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/RewardPackets.h"
#include "game/player/Data_User.h"
#include "game/screens/dungeon/UIAstroneDungeon_List.h"
#include "game/screens/world/StageEntry.h"
#include "game/screens/world/ready/UICommonSDReadyBattle.h"
#include "game/tables/StageTables.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/widgets/Rocking.h"

using enum MessageID;

void UIAstroneDungeon::AwakeImpl() {
    UIBase::AwakeImpl();
    ButtonToLobby->Clicked.Add(this, &UIAstroneDungeon::OnClickLobby);
    Button_Reward->Clicked.Add(this, &UIAstroneDungeon::OnClickReward);
    ShowView(false);
}

void UIAstroneDungeon::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_AstroneDungeon_ChangedTap, Event_AstroneDungeon_ChangedTap_Immedi,
                 Event_AstroneDungeon_SelectStage, Event_ReadyBattle_StartBattle, Event_Change_Team_Index,
                 Response_GameEvent_List});
}

void UIAstroneDungeon::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_AstroneDungeon_ChangedTap:
    case Event_AstroneDungeon_ChangedTap_Immedi:
        if (const auto tab = data.As<UIAstroneDungeon_List::TapAstrone>()) OpenLadder(*tab);
        break;
    case Event_AstroneDungeon_SelectStage: return ShowStage(data.As<Table_Stage>());
    case Event_ReadyBattle_StartBattle: return OnClickStart();
    case Event_Change_Team_Index: _curTeamIndex = data.As<int>().value_or(0); break;
    case Response_GameEvent_List: _eventInfo = FindRunningEvent(data, Type_GameEvent::HeartReduce); break;
    default: break;
    }
}

void UIAstroneDungeon::SetUserData(const Ref<Data_User>& userData) {
    // The team played last is the starting choice, until a team message replaces it.
    _curTeamIndex = userData->LastPlayedTeamIndex;
    UpdateUserData(userData);
}

void UIAstroneDungeon::UpdateUserData(const Ref<Data_User>& userData) {
    const int progress = userData->AstronProgress;
    const bool full = progress >= GameDefine::Game_OneHundredPercent;
    TMP_BattleableCount->SetText(
        Format(TextManager::GetText("ui_battleable_count"), userData->AstronTicket, GameDefine::MaxAstronTicket));
    // Integer division drops the fraction, so the text reaches 100% only when the reward can be
    // claimed; just below that it shows 99%.
    TMP_RewardPercent->SetText(Format("{0}%", progress * 100 / GameDefine::Game_OneHundredPercent));
    RewardGauge->SetValue(full ? 1 : GameUtil::ToRate(progress));
    Button_Reward->SetEnabled(full);
    if (full) StartRocking(Image_Reward->GetTransform(), Ani_Degree, Ani_Duration);
    else StopRocking(Image_Reward->GetTransform());
    SendMessage(Call_SweepButton_Active, true);
}

// The four objects switch in two pairs: the stage list with the button to the entrances, and the
// entrances with the button that leaves the screen.
void UIAstroneDungeon::ShowView(bool ladder) {
    Stage->SetActive(ladder);
    ButtonToLobby->GetGameObject()->SetActive(ladder);
    Lobby->SetActive(!ladder);
    ButtonToBack->SetActive(!ladder);
}

void UIAstroneDungeon::OpenLadder(UIAstroneDungeon_List_TapAstrone tab) {
    ShowView(true);
    ListStage->CreateList(tab, _userData, false);
}

void UIAstroneDungeon::OnClickLobby() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    SendMessage(Event_AstroneDungeon_Lobby);
    ShowView(false);
}

void UIAstroneDungeon::ShowStage(const Ref<Table_Stage>& stage) {
    if (!stage) return;
    // Asks for the events before the cost is worked out. OnMessage stores the answer in
    // _eventInfo, whose value at this moment decides the reduced cost on the sheet.
    SendMessageImmediate(Request_GameEvent_List);
    _info = stage;
    ReadyBattle->SetActivePoint(GameUtil::CalculatEventValue(stage->need_energy, _eventInfo), stage->need_energy);
    ReadyBattle->SetStageInfo(stage, _userData, true);
    SendMessage(Call_SweepButton_Active, true);
}

void UIAstroneDungeon::OnClickStart() {
    // A start needs a chosen stage, the player's data for that stage and a play that is left; the
    // hearts are checked last.
    if (!_info || !_userData->GetStageData(_info->id) || !HasDungeonPlay(_userData)) return;
    // The same calculation as in ShowStage, so that the hearts are checked against the event's
    // reduced cost and not the table's full one.
    if (HasHeartsFor(_userData, GameUtil::CalculatEventValue(_info->need_energy, _eventInfo)))
        RequestStageStart(_userData, _info->id, _curTeamIndex, GameAnalyticsManager::ResourceItemID::DailyStartGame);
}

void UIAstroneDungeon::OnClickReward() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    const auto packet = New<Network::Packet_AstronReward>();
    // The answer gives the new total, so the gain is a difference: 500 before and 650 after show a
    // reward of 150. The old total is stored only when Send returns true, so a refused press
    // leaves the base of a running claim alone.
    if (_claim->Send(packet, {this, [this, packet] { ShowClaimed(packet->Response->cash - _preDia); }}))
        _preDia = _userData->Diamond;
}

void UIAstroneDungeon::ShowClaimed(int diamonds) {
    const auto reward = New<Msg_Popup_Reward>();
    reward->AddRewardInfo(ID_Currency::Diamond, 0, diamonds, false);
    SendMessage(Call_Popup_ShowDialog_Reward, reward);
    // Stops the motion at once, without waiting for the next UpdateUserData.
    StopRocking(Image_Reward->GetTransform());
}
