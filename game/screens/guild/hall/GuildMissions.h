/*
 * Declares the mission row, the list that holds such rows with a countdown to midnight, and the
 * panel for the two daily rewards. The list passes the player and the table's missions down to its
 * rows. Rows and panel each keep a RewardClaim through which their buttons send.
 */
#pragma once

#include "game/screens/missions/RewardClaim.h"
#include "game/ui/base/UIBase.h"

class Button;
class Label;
class Table_Guild_mission;
class UIProgressBarBase;

// One mission with its reward. It needs both SetUserInfo and SetMissionInfo, in either order,
// before it shows a face.
class UIGuild_List_ItemMission : public UIBase {
public:
    Ref<Label> MissionName;
    Ref<Label> Exp;
    Ref<Label> Gold;
    // The day's progress and the number needed, as "2/5". The progress is not capped at the number
    // needed.
    Ref<Label> ClearCount;
    // Its three faces.
    Ref<GameObject> Count;
    Ref<GameObject> Reward;
    Ref<GameObject> Complete;
    Ref<Button> Button_Reward;

    void SetUserInfo(const Ref<Data_User>& data);
    void SetMissionInfo(const Ref<Table_Guild_mission>& info);
    // Chooses the face again from the current data; does nothing while the player or the mission
    // is missing.
    void MissionCheck();
    void OnClickReward();

protected:
    void AddMessageListener() override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    // Null until SetMissionInfo; a click before then is ignored.
    Ref<Table_Guild_mission> _info;
    Ref<RewardClaim> _claim = New<RewardClaim>();
};

/// The day's guild missions, and the time that is left for them.
class UIGuild_ListMission : public UIBase {
public:
    // A fixed set of rows, filled by index from the mission table.
    List<Ref<UIGuild_List_ItemMission>> Items;
    Ref<Label> TMP_DeadLine;

    void SetUserInfo(const Ref<Data_User>& data);
    void SetMissionList();

protected:
    void OnFrame() override;

private:
    void ShowDeadLine();

    int _secondsLeft = 0; // as last shown
};

/// The two rewards of a day: for dropping in, and for all its missions.
class UIGuild_PublicMission : public UIBase {
public:
    Ref<GameObject> RewardAttendance;
    Ref<GameObject> CompleteAttendance;
    Ref<UIProgressBarBase> ProgressAttendance; // stays hidden
    Ref<GameObject> RewardPrivete;
    Ref<GameObject> CompletePrivate;
    Ref<UIProgressBarBase> ProgressPrivate;
    Ref<Label> TMP_RatioPrivate;
    Ref<Button> Button_RewardAttendance;
    Ref<Button> Button_RewardPrivate;

    void SetUserInfo(const Ref<Data_User>& user);
    // Works out both rewards anew from the player's data, which must have been set.
    void SetMissionInfo();
    void OnClickRewardAttendance();
    void OnClickRewardPrivate();

protected:
    void AddMessageListener() override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    // Shared by both reward buttons.
    Ref<RewardClaim> _claim = New<RewardClaim>();
};
