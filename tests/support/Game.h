#pragma once

#include "engine/device/LaunchOptions.h"
#include "tests/support/Bus.h"
#include "tests/support/Screens.h"
#include "tests/support/StandInServer.h"

/// The real game, from its first scene, against a server of its own.
///
///     Game game;
///     game.server.ChangeNewPlayers(R"({"gold": 0})");
///     game.PlayToLobby();
///     Tap("Dock/Shop");
///
/// What does not come about throws an `Error`.
class Game {
public:
    Game();
    Game(const Game&) = delete;
    ~Game();

    /// A new run on the same device; one that is under way quits first. No frame is stepped.
    void Start();

    /// From the start until the title can be touched.
    void PlayToTitle();

    /// From the title until the lobby has taken its place and the input is free.
    void LogIn();

    void PlayToLobby();

    StandInServer server;
    LaunchOptions options;
    // Unless they are set, `LogIn` keeps the notices and the events from popping up over the lobby.
    bool meetsNotices = false;
    bool meetsEvents = false;
    BusLog bus; // of the present run
};

// Paths are those of Taps.h.

bool IsShown(const String& path);

/// Steps until the object is active and the input is free, which it is not while the server is being asked.
void WaitFor(const String& path);

/// Of the object's label.
std::string TextOf(const String& path);
