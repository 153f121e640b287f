#pragma once

#include "engine/scene/Template.h"
#include "game/ui/controls/ChoiceButton.h"
#include "game/ui/navigation/ScreenTabs.h"

class Label;

/// The season pass: a track of rewards, and the missions whose points lead along it.
class UILustrelPass : public UIBase {
protected:
    void OnFirstFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    bool _hasTab = false; // a navigation may choose one before the first frame
};

class UILustrelPass_Button_Tap : public ChoiceButton {
public:
    using Tap = UILustrelPass_Button_Tap_Tap;

    Tap ButtonTap = Tap::Reward;
    Ref<GameObject> Enable; // while it is chosen
    Ref<GameObject> Normal;

    UILustrelPass_Button_Tap() : ChoiceButton(MessageID::Event_LustrelPath_OnClick_Tap) {}

protected:
    Any GetChoice() const override;
    void ShowChosen(bool chosen) override;
};

/// Makes its page when its tab is first chosen, and keeps it.
class UILustrelPassTapWindow : public UIBase {
public:
    UILustrelPass_Button_Tap_Tap Tap = UILustrelPass_Button_Tap_Tap::Reward;
    Template WindowObject;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<GameObject> _windowObject;
};

/// Buys the item that opens the premium rewards.
class UILustrelPassReward_Button_Buy : public UIButtonBase {
public:
    Ref<GameObject> Dim; // the player has it, or it waits in the locker
    Ref<Label> Price;

    void UpdateButton();

protected:
    void AwakeImpl() override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
    void OnClickImpl() override;
};
