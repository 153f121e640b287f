/*
 * Checks teams of four slots that hold character ids: how empty or unknown slots are passed over,
 * how health and power are reckoned, who leads, and what is sent and copied. Tests that need real
 * characters take them from DemoPlayer; those about the lead work on bare ids.
 */
#include "game/player/teams/Data_Team_Enemy.h"
#include "game/player/teams/Data_Team_Zovurari.h"

#include "game/core/TextManager.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "tests/support/Players.h"

using testing::ElementsAre;

namespace {

// Reads the leader from the packet, so the tests see the id that the server would be sent.
int LeaderID(const Ref<Data_Team_Characters>& team) {
    return team->GetPacket()->Request->team->leader_hero_id;
}

TEST(Team, SkipsSlotsThatAreEmptyOrUnknown) {
    const auto player = DemoPlayer();
    const auto first = player->GetZovurari(1), second = player->GetZovurari(2);
    const auto team =
        New<Data_Team_Zovurari>(0, 2, List<Ref<Data_Character_Zovurari>>{first, nullptr, second, nullptr});
    EXPECT_THAT(team->ZovurariIDs, ElementsAre(1, 0, 2, 0));
    EXPECT_EQ(team->EnableZovurariCount(), 2);
    EXPECT_EQ(team->Leader(), second);

    // No character has the id 777, so slot 1 still yields null below. Slots -1 and 4 lie outside
    // the team, and setting them changes nothing.
    team->SetSlot(1, 777);
    for (const int outside : {-1, 4}) {
        team->SetSlot(outside, 3);
        EXPECT_FALSE(team->GetCharacterDataByIndex(outside));
        EXPECT_EQ(team->GetCharacterIDByIndex(outside), 0);
    }
    EXPECT_THAT(team->Zovuraris(), ElementsAre(first, nullptr, second, nullptr));

    const int before = team->Power();
    EXPECT_EQ(before, first->Power + second->Power);
    // Power is summed anew from the members at each call, so a raised level shows at once.
    first->Level += 5;
    EXPECT_GT(team->Power(), before);
}

TEST(Team, IsReadiedForTheKindOfBattle) {
    const auto player = DemoPlayer();
    const auto member = player->GetZovurari(1);
    const int hp = member->GetUIStat(Type_Attribution::HP);
    const auto team = New<Data_Team_Enemy>(1, List<Ref<Data_Character_Zovurari>>{nullptr, member}, 1234);
    // Both arena modes raise health to 1.7 times the plain value, give or take 1 for rounding.
    // PlayReady takes the raise back, so the second mode starts from the plain value too.
    for (const auto ready : {&Data_Team::PlayPvPReady, &Data_Team::PlayPvP3vs3Ready}) {
        ((*team).*ready)();
        EXPECT_NEAR(team->MaxHp(), hp * 1.7, 1);
        team->PlayReady();
        EXPECT_EQ(team->MaxHp(), hp);
    }
    member->CurrentHp -= 10;
    EXPECT_EQ(team->CurrentHp(), hp - 10);
    // An enemy team reports the power it was given, not the sum of its members.
    EXPECT_EQ(team->Power(), 1234);
}

TEST(Team, WithoutALeaderOneOfTheFormerSlotsLeads) {
    const auto own = New<Data_Team_Zovurari>(0, "", 0, List<int>{0, 12, 7, 0});
    EXPECT_EQ(LeaderID(own), 0);
    // Set without a leader looks at the slots from before the call: 12 is the first filled one of
    // 0, 12, 7, 0, and the new 5 is not considered.
    own->Set(0, "", 0, {5, 0, 0, 0});
    EXPECT_EQ(LeaderID(own), 12);

    const auto enemy = New<Data_Team_Enemy>(0, "", 7, false, List<int>{0, 12, 7, 0}, 0);
    // An enemy team takes the former first slot as it is, even when empty. The first Set therefore
    // gives 0 from 0, 12, 7, 0, and the second gives 5 from 5, 0, 0, 0.
    enemy->Set(0, "", 0, false, {5, 0, 0, 0});
    EXPECT_EQ(LeaderID(enemy), 0);
    enemy->Set(0, "", 0, false, {9, 0, 0, 0});
    EXPECT_EQ(LeaderID(enemy), 5);
}

TEST(Team, TheLeadPassesOnWhenTheLeaderLeaves) {
    const List<int> ids = {3, 12, 7, 9};
    const auto team = New<Data_Team_Zovurari>(0, "", 12, ids);
    // 99 is not in the team and 3 does not lead, so 12 keeps the lead. When 12 goes, the first
    // filled slot holds 7. After the last member has left, 7 remains as leader, with nobody to
    // follow.
    for (const auto& [leaving, leader] : {std::pair{99, 12}, {3, 12}, {12, 7}, {9, 7}, {7, 7}}) {
        team->RemoveZovurari(leaving);
        EXPECT_EQ(LeaderID(team), leader) << leaving;
    }
    EXPECT_THAT(team->ZovurariIDs, ElementsAre(0, 0, 0, 0));
    // The team empties slots of its own and leaves the caller's list alone.
    EXPECT_THAT(ids, ElementsAre(3, 12, 7, 9));
}

TEST(Team, IsSavedAndCopiedUnderTheNameThatIsShown) {
    TextManager::ChangeLanguage(TextManager::Language::EN, false);
    const auto team = New<Data_Team_Zovurari>(2);
    team->SetSlot(1, 4);
    team->SetLeader(4);
    // Packet and copy are made before slot 0 is filled, so neither may show the 5.
    const auto packet = team->GetPacket();
    const auto copy = team->Copy();
    team->SetSlot(0, 5);
    // The shown name is the index plus one, "Team 3" for 2. The copy took the name itself, so a
    // new index does not alter it.
    copy->Index = 0;

    EXPECT_EQ(packet->RequestJsonText(),
              R"({"index":2,"team":{"name":"Team 3","hero_ids":[0,4,0,0],"leader_hero_id":4,"attack_power":0}})");
    EXPECT_EQ(copy->Name(), "Team 3");
    EXPECT_THAT(copy->ZovurariIDs, ElementsAre(0, 4, 0, 0));
}

} // namespace
