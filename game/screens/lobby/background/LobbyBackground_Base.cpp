/*
 * Takes a background through the parts of the day. The first frame collects the objects that
 * follow the day, sets the current part and hides the content again; Show() then makes it visible
 * and sets the part afresh. SetDay() switches at once, while ChangeGroups() plays a transition and
 * shows the new part's groups when it is over. `_lastDayType` tells both whether there is anything
 * to change.
 */
#include "game/screens/lobby/background/LobbyBackground_Base.h"

#include "engine/anim/Animator.h"
#include "engine/text/DateTime.h"
#include "game/core/LogManager.h"
#include "game/screens/lobby/background/LobbyBackgroundObjectBase.h"

namespace {

void ShowFromStart(const List<Ref<GameObject>>& group) {
    for (const Ref<GameObject>& object : group) {
        object->SetActive(true);
        if (const auto animator = object->GetComponent<Animator>()) animator->Restart();
    }
}

} // namespace

void LobbyBackground_Base::AwakeImpl() {
    MessageListener::AwakeImpl();
    // All that is shown or hidden lies under the first child, which must exist; this object itself
    // stays on.
    _background = GetGameObject()->GetChild(0);
}

void LobbyBackground_Base::OnFirstFrame() {
    // Switched on for the search and the setup below, and off again at the end.
    _background->SetActive(true);
    _lobbyTownBackgroundObjectList = GetComponentsInChildren<LobbyBackgroundObjectBase>();
    for (const auto& object : _lobbyTownBackgroundObjectList) object->Set(this);

    const std::optional<DayData> current = GetCurrentDayData();
    SetDay(current ? current->DayType : Type_LobbyDay::Afternoon, false);
    if (current) _checkNextHour = GetNextHour(current->DayType);
    StartImpl();
    // Show() returns early if the content is active, so it has to be hidden here. A Show() before
    // this point would be undone by this line.
    _background->SetActive(false);
}

void LobbyBackground_Base::Show() {
    if (_background->IsActive()) return;
    _background->SetActive(true);
    // Forced, because the time may have moved on while the background was hidden, and the groups
    // have to start from the beginning.
    ChangeCheck(true);
    ShowImpl();
}

void LobbyBackground_Base::Show_Animation() {
    Show();
}

void LobbyBackground_Base::Hide_Animation(const Callback<void()>& callBack) {
    for (const Ref<Animator>& animator : GetComponentsInChildren<Animator>(Search::IncludeInactive))
        animator->GetGameObject()->SetActive(false);
}

// The part of the day

void LobbyBackground_Base::ChangeCheck(bool force) {
    const std::optional<DayData> current = GetCurrentDayData();
    // No part has begun yet, as at 3 o'clock when dawn begins at 5. The afternoon stands in, and
    // `_checkNextHour` keeps its value.
    if (!current) return SetDay(Type_LobbyDay::Afternoon, force);

    if (force) SetDay(current->DayType, true);
    else if (current->DayType != _lastDayType) ChangeDay(current->DayType);
    _checkNextHour = GetNextHour(current->DayType);
}

void LobbyBackground_Base::SetDay(Type_LobbyDay dayType, bool force) {
    // With `force` the same part is set again, which restarts its animators.
    if (dayType == _lastDayType && !force) return;
    for (const auto& object : _lobbyTownBackgroundObjectList) object->SetDay(dayType);
    ShowDayObjects(dayType);
    SetLastDay(dayType);
}

void LobbyBackground_Base::SetLastDay(Type_LobbyDay day) {
    _lastDayType = day;
}

void LobbyBackground_Base::ShowDay(float delay, Type_LobbyDay dayType) {
    Start(ShowDayCoroutine(delay, dayType));
}

Task LobbyBackground_Base::ShowDayCoroutine(float delay, Type_LobbyDay dayType) {
    co_await Seconds(delay);
    ShowDayObjects(dayType);
}

std::optional<LobbyBackground_Base::DayData> LobbyBackground_Base::GetCurrentDayData() const {
    const int hour = GetCurrentHour();
    for (const DayData& part : _dayDataList)
        if (part.BeginHour <= hour) return part;
    LogManager::Log(fmt::format("ERROR! LobbyBackground load hour:{}", hour));
    return std::nullopt;
}

int LobbyBackground_Base::GetCurrentHour() const {
    return DateTime::Now().GetHour();
}

int LobbyBackground_Base::GetBeginHour(Type_LobbyDay day) const {
    return _dayDataList.Find([&](const DayData& part) { return part.DayType == day; }).BeginHour;
}

int LobbyBackground_Base::DayRange() const {
    return _dayRange;
}

void LobbyBackground_Base::SetDayRange(int hour) {
    _dayRange = hour;
    UpdateDayRange(hour);
}

// Groups of objects

void LobbyBackground_Base::HideGroups(const List<DayGroups>& groups) {
    for (const DayGroups& part : groups)
        for (const List<Ref<GameObject>>& group : {part.during, part.into, part.outOf}) DisableObjectList(group);
}

void LobbyBackground_Base::ShowGroups(const List<DayGroups>& groups, Type_LobbyDay day) {
    // Hides the transition groups as well, which is how a change started by ChangeGroups() is
    // cleared away at its end.
    HideGroups(groups);
    for (const DayGroups& part : groups)
        if (part.day == day) ShowFromStart(part.during);
}

void LobbyBackground_Base::ChangeGroups(const List<DayGroups>& groups, Type_LobbyDay day) {
    // `_lastDayType` must still name the old part here and in the loop below, which picks the
    // outgoing group by it.
    if (day == _lastDayType) return;
    for (const auto& object : _lobbyTownBackgroundObjectList) object->ChangeDay(day, ChangeDuration);

    for (const DayGroups& part : groups) {
        DisableObjectList(part.during);
        DisableObjectList(part.into);
    }
    // A separate loop, so that no group started here is hidden again by the one above. From
    // morning to afternoon it plays the group leaving the morning and the one entering the
    // afternoon.
    for (const DayGroups& part : groups) {
        if (part.day == _lastDayType) ShowFromStart(part.outOf);
        if (part.day == day) ShowFromStart(part.into);
    }
    // When the transition time is over, ShowDayObjects() puts the lasting groups of the new part
    // in place of the transition.
    ShowDay(ChangeDuration, day);
    // Already set while the transition plays, so a further unforced check in the same part does
    // not start it again.
    SetLastDay(day);
}

void LobbyBackground_Base::DisableObjectList(const List<Ref<GameObject>>& objectList) {
    for (const Ref<GameObject>& object : objectList) object->SetActive(false);
}

// What the kinds of background fill in

int LobbyBackground_Base::GetNextHour(Type_LobbyDay day) const {
    return 0;
}

// A kind of background that overrides none of these keeps its groups untouched. An override of
// ChangeDay() also has to record the new part, as ChangeGroups() does, or the next check will see
// the same difference again.
void LobbyBackground_Base::StartImpl() {}
void LobbyBackground_Base::ShowImpl() {}
void LobbyBackground_Base::HideImpl() {}
void LobbyBackground_Base::ChangeDay(Type_LobbyDay day) {}
void LobbyBackground_Base::UpdateDayRange(int hour) {}
void LobbyBackground_Base::ShowDayObjects(Type_LobbyDay day) {}
