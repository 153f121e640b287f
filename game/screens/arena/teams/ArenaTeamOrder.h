#pragma once

#include "game/ui/base/UIBase.h"

/// Lets the player drag one of three teams in a column to another place. The objects keep their places for good: once
/// the new order is settled they go back, and show other teams.
class ArenaTeamOrder : public UIBase {
public:
    static constexpr float MoveDelay = 0.1f; // real seconds for which a team is held before it follows

protected:
    /// The places are `step` apart around the middle one. Two teams change places when nearer than `swapDistance`.
    ArenaTeamOrder(float step, float swapDistance) : _step(step), _swapDistance(swapDistance) {}

    void OnFrame() override;

    /// Takes up the team at that place, until the pointer is next released.
    void Lift(const List<Ref<Transform>>& column, int index);

    /// It has been let go at another place. The column stands in the new order until `PutBack`.
    virtual void OnMoved(int from, int to) = 0;

    void PutBack();

    static bool IsTutorialWaitingFor(const String& touchEventKey);

private:
    void Follow(float pointerTravel);
    void Drop();
    void Arrange();

    const float _step;
    const float _swapDistance;
    List<Ref<Transform>> _currentButtons;
    List<Ref<Transform>> _checkButtons; // as they stand now
    Ref<Transform> _currentMoveButton;
    float _moveCheckTime = 0;
    Vector2 _prePosition; // of the pointer
};
