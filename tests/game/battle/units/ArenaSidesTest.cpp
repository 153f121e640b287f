/*
 * Builds a small arena from a template and sends it a match of several teams, to check which teams
 * are placed and how the fight finishes. The fighters and the bus log must exist before the ready
 * message is sent, and the number of the current match must be stored by then, since it decides
 * which pair of teams appears.
 */
#include "engine/task/Time.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/UIStateInfoManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/teams/Data_Team_Enemy.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "tests/support/Battle.h"
#include "tests/support/Frames.h"
#include "tests/support/Session.h"
#include "tests/support/Templates.h"

using enum MessageID;

TEST(ArenaSides, TheTeamsOfTheCurrentMatchFaceEachOtherUntilOneIsDown) {
    LogInOffline();
    const auto fighters = Instantiate(TemplateFrom(R"({
        "+Stage": { "template": "Battle/Stage" },
        "+Fighters": { "BattleCharacterController_PvP": { "Ally": "Left", "Enemy": "Right", "Monster": null } },
        "+Left": { "look": "LeftTeam", "BattleCharacterTeam_Zovurari": { "CardController": null } },
        "+Right": { "look": "RightTeam", "BattleCharacterTeam_Enemy": { "CardController": null } },
    })"))
                              ->GetComponentInChildren<BattleCharacterController>();

    const auto ready = New<Msg_BattlePvPReady>();
    ready->MapName = "Map_Arena";
    ready->PvP3vs3 = true;
    // Adds two matches, with allies 1 and 5 against teams that end in 3 and 7. The 0 leaves the
    // middle place of the enemy team empty.
    for (const int first : {1, 5}) {
        ready->PvP3vs3AllyTeams.Add(TeamOf({first}, 10));
        ready->PvP3vs3EnemyTeams.Add(New<Data_Team_Enemy>(2, TeamOf({2, 0, first + 2}, 10)->Zovuraris(), 1000));
        ready->PvP3vs3AllyTeams.Last()->PlayPvP3vs3Ready();
        ready->PvP3vs3EnemyTeams.Last()->PlayPvP3vs3Ready();
    }
    // Matches count from 0, so 1 means the second: ally 5 against the team that ends in 7.
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::PvP3vs3_Play, 1);
    const BusLog bus;
    Send(Call_PvPBattle_Ready, ready);
    StepFrames(2);

    const auto opponents = fighters->GetCharacterList(CharacterGroupID::Enemy);
    EXPECT_EQ(fighters->GetAllyList().First()->Data->ID(), 5);
    EXPECT_EQ(opponents.Last()->Data->ID(), 7);
    // The name keeps the place in the team, so the empty middle leaves a gap before Enemy2.
    EXPECT_EQ(opponents.Last()->GetGameObject()->GetName(), "Enemy2");
    EXPECT_TRUE(opponents.First()->IsLeader && opponents.First()->IsFlip());

    // Damage equal to full health brings down each opponent and so starts the finish.
    for (const auto& opponent : opponents) opponent->Damage_Apply_PvPDot(opponent->MaxHp());
    StepSeconds(1);
    EXPECT_EQ(bus.Last(Event_Battle_BeginFinishAction), Any(true));
    // The finish plays in slow motion, and normal speed must be back once it has ended.
    EXPECT_FLOAT_EQ(Time::GetScale(), 0.1f);
    StepSeconds(2);
    EXPECT_EQ(bus.Count(Event_Battle_EndFinishAction), 1);
    EXPECT_EQ(Time::GetScale(), 1);
}
