#pragma once

#include "engine/scene/Component.h"

class Camera;
class Filter;
class Texture;

/// Keeps a small, blurred copy of its camera's picture as the global texture "_MobileBlur", which a `RawImage` can show
/// behind a menu. The camera's own picture stays sharp.
class BlurRenderer_Mobile : public Component {
public:
    int Iterations = 0;
    int DownRes = 0; // how often the picture is halved before it is blurred
    bool UpdateBlur = true;
    float UpdateRate = 0.5f;         // seconds
    bool updateUsingGameTime = true; // else every frame counts the same, also while the game is paused
    Ref<Filter> mat;                 // one pass; Gaussian unless given

    // The one on that camera, or on the main one; it is added if need be. None without a camera.
    static Ref<BlurRenderer_Mobile> Create();
    static Ref<BlurRenderer_Mobile> Create(const Ref<Camera>& ThisCamera);

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    Task UpdateAfterDrawing();
    void Blur();

    float timeSinceUpdate = 0;
    Ref<Texture> BlurTexture;
};
