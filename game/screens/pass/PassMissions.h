/*
 * Declares the mission rows, lists and claim-all buttons of the season pass on top of the general
 * mission screen. The shared classes hold the pass behaviour, and thin subclasses only fix whether
 * the missions are daily or weekly.
 */
#pragma once

#include "game/screens/missions/MissionList.h"

// The daily and the weekly tab of the season pass.

class UILustrelPassAchievement_Item : public MissionRow {
public:
    // Filled from the mission's Point value each time the row is updated.
    Ref<Label> RewardPoint;

    void UpdateInfo() override;

protected:
    void OnClickReceive() override;
};

/// Of the two lists, the one in view claims what is tapped.
class PassMissionList : public MissionList {
public:
    // One column: the next slot is 110 lower and not shifted sideways.
    static constexpr float SlotStart_X = 600, SlotStart_Y = -65, SlotSpace_X = 0, SlotSpace_Y = 110;
    static constexpr int ListLine = 1;

protected:
    // Protected, so a list is made through a subclass that settles the kind.
    explicit PassMissionList(MissionBook::Kind kind);

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    // Builds the list once the player is known.
    void SetUserData(const Ref<Data_User>& userData) override;
};

class UILustrelPassDaily_List : public PassMissionList {
public:
    UILustrelPassDaily_List() : PassMissionList(MissionBook::Kind::DailyMission) {}
};

class UILustrelPassWeekly_List : public PassMissionList {
public:
    UILustrelPassWeekly_List() : PassMissionList(MissionBook::Kind::WeeklyMission) {}
};

class PassClaimAllButton : public MissionClaimAllButton {
protected:
    explicit PassClaimAllButton(MissionBook::Kind kind) : MissionClaimAllButton(kind) {}

    // Sets the button's state at the start; the two handlers below set it again when the player's
    // data changes.
    void AwakeImpl() override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
    void OnClickImpl() override;
};

class UILustrelPassDaily_Button_ReceiveAll : public PassClaimAllButton {
public:
    UILustrelPassDaily_Button_ReceiveAll() : PassClaimAllButton(MissionBook::Kind::DailyMission) {}
};

class UILustrelPassWeekly_Button_ReceiveAll : public PassClaimAllButton {
public:
    UILustrelPassWeekly_Button_ReceiveAll() : PassClaimAllButton(MissionBook::Kind::WeeklyMission) {}
};
