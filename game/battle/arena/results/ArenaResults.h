/*
 * Splits the result of a single-team battle into a shared course and two endings. The base class
 * listens, reports and fills the window, and calls its subclasses for the outcome, the banner and
 * the steps by which the result appears. The user panel keeps no state of its own: one call to Set
 * fills it completely.
 */
#pragma once

// The end of a battle of one team against one.

#include "game/battle/screens/results/UIBattleResultBase.h"

class Data_PvP;
class Image;
class Label;
class Msg_PvPBattleQuickGameResultInfo;
class UICommonBattleResultCharacterInfos;
class UIProgressBarBase;

/// The player's level, and the new standing in the arena.
class UIPvPBattleResultUserInfo : public Component {
public:
    Ref<Image> RankGradeIcon;
    Ref<Label> RankGradeName;
    Ref<Label> RankScore;
    Ref<Image> MainImage;
    Ref<Label> UserLevel;
    Ref<Label> AddedExp;
    Ref<UIProgressBarBase> ExpBar;

    // The value of acquireScore may be negative, while expRate goes to the bar unchanged.
    void Set(const String& resourceKey, int level, int acquiredExp, int rankScore, int acquireScore, int rankGrade,
             float expRate);
};

/// Reports the battle with its statistics, and shows nothing until the server has answered.
class UIPvPBattleResultBase : public UIBattleResultBase {
public:
    Ref<GameObject> Window;
    Ref<UICommonBattleResultCharacterInfos> BattleResultCharacterInfos;
    Ref<UIPvPBattleResultUserInfo> BattleResultUserInfo;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    // The outcome is fixed by the class and not read from the message. It decides the jingle, the
    // reported star and the look of the character panel.
    virtual bool IsVictory() const = 0;
    // Runs after the server has answered the report, so ratingChange is the server's figure and
    // not an estimate.
    virtual Task SetResult(int ratingChange) = 0;

    void ShowResult(int ratingChange, int userExp, int zovurariExp);

    // Null until a result has brought it. ReportBattle takes null as a battle that cannot be
    // reported.
    Ref<Data_PvP> _pvpData;

private:
    void ReportBattle(const String& statistics);

    // Kept from the result message until the statistics arrive, since the report needs both.
    int _playSecond = 0;
};

/// A victory, or a quick game.
class UIPvPBattleResultSuccess : public UIPvPBattleResultBase {
public:
    Ref<GameObject> WinText;
    Ref<GameObject> StatisticsButton;
    Ref<GameObject> OkButton;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    Ref<GameObject> GetBanner() const override;
    List<String> GetCoveringScreens() const override;
    bool IsVictory() const override;
    Task SetResult(int ratingChange) override;

private:
    // Also fills _userData and _pvpData, which the normal way has before its SetResult starts.
    Task SetResult_Quick(Ref<Msg_PvPBattleQuickGameResultInfo> result);
};

class UIPvPBattleResultFailure : public UIPvPBattleResultBase {
public:
    Ref<GameObject> LoseText;

protected:
    Ref<GameObject> GetBanner() const override;
    List<String> GetCoveringScreens() const override;
    bool IsVictory() const override;
    Task SetResult(int ratingChange) override;
};
