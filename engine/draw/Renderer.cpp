/*
 * Works out what each camera sees and in which order, for painting as well as for touches. A View
 * walks the tree from its roots, hands placement, clip and tint down to the children, collects the
 * running graphics and sorts them once the walk is over. PaintFrame and HitTest go through the
 * same kind of view, so what is painted in front is also hit first. The view without a camera
 * comes last and holds only what is in canvases.
 */
#include "engine/draw/Renderer.h"

#include "engine/draw/Display.h"
#include "engine/object/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Mask.h"

using Internal::Placement;

namespace {

struct Depth {
    int order = 0;
    float z = 0;

    // The order outweighs any z: order 0 at z = -5 lies behind order 1 at z = 9.
    bool IsBehind(Depth other) const { return order != other.order ? order < other.order : z > other.z; }
};

struct Shown {
    Ref<Graphic> graphic;
    Placement placement;
    Depth depth;
};

Rect WholeScreen() {
    return Rect::Between({}, Display::GetSize());
}

/// What one camera sees; or, for none, the canvases that need no camera.
class View {
public:
    explicit View(const Ref<Camera>& camera) : _camera(camera) {
        const Surroundings world = {
            {camera ? camera->GetWorldToScreen() : Matrix(), Transform::GetRootRect(), WholeScreen()}};
        for (const Ref<GameObject>& root : Scenes::GetAllRoots()) Visit(*root, world);
        // Has to be stable: the graphics of one canvas can tie in both values, and then only the
        // order of the walk tells them apart.
        std::ranges::stable_sort(_shown, &Depth::IsBehind, &Shown::depth);
    }

    const std::vector<Shown>& BackToFront() const { return _shown; }

private:
    /// What an object hands down to its children.
    struct Surroundings {
        Placement placement;
        std::optional<Depth> canvasDepth;
    };

    // `here` is a copy, so what an object changes reaches its children but not its siblings.
    void Visit(const GameObject& object, Surroundings here) {
        if (!object.IsActiveInTree()) return;
        Placement& placement = here.placement;
        const Transform& transform = *object.GetTransform();
        // This and the next line both need the parent's rectangle, so the matrix is done before
        // that is replaced.
        placement.localToScreen = placement.localToScreen * transform.PlacementIn(placement.rect);
        placement.rect = transform.RectIn(placement.rect);

        // Precedes mask and tint, because a canvas outside the world starts with a fresh clip and
        // tint, to which its own mask and control then apply. A canvas that does not show hides
        // its whole subtree.
        if (const Ref<Canvas> canvas = object.GetComponent<Canvas>(); canvas && !Enter(*canvas, here)) return;
        if (const Ref<Mask> mask = object.GetComponent<Mask>(); mask && mask->IsRunning())
            placement.clip = placement.ClipTo(placement.rect);
        if (const Ref<Control> control = object.GetComponent<Control>())
            placement.tint = placement.tint * control->GetTint();

        // In the world each object's own layer decides, so the children are visited even if this
        // one is not seen.
        if (here.canvasDepth || SeesLayerOf(object)) AddGraphics(object, here);
        for (const Ref<GameObject>& child : object.ViewChildren()) Visit(*child, here);
    }

    /// False if the canvas does not show in this view.
    bool Enter(const Canvas& canvas, Surroundings& here) const {
        if (!canvas.IsRunning()) return false;
        if (here.canvasDepth) {
            // A nested canvas shifts the order, 2 within 10 giving 12, but keeps the outer z, and
            // its own camera is not asked for.
            here.canvasDepth->order += canvas.SortingOrder;
            return true;
        }
        // A canvas in the world that names no camera shows for every camera that sees its layer.
        // Any other shows only for the camera it names or, naming none, in the last view.
        const bool goesByLayer = canvas.InWorld && !canvas.GetCamera();
        if (goesByLayer ? !SeesLayerOf(*canvas.GetGameObject()) : canvas.GetCamera().Get() != _camera.Get())
            return false;
        if (!canvas.InWorld) here.placement = {canvas.GetCanvasToScreen(), here.placement.rect, WholeScreen()};
        here.canvasDepth = {canvas.SortingOrder, canvas.GetTransform()->GetPosition().z};
        return true;
    }

    bool SeesLayerOf(const GameObject& object) const { return _camera && _camera->SeesLayer(object.GetLayer()); }

    void AddGraphics(const GameObject& object, const Surroundings& here) {
        const Placement& placement = here.placement;
        // Skips just this object's graphics; a canvas further down may still bring a placement of
        // its own.
        if (placement.clip.IsEmpty() || placement.localToScreen.IsSquashed()) return;
        for (const Ref<Component>& component : object.ViewComponents()) {
            const Ref<Graphic> graphic = component.As<Graphic>();
            if (!graphic || !graphic->IsRunning()) continue;
            const Depth depth =
                here.canvasDepth.value_or(Depth{graphic->SortingOrder, placement.localToScreen.origin.z});
            // A NaN is neither behind nor in front of any z, and sorting needs a consistent order.
            if (!std::isnan(depth.z)) _shown.push_back({graphic, placement, depth});
        }
    }

    Ref<Camera> _camera;
    std::vector<Shown> _shown;
};

/// The cameras as they draw, and then none.
List<Ref<Camera>> CamerasOfAllViews() {
    const List<Ref<Camera>> cameras = Camera::GetAll();
    cameras.Add(nullptr);
    return cameras;
}

bool Covers(const Placement& placement, Vector2 screenPoint) {
    // The clip is tested on the screen but the rectangle in the graphic's own space, so a turned
    // graphic is hit within its true outline.
    return placement.clip.Contains(screenPoint) && !placement.rect.IsEmpty() &&
           placement.rect.Contains(placement.localToScreen.Unapply(WithZ(screenPoint)).XY());
}

} // namespace

std::vector<Internal::Batch> Renderer::PaintFrame(const Ref<Camera>& lastCamera) {
    Canvas::FitAll(); // the window or a camera may have changed since the frame began
    std::vector<Internal::Batch> batches;
    for (const Ref<Camera>& camera : CamerasOfAllViews()) {
        if (camera && camera->Background.a > 0)
            Painter(batches, {.clip = WholeScreen()}).FillRect(WholeScreen(), camera->Background);

        // The loop holds the view because BackToFront returns a reference into it.
        for (const View view(camera); const Shown& shown : view.BackToFront()) {
            Graphic& graphic = *shown.graphic;
            // Written as a negation so that an alpha of NaN is skipped too.
            if (!(graphic.GetAlpha() > 0)) continue;
            Painter painter(batches, shown.placement);
            painter.SetTint(graphic.GetColor());
            painter.SetBlend(graphic.Blend);
            Guarded([&] { graphic.Paint(painter); });
        }
        // Without a last camera this stops at the null that ends the list, so no view is lost.
        if (camera == lastCamera) break;
    }
    return batches;
}

List<Ref<Graphic>> Renderer::HitTest(Vector2 screenPoint) {
    List<Ref<Graphic>> hits;
    for (const Ref<Camera>& camera : CamerasOfAllViews())
        for (const View view(camera); const Shown& shown : view.BackToFront())
            if (shown.graphic->TakesTouches && Covers(shown.placement, screenPoint)) hits.Add(shown.graphic);
    hits.Reverse();
    return hits;
}
