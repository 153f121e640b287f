/*
 * Translates SDL's events into the engine's own and carries the engine's wishes back to SDL.
 * Inward, `Post` picks a helper by the event's type, and the result joins the queue of `Input`,
 * where it waits for a frame to take it. Outward, `ServeRequests` brings text entry and the screen
 * saver into line with what `Input` and `Device` say at that moment, then serves the addresses and
 * the vibration asked for since the last time. Positions change on the way from window units,
 * counted from the top, to screen pixels, counted from the bottom.
 */
#include "engine/device/EventPump.h"

#include <SDL.h>

#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/math/Numbers.h"
#include "engine/object/Log.h"

using Kind = InputEvent::Kind;

namespace {

constexpr int WaitMilliseconds = 100;
constexpr int VibrationMilliseconds = 400;

/// A run of the window system's keys that stand in the same order as ours.
struct KeyRange {
    KeyCode key;
    SDL_Keycode first;
    // A row without a last key stands for a single key.
    SDL_Keycode last = first;
};

// A row with a range relies on `KeyCode` and SDL counting in the same order without gaps: SDLK_c
// lies 2 behind SDLK_a, so it becomes `A` + 2, which is `C`. Putting a new name between `A` and
// `Z` would shift the letters behind it.
constexpr KeyRange KeyRanges[] = {
    {KeyCode::A, SDLK_a, SDLK_z},         {KeyCode::Digit0, SDLK_0, SDLK_9},  {KeyCode::F1, SDLK_F1, SDLK_F12},
    {KeyCode::Escape, SDLK_ESCAPE},       {KeyCode::Escape, SDLK_AC_BACK},    {KeyCode::Return, SDLK_RETURN},
    {KeyCode::Return, SDLK_KP_ENTER},     {KeyCode::Space, SDLK_SPACE},       {KeyCode::Tab, SDLK_TAB},
    {KeyCode::Backspace, SDLK_BACKSPACE}, {KeyCode::Delete, SDLK_DELETE},     {KeyCode::Insert, SDLK_INSERT},
    {KeyCode::Left, SDLK_LEFT},           {KeyCode::Right, SDLK_RIGHT},       {KeyCode::Up, SDLK_UP},
    {KeyCode::Down, SDLK_DOWN},           {KeyCode::Home, SDLK_HOME},         {KeyCode::End, SDLK_END},
    {KeyCode::PageUp, SDLK_PAGEUP},       {KeyCode::PageDown, SDLK_PAGEDOWN}, {KeyCode::LeftShift, SDLK_LSHIFT},
    {KeyCode::RightShift, SDLK_RSHIFT},   {KeyCode::LeftControl, SDLK_LCTRL}, {KeyCode::RightControl, SDLK_RCTRL},
    {KeyCode::LeftAlt, SDLK_LALT},        {KeyCode::RightAlt, SDLK_RALT},     {KeyCode::BackQuote, SDLK_BACKQUOTE},
    {KeyCode::Minus, SDLK_MINUS},         {KeyCode::Equals, SDLK_EQUALS},
};

void PostKey(Kind kind, const SDL_KeyboardEvent& event) {
    const SDL_Keycode code = event.keysym.sym;
    // Keys outside the table share this one code, so they cannot be told apart later.
    KeyCode key = KeyCode::Other;
    for (const KeyRange& range : KeyRanges)
        if (code >= range.first && code <= range.last) key = KeyCode(int(range.key) + code - range.first);
    Input::Post({.kind = kind, .key = key, .repeat = event.repeat != 0});
}

Vector2 ToScreen(int x, int y) {
    return Display::WindowToScreen({float(x), float(y)});
}

/// The window system also tells of a finger as if it were the mouse.
void PostMouse(Kind kind, const auto& event) {
    // The finger itself arrives through `PostFinger`; without this check one touch would press
    // twice.
    if (event.which != SDL_TOUCH_MOUSEID) Input::Post({kind, ToScreen(event.x, event.y)});
}

void PostButton(Kind kind, const SDL_MouseButtonEvent& event) {
    // Other buttons are dropped, as an `InputEvent` has no field to tell them apart.
    if (event.button == SDL_BUTTON_LEFT) PostMouse(kind, event);
}

void PostFinger(Kind kind, const SDL_TouchFingerEvent& event) {
    // SDL's finger ids have 64 bits. Keeping the lowest 31 gives a number from 0 up, which cannot
    // be mistaken for `InputEvent::Mouse`, -1.
    const int finger = event.fingerId & std::numeric_limits<int>::max();
    // SDL gives fingers as fractions of the window from its top left corner. On a screen of 1280
    // by 720, (0.25, 0.75) becomes (320, 180).
    Input::Post({kind, Vector2{event.x, 1 - event.y} * Display::GetSize(), finger});
}

void PostWheel(const SDL_MouseWheelEvent& event) {
    Input::Post({.kind = Kind::Wheel,
                 .position = ToScreen(event.mouseX, event.mouseY),
                 .wheel = {event.preciseX, event.preciseY}});
}

void PostWindowChange(const SDL_WindowEvent& event) {
    // Maximizing an ordinary window posts `Resumed` without a `Paused` before it, so the two need
    // not come in pairs.
    switch (event.event) {
    case SDL_WINDOWEVENT_FOCUS_LOST: return Input::Post({Kind::FocusLost});
    case SDL_WINDOWEVENT_FOCUS_GAINED: return Input::Post({Kind::FocusGained});
    case SDL_WINDOWEVENT_MINIMIZED: return Input::Post({Kind::Paused});
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED: return Input::Post({Kind::Resumed});
    }
}

void Post(const SDL_Event& event) {
    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN: return PostButton(Kind::PointerDown, event.button);
    case SDL_MOUSEBUTTONUP: return PostButton(Kind::PointerUp, event.button);
    case SDL_MOUSEMOTION: return PostMouse(Kind::PointerMove, event.motion);
    case SDL_MOUSEWHEEL: return PostWheel(event.wheel);
    case SDL_FINGERDOWN: return PostFinger(Kind::PointerDown, event.tfinger);
    case SDL_FINGERMOTION: return PostFinger(Kind::PointerMove, event.tfinger);
    case SDL_FINGERUP: return PostFinger(Kind::PointerUp, event.tfinger);
    case SDL_KEYDOWN: return PostKey(Kind::KeyDown, event.key);
    case SDL_KEYUP: return PostKey(Kind::KeyUp, event.key);
    case SDL_TEXTINPUT: return Input::Post({.kind = Kind::Text, .text = event.text.text});
    case SDL_TEXTEDITING: return Input::Post({.kind = Kind::Composition, .text = event.edit.text});
    // This longer form comes because of the hint set in `Prepare`. Its text is allocated by SDL
    // and left to the receiver, so it is freed here, after the event has been built from it.
    case SDL_TEXTEDITING_EXT:
        Input::Post({.kind = Kind::Composition, .text = event.editExt.text});
        return SDL_free(event.editExt.text);
    case SDL_WINDOWEVENT: return PostWindowChange(event.window);
    case SDL_QUIT: return Input::Post({Kind::Quit});
    }
}

void FollowTextEntry() {
    // There is no area in a frame that has stopped asking, even if it asks again. SDL's text input
    // then really ends, and starts afresh at a later call.
    const std::optional<Rect> area = Input::GetTextEntryArea();
    if (!area) {
        if (SDL_IsTextInputActive()) SDL_StopTextInput();
        return;
    }
    const Vector2 origin = ToScreen(0, 0);
    // Window units for one screen pixel. If a window unit covers 2 pixels, this is 0.5.
    const float scale = 1 / (ToScreen(1, 0).x - origin.x);
    // SDL wants the top edge, counted downwards. With the window's top at 1440, a scale of 0.5 and
    // an area from 100 to 160, that edge lies at (1440 - 160) * 0.5 = 640.
    const SDL_Rect inWindow = {RoundToInt(area->x * scale), RoundToInt((origin.y - area->Max().y) * scale),
                               RoundToInt(area->width * scale), RoundToInt(area->height * scale)};
    // Set at each call, also while text input is running, so the candidates follow an area that
    // moves.
    SDL_SetTextInputRect(&inWindow);
    if (SDL_IsTextInputActive()) return;
    SDL_StartTextInput();
    // What the last text has taken over from a composition, its input method confirms only now.
    SDL_PumpEvents();
    // Pumping has moved the late text into SDL's queue, where it can be dropped. Otherwise the new
    // text entry would receive it as its own.
    SDL_FlushEvent(SDL_TEXTINPUT);
}

void FollowWakefulness() {
    if (Device::IsKeptAwake()) SDL_DisableScreenSaver();
    else SDL_EnableScreenSaver();
}

/// With the first motor there is; most desktops have none.
void Vibrate() {
    // Looked for at the first vibration, not at the start. The outcome is kept even if it is null,
    // so a machine without a motor is asked once.
    static SDL_Haptic* const motor = SDL_InitSubSystem(SDL_INIT_HAPTIC) == 0 ? SDL_HapticOpen(0) : nullptr;
    if (motor && SDL_HapticRumbleInit(motor) == 0) SDL_HapticRumblePlay(motor, 1, VibrationMilliseconds);
}

} // namespace

void EventPump::Prepare() {
    // Set before `ServeRequests`, which may already start text input.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1"); // else a long composition arrives in pieces
    ServeRequests();
}

void EventPump::PostEvents() {
    for (SDL_Event event; SDL_PollEvent(&event);) Post(event);
}

bool EventPump::WaitForEvents() {
    // The next `ServeRequests` turns it off again if the game wants the screen awake.
    SDL_EnableScreenSaver(); // nobody watches
    // With null in place of an event, SDL leaves the event it found in its queue, so `PostEvents`
    // still gets it.
    if (!SDL_WaitEventTimeout(nullptr, WaitMilliseconds)) return false;
    PostEvents();
    return true;
}

void EventPump::ServeRequests() {
    FollowTextEntry();
    FollowWakefulness();
    // Taken out before they are served: an address that fails to open is logged and not tried
    // again.
    const DeviceRequests requests = Device::TakeRequests();
    for (const String& address : requests.addresses)
        if (SDL_OpenURL(address.Str().c_str()) != 0) Log::Warning("No browser could be opened: {}", SDL_GetError());
    if (requests.vibration) Vibrate();
}
