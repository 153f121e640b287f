/*
 * Follows one start of the game from the logo through the content check, the title and the login
 * to the lobby and its menu, with a picture at each stage. Movement is proven by counting the
 * pixels that differ between two pictures within a rectangle, and music by the peak of what is
 * heard.
 */
#include "tests/support/Listening.h"
#include "tests/tour/Tour.h"

namespace {

/// How many pixels of a part of the screen differ between two pictures.
int CountChanges(const Picture& before, const Picture& after, Rect area) {
    int changes = 0;
    for (float y = area.y; y < area.Max().y; ++y)
        for (float x = area.x; x < area.Max().x; ++x) changes += before.At(x, y) != after.At(x, y);
    return changes;
}

} // namespace

TEST_F(Tour, FromTheLogoToTheLobby) {
    // Holding the asset list back for a second keeps the early screens from passing before their
    // pictures are taken.
    _game.server.InjectFault("/content/assets.json", {.kind = StandInServer::Fault::Delay, .seconds = 1});
    _game.Start();
    WaitFor("ContentParent/URL");
    StepSeconds(0.5f);
    Look("logo");

    WaitFor("Profiles");
    StepSeconds(0.5f);
    Look("content-check");

    WaitFor("TitleStart");
    StepSeconds(0.25f);
    Look("title-opening");
    WaitFor("StartButton");
    StepSeconds(0.5f);
    const Picture title = Look("title");
    // Listening also lets the second pass that separates the two title pictures compared below.
    EXPECT_GT(MeasurePeak(Listen(1)), 0.02f) << "the music cannot be heard";
    const Rect party = {-400, -280, 800, 280};
    EXPECT_GT(CountChanges(title, Look("title-a-second-later"), party), 20000) << "the party does not move";
    LookOnOtherScreens("title");

    // The slow answer keeps the login open over the two frames before its picture.
    _game.server.InjectFault("/user/login", {.kind = StandInServer::Fault::Delay, .seconds = 0.2f});
    Tap("StartButton");
    StepFrames(2);
    Look("logging-in");
    WaitFor("TitleEnd");
    StepSeconds(0.5f);
    Look("title-closing");
    StepSeconds(1.4f);
    Look("curtain");

    WaitForPage(); // of the notice that greets the player
    StepSeconds(0.5f);
    Look("notice");
    Tap("Button_Close");
    StepSeconds(0.5f);
    WaitFor("EventTabs");
    StepSeconds(1);
    Look("events");
    Tap("PopupClose");
    StepSeconds(1);
    WaitFor("Dock");
    const Picture lobby = Look("lobby");
    Tap("SpeechButton");
    StepSeconds(0.5f);
    const Rect hero = {-280, -200, 260, 400};
    // Each call takes a new picture and compares it with the lobby before the touch.
    const auto hasMoved = [&] { return CountChanges(lobby, Look("lobby-touched"), hero) > 5000; };
    EXPECT_TRUE(StepUntil(hasMoved, 0.1f)) << "the hero does not move"; // swaying back, it passes the same place again
    LookOnOtherScreens("lobby");
    Tap("GlobalButtons/Menu");
    StepSeconds(0.5f);
    Look("menu");
}
