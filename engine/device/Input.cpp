/*
 * Collects posted events in a queue and turns them, at the start of a frame, into the pointer, the
 * touches, the held keys and a list of events. `Post` merely appends. `BeginFrame` clears away the
 * last frame, then `TakeWaiting` sends events one by one through `Take`, which updates the shared
 * state before it publishes them. The questions about pointer, touches and keys read that state,
 * so their answers hold until the next `BeginFrame`; text entry and the multi-touch setting change
 * at once.
 */
#include "engine/device/Input.h"

#include <set>

#include "engine/device/NativeCode.h"

namespace {

using Kind = InputEvent::Kind;

constexpr int RestFrames = 3;

struct {
    std::vector<InputEvent> waiting;
    int restFrames = 0;
    std::vector<InputEvent> events;
    // The mouse is held here as `InputEvent::Mouse`, so an empty value is needed to say that
    // nothing is held.
    std::optional<int> pointerFinger; // while the pointer is held
    Vector2 pointerPosition;
    std::vector<Touch> touches;
    std::set<KeyCode> heldKeys;
    bool multiTouch = true;
    std::optional<Rect> textEntryArea;
    bool textEntryStopped = false; // in this frame
} state;

bool Holds(const std::vector<InputEvent>& events, Kind kind) {
    return std::ranges::find(events, kind, &InputEvent::kind) != events.end();
}

// The modifiers are those at the moment of taking. `Take` updates the held keys first, so the
// press of a shift key already carries `shift`, and the release of the last one no longer does.
void Publish(InputEvent event) {
    event.shift = Input::IsKeyHeld(KeyCode::LeftShift) || Input::IsKeyHeld(KeyCode::RightShift);
    event.control = Input::IsKeyHeld(KeyCode::LeftControl) || Input::IsKeyHeld(KeyCode::RightControl);
    state.events.push_back(std::move(event));
}

void PublishPointer(const InputEvent& event) {
    state.pointerPosition = event.position;
    Publish(event);
}

// Ended touches stay in the list until the next frame and are passed over, since the same finger
// may have come down again. The result is valid until `touches` grows.
Touch* FindHeldTouch(int finger) {
    for (Touch& touch : state.touches)
        if (touch.finger == finger && touch.phase != TouchPhase::Ended) return &touch;
    return nullptr;
}

void Release(const InputEvent& event) {
    if (Touch* touch = FindHeldTouch(event.finger)) *touch = {event.finger, TouchPhase::Ended, event.position};
    // An empty pointer equals no finger, so a release without a press publishes nothing. The
    // release of a further finger ends its touch and goes no further either.
    if (state.pointerFinger != event.finger) return;
    state.pointerFinger.reset();
    PublishPointer(event);
}

// Does nothing for a finger that holds neither a touch nor the pointer, so `Press` can call it
// each time. The mouse has no touch, so its release takes the last pointer position.
void Cancel(int finger) {
    const Touch* touch = FindHeldTouch(finger);
    const Vector2 position = touch ? touch->position : state.pointerPosition;
    Release({.kind = Kind::PointerUp, .position = position, .finger = finger, .cancelled = true});
}

void Press(const InputEvent& event) {
    Cancel(event.finger); // in case its last release never arrived
    // An ignored finger leaves no touch behind, so its later moves and its release find nothing to
    // change.
    if (state.pointerFinger && !state.multiTouch) return;
    if (event.finger != InputEvent::Mouse) state.touches.push_back({event.finger, TouchPhase::Began, event.position});
    // A further finger does not inherit the pointer when the first one lifts; it has to come down
    // anew.
    if (state.pointerFinger) return;
    state.pointerFinger = event.finger;
    PublishPointer(event);
}

void Move(const InputEvent& event) {
    if (Touch* touch = FindHeldTouch(event.finger)) {
        touch->position = event.position;
        // A touch that began in this frame stays `Began` even if it moves at once, so its
        // beginning is not lost.
        if (touch->phase == TouchPhase::Resting) touch->phase = TouchPhase::Moved;
    }
    // While nothing is held, the mouse alone moves the pointer. While a finger holds it, the
    // mouse's moves are left out.
    if (event.finger == state.pointerFinger.value_or(InputEvent::Mouse)) PublishPointer(event);
}

/// The releases go to whoever has the focus now, so they would never arrive.
void ReleaseEverything() {
    if (state.pointerFinger) Cancel(*state.pointerFinger);
    for (Touch& touch : state.touches) touch.phase = TouchPhase::Ended;
    // The set is emptied before the releases are published, so none of them carries `shift` or
    // `control`.
    for (const KeyCode key : std::exchange(state.heldKeys, {})) Publish({.kind = Kind::KeyUp, .key = key});
}

void Take(InputEvent event) {
    switch (event.kind) {
    case Kind::PointerDown: return Press(event);
    case Kind::PointerMove: return Move(event);
    case Kind::PointerUp: return Release(event);
    case Kind::KeyDown:
        // A second press without a release between counts as a repeat, even if the window system
        // did not mark it so.
        event.repeat |= !state.heldKeys.insert(event.key).second;
        // When the offer is accepted, the press is not published. The key still counts as held, so
        // its release will be.
        if (event.key == KeyCode::Escape && !event.repeat && NativeCode::OfferBackKey()) return;
        break;
    case Kind::KeyUp:
        // After a lost focus the keys are released already; a late release from the window system
        // ends here.
        if (state.heldKeys.erase(event.key) == 0) return;
        break;
    case Kind::FocusLost:
    // The releases come before the event that caused them in the frame's list.
    case Kind::Paused: ReleaseEverything(); break;
    default: break;
    }
    Publish(std::move(event));
}

void TakeWaiting() {
    std::vector<InputEvent> events = std::exchange(state.waiting, {}); // taking one may post others
    // With press, release, press, release waiting, the first two are taken and the others go back.
    // The check looks at published events, so the release of a further finger does not end the
    // frame's share.
    auto next = events.begin();
    while (next != events.end() && !Holds(state.events, Kind::PointerUp)) Take(std::move(*next++));
    // What is left goes to the front, before whatever was posted meanwhile, so the order of
    // arrival holds.
    state.waiting.insert(state.waiting.begin(), std::make_move_iterator(next), std::make_move_iterator(events.end()));
}

bool IsFreshKeyPress(const InputEvent& event) {
    const bool isTyping = state.textEntryArea || state.textEntryStopped; // the key may have ended the text
    return event.kind == Kind::KeyDown && !event.repeat && !isTyping;
}

} // namespace

void Input::Post(const InputEvent& event) {
    state.waiting.push_back(event);
}

bool Input::IsWaiting(Kind kind) {
    return Holds(state.waiting, kind);
}

// The events can be changed in place. The span is valid until the queue changes, as in `Post` or
// `BeginFrame`.
std::span<InputEvent> Input::ViewWaiting() {
    return state.waiting;
}

void Input::Rest() {
    state.restFrames = RestFrames;
}

std::span<const InputEvent> Input::ViewEvents() {
    return state.events;
}

Vector2 Input::GetPointerPosition() {
    return state.pointerPosition;
}

bool Input::IsPointerHeld() {
    return state.pointerFinger.has_value();
}

bool Input::PointerWentDown() {
    return Holds(state.events, Kind::PointerDown);
}

bool Input::PointerWentUp() {
    return Holds(state.events, Kind::PointerUp);
}

bool Input::IsKeyHeld(KeyCode key) {
    return state.heldKeys.contains(key);
}

bool Input::KeyWentDown(KeyCode key) {
    return std::ranges::any_of(state.events,
                               [&](const InputEvent& event) { return IsFreshKeyPress(event) && event.key == key; });
}

bool Input::AnyKeyWentDown() {
    return PointerWentDown() || std::ranges::any_of(state.events, IsFreshKeyPress);
}

List<Touch> Input::GetTouches() {
    return {state.touches.begin(), state.touches.end()};
}

bool Input::IsMultiTouchEnabled() {
    return state.multiTouch;
}

void Input::SetMultiTouchEnabled(bool enabled) {
    state.multiTouch = enabled;
}

void Input::StartTextEntry(Rect area) {
    state.textEntryArea = area;
}

void Input::StopTextEntry() {
    state.textEntryArea.reset();
    // `StartTextEntry` leaves this set, so the area stays hidden until the next frame.
    state.textEntryStopped = true;
}

std::optional<Rect> Input::GetTextEntryArea() {
    return state.textEntryStopped ? std::nullopt : state.textEntryArea;
}

void Input::BeginFrame() {
    state.events.clear();
    state.textEntryStopped = false;
    // Ended touches have to go before the others are set to `Resting`; the other way round they
    // would become `Resting` too and stay for good.
    std::erase_if(state.touches, [](const Touch& touch) { return touch.phase == TouchPhase::Ended; });
    for (Touch& touch : state.touches) touch.phase = TouchPhase::Resting;
    // After `Rest` the count runs 3, 2, 1, 0 over three frames that take nothing; the fourth takes
    // events again. What arrives meanwhile waits in the queue.
    if (state.restFrames > 0) --state.restFrames;
    else TakeWaiting();
}

void Input::Reset() {
    state = {};
}
