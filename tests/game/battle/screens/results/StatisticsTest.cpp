/*
 * Opens the battle statistics popup with hand-written JSON records and compares the text on screen
 * with what the numbers should give. Open sends a record to the popup, and Rows reads the list
 * back as one string per row, so a single ElementsAre covers values, shares, kills and ranking.
 * The stage held by the fixture hosts the screens, and after a tap or a close the tests step
 * frames or let it settle before they read again.
 */
#include "engine/types/Json.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/battle/screens/results/ResultPanels.h"
#include "game/battle/screens/results/statistics/StatisticsButtons.h"
#include "game/battle/screens/results/statistics/UIBattleStaistics_List.h"
#include "game/battle/screens/results/statistics/UIBattleStistics.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"
#include "tests/support/Game.h"
#include "tests/support/Players.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Templates.h"

using enum MessageID;
using testing::ElementsAre;

namespace {

Ref<Msg_BattleStaistics> Battle() {
    // The first values of the allies add up to 10,000, so 7999 is 79.99% and must show as 79%,
    // while 1 must show as 0%. ID 34 has six kills, of which five are expected to show. The enemy
    // team has no Name and one member fewer, which leaves one side of the last row empty.
    return Json::Read<Ref<Msg_BattleStaistics>>(R"({"Time":125,"IsWin":true,
        "AllyTeam":{"Power":950,"Name":"Wren","GuildName":"Lamplighters","Members":[
            {"Info":{"ID":1,"Grade":3},"Value":[2000,300,0],"KillInfos":[{"ID":10000}]},
            {"Info":{"ID":2,"Grade":1},"Value":[1,900,0],"IsDead":true},
            {"Info":{"ID":34,"Grade":5},"Value":[7999,0,0],
             "KillInfos":[{"ID":10001},{"ID":10002},{"ID":10003},{"ID":10004},{"ID":10005},{"ID":10006}]}]},
        "EnermyTeam":{"Power":12345,"Members":[
            {"Info":{"ID":10000},"Value":[300,5000,0],"IsDead":true},
            {"Info":{"ID":10001},"Value":[900,5000,0],"IsDead":true,"KillInfos":[{"ID":2,"Grade":1}]}]}})");
}

const ScreenSample sample(WindowUIName::Battle_Staistics, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    return {{Event_BattleStaistics_PvP3vs3}, {Event_BattleStaistics_Info, Battle()}};
});

class Statistics : public testing::Test {
protected:
    // The expected texts are English. The stage member is already built when this body runs, but
    // no popup has been opened yet.
    Statistics() { TextManager::ChangeLanguage(TextManager::Language::EN, false); }

    Ref<UIBattleStistics> Open(const Ref<Msg_BattleStaistics>& record) {
        return stage.OpenAsPopup(WindowUIName::Battle_Staistics, {{Event_BattleStaistics_Info, record}})
            ->GetComponent<UIBattleStistics>();
    }

    /// "value share kills" for each side.
    static std::vector<std::string> Rows() {
        const auto describe = [](const Ref<UIBattleStaistics_List_Item>& side) -> std::string {
            // A side without a member is switched off, so its labels must not be read as a result.
            if (!side->GetGameObject()->IsActive()) return "-";
            const auto kills =
                side->KillObject.FindAll([](const auto& slot) { return slot->GetGameObject()->IsActive(); });
            return fmt::format("{} {} {}", side->Value->GetText(), side->Percent->GetText(), kills.Count());
        };
        std::vector<std::string> rows;
        for (const auto& row : FindActive("List")->GetComponentsInChildren<UIBattleStaistict_List_ItemPare>())
            rows.push_back(describe(row->AllyMember) + " | " + describe(row->EnermyMember));
        return rows;
    }

    ScreenStage stage{DemoPlayer()};
};

} // namespace

TEST_F(Statistics, RanksBothTeamsByTheChosenCategory) {
    const auto popup = Open(Battle());
    EXPECT_THAT(Rows(), ElementsAre("7,999 79% 5 | 900 75% 1", "2,000 20% 1 | 300 25% 0", "1 0% 0 | -"));
    EXPECT_EQ(TextOf("AllyTeamInfo/Power") + " " + TextOf("EnermyTeamInfo/Name"), "950 ENERMY");
    EXPECT_EQ(TextOf("BattleTime"), "Battle time : 00:02:05");
    EXPECT_FALSE(popup->List->GetComponent<ScrollView>()->Vertical);

    Tap("Taken");
    StepFrames(2);
    // Both enemies took 5,000. The one with a kill is expected first although the record lists it
    // second, which is the place it had in the ranking before the tap.
    EXPECT_THAT(Rows(), ElementsAre("900 75% 0 | 5,000 50% 1", "300 25% 1 | 5,000 50% 0", "0 0% 5 | -"));
    Tap("Healed");
    StepFrames(2);
    // Nobody healed, so each share is 0 out of 0 and must still read 0%. StartsWith looks at the
    // ally side only.
    EXPECT_THAT(Rows(), testing::Each(testing::StartsWith("0 0%")));
    Tap("PopupClose");
    stage.Settle();
    // The reference turns false once the closed popup is destroyed.
    EXPECT_FALSE(popup);
}

TEST_F(Statistics, ShowsWhatADamagedRecordHas) {
    EXPECT_FALSE(Open(New<Msg_BattleStaistics>())->MainWindow->IsActive());
    stage.PressBack();
    CloseScreen();
    stage.Settle();

    const auto popup = Open(Json::Read<Ref<Msg_BattleStaistics>>(R"({"EnermyTeam":{"Members":null},
        "AllyTeam":{"Members":[null,{"Value":[]},{"Value":null,"KillInfos":[null]},{"Info":{"ID":77}},{"Value":[4]}]}})"));
    // Here the rows stay in the order of the record: the null member comes first and the 4 last. A
    // null entry in KillInfos still takes up a kill slot.
    EXPECT_THAT(Rows(), ElementsAre("- | -", "0 0% 0 | -", "0 0% 1 | -", "0 0% 0 | -", "4 100% 0 | -"));
    EXPECT_TRUE(popup->List->GetComponent<ScrollView>()->Vertical);
}

TEST_F(Statistics, PagesRoundTheMatchesOfASeries) {
    const auto opener = GameObject::Create("Opener")->AddComponent<UIBattleStisticsPvP3vs3_Button>();
    // With no matches stored yet, the button must open nothing.
    opener->OnClick();
    stage.Settle();
    EXPECT_TRUE(stage.GetScreens().IsEmpty());

    // Three separate records, so that the defeat set below touches the third match alone.
    const List<Ref<Msg_BattleStaistics>> matches = {Battle(), Battle(), Battle()};
    matches[2]->IsWin = false;
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::PvP3vs3_Staistics, matches);
    opener->OnClick();
    stage.Settle();
    // The popup starts at match 1, so Prev wraps round to 3 and Next wraps back to 1.
    for (const auto& [button, match] : {std::pair("Prev", 3), {"Next", 1}, {"Next", 2}}) {
        Tap(fmt::format("PvP3vs3_{}Button", button));
        stage.Settle();
        EXPECT_EQ(TextOf("Title"), fmt::format("Team {} Statistics", match));
        EXPECT_EQ(IsShown("AllyTeamInfo/Lose"), match == 3);
    }
}

TEST_F(Statistics, TheBareViewsShowAPortraitAndAnAmount) {
    const auto views = Instantiate(TemplateFrom(R"({
        "UIBattleStaistics_KillItem": {}, "UIBattleResultRewardItem": {},
        "+Portrait": { "look": "Icon" }, "+Icon": { "look": "Icon" }, "+Amount": { "look": "Number" } })"));
    const auto kill = views->GetComponent<UIBattleStaistics_KillItem>();
    const auto reward = views->GetComponent<UIBattleResultRewardItem>();
    kill->SetPortrait(GameUtil::GetCharacter_ResourceKey(10000));
    reward->Set(kill->Portrait->Sprite, 12345, 0);
    EXPECT_TRUE(reward->Icon->Sprite);
    EXPECT_EQ(reward->Amount->GetText(), "12,345");
}
