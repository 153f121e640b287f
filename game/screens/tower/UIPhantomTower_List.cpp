/*
 * Runs the tower's window and the smaller sheet for the next floor. SetUserData loads the floors,
 * scrolls to the player's place and selects a floor; SelectFloor shows it and asks for the running
 * events, whose answer shows the same floor again at its new price. A start checks the hearts
 * against that price, and then asks the server for the stage or, on a cleared floor, loads the
 * battle scene directly. The sheet keeps a floor and a team index of its own.
 */
#include "game/screens/tower/UIPhantomTower_List.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/battle/Type_Battle.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/scenes/SceneName.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/Data_User.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/world/StageEntry.h"
#include "game/screens/world/ready/ReadyBattleParts.h"
#include "game/screens/world/ready/UICommonSDReadyBattle.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/CostLabels.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

using Stage = UIPhantomTower_Stage;

constexpr float SectorReach = 1400;
constexpr auto StartType = GameAnalyticsManager::ResourceItemID::TowerStartGame;

// Gives null when no floor has that number. ShowFloor and the sheet's SetStageInfo both test for
// it.
Ref<Table_Stage> FindFloor(const List<Ref<Stage::StageInfo>>& floors, int number) {
    const auto floor = floors.Find([&](const auto& info) { return Stage::NumberOf(info->TableStage) == number; });
    return floor ? floor->TableStage : nullptr;
}

bool ShowBonus(const Ref<UICommonRewardSlot>& slot, const Ref<Table_Stage>& floor) {
    const auto reward = Table_Manager::Instance()->GetData<Table_Stage_reward>(floor->first_reward_table_id);
    if (reward) slot->Set(reward->reward_type, reward->reward_id, reward->reward_count);
    return bool(reward);
}

void ReturnToTowerAfterBattle() {
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Battle_Type, Type_Battle::Tower);
}

} // namespace

void UIPhantomTower_Reward::SetRewardInfo(const Ref<Table_Stage>& stage100, const Ref<Table_Stage>& stage10) {
    TMP_NextFloower->SetText(Format(TextManager::GetText("ui_tower_of_illusion_nextBonus"), Stage::NumberOf(stage10)));
    const String season = GameDefine::Instance()->ServerSetting->tower_season_text;
    // The server's text spells a line break as a backslash and an n, which become a real line
    // break here.
    TMP_Season->SetText(Strings::Replace(season, "\\n", "\n"));
    Season->SetActive(!season.IsEmpty());
    if (ShowBonus(Slot_10, stage10)) ShowBonus(Slot_100, stage100);
}

void UIPhantomTower_List::AwakeImpl() {
    UIBase::AwakeImpl();
    // This is read before anything scrolls, because MoveToStage and ShowNearSectors both measure
    // from it.
    oriScrollPosY = TowerScroll->Content->GetTransform()->GetAnchoredPosition().y;
}

void UIPhantomTower_List::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_PhantomTower_OnClick_Stage, Response_GameEvent_List, Event_Change_Team_Index,
                 Event_ReadyBattle_StartBattle});
}

void UIPhantomTower_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_PhantomTower_OnClick_Stage: return SelectFloor(data.As<Table_Stage>());
    case Response_GameEvent_List:
        // This answers the request that SelectFloor sends. Only ShowFloor may follow, since
        // calling SelectFloor would send the request again, and so on without end.
        _eventInfo = FindRunningEvent(data, Type_GameEvent::HeartReduceTower);
        return ShowFloor();
    // Data that holds no int falls back to the first team, index 0.
    case Event_Change_Team_Index: _curTeamIndex = data.As<int>().value_or(0); break;
    case Event_ReadyBattle_StartBattle: return OnClickStart();
    default: break;
    }
}

void UIPhantomTower_List::SetUserData(const Ref<Data_User>& userData) {
    // The floors must be there first, because ShowNearSectors and SetSeasonReward return at once
    // on an empty list. The scrolling comes before ShowNearSectors so that the sectors are
    // switched on for the place where the view ends up.
    _listStageInfo = Stage::GetFloors(userData);
    _curTeamIndex = userData->LastPlayedTeamIndex;
    MoveToStage();
    ShowNearSectors();
    SetSeasonReward();
    // With 12 floors cleared this selects floor 13. Once the top floor is cleared, the minimum
    // keeps it selected, and it can be replayed.
    SelectFloor(FindFloor(_listStageInfo, std::min(userData->TowerClearedLevel + 1, GameDefine::Tower_MaxStage)));
}

void UIPhantomTower_List::OnFrame() {
    ShowNearSectors();
}

void UIPhantomTower_List::ShowNearSectors() {
    if (_listStageInfo.IsEmpty()) return;
    // The content moves down as the view climbs. From a start at 0, content at -3000 gives 3000,
    // and the sectors placed from 1600 to 4400 are switched on.
    const float climbed = oriScrollPosY - TowerScroll->Content->GetTransform()->GetAnchoredPosition().y;
    for (const Ref<UIPhantomTower_Sector>& sector : Sectors) {
        const bool isNear = std::abs(climbed - sector->GetTransform()->GetAnchoredPosition().y) <= SectorReach;
        sector->GetGameObject()->SetActive(isNear);
        // A sector takes its floors only at the first call, so repeating this in each frame does
        // no further work.
        if (isNear) sector->SetStageInfo(_listStageInfo);
    }
}

void UIPhantomTower_List::MoveToStage() {
    const int cleared = _userData->TowerClearedLevel;
    // The search stops at the highest sector that starts at or below the next floor. TowerIndex
    // counts from 0, so with sectors at 0, 10 and 20 and 20 floors cleared, the next floor, number
    // 21, has place 20 and the index becomes 2.
    int index = 0;
    while (Sectors.HasIndex(index + 1) && Sectors[index + 1]->TowerIndex <= cleared) ++index;
    // The lowest sector has none below it, and the index - 1 further down would leave the list.
    if (index == 0) return TowerScroll->SetVerticalPosition(0);
    if (cleared + 1 >= GameDefine::Tower_MaxStage) return TowerScroll->SetVerticalPosition(1);

    const Ref<Transform> content = TowerScroll->Content->GetTransform();
    const float below = Sectors[index - 1]->GetTransform()->GetAnchoredPosition().y;
    // This makes the climbed distance in ShowNearSectors equal to the place of the sector below:
    // from a start at 0, a sector at 1000 puts the content at -1000.
    content->SetAnchoredPosition({content->GetAnchoredPosition().x, oriScrollPosY - below});
}

void UIPhantomTower_List::SetSeasonReward() {
    // An empty list would also give std::clamp an upper bound below its lower one, which it does
    // not allow.
    if (_listStageInfo.IsEmpty()) return;
    // This is the first multiple of the interval above the cleared floors. With an interval of 10,
    // 9 cleared floors give 10, and 10 give 20.
    const int nextBoss = (_userData->TowerClearedLevel / Stage::BossInterval + 1) * Stage::BossInterval;
    // Floor numbers start at 1 and list places at 0, hence the subtraction. In a list of 100
    // floors, a next boss of 110 is held at 100, which is place 99. The list has to be in the
    // order of the floors.
    const int index = std::clamp(nextBoss, 1, _listStageInfo.Count()) - 1;
    SeasonReard->SetRewardInfo(_listStageInfo.Last()->TableStage, _listStageInfo[index]->TableStage);
}

void UIPhantomTower_List::SelectFloor(const Ref<Table_Stage>& floor) {
    // The floor may be null; ShowFloor then leaves the display alone, and OnClickStart refuses.
    _info = floor;
    ShowFloor();
    SendMessageImmediate(Request_GameEvent_List);
}

void UIPhantomTower_List::ShowFloor() {
    if (!_info) return;
    TeamInfo->SetActivePoint(CalculateActivePoint(_info), _info->need_energy);
    TeamInfo->SetPhantomTowerStageInfo(_info, _userData);
}

int UIPhantomTower_List::CalculateActivePoint(const Ref<Table_Stage>& floor) const {
    // The display and the check in OnClickStart both use this value, so the price shown is the
    // price tested.
    return HasCleared(_userData, floor) ? 0 : GameUtil::CalculatEventValue(floor->need_energy, _eventInfo);
}

void UIPhantomTower_List::OnClickStart() {
    // A start needs a selected floor, the user's record of it and enough hearts. For a cleared
    // floor the hearts asked for are 0.
    if (!_info || !_userData->GetStageData(_info->id) || !HasHeartsFor(_userData, CalculateActivePoint(_info))) return;
    ReturnToTowerAfterBattle();
    // Not by the cost: a new floor that an event has made free must still count.
    if (HasCleared(_userData, _info)) Replay();
    else RequestStageStart(_userData, _info->id, _curTeamIndex, StartType);
}

void UIPhantomTower_List::Replay() {
    if (!HasTeam(_userData, _curTeamIndex)) return;
    const Ref<Data_Team_Zovurari> team = _userData->GetTeamByIndex(_curTeamIndex);
    // The lock comes after the test for a team, because returning there would otherwise leave the
    // input locked.
    SendMessageImmediate(Call_InputEvent_Lock);
    GameAnalyticsManager::Instance()->GameStartType = StartType;
    team->PlayReady();
    // A repeat run would go on to ask the server for a floor that is cleared, which it refuses.
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::StageAutoNextPlay, false);

    const auto ready = New<Msg_BattleStageReady>();
    ready->AllyTeamData = team;
    ready->StageData = New<Data_Stage>(_info->id, "", 0);
    ready->UserData = _userData;
    ready->ClearedPhantomTower = true;
    // The start of the battle is wrapped up and posted ahead of the scene load, so it is already
    // on its way when the load is asked for.
    SendMessage(Call_Scene_MesssageAfterLoad, New<Msg_DeliveryData>(Call_Battle_LoadingStart, ready));
    SendMessage(Call_Scene_Load, SceneName::BattleStageScene);
}

void UIPhantomTower_StageInfo::AwakeImpl() {
    UIBase::AwakeImpl();
    ButtonNextTeam->Clicked.Add(this, &UIPhantomTower_StageInfo::OnClickNextTeam);
    ButtonPreTeam->Clicked.Add(this, &UIPhantomTower_StageInfo::OnClickPreTeam);
    ButtonStartBattle->Clicked.Add(this, &UIPhantomTower_StageInfo::OnClickStart);
}

void UIPhantomTower_StageInfo::SetUserData(const Ref<Data_User>& userData) {
    // This comes first because it sets _enermyPowre, with which SetTeamInfo compares the team.
    SetStageInfo();
    SetTeamInfo(userData->LastPlayedTeamIndex);
}

void UIPhantomTower_StageInfo::UpdateUserData(const Ref<Data_User>&) {
    // The team chosen on the sheet is kept; going back to LastPlayedTeamIndex would undo the
    // player's choice at each update.
    SetTeamInfo(_curTeamIndex);
}

void UIPhantomTower_StageInfo::SetStageInfo() {
    const Ref<Table_Stage> floor = FindFloor(Stage::GetFloors(_userData), _userData->TowerClearedLevel + 1);
    if (!floor) return GetGameObject()->SetActive(false);
    _curStageData = _userData->GetStageData(floor->id);
    _enermyPowre = floor->stage_atkpower;
    EnterCost->SetCost(floor->need_energy, 0, false);
    StageName->SetText(TextManager::GetText(floor->stage_name));
    // The id is tested in place of the floor's number. Both give the same answer as long as the
    // interval divides the 10000 ids of a tower: with an interval of 10, id 20030 and floor 30
    // both leave 0.
    Reward->GetGameObject()->SetActive(floor->id % Stage::BossInterval == 0);
}

void UIPhantomTower_StageInfo::SetTeamInfo(int index) {
    _curTeamIndex = index;
    const Ref<Data_Team_Zovurari> team = _userData->GetTeamByIndex(index);
    if (!team) return;
    const int power = team->Power();
    TeamName->SetText(team->Name());
    TeamPower->SetText(GameUtil::ToPowerText(power));
    // Equal power is enough: 5000 against 5000 shows FirstAttack, and 4999 shows SecondAttack.
    FirstAttack->SetActive(power >= _enermyPowre);
    SecondAttack->SetActive(power < _enermyPowre);
    UIPhantomTower_CharacterInfo::ShowTeam(Infos, team);
}

void UIPhantomTower_StageInfo::OnClickNextTeam() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    SetTeamInfo(StepTeamIndex(_userData, _curTeamIndex, 1));
}

void UIPhantomTower_StageInfo::OnClickPreTeam() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    SetTeamInfo(StepTeamIndex(_userData, _curTeamIndex, -1));
}

void UIPhantomTower_StageInfo::OnClickStart() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // The sheet tests the table's full price, the one it shows, and applies no event. It needs no
    // case for a cleared floor, since SetStageInfo picks the one after the last cleared.
    if (!_curStageData || !HasHeartsFor(_userData, _curStageData->TableData->need_energy)) return;
    ReturnToTowerAfterBattle();
    RequestStageStart(_userData, _curStageData->StageID, _curTeamIndex, StartType);
}
