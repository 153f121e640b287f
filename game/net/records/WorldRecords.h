#pragma once

#include "engine/object/String.h"
#include "game/net/records/ItemInfo.h"

namespace Network {

class WorldInfo : public Object {
public:
    int world_id = 0;
    int progress = 0;
    int progress_reward = 0; // the last one taken: 0 none, 1 at 30, 2 at 70, 3 at 100
    List<int> building_counts;
    int eta = 0;               // seconds left of the exploration; 0: finished; -1: none runs
    List<int> search_hero_ids; // by slot, 0 for an empty one
};

class BuildingInfo : public Object {
public:
    int level = 0;
    int exp = 0;
};

class StageInfo : public Object {
public:
    int stage_id = 0;
    int play = 0;
    int victory = 0;
    String token = ""; // of a started battle; its first eight digits deal the reward boxes
};

/// What a won or swept stage gave.
class StageResult : public Object {
public:
    int gold = 0;
    int user_exp = 0;
    int hero_exp = 0;
    List<Ref<RewardInfo>> rewards;
    bool is_level_up = false;
    int extra_gold = 0;
    int extra_hero_exp = 0;
};

} // namespace Network
