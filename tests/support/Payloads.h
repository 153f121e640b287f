#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/core/bus/MessageID.h"

/// The names of the types that game/core/bus/messages.txt allows, for the messages that have any.
const std::map<MessageID, std::vector<std::string>>& ListedPayloads();

/// From here on, a message that carries another type writes an error line, and so fails its test.
void CheckPayloadsOfAllMessages();
