/*
 * Lets the player check cleared stages and fight them one after another. Each row and the list
 * share one FastMissionInfo: a tap flips its check mark and sends it to the list, while
 * `Toggle_All` sets the marks from the list and tells the rows to redraw. Every change ends in
 * SetStageInfo, which hands the first checked stage and the summed cost to `ReadyBattle` and puts
 * the remaining IDs into UIStateInfoManager. OnClickStart then requests the first stage with the
 * team index last reported by message.
 */
#include "game/screens/world/quick/UIFastMission_List.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "game/battle/Type_Battle.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/player/Data_User.h"
#include "game/player/world/Data_Stage.h"
#include "game/player/world/Data_World.h"
#include "game/screens/world/StageEntry.h"
#include "game/screens/world/ready/UICommonSDReadyBattle.h"
#include "game/tables/StageTables.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

using State = UIStateInfoManager;
using Entry = UIFastMission_List_Item::FastMissionInfo;
using Order = UIFastMission_List::SortType;

bool IsByWorld(Order order) {
    return order == Order::AscWorld || order == Order::DscWolrd;
}

bool IsAscending(Order order) {
    return order == Order::AscWorld || order == Order::AscDifficulty;
}

} // namespace

void UIFastMission_List_Item::AddMessageListener() {
    UIListItemBase::AddMessageListener();
    AddListener(Event_FastMission_AllCheck);
}

void UIFastMission_List_Item::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListItemBase::OnMessage(msgID, sender, data);
    // The list has written the mark into the shared entries before it sends this; here the row's
    // picture follows. A row without an entry must stay out, as SetCheck writes through `_info`.
    if (msgID == Event_FastMission_AllCheck && _info) SetCheck(data.As<bool>().value_or(false));
}

void UIFastMission_List_Item::UpdateInfo() {
    UIListItemBase::UpdateInfo();
    _info = _data.As<FastMissionInfo>();
    if (!_info) return;

    const Ref<Table_Stage> row = _info->DataStage->TableData;
    SetCheck(_info->IsCheck);
    Portrait->Sprite = ResourceLoad::GetCharacterPotraitImage(_info->DataStage->BossResouceKey);
    StageName->SetText(TextManager::GetText(row->stage_name));
    Difficulty->SetText(GameUtil::GetStageDifficulty(row->stage_degree));
    // Degrees count from 1 and colours from 0, so degree 2 takes colour 1. A degree without a
    // colour leaves the label as it was.
    if (DifficultyColor.HasIndex(row->stage_degree - 1)) Difficulty->SetColor(DifficultyColor[row->stage_degree - 1]);
    ActivePoint->SetText(FormatValue(row->need_energy));
}

void UIFastMission_List_Item::OnClickImpl() {
    if (!_info) return;
    // Flip first, then send: CheckStage reads the new mark from the same object to decide between
    // adding and removing.
    SetCheck(!_info->IsCheck);
    SendMessage(Event_FastMission_CheckStage, _info);
}

void UIFastMission_List_Item::SetCheck(bool check) {
    // The mark is kept in the entry, not in the row, so UpdateInfo can restore it when the list is
    // filled again.
    _info->IsCheck = check;
    Check->SetActive(check);
}

void UIFastMission_List::AwakeImpl() {
    UIListVertical::AwakeImpl();
    State::SetInfo(State::Key::Battle_Type, Type_Battle::FastMission);
    Toggle_All->Changed.Add(this, &UIFastMission_List::OnCheckAll);
}

void UIFastMission_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_FastMission_Change_Sort, Event_FastMission_CheckStage, Event_UI_Hide, Event_Change_Team_Index,
                 Event_ReadyBattle_StartBattle, Response_GameEvent_List});
}

void UIFastMission_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_FastMission_Change_Sort: return SortList(data.As<SortType>().value_or(SortType::AscWorld));
    case Event_FastMission_CheckStage: return CheckStage(data.As<Entry>());
    case Event_Change_Team_Index: _curTeamIndex = data.As<int>().value_or(0); break;
    case Event_ReadyBattle_StartBattle: return OnClickStart();
    case Response_GameEvent_List: _eventInfo = FindRunningEvent(data, Type_GameEvent::HeartReduce); break;
    case Event_UI_Hide:
        // The message names the window that is hidden. Other windows must not wipe the queue and
        // the battle type of this one.
        if (data.As<String>() != WindowUIName::FastMission) break;
        State::Remove(State::Key::StageRequests);
        State::Remove(State::Key::Battle_Type);
        break;
    default: break;
    }
}

void UIFastMission_List::SetUserData(const Ref<Data_User>& userData) {
    // The same starting team as the one that `ReadyBattle` shows; from then on
    // Event_Change_Team_Index keeps the two in step.
    _curTeamIndex = userData->LastPlayedTeamIndex;
    SendMessage(Call_SweepButton_Active, false);
    SetList();
}

void UIFastMission_List::SetList() {
    _listStage.Clear();
    _listSelectedStage.Clear();
    for (const Ref<Data_World>& world : _userData->Worlds()) {
        if (world->WorldID == GameDefine::WorldID_Halloween) continue;
        for (const Type_Stage type : {Type_Stage::Beginner, Type_Stage::Expert, Type_Stage::Veteran}) {
            for (const Ref<Data_Stage>& stage : world->GetStages(type)) {
                if (!stage->IsCleared()) continue;
                // The entries are made anew, so marks from an earlier filling are gone, which is
                // why the selection is emptied as well.
                _listStage.Add(New<Entry>());
                _listStage.Last()->DataStage = stage;
            }
        }
    }
    CheckDim->SetActive(_listStage.IsEmpty());
    SortList(SortType::AscWorld);
}

void UIFastMission_List::SortList(SortType type) {
    const auto key = [type](const Ref<Entry>& entry) {
        const Ref<Table_Stage> row = entry->DataStage->TableData;
        // A negated key turns the order round, so one comparison serves all four orders: worlds 1,
        // 2, 3 become -1, -2, -3 and world 3 comes first.
        return (IsByWorld(type) ? row->world_id : row->stage_degree) * (IsAscending(type) ? 1 : -1);
    };
    // The selection is sorted too, because its order is the order of the battles; a new sort can
    // change which stage is fought first.
    for (const auto& entries : {_listStage, _listSelectedStage})
        entries.Sort([&](const auto& a, const auto& b) { return key(a) < key(b); });
    CreateSlots(_listStage);
    SetStageInfo();
}

void UIFastMission_List::CreateSlots(const List<Ref<Entry>>& infos) {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
}

void UIFastMission_List::CheckStage(const Ref<Entry>& info) {
    if (!info) return;
    // Removing before adding keeps an entry from standing twice. A newly checked stage goes to the
    // end, so checking C and then A means C is fought first until the next sort.
    _listSelectedStage.Remove(info);
    if (info->IsCheck) _listSelectedStage.Add(info);
    // Moving the toggle from here can call OnCheckAll. Without the flag, unchecking one of three
    // stages would set the toggle off and so uncheck the other two.
    _isAll = true;
    Toggle_All->SetOn(_listSelectedStage.Count() == _listStage.Count());
    _isAll = false;
    SetStageInfo();
}

void UIFastMission_List::OnCheckAll(bool check) {
    if (_isAll) return;
    for (const Ref<Entry>& entry : _listStage) entry->IsCheck = check;
    // A copy is needed, since CheckStage removes entries from the selection and `_listStage` must
    // keep them.
    _listSelectedStage = check ? _listStage.Copy() : List<Ref<Entry>>();
    SetStageInfo();
    SendMessage(Event_FastMission_AllCheck, check);
}

void UIFastMission_List::SetStageInfo() {
    TMP_Count->SetText(Format("{0} : {1}", TextManager::GetText("ui_selected_count"), _listSelectedStage.Count()));
    // The old queue goes before the early return, so an empty selection leaves none behind.
    State::Remove(State::Key::StageRequests);
    if (_listSelectedStage.IsEmpty()) return ReadyBattle->ClearStageInfo();

    List<int> queue;
    int cost = 0;
    int fullCost = 0;
    for (const Ref<Entry>& entry : _listSelectedStage) {
        queue.Add(entry->DataStage->StageID);
        cost += CostOf(entry->DataStage);
        fullCost += entry->DataStage->TableData->need_energy;
    }
    // The first stage is started by OnClickStart itself and must not be queued again: with 11, 12
    // and 13 checked, the queue holds 12 and 13, while both costs cover all three.
    queue.RemoveAt(0);
    State::SetInfo(State::Key::StageRequests, queue);
    // The costs must be set before the stage, for SetActivePoint merely stores them and
    // SetStageInfo draws them. The null user leaves the sheet the user data it has.
    ReadyBattle->SetActivePoint(cost, fullCost);
    ReadyBattle->SetStageInfo(_listSelectedStage.First()->DataStage->TableData, nullptr, true);
}

int UIFastMission_List::CostOf(const Ref<Data_Stage>& stage) const {
    return GameUtil::CalculatEventValue(stage->TableData->need_energy, _eventInfo);
}

void UIFastMission_List::OnClickStart() {
    if (_listSelectedStage.IsEmpty()) return;
    const Ref<Data_Stage> first = _listSelectedStage.First()->DataStage;
    // The check covers the first battle alone: for stages that cost 5 and 6 the sheet shows 11,
    // but 5 is asked for here.
    if (!HasHeartsFor(_userData, CostOf(first))) return;
    // Both are dropped whenever another window covers this one.
    SetStageInfo();
    State::SetInfo(State::Key::Battle_Type, Type_Battle::FastMission);
    RequestStageStart(_userData, first->StageID, _curTeamIndex, GameAnalyticsManager::ResourceItemID::BasicStartGame);
}

void UIFastMission_Button_DifficultyOrder::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    // The button starts with AscWorld, the order in which SetList sorts, so no message is needed
    // yet.
    ShowOrder();
}

void UIFastMission_Button_DifficultyOrder::OnClickImpl() {
    // Goes through the values as the enum lists them and from the last back to the first; a new
    // order must stand before DscDifficulty or change this test.
    _sortType = _sortType == Order::DscDifficulty ? Order::AscWorld : Order(int(_sortType) + 1);
    ShowOrder();
    SendMessage(Event_FastMission_Change_Sort, _sortType);
}

void UIFastMission_Button_DifficultyOrder::ShowOrder() {
    SortText->SetText(TextManager::GetText(IsByWorld(_sortType) ? "ui_location" : "ui_difficulty"));
    Arrow->SetLocalRotation({0, 0, IsAscending(_sortType) ? 90.0f : -90.0f});
}
