/*
 * Declares the goals page and its three kinds of parts: day tabs, a list of goals and the rewards
 * along the points bar. The page builds a small info object for each goal or reward and hands it
 * down; the parts draw from it and keep it for their clicks. Day tabs are linked to the page by
 * messages alone. Each goal item and each point reward owns a claim object through which it sends
 * its request.
 */
#pragma once

#include "game/screens/events/UIEventPanelBase.h"
#include "game/screens/missions/RewardClaim.h"
#include "game/ui/controls/ChoiceButton.h"
#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/lists/UIListVertical.h"

class Image;
class Label;
class Table_Goal_event;
class Table_Goal_event_reward;
class UICommonRewardSlot;
class UIProgressBarBase;

namespace Network {
class GoalUserInfo;
}

class UIEventPanel_Goal_DayTab : public OnOffTab {
public:
    List<Ref<Label>> TMPs_Days;
    Ref<GameObject> Dim; // in place of both faces while its day has not come
    // Counts from 1. It is the number shown on the tab, the choice it reports and the day from
    // which it opens.
    int Day = 0;

    // The message that the page also listens to, so choosing a tab changes the goals shown.
    UIEventPanel_Goal_DayTab() : OnOffTab(MessageID::Event_Event_Goal_Tab_Change) {}

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    Any GetChoice() const override;
    void ShowChosen(bool chosen) override;
};

class UIEventPanel_Goal_List_ItemMission : public UIListItemBase {
public:
    // One goal joined with the player's standing, made anew for each draw.
    class MissionInfo : public Object {
    public:
        Ref<Table_Goal_event> MissionTable;
        // The lifetime counter of the goal's achievement type, not a count for this event alone.
        int AchieveMentTypeCount = 0;
        bool IsClear = false; // claimed
        // The account's level, which replaces the counter once it reaches the target of a level
        // goal.
        int Level = 0;
    };

    Ref<Label> TMP_Points;
    Ref<Label> TMP_ClearCount;
    Ref<Label> TMP_Name;
    Ref<UIProgressBarBase> ProgressBar;
    Ref<UICommonRewardSlot> Slot;
    Ref<GameObject> Reward;
    Ref<GameObject> Complete;
    Ref<GameObject> Navigation;
    Ref<::Button> ButtonReward;
    Ref<::Button> ButtonNavigation;

    void UpdateInfo() override;

protected:
    void AwakeImpl() override;

private:
    void OnClickReward();
    void OnClickNavigation();

    Ref<MissionInfo> _info;
    Ref<RewardClaim> _claim = New<RewardClaim>();
};

class UIEventPanel_Goal_ListMission : public UIListVertical {
public:
    // One item to a line, so the horizontal spacing stays 0 and lines are 71 apart.
    static constexpr float SlotStart_X = 297, SlotStart_Y = -50, SlotSpace_X = 0, SlotSpace_Y = 71;
    static constexpr int ListLine = 1;

    void CreateSlots(const List<Ref<UIEventPanel_Goal_List_ItemMission::MissionInfo>>& goals);
};

/// A reward along the bar of points.
class UIEventPanel_Goal_PointReward : public MessageListener {
public:
    // A reward row with the player's points and whether it was taken, which together decide its
    // look.
    class RewardInfo : public Object {
    public:
        Ref<Table_Goal_event_reward> Table;
        bool IsGet = false;
        int CurPoint = 0;
    };

    Ref<UICommonRewardSlot> Slot;
    Ref<GameObject> Fx_Reward;
    // Shown once the points suffice, whether or not the reward is taken.
    Ref<GameObject> On;
    Ref<GameObject> Off;
    Ref<GameObject> Check;
    Ref<Label> TMP_Point;
    Ref<Button> Button_Reward;
    Ref<Image> Image_Reward;
    Ref<Label> TMP_Count;

    void Set(const Ref<RewardInfo>& info);

protected:
    void AwakeImpl() override;

private:
    void OnClickReward();

    Ref<RewardInfo> _info;
    Ref<RewardClaim> _claim = New<RewardClaim>();
};

/// A new player's first week: each day opens more goals, whose points earn further rewards.
class UIEventPanel_Goal : public UIEventPanelBase {
public:
    Ref<Label> TMP_Point;
    Ref<UIEventPanel_Goal_ListMission> ListMission;
    Ref<UIProgressBarBase> PointProgresss;
    List<Ref<UIEventPanel_Goal_PointReward>> Rewards;

    void SetEventData(const Any& data) override;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void ShowGoals();
    void ShowPoints();

    Ref<Network::GoalUserInfo> _goalInfo; // the controller's own, which it changes with each claim
    // The goals of every day, filled on awaking; ShowGoals picks those of _curDay.
    List<Ref<Table_Goal_event>> _listGoal;
    // The day on view, which can be earlier than the day the player has reached.
    int _curDay = 0;
};
