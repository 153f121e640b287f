#pragma once

#include "engine/object/Map.h"
#include "game/core/bus/MessageListener.h"

// The small panels that show the numbers of a stage's battle.

class Image;
class Label;
class Msg_BattleResultNetInfo;
class Sprite;
class UIProgressBarBase;

struct LevelProgress {
    int level = 0;
    float expRate = 0;
};

/// Fills the bar from one state to the other. However many levels lie between, it runs full once, and only then does
/// the label show the new level.
void AnimateLevel(const Ref<Label>& level, const Ref<UIProgressBarBase>& bar, LevelProgress from, LevelProgress to,
                  const Callback<void()>& onLevelUp = nullptr);

/// The account's experience and gold on the victory screen. Each of the gold's labels and windows may be none.
class UIBattleResultUserInfo : public MessageListener {
public:
    Ref<Image> UserImage;
    Ref<Label> UserLevel;
    Ref<Label> AddedExp;
    Ref<UIProgressBarBase> ExpBar;
    Ref<Label> Gold1;
    Ref<Label> Gold2;
    Ref<Label> AddedGold; // the bonus, which the other two include
    Ref<GameObject> GoldWindow;
    Ref<GameObject> AddGoldWindow; // in its place when there is a bonus

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowExp(const Ref<Msg_BattleResultNetInfo>& result);
    void ShowGold(const Ref<Msg_BattleResultNetInfo>& result);
};

class UIBattleResultPlayTime : public MessageListener {
public:
    Ref<Label> Time_Min;
    Ref<Label> Time_Second;
    Ref<Label> Time_MSecond;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

/// Counts, during the battle, the gold and the boxes that the monsters drop.
class UIBattleRewardInfo : public MessageListener {
public:
    class RewardBoxInfo : public Object {
    public:
        Ref<Label> CountText;
        int Count = 0;
    };

    Ref<Label> GoldValue;
    List<Ref<Image>> BoxList; // hidden until a grade takes one; each has a label below it

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void AddBox(int grade);

    /// None when all are taken.
    Ref<RewardBoxInfo> TakeSlot(int grade);

    int _gold = 0;
    Map<int, Ref<RewardBoxInfo>> _rewardBoxInfoDic; // by grade
};

class UIBattleResultRewardItem : public Component {
public:
    Ref<Image> Icon;
    Ref<Label> Amount;

    void Set(const Ref<Sprite>& sprite, int amount, int zovurariPiece);
};
