/*
 * Checks that a guild works out its level from total experience, and that each record it receives
 * replaces its member lists and roles as a whole.
 */
#include "game/player/guild/Data_Guild.h"

#include "engine/types/Json.h"
#include "game/net/records/GuildRecords.h"
#include "game/player/guild/Data_GuildUser.h"
#include "game/tables/GuildTables.h"
#include "tests/support/Tables.h"

namespace {

TEST(Guild, ItsLevelFollowsItsExperience) {
    SetTable<Table_Guild_exp>({"level,guild_total_exp", "1,100", "2,300", "3,600"});
    const auto guild = New<Data_Guild>();
    // Each row holds the total at which its level ends: 99 is still level 1 and 100 already level
    // 2. Beyond the last row the last level stays.
    for (const auto& [exp, level] : {std::pair{0, 1}, {99, 1}, {100, 2}, {599, 3}, {9000, 3}}) {
        guild->SetTotalExp(exp);
        EXPECT_EQ(guild->Level(), level) << exp;
    }
    SetTable<Table_Guild_exp>({"level"});
    // The level is looked up on each call, so swapping the table changes it without setting the
    // experience again.
    EXPECT_EQ(guild->Level(), 0);
}

TEST(Guild, KnowsWhoIsInItAsOfTheLastRecord) {
    // Fixes the present and a nine-hour offset: 10:00 UTC reads as 19:00, and an unreadable time
    // can be compared with Now.
    WallClock::Set(DateTime::FromParts(2025, 3, 2), TimeSpan::FromHours(9));
    const auto guild = New<Data_Guild>();
    guild->Set(Json::Read<Network::GuildInfo>(R"({"owner_id":"ash", "managers":["elm","gone"],
        "members":[{"user_id":"ash","updated_at":"2025-03-01T10:00:00Z"}, {"user_id":"elm","updated_at":"lately"}],
        "waiting_members":[{"user_id":"fir"}]})"));
    // A manager must be named in managers and also be a member, so gone yields nothing, and
    // neither does the owner ash.
    EXPECT_EQ(guild->GetManagerData("elm"), guild->Members[1]);
    EXPECT_FALSE(guild->GetManagerData("ash"));
    EXPECT_FALSE(guild->GetManagerData("gone"));
    EXPECT_FALSE(guild->GetMemberData("fir"));
    EXPECT_TRUE(guild->GetWaitingMemberData("fir"));
    EXPECT_EQ(guild->GetMemberData("ash")->LastTime(), DateTime::FromParts(2025, 3, 1, 19));
    EXPECT_EQ(guild->GetMemberData("elm")->LastTime(), DateTime::Now());

    // The second record names no managers or waiting members, so both are cleared while elm
    // remains a plain member.
    guild->Set(Json::Read<Network::GuildInfo>(R"({"members":[{"user_id":"elm"}]})"));
    EXPECT_EQ(guild->Members.Count(), 1);
    EXPECT_FALSE(guild->GetManagerData("elm"));
    EXPECT_FALSE(guild->GetWaitingMemberData("fir"));
}

} // namespace
