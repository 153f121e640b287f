#pragma once

#include "game/ui/controls/SendButton.h"

class Data_Option;

class UIOption_Button_ExitGame
    : public SendButton<UIOption_Button_ExitGame, MessageID::Call_PopupDialog_Exit, nullptr, Timing::AtOnce> {};
class UIOption_Button_CorvaneLogout : public SendButton<UIOption_Button_CorvaneLogout, MessageID::Call_Corvane_Logout> {
};
class UIOption_Button_CorvaneMemberCenter
    : public SendButton<UIOption_Button_CorvaneMemberCenter, MessageID::Call_Corvane_MemberCenter> {};

/// For testers: a long press swaps Korean and traditional Chinese, and closes the screen.
class UIOption_Button_Hidden : public MessageListener {
public:
    static constexpr float CheckTime = 10; // real seconds

    void OnPress();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void SwapLanguage();

    Ref<Data_Option> _dataOption;
    bool _check = false; // a press is being held
    float _checkTime = 0;
};
