/*
 * Describes the calls on the player's own account: the daily check, name and profile, teams,
 * tutorials, advertisements and balance corrections. The paths here are fixed, so whatever varies
 * goes into the Request object, which is allocated with the packet and must be filled before
 * sending. Response starts without an object. Most answers have a nested type of their own, but
 * two packets use a shared record directly.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/AccountInfo.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/TeamInfo.h"
#include "game/net/records/UserInfoRewardRelated.h"
#include "game/net/records/UserRecords.h"
#include "game/net/records/WorldRecords.h"

namespace Network {

// Takes no request fields; one call brings back a broad snapshot of the account. The counters are
// plain integers starting at 0, so a counter missing from the answer looks the same as a real 0,
// unlike the optionals in the answer to a sweep.
class Packet_UserCheckDaily : public Packet<Packet_UserCheckDaily> {
public:
    struct Encrypted : Object {
        int heart = 0;
        int heart_next_regen_seconds = 0;
        List<Ref<ItemInfo>> items;
        List<Ref<WorldInfo>> worlds;
        int ticket = 0;
        int ticket2 = 0;
        int astron_pass = 0;
        int daily_point = 0;
        int daily_play_guild_stage = 0;
        int daily_play_event_stage = 0;
        int s_pass_point = 0;
        List<int> s_pass_reward_ids;
        List<int> s_pass_premium_reward_ids;
        List<Ref<SubscriptionInfo>> subscriptions;
        Ref<UserActivityInfo> activity = New<UserActivityInfo>();
        Ref<UserRankingInfo> ranking = New<UserRankingInfo>();
        int gift_count = 0;
    };

    Packet_UserCheckDaily() : Packet(PacketID::UserCheckDaily, "POST", "/user/check-daily") {}
    Ref<Encrypted> Response;
};

class Packet_Name : public Packet<Packet_Name> {
public:
    struct Request_Name : Packet_Base::Request {
        String name = "";
    };
    struct Encrypted : Object {
        // The answer has its own copy of the name, so a caller can show what came back instead of
        // the text it sent.
        String name = "";
    };

    Packet_Name() : Packet(PacketID::Name, "POST", "/user/name") {}

    Ref<Request_Name> Request = New<Request_Name>();
    Ref<Encrypted> Response;
};

class Packet_ProfileHero : public Packet<Packet_ProfileHero> {
public:
    struct Request_ProfileHero : Packet_Base::Request {
        // A hero id, not a position in a list. The default 0 is sent as it stands if the caller
        // forgets to set it.
        int profile_hero_id = 0;
    };
    struct Encrypted : Object {
        int profile_hero_id = 0;
    };

    Packet_ProfileHero() : Packet(PacketID::ProfileHero, "POST", "/user/profile/hero") {}

    Ref<Request_ProfileHero> Request = New<Request_ProfileHero>();
    Ref<Encrypted> Response;
};

class Packet_ProfileMessage : public Packet<Packet_ProfileMessage> {
public:
    struct Request_ProfileMessage : Packet_Base::Request {
        String profile_message = "";
    };
    struct Encrypted : Object {
        String profile_message = "";
    };

    Packet_ProfileMessage() : Packet(PacketID::ProfileMessage, "POST", "/user/profile/message") {}

    Ref<Request_ProfileMessage> Request = New<Request_ProfileMessage>();
    Ref<Encrypted> Response;
};

class Packet_Team : public Packet<Packet_Team> {
public:
    struct Request_Team : Packet_Base::Request {
        // Says which team is being stored. The answer holds a list of teams and not just the one
        // sent, so look the team up there instead of expecting a single record.
        int index = 0;
        Ref<TeamInfo> team = New<TeamInfo>();
    };
    struct Encrypted : Object {
        List<Ref<TeamInfo>> teams;
    };

    Packet_Team() : Packet(PacketID::Team, "POST", "/user/team") {}

    Ref<Request_Team> Request = New<Request_Team>();
    Ref<Encrypted> Response;
};

class Packet_UserTutorials : public Packet<Packet_UserTutorials> {
public:
    struct Request_UserTutorials : Packet_Base::Request {
        // The full set goes out each time, not just the newest entry. With 1 and 2 done, finishing
        // 3 means sending 1, 2 and 3; sending 3 alone would claim that the others are not done.
        List<int> tutorials; // all that are done
    };
    struct Encrypted : Object {
        List<int> tutorials;
    };

    Packet_UserTutorials() : Packet(PacketID::UserTutorials, "PUT", "/user/tutorials") {}

    Ref<Request_UserTutorials> Request = New<Request_UserTutorials>();
    Ref<Encrypted> Response;
};

// Reports one step of one tutorial, while the packet above sends the list of finished ones. The
// default action 0 is none of the listed values, so it must be set: completing tutorial 3 after 45
// seconds is tutorial_id 3, action 2, duration 45. The answer is an AccountInfo, whose code is 0
// on success.
class Packet_NimblaTutorialFlow : public Packet<Packet_NimblaTutorialFlow> {
public:
    struct Request_NimblaTutorialFlow : Packet_Base::Request {
        int tutorial_id = 0;
        int action = 0;   // 1 start, 2 complete, 3 skip
        int duration = 0; // seconds
    };

    Packet_NimblaTutorialFlow() : Packet(PacketID::NimblaTutorialFlow, "POST", "/user/tutorialset") {}

    Ref<Request_NimblaTutorialFlow> Request = New<Request_NimblaTutorialFlow>();
    Ref<AccountInfo> Response;
};

// Sends no fields of its own, and the activity record is all that its answer type holds.
class Packet_UserAdvertisement : public Packet<Packet_UserAdvertisement> {
public:
    struct Encrypted : Object {
        Ref<UserActivityInfo> activity = New<UserActivityInfo>();
    };

    Packet_UserAdvertisement() : Packet(PacketID::UserAdvertisement, "POST", "/user/advertisement") {}
    Ref<Encrypted> Response;
};

/// A developer's correction of a balance.
class Packet_UserEmergency : public Packet<Packet_UserEmergency> {
public:
    // The three fields have the same meaning as in a RewardInfo, except that the amount is a
    // signed change: -50 takes 50 away.
    struct Request_UserEmergency : Packet_Base::Request {
        int type = 0; // an ID_Currency
        int id = 0;
        int amount = 0; // may be negative
    };

    Packet_UserEmergency() : Packet(PacketID::UserEmergency, "POST", "/user/emergency") {}

    Ref<Request_UserEmergency> Request = New<Request_UserEmergency>();
    Ref<UserInfoRewardRelated> Response;
};

} // namespace Network
