/*
 * Checks how feeding items to a hero is answered on the device, without a server. The fixture
 * fills small tables, adds the controller and asks for the player's data. Feed then sends its
 * request immediately and returns the same packet, whose Response is already filled in. The tests
 * compare that answer with the player's own data, as both have to show the same result.
 */
#include "game/net/LocalNetworkController.h"

#include <gmock/gmock.h>

#include "engine/scene/GameObject.h"
#include "engine/text/Format.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/ItemTables.h"
#include "tests/support/Bus.h"
#include "tests/support/Session.h"
#include "tests/support/Tables.h"

using namespace Network;
using enum MessageID;
using testing::ElementsAre;

namespace {

class LocalAnswers : public testing::Test {
protected:
    LocalAnswers() {
        // A potion is worth 50, and getting past level 1, 2 or 3 takes 100, 200 or 300.
        SetTable<Table_Item>({"id,value1", "1001,50"});
        SetTable<Table_Sorvel_lv_exp>({"level,account_exp_maximum", "1,100", "2,200", "3,300", "4,400"});
        SetTable<Table_Advancement>({"advancement_id,max_level", "0,2", "1,4"});
        GameObject::Create("Local")->AddComponent<LocalNetworkController>();
        MessageManager::SendMessageImmediate(Call_Info_UserData);
    }

    static Ref<Packet_HeroConsumable> Feed(int heroId, int itemId, int quantity) {
        // Doubled braces stand for single ones, so Feed(1, 1001, 2) asks with
        // {"items":[{"item_id":1001, "quantity":2}]}.
        const auto packet = Asking<Packet_HeroConsumable>(
            Format(R"({{"items":[{{"item_id":{0}, "quantity":{1}}}]}})", itemId, quantity), heroId);
        MessageManager::SendMessageImmediate(Request_LocalNet_Packet, packet);
        return packet;
    }

    // Initialised before the constructor's body runs, so the player is logged in when the body
    // asks for the user data.
    Ref<Data_User> user = LogInOffline();
};

} // namespace

TEST_F(LocalAnswers, PotionsRaiseTheLevelUpToItsCap) {
    // Seven potions give 350: level 1 takes 100, level 2 takes 200, and 50 are left at level 3.
    // Thirteen give 650, of which 350 reach level 3, where its maximum of 300 cuts them off.
    const struct {
        const char* what;
        int awaken, level, potions, newLevel, newExp;
    } cases[] = {
        {"less than a level", 0, 1, 1, 1, 50},
        {"exactly a level", 0, 1, 2, 2, 0},
        {"several levels", 0, 1, 7, 3, 50},
        {"past the cap that the server gave", 0, 1, 13, 3, 300},
        {"at the cap", 0, 3, 5, 3, 0},
        {"the last awakening has the table's cap", 1, 1, 99, 4, 400},
        {"an awakening that the table lacks", 9, 1, 2, 2, 0},
    };
    const auto hero = user->GetZovurari(1);
    for (const auto& [what, awaken, level, potions, newLevel, newExp] : cases) {
        SCOPED_TRACE(what);
        hero->Awaken = awaken;
        hero->Level = level;
        // Differs from the 2 that the table has for awakening 0, so reaching level 3 shows that
        // the hero's own cap counts there. Awakening 1 goes on to the table's 4.
        hero->MaxLevel = 3;
        hero->Exp = 0;
        user->SetItem(1001, 100);

        const auto answer = Feed(1, 1001, potions)->Response;
        EXPECT_THAT((std::array{hero->Level, hero->Exp}), ElementsAre(newLevel, newExp));
        EXPECT_THAT((std::array{answer->hero->level, answer->hero->exp}), ElementsAre(newLevel, newExp));
        // Potions are used up even where the cap keeps them from adding anything.
        EXPECT_EQ(user->GetItemCount(1001), 100 - potions);
        EXPECT_EQ(answer->items.Find([](const auto& item) { return item->item_id == 1001; })->quantity, 100 - potions);
    }
}

TEST_F(LocalAnswers, WhatIsUnknownIsAnsweredAtOnceAndChangesNothing) {
    BusLog bus{Response_LocalNet_Packet, Event_InfoUpdate_UserData};
    // The item table has no 9000, so the hero keeps its level and the item its count. An unknown
    // hero, 77 below, gives an answer without a hero.
    EXPECT_EQ(Feed(1, 9000, 1)->Response->hero->level, 12);
    EXPECT_THAT(bus.Ids(), ElementsAre(Response_LocalNet_Packet, Event_InfoUpdate_UserData));
    EXPECT_EQ(Feed(77, 1001, 1)->Response->hero, nullptr);
    EXPECT_EQ(user->GetItemCount(9000), 4);
    EXPECT_EQ(user->GetItemCount(1001), 8);

    bus.Clear();
    // A packet of another kind gets no local response, yet the player's data is still announced.
    MessageManager::SendMessageImmediate(Request_LocalNet_Packet, New<Packet_Heroes>());
    EXPECT_THAT(bus.Ids(), ElementsAre(Event_InfoUpdate_UserData));
}
