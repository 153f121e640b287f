/*
 * On a frame in which the pointer goes down, puts a pooled effect at the touched point and books
 * its return to the pool. Two messages work one flag, off at first, that decides whether touches
 * count.
 */
#include "game/content/visual/TouchFxContoroller.h"

#include "engine/device/Input.h"
#include "engine/ui/Canvas.h"
#include "game/content/ObjectSpawnPool.h"

namespace {

constexpr float EffectSeconds = 1;
constexpr float DistanceFromCamera = 10;

} // namespace

void TouchFxContoroller::AwakeImpl() {
    MessageListener::AwakeImpl();
    _pool = GetComponent<ObjectSpawnPool>();
}

void TouchFxContoroller::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Call_TouchFx_Enable, MessageID::Call_TouchFx_Disable});
}

void TouchFxContoroller::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Call_TouchFx_Enable) _enable = true;
    if (msgID == MessageID::Call_TouchFx_Disable) _enable = false;
}

void TouchFxContoroller::OnFrame() {
    if (!_enable || !Input::PointerWentDown()) return;
    _inputPos = ToWorld(Input::GetPointerPosition());
    const Ref<GameObject> effect = _pool->Spawn(ObjectName);
    // A pool that gives nothing costs only this touch; the flag stays on, so the next one tries
    // again.
    if (!effect) return;
    effect->GetTransform()->SetPosition(_inputPos);
    _pool->Despawn(effect, EffectSeconds);
}

Vector3 TouchFxContoroller::ToWorld(Vector2 screenPoint) const {
    if (!GlobalUICamera) return GetTransform()->ToWorld(WithZ(Canvas::ScreenToLocal(GetGameObject(), screenPoint)));
    // The camera's own z plus 10: a camera at z -10 puts the effect at 0. The z from
    // `ScreenToWorld` is dropped.
    const float z = GlobalUICamera->GetTransform()->GetPosition().z + DistanceFromCamera;
    return WithZ(GlobalUICamera->ScreenToWorld(screenPoint).XY(), z);
}
