/*
 * Picks the error texts out of the whole log on each call and gives those past the count of the
 * last one; the constructor's call drops what was there before.
 */
#include "tests/support/GameErrors.h"

#include "engine/text/Strings.h"
#include "game/core/LogManager.h"

GameErrors::GameErrors() {
    LogManager::Instance()->Init();
    Take();
}

std::vector<std::string> GameErrors::Take() {
    std::vector<std::string> errors;
    for (const String& line : Strings::Split(LogManager::Instance()->GetLog(), "\n"))
        if (const List<String> pieces = Strings::Split(line, "\tERROR\t"); pieces.Count() > 1)
            errors.push_back(pieces[1]);
    const size_t earlier = std::exchange(_taken, errors.size());
    return {errors.begin() + earlier, errors.end()};
}
