#pragma once

#include "game/screens/lobby/background/LobbyBackgroundObjectBase.h"

/// Its first two children drift to the left, and come in again from the right.
class LobbyBackgroundObjectCloud : public LobbyBackgroundObjectBase {
public:
    static constexpr float CheckMinX = -14;
    static constexpr float CheckMaxX = 14;

    /// Of its speed in the background's `CloudDurationList`.
    int Index = 0;

    // Where the two start.
    Vector3 _originPos1;
    Vector3 _originPos2;

    void ManualUpdate(float deltatime) override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void SetImpl(Type_LobbyDay day) override;

private:
    float _duration = 0; // the speed, in units a second
    Ref<Transform> _moveTransform1;
    Ref<Transform> _moveTransform2;
};
