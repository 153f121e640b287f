/*
 * The base World is set up before the large answers are made.
 */
#pragma once

#include "tests/bench/World.h"
#include "tests/support/Players.h"

struct LargePlayer : World {
    PlayerAnswers answers = LargeAnswers();
};
