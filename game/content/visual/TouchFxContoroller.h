#pragma once

#include "game/core/bus/MessageListener.h"

class Camera;
class ObjectSpawnPool;

/// Shows a sparkle wherever the player touches, from `Call_TouchFx_Enable` on. It comes from the pool on this object.
class TouchFxContoroller : public MessageListener {
public:
    static constexpr char ObjectName[] = "fx_common_normal_toucheffect";

    /// The camera that shows the effect; none for a controller on a canvas, which needs no camera.
    Ref<Camera> GlobalUICamera;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    Vector3 ToWorld(Vector2 screenPoint) const;

    Ref<ObjectSpawnPool> _pool;
    Vector3 _inputPos;
    bool _enable = false;
};
