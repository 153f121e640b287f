/*
 * Lists what a stage pays, in two popups that take a `Data_Stage` from the same message. The first
 * makes a new slot for each reward of the first victory, with its count. The second sorts the
 * drops by grade into the lines it already has; `GatherRewards` has to finish before a line is
 * written, since a grade's share needs the total of all grades.
 */
#include "game/screens/world/details/StageRewardPopups.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/core/TextManager.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

// The id names a group and not a single row, so a stage's one id can yield several rewards.
List<Ref<Table_Stage_reward>> RewardsOf(int group) {
    return Table_Manager::Instance()->GetDataList(&Table_Stage_reward::id, group);
}

// `Count` stays 0: the lines tell which rewards there are, not how many of each.
Ref<UIStageRewardLine::RewardInfo> WithoutCount(const Ref<Table_Stage_reward>& row) {
    const auto info = New<UIStageRewardLine::RewardInfo>();
    info->RewardID = row->reward_type;
    info->ItemID = row->reward_id;
    return info;
}

} // namespace

void UIStageFirstReward::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_StageReward_StageInfo);
    YesButton->Clicked.Add(this, &UIStageFirstReward::Close);
    CloseButton->Clicked.Add(this, &UIStageFirstReward::Close);
}

void UIStageFirstReward::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // The data's type decides, so a message that carries no stage passes by without a test of its
    // id.
    if (const auto stage = data.As<Data_Stage>()) Show(stage->TableData);
}

void UIStageFirstReward::Show(const Ref<Table_Stage>& stage) {
    const bool isFloor = stage->stage_type == int(Type_Stage::Tower);
    TMP_Title->SetText(TextManager::GetText(isFloor ? "tower_of_illusion_clearbonus" : "ui_first_clear_reward"));
    const auto rewards = RewardsOf(stage->first_reward_table_id);
    // 18 rewards stay fixed, 19 can be scrolled.
    ScrollView->Vertical = rewards.Count() > ScrollLockCount;
    // The slots are made anew each time; those of a stage shown earlier would otherwise stay in
    // front of the new ones.
    Items->DestroyChildren();
    for (const Ref<Table_Stage_reward>& row : rewards)
        Instantiate<UICommonRewardSlot>(Slot, Items)
            ->Set(row->reward_type, row->reward_id, row->reward_count, false, _countBelowOneVisible);
    ScrollView->SetVerticalPosition(1);
}

void UIStageFirstReward::Close() {
    CloseScreen();
}

void UIStageRewardLine::Set(const List<Ref<RewardInfo>>& rewardInfos, const String& percent, bool acquired) {
    // Inactive slots have to be included, because the loop below hides unused ones. Without this,
    // a slot hidden for a short list would not be found again for a longer one.
    const auto slots = GetComponentsInChildren<UICommonRewardSlot>(Search::IncludeInactive);
    for (int index = 0; index < slots.Count(); ++index) {
        // With five slots and three rewards, slots 0 to 2 are filled and 3 and 4 hidden. The loop
        // runs over the slots, so a line shows no more rewards than it has slots.
        slots[index]->GetGameObject()->SetActive(rewardInfos.HasIndex(index));
        if (!rewardInfos.HasIndex(index)) continue;
        slots[index]->Set(rewardInfos[index]->RewardID, rewardInfos[index]->ItemID, rewardInfos[index]->Count);
    }
    if (Percent) Percent->SetText(percent);
    if (Acquired) Acquired->SetActive(acquired);
}

void UIStageRewardWindow::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_StageReward_StageInfo);
}

void UIStageRewardWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (const auto stage = data.As<Data_Stage>()) SetInfo(stage);
}

void UIStageRewardWindow::SetInfo(const Ref<Data_Stage>& stage) {
    GatherRewards(stage->TableData);
    RewardLines[0]->Set(_rewardDatas[0], nullptr, stage->IsCleared());
    for (int grade = 1; grade < RewardLines.Count(); ++grade) {
        // The float factor comes first, since dividing the two ints would drop the fraction. A
        // grade with 30 of a total of 120 shows 25%. A stage without drops gives 0 and avoids the
        // division by zero.
        const float share = _totalPercent > 0 ? 100.0f * _totalPercentPerGrade.Get(grade) / _totalPercent : 0;
        RewardLines[grade]->Set(_rewardDatas[grade], Format("{0:F0}%", share), false);
    }
}

void UIStageRewardWindow::GatherRewards(const Ref<Table_Stage>& stage) {
    // The totals are added up below, so a second stage shown in this window has to start from
    // nothing. Each line then gets a list, even an empty one, because `SetInfo` indexes them all.
    _rewardDatas.Clear();
    _totalPercentPerGrade.Clear();
    _totalPercent = 0;
    while (_rewardDatas.Count() < RewardLines.Count()) _rewardDatas.Add({});

    for (const auto& row : RewardsOf(stage->first_reward_table_id)) _rewardDatas[0].Add(WithoutCount(row));
    for (const auto& row : RewardsOf(stage->reward_table_id)) {
        const int grade = row->reward_grade;
        const auto isSame = [&](const auto& info) {
            return info->RewardID == row->reward_type && info->ItemID == row->reward_id;
        };
        // Grades start at 1, as list 0 belongs to the first victory, and a grade without a line is
        // passed over. A reward already listed in its grade is skipped before the sums, so its
        // percentage enters neither the grade's total nor the overall one.
        if (grade < 1 || !_rewardDatas.HasIndex(grade) || _rewardDatas[grade].Exists(isSame)) continue;
        _rewardDatas[grade].Add(WithoutCount(row));
        _totalPercentPerGrade.Set(grade, _totalPercentPerGrade.Get(grade) + row->reward_percent);
        _totalPercent += row->reward_percent;
    }
}
