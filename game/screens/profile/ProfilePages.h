/*
 * Declares the profile page, the history page and a small experience bar, each of which draws from
 * the player's data. The public fields are the scene objects that the pages write to, and the two
 * pages each have one public method that redraws everything at once.
 */
#pragma once

#include "game/ui/base/UIBase.h"

class Image;
class Label;
class Sprite;
class UIProgressBarBase;

/// Who the player is.
class UIUserInfo_Profile : public UIBase {
public:
    Ref<Image> Portrait;
    Ref<Image> Illustration;
    Ref<Image> Face; // which the illustration lacks
    Ref<Label> Level;
    Ref<Label> Name;
    Ref<Label> Guild;
    Ref<Label> AccoutPower;
    // Shows the user id, from which the history page also works out the creation date.
    Ref<Label> GameID;
    Ref<Label> ExpRatio;
    Ref<Label> GreetingText;
    Ref<UIProgressBarBase> ExpProgress;

    // Does nothing until the player's data is set, so it can be called at any time.
    void SetProfile();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    // Sorts out which server answers concern the profile.
    void OnAnswer(const Any& packet);
};

/// What the player has achieved.
class UIUserInfo_History : public UIBase {
public:
    Ref<Label> AccountBestGrade;
    Ref<Label> ArenaBestGrade;
    Ref<Label> AccountBestRanking;
    Ref<Label> ArenaBestRanking;
    Ref<Label> RankBestGrade;   // not filled
    Ref<Label> RankBestRanking; // not filled
    Ref<Label> CreateCount;
    Ref<Label> RegretCount;
    Ref<Label> ResearchCount;
    Ref<Label> ReinforceCount;
    Ref<Label> TrainingCount;
    // Falls back to 0 when the player has no such counter.
    Ref<Label> SearchCount;
    Ref<Label> AccountCreateDate;
    Ref<Label> HaveSorvel;
    // The owned share of all characters, from 0 to 1.
    Ref<UIProgressBarBase> HaveSorvelRatio;
    // All of these get the same sprite, picked from AccountMark.
    List<Ref<Image>> AccountGradeMark;
    List<Ref<Sprite>> AccountMark; // one for every three grades

    void SetHistory();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    // Counters and standings are read again on each update of the player.
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    // The four parts of SetHistory, which checks the player's data before it calls them.
    void ShowCreation();
    void ShowStandings();
    void ShowCounters();
    void ShowCollection();
};

/// Fills an image as far as the player's experience goes.
class UIUserInfo_ExpProgressBar : public UIBase {
public:
    Ref<Image> ExpFront;

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
};
