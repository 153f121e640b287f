/*
 * Applies the answers that concern guilds to the player's data, by two routes. Ordinary packets
 * arrive as user data updates and find their handler in a table by packet ID; the handlers write
 * the server's values into `user` and report to analytics. Guild packets and guild data skip that
 * table: they are switched on directly and touch the guild name, local achievements and content
 * notices.
 */
#include "game/net/lobby/GuildPackets.h"
#include "game/net/packets/GuildRewardPackets.h"
#include "game/player/answers/Applier.h"
#include "game/player/guild/Data_Guild.h"

using namespace Network;

namespace {

struct Guild : Internal::Applier {
    void ClaimDailyMission(Packet_GuildDailyMission::Encrypted& answer) {
        user.SetActivityInfo(answer.activity);
        SetReward(answer);
        analytics.AddResource_Reward(answer.rewards, Reason::GuildDaily);
        analytics.DesignEvent(Event1::Guild, Event2::DailyMisstion, "On");
    }

    void TakeAttendanceReward(Packet_GuildAttendance::Encrypted& answer) {
        user.SetActivityInfo(answer.activity);
        SetReward(answer);
        analytics.AddResource_Reward(answer.rewards, Reason::GuildATDBox);
        analytics.DesignEvent(Event1::Guild, Event2::AttendReward, "On");
    }

    void TakeMissionReward(Packet_GuildMissionReward::Encrypted& answer) {
        user.SetActivityInfo(answer.activity);
        SetReward(answer);
        Track("guild_mission_Complete");
        analytics.AddResource_Reward(answer.rewards, Reason::GuildDailyBox);
        analytics.DesignEvent(Event1::Guild, Event2::PersonReward, "On");
    }

    // The answer carries new balances, not differences, so they simply overwrite the local ones.
    // Unlike the other three handlers, this one does not call `SetReward`; the rewards only go to
    // analytics.
    void Donate(Packet_GuildDonation::Encrypted& answer) {
        user.SetGuildCoin(answer.guild_coin);
        user.SetDiamond(answer.cash);
        user.SetGold(answer.gold);
        user.SetAchievementInfos(answer.updated_achievements);
        analytics.AddResource_Reward(answer.rewards, Reason::GuildDonation);
    }
};

// Each link is tested before the next is followed, so a failed cast, an answer without a response
// and a response without a guild all give false. A guild with an empty ID counts as none.
bool HasFoundGuild(const Ref<GuildPacket_LogIn>& signIn) {
    return signIn && signIn->Response && signIn->Response->Guild && !signIn->Response->Guild->guild_id.IsEmpty();
}

} // namespace

constinit const Internal::AnswerTable Internal::GuildAnswers = {
    {PacketID::GuildDailyMission, By<&Guild::ClaimDailyMission>},
    {PacketID::GuildAttendance, By<&Guild::TakeAttendanceReward>},
    {PacketID::GuildMissionReward, By<&Guild::TakeMissionReward>},
    {PacketID::GuildDonation, By<&Guild::Donate>},
};

void UserController::OnMessage_Guild(MessageID msgID, const Any& sender, const Any& data) {
    switch (msgID) {
    case MessageID::Response_Net_UserDataUpdate: return Internal::GuildAnswers.Apply(*this, data.As<Packet_Base>());
    case MessageID::Response_Net_Guild:
        // The cast gives null for data of another type, and `OnGuildAnswer` reads the request
        // without a check, so it must be stopped here.
        if (const auto request = data.As<GuildPacket_Base>()) OnGuildAnswer(request);
        return;
    // Data of another type leaves the name as it was. Otherwise the player's own entry in the
    // member list decides, not the presence of the guild.
    case MessageID::Event_Net_UpdateGuildData:
        // One who is expelled is sent the guild a last time.
        if (const auto guild = data.As<Data_Guild>())
            UserData->SetGuildName(guild->GetMemberData(UserData->UserId()) ? guild->Name : "");
        return;
    default: return;
    }
}

void UserController::OnGuildAnswer(const Ref<GuildPacket_Base>& request) {
    switch (request->PacketID) {
    case GuildPacketID::LogIn:
        if (!HasFoundGuild(request.As<GuildPacket_LogIn>())) return;
        // A login that found a guild is treated like the creation of one; a login without a guild
        // has returned above.
        [[fallthrough]];
    case GuildPacketID::Create:
        UpdateLocalAchievement(Type_Achievement::GuildJoin, 0);
        UpdateLocalAchievement(Type_Achievement::GuildVisit, 0);
        return SendMessage(MessageID::Call_ContentNotice_Update);
    case GuildPacketID::Leave:
    case GuildPacketID::Delete: return UserData->SetGuildName(nullptr);
    default: return;
    }
}
