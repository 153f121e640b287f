#pragma once

#include "engine/anim/Ease.h"
#include "game/core/bus/MessageListener.h"

class Camera;
class Msg_BattleCameraShake;
class Msg_BattleCameraShake_Tween;
class Msg_BattleCameraMove;
class Msg_BattleCameraZoom;

/// Zooms, moves and shakes the camera as graphs and the finish ask. The cameras hang on `ShakeTranform`, and that on
/// `MoveTranform`.
class BattleCameraController : public MessageListener {
public:
    class ShakeInfo : public Object {
    public:
        int Index = 0;
        float OriginDelay = 0;
        float Delay = 0; // seconds until it is applied
        Vector3 Pos;
        Vector3 LocalPos;
    };

    static constexpr float ZoomOut_MaxCameraSize = 5.5f;
    static constexpr float ZoomIn_MinCameraSize = 0.5f;
    static constexpr float ZoomIn_CameraSize = -2; // for a rate of 1
    static constexpr float ZoomOut_CameraSize = 1;
    static constexpr float ZoomZovurariBaseX = 0;
    static constexpr float ZoomZovurariBaseY = 0.8f;

    Ref<Camera> InGameCamera;
    Ref<Camera> UICamera;
    Ref<Transform> ShakeTranform;
    Ref<Transform> MoveTranform;

    void ClearShake();
    void DOOrthoSizeInGameCamera(float size, float delay, float duration, Ease ease, bool independentUpdate);

    /// The size that zooms are measured from.
    void SetOrthographicSize(float sizeValue);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Refit(float size);
    void Zoom(const Ref<Msg_BattleCameraZoom>& zoom);
    Vector3 GetZoomPoint(const Ref<Msg_BattleCameraZoom>& zoom) const;
    void MoveX(const Ref<Msg_BattleCameraMove>& move);
    void Shake(const Ref<Msg_BattleCameraShake>& shake);
    void ShakeTween(const Ref<Msg_BattleCameraShake_Tween>& shake);
    void QueueShake(float delay, Vector3 offset);
    void TakeNextShake();

    Vector3 _originMoveTransformLocalPos;
    List<Ref<ShakeInfo>> _shakeQueue;
    Ref<ShakeInfo> _currentShakeInfo;
    float _originOrthographicSize = 0;
    bool _lock = false;
};

/// Sizes the camera on its object so that the 12.8 x 7.2 units of the design stay whole, whatever becomes of the
/// window.
class InGameResolutionCamera : public MessageListener {
public:
    /// `rect` is the safe area, in pixels.
    void UpdateResolution(Rect rect);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Rect _safeArea; // as it was last seen
    float _width = 0;
    float _height = 0;
};

/// The point that effects hold on to when zooms and shakes must not move them.
class BattleFixCamera : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
