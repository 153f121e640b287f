#pragma once

#include "engine/object/Map.h"
#include "engine/scene/Template.h"
#include "game/ui/controls/SendButton.h"

// What a stage pays. Both popups are opened with `Event_StageReward_StageInfo`.

class Data_Stage;
class Label;
class ScrollView;
class Table_Stage;

/// The rewards of the first victory.
class UIStageFirstReward : public UIBase {
public:
    /// So many rewards fit without scrolling.
    static constexpr int ScrollLockCount = 18;

    Ref<Button> YesButton;
    Ref<Button> CloseButton;
    Ref<::ScrollView> ScrollView;
    Template Slot;
    Ref<GameObject> Items;
    Ref<Label> TMP_Title;

    void Show(const Ref<Table_Stage>& stage);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Close();

    bool _countBelowOneVisible = true;
};

/// One row of rewards, in the reward slots below it.
class UIStageRewardLine : public Component {
public:
    class RewardInfo : public Object {
    public:
        int RewardID = 0; // the kind
        int ItemID = 0;
        int Count = 0;
    };

    // Both may be none.
    Ref<GameObject> Acquired;
    Ref<Label> Percent;

    void Set(const List<Ref<RewardInfo>>& rewardInfos, const String& percent, bool acquired);
};

/// The rewards of the first victory, and below them the drops of each grade with that grade's share.
class UIStageRewardWindow : public UIBase {
public:
    static constexpr char ScreenName[] = "UIStageReward";

    List<Ref<UIStageRewardLine>> RewardLines; // the first victory, then the grades from 1

    void SetInfo(const Ref<Data_Stage>& stage);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void GatherRewards(const Ref<Table_Stage>& stage);

    List<List<Ref<UIStageRewardLine::RewardInfo>>> _rewardDatas; // by line
    Map<int, int> _totalPercentPerGrade;
    int _totalPercent = 0;
};

class UIStageReward_Button_Close : public SendButton<UIStageReward_Button_Close, MessageID::Call_UI_Pop> {};
