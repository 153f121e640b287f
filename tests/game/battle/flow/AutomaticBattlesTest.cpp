/*
 * Plays whole battles without a player's input and checks that they end in exactly one result. A
 * seed fixes the random stage, teams and rolls, so its number names a battle that can be played
 * again. PlaySeed sets up a stage battle and AnyDuel an arena one; both are handed to PlayOut,
 * which counts the results and writes a log. Further tests play set stages with the demo player's
 * team, or run the game from the lobby through results, restarts and an early exit.
 */
#include "engine/anim/Tween.h"
#include "engine/math/Random.h"
#include "engine/scene/Scenes.h"
#include "engine/task/Time.h"
#include "game/battle/arena/ArenaEntry.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/TimeManager.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "tests/support/Battle.h"
#include "tests/support/Fighting.h"
#include "tests/support/Frames.h"
#include "tests/support/Game.h"
#include "tests/support/Session.h"

using enum MessageID;

namespace {

template <class T>
Ref<T> AnyRow() {
    const auto rows = Table_Manager::Instance()->GetDataList<T>();
    return rows[Random::Range(0, rows.Count())];
}

/// One to four different characters, from far too weak for the stage to far too strong.
Ref<Data_Team_Zovurari> AnyTeam(int stageLevel) {
    List<int> ids;
    for (int slot = 0; slot < 4; ++slot) {
        const int id = AnyRow<Table_Character>()->id;
        ids.Add(ids.Contains(id) ? 0 : id);
    }
    // Halves are cut off and the upper bound is left out: stage level 10 gives 5 to 16, and level
    // 1 gives 0 to 2, where max lifts the 0 to 1.
    return TeamOf(ids, std::max(Random::Range(stageLevel / 2, stageLevel * 3 / 2 + 2), 1), Random::Range(0, 6));
}

/// Fells fighters in the middle of skills: their own, or with a blow or a projectile on its way to them.
class Mishaps : public MessageListener {
protected:
    void AddMessageListener() override { AddListener(Event_Battle_ActionSkill); }

    void OnMessage(MessageID, const Any&, const Any& data) override {
        const auto skill = data.As<Msg_BattleSkill>();
        const auto victim = Random::Range(0, 2) ? skill->Character : skill->Target;
        // Only a roll of 0 out of 0, 1 and 2 passes, so about one skill in three is followed by a
        // death.
        if (Random::Range(0, 3) > 0) return;
        After(victim, Random::Range(0.0f, 2.0f), Clock::Game, [victim] {
            victim->ForceDeath();
            victim->CheckDead();
        });
    }
};

/// Gives every skill and every change of health in the battle.
std::string PlayOut(Battle& battle, int seed) {
    // The two switches mix, so the six default seeds meet the four combinations: 1 and 5 are fast,
    // 2 and 4 plain, 6 has Mishaps and 3 has both.
    if (seed % 2) TimeManager::SetBaseSpeed(1.4f);
    if (seed % 3 == 0) battle.fighters->GetGameObject()->AddComponent<Mishaps>();
    battle.PlayOut();
    // The battle runs on past its result, so that a second result would still be counted below.
    StepSeconds(4);
    EXPECT_EQ(battle.bus.Count(Event_Battle_GameResult_Success) + battle.bus.Count(Event_Battle_GameResult_Failure), 1);
    EXPECT_EQ(battle.bus.Count(battle.ready ? Event_Battle_GameResult_Info : Event_PvPBattle_GameResult_Info), 1);
    EXPECT_EQ(Time::GetScale(), 1);

    // A skill opens a line, and the health changes delivered after it follow there, whatever
    // caused them. Skill 12 of rank 1 that takes 40 from fighter 3 reads "skill 12 at rank 1: 3
    // -40".
    std::string log;
    for (const auto& delivery : battle.bus.All()) {
        if (const auto skill = delivery.data.As<Msg_BattleSkill>())
            log += fmt::format("\nskill {} at rank {}:", skill->SkillData->ID(), skill->CardRank);
        if (const auto change = delivery.data.As<Msg_BattleCharacterHpVarianceInfo>())
            log += fmt::format(" {} {:+}", change->Target->ID(), change->Value);
    }
    return log;
}

std::string PlaySeed(int seed) {
    // Seeding comes before the stage is drawn. One roll more or fewer after it can turn the seed's
    // battle into another.
    Random::Seed(seed);
    const auto stage = AnyRow<Table_Stage>();
    SCOPED_TRACE(fmt::format("stage {}", stage->id));
    Battle battle(AnyTeam(stage->stage_level), stage->id);
    return PlayOut(battle, seed);
}

/// In the group arena it is the last match of a series.
Ref<Msg_BattlePvPReady> AnyDuel(const Ref<Data_User>& user, bool pvp3vs3) {
    const int level = Random::Range(1, 60);
    const auto team = AnyTeam(level);
    const auto enemy = AnyTeam(level);
    const auto duel = DuelOf(team, enemy, enemy->Power());
    if (!pvp3vs3) return duel;

    // The same allies fill the three matches, but only the last enemy team is replaced, since that
    // is the match to be played. One win and one loss after the reset leave the series level.
    const auto series = ArenaEntry::CreateReady(user, user->PvP3vs3Data->Enemies.First(), true);
    series->PvP3vs3AllyTeams = List<Ref<Data_Team_Zovurari>>::Filled(3, team);
    series->PvP3vs3EnemyTeams.Last() = duel->EnemyTeamData;
    ArenaSeries::Reset();
    for (const bool win : {true, false}) ArenaSeries::EndMatch(win, 30);
    return series;
}

/// `./test soak` asks for more.
int CountSeeds() {
    // Without the variable six seeds run. Text that is no number makes atoi give 0, and the Seeds
    // suite is then empty.
    const char* wanted = std::getenv("SOAK_BATTLES");
    return wanted ? std::atoi(wanted) : 6;
}

class AutomaticBattle : public testing::TestWithParam<int> {};

bool DemoPlayerWins(const Session& session, int stageID) {
    Random::Seed(stageID);
    Battle battle(session.User()->GetTeamByIndex(0), stageID);
    return battle.PlayOut();
}

class FirstWorld : public testing::TestWithParam<int> {};

} // namespace

TEST_P(AutomaticBattle, ReachesExactlyOneResult) {
    LogInOffline();
    AddSound();
    PlaySeed(GetParam());
}

TEST_P(AutomaticBattle, ReachesExactlyOneResultInAnArena) {
    const auto user = LogInOffline();
    AddSound();
    Random::Seed(GetParam());
    // Remainders 2 and 3 give the group arena. Seeds 1 to 4 are a fast duel, a plain series, a
    // fast series with Mishaps and a plain duel; 264 is a duel at normal speed with Mishaps.
    Battle battle(AnyDuel(user, GetParam() % 4 >= 2));
    PlayOut(battle, GetParam());
}

INSTANTIATE_TEST_SUITE_P(Seeds, AutomaticBattle, testing::Range(1, CountSeeds() + 1),
                         testing::PrintToStringParamName());

// In the arena of this seed a fighter falls while its awaken skill has the others hidden.
INSTANTIATE_TEST_SUITE_P(Found, AutomaticBattle, testing::Values(264), testing::PrintToStringParamName());

TEST(AutomaticBattles, TheSameSeedPlaysTheSameBattle) {
    LogInOffline();
    const std::string first = PlaySeed(2);
    // Two empty logs would be equal too, so the first must hold a skill.
    EXPECT_THAT(first, testing::HasSubstr("skill"));
    EXPECT_EQ(PlaySeed(2), first);
}

TEST_P(FirstWorld, IsWonByTheDemoPlayer) {
    const Session session;
    for (int stageID = GetParam(); stageID < GetParam() + 4; ++stageID)
        EXPECT_TRUE(DemoPlayerWins(session, stageID)) << stageID;
}

INSTANTIATE_TEST_SUITE_P(Stages, FirstWorld, testing::Values(1011, 1015, 1019), testing::PrintToStringParamName());

TEST(AutomaticBattles, TheDemoPlayerLosesFurtherOn) {
    const Session session;
    for (const int stageID : {3046, 50100}) EXPECT_FALSE(DemoPlayerWins(session, stageID)) << stageID;
}

TEST(AutomaticBattles, GoFromTheServersAnswerToItsRewardsAndRoundAgain) {
    Game game;
    game.PlayToLobby();
    // The count is a total since the start, as the bus is not cleared between battles: 1 after the
    // first, 2 after the second.
    const auto playOut = [&](int results) {
        Send(Event_Battle_AutoPlay, true);
        ASSERT_TRUE(StepWhileWaiting([&] { return game.bus.Count(Event_Battle_GameResult_NetInfo) == results; }, 60));
        const auto result = game.bus.Last(Event_Battle_GameResult_NetInfo).As<Msg_BattleResultNetInfo>();
        EXPECT_TRUE(result->ResultSuccess);
        EXPECT_GT(result->AcquiredGold, 0);
        EXPECT_EQ(result->CurrentUserData->Gold, result->SavedUserData->Gold + result->AcquiredGold);
        StepSeconds(5);
    };
    StartStage(game, 1011);
    playOut(1);

    Send(Call_Battle_Restart);
    ASSERT_TRUE(StepWhileWaiting([&] { return game.bus.Count(Call_Battle_LoadingEnd) == 2; }));
    playOut(2);

    // One that is given up at speed leaves nothing behind.
    Send(Call_Battle_Restart);
    ASSERT_TRUE(StepWhileWaiting([&] { return game.bus.Count(Call_Battle_LoadingEnd) == 3; }));
    TimeManager::SetBaseSpeed(1.4f);
    TimeManager::Pause();
    Send(Event_Battle_Click_Exit);
    WaitFor("LobbyScene");
    EXPECT_EQ(Time::GetScale(), 1);
    EXPECT_EQ(Scenes::FindComponents<BattleCharacter>(Search::IncludeInactive).Count(), 0);
}
