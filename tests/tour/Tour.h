#pragma once

#include <gmock/gmock.h>

#include "tests/support/Game.h"

/// Plays the real game from the outside, as a player would: it taps what is on the screen, and goes by what can be seen
/// and heard. Each test is one road, whose pictures land in build/pictures/tour/<road>, numbered in their order.
class Tour : public testing::Test {
protected:
    /// Starts the game and logs in, in English.
    void EnterLobby();

    /// Until the page of the notice that is shown has come.
    static void WaitForPage();

    /// Takes a picture, and checks that no text in it is cut.
    Picture Look(std::string_view name);

    /// At 4:3 and at 19.5:9.
    void LookOnOtherScreens(std::string_view name);

    Game _game;

private:
    int _pictures = 0;
};
