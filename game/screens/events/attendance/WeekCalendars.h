#pragma once

#include "game/screens/events/UIEventPanelBase.h"
#include "game/screens/missions/RewardClaim.h"

class Button;
class Image;
class Label;
class RawImage;
class Sprite;
class Table_Newbie_attandance;
class UICommonRewardSlot;

/// One of the fixed days of a short calendar.
class WeekCalendarDay : public MessageListener {
public:
    Ref<UICommonRewardSlot> Slot;
    Ref<Label> TMP_Count;
    Ref<GameObject> Complete;
    Ref<Button> Button_Reward;

protected:
    void AwakeImpl() override;
    void ShowState(int day, int claimedDays, bool isClaimOpen);
    virtual void Claim() = 0;

    Ref<RewardClaim> _claim = New<RewardClaim>();

private:
    void OnClickReward();
};

class UIEventPanel_Newbie_Reward : public WeekCalendarDay {
public:
    int index = 0; // its day, from 1

    void Set(const Ref<Table_Newbie_attandance>& row, int claimedDays, bool isClaimOpen);

protected:
    void Claim() override;
};

/// The calendar of a new player's first days.
class UIEventPanel_Newbie : public UIEventPanelBase {
public:
    Ref<Image> Image_Background;
    List<Ref<Sprite>> Sprites_Background; // for KO, EN, JA, TW and CN
    List<Ref<UIEventPanel_Newbie_Reward>> Rewards;

    void SetEventData(const Any& data) override;

protected:
    void AwakeImpl() override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
};

class UIEventPanel_7Attendance_Reward : public WeekCalendarDay {
public:
    class RewardInfo : public Object {
    public:
        int CurrencyID = 0;
        int ID = 0;
        int Count = 0;
        int Day = 0;
    };

    void Set(const Ref<RewardInfo>& info, int claimedDays, bool isClaimOpen);

protected:
    void Claim() override;
};

/// The calendar of a limited time, whose rewards and picture come from the server.
class UIEventPanel_7Attendance : public UIEventPanelBase {
public:
    Ref<RawImage> Image_Background;
    List<Ref<UIEventPanel_7Attendance_Reward>> Rewards;
    Ref<GameObject> Window; // shown once the picture has come, or if there is none

    void SetEventData(const Any& data) override;

protected:
    void OnEnable() override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void RequestPicture();

    bool _isInit = false; // the picture has been asked for
};
