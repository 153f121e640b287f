#pragma once

#include "engine/math/Color.h"
#include "engine/scene/Template.h"
#include "game/screens/missions/RewardClaim.h"
#include "game/ui/controls/UIButtonBase.h"

// The track of the rewards for the account's levels.

class Image;
class Label;
class ScrollView;
class Table_Account_reward;
class Table_Package_account_reward;

/// One level. Free rewards are claimed in their order; a premium one takes a charm that covers its level.
class UIAccountReward_Reward : public MessageListener {
public:
    class RewardInfo : public Object {
    public:
        int RewardLevel = 0;
        Ref<Table_Account_reward> TableReward;                // may be none
        Ref<Table_Package_account_reward> TablePackageReward; // may be none
    };

    static constexpr int _levelCharmID = 10000; // the first of three items

    Ref<Label> Text_rewardLevel;
    List<Color> EnableColor; // the first tints what cannot be had yet
    bool IsGetLevel = false; // its free reward is the next in order

    Ref<GameObject> NormalReward;
    Ref<Label> Text_rewardCount;
    Ref<Image> Image_rewardIcon;
    Ref<GameObject> RewardFX;
    Ref<Button> Reward;
    Ref<GameObject> GetBadge;

    Ref<GameObject> PackageReward;
    Ref<Label> Text_PackageCount;
    Ref<Image> Image_PackageIcon;
    Ref<GameObject> SpRewardFX;
    Ref<Button> Button_PackageReward;
    Ref<GameObject> PackageGetBadge;

    void SetRewardData(const Ref<RewardInfo>& info, const Ref<Data_User>& userData);
    void AcquirableCheck();
    void GetReward();
    void OnClickPackageReward();
    /// Of its free reward; 0 without one.
    int GetRewardLevel() const;

private:
    void ShowFreePart();
    void ShowPremiumPart();
    void Tint(const Ref<Image>& icon, const Ref<Label>& count, bool isAvailable);
    bool IsReached() const;

    Ref<RewardInfo> _rewardData;
    Ref<Data_User> _userData;
    Ref<RewardClaim> _claim = New<RewardClaim>();
};

/// A button that scrolls the track to a place.
class LevelTrackButton : public UIButtonBase {
public:
    Ref<::ScrollView> ScrollView;
    Ref<Transform> ProgressbarFront;

protected:
    /// `x` counts from the start of the track. Does nothing while it is moving.
    void ScrollTo(float x);

    bool _isMoving = false;

private:
    static constexpr float _half = 0.5f;
    static constexpr float _intervalmovetime = 3; // seconds for the whole length
    static constexpr float _minscrollposx = 0.01f;
};

/// To the last level that is reached.
class UIAccountReward_Button_ProgressPoint : public LevelTrackButton {
protected:
    void OnClickImpl() override;
};

/// To the next free reward.
class UIAccountReward_Button_UnacquiredPoint : public LevelTrackButton {
public:
    void SetListReward(const List<Ref<GameObject>>& objects);
    /// With `isForce`, also to a level that is not reached yet.
    void MoveUnacquiredPoint(bool isForce, const Ref<Data_User>& userData);

protected:
    void OnClickImpl() override;

private:
    List<Ref<GameObject>> _listReward = nullptr;
};

/// Builds the track.
class UIAccountReward_ProgressBar : public UIBase {
public:
    float IntervalReward = 160;
    Template PrefebReward;
    Ref<Transform> ProgressbarFront; // the filled part; the steps are its children
    Ref<ScrollView> ProgressScrollView;
    Ref<UIAccountReward_Button_UnacquiredPoint> BtnUnacquire; // may be none

    void SetRewardList(const Ref<Data_User>& userData);
    void SetRewardData(const Ref<Data_User>& userData);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    /// Tells the button of the new steps. The view stays where it is.
    void SetUpScrollPos();
};
