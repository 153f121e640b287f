#pragma once

#include "game/ui/controls/ChoiceButton.h"
#include "game/ui/navigation/ScreenTabs.h"

class Image;
class Label;
class UIProgressBarBase;

/// The screen of achievements and missions. It shows its body once the counters are fresh.
class UIAchievement : public MessageListener {
public:
    using Tap = UIAchievement_Tap;

    Ref<GameObject> Window;

protected:
    void AwakeImpl() override;
    void OnFirstFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Tap _tap = Tap::Tap1_Mission;
};

/// Shows its page while its tab is chosen.
class UIAchievementTapWindow : public MessageListener {
public:
    UIAchievement_Tap Tap = UIAchievement_Tap::Tap1_Mission;
    Ref<GameObject> Window;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

class UIAchievement_Button_Tap : public ChoiceButton {
public:
    UIAchievement_Tap Tap = UIAchievement_Tap::Tap1_Mission;
    Ref<GameObject> Enable; // while it is chosen
    Ref<GameObject> Normal;

    UIAchievement_Button_Tap() : ChoiceButton(MessageID::Event_Achievement_Click_Tap) {}

protected:
    Any GetChoice() const override;
    void ShowChosen(bool chosen) override;
};

/// The trophies of all that has been claimed, and the level that their score makes.
class UIAchievementTrophy : public UIBase {
public:
    Ref<Image> Trophy;
    Ref<Label> TorphyName;
    Ref<UIProgressBarBase> ProgressBar;
    Ref<Label> ProgressRate;

    // From bronze to diamond.
    List<Ref<Label>> Scores;
    List<Ref<Image>> Icons;

protected:
    void AwakeImpl() override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void CountTrophies();
    void ShowLevel(int score);

    List<int> _points = {15, 30, 90, 180};
    List<int> _counts;
};
