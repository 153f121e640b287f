#pragma once

#include "game/net/records/ItemInfo.h"

namespace Network {

class RuneInfo : public Object {
public:
    int rune_id = 0;
    int level = 0;
};

/// One production slot.
class ResearchHeroInfo : public Object {
public:
    bool locked = false;
    int faction = 0;
    int duration = 0;
    int eta = 0; // seconds left; 0: finished; below 0: empty
};

/// What one finished production yielded.
class ResearchHeroResultInfo : public Object {
public:
    int hero_id = 0;
    List<Ref<ItemInfo>> items;
};

/// Reserved: no answer carries it.
class ResearchSkillInfo : public Object {
public:
    bool locked = false;
    int hero_id = 0;
    int skill_index = 0;
    int eta = 0;
};

/// Reserved: no answer carries it.
class ResearcHistoryInfo : public Object {
public:
    List<int> reagent_counts;
    Ref<ItemInfo> faction_reagent = New<ItemInfo>();
    int hero_id = 0;
    int soul = 0;
    int faction = 0;
};

/// Reserved: no answer carries it.
class PremiumCoreInfo : public Object {
public:
    int core_id = 0;
    int level = 0;
    int duration = 0;
    int faction = 0;
};

} // namespace Network
