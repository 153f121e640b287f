#pragma once

#include "game/ui/controls/SendButton.h"

class Label;

/// The title screen. It invites the touch that starts the login once the server has said that this client may come in.
class UIIntro : public MessageListener {
public:
    /// For `OnClickTutorial`: forget all tutorials, instead of playing one.
    static constexpr int ResetTutorialIndex = 10;

    Ref<Label> Version;
    Ref<GameObject> TouchToStart;
    Ref<GameObject> Loading;
    Ref<GameObject> TutorialTest; // developers switch it on from outside

    /// Logs in, and plays the first tutorials from this one on.
    void OnClickTutorial(int index);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void OnFocus(bool focused) override;

private:
    void OnServerAnswer(const Any& packet);
    void OnRefusal();
    void OnLoggedIn();

    bool _resetTutorial = false;
    bool _loggedIn = false;
};

class UIIntroTouchToStartButton
    : public SendButton<UIIntroTouchToStartButton, MessageID::Event_Intro_OnClick_TouchToStart> {};

class UIIntroQuitButton : public SendButton<UIIntroQuitButton, MessageID::Call_PopupDialog_Exit> {};

/// The developers' account panel.
class UIIntro_Dev : public MessageListener {
public:
    Ref<Label> AccountName;
    Ref<Button> AccountChangeButton;

    /// Does nothing.
    void OnClickChangeAccount();

protected:
    void AwakeImpl() override;
};
