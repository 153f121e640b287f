/*
 * Drives the battle camera through two nested transforms, so that panning and shaking don't
 * overwrite each other: `MoveTranform` carries zoom and sideways moves, `ShakeTranform` the
 * shakes. Zoom sizes are measured from a base size, which `InGameResolutionCamera` announces by
 * message whenever the safe area changes. Shakes come either as a queue of steps worked off per
 * frame or as a tween. A lock makes the controller ignore requests until it is unlocked.
 */
#include "game/battle/presentation/stage/BattleCameraController.h"

#include "engine/anim/Tween.h"
#include "engine/draw/Display.h"
#include "engine/math/Random.h"
#include "engine/ui/Canvas.h"
#include "game/battle/messages/PresentationMessages.h"

namespace {

using ZoomTarget = Msg_BattleCameraZoom::Target;
using ZoomType = Msg_BattleCameraZoom::Zoom;
using ShakeType = Msg_BattleCameraShake::Shake;

constexpr float TroopOffset = 0.4f;
// Converts `Strength` and `Range` of a shake into world units: a strength of 20 swings by 0.2.
constexpr float Pixel = 0.01f;

Clock ClockOf(bool independentUpdate) {
    return independentUpdate ? Clock::Real : Clock::Game;
}

// Decides whether a zoom's x offset is mirrored. Monsters other than `Sorvel` never are. Otherwise
// a negative x scale of the target decides, and without a transform everything but an ally counts
// as facing left.
bool FacesLeft(const Msg_BattleCameraZoom& zoom) {
    if (zoom.TargetType == ZoomTarget::Monster && zoom.MonsterType != Type_Monster::Sorvel) return false;
    if (zoom.TargetTransform) return zoom.TargetTransform->GetWorldScale().x < 0;
    return zoom.TargetType != ZoomTarget::Ally;
}

Vector3 ShakeOffset(ShakeType type, float swing, float range) {
    // Centred on zero: a range of 0.1 gives values from -0.05 to 0.05.
    const float jitter = Random::Range(0.0f, range) - range / 2;
    if (type == ShakeType::Height) return {jitter, swing / 2};
    if (type == ShakeType::Side) return {swing / 2, jitter};
    // Takes the full swing on one axis picked at random for each step, whereas the other two types
    // use half of it.
    return Random::Range(0, 100) > 49 ? Vector3{jitter, swing} : Vector3{swing, jitter};
}

} // namespace

void BattleCameraController::AddMessageListener() {
    MessageListener::AddMessageListener();
    using enum MessageID;
    AddListener({Call_Battle_CameraZoom, Call_Battle_CameraMoveX, Call_Battle_CameraShake,
                 Call_Battle_CameraShake_Tween, Call_Battle_CameraShake_Stop, Event_Resolution_ChangedCameraSize,
                 Call_Battle_CameraLock, Call_Battle_CameraUnlock});
}

void BattleCameraController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Must come before the check of `_lock`, or nothing could ever release the lock.
    if (msgID == MessageID::Call_Battle_CameraUnlock) _lock = false;
    // Also handled while locked, so the base size keeps up with the window.
    if (msgID == MessageID::Event_Resolution_ChangedCameraSize && data.As<float>()) Refit(*data.As<float>());
    if (_lock) return;
    switch (msgID) {
    case MessageID::Call_Battle_CameraLock: _lock = true; return ClearShake();
    case MessageID::Call_Battle_CameraZoom: return Zoom(data.As<Msg_BattleCameraZoom>());
    case MessageID::Call_Battle_CameraMoveX: return MoveX(data.As<Msg_BattleCameraMove>());
    case MessageID::Call_Battle_CameraShake: return Shake(data.As<Msg_BattleCameraShake>());
    case MessageID::Call_Battle_CameraShake_Tween: return ShakeTween(data.As<Msg_BattleCameraShake_Tween>());
    case MessageID::Call_Battle_CameraShake_Stop: return ClearShake();
    default: return;
    }
}

void BattleCameraController::OnFirstFrame() {
    // The resting place that a `Restore` zoom returns to.
    _originMoveTransformLocalPos = MoveTranform->GetLocalPosition();
    SetOrthographicSize(InGameCamera->Size);
}

void BattleCameraController::SetOrthographicSize(float sizeValue) {
    _originOrthographicSize = sizeValue;
}

/// A zoom under way would end at a size that was meant for the earlier window.
void BattleCameraController::Refit(float size) {
    // An unchanged size must not cut off a zoom under way.
    if (size == _originOrthographicSize) return;
    SetOrthographicSize(size);
    for (const Ref<Camera>& camera : {InGameCamera, UICamera}) {
        Tween::StopAllOf(camera);
        camera->Size = size;
    }
}

// Pans the rig and resizes both cameras with the same delay, duration and ease. `Restore` goes
// back to the resting place and the base size.
void BattleCameraController::Zoom(const Ref<Msg_BattleCameraZoom>& zoom) {
    if (!zoom) return;
    Tween::StopAllOf(InGameCamera);
    Tween::StopAllOf(UICamera);
    Tween::StopAllOf(MoveTranform);

    Tween move;
    float size = _originOrthographicSize;
    if (zoom->ZoomType == ZoomType::Restore) {
        move = Tween::MoveLocal(MoveTranform, _originMoveTransformLocalPos, zoom->Duration);
    } else {
        // Relies on the order of the enum. The running tweens have already been stopped here, so a
        // target outside the range leaves the camera where it is.
        if (zoom->TargetType < ZoomTarget::Ally || zoom->TargetType > ZoomTarget::Troop) return;
        move =
            Tween::Move(MoveTranform, GetZoomPoint(zoom), zoom->Duration).WithClock(ClockOf(zoom->IndependentUpdate));
        // With a base of 3.6, zooming in at rate 1 gives 1.6, and at rate 2 the result of -0.4 is
        // raised to 0.5. Zooming out at rate 1 gives 4.6, and at rate 2 the 5.6 is held at 5.5.
        size = zoom->ZoomType == ZoomType::In ? std::max(size + ZoomIn_CameraSize * zoom->Rate, ZoomIn_MinCameraSize)
                                              : std::min(size + ZoomOut_CameraSize * zoom->Rate, ZoomOut_MaxCameraSize);
    }
    move.WithDelay(zoom->Delay).WithEase(zoom->Ease);
    DOOrthoSizeInGameCamera(size, zoom->Delay, zoom->Duration, zoom->Ease, zoom->IndependentUpdate);
}

Vector3 BattleCameraController::GetZoomPoint(const Ref<Msg_BattleCameraZoom>& zoom) const {
    Vector3 offset = WithZ(zoom->AddPosition.XY());
    if (zoom->TargetType != ZoomTarget::Troop) {
        // For a target at (3, 0) that faces left, an added (1, 0.5) leads to (2, 1.3), the base
        // height of 0.8 included.
        if (FacesLeft(*zoom)) offset.x = -offset.x;
        return zoom->TargetPosition + offset + Vector3{ZoomZovurariBaseX, ZoomZovurariBaseY};
    }
    if (zoom->ZoomType == ZoomType::In) return zoom->TargetPosition + offset + Vector3{0, TroopOffset};
    // Adding the distance from camera to rig brings the camera itself, rather than the rig, to the
    // target, apart from the offsets.
    const Vector3 cameraToRig = MoveTranform->GetPosition() - InGameCamera->GetTransform()->GetPosition();
    return zoom->TargetPosition + cameraToRig + offset + Vector3{0, 0, TroopOffset};
}

void BattleCameraController::DOOrthoSizeInGameCamera(float size, float delay, float duration, Ease ease,
                                                     bool independentUpdate) {
    // Both cameras get the same size, so what they draw stays in scale.
    for (const Ref<Camera>& camera : {InGameCamera, UICamera}) {
        Tween::StopAllOf(camera);
        Tween::Property(
            camera, &Camera::Size, [](Camera& zoomed, float now) { zoomed.Size = now; }, size, duration)
            .WithDelay(delay)
            .WithEase(ease)
            .WithClock(ClockOf(independentUpdate));
    }
}

void BattleCameraController::MoveX(const Ref<Msg_BattleCameraMove>& move) {
    if (!move) return;
    // Stops only the pan of a zoom; its change of size runs on.
    Tween::StopAllOf(MoveTranform);
    Tween::MoveX(MoveTranform, move->Position.x, move->Duration).WithDelay(move->Delay).WithEase(move->Ease);
}

void BattleCameraController::Shake(const Ref<Msg_BattleCameraShake>& shake) {
    if (!shake) return;
    ShakeTranform->SetLocalPosition({});
    _shakeQueue.Clear();
    _currentShakeInfo = nullptr;
    // Guards the division below and the use of the first step. As the old shake is already
    // cleared, a count of 0 simply ends it.
    if (shake->Count < 1 || shake->ShakeType < ShakeType::Height || shake->ShakeType > ShakeType::All) return;

    // A duration of 0.5 with a count of 5 gives steps of 0.1 seconds.
    const float stepTime = shake->Duraiton / float(shake->Count);
    // The first direction is random, and each step then swings the opposite way.
    float swing = float(shake->Strength) * (Random::Range(0, 2) == 0 ? Pixel : -Pixel);
    for (int step = 0; step < shake->Count; ++step, swing = -swing)
        QueueShake(stepTime, ShakeOffset(shake->ShakeType, swing, float(shake->Range) * Pixel));
    // One more step brings the rig back to the centre.
    QueueShake(stepTime, {});
    TakeNextShake();
    // The first offset is due on the next frame. In the example above offsets fall at 0, 0.1, 0.2,
    // 0.3 and 0.4 seconds and the return at 0.5, which fills the duration exactly.
    _currentShakeInfo->Delay = 0;
}

void BattleCameraController::QueueShake(float delay, Vector3 offset) {
    const auto step = New<ShakeInfo>();
    step->Index = _shakeQueue.Count();
    step->OriginDelay = step->Delay = delay;
    step->Pos = step->LocalPos = offset;
    _shakeQueue.Add(step);
}

void BattleCameraController::TakeNextShake() {
    // Null means that no shake is running, which `OnFrame` checks.
    _currentShakeInfo = _shakeQueue.IsEmpty() ? nullptr : _shakeQueue.First();
    _shakeQueue.Remove(_currentShakeInfo);
}

void BattleCameraController::OnFrame() {
    if (!_currentShakeInfo) return;
    _currentShakeInfo->Delay -= Time::GetDelta();
    // At most one step is applied per frame, and time left over isn't carried to the next, so long
    // frames stretch a shake.
    if (_currentShakeInfo->Delay > 0) return;
    ShakeTranform->SetLocalPosition(_currentShakeInfo->Pos);
    TakeNextShake();
}

void BattleCameraController::ShakeTween(const Ref<Msg_BattleCameraShake_Tween>& shake) {
    if (!shake) return;
    Tween::StopAllOf(ShakeTranform);
    ShakeTranform->SetLocalPosition({}); // it ends where it starts
    Tween::Shake(ShakeTranform, shake->Strength, shake->Duration, shake->Vibrato, shake->Randomness);
}

void BattleCameraController::ClearShake() {
    Tween::StopAllOf(ShakeTranform);
    _shakeQueue.Clear();
    if (_currentShakeInfo) ShakeTranform->SetLocalPosition(_currentShakeInfo->Pos);
    _currentShakeInfo = nullptr;
}

void InGameResolutionCamera::OnFirstFrame() {
    _safeArea = Display::GetSafeArea();
    UpdateResolution(_safeArea);
}

void InGameResolutionCamera::OnFrame() {
    // `exchange` stores the new area and hands back the old one for the comparison, so `_safeArea`
    // is already current when it is passed on.
    if (std::exchange(_safeArea, Display::GetSafeArea()) != Display::GetSafeArea()) UpdateResolution(_safeArea);
}

void InGameResolutionCamera::UpdateResolution(Rect rect) {
    constexpr Vector2 Design = Canvas::DefaultReference;
    _width = rect.width;
    _height = rect.height;
    const bool narrow = _width * Design.y / _height < Design.x;
    // A window of 1920 x 1080 keeps the full height and gets 3.6. One of 1024 x 768 is narrower
    // than the design and gets 4.8, which shows 9.6 units of height and exactly 12.8 of width.
    const float size = (narrow ? _height * Design.x / _width : Design.y) / Canvas::UnitsPerWorldUnit / 2;
    GetComponent<Camera>()->Size = size;
    SendMessage(MessageID::Event_Resolution_ChangedCameraSize, size);
}

void BattleFixCamera::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Request_Battle_FixCamera);
}

void BattleFixCamera::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Replies with its own transform, so whoever asks needs no reference to this object.
    if (msgID == MessageID::Request_Battle_FixCamera) SendMessage(MessageID::Response_Battle_FixCamera, GetTransform());
}
