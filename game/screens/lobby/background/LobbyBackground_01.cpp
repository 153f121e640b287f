/*
 * Supplies the begin hours and object groups of a background with five day parts, and leaves the
 * showing and changing to the base class.
 */
#include "game/screens/lobby/background/LobbyBackground_01.h"

#include "game/screens/lobby/background/LobbyBackgroundObjectSunMoon.h"

using Day = Type_LobbyDay;

void LobbyBackground_01::AwakeImpl() {
    LobbyBackground_Base::AwakeImpl();
    // From the latest part to the earliest, because the searches take the first entry that has
    // begun. In rising order, dawn would win at every hour after it.
    _dayDataList.AddRange({
        {Day::Night, NightTime},
        {Day::Evening, EveningTime},
        {Day::Afternoon, AfternoonTime},
        {Day::Morning, MorningTime},
        {Day::Dawn, DawnTime},
    });
}

void LobbyBackground_01::StartImpl() {
    _sunmoonTransform = GetComponentInChildren<LobbyBackgroundObjectSunMoon>();
}

int LobbyBackground_01::GetNextHour(Type_LobbyDay day) const {
    // Night wraps round to dawn; a value outside the five parts gives 0.
    if (day < Day::Dawn || day > Day::Night) return 0;
    return GetBeginHour(day == Day::Night ? Day::Dawn : Day(int(day) + 1));
}

void LobbyBackground_01::UpdateDayRange(int hour) {
    // Here the night lasts until the morning.
    const Day part = _dayDataList.Find([&](const DayData& entry) { return entry.BeginHour <= hour; }).DayType;
    // An hour before dawn finds no entry and counts as night as well.
    SetDay(part == Day::Dawn || part == Day::None ? Day::Night : part, false);
    // Comes after SetDay(), which turns the wheel to the real time and would undo the given hour.
    if (_sunmoonTransform) _sunmoonTransform->UpdateCycleFromHour(hour);
}

void LobbyBackground_01::HideImpl() {
    HideGroups(GetGroups());
}

void LobbyBackground_01::ChangeDay(Type_LobbyDay day) {
    ChangeGroups(GetGroups(), day);
}

void LobbyBackground_01::ShowDayObjects(Type_LobbyDay day) {
    ShowGroups(GetGroups(), day);
}

List<LobbyBackground_Base::DayGroups> LobbyBackground_01::GetGroups() const {
    return {
        {Day::Dawn, Dawn, NightToDawn, FromDawn},
        {Day::Morning, Morning, DawnToMorning, FromMorning},
        {Day::Afternoon, Afternoon, MorningToAfternoon, FromAfternoon},
        {Day::Evening, Evening, AfternoonToEvening, FromEvening},
        {Day::Night, Night, EveningToNight, FromNight},
    };
}
