#pragma once

#include "engine/draw/Camera.h"

/// The root of an interface: what is below it is drawn in the order of the tree. Switched off, it hides all that.
///
/// A canvas covers the screen, with its origin in the middle and y up, and sets its own transform for that from
/// `OnCreate` on. The reference size always stays whole; along the other axis the canvas grows with the screen.
/// A canvas within another is an ordinary rectangle of that, with a sorting order of its own.
class Canvas : public Component {
public:
    static constexpr Vector2 DefaultReference = {1280, 720};
    static constexpr float UnitsPerWorldUnit = 100;

    /// Higher is in front. That of a canvas within another is added to the outer one's.
    int SortingOrder = 0;

    /// Stands where its transform puts it, usually at a scale of 0.01, instead of covering the screen. Unless it has
    /// a camera, those that see its layer draw it.
    bool InWorld = false;

    Vector2 GetReferenceSize() const { return _referenceSize; }
    void SetReferenceSize(Vector2 size);

    /// With a camera the canvas is drawn by that alone, sorted among what else it sees, and covers its view in the
    /// world. Without one it is drawn over all cameras, and lies around the world's origin.
    Ref<Camera> GetCamera() const { return _camera; }
    void SetCamera(const Ref<Camera>& camera);

    Vector2 GetSize() const { return GetTransform()->GetSize(); }

    Vector2 ScreenToCanvas(Vector2 screenPoint) const;
    Matrix GetCanvasToScreen() const;

    /// The outermost canvas on or above an object, or none.
    static Ref<Canvas> FindRoot(const Ref<GameObject>& object);

    // Between the screen and the own space of any object, as the canvas or the camera that shows it has them.
    static Vector2 ScreenToLocal(const Ref<GameObject>& object, Vector2 screenPoint);
    static Vector2 LocalToScreen(const Ref<GameObject>& object, Vector2 localPoint);

    /// The frame's step that follows the screen's size and the cameras.
    static void FitAll();

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void Fit();
    void CoverScreen();

    Vector2 _referenceSize = DefaultReference;
    Ref<Camera> _camera;
    bool _coveredScreen = false; // when it was last fitted
};
