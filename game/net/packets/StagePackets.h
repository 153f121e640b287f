/*
 * Describes the calls that list, start, sweep and finish stages. A constructor hands the base its
 * id, HTTP method and path; the caller then fills Request, where the packet has one, and reads
 * Response once the answer is in. Request exists from construction, whereas Response is given no
 * object here. The stage id travels in the path and is not a field of the body.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/UserInfoRewardRelated.h"
#include "game/net/records/WorkshopRecords.h"
#include "game/net/records/WorldRecords.h"

namespace Network {

class Packet_StageInfo : public Packet<Packet_StageInfo> {
public:
    struct Encrypted : Object {
        List<Ref<StageInfo>> stages;
    };

    Packet_StageInfo() : Packet(PacketID::StageInfo, "GET", "/stage/v1") {}
    Ref<Encrypted> Response;
};

class Packet_StageStart : public Packet<Packet_StageStart> {
public:
    struct Request_StageStart : Packet_Base::Request {
        int team_index = 0;
    };
    struct Encrypted : Object {
        int heart = 0;
        int heart_next_regen_seconds = 0;
        int team_index = 0;
        Ref<StageInfo> stage = New<StageInfo>();
    };

    // The path is built from the argument, so assigning StageId later does not redirect the call;
    // another stage needs a new packet. Stage 12, for example, gives /stage/v1/12.
    explicit Packet_StageStart(int stageId)
        : Packet(PacketID::StageStart, "POST", PathWith("/stage/v1/{}", stageId)), StageId(stageId) {}

    int StageId;
    Ref<Request_StageStart> Request = New<Request_StageStart>();
    Ref<Encrypted> Response;
};

/// Sweeps a stage.
class Packet_StageQuick : public Packet<Packet_StageQuick> {
public:
    struct Request_StageQuick : Packet_Base::Request {
        // Optional, unlike the plain index of the start request, so that "no team given" stays
        // distinct from team 0.
        std::optional<int> team_index;
    };
    struct Encrypted : UserInfoRewardRelated {
        Ref<StageInfo> stage = New<StageInfo>();
        Ref<StageResult> stage_result = New<StageResult>();
        // From here to daily_play_event_stage an empty optional means that no value was set, which
        // is not the same as 0. Test each one before copying it over a held value.
        std::optional<int> level;
        std::optional<int> exp;
        std::optional<int> max_heart;
        std::optional<int> astron_pass;
        std::optional<int> astron_progress;
        std::optional<int> point;
        std::optional<int> daily_point;
        std::optional<int> daily_play_guild_stage;
        std::optional<int> daily_play_event_stage;
        List<Ref<ResearchHeroInfo>> research_heroes;
    };

    explicit Packet_StageQuick(int stageId)
        : Packet(PacketID::StageQuick, "POST", PathWith("/stage/v1/{}/quick", stageId)), StageId(stageId) {}

    int StageId;
    Ref<Request_StageQuick> Request = New<Request_StageQuick>();
    Ref<Encrypted> Response;
};

class Packet_StageComplete : public Packet<Packet_StageComplete> {
public:
    struct Skills : Object {
        std::optional<int> skill_id;
        std::optional<int> count;
    };
    struct Request_StageComplete : Packet_Base::Request {
        std::optional<int> star;     // 1 for a victory, 0 for a defeat
        std::optional<int> playtime; // seconds
        String token = "";           // filled in by the transport
        List<Ref<Skills>> skills;
        std::optional<int> final_skill_id;
        Map<String, Any> custom; // the statistics of the battle
    };
    // Inherits the sweep's answer, so a field added there appears here as well, and the sweep's
    // class has to stay declared above this one.
    struct Encrypted : Packet_StageQuick::Encrypted {
        std::optional<int> tower_level;
        std::optional<int> tower_attack_power;
    };

    explicit Packet_StageComplete(int stageId)
        : Packet(PacketID::StageComplete, "POST", PathWith("/stage/v1/{}/complete", stageId)), StageId(stageId) {}

    int StageId;
    Ref<Request_StageComplete> Request = New<Request_StageComplete>();
    Ref<Encrypted> Response;
};

} // namespace Network
