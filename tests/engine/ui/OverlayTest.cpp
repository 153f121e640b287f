/*
 * Runs overlay callbacks by stepping frames, then looks at the rendered picture, the shown texts
 * or the captured locals. A control keeps no state of its own here: the caller passes the old
 * value in and stores the answer. Nothing a callback does can be seen before the next step.
 */
#include "engine/scene/GameObject.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Overlays.h"
#include "tests/support/Pictures.h"

#include <gmock/gmock.h>

TEST(Overlay, DrawsFromTheTopLeftWhileItsOwnerRuns) {
    const Color green = {0, 1, 0};
    const Color red = {1, 0, 0};
    const auto owner = GameObject::Create("Owner")->AddComponent<Graphic>();
    Overlay::Add({owner, [=] {
                      Overlay::Box({40, 60, 200, 100}, "로그 日志",
                                   {.FontSize = 40, .TextColor = red, .Background = green});
                  }});
    StepFrames();

    const Picture picture = TakePicture("overlay");
    // Pictures count from the screen's middle with y upwards: 40 - 640 = -600, and the lower edge
    // lies at 360 - 60 - 100 = 200.
    EXPECT_EQ(picture.BoundsOf(IsColor(green)), (Rect{-600, 200, 200, 100}));
    const Rect ink = picture.BoundsOf(IsColor(red));
    EXPECT_GT(ink.width, 120);
    EXPECT_EQ(ink.Intersect({-600, 250, 200, 50}), ink);

    owner->SetEnabled(false);
    StepFrames();
    EXPECT_TRUE(Overlay::GetShownTexts().IsEmpty());
}

TEST(Overlay, ControlsAnswerOnceForEachTap) {
    int presses = 0;
    bool open = false;
    bool checked = false;
    Overlay::Add({nullptr, [&] {
                      presses += Overlay::Button({0, 0, 100, 40}, "Press");
                      open = Overlay::ToggleButton({0, 50, 100, 40}, open, "Open", OverlayStyle::ForButton());
                      // The row area exists only while open is true, so Open has to be tapped
                      // before Title and Check.
                      if (!open) return;
                      Overlay::BeginRowArea({0, 100, 300, 200}, OverlayStyle::ForBox());
                      Overlay::BoxRow("Title");
                      checked = Overlay::ToggleRow(checked, "Check");
                      Overlay::EndArea();
                  }});
    StepFrames();

    for (const char* text : {"Press", "Open", "Title", "Check", "Press"}) TapOverlay(text);
    EXPECT_EQ(presses, 2);
    EXPECT_TRUE(open);
    EXPECT_TRUE(checked);
}

TEST(Overlay, AnErrorInsideAnAreaCostsOnlyThatLayer) {
    Overlay::Add({nullptr, [] {
                      Overlay::BeginScrollArea({0, 0, 200, 200}, {}, {0, 0, 900, 900}, 10, 10);
                      // Thrown before EndArea, so neither the open area nor its offset of 10 may
                      // reach the next layer, whose text stays at x 500.
                      throw Error("spoilt");
                  }});
    Overlay::Add({nullptr, [] { Overlay::Box({500, 500, 100, 40}, "Next"); }});
    ExpectError("spoilt");
    StepFrames();
    EXPECT_EQ(Overlay::GetShownTexts().Get("Next").x, 500);
}
