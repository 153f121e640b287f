/*
 * Runs the LobbyScene component without the screens it opens and reads from a bus log which
 * screens, messages and requests it asks for. What a battle leaves behind is put into
 * UIStateInfoManager, which outlives the scene object, and the user data then sets the scene
 * going. So a test first loads a new scene, then stores the state, and sends the user data last.
 * Steps gives the course of a return as one line of text, while Argument and Requests pick out the
 * details.
 */
#include "game/screens/lobby/LobbyScene.h"

#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/net/packets/EventPackets.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/screens/story/chapters/ChapterList.h"
#include "game/screens/world/UIStage_List_Item_StageInfo.h"
#include "game/tables/StoryTables.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "game/ui/navigation/UIStage_List_WorldInfo.h"
#include "tests/support/Players.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Tables.h"

using enum MessageID;
using State = UIStateInfoManager;
using Key = UIStateInfoManager::Key;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// The component alone: what it asks for is read from the bus.
class LobbyEntry : public testing::Test {
protected:
    void Load() {
        if (scene) scene->Destroy();
        // Time for the old scene to go before the new one is made.
        StepSeconds(0.3f);
        scene = GameObject::Create("LobbyScene");
        scene->AddComponent<LobbyScene>();
        // Cleared last, so that nothing sent by the old scene or during the creation of the new
        // one counts in a test.
        bus.Clear();
    }

    void Arrive(Type_Battle battle) {
        // Marks the title as already shown; otherwise the scene would open it instead of going
        // back from the battle.
        State::SetInfo(Key::Intro, true);
        State::SetInfo(Key::Battle_Type, battle);
        Send(Event_Info_UserData, player);
        StepSeconds(0.3f);
        // The record must be used up, or the next visit to the lobby would lead back to the same
        // battle screen.
        EXPECT_FALSE(State::ContainsKey(Key::Battle_Type));
    }

    void ComeBack(Type_Battle battle) {
        Load();
        Arrive(battle);
    }

    /// The curtain, the screen, and the messages for it.
    std::string Steps() const {
        std::vector<std::string> steps;
        // Keeps the order of delivery. A message that carries another one for later adds the name
        // of the carried one, so a guild request reads "curtain UIGuild Call_Guild_Request".
        for (const BusLog::Delivery& sent : bus.All()) {
            if (sent.id == Call_ChangeAction_Show) steps.push_back("curtain");
            if (sent.id == Call_UI_Set || sent.id == Call_UI_Push) steps.push_back(sent.data.ToString());
            if (const auto after = sent.data.As<Msg_DeliveryData>()) steps.push_back(EnumName(after->SendMessageID));
        }
        return fmt::format("{}", fmt::join(steps, " "));
    }

    Any Argument(MessageID id) const {
        // Unwraps one layer and returns the first match, or null if there is none. When the
        // carried message is itself a Call_UI_MessageAfterPush, the caller has to unwrap the
        // second layer.
        for (const Any& payload : bus.Payloads(Call_UI_MessageAfterPush))
            if (const auto after = payload.As<Msg_DeliveryData>(); after->SendMessageID == id)
                return after->SendMessageData;
        return nullptr;
    }

    std::vector<std::string> Requests() const {
        std::vector<std::string> paths;
        for (const Any& packet : bus.Payloads(Request_Net_Packet))
            paths.push_back(packet.As<Network::Packet_Base>()->WebPath);
        return paths;
    }

    Ref<Data_User> player = DemoPlayer();
    Ref<GameObject> scene;
    BusLog bus;
};

Ref<GameEventInfo> MakeEvent(Type_GameEvent type, int secondsLeft) {
    const auto event = New<GameEventInfo>();
    event->EventInfo = New<Network::Game_events>();
    event->EventInfo->type = int(type);
    // The dates span a century, so only the seconds left decide whether the event is running.
    event->EventInfo->from = "2000-01-01T00:00:00Z";
    event->EventInfo->until = "2100-01-01T00:00:00Z";
    event->SetLeftTime(secondsLeft);
    return event;
}

} // namespace

TEST_F(LobbyEntry, TheFirstOpensTheTitleWhateverABattleHasLeft) {
    State::SetInfo(Key::Battle_Type, Type_Battle::Tower);
    // The second load would lead to the tower if the battle's record were still there. An empty
    // line shows that the first one has removed it and that the title opens only once.
    for (const char* steps : {"UIIntro", ""}) {
        Load();
        Send(Event_Info_UserData, player);
        StepFrames();
        EXPECT_EQ(Steps(), steps);
    }
}

TEST_F(LobbyEntry, EachKindOfBattleLeadsBackToItsScreen) {
    using Tab = UIAstroneDungeon_List_TapAstrone;
    // GuildRequest has to stay last: each round clears the bus, and the check after the loop reads
    // the argument of the last round.
    const std::pair<Type_Battle, const char*> screens[] = {
        {Type_Battle::None, ""},
        {Type_Battle::Tower, "UIPhantomTower"},
        {Type_Battle::FastMission, "UIFastMission"},
        {Type_Battle::PvP, "UIPvP"},
        {Type_Battle::PvP3vs3, "UIPvP3vs3"},
        {Type_Battle::GuildRequest, "curtain UIGuild Call_Guild_Request"},
    };
    State::SetInfo(Key::Battle_GuildRequestIndex, 2);
    for (const auto& [battle, steps] : screens) {
        ComeBack(battle);
        EXPECT_EQ(Steps(), steps);
    }
    EXPECT_EQ(Argument(Call_Guild_Request), Any(2));

    // These three share one screen and differ only in the tab they ask for.
    for (const auto& [battle, tab] : {std::pair(Type_Battle::Ether, Tab::Mine),
                                      {Type_Battle::Treasure, Tab::Treasure},
                                      {Type_Battle::Fountain, Tab::Health}}) {
        ComeBack(battle);
        EXPECT_EQ(bus.Last(Call_UI_Set).As<String>(), "UIAstrone_Dungeon");
        EXPECT_EQ(Argument(Event_AstroneDungeon_ChangedTap_Immedi), Any(tab));
    }
}

TEST_F(LobbyEntry, ABattleThatHasLeftNoRecordLeadsToTheHubWithoutACurtain) {
    // The error has to be announced before the story battle without a record causes it.
    ExpectError("StoryBattle NULL");
    for (const Type_Battle battle : {Type_Battle::Stage, Type_Battle::StoryBattle}) {
        ComeBack(battle);
        EXPECT_EQ(Steps(), "UILobby");
    }
}

TEST_F(LobbyEntry, AStageLeadsBackToItsWorldAndItsOwnWindow) {
    // Stages count in twelves from 11 up: 1011 is the 1st, 1022 the 12th and a boss, and 1023
    // starts again at 1. The world is the id divided by 1000, so 3046 belongs to world 3.
    for (const auto& [id, index, isBoss] :
         {std::tuple(1011, 1, false), {1022, 12, true}, {1023, 1, false}, {3046, 12, true}}) {
        SCOPED_TRACE(id);
        // A separate object with the same id. The window must get the player's own record, which
        // has the result of the battle, and not this copy.
        State::SetInfo(Key::Battle_StageInfo, New<Data_Stage>(id, "", 0)); // as it was when the battle began
        ComeBack(Type_Battle::Stage);
        ASSERT_EQ(
            Steps(),
            "curtain UIStage Event_StageLobby_Enter Event_Stage_Filter Call_UI_Push_Popup Call_UI_MessageAfterPush");
        EXPECT_EQ(Argument(Event_StageLobby_Enter).As<UIStage_List_WorldInfo>()->WorldID, id / 1000);
        EXPECT_EQ(Argument(Event_Stage_Filter), Any(player->GetStageData(id)->StageType));

        // The stage window travels two layers deep: the outer message waits for the world screen,
        // the inner one for the popup pushed over it.
        const auto entry = Argument(Call_UI_MessageAfterPush)
                               .As<Msg_DeliveryData>()
                               ->SendMessageData.As<UIStage_List_Item_StageInfo>();
        EXPECT_EQ(entry->Index, index);
        EXPECT_EQ(entry->IsBossStage, isBoss);
        EXPECT_EQ(entry->DataStage, player->GetStageData(id));
        // The stage before is simply the id less one, also across the twelves: for 1023 it is
        // 1022.
        EXPECT_EQ(entry->DataPreStage, player->GetStageData(id - 1));
    }

    // With three plays made today, the event stage leads back only to its world, and no stage
    // window follows.
    player->DailyPlayEventStage = 3;
    State::SetInfo(Key::Battle_StageInfo, player->GetStageData(60001));
    ComeBack(Type_Battle::Stage);
    EXPECT_EQ(Steps(), "curtain UIStage Event_StageLobby_Enter") << "the day's plays are used up";
}

TEST_F(LobbyEntry, HandsOnTheFirstRunningDiscountOnHearts) {
    using Events = List<Ref<GameEventInfo>>;
    const auto discount = MakeEvent(Type_GameEvent::HeartReduce, 60);
    Load();
    State::SetInfo(Key::Battle_Option, 1);
    // The first entry has the wrong type and the second has no time left, so the third is the one
    // to keep, ahead of the equally good fourth.
    Send(Response_GameEvent_List,
         Events{MakeEvent(Type_GameEvent::StageGold, 60), MakeEvent(Type_GameEvent::HeartReduce, 0), discount,
                MakeEvent(Type_GameEvent::HeartReduce, 60)});
    // An empty list that comes later must not take the discount away, as the last check shows.
    Send(Response_GameEvent_List, Events());
    EXPECT_FALSE(State::ContainsKey(Key::Battle_Option));

    State::SetInfo(Key::Battle_StageInfo, player->GetStageData(1011));
    // Arrive and not ComeBack, because a newly loaded scene would not have received the events.
    Arrive(Type_Battle::Stage);
    EXPECT_EQ(Argument(Event_StageLobby_Enter).As<UIStage_List_WorldInfo>()->EventInfo, discount->EventInfo);
}

TEST_F(LobbyEntry, AStoryBattleOpensItsChapterAndClaimsAFirstWin) {
    // Episode 1 must be found as a whole number between the # signs: it is not in 11#110, although
    // the digit is. Chapters 2 and 3 both hold it, and the first of them wins.
    SetTable<Table_Story>({"id,story_low_num", "1,11#110", "2,21#1", "3,1"});
    const auto play = [&](int id, bool isWon) {
        const auto episode = New<Table_Story_low>();
        episode->id = id;
        State::SetInfo(Key::Battle_StoryLowTableData, episode);
        if (isWon) State::SetInfo(Key::Battle_StoryLowTableResult, true);
        ComeBack(Type_Battle::StoryBattle);
        EXPECT_EQ(Steps(), "UIStory Event_Story_FilterChange Event_Story_ChapterSeleclt");
        return Argument(Event_Story_ChapterSeleclt).As<UIStory_List_ItemChapter_ChapterInfo>()->Story;
    };
    // Episode 11 has had its reward, so winning it again asks for nothing, while the win in
    // episode 1 is claimed.
    player->StoryRewardIds = {11};

    EXPECT_EQ(play(1, true)->id, 2);
    EXPECT_THAT(Requests(), ElementsAre("/user/stories/1"));
    // No chapter holds episode 5, so the story screen opens with a null story.
    EXPECT_FALSE(play(5, false));
    EXPECT_THAT(Requests(), IsEmpty());
    EXPECT_EQ(play(11, true)->id, 1);
    EXPECT_THAT(Requests(), IsEmpty());
}

TEST_F(LobbyEntry, TheHubAsksForNoticesAndFromItsSecondShowingForTheDailyCheck) {
    State::SetInfo(Key::Init, true);
    Load();
    // Only the exact name UILobby counts: UILobby_Trade asks for nothing. The first showing gives
    // "/notices", the second the daily check and "/notices" again.
    for (const char* screen : {"UIIntro", "UILobby", "UILobby_Trade", "UILobby"}) Send(Event_UI_Showed, screen);
    StepFrames();
    EXPECT_THAT(Requests(), ElementsAre("/notices", "/user/check-daily", "/notices"));
    EXPECT_EQ(bus.Count(Call_ContentNotice_Update), 2);
}
