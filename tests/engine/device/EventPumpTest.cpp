/*
 * Feeds made-up SDL events through the event pump and looks at what Input makes of them. Each step
 * pushes the events to SDL's queue, lets the pump translate them into posts to Input, and steps a
 * frame, because posted events become visible with the next frame. Only SDL's event subsystem is
 * started, so no window is needed.
 */
#include <SDL.h>
#include <gmock/gmock.h>

#include "engine/device/EventPump.h"
#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "tests/support/Frames.h"

namespace {

class Pump : public testing::Test {
protected:
    // SDL counts these calls, so the destructor's quit must match this one.
    Pump() { SDL_InitSubSystem(SDL_INIT_EVENTS); }
    ~Pump() override { SDL_QuitSubSystem(SDL_INIT_EVENTS); }

    static void Step(std::initializer_list<SDL_Event> events) {
        // SDL_PushEvent wants a pointer to a mutable event, while a list's elements are const,
        // hence the copy. SDL copies the event into its queue, so the local may go.
        for (SDL_Event event : events) SDL_PushEvent(&event);
        EventPump::PostEvents();
        StepFrames();
    }
};

} // namespace

// The right button is dropped, and so is the mouse press that SDL derives from a touch, since the
// finger arrives by itself. The 1280 x 720 window is drawn at 640 x 360 and y is turned to count
// upwards: the finger is at 0.5 · 640 = 320 and 0.75 · 360 = 270, the mouse at 100 / 2 = 50 and
// (720 - 20) / 2 = 350.
TEST_F(Pump, TheLeftButtonAndFingersArriveInScreenPixelsAndOnlyOnce) {
    Display::SetRenderHeight(360);
    Step({{.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_RIGHT}},
          {.button = {.type = SDL_MOUSEBUTTONDOWN, .which = SDL_TOUCH_MOUSEID, .button = SDL_BUTTON_LEFT}},
          {.tfinger = {.type = SDL_FINGERDOWN, .fingerId = 7, .x = 0.5f, .y = 0.25f}},
          {.tfinger = {.type = SDL_FINGERUP, .fingerId = 7}}});
    ASSERT_EQ(Input::ViewEvents().size(), 2u);
    EXPECT_EQ(Input::ViewEvents()[0].position, (Vector2{320, 270}));

    Step({{.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 100, .y = 20}}});
    ASSERT_EQ(Input::ViewEvents().size(), 1u);
    EXPECT_EQ(Input::ViewEvents()[0].position, (Vector2{50, 350}));
}

// The back key of a phone counts as Escape, and a key without a name of its own still arrives as
// Other.
TEST_F(Pump, KeysArriveUnderTheirNames) {
    const std::pair<SDL_Keycode, KeyCode> cases[] = {{SDLK_z, KeyCode::Z},
                                                     {SDLK_9, KeyCode::Digit9},
                                                     {SDLK_F12, KeyCode::F12},
                                                     {SDLK_AC_BACK, KeyCode::Escape},
                                                     {SDLK_COMMA, KeyCode::Other}};
    for (const auto& [code, key] : cases) {
        Step({{.key = {.type = SDL_KEYDOWN, .keysym = {.sym = code}}}});
        EXPECT_TRUE(Input::KeyWentDown(key)) << SDL_GetKeyName(code);
    }
}

TEST_F(Pump, WhatIsConfirmedBehindOneTextDoesNotReachTheNext) {
    SDL_Event confirmed = {.text = {.type = SDL_TEXTINPUT, .text = "요"}};
    Input::StartTextEntry({});
    SDL_PushEvent(&confirmed);
    // The text was confirmed before the new entry was served, so it belongs to the old one;
    // serving the request throws it away.
    EventPump::ServeRequests();
    Step({});
    EXPECT_TRUE(Input::ViewEvents().empty());
    Step({confirmed});
    EXPECT_EQ(Input::ViewEvents().size(), 1u);
}

TEST_F(Pump, TheWheelTurnsWhereTheMouseIsAndByFractions) {
    Display::SetRenderHeight(360);
    // The whole-number y is left at 0, so the turn can come from nowhere but the precise value.
    Step({{.wheel = {.type = SDL_MOUSEWHEEL, .preciseY = -0.5f, .mouseX = 100, .mouseY = 20}}});
    ASSERT_EQ(Input::ViewEvents().size(), 1u);
    EXPECT_EQ(Input::ViewEvents()[0].position, (Vector2{50, 350}));
    EXPECT_EQ(Input::ViewEvents()[0].wheel, (Vector2{0, -0.5f}));
}
