#pragma once

#include "engine/object/Any.h"
#include "game/core/bus/MessageID.h"

/// When a message is delivered.
enum class Timing { NextFrame, AtOnce };

/// For helpers that leave the choice to their caller.
void SendTimed(Timing timing, MessageID msgID, const Any& data = nullptr, const Any& sender = nullptr);
