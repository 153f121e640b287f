/*
 * Builds the stage list of one ladder and marks the stage to play. CreateList picks the ladder's
 * stages from the table, fills the items, then sends the next stage as a selection message. Items
 * listen for that same message, which a click sends too, so the mark follows both ways of
 * choosing.
 */
#include "game/screens/dungeon/UIAstroneDungeon_List.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/world/StageEntry.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

constexpr int IDsPerLadder = 10000;

/// The first ladder has the ids 20001 to 30000.
int LadderOf(const Ref<Table_Stage>& stage) {
    // Taking one off first keeps the last id in its ladder: 20001 and 30000 both give 1, while
    // 30001 gives 2. Ladders count from 1, which leaves icon 0 to the lock.
    return (stage->id - 1) / IDsPerLadder - 1;
}

} // namespace

void UIAstroneDungeon_List_Item::AddMessageListener() {
    UIListItemBase::AddMessageListener();
    AddListener(Event_AstroneDungeon_SelectStage);
}

void UIAstroneDungeon_List_Item::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListItemBase::OnMessage(msgID, sender, data);
    const Ref<Table_Stage> stage = data.As<Table_Stage>();
    if (!stage) return;
    // Kept even when the item has no stage yet, so that UpdateInfo can set the mark later.
    _curID = stage->id;
    Selected->SetActive(_info && _info->TableStage->id == _curID);
}

void UIAstroneDungeon_List_Item::UpdateInfo() {
    UIListItemBase::UpdateInfo();
    _info = _data.As<Info>();
    if (!_info) return;

    const Ref<Table_Stage> stage = _info->TableStage;
    const Ref<Data_Stage> before = _info->DataUser->GetStageData(stage->id - 1);
    // A stage is open when the one before is cleared or has no record, and it stays open once
    // cleared itself.
    const bool open = !before || before->IsCleared() || HasCleared(_info->DataUser, stage);
    if (TMP_StageName) TMP_StageName->SetText(TextManager::GetText(stage->stage_name));
    TMP_Difficulty->SetText(GameUtil::GetStageDifficulty(stage->stage_degree));
    // Degrees count from 1 and colours from 0. A degree without a colour leaves the label as it
    // was.
    if (Colors_Difficulty.HasIndex(stage->stage_degree - 1))
        TMP_Difficulty->SetColor(Colors_Difficulty[stage->stage_degree - 1]);
    TMP_Difficulty->SetEnabled(open);
    Image_Icon->Sprite = Sprites_Icon[open ? LadderOf(stage) : 0];
    Button->SetEnabled(open);
    Selected->SetActive(stage->id == _curID);
}

void UIAstroneDungeon_List_Item::OnClickImpl() {
    if (_info) SendMessage(Event_AstroneDungeon_SelectStage, _info->TableStage);
}

List<Ref<Table_Stage>> UIAstroneDungeon_List::GetStages(TapAstrone tab) {
    const auto stages = Table_Manager::Instance()->GetDataList(&Table_Stage::stage_type, int(Type_Stage::Astron));
    return stages.FindAll([&](const auto& stage) { return LadderOf(stage) == int(tab); });
}

Ref<Table_Stage> UIAstroneDungeon_List::GetNextStage(TapAstrone tab, const Ref<Data_User>& userData) {
    const auto stages = GetStages(tab);
    const Ref<Table_Stage> open = stages.Find([&](const auto& stage) { return !HasCleared(userData, stage); });
    // With everything cleared the last stage is offered again. An empty ladder gives null.
    return open || stages.IsEmpty() ? open : stages.Last();
}

void UIAstroneDungeon_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener(Event_TextManager_ChangedLanguage);
}

void UIAstroneDungeon_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    // The reset is needed because the ladder is unchanged, and CreateList would otherwise just
    // scroll.
    if (msgID == Event_TextManager_ChangedLanguage && _curTap != TapAstrone::None) CreateList(_curTap, _userData, true);
}

void UIAstroneDungeon_List::CreateList(TapAstrone tab, const Ref<Data_User>& userData, bool reset) {
    if (tab == _curTap && !reset) return MoveToItem(_curItemIndex);
    _curTap = tab;
    _listInfo.Clear();
    const auto stages = GetStages(tab);
    for (const Ref<Table_Stage>& stage : stages) {
        const auto info = New<UIAstroneDungeon_List_Item::Info>();
        info->TableStage = stage;
        info->DataUser = userData;
        _listInfo.Add(info);
    }
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, _listInfo);

    const Ref<Table_Stage> next = GetNextStage(tab, userData);
    if (!next) return;
    // Follows Refill, so that the mark is compared with the new stages and not with those shown
    // before.
    SendMessageImmediate(Event_AstroneDungeon_SelectStage, next);
    _curItemIndex = stages.IndexOf(next);
    MoveToItem(_curItemIndex);
}
