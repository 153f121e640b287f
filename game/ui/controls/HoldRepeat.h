#pragma once

#include "engine/object/Callback.h"
#include "engine/ui/PointerHandler.h"

/// Acts once for a tap, and again and again while the finger stays down. All times are game seconds.
class HoldRepeat : public PointerHandler {
public:
    /// Otherwise a tap acts on release, and a hold that has begun to repeat does not.
    bool ActsOnPress = false;

    /// From the press to the beginning of the first interval.
    float Delay = 0.3f;
    float Interval = 0.1f;

    /// The interval shrinks by `SpeedUp` for every `SpeedUpEvery` of repeating, down to `LeastInterval`.
    float SpeedUp = 0;
    float SpeedUpEvery = 0.3f;
    float LeastInterval = 0;

    Event<void()> Pressed;
    Event<void()> Acted;

    /// Once for each press: at the release, or when the hold is stopped or cancelled.
    Event<void()> Ended;

    bool IsHeld() const;

    /// Ends the hold although the finger is still down, at a limit for instance.
    void Stop();

    bool Takes(PointerAction action, const PointerEvent& event) const override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnFrame() override;

private:
    bool _held = false;
    float _heldSeconds = 0;
    float _sinceAct = 0;
};
