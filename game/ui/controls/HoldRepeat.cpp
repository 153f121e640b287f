/*
 * Counts frame time during a press and turns it into one or many Acted calls, with _held as the
 * switch that all the handlers check.
 */
#include "game/ui/controls/HoldRepeat.h"

#include "engine/math/Numbers.h"

bool HoldRepeat::IsHeld() const {
    return _held;
}

void HoldRepeat::Stop() {
    // The flag is cleared before Ended runs, so a handler that calls Stop again does not raise it
    // twice.
    if (std::exchange(_held, false)) Ended();
}

bool HoldRepeat::Takes(PointerAction action, const PointerEvent&) const {
    return action == PointerAction::Press;
}

void HoldRepeat::OnPointerDown(const PointerEvent&) {
    _held = true;
    _heldSeconds = _sinceAct = 0;
    Pressed();
    // A Pressed handler may already have called Stop, so the hold is checked again.
    if (_held && ActsOnPress) Acted();
}

void HoldRepeat::OnPointerUp(const PointerEvent& event) {
    if (_held && !ActsOnPress && !event.cancelled && _heldSeconds <= Delay) Acted();
    Stop();
}

void HoldRepeat::OnFrame() {
    if (!_held) return;
    _heldSeconds += Time::GetDelta();
    if (_heldSeconds <= Delay) return;

    _sinceAct += Time::GetDelta();
    // Held for 1 second with Delay and SpeedUpEvery at 0.3, this is 0.7 / 0.3 rounded down, so 2
    // steps. With Interval 0.1 and SpeedUp 0.02 the wait is then 0.06.
    const int speedUps = FloorToInt((_heldSeconds - Delay) / SpeedUpEvery);
    if (_sinceAct <= std::max(Interval - SpeedUp * speedUps, LeastInterval)) return;
    _sinceAct = 0;
    Acted();
}
