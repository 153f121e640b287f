#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

namespace Network {

/// A team of the player's own characters.
class TeamInfo : public Object {
public:
    String name = "";
    List<int> hero_ids; // four slots, 0 for an empty one
    int leader_hero_id = 0;
    int attack_power = 0; // the client sends 0
};

} // namespace Network
