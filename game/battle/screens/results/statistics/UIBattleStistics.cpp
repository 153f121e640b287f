/*
 * Shows the statistics of a battle, two teams side by side and one category at a time. A record
 * fills in the team headers and the time, reveals the window and opens the first category; a
 * category message changes the tab, which sorts both teams anew and rebuilds the list. For a
 * series of matches, the message that turns on paging has to come before the record, because the
 * numbered title is set only while a record is being filled in.
 */
#include "game/battle/screens/results/statistics/UIBattleStistics.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/battle/screens/results/statistics/UIBattleStaistics_List.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"

using enum MessageID;
using Category = Msg_BattleStaistics::StaisticsValueType;

void UIBattleStaistics_TeamInfo::SetTeamInfo(const Ref<Msg_BattleStaistics::TeamInfo>& info, bool isWin) {
    Win->SetActive(isWin);
    Lose->SetActive(!isWin);
    // Only a name that is present but empty is replaced by the fixed word. One that is none is
    // passed on as it is.
    Name->SetText(info->Name.IsEmpty() && !info->Name.IsNone() ? "ENERMY" : info->Name);
    GuildName->SetText(info->GuildName);
    Power->SetText(GameUtil::ToPowerText(info->Power));
}

void UIBattleStistics::AwakeImpl() {
    UIBase::AwakeImpl();
    MainWindow->SetActive(false);
    SetPaging(false);
    Title->SetText(TextManager::GetText("ui_battle_staistics"));
}

void UIBattleStistics::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Response_BattleStaistics_Info, Event_BattleStaistics_Info, Event_BattleStaistics_CategoryChange,
                 Event_BattleStaistics_PvP3vs3});
}

void UIBattleStistics::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Response_BattleStaistics_Info:
    case Event_BattleStaistics_Info:
        // Those of the arena's history were written by other players' devices, and may lack anything.
        if (const auto record = data.As<Msg_BattleStaistics>(); record && record->AllyTeam && record->EnermyTeam) {
            _staisticsInfo = record;
            SetStaisticsInfo();
        }
        break;
    case Event_BattleStaistics_CategoryChange:
        // Data without a number falls back to the current tab, and so does nothing, just like a
        // click on the tab already open.
        if (const int tab = data.As<int>().value_or(_curTab); tab != _curTab) ChangeTab(tab);
        break;
    case Event_BattleStaistics_PvP3vs3: return SetPaging(true);
    default: break;
    }
}

void UIBattleStistics::SetPaging(bool pvp3vs3) {
    _pvp3vs3 = pvp3vs3;
    PvP3vs3_NextButton->SetActive(pvp3vs3);
    PvP3vs3_PrevButton->SetActive(pvp3vs3);
}

void UIBattleStistics::SetStaisticsInfo() {
    if (!_staisticsInfo) return;
    AllyTeamInfo->SetTeamInfo(_staisticsInfo->AllyTeam, _staisticsInfo->IsWin);
    // One flag serves both teams, so exactly one side is marked as the winner and a record cannot
    // show a draw.
    EnermyTeamInfo->SetTeamInfo(_staisticsInfo->EnermyTeam, !_staisticsInfo->IsWin);
    BattleTime->SetText(TextManager::GetText("ui_total_battletime") + " : " +
                        GameUtil::ToTimeString_Type1(_staisticsInfo->Time));
    MainWindow->SetActive(true);
    // Calls ChangeTab directly, because the message handler skips a tab that is already open. A
    // new record must rebuild the list even when this tab is the current one.
    ChangeTab(int(Category::Hit));

    // The stored position counts from 0 and the title from 1, so the first match is shown as
    // number 1. Outside a series the plain title from AwakeImpl stays.
    const auto match = UIStateInfoManager::GetInfo(UIStateInfoManager::Key::PvP3vs3_Staistics_Index).As<int>();
    if (!_pvp3vs3 || !match) return;
    Title->SetText(Format(TextManager::GetText("ui_team_number"), *match + 1) + " " +
                   TextManager::GetText("ui_battle_staistics"));
}

void UIBattleStistics::ChangeTab(int tab) {
    // The number comes from a message. One without a matching tab is ignored and leaves the
    // current tab and list as they were.
    if (!TapButtnoEnableBack.HasIndex(tab)) return;
    // Both lists are walked by the length of the first, so TapButtnoDisableBack needs at least as
    // many entries as TapButtnoEnableBack.
    for (int index = 0; index < TapButtnoEnableBack.Count(); ++index) {
        TapButtnoEnableBack[index]->SetEnabled(index == tab);
        TapButtnoDisableBack[index]->SetEnabled(index != tab);
    }
    _curTab = tab;
    // Sorting has to come before the list is built, since SetListInfo derives pairs and ranks from
    // the members' positions.
    SortTeamList(Category(tab));
    if (_staisticsInfo) List->SetListInfo(_staisticsInfo->AllyTeam, _staisticsInfo->EnermyTeam, Category(tab));
}

void UIBattleStistics::SortTeamList(Category type) {
    if (!_staisticsInfo) return;
    const auto allies = _staisticsInfo->AllyTeam->Members;
    const auto enemies = _staisticsInfo->EnermyTeam->Members;
    if (allies.IsEmpty() || enemies.IsEmpty()) return;
    // The largest value comes first: 120, 300 and 50 become 300, 120 and 50, which puts the 300 at
    // rank 1. The comparison is strict, as a sort needs for members with equal values.
    for (const auto& members : {allies, enemies})
        members.Sort([type](const auto& one, const auto& other) { return ValueOf(one, type) > ValueOf(other, type); });
}
