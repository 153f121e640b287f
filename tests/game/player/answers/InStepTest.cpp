// The client's copy of the player against the server's own, over real HTTP.

#include <gmock/gmock.h>

#include "engine/device/Input.h"
#include "engine/text/Format.h"
#include "engine/types/Json.h"
#include "game/net/lobby/GuildPackets.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/BingoPackets.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/GachaPackets.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/GuildRewardPackets.h"
#include "game/net/packets/HeroPackets.h"
#include "game/net/packets/MailPackets.h"
#include "game/net/packets/MissionPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/net/packets/RankingPackets.h"
#include "game/net/packets/RewardPackets.h"
#include "game/net/packets/ShopPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/net/packets/WorldPackets.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/player/rewards/Data_Vault.h"
#include "tests/game/net/AllPackets.h"
#include "tests/support/Bus.h"
#include "tests/support/Differences.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"

#include <set>

using namespace Network;
using enum MessageID;
using testing::IsEmpty;
using Fault = StandInServer::Fault;

namespace {

class InStep : public testing::Test {
protected:
    /// Asks the server, and compares the two players afterwards.
    template <class T>
    Ref<T> Play(const String& request = "{}", const auto&... pathArgument) {
        const auto packet = Asking<T>(request, pathArgument...);
        Check(packet);
        return packet;
    }

    // For requests whose body is empty and whose path alone says what is wanted, such as hero 7 or
    // mission 101.
    template <class T>
    Ref<T> PlayAt(const auto& pathArgument) {
        return Play<T>("{}", pathArgument);
    }

    // Expectations rather than assertions, so a failure lets the day go on. Comparing after each
    // request makes the first message name the path that brought the copies apart; later messages
    // may only repeat that difference.
    void Check(const Ref<Packet_Base>& packet) {
        EXPECT_TRUE(game.Ask(packet)) << packet->WebPath << " ends with " << packet->ResponseCode;
        EXPECT_THAT(Differences(game), IsEmpty()) << "after " << packet->WebPath;
    }

    /// What would take days of play.
    void Grant(const std::string& changes) {
        // This touches the server's copy alone. Without the login below, the next comparison would
        // report the granted values as differences.
        game.Server.ChangePlayer(changes);
        game.LogIn();
    }

    // The log is opened on entry, so call this right after sending and let nothing step the game
    // in between. A failed assertion leaves only this function; the caller runs on.
    static void Await(MessageID id) {
        const BusLog heard{id};
        ASSERT_TRUE(StepWhileWaiting([&] { return !heard.All().empty(); }));
    }

    // Guild requests travel over the message bus instead of Session::Ask, and no comparison
    // follows. The wait is for the message and not for this very request, so send one at a time.
    // The answer is read from the returned request's Response.
    template <class T>
    static Ref<T> AskGuild(const String& argument) {
        const auto request = New<T>();
        request->SetRequestObject_String(argument);
        MessageManager::SendMessage(Request_Net_Guild, request);
        Await(Response_Net_Guild);
        return request;
    }

    // Doubled braces come out as single ones: an enemy with UserID 42 gives {"enemy_id":"42"}.
    static String Against(const Ref<Data_PvPEnemy>& enemy) { return Format(R"({{"enemy_id":"{0}"}})", enemy->UserID); }

    // Reads the token at the moment of the call, so the battle must have been started and its
    // answer applied before. Both arenas fit the parameter type. Star 1 and token "ab" give
    // {"star":1, "playtime":60, "token":"ab", "custom":"{}"}, where custom is a string that holds
    // an empty object.
    static String Result(const Data_PvPStanding& arena, int star) {
        return Format(R"({{"star":{0}, "playtime":60, "token":"{1}", "custom":"{{}}"}})", star, arena.Token);
    }

    void TendProfile();
    void RaiseCharacters();
    void UseWorkshop();
    void Travel();
    void FightInArena();
    void FightInGroupArena();
    void GoShopping();
    void TryLuck();
    void ClaimMissions();
    void TakeRewards();
    void ServeGuild();

    // Declared before the session, and so constructed first, which lets it also hear the updates
    // that the session's own start brings.
    BusLog applied{Response_Net_UserDataUpdate};
    Session game;
};

void InStep::TendProfile() {
    Play<Packet_Setting>();
    Play<Packet_Name>(R"({"name":"灯火"})");
    Play<Packet_ProfileHero>(R"({"profile_hero_id":2})");
    Play<Packet_ProfileMessage>(R"({"profile_message":"Hello"})");
    Play<Packet_UserTutorials>(R"({"tutorials":[1008]})");
    Play<Packet_NimblaTutorialFlow>(R"({"tutorial_id":1, "action":2})");
    Play<Packet_Team>(R"({"index":2, "team":{"name":"Owls", "hero_ids":[5,0,2,0], "leader_hero_id":2}})");
    Play<Packet_UserAdvertisement>();
    Grant(R"({"developer":true})");
    Play<Packet_UserEmergency>(R"({"type":1, "amount":50000})");
}

// The path argument is the hero's number. The order matters: hero 7 is recruited before being fed,
// and hero 6 is lifted to awake 5, level 60 and skills of 6 before the awake reward is claimed.
void InStep::RaiseCharacters() {
    PlayAt<Packet_HeroRecruit>(7);
    Play<Packet_HeroConsumable>(R"({"items":[{"item_id":1001, "quantity":2}]})", 7);
    PlayAt<Packet_HeroAwake>(2);
    PlayAt<Packet_HeroRebirth>(2);
    Play<Packet_ResearchSkill>(R"({"skill_index":2})", 2);
    Play<Packet_HeroEquipment>(R"({"index":1, "items":[{"item_id":100, "quantity":1}]})", 2);
    Play<Packet_HeroEquipmentEnchant>(
        R"({"part":1, "enchant_type":1, "enchant_id":1, "items":[{"item_id":102, "quantity":30}]})", 6);
    Play<Packet_HeroesSell>(R"({"heroes":[{"hero_id":3, "avatar":1}]})");
    Play<Packet_ResearchBreakHero>(R"({"hero_id":3, "amount":2})");
    Grant(R"({"heroes":{"6":{"awake":5, "level":60, "skill_levels":[6,6,6]}}})");
    PlayAt<Packet_HeroAwakeReward>(6);
}

void InStep::UseWorkshop() {
    // Slot 3 gives {"index":3, "reagent_counts":[100,100,100], "faction_reagent":{"item_id":4,
    // "quantity":10}}.
    const auto order = [](int slot) {
        return Format(
            R"({{"index":{0}, "reagent_counts":[100,100,100], "faction_reagent":{{"item_id":4, "quantity":10}}}})",
            slot);
    };
    // Slot 3 has to be unlocked first, because the orders below begin with it.
    Play<Packet_ResearchHeroSlotUnlock>(R"({"index":3})");
    // Three orders keep the next requests busy: slot 3 is completed by itself, which leaves slots
    // 0 and 1 for completing all.
    for (const int slot : {3, 0, 1}) Play<Packet_ResearchHero>(order(slot));
    Play<Packet_ResearchHeroComplete>(R"({"index":3})");
    Play<Packet_ResearchHeroCompleteAll>();
    Play<Packet_ResearchHeroGet>();
    PlayAt<Packet_HouseRunes>(111);
    Grant(R"({"runes":{"211":7, "212":7, "213":7, "214":7, "215":7, "216":7}})");
    Play<Packet_HouseReward>(R"({"faction":2, "page":1})");
}

void InStep::Travel() {
    // Stage 1016 comes twice, first without a star and then with one, so the second run meets what
    // the first left behind. Only the first pair spells out its type; the bare braces take theirs
    // from it, so whichever pair stands first must be written that way.
    for (const auto [stage, star] : {std::pair(90002, 1), {1016, 0}, {1016, 1}, {50004, 1}, {30002, 1}}) {
        Play<Packet_StageStart>(R"({"team_index":1})", stage);
        Play<Packet_StageComplete>(Format(R"({{"star":{0}, "playtime":30}})", star), stage);
    }
    // Team 2 is the one TendProfile saved, with heroes 5 and 2.
    Play<Packet_StageQuick>(R"({"team_index":2})", 20001);
    Play<Packet_ItemUse>(R"({"quantity":1})", 2000);
    Play<Packet_AstronReward>();

    // No time passes between start and completion, so each journey is ended with use_cash. The
    // reward for world 1 is claimed only after all three.
    for (int journey = 0; journey < 3; ++journey) {
        Play<Packet_WorldSearchStart>(R"({"hero_ids":[1,6,3]})", 1);
        Play<Packet_WorldSearchComplete>(R"({"use_cash":true})", 1);
    }
    PlayAt<Packet_WorldReward>(1);
    PlayAt<Packet_BuildingReward>(2);
}

void InStep::FightInArena() {
    Grant(R"({"arenas":{"single":{"rating":1000, "weekly_win":99, "weekly_grade_reward_avail":true}}})");
    // Kept as a reference and read again for each Result, so that each completion carries the
    // token of the battle just begun.
    const Data_PvP& arena = *game.User()->PvPData;
    Play<Packet_PvP_Teams>(R"({"team":{"hero_ids":[1,2,3,4], "leader_hero_id":3}})", "defense");
    Play<Packet_PvP_Ticket>();
    for (int refresh = 0; refresh < 3; ++refresh) Play<Packet_PvP_Enemies>();
    Play<Packet_PvP_User>();

    // Taken after the last refresh, so the opponents are the current ones. Sorting a copy leaves
    // the player's own list, one side of the comparison, in its order.
    const auto enemies = arena.Enemies.Copy();
    // Weakest first: powers 900, 300 and 600 become 300, 600 and 900, so First is the easiest
    // opponent and Last the hardest.
    enemies.Sort([](const auto& one, const auto& other) { return one->Power() < other->Power(); });
    Play<Packet_PvP_Quick>(Against(enemies.First()));
    Play<Packet_PvP_Battle>(Against(enemies.Last()));
    Play<Packet_PvP_BattleComplete>(Result(arena, 0));
    // Revenge is asked on the same enemy against whom the battle above ended with no star.
    Play<Packet_PvP_BattleRevenge>(Against(enemies.Last()));
    Play<Packet_PvP_BattleComplete>(Result(arena, 1));
    Play<Packet_PvP_Histories>();
    Play<Packet_PvP_DailyReward>();
    Play<Packet_PvP_WeeklyReward>();
    Play<Packet_PvP_GradeReward>();
    Play<Packet_RankingArena>();
}

void InStep::FightInGroupArena() {
    Grant(R"({"arenas":{"group":{"weekly_win":99, "weekly_grade_reward_avail":true}}})");
    const Data_PvP3vs3& arena = *game.User()->PvP3vs3Data;
    // The leader is named by hero number and not by place: the second team's leader is 4, who
    // stands in its second place. Zeros are empty places, and no hero serves in two teams.
    Play<Packet_GroupArenaTeams>(R"({"teams":[{"hero_ids":[1,0,0,0], "leader_hero_id":1},
                                              {"hero_ids":[2,4,0,0], "leader_hero_id":4},
                                              {"hero_ids":[0,0,3,0], "leader_hero_id":3}]})",
                                 "attack");
    Play<Packet_GroupArenaTicket>();
    for (int refresh = 0; refresh < 3; ++refresh) Play<Packet_GroupArenaEnemies>();
    Play<Packet_GroupArenaUser>();
    Play<Packet_GroupArenaBattleStart>(Against(arena.Enemies.First()));
    Play<Packet_GroupArenaBattleComplete>(Result(arena, 1));
    Play<Packet_GroupArenaRevenge>(Against(arena.Enemies.First()));
    Play<Packet_GroupArenaBattleComplete>(Result(arena, 2));
    Play<Packet_GroupArenaHistories>();
    Play<Packet_GroupArenaDailyReward>();
    Play<Packet_GroupArenaWeeklyReward>();
    Play<Packet_GroupArenaGradeReward>();
    Play<Packet_RankingsGroupArena>();
}

void InStep::GoShopping() {
    // The subscription is open and not yet rewarded, ready for the claim further down.
    Grant(R"({"items":{"20004":100}, "subscriptions":[{"id":1, "from":0, "until":2100000000, "rewarded_at":0}]})");
    PlayAt<Packet_ShopGeneral>(5);
    PlayAt<Packet_ShopExchangeItem>(1);
    Play<Packet_ShopExchange>(R"({"count":2})", 102);
    Play<Packet_ShopEvent>(R"({"count":5})", 1);
    Play<Packet_ShopEventPoint>();
    // What the random shop offers isn't known beforehand, so the inner request fetches the list,
    // and its first item supplies the path of the purchase.
    Play<Packet_ShopRandom>(R"({"count":1})", Play<Packet_ShopRandomInfo>()->Response->random_shop->items[0]->data_id);
    Play<Packet_ShopPCashToCash>(R"({"amount":10})");
    Play<Packet_ShopPCashToGold>(R"({"amount":10})");
    Play<Packet_ShopPCashToHeart>(R"({"amount":10})");
    PlayAt<Packet_UserSubscriptions>(1);
    PlayAt<Packet_Vaults>(game.User()->VaultData->Vaults[0]->_id);
}

void InStep::TryLuck() {
    Play<Packet_Gachas>();
    Play<Packet_Gacha>(R"({"count":10})", 1);
    PlayAt<Packet_GachaFree>(1);
    Play<Packet_GachaCustomGroup>(R"({"custom_group":2})", 2);
    PlayAt<Packet_GachaCustomReset>(2);
    Play<Packet_GachaPoint>(R"({"count":5})");

    Play<Packet_BingoSelectUser>(R"({"slot_index":4})");
    Play<Packet_BingoReset>();
    // The sheet is asked for once, when the loop is set up, and then one draw follows for each
    // slot: 9 slots make 9 draws, with left going from 9 down to 1. Completion is asked for after
    // that.
    for (int left = Play<Packet_Bingo>()->Response->bingo->slots.Count(); left > 0; --left)
        Play<Packet_BingoSelectCom>();
    Play<Packet_BingoComplete>();
}

void InStep::ClaimMissions() {
    // Counts far above what play has reached so far, so that the claims below find their missions
    // fulfilled. The 50 goal points match the step claimed at the end.
    Grant(
        R"({"deeds":{"1":{"lifetime":999, "daily":999, "weekly":999}, "22":{"lifetime":999, "daily":999, "weekly":999}},
              "event_missions":{"1":{"mission_id":1, "value":99}, "2":{"mission_id":2, "value":99}}, "goal_point":50})");
    // In each group the single claim comes before the one for all, so claiming all also has to
    // cope with an entry already taken.
    PlayAt<Packet_UserAchievement>(101);
    Play<Packet_UserAchievements>();
    PlayAt<Packet_UserDailyMission>(1);
    Play<Packet_UserDailyMissions>();
    PlayAt<Packet_UserWeeklyMission>(1);
    Play<Packet_UserWeeklyMissions>();
    PlayAt<Packet_StageMission>(1);
    Play<Packet_StageMissions>();
    PlayAt<Packet_EventMission>(1);
    Play<Packet_EventMissionAllReceive>();
    PlayAt<Packet_EventGoal>(11);
    PlayAt<Packet_GoalPoint>(50);
}

void InStep::TakeRewards() {
    Grant(R"({"items":{"10003":1}, "s_pass_point":300, "welcome_back_reward":40})");
    Play<Packet_UserAttendancesDefault>();
    Play<Packet_UserAttendancesNewbie>();
    Play<Packet_UserAttendancesPeriod>();
    Play<Packet_LevelReward>();
    PlayAt<Packet_UserLevelPremiumReward>(10);
    Play<Packet_GameContens>();
    PlayAt<Packet_LustrelPass>(300);
    PlayAt<Packet_LustrelPassPremium>(50);
    Play<Packet_UserWalcomBackReward>(R"({"select":3})");
    PlayAt<Packet_UserStories>(1);
    Play<Packet_RankingAttackPower>();
    Play<Packet_RankingTower>();
    Play<Packet_UserRankingReward>();
    for (const auto& gift : Play<Packet_GiftList>()->Response->gifts) PlayAt<Packet_GiftReceive>(gift->_id);
}

void InStep::ServeGuild() {
    // Guild requests need the lobby connection, so nothing is asked before it stands.
    MessageManager::SendMessage(Call_Net_Connect_Lobby);
    Await(Event_Net_LobbyServerConnected);
    // Runs from the inside out: the search for "Lamplit" is answered first, and the number of the
    // first guild found becomes the argument for joining.
    AskGuild<GuildPacket_Join>(AskGuild<GuildPacket_GuildSearch>("Lamplit")->Response->Guilds[0]->guild_id);
    // The answer to joining isn't taken as the end. The game steps on until the client's own
    // player carries the guild's name, because the requests below compare both copies again.
    EXPECT_TRUE(StepWhileWaiting([&] { return game.User()->GuildName == "Lamplit"; }));

    Play<Packet_GuildAttendance>();
    PlayAt<Packet_GuildDonation>(1);
    for (const int mission : {1, 2, 3, 4}) PlayAt<Packet_GuildDailyMission>(mission);
    Play<Packet_GuildMissionReward>();
}

// Must stay the path that TenDraws asks for, gacha 1, or the injected faults would miss the
// purchase.
const char* const PurchasePath = "/gacha/1";

Ref<Packet_Gacha> TenDraws() {
    return Asking<Packet_Gacha>(R"({"count":10})", 1);
}

} // namespace

TEST_F(InStep, AfterTheLoginUntilTheServerChangesSomethingUnasked) {
    EXPECT_THAT(Differences(game), IsEmpty());
    EXPECT_EQ(game.User()->Power(), game.Controller->UserInfo->attack_power);

    // No login follows, so the client knows nothing of this. The expected lines prove that
    // Differences does notice a changed value and an entry missing here, which gives the empty
    // results elsewhere their worth.
    game.Server.ChangePlayer(R"({"gold":7, "items":{"77":1}, "heroes":{"5":{"soul":0}}})");
    EXPECT_THAT(Differences(game), testing::ElementsAre("gold: 500000 here, 7 there", "heroes/5/soul: 12 here,  there",
                                                        "items/77: nothing here, 1 there"));
}

TEST_F(InStep, ThroughEveryRequestOfALongDay) {
    TendProfile();
    RaiseCharacters();
    UseWorkshop();
    Travel();
    FightInArena();
    FightInGroupArena();
    GoShopping();
    TryLuck();
    ClaimMissions();
    TakeRewards();
    ServeGuild();
    Play<Packet_UserCheckDaily>();

    // Each of these two is another account.
    Play<Packet_UserLogout>();
    // Asked without Play, because a change of account is not in step until the login's sync has
    // ended; the comparison waits for that event.
    EXPECT_TRUE(game.Ask(Asking<Packet_AccountCorvane>(R"({"token":"one"})")));
    EXPECT_TRUE(game.Ask(Asking<Packet_AccountNimbla>(R"({"token":"other"})")));
    Await(Event_Login_SyncEnd);
    EXPECT_THAT(Differences(game), IsEmpty());

    // Starts with the type names of all packets and strikes out those that arrived as a player
    // update. A packet added to MakeAllPackets but used nowhere in the day is then reported by
    // name.
    std::set<std::string> untried;
    for (const auto& packet : MakeAllPackets()) untried.insert(Any(packet).GetType()->GetName());
    for (const Any& packet : applied.Payloads(Response_Net_UserDataUpdate)) untried.erase(packet.GetType()->GetName());
    EXPECT_THAT(untried, IsEmpty());
}

TEST_F(InStep, AcrossMidnight) {
    // These use up things that a new day gives back, so that the change of day has something to
    // reset.
    Play<Packet_PvP_Ticket>();
    Play<Packet_StageQuick>(R"({"team_index":0})", 20001);
    PlayAt<Packet_BuildingReward>(0);
    Play<Packet_UserRankingReward>();

    game.Server.SkipTime(24 * 3600);
    // Plain Ask instead of Play: the copies may differ until the last of these answers and the
    // message awaited below are in, so they are compared once, at the end.
    ASSERT_TRUE(game.Ask(New<Packet_UserCheckDaily>()));
    ASSERT_TRUE(game.Ask(New<Packet_GroupArenaUser>()));
    ASSERT_TRUE(game.Ask(New<Packet_PvP_User>()));
    Await(Response_Net_Packet); // the achievements
    EXPECT_THAT(Differences(game), IsEmpty());
    EXPECT_TRUE(game.User()->IsEnableBuildingReward(0));
}

TEST_F(InStep, WhenTheLastSubscriptionRunsOut) {
    Grant(R"({"subscriptions":[{"id":1, "from":0, "until":2100000000, "rewarded_at":0}]})");
    // Without this, the empty list at the end could also mean that the subscription never reached
    // the client.
    ASSERT_EQ(game.User()->SubscriptionInfos.Count(), 1);
    // ChangePlayer and not Grant: a login would bring the news by itself, whereas here the daily
    // check has to. An end at 1 is long past.
    game.Server.ChangePlayer(R"({"subscriptions":[{"id":1, "from":0, "until":1, "rewarded_at":0}]})");
    Play<Packet_UserCheckDaily>();
    EXPECT_TRUE(game.User()->SubscriptionInfos.IsEmpty());
}

TEST_F(InStep, AfterANightInWhichThePhoneWasPutAside) {
    Play<Packet_UserAttendancesDefault>();
    Play<Packet_StageQuick>(R"({"team_index":0})", 20001);
    // Today's reward is taken, so the flag can only turn true again through the new day.
    EXPECT_FALSE(game.User()->AttendanceInfo->attendance_has_reward);

    game.Server.SkipTime(24 * 3600);
    // Losing and regaining the focus is all the test does; the client itself has to ask for the
    // new day's state.
    Input::Post({InputEvent::Kind::FocusLost});
    Input::Post({InputEvent::Kind::FocusGained});
    EXPECT_TRUE(StepWhileWaiting([&] { return game.User()->AttendanceInfo->attendance_has_reward; }, 5));
    EXPECT_THAT(Differences(game), IsEmpty());
}

TEST_F(InStep, ThroughFaultsThatAreTriedAgain) {
    // With applied set, the server has carried out the purchase although its answer is lost, so
    // the repeated request must not draw or charge a second time. Without it, the repeat is what
    // makes the purchase happen.
    const Fault faults[] = {
        {.kind = Fault::Closed},
        {.kind = Fault::Closed, .applied = true},
        {.kind = Fault::CutShort, .count = 2, .applied = true},
        {.kind = Fault::BadGateway, .count = 4},
        {.kind = Fault::BadGateway, .applied = true},
        {.kind = Fault::Delay, .seconds = 0.3f},
    };
    Grant(R"({"cash":100000})");
    for (int draws = 0; const Fault& fault : faults) {
        // The trace also advances the count: draws is 10 in the first round and 60 in the sixth.
        // Taking this line out would break the expectation below.
        SCOPED_TRACE(draws += 10);
        game.Server.InjectFault(PurchasePath, fault);
        // Sent without waiting, so the exchange below is asked while the purchase is still
        // struggling with its fault. Play returns when the exchange is answered, and the count is
        // read at once, so this relies on requests being finished in order.
        MessageManager::SendMessageImmediate(Request_Net_Packet, TenDraws());
        Play<Packet_ShopPCashToGold>(R"({"amount":1})");
        EXPECT_EQ(game.Server.GetNumber("gachas/1/count"), draws);
    }
}

TEST_F(InStep, AnAnswerThatCannotBeReadChangesNothingAndTheNextLoginBringsIt) {
    Grant(R"({"cash":100000})");
    // Unlike the faults in the test above, these end the request with an error. The purchase is
    // applied each time, so the server has charged for it while the client can't know.
    for (const Fault::Kind kind : {Fault::HalfBody, Fault::WrongCipher, Fault::Unavailable}) {
        SCOPED_TRACE(kind);
        const int diamonds = game.User()->Diamond;
        game.Server.InjectFault(PurchasePath, {.kind = kind, .applied = true});
        if (kind == Fault::Unavailable) ExpectError("HTTP status code: 503");
        ExpectError("Unreadable answer");
        // Opened before the request, so that the player is seen to be told exactly once.
        const BusLog told{Call_Popup_ShowDialog_Error};
        EXPECT_FALSE(game.Ask(TenDraws()));
        EXPECT_EQ(told.All().size(), 1u);
        EXPECT_EQ(game.User()->Diamond, diamonds);

        game.LogIn();
        // Fewer diamonds after the login prove that the purchase did happen on the server; an
        // equal number would mean that there was nothing to catch up with.
        EXPECT_LT(game.User()->Diamond, diamonds);
        EXPECT_THAT(Differences(game), IsEmpty());
    }
}

TEST_F(InStep, PotionsFedOnTheDeviceEndWhereTheServerEnds) {
    for (const auto [hero, count] : {std::pair(1, 1), {5, 3}, {30, 20}}) {
        // A count of 3 gives {"items":[{"item_id":1004, "quantity":3}]}.
        const String potions = Format(R"({{"items":[{{"item_id":1004, "quantity":{0}}}]}})", count);
        const auto foreseen = Asking<Packet_HeroConsumable>(potions, hero);
        // The forecast has to come before the real request, whose answer changes the hero it
        // starts from.
        MessageManager::SendMessageImmediate(Request_LocalNet_Packet, foreseen);
        const auto real = Play<Packet_HeroConsumable>(potions, hero);

        // The higher index goes first. Removing 3 first would move the last entry from 4 to 3, and
        // RemoveAt(4) would no longer find it.
        foreseen->Response->hero->skill_levels.RemoveAt(4); // the server does not list the two that never grow
        foreseen->Response->hero->skill_levels.RemoveAt(3);
        // Compared as written JSON, so each field the hero writes has to match, not just level and
        // experience.
        EXPECT_EQ(Json::Write(foreseen->Response->hero), Json::Write(real->Response->hero));
    }
}
