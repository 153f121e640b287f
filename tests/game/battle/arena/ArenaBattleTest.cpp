#include "engine/types/Json.h"
#include "engine/ui/Pointer.h"
#include "game/battle/arena/ArenaEntry.h"
#include "game/battle/arena/screens/ArenaBars.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/battle/messages/Msg_BattleStaistics.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/GameDefine.h"
#include "game/core/TextManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "tests/support/Battle.h"
#include "tests/support/Game.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/Pictures.h"
#include "tests/support/ScreenSamples.h"

using enum MessageID;
using namespace Network;
using testing::ElementsAre;
using Name = WindowUIName;

namespace {

Ref<Msg_PvPBattleResultInfo> DuelResult(const Ref<Data_User>& user) {
    const auto result = New<Msg_PvPBattleResultInfo>();
    result->PvPData = user->PvPData;
    result->EnemyUserID = user->PvPData->Enemies.First()->UserID;
    return result;
}

const ScreenSample versus(Name::PvP_Loading, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    const auto info = New<Msg_PvPBattleLoading>();
    info->UserData = user;
    info->EnemyUser = user->PvPData->Enemies.First();
    info->Ally = user->PvPData->AttackTeam;
    info->Enemy = ArenaEntry::CreateReady(user, info->EnemyUser, false)->EnemyTeamData;
    return {{Event_PvPBattle_LoadingInfo, info}};
});

const ScreenSample quickWin(Name::PvPBattle_Result_Success, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    const auto result = New<Msg_PvPBattleQuickGameResultInfo>();
    result->UserData = user;
    result->PvPData = user->PvPData;
    result->DiffScore = 15;
    MessageManager::SendMessageDelayRealtime(Event_PvPBattle_QuickGameResult_Info, result, 0.3f);
    return {};
});

template <class Packet>
Ref<Packet> LastRequest(const BusLog& bus) {
    return bus.Last(Request_Net_Packet).As<Packet>();
}

Ref<Msg_BattlePvPReady> NewSeries(const Ref<Data_User>& user) {
    ArenaSeries::Reset();
    return ArenaEntry::CreateReady(user, user->PvP3vs3Data->Enemies.First(), true);
}

class ArenaDefeat : public OfflineScreen {
protected:
    ArenaDefeat() {
        GameDefine::Instance()->ServerSetting = New<ServerSetting>();
        GameDefine::Instance()->ServerSetting->arena_revenge_cash = 50;
        stage.Open(Name::PvPBattle_Result_Failure, {{Event_PvPBattle_GameResult_Info, DuelResult(user)}});
        Send(Response_BattleStaistics_JsonInfo, String("{}"));
        StepFrames(2);
    }

    /// The opponent is listed no more.
    void ShowResult() {
        Answer<Packet_PvP_BattleComplete>(R"({"inc_rating":-7, "pvp_user":{"rating":1234}})");
        Refuse<Packet_UserTutorials>(); // help is offered only once
        stage.Settle();
        Click({"NoButton"});
    }
};

} // namespace

TEST(ArenaBattle, TheStrongerTeamBeginsAndInATieThePlayers) {
    LogInOffline();
    for (const int lead : {0, 1}) {
        const auto team = TeamOf({1, 2}, 10);
        Battle battle(DuelOf(team, TeamOf({3}, 10), team->Power() + lead));
        battle.PlayUntil(Event_Battle_BeginTeamTurn);
        EXPECT_EQ(battle.bus.Last(Event_Battle_BeginTeamTurn).As<int>(),
                  lead ? CharacterGroupID::Enemy : CharacterGroupID::Ally);
        EXPECT_EQ(battle.bus.Count(Call_Battle_FirstCardIssue), 1);
    }
}

TEST(ArenaBattle, ALongOneIsEndedByEverMoreDamage) {
    LogInOffline();
    Battle battle(DuelOf(TeamOf({1}, 10), TeamOf({3}, 10), 1));
    battle.SetAutoPlay(true);
    std::vector<std::string> names;
    for (int turn = 1; turn <= 26; ++turn) {
        battle.PlayUntil(Event_Battle_BeginTeamTurn);
        for (const auto& fighter : battle.fighters->GetAllCharacterList()) fighter->Data->CurrentHp = fighter->MaxHp();
        EXPECT_EQ(battle.bus.Count(Call_PvPBattle_BuffApply), turn <= 20 ? 0 : turn <= 25 ? 2 : 4) << turn;
        if (turn != 20) continue;
        battle.PlayUntil(Event_PvPBattle_BeginBuffDirection);
        StepSeconds(2.2f);
        TakePicture("arena-overtime");
        ExpectTextsFit();
    }
    for (const Any& dot : battle.bus.Payloads(Call_PvPBattle_BuffApply))
        names.push_back(dot.As<Msg_BattleCharacterCondition_Dot>()->ConditionName);
    EXPECT_THAT(names, ElementsAre("pvpdot20", "pvpdot20", "pvpdot25", "pvpdot25"));
    EXPECT_GT(battle.bus.Count(Event_Battle_CharacterPvPBuffDamage), 0);

    Send(Call_Tutorial_ShowDetailView, battle.Ally(0));
    StepSeconds(1);
    EXPECT_EQ(FindActive("Debuffs/Content")->GetChildCount(), 2);
    FindActive("Debuffs/Content")->GetComponentInChildren<UIButtonBase>()->OnClick();
    StepSeconds(0.2f);
    TakePicture("arena-overtime-explained");
    PressKey(KeyCode::Escape);
    battle.PlayOut();
}

TEST(ArenaBattle, ASideThatFallsBetweenTwoTurnsEndsIt) {
    LogInOffline();
    for (const auto& [allyFalls, enemyFalls] :
         {std::pair(true, false), std::pair(false, true), std::pair(true, true)}) {
        Battle battle(DuelOf(TeamOf({1}, 10), TeamOf({3}, 10), 1));
        battle.SetAutoPlay(true);
        battle.PlayUntil(Event_Battle_EndTeamTurn);
        for (const auto& fighter : battle.fighters->GetAllCharacterList()) {
            if (!(fighter == battle.Ally(0) ? allyFalls : enemyFalls)) continue;
            fighter->Data->CurrentHp = 1;
            Send(Call_PvPBattle_BuffApply, New<Msg_BattleCharacterCondition_Dot>("pvpdot1", Type_Condition::pvp_dot,
                                                                                 fighter, fighter, 1000, true, -1, ""));
        }
        const bool won = battle.PlayOut();
        if (allyFalls != enemyFalls) EXPECT_EQ(won, enemyFalls);
        StepSeconds(3);
        EXPECT_EQ(battle.bus.Count(Event_Battle_BeginTeamTurn), 1);
        EXPECT_EQ(battle.bus.Count(Event_PvPBattle_GameResult_Info), 1);
    }
}

TEST(ArenaBattle, AMatchOfASeriesOpensWithItsRound) {
    const auto series = NewSeries(LogInOffline());
    ArenaSeries::EndMatch(true, 40);
    Battle battle(series);
    battle.PlayUntil(Call_PvPBattle_FirstUIDirection);
    StepSeconds(1.5f);
    EXPECT_NEAR(MiddleOf("Opening/arena_round_2").x, MiddleOf("BattleInfo/Opening").x, 30);
    TakePicture("arena-round");

    battle.PlayUntil(Event_Battle_BeginTeamTurn);
    EXPECT_EQ(battle.bus.Count(Evnet_Battle_TurnDecision), 1);
}

TEST(ArenaBattle, TheBarsFollowTheirTeams) {
    LogInOffline();
    Battle battle(DuelOf(TeamOf({1}, 10), TeamOf({3}, 10), 1));
    battle.PlayToPlayersTurn();
    battle.Ally(0)->Data->CurrentHp = battle.Ally(0)->MaxHp() / 4;
    StepSeconds(2);
    const auto width = [](const char* bar) {
        return FindActive(bar)->GetComponent<UIPvPBattleTeamHpBar>()->HpBar->GetWidth();
    };
    EXPECT_NEAR(width("AllyBar") / width("EnemyBar"), 0.25f, 0.01f);
}

TEST(ArenaBattle, OneThatIsGivenUpWhileItOpensNeverBegins) {
    LogInOffline();
    for (const MessageID moment :
         {Event_PvPBattle_LoadingEnd, Call_PvPBattle_FirstUIDirection, Evnet_Battle_TurnDecision}) {
        Battle battle(DuelOf(TeamOf({1}, 10), TeamOf({3}, 10), 1));
        if (battle.bus.Count(moment) == 0) battle.PlayUntil(moment);
        Send(Event_Battle_Click_Exit);
        StepSeconds(5);
        EXPECT_EQ(battle.bus.Count(Event_PvPBattle_GameResult_Info), 1);
        EXPECT_EQ(battle.bus.Count(Event_Battle_Encounter), 0) << EnumName(moment);
    }
}

TEST(ArenaBattle, AMatchWithoutAnOpposingTeamIsWon) {
    const auto user = LogInOffline();
    user->PvP3vs3Data->Enemies.First()->Teams.RemoveAt(2);
    const auto series = NewSeries(user);
    ArenaSeries::EndMatch(true, 40);
    ArenaSeries::EndMatch(false, 21);
    Battle battle(series);
    battle.PlayUntil(Event_PvPBattle_GameResult_Info);
    StepFrames(2);

    const auto report = LastRequest<Packet_GroupArenaBattleComplete>(battle.bus);
    EXPECT_EQ(report->Request->star, 2);
    EXPECT_EQ(report->Request->playtime, 61);
}

TEST(ArenaBattle, GivingUpEndsTheSeriesWithThreeRecordsAndARunningClock) {
    const auto user = LogInOffline();
    Battle battle(NewSeries(user));
    battle.PlayUntil(Event_Battle_BeginTeamTurn);
    Send(Event_Battle_Click_Exit);
    battle.PlayUntil(Event_PvPBattle_GameResult_Info);
    StepFrames(2);
    EXPECT_EQ(Time::GetScale(), 1);
    EXPECT_EQ(battle.bus.Count(Event_PvPBattle_LoadingInfo), 0);

    const auto report = LastRequest<Packet_GroupArenaBattleComplete>(battle.bus);
    const auto records = Json::Read<List<Ref<Msg_BattleStaistics>>>(report->Request->custom.Str());
    EXPECT_EQ(report->Request->star, 0);
    ASSERT_EQ(records.Count(), 3);
    EXPECT_EQ(records[0]->EnermyTeam->Name, "Sedge");
    EXPECT_EQ(records[2]->EnermyTeam->Power, 1800);
    EXPECT_EQ(records[2]->AllyTeam->Members[0]->Info->ID, 5);

    // The back key must not close the result, or nothing would be left on the screen.
    Deliver(report, R"({"inc_rating":-18, "group_pvp_user":{"rating":1520}})");
    StepSeconds(1);
    PressKey(KeyCode::Escape);
    StepSeconds(1);
    EXPECT_EQ(TextOf("Score"), TextManager::GetText("ui_score") + " : 1520 (-18)");
}

TEST_F(ArenaDefeat, ARefusedReportLeavesAWayOut) {
    Refuse<Packet_PvP_BattleComplete>();
    stage.Settle();
    Tap("WayOut");
    StepFrames(2);
    EXPECT_EQ(bus.Count(Call_Scene_Load), 1);
}

TEST_F(ArenaDefeat, RevengeNeedsDiamondsFirstAndThenATicket) {
    ShowResult();
    EXPECT_EQ(TextOf("RankScore"), "1,234 (-7)");
    user->PvPTicket = 0;
    for (const auto& [diamonds, lack] :
         {std::pair(49, Call_Popup_ShowDialog_LackDiamond), std::pair(50, Call_Popup_ShowDialog_LackPvPTicket)}) {
        user->Diamond = diamonds;
        Click({"Revenge", "YesButton"});
        EXPECT_EQ(bus.Count(lack), 1);
        Send(Call_Popup_HideAllPopup);
        stage.Settle();
    }
    EXPECT_EQ(Sent<Packet_PvP_BattleRevenge>().Count(), 0);
}

TEST_F(ArenaDefeat, APaidRevengeStartsAlthoughTheOpponentIsListedNoMore) {
    ShowResult();
    Click({"Revenge"});
    Tap("YesButton");
    EXPECT_FALSE(Pointer::IsEnabled()) << "leaving now would cost the ticket";
    ASSERT_TRUE(StepUntil([&] { return !Sent<Packet_PvP_BattleRevenge>().IsEmpty(); }));
    Answer<Packet_PvP_BattleRevenge>(R"({"pvp_user":{"attack_team":{"hero_ids":[1,0,0,0],"leader_hero_id":1}}})");
    StepSeconds(0.5f);
    PressKey(KeyCode::Escape);
    ASSERT_TRUE(StepUntil([&] { return bus.Count(Call_Scene_Load) == 1; }));
    EXPECT_EQ(bus.Last(Call_Scene_MesssageAfterLoad)
                  .As<Msg_DeliveryData>()
                  ->SendMessageData.As<Msg_BattlePvPReady>()
                  ->EnemyUserName,
              "Thorn");
}
