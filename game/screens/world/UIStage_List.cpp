/*
 * Turns one world's stage table and the player's records into the slots of the list. Entering a
 * world loads and sorts its rows, then ApplyFilter picks one difficulty, builds an info for each
 * stage, fills the slots, scrolls to the player's progress and may announce the difficulty. A
 * later filter message repeats only the second half on the rows already loaded. The tutorial goes
 * its own way: it shows a single panel and leaves the loaded rows alone.
 */
#include "game/screens/world/UIStage_List.h"

#include "engine/anim/Tween.h"
#include "engine/object/Enum.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/GameDefine.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/player/world/Data_Stage.h"
#include "game/player/world/Data_World.h"
#include "game/screens/world/UIStage_List_Item.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

constexpr float EndMargin = 110;
// Twice the usual horizontal step of 220, for the Halloween world only.
constexpr float EventSlotSpace = 440;

/// After a battle the stage's window is opened together with the list, and would be handed the announcement's argument.
constexpr float SecondsUntilAnnouncement = 0.25f;

bool IsDifficulty(Type_Stage type) {
    // A range check, so the difficulties must stay consecutive in Type_Stage, with Beginner first
    // and Veteran last.
    return type >= Type_Stage::Beginner && type <= Type_Stage::Veteran;
}

String TitleOf(int worldID) {
    // The event has a fixed title and needs no world row. Another world without a row gets an
    // empty title.
    if (worldID == GameDefine::WorldID_Halloween) return "HALLOWEEN EVENT";
    const auto world = Table_Manager::Instance()->GetData<Table_World>(worldID);
    return world ? Format("STAGE{0} {1}", worldID, TextManager::GetText(world->local_name)) : "";
}

} // namespace

void UIStage_List::AwakeImpl() {
    UIListHorizontal::AwakeImpl();
    _addContentSizeX = EndMargin;
}

void UIStage_List::OnFirstFrame() {
    Start(LiftCurtain());
}

Task UIStage_List::LiftCurtain() {
    // Gives the list one frame on screen before the hiding message goes out.
    co_await NextFrame();
    SendMessage(Call_ChangeAction_Hide);
}

void UIStage_List::AddMessageListener() {
    UIListHorizontal::AddMessageListener();
    AddListener({Event_StageLobby_Enter, Event_Stage_Filter, Event_Stage_Tutorial});
}

void UIStage_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListHorizontal::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_StageLobby_Enter: return EnterWorld(data.As<WorldInfo>());
    case Event_Stage_Tutorial: return ShowTutorial(data.As<Table_Stage>());
    case Event_Stage_Filter:
        // A filter can arrive before any world was entered, and there are no rows to filter then.
        if (const auto type = data.As<Type_Stage>(); type && _worldInfo) ApplyFilter(_worldInfo->WorldID, *type);
        break;
    default: break;
    }
}

void UIStage_List::EnterWorld(const Ref<WorldInfo>& world) {
    if (!world) return;
    _worldInfo = world;
    _listStage = Table_Manager::Instance()->GetDataList(&Table_Stage::world_id, world->WorldID);
    _listStage.RemoveAll([](const auto& row) { return !IsDifficulty(Type_Stage(row->stage_type)); });
    // The order matters beyond looks: ApplyFilter derives the number, the predecessor and the boss
    // of a stage from its position.
    _listStage.Sort([](const auto& a, const auto& b) { return a->id < b->id; });

    const Ref<Data_World> record = _userData->GetWorldData(world->WorldID);
    // Opens on the difficulty of the next stage to clear. The rows must be loaded by now, because
    // ApplyFilter reads _listStage and does not fetch them.
    if (const auto next = record ? record->GetNotClearedStage() : nullptr) ApplyFilter(world->WorldID, next->StageType);
    SetWorldName();
    Tutorial->GetGameObject()->SetActive(false);
}

void UIStage_List::SetWorldName() {
    TMP_WorldName->SetText(TitleOf(_worldInfo->WorldID));
}

void UIStage_List::ShowTutorial(const Ref<Table_Stage>& stage) {
    if (!stage) return;
    TMP_WorldName->SetText(TitleOf(stage->world_id));
    Tutorial->GetGameObject()->SetActive(true);
    Tutorial->SetStageInfo(_userData->GetStageData(stage->id), _userData);
}

void UIStage_List::ApplyFilter(int worldID, Type_Stage type) {
    _curFilter = type;
    const auto rows = _listStage.FindAll([&](const auto& row) { return row->stage_type == int(type); });
    List<Ref<UIStage_List_Item::StageInfo>> infos;
    int cleared = 0;
    for (const Ref<Table_Stage>& row : rows) {
        const auto info = New<UIStage_List_Item::StageInfo>();
        info->DataStage = _userData->GetStageData(row->id);
        // A stage without a player record gets no slot, and the numbers after it close the gap.
        if (!info->DataStage) continue;
        // The predecessor is the last stage that got a slot. Null marks the first one, which the
        // item takes as open from the start.
        info->DataPreStage = infos.IsEmpty() ? nullptr : infos.Last()->DataStage;
        info->DataUser = _userData;
        info->Index = infos.Count() + 1;
        // Compared with the table's last row, not the last slot, so if that row was skipped no
        // slot is marked as boss.
        info->IsBossStage = row == rows.Last();
        cleared += info->DataStage->IsCleared();
        infos.Add(info);
    }
    CreateSlots(worldID, infos);
    // Slots count from 0. With 2 of 5 stages cleared in order this is 1, the last cleared one,
    // with the next stage beside it. The slots must exist first.
    MoveToItem(cleared - 1);
    AnnounceDifficulty(worldID, type);
}

void UIStage_List::AnnounceDifficulty(int worldID, Type_Stage type) {
    if (worldID == GameDefine::WorldID_Halloween || !IsDifficulty(type)) return;
    if (type == Type_Stage::Beginner && worldID == BeginnerLevelOpenSkipWorldID) return;
    // One key per world and difficulty, the number followed by the enumerator's name, as in
    // 3Expert.
    const String key = Format("{0}{1}", worldID, EnumName(type));
    const Ref<Data_World> world = _userData->GetWorldData(worldID);
    const List<Ref<Data_Stage>> stages = world ? world->GetStages(type) : nullptr;
    // Whoever has cleared the first stage knows the difficulty already, so it is noted as
    // announced without a popup.
    if (stages.IsEmpty() || stages.First()->IsCleared())
        return SaveManager::AddStringListItem(SaveManager::Key::StageLevelOpenCheck, key);
    // It counts only once it is shown, since this list may be about to give way to another.
    After(this, SecondsUntilAnnouncement, Clock::Real, [key, row = stages.First()->TableData] {
        // Checked after the wait and not before: two quick filter changes can leave two of these
        // pending, and the second must find the key of the first.
        if (SaveManager::ContainsStringListItem(SaveManager::Key::StageLevelOpenCheck, key)) return;
        SaveManager::AddStringListItem(SaveManager::Key::StageLevelOpenCheck, key);
        OpenPopup(WindowUIName::StageOpen, {{Event_StageOpen_Info, row}});
    });
}

void UIStage_List::CreateSlots(int worldID, const List<Ref<UIStage_List_Item_StageInfo>>& infoList) {
    ListLayout layout = {{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine};
    if (worldID == GameDefine::WorldID_Halloween) {
        // Starts left of the screen's middle: at a width of 1280 the first slot lies at 640 - 235
        // = 405. The vertical values stay as they are.
        layout.start.x = GameDefine::Instance()->CurrentUIScreenWidth * 0.5f - SlotStart_X;
        layout.space.x = EventSlotSpace;
    }
    Refill(layout, infoList);
}

void UIStage_List::UpdatePos(const Ref<Transform>& updateTransform, int index) {
    // SlotSpace_Y is the swing around the middle line and not a step. With -260 and -20, even
    // slots lie at -240 and odd ones at -280, while x grows from 235 to 455 and 675.
    const float y = _slotStart_Y + (index % 2 == 1 ? _slotSpace_Y : -_slotSpace_Y);
    updateTransform->SetLocalPosition({_slotStart_X + _slotSpace_X * index, y, updateTransform->GetLocalPosition().z});
}
