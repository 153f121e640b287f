/*
 * Checks the lookups and rules that the game's screens share: rewards, guild levels, first visits,
 * stages and costs. Most tests replace the tables with a few rows of their own and then call the
 * static functions. The rows include near misses, such as a second row with the same id, so that a
 * lookup by the wrong column gives another answer. Stage tests share a fixture with a small map, a
 * user and a fixed clock.
 */
#include "game/core/GameUtil.h"

#include "engine/draw/Sprite.h"
#include "game/core/GameDefine.h"
#include "game/core/Identifiers.h"
#include "game/core/SaveManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/tables/BattleTables.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/GuideTables.h"
#include "game/tables/GuildTables.h"
#include "game/tables/HouseTables.h"
#include "game/tables/ItemTables.h"
#include "game/tables/LobbyTables.h"
#include "game/tables/StageTables.h"
#include "tests/support/Bus.h"
#include "tests/support/Frames.h"
#include "tests/support/Tables.h"
#include "tests/support/Texts.h"

using testing::Each, testing::ElementsAre;

namespace {

class StageRules : public testing::Test {
protected:
    void SetUp() override {
        SetTable<Table_World>({"id", "1", "2", "50", "100"});
        // The ids leave gaps between the groups, and a group that goes on has neighbours in the
        // same stage type, such as 1 and 2 or 30 and 31. Every stage costs 6 energy.
        SetTable<Table_Stage>({"id,world_id,stage_type,need_energy,phase_ai_type", "1,1,2,6,ai", "2,1,2,6,ai",
                               "3,1,3,6,ai", "4,2,3,6,ai", "10,1,1,6,ai", "20,1,5,6,ai", "30,1,6,6,ai", "31,2,6,6,ai",
                               "50,50,7,6,ai", "51,50,7,6,ai", "60,100,2,6,ai", "61,100,2,6,ai"});
        user = New<Data_User>();
        const auto login = New<Network::Packet_Login>();
        login->SetResponseJsonText(R"({"level": 1})");
        user->SetLoginData(login);
        // 12:00 in UTC, which is 21:00 on the device.
        WallClock::Set(DateTime::FromParts(2024, 5, 1, 12), TimeSpan::FromHours(9));
    }

    /// The plays left, the next stage and the one that automatic play takes, with 0 for none.
    std::array<int, 3> Outlook(int id) const {
        const auto idOf = [](const Ref<Table_Stage>& row) { return row ? row->id : 0; };
        return {GameUtil::GetStageRemainingPlayCount(user, id), idOf(GameUtil::GetNextStageData(user, id)),
                idOf(GameUtil::GetAutoNextPlayStageData(user, id))};
    }

    int Energy(int id, const List<Ref<GameEventInfo>>& events) const {
        return GameUtil::CalculateStageEnergy(user, Table_Manager::Instance()->GetData<Table_Stage>(id), events);
    }

    static Ref<GameEventInfo> Discount(Type_GameEvent type, int percent, const String& until = "2024-05-01 12:00:00") {
        const auto event = New<GameEventInfo>();
        event->EventInfo = New<Network::Game_events>();
        event->EventInfo->type = int(type);
        event->EventInfo->value = percent;
        // This is 12:00 in UTC, the very moment of the fixed clock. With the default end the event
        // begins and ends right now, and it still has to count as running.
        event->EventInfo->from = "2024-05-01T21:00:00+09:00";
        event->EventInfo->until = until;
        event->SetLeftTime(100);
        return event;
    }

    Ref<Data_User> user;
};

} // namespace

TEST(GameUtil, DescribesRewardsByKindAndId) {
    // The first two rows share their key and differ in file type, so gold is found only if both
    // are compared.
    SetTable<Table_Content_resources>({"key,file_type,name,item_explain,navigation_get,navigation_use", "2,2,pip,,9,9",
                                       "2,1,gold,,1#2,3", "0,10,piece,about,4,5", "0,8,copy,,6,7"});
    SetTable<Table_Character>({"id,name", "5,pip"});
    SetTable<Table_Item>({"id,item_name,item_explain,navigation_get,navigation_use", "5,oil,gold,10,11"});
    SetTable<Table_Box_item>({"box_id,box_name", "5,oil", "5,gold"});
    // Two rows share index 5. The name and explanation are expected from the first and the
    // navigation from the second.
    SetTable<Table_Background_img_info>({"index,name,explain,navigation_get", "5,oil,gold,20", "5,pip,pip,21"});
    SetTexts("gold\tGold\noil\tOil\npip\tPip\npiece\tPiece of {0}\nabout\tAbout {0}\ncopy\t{0} again");

    const auto describe = [](int kind, int id) {
        return fmt::format("{}|{}|{}|{}", GameUtil::GetRewardName(kind, id), GameUtil::GetRewardExplanation(kind, id),
                           GameUtil::GetNavigation(kind, id), GameUtil::GetUseNavigation(kind, id));
    };
    // The first text is for id 5, which the tables hold, and the second for id 6, which they lack.
    // Gold ignores the id. A piece puts the character's name into its pattern: "Piece of {0}"
    // becomes "Piece of Pip".
    const std::tuple<int, const char*, const char*> knownAndUnknown[] = {
        {ID_Currency::Gold, "Gold||1#2|3", "Gold||1#2|3"},
        {ID_Currency::Item, "Oil|Gold|10|11", "|||"},
        {ID_Currency::Box, "Oil|||", "|||"},
        {ID_Currency::ZovurariPiece, "Piece of Pip|About Pip|4|5", "|||"},
        {ID_Currency::ZovurariAvatar, "Pip again||6|7", "|||"},
        {ID_Currency::Zovurari, "Pip||6|", "|||"},
        {ID_Currency::LobbyBack, "Oil|Gold|21|62", "|||62"},
        {ID_Currency::ImmediatelyBox, "|||", "|||"},
    };
    for (const auto& [kind, known, unknown] : knownAndUnknown) {
        EXPECT_EQ(describe(kind, 5), known);
        EXPECT_EQ(describe(kind, 6), unknown);
    }
    // A currency that finds no row gives none, while an unknown item gives an empty text. Callers
    // have to allow for both.
    EXPECT_TRUE(GameUtil::GetRewardName(ID_Currency::Diamond, 0).IsNone());
    EXPECT_EQ(GameUtil::GetRewardName(ID_Currency::Item, 6), "");
    EXPECT_EQ(GameUtil::GetRewardExplanation(ID_Currency::Gold, 0), "");
}

TEST(GameUtil, APieceShowsItsCharactersPortrait) {
    const auto rowan = Table_Manager::Instance()->GetData(&Table_Character::image_key, "rowan");
    EXPECT_EQ(GameUtil::GetRewardSprite(ID_Currency::ZovurariPiece, rowan->id)->GetName(), "potrait_ally_rowan_1");
    EXPECT_FALSE(GameUtil::GetRewardSprite(ID_Currency::Zovurari, rowan->id));
}

TEST(GameUtil, FindsGuildLevelsBonusesAndImageKeys) {
    SetTable<Table_Guild_exp>({"level,guild_total_exp", "1,100", "2,300", "3,600"});
    // Reaching the total of a level moves the guild on: 99 is still level 1 and 100 is already
    // level 2. At 600 there is no higher level, so it stays at 3.
    for (const auto [total, level] : {std::pair(99, 1), {100, 2}, {600, 3}})
        EXPECT_EQ(GameUtil::GuildMaxExpToGuildLevel(total), level);
    EXPECT_EQ(GameUtil::GetPreGuildLevelTotalExp(1), 0);
    EXPECT_EQ(GameUtil::GetPreGuildLevelTotalExp(3), 300);

    // The first two rows each match just one half of what is asked for, the page or the
    // affiliation. A pair without a row gives 0.
    SetTable<Table_House_step_bonus>(
        {"affiliation,page_number,attribution,addition_value", "1,2,1,10", "2,1,2,20", "2,2,4,30"});
    EXPECT_EQ(GameUtil::GetBonusStatByPage(Type_Affiliation::Dornmark, 2), Type_Attribution::HP);
    EXPECT_EQ(GameUtil::GetBonusStatValueByPage(Type_Affiliation::Dornmark, 2), 30);
    EXPECT_EQ(GameUtil::GetBonusStatValueByPage(Type_Affiliation::Rosemary, 1), 0);

    SetTable<Table_Character>({"id,image_key", "1,pip"});
    SetTable<Table_Enemy>({"id,image_key", "1,slime", "2,boar"});
    // Id 1 is in both tables and the character wins. Id 2 is found among the enemies, and id 3
    // nowhere, which gives an empty key.
    for (const auto [id, key] : {std::pair(1, "pip"), {2, "boar"}, {3, ""}})
        EXPECT_EQ(GameUtil::GetCharacter_ResourceKey(id), key);
}

TEST(GameUtil, AFirstVisitShowsItsGuideOrItsHelpOnce) {
    // Row 1 has both a guide and a help page and starts the guide. Row 2 has just the help page,
    // row 3 has neither, and row 4 is marked as seen below.
    SetTable<Table_Contents_enter_info>({"id,tooltip_id,enter_tutorial_id", "1,9,30", "2,9,0", "3,0,0", "4,9,0"});
    SaveManager::SetString(SaveManager::Key::UserID, "77");
    SaveManager::SetInt("CheckOpenContents4", 1);
    BusLog bus;
    EXPECT_TRUE(GameUtil::CheckAndGoTutorial(1));
    EXPECT_THAT(bus.Ids(), ElementsAre(MessageID::Call_InputEvent_Lock, MessageID::Call_UI_Push_Tutorial,
                                       MessageID::Call_Tutorial_TutorialStart));
    EXPECT_EQ(TutorialDataManager::Instance()->CurrentTutorialID, 30);

    bus.Clear();
    EXPECT_TRUE(GameUtil::CheckAndGoTutorial(2));
    // The second visit to 1 and 2 does nothing, and neither does a visit to 5, which has no row.
    // The list of messages below would show any extra one.
    for (const int id : {1, 2, 3, 4, 5}) EXPECT_FALSE(GameUtil::CheckAndGoTutorial(id)) << id;
    EXPECT_THAT(bus.Ids(), ElementsAre(MessageID::Call_UI_Push_Popup, MessageID::Call_UI_MessageAfterPush));
    EXPECT_EQ(bus.Last(MessageID::Call_UI_MessageAfterPush).As<Msg_DeliveryData>()->SendMessageData, Any(9));

    // The visits are reported after the frame and in one packet, each as its id plus 100. Those
    // that showed nothing are included.
    StepFrames();
    EXPECT_THAT(bus.Last(MessageID::Request_Net_Packet).As<Network::Packet_UserTutorials>()->Request->tutorials,
                ElementsAre(101, 102, 103, 104, 105));
}

TEST_F(StageRules, ContentsOpenByLevelOrByAClearedStage) {
    // Type 1 asks for a level and is met at exactly that level: 5 opens and 6 does not. Type 2
    // asks for a cleared stage, so 2 and the unknown 999 stay shut. Type 3 never opens here, nor
    // do ids 0 and 7, which have no row.
    SetTable<Table_Contents_open_info>(
        {"id,limit_type,limit_value", "1,1,5", "2,1,6", "3,2,1", "4,2,2", "5,2,999", "6,3,0"});
    user->Level = 5;
    user->SetStageState(1, 1);
    std::vector<int> open;
    for (int id = 0; id <= 7; ++id)
        if (GameUtil::IsEnableCondtents(Type_Contents(id), user)) open.push_back(id);
    EXPECT_THAT(open, ElementsAre(1, 3));
}

TEST_F(StageRules, EachKindOfStageLeadsOnInItsOwnWay) {
    user->AstronTicket = 2;
    user->DailyPlayEventStage = 2;
    // Stage 1 leads to 2 but automatic play repeats it, while 50 moves on in both ways. Stage 10
    // is its own successor, and 30 goes on into the next world. The 2 plays of stage 30 are the
    // tickets, and 60 has 1 left after 2 plays today.
    const std::pair<int, std::array<int, 3>> cases[] = {
        {1, {100, 2, 1}},    {2, {100, 0, 2}}, // another difficulty follows
        {3, {100, 0, 3}},                      // another world follows
        {10, {100, 10, 10}}, {20, {0, 0, 0}},   {30, {2, 31, 30}}, {50, {100, 51, 51}},
        {51, {100, 0, 0}},   {60, {1, 61, 60}}, {999, {0, 0, 0}},
    };
    for (const auto& [id, expected] : cases) EXPECT_EQ(Outlook(id), expected) << id;

    user->AstronTicket = 0;
    // One play more than the daily limit of 3 has to give 0 and not a negative count. Without
    // plays there is no next stage either.
    user->DailyPlayEventStage = 4;
    for (const int id : {30, 60}) EXPECT_THAT(Outlook(id), Each(0)) << id;
}

TEST_F(StageRules, TheLastRunningDiscountOfItsKindLowersTheEnergy) {
    // The later 20 percent wins over the earlier 90, so the order counts and not the size. The
    // last two are passed over, one as ended a second ago and one for an end that is no date.
    const List<Ref<GameEventInfo>> events = {
        Discount(Type_GameEvent::HeartReduce, 90),
        Discount(Type_GameEvent::HeartReduce, 20),
        Discount(Type_GameEvent::StageGold, 90),
        Discount(Type_GameEvent::HeartReduceTower, 50),
        Discount(Type_GameEvent::HeartReduce, 90, "2024-05-01 11:59:59"),
        Discount(Type_GameEvent::HeartReduce, 90, "never"),
    };
    user->SetStageState(1, 1);
    user->SetStageState(50, 1);
    // 6 less 20 percent is 4.8, which comes out as 5. Both 1 and 50 are cleared, but just 50
    // becomes free, and 51 pays half.
    EXPECT_EQ(Energy(1, events), 5);
    EXPECT_EQ(Energy(50, events), 0);
    EXPECT_EQ(Energy(51, events), 3);
    EXPECT_EQ(GameUtil::CalculatEventValue(6, events[2]->EventInfo), 6);

    // Without a user no stage counts as cleared, so 50 pays the halved price, and the full 6 once
    // its event has no time left.
    user = nullptr;
    EXPECT_EQ(Energy(50, events), 3);
    events[3]->SetLeftTime(0);
    EXPECT_EQ(Energy(50, events), 6);
}

TEST(GameUtil, TheFirstNewListOfOpponentsIsFree) {
    GameDefine::Instance()->ServerSetting->arena_matching_gold = 500;
    EXPECT_EQ(GameUtil::GetPvPListRefleshCost(1), 0);
    // Two paid lists at 500 each, as the first costs nothing.
    EXPECT_EQ(GameUtil::GetPvPListRefleshCost(3), 1000);
}
