/*
 * Plays stage battles step by step through messages and checks what comes back, in which order and
 * how often. A typical test builds a Battle, advances it to a chosen message, sends the player's
 * cards or forces a death, and reads the battle's bus record. Counts are totals for the battle
 * unless a Clear stands before them. The later tests cover leaving, restarting, statistics and a
 * story battle, which puts the flow together without a Battle.
 */
#include "engine/scene/Transform.h"
#include "engine/task/Time.h"
#include "engine/types/Json.h"
#include "engine/ui/Pointer.h"
#include "game/battle/Type_Battle.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/flow/BattleStageController.h"
#include "game/battle/flow/BattleStageScene.h"
#include "game/battle/flow/BattleStateMgr.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/messages/Msg_BattleStaistics.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/TimeManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/scenes/SceneName.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/Data_User.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/StoryTables.h"
#include "tests/support/Battle.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Session.h"

using enum MessageID;
using testing::ElementsAre;
using Key = UIStateInfoManager::Key;

namespace {

constexpr int TwoWaves = 1011;

// The poison works later in the turn and not on sending: a test that clears the record after this
// call still sees the wave fall.
void Poison(const List<Ref<BattleCharacter>>& victims, const Ref<BattleCharacter>& caster) {
    for (const auto& victim : victims)
        Send(Call_Battle_SetCharacterContition,
             New<Msg_BattleCharacterCondition_Dot>("", Type_Condition::poison_dot, victim, caster, 1000000, false, 2,
                                                   ""));
}

// An empty list is a valid choice that passes the turn without a skill.
void Play(const List<Ref<Data_Card>>& cards) {
    const auto selection = New<Msg_BattleSeletAllSkillCards>();
    selection->GroupID = CharacterGroupID::Ally;
    selection->SelectionCardList = cards;
    Send(Event_Battle_SelectAllSkillCards, selection);
}

void Fell(const Battle& battle, int group) {
    for (const auto& fighter : battle.fighters->GetCharacterList(group)) fighter->ForceDeath();
}

// Gives the frame of the first delivery, whatever came later. The message must have been
// delivered, as the found position is read without a check.
int FrameOf(const Battle& battle, MessageID id) {
    return std::ranges::find(battle.bus.All(), id, &BusLog::Delivery::id)->frame;
}

// Order and repeats are kept: A, B, C, A filtered by A and C gives A, C, A. A match with a list
// thus shows that its messages came in that order and once each.
std::vector<MessageID> Only(const Battle& battle, const List<MessageID>& ids) {
    auto found = battle.bus.Ids();
    std::erase_if(found, [&](MessageID id) { return !ids.Contains(id); });
    return found;
}

Ref<Network::Packet_StageStart> LastStart(const Battle& battle) {
    return battle.bus.Last(Request_Net_Packet).As<Network::Packet_StageStart>();
}

class StageFlow : public testing::Test {
protected:
    Ref<Data_User> user = LogInOffline();
};

} // namespace

TEST_F(StageFlow, SidesTakeTurnsWithTheirPauses) {
    Battle battle(TeamOf({3}, 20), TwoWaves);
    battle.PlayToPlayersTurn();
    // The two sides stand as mirror images about x = 22.4, so their positions add up to twice
    // that.
    EXPECT_NEAR(battle.fighters->GetTeamPos(CharacterGroupID::Ally).x +
                    battle.fighters->GetTeamPos(CharacterGroupID::Monster).x,
                2 * 22.4f, 0.001f);
    Play({});
    battle.PlayToPlayersTurn();
    StepFrames();

    EXPECT_THAT(battle.bus.Payloads(Event_Battle_BeginTeamTurn), ElementsAre(2, 8, 2));
    EXPECT_THAT(battle.bus.Payloads(Event_Battle_BeginTeamTurnNumber), ElementsAre(1, 2, 3));
    // A side gets its new cards at the end of its own turn, so three turns show two deals; the
    // third turn is still open. The deal that opens a wave is a message of its own.
    EXPECT_THAT(battle.bus.Payloads(Event_Battle_BeginCardIssue), ElementsAre(2, 8));
    // At 60 frames a second the pauses last half a second and one second, give or take two frames.
    EXPECT_NEAR(FrameOf(battle, Event_Battle_EndTeamTurn) - FrameOf(battle, Event_Battle_EndTeamAction), 30, 2);
    EXPECT_NEAR(FrameOf(battle, Event_Battle_BeginCardIssue) - FrameOf(battle, Event_Battle_EndTeamTurnCheckMacroEnd),
                60, 2);
}

TEST_F(StageFlow, APoisonedWaveGivesWayToTheNextWithoutAStrayDeal) {
    Battle battle(TeamOf({1, 2}, 10), TwoWaves);
    battle.PlayToPlayersTurn();
    const auto hero = battle.Ally(0);
    // With 1 point left, the healing between waves can be read off below: a tenth of the maximum,
    // rounded up, so a maximum of 95 gives 1 + 10 = 11.
    hero->Data->CurrentHp = 1;
    Poison(battle.fighters->GetCharacterList(CharacterGroupID::Monster), hero);
    battle.bus.Clear();
    Play({});
    battle.PlayToPlayersTurn();

    // The list is both the filter and the expected order, so a step that is repeated or out of
    // place fails the test.
    const List<MessageID> steps = {Event_Battle_AllMonsterDead,   Event_Battle_StagePhaseEnd,  Event_Battle_MonsterTeam,
                                   Event_Battle_StagePhaseNumber, Event_Battle_EnterLastPhase, Event_Battle_Encounter,
                                   Call_Battle_FirstCardIssue,    Event_Battle_BeginTeamTurn};
    EXPECT_THAT(Only(battle, steps), testing::ElementsAreArray(steps));
    EXPECT_THAT(Only(battle, {Event_Battle_BeginCardIssue, Call_Battle_ActionLeaderSkill, Event_Battle_Start}),
                testing::IsEmpty());
    EXPECT_EQ(hero->CurrentHp(), 1 + (hero->MaxHp() + 9) / 10);
}

TEST_F(StageFlow, AWaveThatFallsAfterTheLastCardIsNoticed) {
    Battle battle(TeamOf({1, 2}, 10), TwoWaves);
    battle.PlayToPlayersTurn();
    Play({});
    battle.PlayUntil(Event_Battle_EndTeamAction);
    // The wave falls when the action is already over, so a check later in the turn has to find it.
    // With no BeginCardIssue, the turn was cut short before its deal.
    Fell(battle, CharacterGroupID::Monster);
    battle.PlayToPlayersTurn();
    EXPECT_THAT(battle.bus.Payloads(Event_Battle_StagePhaseNumber), ElementsAre(1, 2));
    EXPECT_EQ(battle.bus.Count(Event_Battle_BeginCardIssue), 0);
}

TEST_F(StageFlow, CardsLeftOverFillTheGaugeAndTheServerHearsOfTurnsAndFallen) {
    Battle battle(TeamOf({1, 2, 7}, 60), TwoWaves);
    battle.PlayToPlayersTurn();
    const auto hero = battle.Ally(0);
    const auto card = [&] { return New<Data_Card>(hero, hero->Data->GetSkillDataByIndex(0)); };
    battle.Ally(2)->ForceDeath();
    StepSeconds(2);
    hero->ResetAwakenPoint();
    Play({card(), card(), card()});
    battle.PlayUntil(Event_Battle_ActionSkill);
    // Falling with the first skill, the wave leaves two of the three cards unplayed. The gauge
    // still reaches 3, so the cards left over count towards it.
    Fell(battle, CharacterGroupID::Monster);
    battle.PlayUntil(Battle_NextPhase);
    EXPECT_EQ(battle.bus.Count(Event_Battle_ActionSkill), 1);
    EXPECT_EQ(hero->AwakenGage, 3);

    ASSERT_TRUE(battle.PlayOut());
    const auto record = BattleStateMgr::Instance()->s_DictStage;
    EXPECT_THAT(record.Keys(), ElementsAre("round_num", "during_time", "card_failure"));
    // A phase lists the ids of its fallen with a trailing comma, and 0 stands for nobody; 7 is the
    // third ally, felled above. The turns of phase two depend on the fight and are left open
    // below.
    EXPECT_EQ(Json::Write(record["card_failure"]), R"({"phase1":"[7,]","phase2":"[0,]"})");
    EXPECT_THAT(Json::Write(record["round_num"]).Str(), testing::StartsWith(R"({"phase1":"1","phase2":)"));
}

TEST_F(StageFlow, WhenBothSidesFallBeforeTheLastWaveTheBattleIsLost) {
    Battle battle(TeamOf({1}, 10), TwoWaves);
    battle.PlayToPlayersTurn();
    // Poisoning the allies as well lets both sides fall in the first wave. The loss takes
    // precedence, and no second wave is called.
    Poison(battle.fighters->GetAllCharacterList(), battle.Ally(0));
    Play({});
    EXPECT_FALSE(battle.PlayOut());
    EXPECT_THAT(battle.bus.Payloads(Event_Battle_StagePhaseNumber), ElementsAre(1));

    // A success that comes after the loss must neither add a second result nor turn the first into
    // a win.
    Send(Event_Battle_GameResult_Success);
    StepSeconds(1);
    ASSERT_EQ(battle.bus.Count(Event_Battle_GameResult_Info), 1);
    EXPECT_FALSE(battle.bus.Last(Event_Battle_GameResult_Info).As<Msg_BattleResultInfo>()->Win);
}

TEST_F(StageFlow, AStageWithoutMonstersLeadsBackToTheLobby) {
    ExpectError("UpdateWave _phase:1");
    Battle battle(TeamOf({1}, 10),
                  New<Data_Stage>(424242, "Map_Forest", "ai_pve_enemy_base", 0, 1, 1, 0, Type_Stage::Beginner));
    battle.PlayUntil(Call_Scene_Load);
    EXPECT_EQ(battle.bus.Count(Event_Battle_GameResult_Info), 0);
}

TEST_F(StageFlow, AMissingFigureGraphOrFilmHoldsNothingUp) {
    AllowMissingContent();
    const auto team = TeamOf({1, 2}, 5);
    const auto broken = team->Zovuraris().First();
    // The awaken film's name is built from this key, hence movie_awaken_nobody among the errors
    // expected below.
    broken->TableData->image_key = "nobody";
    const auto card = [&](const Battle& battle, int skill) {
        return New<Data_Card>(battle.Ally(0), broken->GetSkillDataByIndex(skill));
    };
    ExpectError("Data_Skill NULL");
    broken->GetSkillDataByIndex(1)->SetSkillID(424242);
    Battle battle(team, TwoWaves);
    battle.PlayToPlayersTurn();
    // The monster has to outlast three skills. If the wave fell earlier, the remaining cards would
    // go unplayed and the count of three EndTurn would not be reached.
    battle.Monster(0)->Data->SetCurrentStat(Type_Attribution::Resist, 1000000000);

    ExpectError("EnableSkill:");
    ExpectError("movie_awaken_nobody");
    Play({card(battle, 0), card(battle, 1), card(battle, 2)});
    battle.PlayUntil(Event_Battle_EndTeamAction);
    EXPECT_EQ(battle.bus.Count(Event_Battle_EndTurn), 3);
}

TEST_F(StageFlow, LeavingSaysWhereTheLobbyShouldOpen) {
    const std::pair<int, Type_Battle> cases[] = {
        {1011, Type_Battle::Stage},     {20001, Type_Battle::Ether}, {30001, Type_Battle::Treasure},
        {40001, Type_Battle::Fountain}, {50001, Type_Battle::Tower}, {70001, Type_Battle::GuildRequest},
    };
    for (const auto& [stageID, type] : cases) {
        SCOPED_TRACE(stageID);
        Battle battle(TeamOf({1}, 10), stageID);
        battle.PlayToPlayersTurn();
        Send(Event_Battle_Click_Exit);
        // The exit comes first, so this result must bring neither a second scene load nor a result
        // screen.
        Send(Event_Battle_GameResult_Failure);
        StepFrames(3);
        EXPECT_EQ(battle.bus.Count(Call_Scene_Load), 1);
        EXPECT_EQ(battle.bus.Count(Call_UI_Push), 0) << "no result behind the curtain";
        EXPECT_EQ(UIStateInfoManager::GetInfo(Key::Battle_Type), Any(type));
        EXPECT_EQ(UIStateInfoManager::GetInfo(Key::Battle_StageInfo).As<Data_Stage>()->StageID, stageID);
    }
}

TEST_F(StageFlow, ARestartAsksOnlyWhenItCanBePaidFor) {
    Battle battle(TeamOf({1}, 10), 20001);
    GameObject::Find("PopupController")->Destroy(); // what it would open is not the matter here
    const auto restart = [&](int tickets, int hearts) {
        user->AstronTicket = tickets;
        user->Heart->SetValue(hearts);
        battle.bus.Clear();
        Send(Call_Battle_Restart);
        Send(Response_GameEvent_List, List<Ref<GameEventInfo>>());
        StepFrames(2);
    };
    restart(1, 100);
    ASSERT_TRUE(LastStart(battle));
    EXPECT_EQ(LastStart(battle)->StageId, 20001);
    // Refusing the first start opens the way for the next attempt; a restart that is still under
    // way would swallow a second one.
    Send(Response_Net_Error, LastStart(battle));

    restart(0, 100);
    EXPECT_FALSE(LastStart(battle));
    EXPECT_EQ(battle.bus.Count(Call_Popup_ShowToast) + battle.bus.Count(Call_UI_Push_Popup), 1);

    restart(1, 0);
    EXPECT_FALSE(LastStart(battle));
    EXPECT_EQ(battle.bus.Count(Call_Popup_ShowDialog_LackHeart), 1);
}

TEST_F(StageFlow, TheFirstWayOutIsTheOnlyOne) {
    // Each case ends in one way out: a start request when starts is 1, otherwise a scene load. The
    // next stage counts 0 because it is reached through a scene load.
    const struct {
        MessageID first;
        MessageID second;
        int starts;
    } cases[] = {
        {Call_Battle_Restart, Event_Battle_Click_Exit, 1}, {Call_Battle_Restart, Call_Battle_Restart, 1},
        {Call_Battle_NextStage, Call_Battle_Restart, 0},   {Event_Battle_Click_Exit, Call_Battle_Restart, 0},
        {Call_Scene_Load, Call_Battle_Restart, 0}, // by a dialog that leads elsewhere
    };
    for (const auto& [first, second, starts] : cases) {
        SCOPED_TRACE(fmt::format("{} before {}", EnumName(first), EnumName(second)));
        Battle battle(TeamOf({1}, 10), TwoWaves);
        Send(first, first == Call_Scene_Load ? Any(SceneName::LobbyScene) : Any());
        StepFrames();
        Send(second);
        Send(Response_GameEvent_List, List<Ref<GameEventInfo>>());
        StepFrames(3);
        EXPECT_EQ(battle.bus.Count(Request_Net_Packet), starts);
        EXPECT_EQ(battle.bus.Count(Call_Scene_Load), 1 - starts);
    }
}

TEST_F(StageFlow, ARefusedStartFreesTheInput) {
    Battle battle(TeamOf({1}, 10), 1011);
    battle.PlayToPlayersTurn();
    Send(Call_InputEvent_Lock); // by the result's button
    // The refused start is for 1012 while 1011 is being played; the input has to come free all the
    // same.
    Send(Response_Net_Error, New<Network::Packet_StageStart>(1012));
    EXPECT_TRUE(Pointer::IsEnabled());
}

TEST_F(StageFlow, StatisticsCountWhatWasDealtTakenAndHealed) {
    Battle battle(TeamOf({2}, 10), TwoWaves);
    battle.PlayToPlayersTurn();
    const auto hero = battle.Ally(0);
    const auto monster = battle.Monster(0);
    monster->Data->CurrentHp = 100;
    hero->AddHP(-30, monster->Data);
    hero->AddHP(20, hero->Data);
    // Damage without a source goes uncounted, so the hero has taken 30 and not 35. The blow of 140
    // counts in full although only 100 health was left. Value holds dealt, taken and healed in
    // this order.
    hero->AddHP(-5, nullptr);
    monster->AddHP(-140, hero->Data);

    Send(Request_BattleStaistics_JsonInfo);
    const String json = battle.bus.Last(Response_BattleStaistics_JsonInfo).As<String>();
    EXPECT_THAT(json.Str(), testing::HasSubstr(fmt::format(
                                R"("Members":[{{"Info":{{"ID":2,"Grade":1}},"KillInfos":[{{"ID":{},"Grade":0}}],)"
                                R"("Value":[140,30,20],"IsDead":false}}]}},"EnermyTeam")",
                                monster->Data->ID())));
    const auto fallen = Json::Read<Msg_BattleStaistics>(json)->EnermyTeam->Members.First();
    EXPECT_THAT(fallen->Value, ElementsAre(30, 140, 0));
    EXPECT_TRUE(fallen->IsDead);
}

TEST_F(StageFlow, AStoryBattleBeginsAfterItsStoryAndEndsWithoutAResultScreen) {
    const auto episode = New<Table_Story_low>();
    episode->story_file_name = "opening";
    const auto flow = GameObject::Create("Flow");
    flow->AddComponent<BattleStageScene>();
    flow->AddComponent<BattleStageController>();
    const auto ready = New<Msg_BattleStageReady>();
    ready->StageData = New<Data_Stage>(TwoWaves, "Map_Forest", "ai_pve_enemy_base", 0, 1, 1, 0, Type_Stage::StoryStage);

    const BusLog bus;
    Send(Call_StoryBattle_LoadingStart, episode);
    Send(Call_Battle_Stage_Ready, ready);
    StepSeconds(1);
    EXPECT_EQ(bus.Last(Call_UI_Push_Popup).As<String>(), "UIStoryViewer");
    EXPECT_EQ(bus.Count(Event_Battle_MonsterTeam), 0);

    Send(Event_Story_ScenarioEnd);
    EXPECT_EQ(bus.Last(Call_Battle_ScreenIn), Any(true));
    // The test answers in place of the screen. The flow asks for ScreenOut after ScreenIn has
    // ended, and calls the monsters after ScreenOut has.
    Send(Event_Battle_ScreenIn_End);
    ASSERT_TRUE(StepUntil([&] { return bus.Count(Call_Battle_ScreenOut) == 1; }));
    Send(Event_Battle_ScreenOut_End);
    ASSERT_TRUE(StepUntil([&] { return bus.Count(Event_Battle_MonsterTeam) == 1; }));

    Send(Event_Battle_GameResult_Success);
    ASSERT_TRUE(StepUntil([&] { return bus.Count(Call_Scene_Load) == 1; }));
    EXPECT_EQ(bus.Count(Call_UI_Push), 0);
    // With no result screen, the episode and its outcome are left in UIStateInfoManager for the
    // next scene.
    EXPECT_EQ(UIStateInfoManager::GetInfo(Key::Battle_Type), Any(Type_Battle::StoryBattle));
    EXPECT_EQ(UIStateInfoManager::GetInfo(Key::Battle_StoryLowTableData), Any(episode));
    EXPECT_EQ(UIStateInfoManager::GetInfo(Key::Battle_StoryLowTableResult), Any(true));
}
