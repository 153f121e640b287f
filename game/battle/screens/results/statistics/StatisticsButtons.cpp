/*
 * Opens the statistics popup and switches what it shows. For a series of matches, the position of
 * the match shown is shared through UIStateInfoManager: opening sets it to 0, the paging buttons
 * move it, and the popup reads it for its title.
 */
#include "game/battle/screens/results/statistics/StatisticsButtons.h"

#include "game/battle/arena/ArenaEntry.h"
#include "game/core/UIStateInfoManager.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

using Key = UIStateInfoManager::Key;

void TurnPage(MessageListener& button, int step) {
    const auto matches = ArenaSeries::GetStatistics();
    const auto shown = UIStateInfoManager::GetInfo(Key::PvP3vs3_Staistics_Index).As<int>();
    if (!shown || matches.IsEmpty()) return;

    // Adding the count keeps the sum from going negative, so paging wraps both ways. With three
    // matches, back from 0 gives (0 - 1 + 3) % 3 = 2, and on from 2 gives 4 % 3 = 1 after the wrap
    // past 0 only if the step were 2; a step of 1 gives 6 % 3 = 0.
    const int index = (*shown + step + matches.Count()) % matches.Count();
    UIStateInfoManager::SetInfo(Key::PvP3vs3_Staistics_Index, index);
    button.SendMessage(Event_BattleStaistics_Info, matches[index]);
}

} // namespace

void UIBattleStistics_Button::OnClickImpl() {
    OpenPopup(WindowUIName::Battle_Staistics, {{Request_BattleStaistics_Info}});
}

void UIBattleStistics_Button_Category::OnClickImpl() {
    SendMessage(Event_BattleStaistics_CategoryChange, Category);
}

void UIBattleStisticsPvP3vs3_Button::OnClickImpl() {
    const auto matches = ArenaSeries::GetStatistics();
    if (matches.IsEmpty()) return;
    UIStateInfoManager::SetInfo(Key::PvP3vs3_Staistics_Index, 0);
    // The series message goes first, since the popup numbers its title only if paging is on when
    // the record arrives.
    OpenPopup(WindowUIName::Battle_Staistics,
              {{Event_BattleStaistics_PvP3vs3}, {Event_BattleStaistics_Info, matches.First()}});
}

void UIBattleStisticsPvP3vs3_Button_Next::OnClickImpl() {
    TurnPage(*this, 1);
}

void UIBattleStisticsPvP3vs3_Button_Prev::OnClickImpl() {
    TurnPage(*this, -1);
}
