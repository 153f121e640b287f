/*
 * Describes the guild calls that pay rewards: daily missions, attendance, the mission reward and
 * donations. Each one is a POST, and where a specific mission or donation is meant, its id goes
 * into the path and not into a body. The answers bring the list of rewards along with the values
 * that changed, and they are empty of any object until Response is filled.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/MissionRecords.h"
#include "game/net/records/UserInfoRewardRelated.h"
#include "game/net/records/UserRecords.h"

namespace Network {

class Packet_GuildDailyMission : public Packet<Packet_GuildDailyMission> {
public:
    struct Encrypted : UserInfoRewardRelated {
        int guild_exp = 0;
        List<Ref<RewardInfo>> rewards;
        Ref<UserActivityInfo> activity = New<UserActivityInfo>();
    };

    // The id is read from the parameter because the base, which needs the path, is built before
    // GuildDailyMissionId. An id of 3 gives "/missions/daily-guild/3".
    explicit Packet_GuildDailyMission(int guildDailyMissionId)
        : Packet(PacketID::GuildDailyMission, "POST", PathWith("/missions/daily-guild/{}", guildDailyMissionId)),
          GuildDailyMissionId(guildDailyMissionId) {}

    int GuildDailyMissionId;
    Ref<Encrypted> Response;
};

class Packet_GuildAttendance : public Packet<Packet_GuildAttendance> {
public:
    // Shared by alias with Packet_GuildMissionReward. It has no guild_exp, unlike the daily
    // mission and donation answers.
    struct Encrypted : UserInfoRewardRelated {
        Ref<UserActivityInfo> activity = New<UserActivityInfo>();
        List<Ref<RewardInfo>> rewards;
    };

    Packet_GuildAttendance() : Packet(PacketID::GuildAttendance, "POST", "/guild/attendance") {}
    Ref<Encrypted> Response;
};

class Packet_GuildMissionReward : public Packet<Packet_GuildMissionReward> {
public:
    using Encrypted = Packet_GuildAttendance::Encrypted;

    Packet_GuildMissionReward() : Packet(PacketID::GuildMissionReward, "POST", "/guild/mission-reward") {}
    Ref<Encrypted> Response;
};

class Packet_GuildDonation : public Packet<Packet_GuildDonation> {
public:
    // Derives from plain Object, so the balances are listed here one by one. Each starts at 0,
    // which cannot be told from a balance that was missing in the answer.
    struct Encrypted : Object {
        List<Ref<RewardInfo>> rewards;
        int cash = 0;
        int gold = 0;
        int guild_exp = 0;
        int guild_coin = 0;
        List<Ref<AchievementInfo>> updated_achievements;
    };

    explicit Packet_GuildDonation(int guildDonationId)
        : Packet(PacketID::GuildDonation, "POST", PathWith("/guild/donations/{}", guildDonationId)),
          GuildDonationId(guildDonationId) {}

    int GuildDonationId;
    Ref<Encrypted> Response;
};

} // namespace Network
