/*
 * Turns the wheel of sun and moon to the time of day and switches each on within its range of
 * angles. Outside the evening it follows the clock; in the evening the angle is fixed.
 */
#include "game/screens/lobby/background/LobbyBackgroundObjectSunMoon.h"

#include "engine/anim/Tween.h"
#include "engine/text/DateTime.h"
#include "game/screens/lobby/background/LobbyBackground_Base.h"

namespace {

constexpr float SunsetAngle = 466;

// 6 hours give -90 degrees and 18 hours -270.
float AngleAt(float hours) {
    return hours / 24 * -360;
}

} // namespace

void LobbyBackgroundObjectSunMoon::SetImpl(Type_LobbyDay day) {
    UpdateDay(day);
}

void LobbyBackgroundObjectSunMoon::ChangeDayImpl(Type_LobbyDay changeDay, float changeDuration) {
    Tween::StopAllOf(GetTransform());
    UpdateDay(changeDay);
}

void LobbyBackgroundObjectSunMoon::UpdateDay(Type_LobbyDay day) {
    // In the evening the moon stays as this leaves it.
    if (day != Type_LobbyDay::None) UpdateCycleFromHour(_controller->GetBeginHour(day));
    // Must precede the next call, which chooses between the clock and the fixed evening angle by
    // it.
    _currentDay = day;
    UpdateCycleFromRealTime();
}

void LobbyBackgroundObjectSunMoon::OnFrame() {
    if (_currentDay == Type_LobbyDay::Evening || !(Sun->IsActive() || Moon->IsActive())) return;
    _checkSecond += Time::GetDelta();
    // More than 30 seconds must gather between updates, in which the wheel turns by about 0.125
    // degrees.
    if (_checkSecond <= _intervalSecond) return;
    _checkSecond = 0;
    UpdateCycleFromRealTime();
}

void LobbyBackgroundObjectSunMoon::UpdateCycleFromHour(int hour) {
    TurnTo(AngleAt(hour));
}

void LobbyBackgroundObjectSunMoon::UpdateCycleFromMin(int hour, int min) {
    GetTransform()->SetLocalRotation({0, 0, AngleAt(hour)});
}

void LobbyBackgroundObjectSunMoon::UpdateCycleFromRealTime() {
    if (_currentDay != Type_LobbyDay::Evening) return TurnTo(AngleAt(DateTime::Now().GetTimeOfDay().InHours()));
    GetTransform()->SetLocalRotation({0, 0, SunsetAngle});
    Sun->SetActive(true);
}

void LobbyBackgroundObjectSunMoon::TurnTo(float angle) {
    GetTransform()->SetLocalRotation({0, 0, angle});
    // The hide angle is the lower one. With `HideSun` -270 and `ShowSun` -90, the sun is seen at
    // noon, at -180.
    Sun->SetActive(HideSun < angle && angle < ShowSun);
    Moon->SetActive(HideMoon < angle && angle < ShowMoon);
}
