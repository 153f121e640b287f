#pragma once

#include "engine/math/Color.h"
#include "game/screens/events/UIEventPanelBase.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/lists/UIListVertical.h"

class Image;
class Label;
class Table_Attendance;
class UICommonRewardSlot;

/// A day of the monthly calendar. A tap claims it, or else explains its reward.
class UIMonthReward_ListItem : public UIListItemBase {
public:
    class AttendanceInfo : public Object {
    public:
        Ref<Table_Attendance> TableAttendance;
        bool IsAttendanceAvail = false;
        int AttendanceDay = 0; // the days claimed
    };

    Ref<Image> Background;
    Ref<UICommonRewardSlot> Reward;
    Ref<Label> Day;
    Ref<Label> RewardCount;
    Ref<GameObject> Complete;
    Ref<GameObject> AbleProd; // shown while it can be claimed
    Color EndDayBackColor;

    void UpdateInfo() override;

protected:
    void AwakeImpl() override;
    void OnClickImpl() override;

private:
    Ref<AttendanceInfo> _info;
    Color _backColor;
    Ref<PendingRequest> _claim = New<PendingRequest>();
};

/// The first six days of each week.
class UIMonthReward_List_Normal : public UIListVertical {
public:
    static constexpr float SlotStart_X = 65.5f, SlotStart_Y = -58.3f, SlotSpace_X = 107.8f, SlotSpace_Y = 100;
    static constexpr int ListLine = 6;

    void CreateSlots(const List<Ref<UIMonthReward_ListItem::AttendanceInfo>>& days);
};

/// The seventh days.
class UIMonthReward_List_7Days : public UIListVertical {
public:
    static constexpr float SlotStart_X = 76.8f, SlotStart_Y = -55.7f, SlotSpace_X = 0, SlotSpace_Y = 100;
    static constexpr int ListLine = 1;

    void CreateSlots(const List<Ref<UIMonthReward_ListItem::AttendanceInfo>>& days);
};

/// The days of the monthly calendar and nothing else, as a tab's page or in a screen of its own.
class UIMonthReward_Rewars : public UIEventPanelBase {
public:
    Ref<UIMonthReward_List_Normal> NormalList;
    Ref<UIMonthReward_List_7Days> Days7List;

    void SetUserDataPanel(const Ref<Data_User>& userData) override;

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
    virtual void SetRewardList(bool isClaimOpen);
};

/// The monthly calendar with its month, which also follows a claim.
class UIMonthReward : public UIMonthReward_Rewars {
public:
    Ref<Label> TMP_Month;
    Ref<Label> TMP_Term;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetRewardList(bool isClaimOpen) override;
};
