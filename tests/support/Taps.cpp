/*
 * Plays the player's hand by posting input events and stepping frames until they are consumed.
 * Calls that take a path first find the one active object it names, then check by raycast that its
 * middle can be touched, and throw with the reason if not. Calls that take a position skip that
 * check. The pointer's position lives in `Input`, so moving and releasing go on from wherever the
 * last event left it.
 */
#include "tests/support/Taps.h"

#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Pointer.h"
#include "tests/support/Frames.h"

namespace {

using Kind = InputEvent::Kind;

constexpr int DragFrames = 10;
// `Drag` holds still for this long between the last move and the release.
constexpr float DragRestSeconds = 0.4f;

/// Whether the object bears the path's last name, and objects above it the others in their order.
bool Matches(const Ref<GameObject>& object, std::string_view path) {
    // For "UIMailWindow/Close" the object itself must be named "Close"; the rest, "UIMailWindow",
    // is then tried on each ancestor in turn, which is how names in between can be left out.
    // Without a slash `slash` is `npos`, and adding 1 wraps it to 0, so the whole path is
    // compared.
    const size_t slash = path.rfind('/');
    if (object->GetName().Str() != path.substr(slash + 1)) return false;
    if (slash == path.npos) return true;
    for (Ref<GameObject> above = object->GetParent(); above; above = above->GetParent())
        if (Matches(above, path.substr(0, slash))) return true;
    return false;
}

List<Ref<GameObject>> FindAll(const String& path) {
    List<Ref<GameObject>> found;
    // Inactive objects are included so that `FindActive` can tell an object that is switched off
    // from one that does not exist.
    for (const Ref<Transform>& transform : Scenes::FindComponents<Transform>(Search::IncludeInactive))
        if (Matches(transform->GetGameObject(), path)) found.Add(transform->GetGameObject());
    return found;
}

// Begins with the object itself and climbs, so the nearest running mask whose rectangle does not
// hold the point is the one reported.
Ref<GameObject> FindMaskThatHides(Ref<GameObject> object, Vector2 point) {
    for (; object; object = object->GetParent()) {
        const Ref<Mask> mask = object->GetComponent<Mask>();
        const bool inside = object->GetTransform()->GetRect().Contains(Canvas::ScreenToLocal(object, point));
        if (mask && mask->IsRunning() && !inside) return object;
    }
    return nullptr;
}

/// None if nothing is.
String WhatIsInTheWay(const Ref<GameObject>& object, Vector2 point) {
    const List<Ref<GameObject>> hits = Pointer::Raycast(point);
    // The hits run from the topmost down, and a hit on a descendant counts as one on the object.
    // Place 0 means the touch arrives, a higher place means something lies above, and a negative
    // one means the ray missed it, for which the checks below seek the cause.
    const int place = hits.FindIndex([&](const Ref<GameObject>& hit) { return hit->IsWithin(object); });
    if (place == 0) return nullptr;
    if (place > 0) return "is covered by " + hits.First()->GetPath();
    if (!Rect::Between({}, Display::GetSize()).Contains(point)) return "is off the screen";
    if (const Ref<GameObject> mask = FindMaskThatHides(object, point)) return "is clipped by " + mask->GetPath();
    return "takes no touches";
}

Vector2 Reach(const String& path) {
    const Ref<GameObject> object = FindActive(path);
    const Vector2 point = MiddleOf(path);
    if (const String obstacle = WhatIsInTheWay(object, point); !obstacle.IsNone())
        throw Error(fmt::format("{} {} at ({}, {})", object->GetPath(), obstacle, point.x, point.y));
    return point;
}

// Steps at least one frame, and more while events still wait, so the event has left the queue when
// this returns.
void Send(const InputEvent& event) {
    Input::Post(event);
    do StepFrames();
    while (!Input::ViewWaiting().empty());
}

} // namespace

Ref<GameObject> FindActive(const String& path) {
    const List<Ref<GameObject>> named = FindAll(path);
    const auto active = named.FindAll([](const Ref<GameObject>& object) { return object->IsActiveInTree(); });
    if (active.Count() == 1) return active.First();
    if (named.IsEmpty()) throw Error(fmt::format("There is no object {}", path));
    if (active.IsEmpty()) throw Error(fmt::format("{} is not active", named.First()->GetPath()));
    throw Error(fmt::format("{} is ambiguous: {} active objects match, among them {} and {}", path, active.Count(),
                            active[0]->GetPath(), active[1]->GetPath()));
}

Vector2 MiddleOf(const String& path) {
    const Ref<GameObject> object = FindActive(path);
    return Canvas::LocalToScreen(object, object->GetTransform()->GetRect().Center());
}

void Tap(const String& path) {
    TapAt(Reach(path));
}

void TapAt(Vector2 screenPosition) {
    // Press and release are sent one after the other, so at least one frame passes between them.
    PressAt(screenPosition);
    ReleasePointer();
}

void PostTap(Vector2 screenPosition) {
    for (const Kind kind : {Kind::PointerDown, Kind::PointerUp})
        Input::Post({.kind = kind, .position = screenPosition});
}

void PressOn(const String& path) {
    PressAt(Reach(path));
}

void PressAt(Vector2 screenPosition) {
    Send({.kind = Kind::PointerDown, .position = screenPosition});
}

void MovePointer(Vector2 pixels, int frames) {
    // Taken once, before the pointer moves, because each position is reckoned from the start. A
    // move of 100 pixels in 10 frames goes to 10, 20 and so on, and the last lands on exactly 100.
    const Vector2 start = Input::GetPointerPosition();
    for (int frame = 1; frame <= frames; ++frame)
        Send({.kind = Kind::PointerMove, .position = start + pixels * frame / frames});
}

void ReleasePointer() {
    Send({.kind = Kind::PointerUp, .position = Input::GetPointerPosition()});
}

void Drag(const String& path, Vector2 pixels) {
    PressOn(path);
    MovePointer(pixels, DragFrames);
    StepSeconds(DragRestSeconds);
    ReleasePointer();
}

void TurnWheel(const String& path, float notches) {
    Send({.kind = Kind::Wheel, .position = Reach(path), .wheel = {0, notches}});
}

void TypeText(const String& text) {
    Send({.kind = Kind::Text, .text = text});
}

void PressKey(KeyCode key) {
    // The key is down for at least one frame before it comes up.
    Send({.kind = Kind::KeyDown, .key = key});
    Send({.kind = Kind::KeyUp, .key = key});
}
