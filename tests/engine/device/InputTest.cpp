/*
 * Posts events to Input and checks what a frame makes of them. Input queues what is posted and
 * works it off when a frame is stepped; from this come the event list for widgets, the edges and
 * held states for polling, and the touches. It also evens out irregular input, so that presses and
 * releases pair up. Events are written as short text with their x, which makes order and position
 * comparable at once.
 */
#include <gmock/gmock.h>

#include "engine/device/Input.h"
#include "engine/object/Enum.h"
#include "tests/support/Frames.h"

using enum InputEvent::Kind;

namespace {

/// Steps a frame with these events, and tells what the widgets get to see of them.
std::string Step(std::initializer_list<InputEvent> events = {}) {
    for (const InputEvent& event : events) Input::Post(event);
    StepFrames();

    std::vector<std::string> seen;
    for (const InputEvent& event : Input::ViewEvents()) {
        std::string& entry = seen.emplace_back(EnumName(event.kind));
        // Relies on the pointer kinds standing first in the enum. Other kinds have no position
        // worth showing, and an exclamation mark stands for a cancelled release.
        if (event.kind <= PointerUp) entry += fmt::format("@{}", event.position.x);
        if (event.cancelled) entry += "!";
    }
    return fmt::to_string(fmt::join(seen, " "));
}

std::string DescribeTouches() {
    std::vector<std::string> touches;
    for (const Touch& touch : Input::GetTouches())
        touches.push_back(fmt::format("{}:{}@{}", touch.finger, EnumName(touch.phase), touch.position.x));
    return fmt::to_string(fmt::join(touches, " "));
}

} // namespace

TEST(Input, EdgesLastOneFrameAndATapWithinAFrameHasBoth) {
    Input::Post({PointerDown, {10, 20}});
    EXPECT_FALSE(Input::IsPointerHeld());
    Step();
    EXPECT_TRUE(Input::PointerWentDown() && Input::IsPointerHeld() && Input::AnyKeyWentDown());
    Step();
    EXPECT_TRUE(!Input::PointerWentDown() && Input::IsPointerHeld());

    // The frame ends with its first release, so the second tap and the key wait. Otherwise the tap
    // would be lost to code that polls edges once a frame.
    EXPECT_EQ(Step({{PointerUp, {11}}, {PointerDown, {12}}, {PointerUp, {13, 5}}, {KeyDown}}), "PointerUp@11");
    EXPECT_EQ(Step(), "PointerDown@12 PointerUp@13") << "a frame takes one release";
    EXPECT_TRUE(Input::PointerWentDown() && Input::PointerWentUp() && !Input::IsPointerHeld());
    Step();
    EXPECT_EQ(Input::GetPointerPosition(), (Vector2{13, 5}));
}

TEST(Input, EveryPressGetsExactlyOneRelease) {
    // A release without a press is dropped.
    EXPECT_EQ(Step({{PointerUp, {1}}, {PointerMove, {2}}}), "PointerMove@2");
    // A second press while the pointer is held first gets a cancelled release at the old position.
    // Such a release does not end the frame.
    EXPECT_EQ(Step({{PointerDown, {3}}, {PointerDown, {4}}}), "PointerDown@3 PointerUp@3! PointerDown@4");
    // Losing focus lets go of the pointer and the keys before it is reported itself. The real
    // releases that come later then find nothing held and are dropped.
    EXPECT_EQ(Step({{.kind = KeyDown, .key = KeyCode::A}, {FocusLost}}), "KeyDown PointerUp@4! KeyUp FocusLost");
    EXPECT_TRUE(Input::PointerWentUp() && !Input::IsKeyHeld(KeyCode::A));
    EXPECT_EQ(Step({{FocusGained}, {PointerUp, {5}}, {.kind = KeyUp, .key = KeyCode::A}}), "FocusGained");
}

// Three frames show nothing, while events are kept, including those posted meanwhile. The fourth
// brings them all in order, with the releases that the lost focus causes.
TEST(Input, RestsForSomeFramesAndThenGoesOnInTheSameOrder) {
    Input::Rest();
    EXPECT_EQ(Step({{PointerDown, {1}}, {.kind = KeyDown, .key = KeyCode::Escape}}), "");
    EXPECT_EQ(Step({{FocusLost}}), "");
    EXPECT_EQ(Step(), "");
    EXPECT_EQ(Step(), "PointerDown@1 KeyDown PointerUp@1! KeyUp FocusLost");
}

TEST(Input, OnlyTheFirstFingerIsThePointer) {
    EXPECT_EQ(Step({{PointerDown, {1}, 0}, {PointerDown, {2}, 1}, {PointerDown, {3}, 2}}), "PointerDown@1");
    EXPECT_EQ(DescribeTouches(), "0:Began@1 1:Began@2 2:Began@3");
    // While the first finger holds the pointer, neither other fingers nor a move without a finger
    // number reach the widgets. The touches do list each finger.
    EXPECT_EQ(Step({{PointerMove, {4}, 1}, {PointerUp, {5}, 2}, {PointerMove, {6}}}), "");
    EXPECT_EQ(DescribeTouches(), "0:Resting@1 1:Moved@4 2:Ended@5");
    // The release of the second finger does not end the frame, as it is not the pointer's.
    EXPECT_EQ(Step({{PointerMove, {8}, 1}, {PointerUp, {8}, 1}, {PointerUp, {7}, 0}}), "PointerUp@7");

    Input::SetMultiTouchEnabled(false);
    Step({{PointerDown, {1}, 0}, {PointerDown, {2}, 1}});
    EXPECT_EQ(DescribeTouches(), "0:Began@1");
}

TEST(Input, AHeldKeyGoesDownOnceAndModifiersCountAsTheyWereAtTheEvent) {
    Step({{.kind = KeyDown, .key = KeyCode::RightControl},
          {.kind = KeyDown, .key = KeyCode::V},
          {.kind = KeyUp, .key = KeyCode::RightControl}});
    // Control is already up again at the end of this frame, yet the event keeps the state it had
    // when V was pressed.
    EXPECT_TRUE(Input::ViewEvents()[1].control);
    EXPECT_TRUE(Input::KeyWentDown(KeyCode::V) && !Input::KeyWentDown(KeyCode::Escape));

    // A key down for a key already held is a repeat: widgets see it, but it is no new edge for
    // polling.
    EXPECT_EQ(Step({{.kind = KeyDown, .key = KeyCode::V}}), "KeyDown");
    EXPECT_TRUE(Input::ViewEvents()[0].repeat && !Input::ViewEvents()[0].control);
    EXPECT_TRUE(Input::IsKeyHeld(KeyCode::V) && !Input::KeyWentDown(KeyCode::V) && !Input::AnyKeyWentDown());
}
