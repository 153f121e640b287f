// Plays the real game from the outside, as a player would: it taps what is on the screen, and goes by what can be seen
// and heard. The pictures land in build/pictures/tour, numbered in the order in which they were taken.

#include <gmock/gmock.h>

#include "engine/draw/Display.h"
#include "tests/support/Game.h"
#include "tests/support/Listening.h"

namespace {

class Tour : public testing::Test {
protected:
    Picture Look(std::string_view name) { return TakePicture(fmt::format("tour/{:02}-{}", ++_pictures, name)); }

    void LookOnOtherScreens(std::string_view name) {
        for (const auto& [device, width, height] : {std::tuple("tablet", 1024, 768), {"wide-phone", 1560, 720}}) {
            Display::SetNativeSize(width, height);
            StepFrames(2);
            Look(fmt::format("{}-on-a-{}", name, device));
        }
        Display::SetNativeSize(1280, 720);
        StepFrames(2);
    }

    Game _game;

private:
    int _pictures = 0;
};

/// How many pixels of a part of the screen differ between two pictures.
int CountChanges(const Picture& before, const Picture& after, Rect area) {
    int changes = 0;
    for (float y = area.y; y < area.Max().y; ++y)
        for (float x = area.x; x < area.Max().x; ++x) changes += before.At(x, y) != after.At(x, y);
    return changes;
}

} // namespace

TEST_F(Tour, FromTheLogoToTheLobby) {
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
    EXPECT_GT(MeasurePeak(Listen(1)), 0.02f) << "the music cannot be heard";
    const Rect party = {-400, -280, 800, 280};
    EXPECT_GT(CountChanges(title, Look("title-a-second-later"), party), 20000) << "the party does not move";
    LookOnOtherScreens("title");

    _game.server.InjectFault("/user/login", {.kind = StandInServer::Fault::Delay, .seconds = 0.2f});
    Tap("StartButton");
    StepFrames(2);
    Look("logging-in");
    WaitFor("TitleEnd");
    StepSeconds(0.5f);
    Look("title-closing");
    StepSeconds(1.4f);
    Look("curtain");

    WaitFor("Dock");
    StepSeconds(1);
    const Picture lobby = Look("lobby");
    Tap("SpeechButton");
    StepSeconds(0.5f);
    const Rect hero = {-280, -200, 260, 400};
    EXPECT_GT(CountChanges(lobby, Look("lobby-touched"), hero), 5000) << "the hero does not move";
    LookOnOtherScreens("lobby");
    Tap("GlobalButtons/Menu");
    StepSeconds(0.5f);
    Look("menu");
}
