/*
 * Checks the wording of what the game reports to analytics. The tests call the manager directly
 * and compare the lines that AnalyticsLog has taken down, in their order. Where a stage or a
 * product has to be looked up, a table with a few rows is set first.
 */
#include "game/player/analytics/GameAnalyticsManager.h"

#include <gmock/gmock.h>

#include "engine/types/Json.h"
#include "game/net/records/ItemInfo.h"
#include "game/tables/ShopTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "tests/support/AnalyticsLog.h"
#include "tests/support/Tables.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Reports : public testing::Test {
protected:
    Ref<AnalyticsLog> log = AnalyticsLog::Listen();
    Ref<GameAnalyticsManager> analytics = GameAnalyticsManager::Instance();
};

} // namespace

TEST_F(Reports, SendsNothingWhileSwitchedOff) {
    SetTable<Table_Shop>({"id,product_id,amount", "1,chest,2"});
    // The calls below are ones that could be reported, and the product is in the table, so the
    // silence comes from the switch alone.
    analytics->Init(false);
    analytics->SetUserID("7");
    analytics->ProgressionEvent_Login(ProgressionStatus::Start);
    analytics->SetStartPvP();
    analytics->DesignEvent_Item(1, 1);
    analytics->BusinessEvent("chest");
    EXPECT_THAT(log->Take(), IsEmpty());
}

TEST_F(Reports, NamesAStageByItsPlace) {
    SetTable<Table_Stage>({"id,world_id,stage_type,stage_degree", "3001,3,1,1", "3013,3,2,1", "3011,3,2,1",
                           "2005,2,2,1", "3007,3,2,2", "3031,3,4,1", "40005,0,6,0", "30001,0,6,0", "30000,0,6,0",
                           "20000,0,6,0", "50012,0,7,0"});
    // Nothing is sent for 3001, for 20000 or for 404, which has no row. The floor is what the id
    // exceeds its range by: 30001 is floor 1 of one dungeon, while 30000 still belongs to the
    // range above 20000 and becomes floor 10000 of another.
    for (const int id : {3001, 3013, 3031, 40005, 30001, 30000, 20000, 50012, 404})
        analytics->ProgressionEvent_Stage(ProgressionStatus::Fail, Table_Manager::Instance()->GetData<Table_Stage>(id),
                                          id == 3013);
    EXPECT_THAT(log->Take(), ElementsAre("Fail World03/Beginner/Stage3 =1", "Fail World03/Master/Stage1",
                                         "Fail DailyDungeon/Fountain/Floor5", "Fail DailyDungeon/DailyWareHouse/Floor1",
                                         "Fail DailyDungeon/EtherMine/Floor10000", "Fail Tower/Normal/Floor12"));
}

TEST_F(Reports, ReportsOnlyTheRewardsThatAreCurrencies) {
    // Item 1001 and type 3 are left out as no currencies for this report, and the last reward
    // because its amount is 0.
    analytics->AddResource_Reward(Json::Read<List<Ref<Network::RewardInfo>>>(R"([{"type":1, "amount":50},
        {"type":6, "id":4000, "amount":2}, {"type":6, "id":1001, "amount":3}, {"type":6, "id":2000, "amount":1},
        {"type":12, "amount":10}, {"type":13, "amount":4}, {"type":3, "amount":9}, {"type":2, "amount":0}])"),
                                  GameAnalyticsManager::ResourceItemID::Mail);
    EXPECT_THAT(log->Take(), ElementsAre("Source 50 Meteor Reward/Mail", "Source 2 MakeKit Reward/Mail",
                                         "Source 1 DailyAddTicket Reward/Mail", "Source 10 GuildCoin Reward/Mail",
                                         "Source 4 ArenaCoin Reward/Mail"));
}

TEST_F(Reports, SpellsItsEventsAsTheServiceKnowsThem) {
    analytics->DesignEvent("AccountPop", "Profile", "");
    // The report spells this name differently from the enum. The expected text has to keep that
    // spelling, since the service knows the event by it.
    analytics->LabRuneAffiliation = Type_Affiliation::Quorensa;
    analytics->ProgressionEvent_Lab(ProgressionStatus::Start, 0);
    analytics->ProgressionEvent_Download(ProgressionStatus::Complete);
    EXPECT_THAT(log->Take(), ElementsAre("design AccountPop:ProfileIn", "Start Lab/Quorreensa0/RuneId0 =0",
                                         "Complete DownLoadData"));
}

TEST_F(Reports, LabelsAScreenByTheListOrByItsName) {
    // The first name has a label of its own. The others lose their UI and the underscores and are
    // cut to 16 characters. The single letter is too short for that and sends nothing.
    for (const char* screen : {"UIGuild_Popup_Donation", "UIMailWindow", "UIShop_Detail_OfAVeryLongName", "U"})
        analytics->DesignEvent_UI(screen);
    EXPECT_THAT(log->Take(),
                ElementsAre("design UI:GuildDonation:In", "design UI:MailWindow:In", "design UI:ShopDetailOfAVer:In"));
}

TEST_F(Reports, PricesAPurchaseInWholeHundredths) {
    SetTable<Table_Shop>({"id,product_id,amount,currency,itemType,itemId,cartType", "1,a,19.99,USD,pack,starter,shop",
                          "2,b,0.015,EUR,,,"});
    // 19.99 has to give 1999, where a binary product cut to a whole number would give 1998. The
    // 1.5 hundredths of the second product are cut to 1, its empty cells leave just the slashes,
    // and the third has no row and is not reported.
    for (const char* product : {"a", "b", "c"}) analytics->BusinessEvent(product);
    EXPECT_THAT(log->Take(), ElementsAre("business 1999 USD pack/starter/shop", "business 1 EUR //"));
}
