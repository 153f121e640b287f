/*
 * Adds ten thousand gold on a window reached from the lobby, then checks the new sum on the screen
 * and on the server.
 */
#include "engine/text/Format.h"
#include "tests/support/Screens.h"
#include "tests/tour/Tour.h"

TEST_F(Tour, DeveloperPage) {
    const StandInServer server({"--developers"});
    _game.options.settings.Set("server", server.GetUrl());
    EnterLobby();
    const int gold = server.GetNumber("gold");

    Tap("Currencies/GoldWindow");
    WaitFor("ValueWindow/Apply");
    StepSeconds(1);
    Tap("TapButtons/Gold");
    Tap("Plus10000");
    Look("gold");
    Tap("Apply");
    // Awaited, as the text changes only some frames after the tap.
    ASSERT_TRUE(StepWhileWaiting([&] { return TextOf("CurrentValue") == FormatValue(gold + 10000, "N0").Str(); }));
    EXPECT_EQ(server.GetNumber("gold"), gold + 10000);
}
