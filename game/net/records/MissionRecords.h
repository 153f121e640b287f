/*
 * Holds plain records of mission progress and achievement counters, with no logic of their own;
 * numbers start at 0 and flags at false.
 */
#pragma once

#include "engine/object/List.h"

namespace Network {

class EventMissionInfo : public Object {
public:
    int mission_id = 0;
    int value = 0;
    bool completed = false;
};

/// The counters of one `Type_Achievement`.
class AchievementInfo : public Object {
public:
    int achievement_type = 0;
    int lifetime = 0;
    int daily = 0;
    int weekly = 0;
};

/// Reserved: no answer carries it.
class StatisticsInfo : public Object {
public:
    // One entry in spite of its name; the list itself is the achievement_list field below.
    struct Achievement_list : Object {
        int id = 0;
        int status = 0;
    };

    List<int> achievements;
    List<int> complete_achievements;
    List<int> daily_achievements;
    List<int> weekly_achievements;
    List<Ref<Achievement_list>> achievement_list;
};

} // namespace Network
