#pragma once

#include "tests/support/Game.h"
#include "tests/support/Session.h"

/// Where the client's copy of the player is not what the server keeps, a line for each: "gold: 70 here, 80 there".
std::vector<std::string> Differences(const Ref<Data_User>& user, const StandInServer& server);

inline std::vector<std::string> Differences(const Session& game) {
    return Differences(game.User(), game.Server);
}

std::vector<std::string> Differences(const Game& game);
