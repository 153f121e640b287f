/*
 * Maps a packet id to fixed JSON text that can be read like a server answer, with the longer texts
 * held as constants and the short ones written at their case.
 */
#include "game/net/SampleAnswers.h"

namespace {

constexpr const char* Player = R"({
    "user_id": "sample", "name": "Wanderer", "level": 1, "profile_hero_id": 1,
    "gold": 10000, "cash": 300, "pcash": 0, "ticket": 5, "ticket2": 3,
    "heart": 60, "max_heart": 60, "heart_regen_interval": 300, "heart_regen_amount": 1, "heart_next_regen_seconds": 300,
    "teams": [{"hero_ids": [1, 2, 0, 0], "leader_hero_id": 1}],
    "worlds": [{"world_id": 1, "building_counts": [0, 0, 0, 0], "eta": -1}]
})";

// These are heroes 1 and 2, the ones that the team in `Player` names, so the two texts must change
// together.
constexpr const char* Party = R"({"heroes": [
    {"hero_id": 1, "level": 1, "max_level": 20, "max_equip_level": 5, "skill_levels": [1, 1, 1], "equips": [{}, {}]},
    {"hero_id": 2, "level": 1, "max_level": 20, "max_equip_level": 5, "skill_levels": [1, 1, 1], "equips": [{}, {}]}
]})";

} // namespace

String SampleAnswers::Find(Network::PacketID id) {
    using enum Network::PacketID;
    switch (id) {
    case Login: return Player;
    case Heroes: return Party;
    case StageInfo: return R"({"stages":[{"stage_id":1011,"play":1,"victory":1}]})";
    case GameEvents: return R"({"game_events":[]})";
    case EventMissions: return R"({"event_missions":[]})";
    case GetVaults: return R"({"vaults":[]})";
    // An empty object is still an answer, unlike the null below, which says that there is no
    // sample.
    case Notices:
    case UserAttendances:
    case Achievements: return "{}";
    default: return nullptr;
    }
}
