/*
 * Gives a lobby background that has just two parts of the day its hours and its way of switching.
 * The hours come from two fields and fill the table that the base searches. One branch switches
 * groups of objects that it already holds; the other destroys its current scene and instantiates a
 * template in its place.
 */
#include "game/screens/lobby/background/TwoPartBackgrounds.h"

#include "game/content/ResourceLoad.h"

using Day = Type_LobbyDay;

void LobbyBackground_TwoParts::AwakeImpl() {
    LobbyBackground_Base::AwakeImpl();
    // The latest hour stands first. Night is entered twice because it crosses midnight: with 6 and
    // 18 as the hours, 20 finds the first entry, 10 the second and 3 the last.
    _dayDataList.AddRange({{Day::Night, NightTime}, {Day::Afternoon, AfternoonTime}, {Day::Night, 0}});
}

int LobbyBackground_TwoParts::GetNextHour(Type_LobbyDay day) const {
    // Any part other than these two gives 0.
    if (day == Day::Afternoon) return NightTime;
    return day == Day::Night ? AfternoonTime : 0;
}

void LobbyBackground_TwoParts::UpdateDayRange(int hour) {
    SetDay(hour >= NightTime || hour < AfternoonTime ? Day::Night : Day::Afternoon, false);
}

void LobbyBackground_TwoGroups::HideImpl() {
    HideGroups(GetGroups());
}

void LobbyBackground_TwoGroups::ChangeDay(Type_LobbyDay day) {
    ChangeGroups(GetGroups(), day);
}

void LobbyBackground_TwoGroups::ShowDayObjects(Type_LobbyDay day) {
    ShowGroups(GetGroups(), day);
}

List<LobbyBackground_Base::DayGroups> LobbyBackground_TwoGroups::GetGroups() const {
    return {
        {Day::Afternoon, Afternoon, MorningToAfternoon, FromAfternoon},
        {Day::Night, Night, EveningToNight, FromNight},
    };
}

LobbyBackground_TwoScenes::LobbyBackground_TwoScenes(const String& afternoonName, const String& nightName)
    : _afternoonName(afternoonName), _nightName(nightName) {}

void LobbyBackground_TwoScenes::HideImpl() {
    // Clears `_current` before destroying, so a second call finds nothing to do.
    if (_current) std::exchange(_current, nullptr)->Destroy();
}

void LobbyBackground_TwoScenes::ChangeDay(Type_LobbyDay day) {
    ShowDay(ChangeDuration, day);
}

void LobbyBackground_TwoScenes::ShowDayObjects(Type_LobbyDay day) {
    // The part already shown keeps its instance instead of being loaded again.
    if (day == _lastDayType) return;
    HideImpl();
    if (day == Day::Afternoon || day == Day::Night)
        _current =
            Instantiate(ResourceLoad::GetLobbyBackground(day == Day::Night ? _nightName : _afternoonName), _background);
    SetLastDay(day);
}

LobbyBackground_Beach::LobbyBackground_Beach() : LobbyBackground_TwoScenes(BeachAfternoon, BeachNight) {}

// Both names resolve to this class's own constants, not to those of the beach.
LobbyBackground_Halloween::LobbyBackground_Halloween() : LobbyBackground_TwoScenes(BeachAfternoon, BeachNight) {}
