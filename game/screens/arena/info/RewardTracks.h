#pragma once

// The rewards for the day's games and for the week's wins.

#include "game/battle/arena/ArenaPart.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/UIButtonBase.h"

class UICommonRewardSlot;
class UIProgressBarBase;

/// Steps that are claimed one after the other, in the order of their table.
class ArenaRewardTrack : public ArenaPart<UIBase> {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    /// Draws the player's progress.
    virtual void UpdateInfo(const Ref<Data_PvPStanding>& standing) = 0;

    /// Tells the player when the step before is still unclaimed. The server pays whatever step is next.
    bool CheckOrder(int step, const List<int>& steps, int lastClaimed);

    template <class Request>
    void Claim();

private:
    Ref<PendingRequest> _claim = New<PendingRequest>();
};

class UIPvPInfoDailyRewardSlot : public Component {
public:
    Ref<Label> ChallengeNumber;
    List<Ref<UICommonRewardSlot>> ItemSlots;
    int Index = 0; // of its row
};

class UIPvPInfoDailyReward : public ArenaRewardTrack {
public:
    Ref<Label> CheckCount;
    List<Ref<UIPvPInfoDailyRewardSlot>> RewardSlots;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateInfo(const Ref<Data_PvPStanding>& standing) override;
};

class UIPvPInfoDailyRewardSlot_Button_Acquire : public ArenaPart<UIButtonBase> {
public:
    Ref<UIPvPInfoDailyRewardSlot> Slot;
    Ref<GameObject> Enable;
    Ref<GameObject> Disable;
    Ref<GameObject> Acquired;

    void UpdateButtonState();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;
};

/// Rocks while it can be claimed, shows its contents until then, and is gone afterwards.
class UIPvPInfoWeeklyReward_Button_Chest : public ArenaPart<UIButtonBase> {
public:
    Ref<Transform> ChestImage;
    Ref<Label> Score;
    float Ani_Duration = 0.5f;
    float Ani_Degree = 5;

    void Set(int index, int pvpPoint, bool available, bool acquired);

protected:
    void OnClickImpl() override;

private:
    void ShowContents();

    int _index = 0;
    bool _claimable = false;
};

class UIPvPInfoWeeklyReward : public ArenaRewardTrack {
public:
    static constexpr float RewardIconHarfWidth = 18;

    Ref<GameObject> Window;
    List<Ref<UIPvPInfoWeeklyReward_Button_Chest>> Chests;
    Ref<Label> PvPPoint;
    Ref<UIProgressBarBase> PvPPointBar; // as wide as its parent

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateInfo(const Ref<Data_PvPStanding>& standing) override;

private:
    float _barWidth = 0;
};

class UIPvP3vs3InfoDailyRewardSlot : public UIPvPInfoDailyRewardSlot {};
class UIPvP3vs3InfoDailyReward : public GroupTwin<UIPvPInfoDailyReward> {};
class UIPvP3vs3InfoDailyRewardSlot_Button_Acquire : public GroupTwin<UIPvPInfoDailyRewardSlot_Button_Acquire> {};
class UIPvP3vs3InfoWeeklyReward_Button_Chest : public GroupTwin<UIPvPInfoWeeklyReward_Button_Chest> {};
class UIPvP3vs3InfoWeeklyReward : public GroupTwin<UIPvPInfoWeeklyReward> {};
