#pragma once

#include "game/screens/missions/MissionList.h"

// The rows, lists and buttons of the four tabs of `UIAchievement`.

/// An achievement, or a daily or weekly mission.
class UIAchievement_ListItem : public MissionRow {
public:
    Ref<Image> TrophyIcon;

    // Only achievements have a trophy. The texts stand twice, with room for it and without.
    Ref<GameObject> TrophyOn;
    Ref<GameObject> TrophyOff;
    Ref<Label> Name1;
    Ref<Label> Explanation1;

    void UpdateInfo() override;

protected:
    void OnClickReceive() override;
};

/// A stage mission, whose shortcut leads to the stage's ready screen.
class UIAchievementMission_ListItem : public MissionRow {
public:
    Ref<Image> TrophyIcon;

    void UpdateInfo() override;

protected:
    String GetIconName() const override;
    void OnClickShortcut() override;
};

/// A list that is built whenever its tab is chosen.
class AchievementPageList : public MissionList {
public:
    static constexpr float SlotStart_X = 493, SlotStart_Y = -56.8f, SlotSpace_X = 0, SlotSpace_Y = 104.8f;
    static constexpr int ListLine = 1;

protected:
    explicit AchievementPageList(MissionBook::Kind kind);

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    bool _enableTap = false;
};

class UIAchievement_List : public AchievementPageList {
public:
    UIAchievement_List() : AchievementPageList(MissionBook::Kind::Achievement) {}
};

class UIAchievementDailyMission_List : public AchievementPageList {
public:
    UIAchievementDailyMission_List() : AchievementPageList(MissionBook::Kind::DailyMission) {}
};

class UIAchievementWeeklyMission_List : public AchievementPageList {
public:
    UIAchievementWeeklyMission_List() : AchievementPageList(MissionBook::Kind::WeeklyMission) {}
};

/// Its rows stay where they are when they are claimed.
class UIAchievementMission_List : public AchievementPageList {
public:
    UIAchievementMission_List() : AchievementPageList(MissionBook::Kind::StageMission) {}

protected:
    void OnClaimed() override;
};

/// A button that is brought up to date whenever its tab is chosen.
class AchievementPageButton : public MissionClaimAllButton {
protected:
    explicit AchievementPageButton(MissionBook::Kind kind) : MissionClaimAllButton(kind) {}

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

class UIAchievement_Button_GetAll : public AchievementPageButton {
public:
    UIAchievement_Button_GetAll() : AchievementPageButton(MissionBook::Kind::Achievement) {}
};

class UIAchievement_Button_DailyGetAll : public AchievementPageButton {
public:
    UIAchievement_Button_DailyGetAll() : AchievementPageButton(MissionBook::Kind::DailyMission) {}
};

class UIAchievement_Button_WeeklyGetAll : public AchievementPageButton {
public:
    UIAchievement_Button_WeeklyGetAll() : AchievementPageButton(MissionBook::Kind::WeeklyMission) {}
};

class UIAchievement_Button_MissionGetAll : public AchievementPageButton {
public:
    UIAchievement_Button_MissionGetAll() : AchievementPageButton(MissionBook::Kind::StageMission) {}
};
