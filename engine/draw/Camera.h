#pragma once

#include "engine/math/Color.h"
#include "engine/scene/GameObject.h"

/// Shows the world around its own position over the whole screen, without perspective and however far away.
class Camera : public Component {
public:
    /// Half the height of what it sees, in world units.
    float Size = 3.6f;

    /// Cameras draw from the lowest order up, each over the ones before.
    int Order = 0;

    /// A bit for each layer of objects that it draws.
    int LayerMask = -1;

    /// Laid over the screen before the camera draws.
    Color Background = Color::Clear;

    bool Main = false;

    /// Of the running cameras that are marked `Main` the one last switched on, or none.
    static Ref<Camera> GetMain();

    /// The running cameras in the order in which they draw.
    static List<Ref<Camera>> GetAll();

    bool SeesLayer(int layer) const { return LayerMask >> layer & 1; }

    /// The point of the world's plane, where z is 0, that lies under a point of the screen.
    Vector3 ScreenToWorld(Vector2 screenPoint) const;
    Vector2 WorldToScreen(Vector3 worldPoint) const;
    Matrix GetWorldToScreen() const;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
