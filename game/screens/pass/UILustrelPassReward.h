#pragma once

#include "game/net/records/EventRecords.h"
#include "game/screens/missions/RewardClaim.h"
#include "game/ui/lists/UIListHorizontal.h"
#include "game/ui/lists/UIListItemBase.h"

class Label;
class UICommonRewardSlot;
class UIProgressBarBase;

/// The free or the premium reward of a step.
class UILustrelPassReward_ListItem_Button_Reward : public UIButtonBase {
public:
    enum class Type { Basic, Extra };

    Type RewardType = Type::Basic;
    Ref<UICommonRewardSlot> Reward;
    Ref<GameObject> Enable;  // it can be claimed
    Ref<GameObject> Disable; // it has been

    void Set(const Ref<Network::LustrelPassContentInfo::Contents>& contents, bool enable, bool rewarded);

protected:
    void OnClickImpl() override;

private:
    Ref<Network::LustrelPassContentInfo::Contents> _contens;
    Ref<RewardClaim> _claim = New<RewardClaim>();
};

/// A step of the track. Its id is the points that it takes.
class UILustrelPassReward_ListItem : public UIListItemBase {
public:
    class Info : public Object {
    public:
        Ref<Network::LustrelPassContentInfo::Contents> RewardContents;
        bool PremiumEnable = false; // the player has the pass
        bool RewardEanble = false;  // the step is reached
        bool Rewarded = false;
        bool PremiumRewarded = false;
    };

    Ref<UILustrelPassReward_ListItem_Button_Reward> Reward;
    Ref<UILustrelPassReward_ListItem_Button_Reward> PremiumReward;
    Ref<Label> PointValue;
    Ref<GameObject> CheckOn; // never shown
    Ref<GameObject> CheckComplete;

    void UpdateInfo() override;
};

/// The track. It is built once, as soon as both the season and the player are known.
class UILustrelPassReward_List : public UIListHorizontal {
public:
    static constexpr float SlotStart_X = 60, SlotStart_Y = -182.3f, SlotSpace_X = 140, SlotSpace_Y = 0;
    static constexpr int ListLine = 1;

    Ref<Transform> ProgressBar; // from the first step to the last

    void CreateList();
    void UpdateList();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void CreateSlots(const List<Ref<UILustrelPassReward_ListItem::Info>>& infos);

    Ref<Network::LustrelPassContentInfo> _networkLustrelPassContentInfo;
    List<Ref<UILustrelPassReward_ListItem::Info>> _infos;
};

/// The page of the track, which asks the server for the season.
class UILustrelPassReward : public UIBase {
public:
    // Shown while the player does not have the pass.
    Ref<GameObject> DisableLustrelReward;
    Ref<GameObject> DisableLock;

    Ref<Label> TotalPoint;
    Ref<Label> SeasonValue;
    Ref<Label> EndDate;
    Ref<UIProgressBarBase> ProgressBar;
    Ref<GameObject> ListWindow;

    void UpdateInfo();
    void UpdateLustrelPassInfo();

protected:
    void AwakeImpl() override;
    void OnFirstFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void ShowLocks(bool isLocked);

    Ref<Network::LustrelPassContentInfo> _lustrelPassContentInfo;
};
