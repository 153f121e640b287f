#pragma once

#include "engine/draw/Texture.h"

class Camera;

/// Makes each pixel of a copy the weighted mean of some points around it.
class Filter : public Object {
public:
    struct Tap {
        Vector2 offset; // in pixels of the copy
        float weight = 1;
    };

    /// The first also stands in for those that fall beyond the rim.
    List<Tap> Taps;

    /// Over five by five pixels.
    static Ref<Filter> Gaussian();
};

/// Draws into the textures of `Texture::CreateTarget`, at once and without a pixel leaving the graphics processor.
/// While no display is open they stay empty.
class OffScreen {
public:
    /// The screen as it is when this camera has drawn, and before later ones and the canvases without a camera.
    static Ref<Texture> Photograph(const Ref<Camera>& camera);

    /// Stretches a texture over the whole of another, which turns opaque.
    static void Copy(const Ref<Texture>& source, const Ref<Texture>& target, const Ref<Filter>& filter = nullptr);
};
