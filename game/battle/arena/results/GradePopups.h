#pragma once

// The popups with which an arena's screen tells what has become of the player's grade.

#include "engine/scene/Template.h"
#include "game/battle/arena/ArenaPart.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/SendButton.h"

class UICommonRewardSlot;

namespace Network {
class RewardInfo;
}

/// The grade before and after the last battle, as its answer has left them in the screen state.
class ArenaGradeChange {
public:
    static bool IsWaiting(bool pvp3vs3);
    static void Forget(bool pvp3vs3);
};

class ArenaGradePopup : public ArenaPart<UIBase> {
public:
    Ref<Image> PvPRankGradeIcon1;
    Ref<Image> PvPRankGradeIcon2;
    Ref<Label> PvPRankGradeName;

protected:
    void ShowGrade(int grade);
};

/// The grade has risen or fallen.
class UIPvPBattleResultInfo : public ArenaGradePopup {
public:
    Ref<GameObject> GradeUp;
    Ref<GameObject> GradeDown;
    Ref<GameObject> GradeReward; // for a grade that is reached for the first time
    Ref<GameObject> GradeUpInfo; // in its place
    Ref<UICommonRewardSlot> GradeItem;

protected:
    void OnFirstFrame() override;
};

class UIPvP3vs3BattleResultInfo : public GroupTwin<UIPvPBattleResultInfo> {};

class UIPvPBattleResultInfo_Button_Close : public ArenaPart<UIButtonBase> {
protected:
    void OnClickImpl() override;
};

class UIPvP3vs3BattleResultInfo_Button_Close : public GroupTwin<UIPvPBattleResultInfo_Button_Close> {};

/// How the last week has ended. It claims that week's reward by itself.
class UIPvPBattleResultWeekly : public ArenaGradePopup {
public:
    Ref<Label> Ranking;
    Ref<Label> Score;
    Ref<GameObject> Rewards;
    Template RewardObject;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ListRewards(const List<Ref<Network::RewardInfo>>& rewards);

    Ref<PendingRequest> _claim = New<PendingRequest>();
};

class UIPvP3vs3BattleResultWeekly : public GroupTwin<UIPvPBattleResultWeekly> {};

class UIPvPBattleResultWeekly_Button_Close
    : public SendButton<UIPvPBattleResultWeekly_Button_Close, MessageID::Call_UI_Pop> {};
