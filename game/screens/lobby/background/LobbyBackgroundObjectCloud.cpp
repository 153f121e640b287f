/*
 * Moves two clouds to the left at a steady speed and wraps each to the right edge. The speed comes
 * from the background, so Set() must have supplied the controller before a day is set.
 */
#include "game/screens/lobby/background/LobbyBackgroundObjectCloud.h"

#include "engine/anim/Tween.h"
#include "game/screens/lobby/background/LobbyBackground_Base.h"

namespace {

void PutBack(const Ref<Transform>& cloud, Vector3 origin) {
    if (!cloud) return;
    Tween::StopAllOf(cloud);
    cloud->SetLocalPosition(origin);
}

} // namespace

void LobbyBackgroundObjectCloud::OnCreate() {
    const Ref<GameObject> object = GetGameObject();
    if (object->GetChildCount() > 0) _moveTransform1 = object->GetChild(0)->GetTransform();
    if (object->GetChildCount() > 1) _moveTransform2 = object->GetChild(1)->GetTransform();
}

void LobbyBackgroundObjectCloud::SetImpl(Type_LobbyDay day) {
    // An index outside the list leaves both the speed and the positions as they are.
    if (!_controller->CloudDurationList.HasIndex(Index)) return;
    _duration = _controller->CloudDurationList[Index];
    PutBack(_moveTransform1, _originPos1);
    PutBack(_moveTransform2, _originPos2);
}

void LobbyBackgroundObjectCloud::OnFrame() {
    ManualUpdate(Time::GetDelta());
}

void LobbyBackgroundObjectCloud::ManualUpdate(float deltatime) {
    // Both children are needed; with only one, nothing drifts.
    if (!_moveTransform1 || !_moveTransform2) return;
    for (const Ref<Transform>& cloud : {_moveTransform1, _moveTransform2}) {
        Vector3 position = cloud->GetLocalPosition();
        position.x -= _duration * deltatime;
        // At speed 2, a step of 0.1 seconds takes -13.9 to -14.1, and the cloud goes to exactly
        // 14.
        if (position.x < CheckMinX) position.x = CheckMaxX;
        cloud->SetLocalPosition(position);
    }
}
