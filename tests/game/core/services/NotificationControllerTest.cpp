/*
 * Checks which reminders the controller plans when the game loses focus, and for how many seconds
 * ahead. A subclass catches each plan in a map instead of passing it to the device. The fixture
 * fixes the clock and sends the options and the user by message; a test then changes these same
 * objects, ends the login and takes the focus away. Before the login has ended nothing is planned.
 */
#include "game/core/services/NotificationController.h"

#include "game/core/Data_Option.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/records/MissionRecords.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/Data_User.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/world/Data_World.h"
#include "game/tables/Type_Achievement.h"

using testing::ElementsAre, testing::IsEmpty, testing::Pair;

namespace {

constexpr auto On = Data_Option::Value_OnOff::On;
constexpr int Hour = 3600;

class Planner : public NotificationController {
public:
    using Plans = std::map<std::string, int>;

    Plans PlansOnFocus(bool focused = false) {
        OnFocus(focused);
        // Hands the plans over and leaves the map empty, so each call returns just what its own
        // focus change has planned. The map sorts by key, which is why the expected pairs stand in
        // alphabetical order.
        return std::exchange(_plans, {});
    }

private:
    void SetNotification(const String& stringKey, int second) override { _plans[stringKey] = second; }

    Plans _plans;
};

class Reminders : public testing::Test {
protected:
    void SetUp() override {
        // The device's own time is 09:00, two hours ahead of the 7 given here.
        WallClock::Set(DateTime::FromParts(2024, 5, 1, 7), TimeSpan::FromHours(2));
        const auto login = New<Network::Packet_Login>();
        login->SetResponseJsonText(R"({"level": 1, "research_heroes": [{"eta": -1}, {}, {}, {}]})");
        user->SetLoginData(login);
        // 40 of 50 hearts, the next one in 120 seconds and each later one after 300.
        user->Heart = New<ReminingTimeChecker>(40, 50, 1, 300, 120);
        MessageManager::SendMessageImmediate(MessageID::Event_Option_Data, options);
        MessageManager::SendMessageImmediate(MessageID::Event_Info_UserData, user);
    }

    static void FinishLogin() { MessageManager::SendMessageImmediate(MessageID::Event_Login_SyncEnd); }

    const Ref<Planner> planner = GameObject::Create("Planner")->AddComponent<Planner>();
    const Ref<Data_Option> options = New<Data_Option>();
    const Ref<Data_User> user = New<Data_User>();
};

} // namespace

TEST_F(Reminders, ArePlannedOnLeavingAfterTheLoginForWhatIsSwitchedOn) {
    options->MovePower = On;
    EXPECT_THAT(planner->PlansOnFocus(), IsEmpty());
    FinishLogin();
    EXPECT_THAT(planner->PlansOnFocus(true), IsEmpty());
    // Ten hearts are missing: the first takes 120 seconds and the other nine 300 each, 2820 in
    // all.
    EXPECT_THAT(planner->PlansOnFocus(), ElementsAre(Pair("pushMessage_staminaMax", 120 + 9 * 300)));
    user->Heart->SetValue(50);
    EXPECT_THAT(planner->PlansOnFocus(), IsEmpty());
}

TEST_F(Reminders, GoByTheFirstTimerToEnd) {
    options->SearchComplete = options->ZovurariRecruit = options->RandomShop = On;
    FinishLogin();
    SaveManager::SetString(SaveManager::Key::UserID, "77");
    // One minute before the device's 09:00, so the date has passed and plans nothing.
    SaveManager::SetString(SaveManager::Key::RandomShopNextOpenDate, "2024-05-01 08:59:00");
    EXPECT_THAT(planner->PlansOnFocus(), IsEmpty());

    user->Worlds()[0]->SetSearchRemainingTime(900);
    user->Worlds()[1]->SetSearchRemainingTime(600);
    user->SetZovurariProductionInfo(3, 70, 100, false, 1);
    SaveManager::SetString(SaveManager::Key::RandomShopNextOpenDate, "2024-05-01 10:00:00");
    EXPECT_THAT(planner->PlansOnFocus(),
                ElementsAre(Pair("pushMessage_explorationComplate", 600), Pair("pushMessage_randomStore", Hour),
                            Pair("pushMessage_recruitComplate", 70)));
}

TEST_F(Reminders, MealsGoByTheServersClockAndComingBackByTheDevices) {
    options->SystemAlarm = On;
    FinishLogin();
    const auto mealsAt = [&](const char* serverTime) {
        GameDefine::Instance()->ServerSetting->server_date = fmt::format("2024-05-01T{}+09:00", serverTime);
        GameUtil::UpdateServerTime();
        Planner::Plans plans = planner->PlansOnFocus();
        // Noon on the device, counted from 09:00: three hours plus 1, 3, 5 or 7 whole days. The
        // server's time changes with each call and these stay the same. They are taken out so that
        // just the meals are left to compare.
        for (const auto [days, hours] : {std::pair(1, 27), {3, 75}, {5, 123}, {7, 171}}) {
            const std::string key = fmt::format("pushMessage_dontaccess_day{}", days);
            EXPECT_EQ(plans[key], hours * Hour);
            plans.erase(key);
        }
        return plans;
    };
    EXPECT_THAT(mealsAt("11:00:00"), ElementsAre(Pair("pushMessage_lunchStamina", Hour)));
    // Lunch is half a second away, which leaves no whole second to wait, so the next meal is
    // dinner at 18:00.
    EXPECT_THAT(mealsAt("11:59:59.500"), ElementsAre(Pair("pushMessage_dinnerStamina", 6 * Hour)));
    EXPECT_THAT(mealsAt("18:00:00"), IsEmpty());
    // Once the lunch reward is taken, 11:00 plans no meal, not even dinner.
    user->GetAchievementInfo(int(Type_Achievement::LunchReward))->daily = 1;
    EXPECT_THAT(mealsAt("11:00:00"), IsEmpty());
}
