#pragma once

// The ranking by the power of whole accounts. Its grades come in marks of three tiers each.

#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/ChoiceButton.h"
#include "game/ui/controls/SendButton.h"
#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/lists/UIListVertical.h"

class Image;
class Label;
class Sprite;
class Table_Account_rank_reward;
class UICommonRewardSlot;

class UIRankTab : public MessageListener {
public:
    enum class Tap { None, Grade, Rank };

    List<Ref<GameObject>> TapWindowList; // from `Grade` on

    void ChangeTap(Tap tap);
    void OnClickTap(Tap tap);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
};

class UIRank_Button_Tap : public OnOffTab {
public:
    UIRankTab::Tap Tap = UIRankTab::Tap::None;

    UIRank_Button_Tap() : OnOffTab(MessageID::Event_Rank_ChangedTap) {}

protected:
    Any GetChoice() const override;
};

class UIRank_Button_Close : public SendButton<UIRank_Button_Close, MessageID::Call_UI_Pop> {};

/// One grade: who reaches it, and what it pays.
class UIRank_Grade : public MessageListener {
public:
    Ref<Label> Number;
    Ref<Label> Grade;
    Ref<Label> Standard;
    Ref<Label> Income;
    Ref<Label> RewardBox;
    Ref<GameObject> Back1; // for the even rows
    Ref<GameObject> Back2;

    /// `minStandard` is the percentage at which the next better grade ends.
    void SetGradeData(int index, const Ref<Table_Account_rank_reward>& row, float minStandard);
};

/// All grades, with a light on the player's own.
class UIRank_GradeTable : public UIBase {
public:
    List<Ref<Image>> Icon_Mark;
    List<Ref<Image>> Tiers; // by grade
    List<Ref<Sprite>> MarkImages;
    List<Ref<Sprite>> OnImages;     // by tier
    List<Ref<UIRank_Grade>> Grades; // the best first

    void SetGradeTier();

protected:
    void AwakeImpl() override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    Ref<Image> _litTier;
    Ref<Sprite> _unlitSprite; // which that had before
};

class UIRank_ListItem_RankInfo : public UIListItemBase {
public:
    class Info : public Object {
    public:
        int Rank = 0;
        int RankGrade = 0;
        int Level = 0;
        int Power = 0;
        int ProfileZovurariID = 0;
        String Name;
        String GuildName;
    };

    Ref<Label> Name;
    Ref<Label> GuildName;
    Ref<Label> Level;
    Ref<Label> Power;
    Ref<Label> NormalRank;
    Ref<GameObject> Rank1;
    Ref<GameObject> Rank2;
    Ref<GameObject> Rank3;
    Ref<GameObject> Rank;
    Ref<Image> RankGradeIcon;
    List<Ref<Sprite>> Icons; // by mark

    void UpdateInfo() override;
};

/// Asks for the rankers when it is first shown.
class UIRank_List_RankTable : public UIListVertical {
public:
    static constexpr float SlotStart_X = 313;
    static constexpr float SlotStart_Y = -54;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 94;
    static constexpr int ListLine = 1;

    void CreateSlots(const List<Ref<UIRank_ListItem_RankInfo::Info>>& infos);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
};

/// The player's own standing.
class UIRank_RankInfo : public UIBase {
public:
    Ref<GameObject> Window;
    Ref<Image> RankGradeIcon;
    Ref<Label> Name;
    Ref<Label> GuildName;
    Ref<Label> Level;
    Ref<Label> Power;
    Ref<Label> CurrentRank;
    Ref<Label> BestRank;
    List<Ref<Sprite>> RankMarks;

    void UpdateInfo();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
};

/// Claims the reward of the player's grade.
class UIRank_Button_Reward : public UIButtonBase {
public:
    Ref<UICommonRewardSlot> BoxIcon;
    Ref<GameObject> Disable;

    void UpdateButton();

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
    void OnClickImpl() override;

private:
    Ref<PendingRequest> _claim = New<PendingRequest>();
};

/// Shows what the boxes of some grades may hold.
class UIRank_Button_RewardInfo : public UIButtonBase {
public:
    List<int> Grades;

protected:
    void OnClickImpl() override;
};
