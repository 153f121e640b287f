#pragma once

#include "game/screens/lobby/background/LobbyBackgroundObjectBase.h"

/// A wheel that turns clockwise with the device's clock: from 0 degrees at midnight to -360. It stands still all
/// evening, with the sun about to set.
class LobbyBackgroundObjectSunMoon : public LobbyBackgroundObjectBase {
public:
    Ref<GameObject> Sun;
    Ref<GameObject> Moon;

    // Each is seen while the wheel's angle lies strictly between its two.
    float ShowSun = 0;
    float HideSun = 0;
    float ShowMoon = 0;
    float HideMoon = 0;

    void UpdateDay(Type_LobbyDay day);
    void UpdateCycleFromHour(int hour);
    void UpdateCycleFromRealTime();

    /// Only turns the wheel, and to the full hour.
    void UpdateCycleFromMin(int hour, int min);

protected:
    void OnFrame() override;
    void SetImpl(Type_LobbyDay day) override;
    void ChangeDayImpl(Type_LobbyDay changeDay, float changeDuration) override;

private:
    void TurnTo(float angle);

    float _checkSecond = 0;
    float _intervalSecond = 30;
};
