// Plays the real game from the outside, as a player would: it taps what is on the screen, and goes by what can be seen
// and heard. The pictures land in build/pictures/tour, numbered in the order in which they were taken.

#include <gmock/gmock.h>

#include "engine/device/Application.h"
#include "engine/draw/Display.h"
#include "engine/files/Folders.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollBar.h"
#include "tests/support/Listening.h"
#include "tests/support/Screens.h"

using testing::HasSubstr;
using testing::Not;

namespace {

class Tour : public testing::Test {
protected:
    void SetUp() override {
        LaunchOptions options;
        options.userFolder = Folders::GetUser();
        options.firstScene = "WelcomeScene";
        Application::Start(options);
        StepFrames();
    }

    void TearDown() override { Application::End(); }

    Picture Look(std::string_view name) { return TakePicture(fmt::format("tour/{:02}-{}", ++_pictures, name)); }

private:
    int _pictures = 0;
};

std::string TextOf(const String& path) {
    return FindActive(path)->GetComponent<Label>()->GetText();
}

/// How many pixels of a part of the screen differ between two pictures.
int CountChanges(const Picture& before, const Picture& after, Rect area) {
    int changes = 0;
    for (float y = area.y; y < area.Max().y; ++y)
        for (float x = area.x; x < area.Max().x; ++x) changes += before.At(x, y) != after.At(x, y);
    return changes;
}

} // namespace

TEST_F(Tour, LightsTheLanternRoad) {
    const Picture arrival = Look("arrival");
    EXPECT_LT(FindActive("VerticalBar")->GetComponent<ScrollBar>()->GetSize(), 0.6f)
        << "the bar hides that there is more";
    EXPECT_GT(MeasurePeak(Listen(1)), 0.02f) << "the music cannot be heard";
    const Rect keeper = {-500, -300, 400, 400};
    EXPECT_GT(CountChanges(arrival, Look("a-second-later"), keeper), 5000) << "the keeper does not move";
    for (const char* flame : {"#6EC6FF", "#FF8A65"})
        EXPECT_GT(arrival.Count(IsColor(*Color::Parse(flame))), 100) << "no greeting in " << flame;

    Tap("Light");
    StepSeconds(0.55f);
    Look("lighting");
    EXPECT_THAT(TextOf("Speech"), HasSubstr("1 of 10"));
    EXPECT_EQ(TextOf("Harbour Gate/LitMark/Caption"), "Lit");
    StepSeconds(1);

    EXPECT_THROW(Tap("Star Tower"), Error) << "the last row is in reach without scrolling";
    Drag("Fox Shrine", {0, 330});
    StepSeconds(1);
    EXPECT_THAT(TextOf("Speech"), Not(HasSubstr("grandmother"))) << "dragging the list clicked a row";
    Tap("Star Tower");
    StepSeconds(0.5f);
    Look("end-of-the-road");
    EXPECT_THAT(TextOf("Speech"), HasSubstr("From the top"));

    Display::SetNativeSize(1024, 768);
    StepFrames();
    for (int lantern = 2; lantern <= 10; ++lantern) {
        Tap("Light");
        StepSeconds(1);
    }
    Look("all-lit-on-a-tablet");
    EXPECT_THAT(TextOf("Speech"), HasSubstr("10 of 10"));

    Display::SetNativeSize(1560, 720);
    StepFrames();
    Tap("Light");
    StepSeconds(1.5f);
    Look("thanks-on-a-wide-phone");
    EXPECT_THAT(TextOf("Speech"), HasSubstr("Thank you"));
}
