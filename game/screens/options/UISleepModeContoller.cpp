/*
 * Waits for the player to be idle, then shows a sleep window with battery and clock while
 * OptionController draws less. Whether Window is active is the state itself: OnFrame counts down
 * while it is hidden and refreshes the display while it is shown. The countdown and the button
 * both switch through SetEnable.
 */
#include "game/screens/options/UISleepModeContoller.h"

#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/scenes/InputEventController.h"
#include "game/ui/controls/UIProgressBarBase.h"

using enum MessageID;
using Saving = Data_Option::Value_SavingPower;

void UISleepModeContoller::AwakeImpl() {
    MessageListener::AwakeImpl();
    Window->SetActive(false);
    Button->Clicked.Add(this, [this] { SetEnable(false); });
}

void UISleepModeContoller::OnDestroyImpl() {
    // Without this the lowered frame rate and resolution would outlast the sleep window. It goes
    // out immediately, as this listener is about to end.
    if (Window->IsActive()) SendMessageImmediate(Call_Option_OffSleepMode);
    MessageListener::OnDestroyImpl();
}

void UISleepModeContoller::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_Option_Data);
}

void UISleepModeContoller::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const auto options = data.As<Data_Option>();
    if (!options) return;
    SavingPowerValue = options->SavingPower;
    // A newly chosen time counts from now, not from what was left of the old one.
    RestartCountdown();
}

void UISleepModeContoller::OnFrame() {
    if (!Window->IsActive()) return CountDown();
    _secondCheck += Time::GetDelta(Clock::Real);
    if (_secondCheck > 1) Refresh();
}

void UISleepModeContoller::CountDown() {
    if (SavingPowerValue == Saving::Off) return;
    // Only the start of a press counts as activity; holding on does not restart the time.
    if (Input::PointerWentDown()) RestartCountdown();
    _checkEnableTime -= Time::GetDelta();
    if (_checkEnableTime < 0) SetEnable(true);
}

void UISleepModeContoller::RestartCountdown() {
    switch (SavingPowerValue) {
    case Saving::Sec30: _checkEnableTime = 30; break;
    case Saving::Min1: _checkEnableTime = 60; break;
    case Saving::Min3: _checkEnableTime = 180; break;
    // The old time may stay, because CountDown returns before using it.
    case Saving::Off: break;
    }
}

void UISleepModeContoller::SetEnable(bool enable) {
    Window->SetActive(enable);
    if (enable) InputEventController::HoldBackKey(this); // it would act on what the player cannot see
    else InputEventController::Release(this);
    // Shows present values from the first moment instead of after a second.
    Refresh();
    // The time has run below 0 by now; without a fresh start, waking would lead straight back to
    // sleep.
    RestartCountdown();
    SendMessage(enable ? Call_Option_OnSleepMode : Call_Option_OffSleepMode);
}

void UISleepModeContoller::Refresh() {
    _secondCheck = 0;
    const float battery = Device::GetBatteryLevel();
    // The level is a fraction: 0.57 is shown as "57%".
    Percent->SetText(Format("{0:F0}%", battery * 100));
    TimeText->SetText(Format("{0:HH:mm}", DateTime::Now()));
    BatteryBar->SetValue(battery);
}
