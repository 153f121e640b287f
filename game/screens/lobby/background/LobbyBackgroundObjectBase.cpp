/*
 * Passes each change of the day part on to the subclass hooks, which do nothing by default. The
 * last change is remembered, so that it can be run again.
 */
#include "game/screens/lobby/background/LobbyBackgroundObjectBase.h"

void LobbyBackgroundObjectBase::Set(const Ref<LobbyBackground_Base>& controller) {
    _controller = controller;
}

void LobbyBackgroundObjectBase::SetDay(Type_LobbyDay day) {
    _currentDay = day;
    SetImpl(day);
}

void LobbyBackgroundObjectBase::ChangeDay(Type_LobbyDay changeDay, float changeDuration) {
    _changeDay = changeDay;
    _changeDuration = changeDuration;
    Change();
}

void LobbyBackgroundObjectBase::Change() {
    ChangeDayImpl(_changeDay, _changeDuration);
    // Set after the hook, which can thus still read the part being left.
    _currentDay = _changeDay;
}

void LobbyBackgroundObjectBase::EndChanged() {
    Change();
}

void LobbyBackgroundObjectBase::ManualUpdate(float deltatime) {}
void LobbyBackgroundObjectBase::SetImpl(Type_LobbyDay day) {}
void LobbyBackgroundObjectBase::ChangeDayImpl(Type_LobbyDay changeDay, float changeDuration) {}
