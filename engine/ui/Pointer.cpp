#include "engine/ui/Pointer.h"

#include <deque>

#include "engine/device/Input.h"
#include "engine/draw/Renderer.h"
#include "engine/object/Log.h"
#include "engine/task/Time.h"

namespace {

using Hook = void (PointerHandler::*)(const PointerEvent&);
using Handlers = std::vector<Ref<PointerHandler>>;

/// An end that a handler has yet to hear of.
struct OwedEnd {
    Ref<PointerHandler> handler;
    Hook hook;
    PointerEvent event;
};

struct {
    bool enabled = true;
    Event<void(const PointerEvent&)> pressListeners;

    bool held = false; // from a press until its release or its cancelling
    PointerEvent press;
    Handlers pressed;
    Handlers clickable;
    Handlers dragging;
    bool dragTaken = false; // it is not offered again when its handlers go

    Ref<PointerHandler> lastClicked;
    Vector2 lastClickPosition;
    double lastClickTime = 0;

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
    state.held = false;
    Dismiss(state.pressed, &PointerHandler::OnPointerUp, cancelled, all);
    Dismiss(state.dragging, &PointerHandler::OnDragEnd, cancelled, all);
}

void CancelUnlessHeld() {
    if (state.held) return;
    EndPress(true);
    SettleOwedEnds();
}

/// To those that earlier ones have left running. Who is called joins `told` first.
void Send(Handlers handlers, Hook hook, const PointerEvent& event, Handlers* told = nullptr) {
    for (const Ref<PointerHandler>& handler : handlers) {
        if (!handler->IsRunning() || (told && !state.held)) continue;
        if (told) told->push_back(handler);
        Call(handler, hook, event);
        SettleOwedEnds();
    }
}

Handlers FindTakers(Ref<GameObject> object, PointerAction action, const PointerEvent& event) {
    Handlers takers;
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

Ref<GameObject> FrontAt(Vector2 position) {
    const List<Ref<GameObject>> hits = Pointer::Raycast(position);
    return hits.IsEmpty() ? nullptr : hits.First();
}

Ref<PointerHandler> FindWidgetAt(Vector2 position) {
    for (const Ref<PointerHandler>& handler : HandlersFrom(FrontAt(position)))
        if (handler->IsRunning()) return handler;
    return nullptr;
}

/// What has only moved leaves its place to the next, as a card in a hand does.
bool IsOutOfReach(const Ref<PointerHandler>& widget, Vector2 position) {
    if (!widget || !widget->IsRunning()) return true;
    const List<Ref<GameObject>> hits = Pointer::Raycast(position);
    return hits.FindIndex([&](const Ref<GameObject>& hit) { return hit->IsWithin(widget->GetGameObject()); }) > 0;
}

bool IsSecondTap(Vector2 position) {
    return state.lastClicked.Identity() && (position - state.lastClickPosition).Length() < Pointer::DoubleTapDistance &&
           Time::GetNow(Clock::Real) - state.lastClickTime < Pointer::DoubleTapSeconds;
}

bool ComesTooLate(const InputEvent& press) {
    return (press.target.Identity() && IsOutOfReach(press.target.As<PointerHandler>(), press.position)) ||
           (IsSecondTap(press.position) && IsOutOfReach(state.lastClicked, press.position));
}

void Press(Vector2 position) {
    state.held = true;
    state.dragTaken = false;
    state.press = {.position = position, .pressPosition = position, .hit = FrontAt(position)};
    state.clickable = FindTakers(state.press.hit, PointerAction::Click, state.press);

    Guarded([] { state.pressListeners(state.press); });
    Send(HandlersFrom(state.press.hit), &PointerHandler::OnPointerDownWithin, state.press);
    Send(FindTakers(state.press.hit, PointerAction::Press, state.press), &PointerHandler::OnPointerDown, state.press,
         &state.pressed);
}

void OfferDrag() {
    const Handlers takers = FindTakers(state.press.hit, PointerAction::Drag, state.press);
    const bool farEnough = (state.press.position - state.press.pressPosition).Length() >= Pointer::DragThreshold;
    if (takers.empty() || !(farEnough || std::ranges::any_of(takers, &PointerHandler::DragsAtOnce))) return;

    state.dragTaken = true;
    state.clickable.clear();
    Dismiss(state.pressed, &PointerHandler::OnPointerUp, true,
            [&](const auto& handler) { return handler->GetGameObject() != takers.front()->GetGameObject(); });
    SettleOwedEnds();
    Send(takers, &PointerHandler::OnDragBegin, state.press, &state.dragging);
}

void Move(Vector2 position) {
    if (!state.held || position == state.press.position) return;
    state.press.position = position;
    if (!state.dragTaken) OfferDrag();
    Send(state.dragging, &PointerHandler::OnDrag, state.press);
}

void Click() {
    state.lastClicked = state.clickable.front();
    state.lastClickPosition = state.press.position;
    state.lastClickTime = Time::GetNow(Clock::Real);
    Input::Rest();
    Send(state.clickable, &PointerHandler::OnPointerClick, state.press);
}

void Release(Vector2 position, bool cancelled) {
    Move(position);
    if (!state.held) return;
    const Handlers below = FindTakers(FrontAt(position), PointerAction::Click, state.press);
    std::erase_if(state.clickable, [&](const auto& handler) { return std::ranges::count(below, handler) == 0; });

    EndPress(cancelled);
    SettleOwedEnds();
    if (!cancelled && state.enabled && !state.clickable.empty()) Click();
}

void Turn(Vector2 position, Vector2 wheel) {
    const PointerEvent event = {.position = position, .wheel = wheel, .hit = FrontAt(position)};
    Send(FindTakers(event.hit, PointerAction::Wheel, event), &PointerHandler::OnWheel, event);
}

void Take(const InputEvent& event) {
    switch (event.kind) {
    case InputEvent::Kind::PointerDown:
        if (!ComesTooLate(event)) Press(event.position);
        return;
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
    for (InputEvent& event : Input::ViewWaiting())
        if (event.kind == InputEvent::Kind::PointerDown && !event.target.Identity())
            event.target = FindWidgetAt(event.position);
    for (const InputEvent& event : Input::ViewEvents()) {
        if (state.enabled) Take(event);
        CancelUnlessHeld();
    }
}

void Pointer::Reset() {
    state = {};
}

void Pointer::Drop(PointerHandler& handler) {
    const auto isIt = [&](const Ref<PointerHandler>& other) { return other == &handler; };
    std::erase_if(state.clickable, isIt);
    Dismiss(state.pressed, &PointerHandler::OnPointerUp, true, isIt);
    Dismiss(state.dragging, &PointerHandler::OnDragEnd, true, isIt);
    SettleOwedEnds();
}
