#pragma once

// The switches of the battle's screen. The player's choices hold for later battles too.

#include "game/ui/controls/SendButton.h"

class UIBattle_Button_Pause : public SendButton<UIBattle_Button_Pause, MessageID::Show_Battle_Pause> {};
class UIBattle_Button_Close : public SendButton<UIBattle_Button_Close, MessageID::Call_UI_Pop> {};

/// Story battles are played by hand, and have none.
class UIBattle_Button_AutoPlay : public UIButtonBase {
public:
    Ref<GameObject> EnableImage;

    void UpdateAutoPlay();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void OnClickImpl() override;
};

class UIBattle_Button_SpeedUp : public MessageListener {
public:
    Ref<GameObject> EnableImage;

    /// Ends every pause.
    void UpdateSpeed();
    void OnClick();

protected:
    void AwakeImpl() override;
    void OnFirstFrame() override;
};
