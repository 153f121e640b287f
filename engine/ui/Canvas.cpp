/*
 * Fits canvases to the screen and converts points between the screen and objects. An outermost
 * canvas that is not in the world is sized from its reference size and the screen's shape, while
 * one inside another canvas follows its parent. `FitAll` does this for each created canvas. The
 * conversions build one matrix from object to screen and apply it or its inverse.
 */
#include "engine/ui/Canvas.h"

#include "engine/draw/Display.h"
#include "engine/object/Log.h"

namespace {

// Plain pointers, good only because `OnDestroy` takes each one out again.
std::vector<Canvas*> createdCanvases;

// The smaller ratio, so that the whole reference area fits: 1280 x 720 on a screen of 1920 x 1080
// gives 1.5.
float PixelsPerUnit(Vector2 reference) {
    const Vector2 screen = Display::GetSize();
    return std::min(screen.x / reference.x, screen.y / reference.y);
}

/// The side that sets the scale comes out exactly.
Vector2 SizeOnScreen(Vector2 reference) {
    // Widens one side to the screen's shape: 800 x 600 on 1600 x 900 gives about 1067 x 600.
    const Vector2 screen = Display::GetSize();
    return {std::max(reference.x, screen.x * reference.y / screen.y),
            std::max(reference.y, screen.y * reference.x / screen.x)};
}

Matrix CenteredOnScreen(float scale) {
    return Matrix::Place(WithZ(Display::GetSize() / 2), {}, {scale, scale, 1});
}

/// Of an object that is within the other.
Matrix LocalToAncestor(const GameObject& object, const GameObject& ancestor) {
    // `ancestor` must really be above the object, or the climb runs past the top to a null parent.
    if (&object == &ancestor) return {};
    const GameObject& parent = *object.GetParent();
    return LocalToAncestor(parent, ancestor) * object.GetTransform()->PlacementIn(parent.GetTransform()->GetRect());
}

/// The one in front, if there are several.
Ref<Camera> FindCameraThatSees(const GameObject& object) {
    const List<Ref<Camera>> cameras = Camera::GetAll();
    cameras.Reverse();
    return cameras.Find([&](const Ref<Camera>& camera) { return camera->SeesLayer(object.GetLayer()); });
}

// On a screen canvas the matrix comes from the screen size alone, without a camera. Otherwise the
// canvas's camera is used, then one that sees the layer, then a centered view at the default
// scale.
Matrix GetLocalToScreen(const Ref<GameObject>& object) {
    const Ref<Canvas> canvas = Canvas::FindRoot(object);
    if (canvas && !canvas->InWorld)
        return CenteredOnScreen(PixelsPerUnit(canvas->GetReferenceSize())) *
               LocalToAncestor(*object, *canvas->GetGameObject());

    Ref<Camera> camera = canvas ? canvas->GetCamera() : nullptr;
    if (!camera) camera = FindCameraThatSees(canvas ? *canvas->GetGameObject() : *object);
    const Matrix worldToScreen =
        camera ? camera->GetWorldToScreen()
               : CenteredOnScreen(PixelsPerUnit(Canvas::DefaultReference) * Canvas::UnitsPerWorldUnit);
    return worldToScreen * object->GetTransform()->GetLocalToWorld();
}

} // namespace

void Canvas::SetReferenceSize(Vector2 size) {
    // Written as a negation so that NaN is refused too. The product also catches sizes whose area
    // overflows.
    if (!(size.x > 0 && size.y > 0 && std::isfinite(size.x * size.y)))
        return Log::Error("{} cannot have a reference size of {} x {}", ToString(), size.x, size.y);
    _referenceSize = size;
    if (_coveredScreen) Fit();
}

void Canvas::SetCamera(const Ref<Camera>& camera) {
    _camera = camera;
    if (_coveredScreen) Fit();
}

Vector2 Canvas::ScreenToCanvas(Vector2 screenPoint) const {
    return ScreenToLocal(GetGameObject(), screenPoint);
}

Matrix Canvas::GetCanvasToScreen() const {
    return GetLocalToScreen(GetGameObject());
}

Ref<Canvas> Canvas::FindRoot(const Ref<GameObject>& object) {
    Ref<Canvas> outermost;
    // Climbs to the top without stopping at the first canvas, so the last one found is the
    // outermost. The object itself counts.
    for (Ref<GameObject> above = object; above; above = above->GetParent())
        if (Ref<Canvas> canvas = above->GetComponent<Canvas>()) outermost = std::move(canvas);
    return outermost;
}

Vector2 Canvas::ScreenToLocal(const Ref<GameObject>& object, Vector2 screenPoint) {
    return GetLocalToScreen(object).Unapply(WithZ(screenPoint)).XY();
}

Vector2 Canvas::LocalToScreen(const Ref<GameObject>& object, Vector2 localPoint) {
    return GetLocalToScreen(object).Apply(WithZ(localPoint)).XY();
}

void Canvas::FitAll() {
    Transform::SetRootSize(SizeOnScreen(DefaultReference));
    for (Canvas* canvas : createdCanvases) canvas->Fit();
}

void Canvas::OnCreate() {
    createdCanvases.push_back(this);
    Fit();
}

void Canvas::OnDestroy() {
    std::erase(createdCanvases, this);
}

void Canvas::Fit() {
    if (InWorld) return;
    // The search starts at the parent, or the canvas would find itself.
    const bool isOutermost = !FindRoot(GetGameObject()->GetParent());
    if (isOutermost) {
        CoverScreen();
    } else if (_coveredScreen) {
        // A copy of a template comes alive on its own, and is put into another canvas only afterwards.
        GetTransform()->SetLocalScale({1, 1, 1});
        GetTransform()->SetLocalRotation({});
        GetTransform()->Stretch();
    }
    // Remembered so that covering is undone only once, and a nested canvas then keeps its own
    // placement.
    _coveredScreen = isOutermost;
}

void Canvas::CoverScreen() {
    Transform& transform = *GetTransform();
    const Vector2 size = SizeOnScreen(_referenceSize);
    transform.SetAnchorMin({0.5f, 0.5f});
    transform.SetAnchorMax({0.5f, 0.5f});
    transform.SetPivot({0.5f, 0.5f});
    transform.SetSizeDelta(size);

    // World units per canvas unit. The camera shows 2 * `Size` in height: a size of 5 and a height
    // of 720 give 10 / 720.
    const float scale = _camera ? 2 * _camera->Size / size.y : 1 / UnitsPerWorldUnit;
    const Ref<GameObject> parent = GetGameObject()->GetParent();
    const Vector3 outer = parent ? parent->GetTransform()->GetWorldScale() : Vector3{1, 1, 1};
    // Dividing by a zero scale must be avoided, so scale, position and rotation stay as they were.
    if (outer.x == 0 || outer.y == 0) return;
    // The parent's scale is divided out, so the canvas has the same size in the world under any
    // parent.
    transform.SetLocalScale({scale / outer.x, scale / outer.y, scale});

    const Vector2 center = _camera ? _camera->GetTransform()->GetPosition().XY() : Vector2();
    transform.SetPosition(WithZ(center, transform.GetPosition().z));
    transform.SetRotation({0, 0, _camera ? _camera->GetTransform()->GetRotation().z : 0});
}
