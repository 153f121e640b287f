/*
 * Declares the mission panel, its list with the items, and the button that claims everything. Item
 * and button each send claims through a RewardClaim of their own and take their state from
 * messages or from the Info given to them. The list needs its player through Set, which also
 * starts the request for data.
 */
#pragma once

#include "game/screens/events/UIEventPanelBase.h"
#include "game/screens/missions/RewardClaim.h"
#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/lists/UIListVertical.h"

class Label;
class Msg_EventMissionInfo;
class Table_Achievement_terms;
class UIProgressBarBase;

// One mission. The active flag of Button_Complete doubles as the record that a click consults.
class UIEventPanel_PumpkinMission_List_Item : public UIListItemBase {
public:
    class Info : public Object {
    public:
        // Breaks ties when missions are sorted.
        int Index = 0;
        Ref<Table_Achievement_terms> TableData;
        int CurrentValue = 0;
        bool Complete = false;   // claimed
        // Infinite while there is no progress, which sorts the mission behind those that were
        // started.
        float CompleateRate = 0; // the target over the progress: the smaller, the nearer
    };

    Ref<GameObject> Disable; // covers a mission that is not open yet
    Ref<Label> DisableText;
    // Shown while the target is not reached, and for a mission that is not open.
    Ref<GameObject> Button_Shortcut;
    // Shown when the reward can be claimed; only then does a click send anything.
    Ref<GameObject> Button_Complete;
    Ref<GameObject> Button_Completed;
    Ref<UIProgressBarBase> ProgressBar;
    Ref<Label> ProgressValue;
    Ref<Label> Title;
    Ref<Label> Explain;
    Ref<Label> Point;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;

private:
    Ref<Info> _info;
    Ref<RewardClaim> _claim = New<RewardClaim>();
};

class UIEventPanel_PumpkinMission_List : public UIListVertical {
public:
    // The position of the first slot and the step to the next, passed to Refill.
    static constexpr float SlotStart_X = 291, SlotStart_Y = -50, SlotSpace_X = 0, SlotSpace_Y = 90;
    static constexpr int ListLine = 1;

    using UIListVertical::Set;
    /// Asks for the missions.
    void Set(const Ref<Data_User>& data);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    // Replaces all slots with those of `summary`, sorted by claim, nearness and index.
    void CreateSlots(const Ref<Msg_EventMissionInfo>& summary);
};

class UIEventPanel_PumpkinMission_Button_AllReceive : public UIButtonBase {
public:
    // Active when there is nothing to claim; OnClickImpl then does nothing.
    Ref<GameObject> Disable;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    Ref<RewardClaim> _claim = New<RewardClaim>();
};

/// A festival's missions, as `AchievementTermsController` counts them.
class UIEventPanel_PumpkinMission : public UIEventPanelBase {
public:
    Ref<UIEventPanel_PumpkinMission_List> List;

    void SetUserDataPanel(const Ref<Data_User>& userData) override;
};
