#pragma once

#include <string>
#include <vector>

/// What `LogManager::LogError` writes while this lives. Those lines pass by the engine's log, and so by `ExpectError`.
class GameErrors {
public:
    GameErrors();

    /// The lines since the last call.
    std::vector<std::string> Take();

private:
    size_t _taken = 0;
};
