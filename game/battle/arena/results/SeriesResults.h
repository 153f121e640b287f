/*
 * Covers the screens and panels that sum up a group arena series. The two result screens share
 * their whole course in the base class and differ only in the banner they return. The marks and
 * the side panels are separate listeners to the same result message, so they work without a
 * reference to the screen.
 */
#pragma once

// The end of the group arena's three matches.

#include "game/battle/screens/results/UIBattleResultBase.h"

class Label;
class Msg_PvPBattleResultInfo;
class UICommonTeamInfo;

/// Reports the whole series, and shows nothing until the server has answered.
class UIPvP3vs3BattleResultBase : public UIBattleResultBase {
public:
    Ref<GameObject> Window;
    Ref<GameObject> StatisticsButton;
    Ref<GameObject> BottomInfo;
    Ref<Label> Score;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    List<String> GetCoveringScreens() const override;

private:
    // The result must carry PvPData3vs3, since the token and the rating are read from it.
    void ReportSeries(const Ref<Msg_PvPBattleResultInfo>& result);
    // An empty ratingChange means that the server named none, which is shown differently from a
    // change of 0.
    Task SetResult(bool win, int rating, std::optional<int> ratingChange);
};

class UIPvP3vs3BattleResultSuccess : public UIPvP3vs3BattleResultBase {
public:
    Ref<GameObject> WinText;

protected:
    Ref<GameObject> GetBanner() const override;
};

class UIPvP3vs3BattleResultFailure : public UIPvP3vs3BattleResultBase {
public:
    Ref<GameObject> FailText;

protected:
    Ref<GameObject> GetBanner() const override;
};

/// A mark for each match. One that was not fought counts as lost.
class UIPvP3vs3BattleResultTeamInfo : public MessageListener {
public:
    // The same index in both lists stands for the same match, counted from 0.
    List<Ref<GameObject>> Wins;
    List<Ref<GameObject>> Loses;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

/// The three teams of one side.
class UIPvP3vs3BattleTeamInfo : public UIBase {
public:
    enum class TeamType { Ally, Enemy };

    // Decides which half of the result the panel shows; one class serves both sides.
    TeamType UIType = TeamType::Ally;
    Ref<Label> UserName;
    Ref<Label> TeamPowerValue;
    List<Ref<UICommonTeamInfo>> TeamInfos;
    List<Ref<Label>> TeamPowers;

    void UpdateAllyInfo();
    void UpdateEnemyInfo();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void UpdateInfo();

    // Null until the first result. It is kept so that user data arriving later can still fill the
    // panel.
    Ref<Msg_PvPBattleResultInfo> _result;
};
