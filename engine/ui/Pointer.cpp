/*
 * Once a frame `Update` runs the input's events through one shared `state`, which holds a single
 * press. A press finds its handlers by climbing from the front-most object, moves may turn it into
 * a drag, and a release may turn it into a click. `held` says whether the press goes on: once it
 * is cleared, `CancelUnlessHeld` dismisses the handlers that remain. Ends are queued in `owed` and
 * go out in order when no handler runs, since a handler may hide widgets or switch the pointer off
 * from inside its call.
 */
#include "engine/ui/Pointer.h"

#include <deque>

#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/draw/Renderer.h"
#include "engine/object/Log.h"
#include "engine/task/Time.h"
#include "engine/ui/Canvas.h"

namespace {

using Hook = void (PointerHandler::*)(const PointerEvent&);
using Handlers = std::vector<Ref<PointerHandler>>;

/// An end that a handler has yet to hear of.
struct OwedEnd {
    Ref<PointerHandler> handler;
    Hook hook;
    PointerEvent event;
};

/// What a tap is meant for.
struct Aim : Object {
    double time = Time::GetNow(Clock::Real);
    Ref<PointerHandler> widget; // none on an empty spot
    String name;                // kept, since a widget that has gone cannot tell
    Vector2 middle;
};

struct {
    bool enabled = true;
    Event<void(const PointerEvent&)> pressListeners;

    bool held = false; // from a press until its release or its cancelling
    PointerEvent press;
    Handlers pressed;
    // Chosen at the press, emptied by a drag, and thinned at the release to those still under the
    // pointer.
    Handlers clickable;
    Handlers dragging;
    bool dragTaken = false; // it is not offered again when its handlers go

    Ref<Aim> lastClick;
    Vector2 lastClickPosition;

    std::deque<OwedEnd> owed;
    bool inHandler = false;
} state;

void Call(const Ref<PointerHandler>& handler, Hook hook, PointerEvent event) {
    state.inHandler = true;
    if (handler) Guarded([&] { (*handler.*hook)(event); });
    state.inHandler = false;
}

/// Ends wait for the running handler to return, so that one that hides itself is not released in mid-press.
void SettleOwedEnds() {
    while (!state.inHandler && !state.owed.empty()) {
        // Taken out before the call, since the handler may queue further ends, which this loop
        // then sends too.
        const OwedEnd end = std::move(state.owed.front());
        state.owed.pop_front();
        Call(end.handler, end.hook, end.event);
    }
}

/// Takes the handlers that match out of `handlers`, and owes each its end.
void Dismiss(Handlers& handlers, Hook end, bool cancelled, auto matches) {
    PointerEvent event = state.press;
    event.cancelled = cancelled;
    for (const Ref<PointerHandler>& handler : handlers)
        if (matches(handler)) state.owed.push_back({handler, end, event});
    std::erase_if(handlers, matches);
}

void EndPress(bool cancelled) {
    const auto all = [](const auto&) { return true; };
    // `clickable` is left alone, as `Release` still needs it after the press has ended.
    state.held = false;
    Dismiss(state.pressed, &PointerHandler::OnPointerUp, cancelled, all);
    Dismiss(state.dragging, &PointerHandler::OnDragEnd, cancelled, all);
}

void CancelUnlessHeld() {
    // With no press held the lists are usually empty, and this does nothing. They are not when
    // `SetEnabled(false)` has cleared `held` in mid-press.
    if (state.held) return;
    EndPress(true);
    SettleOwedEnds();
}

/// To those that earlier ones have left running. Who is called joins `told` first.
void Send(Handlers handlers, Hook hook, const PointerEvent& event, Handlers* told = nullptr) {
    // The list is a copy, because a handler that hides itself or others changes `state.dragging`
    // during the loop. With `told` given, a press that ends halfway reaches no further handlers.
    for (const Ref<PointerHandler>& handler : handlers) {
        if (!handler->IsRunning() || (told && !state.held)) continue;
        // Joining before the call lets `Drop` find a handler that disables itself in its own
        // `OnPointerDown`, so that it still gets its end.
        if (told) told->push_back(handler);
        Call(handler, hook, event);
        SettleOwedEnds();
    }
}

Handlers FindTakers(Ref<GameObject> object, PointerAction action, const PointerEvent& event) {
    Handlers takers;
    // The climb stops after the first object with a taker. A drag on a row that takes only clicks
    // thus passes on to the list around it.
    for (; object && takers.empty(); object = object->GetParent())
        for (const Ref<PointerHandler>& handler : object->GetComponents<PointerHandler>())
            Guarded([&] {
                if (handler->IsRunning() && handler->Takes(action, event)) takers.push_back(handler);
            });
    return takers;
}

Handlers HandlersFrom(Ref<GameObject> object) {
    Handlers handlers;
    for (; object; object = object->GetParent())
        for (const Ref<PointerHandler>& handler : object->GetComponents<PointerHandler>()) handlers.push_back(handler);
    return handlers;
}

float Distance(Vector2 one, Vector2 other) {
    // Scales by the screen's height: on a screen twice as high as the reference, 20 pixels count
    // as 10.
    return (one - other).Length() * Canvas::DefaultReference.y / Display::GetSize().y;
}

Ref<GameObject> FrontAt(Vector2 position) {
    const List<Ref<GameObject>> hits = Pointer::Raycast(position);
    return hits.IsEmpty() ? nullptr : hits.First();
}

Ref<PointerHandler> FindWidgetAt(Vector2 position) {
    for (const Ref<PointerHandler>& handler : HandlersFrom(FrontAt(position)))
        if (handler->IsRunning()) return handler;
    return nullptr;
}

Ref<Aim> AimAt(const Ref<PointerHandler>& widget) {
    const auto aim = New<Aim>();
    // An empty spot still yields an aim, which carries the time of the tap.
    if (!widget) return aim;
    const Ref<GameObject> object = widget->GetGameObject();
    aim->widget = widget;
    aim->name = object->GetName();
    aim->middle = Canvas::LocalToScreen(object, object->GetTransform()->GetRect().Center());
    return aim;
}

/// What has only moved leaves its place to the next, as a card in a hand does. What has gone leaves it to its like near
/// by: the next entry of a list that is filled anew, or the next screen's way back.
bool Misses(const Aim& aim, Vector2 position) {
    if (aim.widget && aim.widget->IsRunning()) {
        const List<Ref<GameObject>> hits = Pointer::Raycast(position);
        // The front-most hit has index 0, so anything above that means the widget is there but
        // covered by something else.
        return hits.FindIndex([&](const auto& hit) { return hit->IsWithin(aim.widget->GetGameObject()); }) > 0;
    }
    const Ref<Aim> next = AimAt(FindWidgetAt(position));
    return next->name != aim.name || Distance(next->middle, aim.middle) >= Pointer::DoubleTapDistance;
}

bool IsVoid(const InputEvent& press) {
    const Ref<Aim> aim = press.aim.As<Aim>();
    // A press without an aim has not waited and counts as made now. One made 0.3 seconds after a
    // click and handled 0.3 seconds later is still in time, and is also checked against that
    // click, because its own time counts and not that of its handling.
    const double now = Time::GetNow(Clock::Real), time = aim ? aim->time : now;
    const bool followsClick = state.lastClick && time - state.lastClick->time < Pointer::DoubleTapSeconds &&
                              Distance(press.position, state.lastClickPosition) < Pointer::DoubleTapDistance;
    return now - time > Pointer::LongestWait || (followsClick && Misses(*state.lastClick, press.position)) ||
           (aim && Misses(*aim, press.position));
}

void Press(Vector2 position) {
    state.held = true;
    state.dragTaken = false;
    state.press = {.position = position, .pressPosition = position, .hit = FrontAt(position)};
    // Found before listeners and handlers run, so what they change on the screen does not alter
    // whom the click is for.
    state.clickable = FindTakers(state.press.hit, PointerAction::Click, state.press);

    Guarded([] { state.pressListeners(state.press); });
    // The takers of the press are looked up after this has returned, so they reflect what these
    // handlers did. If one switched the pointer off, no `OnPointerDown` follows.
    Send(HandlersFrom(state.press.hit), &PointerHandler::OnPointerDownWithin, state.press);
    Send(FindTakers(state.press.hit, PointerAction::Press, state.press), &PointerHandler::OnPointerDown, state.press,
         &state.pressed);
}

void OfferDrag() {
    const Handlers takers = FindTakers(state.press.hit, PointerAction::Drag, state.press);
    const bool farEnough = Distance(state.press.position, state.press.pressPosition) >= Pointer::DragThreshold;
    if (takers.empty() || !(farEnough || std::ranges::any_of(takers, &PointerHandler::DragsAtOnce))) return;

    state.dragTaken = true;
    // Without this the release at the end of a drag would also click.
    state.clickable.clear();
    // Handlers on the object that takes the drag keep their press. A button inside a list gets a
    // cancelled `OnPointerUp`, and gets it before the list's `OnDragBegin`.
    Dismiss(state.pressed, &PointerHandler::OnPointerUp, true,
            [&](const auto& handler) { return handler->GetGameObject() != takers.front()->GetGameObject(); });
    SettleOwedEnds();
    Send(takers, &PointerHandler::OnDragBegin, state.press, &state.dragging);
}

void Move(Vector2 position) {
    if (!state.held || position == state.press.position) return;
    state.press.position = position;
    if (!state.dragTaken) OfferDrag();
    // A drag that has just begun gets its first `OnDrag` here, in the same move.
    Send(state.dragging, &PointerHandler::OnDrag, state.press);
}

void Click() {
    // Recorded before the handlers run, since they may remove the widget and with it the name and
    // place that `Misses` compares. The caller makes sure that `clickable` is not empty.
    state.lastClick = AimAt(state.clickable.front());
    state.lastClickPosition = state.press.position;
    Input::Rest();
    Send(state.clickable, &PointerHandler::OnPointerClick, state.press);
}

void Release(Vector2 position, bool cancelled) {
    // The release may lie further on than the last move, and that last stretch can still begin a
    // drag. The handlers called for it can also end the press, hence the check that follows.
    Move(position);
    if (!state.held) return;
    // Looked up before `OnPointerUp` goes out, so a widget that moves in answer to it does not
    // lose its click.
    const Handlers below = FindTakers(FrontAt(position), PointerAction::Click, state.press);
    std::erase_if(state.clickable, [&](const auto& handler) { return std::ranges::count(below, handler) == 0; });

    EndPress(cancelled);
    SettleOwedEnds();
    // Checked after the ends have gone out, since their handlers may have switched the pointer off
    // or hidden the widget.
    if (!cancelled && state.enabled && !state.clickable.empty()) Click();
}

void Turn(Vector2 position, Vector2 wheel) {
    // The wheel has an event of its own and leaves a held press untouched.
    const PointerEvent event = {.position = position, .wheel = wheel, .hit = FrontAt(position)};
    Send(FindTakers(event.hit, PointerAction::Wheel, event), &PointerHandler::OnWheel, event);
}

void Take(const InputEvent& event) {
    switch (event.kind) {
    case InputEvent::Kind::PointerDown: return Press(event.position);
    case InputEvent::Kind::PointerMove: return Move(event.position);
    case InputEvent::Kind::PointerUp: return Release(event.position, event.cancelled);
    case InputEvent::Kind::Wheel: return Turn(event.position, event.wheel);
    default: return;
    }
}

} // namespace

bool Pointer::IsEnabled() {
    return state.enabled;
}

void Pointer::SetEnabled(bool enabled) {
    state.enabled = enabled;
    // Sends nothing itself: the ends follow from `Update`, after the current event or at the start
    // of the next frame.
    if (!enabled) state.held = false;
}

List<Ref<GameObject>> Pointer::Raycast(Vector2 screenPosition) {
    List<Ref<GameObject>> objects;
    for (const Ref<Graphic>& graphic : Renderer::HitTest(screenPosition)) objects.Add(graphic->GetGameObject());
    return objects;
}

void Pointer::AddPressListener(const PressListener& listener) {
    state.pressListeners.Add(listener);
}

void Pointer::RemovePressListener(const PressListener& listener) {
    state.pressListeners.Remove(listener);
}

void Pointer::Update() {
    CancelUnlessHeld();
    // A waiting press is aimed once, in the first frame that sees it, and so keeps what the player
    // had in view then.
    for (InputEvent& event : Input::ViewWaiting())
        if (event.kind == InputEvent::Kind::PointerDown && !event.aim) event.aim = AimAt(FindWidgetAt(event.position));
    for (const InputEvent& event : Input::ViewEvents()) {
        const bool isVoid = event.kind == InputEvent::Kind::PointerDown && IsVoid(event);
        // A void press never sets `held`, so its moves and its release fall through as well.
        if (state.enabled && !isVoid) Take(event);
        CancelUnlessHeld();
    }
}

void Pointer::Reset() {
    // Also forgets the listeners and the ends still owed, without calling them, and switches the
    // pointer on again.
    state = {};
}

void Pointer::Drop(PointerHandler& handler) {
    const auto isIt = [&](const Ref<PointerHandler>& other) { return other == &handler; };
    std::erase_if(state.clickable, isIt);
    Dismiss(state.pressed, &PointerHandler::OnPointerUp, true, isIt);
    Dismiss(state.dragging, &PointerHandler::OnDragEnd, true, isIt);
    // When a handler is running this does nothing, and the ends go out once it has returned.
    SettleOwedEnds();
}
