/*
 * Lists the weekly rewards straight from the game's tables, without asking the server. The list
 * picks the table of its arena when it wakes and hands the rows over as they are. Each item then
 * finds out which table its row comes from and draws it with ShowRow.
 */
#include "game/screens/arena/lists/WeeklyRewardLists.h"

#include "engine/text/Strings.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/tables/ArenaTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

namespace {

constexpr int ChampionGrade = 35; // of the first rank alone

// A template, since the rows of the two tables are different types that share the names of their
// columns.
void ShowRow(const UIPvP_WeeklyReward_List_Item& item, const auto& row) {
    ArenaViews::ShowGradeIcon(item.Image_Icon, row.index);
    // The name is shown without hyphens: a text such as "A-1" would become "A 1".
    item.TMP_Name->SetText(Strings::Replace(GameUtil::PvPGradeToText(row.index), "-", " "));
    item.Slot1->Set(row.week_reward_type_1, row.week_reward_id_1, row.week_reward_count_1);
    item.Slot2->Set(row.week_reward_type_2, row.week_reward_id_2, row.week_reward_count_2);
    if (row.index == ChampionGrade) item.TMP_Section->SetText(TextManager::GetText("ui_rank_first"));
    else item.TMP_Section->SetText(fmt::format("{} {}%", TextManager::GetText("ui_upper_class"), row.min_per));
}

} // namespace

void UIPvP_WeeklyReward_List::AwakeImpl() {
    UIListVertical::AwakeImpl();
    const ListLayout layout = {{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine};
    if (_pvp3vs3) Refill(layout, Table_Manager::Instance()->GetDataList<Table_Pvp_TtT_reward>());
    else Refill(layout, Table_Manager::Instance()->GetDataList<Table_Pvp_reward>());
}

void UIPvP_WeeklyReward_List_Item::UpdateInfo() {
    // The cast that does not fit the row gives null, so an item serves either arena without being
    // told which.
    if (const auto row = _data.As<Table_Pvp_reward>()) ShowRow(*this, *row);
    if (const auto row = _data.As<Table_Pvp_TtT_reward>()) ShowRow(*this, *row);
}
