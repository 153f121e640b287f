/*
 * Checks reward records whose state follows from the clock, from tables or from server records:
 * timed production, box slots, the vault and goal events. The timed tests set WallClock and
 * advance it by hand, so the seconds left are exact. Tables are filled with SetTable before a
 * record looks anything up in them, and server records are parsed from literal JSON.
 */
#include "game/player/rewards/Data_BoxSlot.h"
#include "game/player/rewards/Data_EventBase.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/player/rewards/Data_ZovurariProduction.h"

#include "engine/text/DateTime.h"
#include "engine/types/Json.h"
#include "game/net/records/EventRecords.h"
#include "game/net/records/MailRecords.h"
#include "game/net/records/MissionRecords.h"
#include "game/net/records/ShopRecords.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/EventTables.h"
#include "game/tables/ShopTables.h"
#include "tests/support/Tables.h"

namespace {

TEST(Production, IsDoneWhenItsTimeIsOverAndNeverWhenEmpty) {
    SetTable<Table_Character_slot_value>({"index,free_account_level,dia", "1,1,0", "2,10,200"});
    WallClock::Set(DateTime::FromParts(2025, 3, 1));
    // The first argument, 1, leads to the table row with index 2, since the rows count from one;
    // hence level 10 and cost 200.
    const auto slot = New<Data_ZovurariProduction>(1, 0, 0, false, 0);
    EXPECT_EQ(slot->UnlockLevel, 10);
    EXPECT_EQ(slot->UnlockCost, 200);

    // The later values hold after the 60 seconds that the loop lets pass: 100 leaves 40, and 60
    // leaves exactly 0, which counts as done. A negative eta empties the slot, which is then not
    // done although nothing is left.
    const struct {
        int eta;
        bool doneAtOnce, doneLater;
        int leftLater;
    } cases[] = {{0, true, true, 0}, {100, false, false, 40}, {60, false, true, 0}, {-1, false, false, 0}};
    for (const auto& [eta, doneAtOnce, doneLater, leftLater] : cases) {
        SCOPED_TRACE(eta);
        // The same slot serves all cases while the clock runs on, so Set has to replace the former
        // state and reckon from the present time.
        slot->Set(eta, 100, false, 2);
        EXPECT_EQ(slot->IsEmpty, eta < 0);
        EXPECT_EQ(slot->IsDone(), doneAtOnce);
        WallClock::Advance(TimeSpan::FromSeconds(60));
        EXPECT_EQ(slot->IsDone(), doneLater);
        EXPECT_EQ(slot->LeftSecond(), leftLater);
    }
}

TEST(BoxSlot, TakesItsStateFromBoxTimeAndLock) {
    using enum Data_BoxSlot::State;
    WallClock::Set(DateTime::FromParts(2025, 3, 1));
    // The 5 expected in the first three rows is the time given to the constructor, which Set
    // leaves in place there. Grade 0 disregards the lock and is Activated, while grade 1 with the
    // same flag becomes Lock. Without a lock, grade 1 follows eta: 30 runs, 0 is Complete and -1
    // waits to be opened.
    const struct {
        int grade, eta;
        bool locked;
        Data_BoxSlot::State state;
        int left;
    } cases[] = {
        {0, -1, true, Activated, 5},   {0, 0, false, Complete, 5}, {1, 30, true, Lock, 5},
        {1, 30, false, Activated, 30}, {1, 0, false, Complete, 0}, {1, -1, false, OpenEnable, 0},
        {-1, -1, false, Empty, 0},
    };
    for (const auto& [grade, eta, locked, state, left] : cases) {
        const auto slot = New<Data_BoxSlot>(0, 1, 5, false);
        slot->Set(grade, eta, locked);
        EXPECT_EQ(slot->SlotState, state) << grade << " " << eta;
        EXPECT_EQ(slot->RemainingTime(), left) << grade << " " << eta;
    }

    const auto opening = New<Data_BoxSlot>(0, 1, 5, false);
    // Of the box's 5 seconds one is left after the first step of 4, and none after the second.
    for (const auto state : {Activated, Complete}) {
        WallClock::Advance(TimeSpan::FromSeconds(4));
        opening->UpdateState();
        EXPECT_EQ(opening->SlotState, state);
    }
}

TEST(Vault, FindsEntriesAndCountsApartFromThem) {
    SetTable<Table_Shop>({"id,product_id", "1,lamp", "2,oil"});
    const auto vault = New<Data_Vault>();
    vault->SetInfos(
        Json::Read<List<Ref<Network::VaultInfo>>>(R"([{"product_id":"wick"},{"_id":"b","product_id":"lamp"}])"));
    // The shop table turns id 1 into the product "lamp", which is the second entry of the vault.
    EXPECT_EQ(vault->GetVaultInfo(1), vault->Vaults[1]);
    EXPECT_EQ(vault->GetVaultInfoByID("b"), vault->Vaults[1]);
    // The first entry came without an id, and an empty search must not find it.
    EXPECT_FALSE(vault->GetVaultInfoByID(""));
    EXPECT_TRUE(vault->HasVault("wick"));
    // Id 2 is a known product that the vault lacks; id 3 has no row in the shop table at all.
    EXPECT_FALSE(vault->HasVault(2));
    EXPECT_FALSE(vault->HasVault(3));

    vault->AddCount();
    EXPECT_EQ(vault->Count, 3);
    // The count began at the two entries and was raised to 3, so the fourth step down has to stop
    // at 0. The entries themselves stay.
    for (int collected = 0; collected < 4; ++collected) vault->MinusCount();
    EXPECT_EQ(vault->Count, 0);
    EXPECT_EQ(vault->Vaults.Count(), 2);
}

TEST(EventEntry, AGoalEventLastsUntilAllIsDoneAndTaken) {
    SetTable<Table_Goal_event>({"id", "1", "2"});
    SetTable<Table_Goal_event_reward>({"point", "10", "20"});
    const auto event = New<Data_EventBase>();
    EXPECT_TRUE(event->IsActive());
    event->SetEventTag(Data_EventBase::EventTag::Goal);
    EXPECT_FALSE(event->IsActive());

    // The first record lacks goal 2 and the second lacks point 10, so both keep the event active.
    // The third has everything the two tables list, and the order of its goals does not matter.
    const std::pair<const char*, bool> cases[] = {
        {R"({"goal_ids":[1],"goal_point_ids":[10,20]})", true},
        {R"({"goal_ids":[1,2],"goal_point_ids":[20]})", true},
        {R"({"goal_ids":[2,1],"goal_point_ids":[10,20]})", false},
    };
    for (const auto& [record, active] : cases) {
        event->SetEventData(Json::Read<Network::GoalUserInfo>(record));
        EXPECT_EQ(event->IsActive(), active) << record;
    }
}

} // namespace
