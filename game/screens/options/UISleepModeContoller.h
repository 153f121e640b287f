#pragma once

#include "game/core/Data_Option.h"
#include "game/core/bus/MessageListener.h"

class Button;
class Label;
class Skeleton;
class UIProgressBarBase;

/// Covers a game that is left alone with a clock, and has it drawn sparingly until that is tapped.
class UISleepModeContoller : public MessageListener {
public:
    Ref<GameObject> Window;
    Ref<Skeleton> Animation;
    Ref<Label> Percent;
    Ref<Label> TimeText;
    Ref<UIProgressBarBase> BatteryBar;
    Ref<::Button> Button;

    Data_Option::Value_SavingPower SavingPowerValue = Data_Option::Value_SavingPower::Off;

    void SetEnable(bool enable);

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void RestartCountdown();
    void CountDown();
    void Refresh();

    float _checkEnableTime = 0; // game seconds until it sleeps
    float _secondCheck = 0;     // real seconds since the clock was shown
};
