#pragma once

#include "engine/object/List.h"

namespace Network {

/// One character as the server holds it.
class HeroInfo : public Object {
public:
    struct Equips : Object {
        int level = 0;
        int upgrade_bonus = 0; // success points left by failed enhancements
        int prefix = 0;        // id of the first enchant
        int suffix = 0;        // id of the second
    };

    int hero_id = 0;
    int level = 0; // 0: not owned
    int rebirth = 0;
    int awake = 0;
    int avatar = 0; // spare units, to trade or grind
    int soul = 0;   // pieces
    int exp = 0;
    bool awake_reward = false; // taken
    List<int> skill_levels;    // first active, second active, awakening
    List<Ref<Equips>> equips;
    int max_exp = 0;
    int max_level = 0;
    int max_equip_level = 0;
};

} // namespace Network
