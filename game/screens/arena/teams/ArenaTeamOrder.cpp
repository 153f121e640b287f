/*
 * Drags one team of a column with the pointer and settles the new order. `Lift` starts from a
 * fresh copy of the column, `OnFrame` feeds the pointer's travel to `Follow`, and `Drop` compares
 * the copy with the column it came from. `_currentButtons` stays as it was given, while
 * `_checkButtons` takes each swap.
 */
#include "game/screens/arena/teams/ArenaTeamOrder.h"

#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "game/core/GameDefine.h"
#include "game/player/TutorialDataManager.h"
#include "game/tables/GuideTables.h"

namespace {

void SetHeight(const Ref<Transform>& team, float y) {
    Vector3 position = team->GetLocalPosition();
    position.y = y;
    team->SetLocalPosition(position);
}

} // namespace

void ArenaTeamOrder::Lift(const List<Ref<Transform>>& column, int index) {
    _currentButtons = column;
    // `PutBack` clears the team in hand, so it must run before the new one is set.
    PutBack();
    _currentMoveButton = column[index];
    _currentMoveButton->GetGameObject()->MoveToLast();
    _moveCheckTime = 0;
}

void ArenaTeamOrder::OnFrame() {
    if (!_currentMoveButton) return;
    if (Input::PointerWentUp()) return Drop();

    // A tutorial lifts the team before the player's finger is there.
    const Vector2 pointer = Input::GetPointerPosition();
    // `_prePosition` is renewed during the delay too, so the first step covers one frame's travel
    // and the team does not jump.
    if (_moveCheckTime > MoveDelay && Input::IsPointerHeld() && !Input::PointerWentDown())
        Follow((pointer.y - _prePosition.y) / Display::GetSize().y * GameDefine::Instance()->CurrentUIScreenHeight);
    _moveCheckTime += Time::GetDelta(Clock::Real);
    _prePosition = pointer;
}

void ArenaTeamOrder::Follow(float pointerTravel) {
    const float y = _currentMoveButton->GetLocalPosition().y;
    const int place = _checkButtons.FindIndex([&](const Ref<Transform>& other) {
        return other != _currentMoveButton && std::abs(other->GetLocalPosition().y - y) < _swapDistance;
    });
    if (place >= 0) {
        // Removing first keeps `place` right in both directions: with A held in A, B, C and B
        // near, A comes out and goes in at 1, giving B, A, C.
        _checkButtons.Remove(_currentMoveButton);
        _checkButtons.Insert(place, _currentMoveButton);
        Arrange();
    }
    // `Arrange` may have just set the held team on its new place, so its height is set again from
    // the `y` read before.
    SetHeight(_currentMoveButton, std::clamp(y + pointerTravel, -_step, _step));
}

void ArenaTeamOrder::Drop() {
    const Ref<Transform> moved = std::exchange(_currentMoveButton, nullptr);
    const int from = _currentButtons.IndexOf(moved);
    const int to = _checkButtons.IndexOf(moved);
    Arrange();
    if (from == to) PutBack();
    else OnMoved(from, to);
}

void ArenaTeamOrder::PutBack() {
    _currentMoveButton = nullptr;
    _checkButtons = _currentButtons.Copy();
    for (const Ref<Transform>& team : _checkButtons) team->GetGameObject()->MoveToLast();
    Arrange();
}

void ArenaTeamOrder::Arrange() {
    // With a step of 55 the three places stand at 55, 0 and -55.
    for (int place = 0; place < _checkButtons.Count(); ++place)
        SetHeight(_checkButtons[place], _step * float(1 - place));
}

bool ArenaTeamOrder::IsTutorialWaitingFor(const String& touchEventKey) {
    const auto tutorials = TutorialDataManager::Instance();
    return tutorials->IsTutorialPlay && tutorials->CurrentTutorial &&
           tutorials->CurrentTutorial->touch_event_key == touchEventKey;
}
