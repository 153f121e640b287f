/*
 * Sets up objects that a tap cannot reach, each for a different reason, and checks that the error
 * names that reason.
 */
#include <gmock/gmock.h>

#include "engine/ui/Mask.h"
#include "tests/engine/ui/Widgets.h"
#include "tests/support/Taps.h"

using testing::HasSubstr;
using testing::ThrowsMessage;

TEST(Taps, SayWhyAPlayerCouldNotReachAnObject) {
    const auto canvas = AddCanvas();
    const auto list = AddPanel("List", canvas, {100, 100}, {-300, 0});
    list->AddComponent<Mask>();
    // Paths may skip a parent: List/Slot finds this one through Content, while plain Slot fits two
    // objects.
    AddPanel("Slot", GameObject::Create("Content", list), {50, 50});
    AddPanel("Below", list, {50, 50}, {0, -200});
    AddPanel("Slot", canvas, {50, 50}, {300, 0});
    AddPanel("Hidden", canvas, {50, 50})->SetActive(false);
    // Its left edge is at 700 - 25 = 675, past the screen's 640.
    AddPanel("Far", canvas, {50, 50}, {700, 0});
    AddPanel("Under", canvas, {50, 50});
    // Added after Under, hence in front of it, and large enough to hide it.
    AddPanel("Dim", canvas, {60, 60});
    AddPanel("Picture", canvas, {50, 50}, {0, 200})->GetComponent<Image>()->TakesTouches = false;

    const std::pair<const char*, const char*> cases[] = {
        {"Content/List/Slot", "no object"},
        {"Slot", "ambiguous"},
        {"Hidden", "not active"},
        {"Far", "off the screen"},
        {"Below", "clipped by Canvas/List"},
        {"Under", "covered by Canvas/Dim"},
        {"Picture", "takes no touches"},
    };
    for (const auto& [path, reason] : cases) EXPECT_THAT([&] { Tap(path); }, ThrowsMessage<Error>(HasSubstr(reason)));
    EXPECT_NO_THROW(Tap("List/Slot"));
}
