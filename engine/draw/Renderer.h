#pragma once

#include "engine/ui/Graphic.h"

class Camera;

/// Puts all graphics in their order, from the back to the front:
///
/// 1. by camera, and after all cameras the canvases that have none;
/// 2. by sorting order, the canvas's or, in the world, the graphic's own;
/// 3. by z, smaller in front; all that is in a canvas has the z of the canvas;
/// 4. as the tree has them, parents behind their children and earlier siblings behind later ones.
class Renderer {
public:
    /// Has every graphic that shows paint itself. This needs no display. With a camera, the frame ends behind that.
    static std::vector<Internal::Batch> PaintFrame(const Ref<Camera>& lastCamera = nullptr);

    /// The graphics that take touches and whose rectangle lies under a point of the screen, front to back.
    /// Masks count; what a graphic draws, and its alpha, do not.
    static List<Ref<Graphic>> HitTest(Vector2 screenPoint);
};
