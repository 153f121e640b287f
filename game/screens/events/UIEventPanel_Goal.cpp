/*
 * Runs the goals page by matching table rows against the server's record of the player's day,
 * claimed goals and points. SetEventData draws it first; later a day tab's message redraws the
 * goals, and a fresh event list redraws goals and points. New user data draws nothing by itself
 * but asks for that list. ShowGoals hands the chosen day's goals to the list, whose items send
 * their own claims, while ShowPoints fills the bar and its rewards. SetUserDataPanel must come
 * before SetEventData, because the goals read the user's counters.
 */
#include "game/screens/events/UIEventPanel_Goal.h"

#include "engine/math/Numbers.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/TextManager.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/records/MissionRecords.h"
#include "game/player/Data_User.h"
#include "game/player/rewards/Data_EventBase.h"
#include "game/screens/missions/MissionFace.h"
#include "game/tables/EventTables.h"
#include "game/tables/Table_Manager.h"
#include "game/tables/Type_Achievement.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

using Goal = UIEventPanel_Goal_List_ItemMission::MissionInfo;

// Caps the day that is selected at first, since the player's own day may run past the week.
constexpr int LastDay = 7;

// The rewards stand this far apart on the bar, and the first a little nearer to its start.
constexpr float BarPerReward = 0.15f;
// Three reached rewards fill 3 * 0.15 - 0.05 = 0.40 of the bar, and seven fill it exactly. With
// none the result is -0.05, which ShowPoints clamps to 0.
constexpr float BarShortfall = 0.05f;

/// Visits and levels are reached whatever their counters say.
int ProgressOf(const Ref<Goal>& goal) {
    const auto type = Type_Achievement(goal->MissionTable->achievement_type);
    const int target = goal->MissionTable->achievement_value;
    if (type == Type_Achievement::Visit) return target;
    // With a target of 10, level 12 gives 10, so the bar is full without running over. Below the
    // target the counter is shown instead.
    if (type == Type_Achievement::AccountLevel && goal->Level >= target) return target;
    return goal->AchieveMentTypeCount;
}

// The sort key of ShowGoals: an unclaimed goal whose own counter has reached its target.
bool ComesFirst(const Ref<Goal>& goal) {
    return !goal->IsClear && goal->AchieveMentTypeCount >= goal->MissionTable->achievement_value;
}

} // namespace

void UIEventPanel_Goal_DayTab::AwakeImpl() {
    OnOffTab::AwakeImpl();
    for (const Ref<Label>& label : TMPs_Days) label->SetText(Format(TextManager::GetText("ui_days"), Day));
}

void UIEventPanel_Goal_DayTab::AddMessageListener() {
    OnOffTab::AddMessageListener();
    AddListener(Event_Event_Goal_Day);
}

void UIEventPanel_Goal_DayTab::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    OnOffTab::OnMessage(msgID, sender, data);
    if (msgID != Event_Event_Goal_Day) return;
    // When day 3 is announced, tabs 1 to 3 open and tabs 4 and up are dimmed.
    Dim->SetActive(data.As<int>() < Day);
    // Every tab drops its chosen look here, so a tab change has to follow to light one again.
    On->SetActive(false);
    Off->SetActive(!Dim->IsActive());
}

Any UIEventPanel_Goal_DayTab::GetChoice() const {
    return Day;
}

void UIEventPanel_Goal_DayTab::ShowChosen(bool chosen) {
    // A dimmed tab keeps both faces hidden even if its day is the one chosen.
    if (!Dim->IsActive()) OnOffTab::ShowChosen(chosen);
}

void UIEventPanel_Goal_List_ItemMission::AwakeImpl() {
    UIListItemBase::AwakeImpl();
    ButtonReward->Clicked.Add(this, &UIEventPanel_Goal_List_ItemMission::OnClickReward);
    ButtonNavigation->Clicked.Add(this, &UIEventPanel_Goal_List_ItemMission::OnClickNavigation);
}

void UIEventPanel_Goal_List_ItemMission::UpdateInfo() {
    // Kept for the click handlers, which read the goal's id and destination from it.
    _info = _data.As<MissionInfo>();
    const Ref<Table_Goal_event> row = _info->MissionTable;
    TMP_Points->SetText(Format("{0}P", row->point));
    TMP_Name->SetText(TextManager::GetText(row->achievement_explain));
    Slot->Set(row->reward_type, row->reward_id, row->reward_count);
    ShowProgress(ProgressBar, TMP_ClearCount, ProgressOf(_info), row->achievement_value);
    // Takes its progress from ProgressOf, as the bar does, so that the buttons and the bar agree
    // on whether the goal is reached.
    ShowFace(FaceOf(ProgressOf(_info) >= row->achievement_value, _info->IsClear), Navigation, Reward, Complete);
}

void UIEventPanel_Goal_List_ItemMission::OnClickReward() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    _claim->Send(New<Network::Packet_EventGoal>(_info->MissionTable->id));
}

void UIEventPanel_Goal_List_ItemMission::OnClickNavigation() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // The destination is stored as text. If it doesn't parse as a number, the tap makes its sound
    // and leads nowhere.
    if (const std::optional<int> place = Strings::ParseInt(_info->MissionTable->navigation))
        SendMessage(Call_Navigation_Goto, *place);
}

void UIEventPanel_Goal_ListMission::CreateSlots(
    const List<Ref<UIEventPanel_Goal_List_ItemMission::MissionInfo>>& goals) {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, goals);
}

void UIEventPanel_Goal_PointReward::AwakeImpl() {
    MessageListener::AwakeImpl();
    Button_Reward->Clicked.Add(this, &UIEventPanel_Goal_PointReward::OnClickReward);
}

void UIEventPanel_Goal_PointReward::Set(const Ref<RewardInfo>& info) {
    _info = info;
    const Ref<Table_Goal_event_reward> row = info->Table;
    Slot->Set(row->reward_type, row->reward_id, row->reward_count);
    TMP_Point->SetText(Format("{0}P", row->point));

    const MissionFace face = FaceOf(info->CurPoint >= row->point, info->IsGet);
    ShowFace(face, Off, Fx_Reward, Check);
    // On is not among the three faces that ShowFace switches. It is lit from the moment the points
    // suffice and stays lit after the claim.
    On->SetActive(face != MissionFace::GoThere);
    // With the button disabled, a reward that is out of reach or already taken can't be requested
    // by a tap.
    Button_Reward->SetEnabled(face == MissionFace::Claim);
    Image_Reward->SetColor(info->IsGet ? Color::Grey : Color::White);
    TMP_Count->SetColor(info->IsGet ? Color::Grey : Color::White);
}

void UIEventPanel_Goal_PointReward::OnClickReward() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // A tap before the first Set has no reward to name. The request names the reward by its
    // points, not by a row id.
    if (_info) _claim->Send(New<Network::Packet_GoalPoint>(_info->Table->point));
}

void UIEventPanel_Goal::AwakeImpl() {
    UIEventPanelBase::AwakeImpl();
    // Holds the goals of all days, so that changing tabs needs only a new filter and no new
    // lookup.
    _listGoal = Table_Manager::Instance()->GetDataList<Table_Goal_event>();
}

void UIEventPanel_Goal::AddMessageListener() {
    UIEventPanelBase::AddMessageListener();
    AddListener({Event_Event_Goal_Tab_Change, Response_Event_List});
}

void UIEventPanel_Goal::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIEventPanelBase::OnMessage(msgID, sender, data);
    // Both messages draw from the record, so they are ignored until SetEventData has supplied one.
    if (!_goalInfo) return;
    // SetEventData stores the day before it sends this message, so its own announcement causes no
    // second draw here. A payload that is not an int leaves the day as it was.
    if (msgID == Event_Event_Goal_Tab_Change && data.As<int>() != _curDay) {
        _curDay = data.As<int>().value_or(_curDay);
        ShowGoals();
    }
    if (msgID != Response_Event_List) return;
    const auto entry = data.As<Data_EventBase>();
    // The same response also serves other tabs, so an entry with another tag is left alone.
    if (!entry || entry->Tag != Data_EventBase::EventTag::Goal) return;
    _goalInfo = entry->EventData.As<Network::GoalUserInfo>();
    ShowGoals();
    ShowPoints();
}

void UIEventPanel_Goal::SetEventData(const Any& data) {
    // The base must store the entry first, because GetServerData reads it.
    UIEventPanelBase::SetEventData(data);
    _goalInfo = GetServerData().As<Network::GoalUserInfo>();
    if (!_goalInfo) return;
    // On day 9 the tab of day 7 is selected, while the message below still carries 9 and so opens
    // every tab up to it.
    _curDay = std::min(_goalInfo->day, LastDay);
    // Must go out before the tab change: it resets the faces of the tabs, and a tab that is still
    // dimmed would ignore being chosen.
    SendMessage(Event_Event_Goal_Day, _goalInfo->day);
    SendMessage(Event_Event_Goal_Tab_Change, _curDay);
    ShowGoals();
    ShowPoints();
}

void UIEventPanel_Goal::UpdateUserData(const Ref<Data_User>&) {
    // The goals depend on the server's record as well as on the user, so a new one is requested,
    // and OnMessage redraws when it arrives.
    SendMessage(Request_Event_List, Data_EventBase::EventTag::Goal);
}

void UIEventPanel_Goal::ShowGoals() {
    const List<Ref<Goal>> goals;
    for (const Ref<Table_Goal_event>& row : _listGoal) {
        // Rows of other days are skipped, so a day without rows gives an empty list.
        if (row->day != _curDay) continue;
        const auto goal = New<Goal>();
        goal->MissionTable = row;
        goal->AchieveMentTypeCount = _userData->GetAchievementInfo(row->achievement_type)->lifetime;
        // The record lists the ids of claimed goals, and a goal's absence from it means unclaimed.
        goal->IsClear = _goalInfo->goal_ids.Contains(row->id);
        goal->Level = _userData->Level;
        goals.Add(goal);
    }
    // Comparing the two flags with > puts true before false, so goals ready to claim by their
    // counter lead the list.
    goals.Sort([](const Ref<Goal>& a, const Ref<Goal>& b) { return ComesFirst(a) > ComesFirst(b); });
    ListMission->CreateSlots(goals);
}

void UIEventPanel_Goal::ShowPoints() {
    const auto rows = Table_Manager::Instance()->GetDataList<Table_Goal_event_reward>();
    // Counting stops at the first reward out of reach, so the rows must be in ascending order of
    // points. With rows at 10, 20 and 30 and 25 points held, two are reached.
    int reached = 0;
    while (reached < rows.Count() && rows[reached]->point <= _goalInfo->point) ++reached;
    PointProgresss->SetValue(Clamp01(reached * BarPerReward - BarShortfall));
    TMP_Point->SetText(Format("{0}P", _goalInfo->point));

    for (int index = 0; index < Rewards.Count(); ++index) {
        // The page has a fixed set of reward widgets. Those without a table row are hidden and
        // keep whatever they last held.
        Rewards[index]->GetGameObject()->SetActive(rows.HasIndex(index));
        if (!rows.HasIndex(index)) continue;
        const auto info = New<UIEventPanel_Goal_PointReward::RewardInfo>();
        info->Table = rows[index];
        // Taken rewards are recorded by their points, the same value that the claim sends, so two
        // rows with equal points would count as one.
        info->IsGet = _goalInfo->goal_point_ids.Contains(rows[index]->point);
        info->CurPoint = _goalInfo->point;
        Rewards[index]->Set(info);
    }
}
