/*
 * Opens the popups that explain or ask for something, the number pad, the reward list, the
 * conditions and the item information, and checks their texts, their layout and the messages they
 * send. A popup gets its content from the messages handed over when it opens, so tables and the
 * player must be ready before that. A Ref to a popup turns false once the popup is destroyed,
 * which is how the tests see that it has closed.
 */
#include "engine/ui/ScrollView.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/tables/EquipmentTables.h"
#include "game/tables/ItemTables.h"
#include "game/tables/SkillTables.h"
#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/navigation/UICommonItemNavigationList.h"
#include "game/ui/popups/UIAbnormalState.h"
#include "game/ui/popups/UIItemInfo.h"
#include "game/ui/popups/UINumberPad.h"
#include "game/ui/popups/UIRewardInfo.h"
#include "game/ui/stack/WindowUIName.h"
#include "game/ui/widgets/ExplanationButtons.h"
#include "tests/game/ui/widgets/Widgets.h"
#include "tests/support/Players.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/Tables.h"

using enum MessageID;

namespace {

// Ignores the player that it is given, so the sample is the same for each one.
const ScreenSample potion(WindowUIName::ItemInfo, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    const auto reward = New<Msg_ItemInfo>();
    reward->CurrentcyID = ID_Currency::Item;
    reward->ItemID = 1001;
    return {{MessageID::Call_ItemInfo_Info, reward}};
});

class InfoPopups : public testing::Test {
protected:
    // Popup has to be a component on the root object of the screen `name`, because GetComponent is
    // asked there.
    template <class Popup>
    Ref<Popup> Open(const String& name, const List<ScreenMessage>& messages) {
        return stage.OpenAsPopup(name, messages)->GetComponent<Popup>();
    }

    // `kind` is one of ID_Currency and decides what `id` refers to: an item, an enchantment, or
    // nothing for gold, which is given 0.
    Ref<UIItemInfo> Explain(int kind, int id) {
        const auto reward = New<Msg_ItemInfo>();
        reward->CurrentcyID = kind;
        reward->ItemID = id;
        return Open<UIItemInfo>(WindowUIName::ItemInfo, {{Call_ItemInfo_Info, reward}});
    }

    // Declared before `stage`, which is built from it. The 1500 pieces of item 7 are the count
    // expected further down.
    const Ref<Data_User> user = DemoPlayer(R"({"items":[{"item_id":7,"quantity":1500}]})");
    ScreenStage stage{user};
    BusLog bus;
};

} // namespace

TEST_F(InfoPopups, TheNumberPadAnswersWithWhatWasTyped) {
    // The first key replaces the starting number as a whole: 500 and then "30" gives 30, and
    // deleting from an untouched 1500 gives 0. Leading zeros vanish, so "9C005" ends as 5. The
    // limit is 9999999: a larger start is cut down to it, and the eighth digit of "12345678" is
    // dropped. Typed numbers are grouped by commas, the starting number is not.
    const struct {
        int start;
        std::string keys; // "<" deletes, "C" clears
        const char* shown;
        int answer;
    } cases[] = {{1500, "", "1500", 1500},
                 {1500, "<", "0", 0},
                 {500, "30", "30", 30},
                 {123456789, "", "9999999", 9999999},
                 {7, "9C005", "5", 5},
                 {7, "1122<", "112", 112},
                 {7, "12345678", "1,234,567", 1234567}};
    for (const auto& [start, keys, shown, answer] : cases) {
        SCOPED_TRACE(keys);
        const auto pad = Open<UINumberPad>(WindowUIName::NumberPad, {{Call_NumberPad_SetNumber, start}});
        for (const char key : keys) Tap(key == '<' ? "Delete" : key == 'C' ? "Reset" : fmt::format("Key{}", key));
        StepFrames();
        EXPECT_EQ(pad->Number->GetText(), shown);
        Tap("Enter");
        // Gives the pad time to close, which Enter does besides sending the answer.
        stage.Settle();
        EXPECT_EQ(bus.Last(Event_NumberPad_InputNumber), Any(answer));
        EXPECT_FALSE(pad);
    }

    // The answers of the cases above would otherwise be counted below, where closing without Enter
    // must send none.
    bus.Clear();
    const auto pad = Open<UINumberPad>(WindowUIName::NumberPad, {{Call_NumberPad_SetName, "Potions"}});
    EXPECT_EQ(pad->Name->GetText(), "Potions");
    Tap("PopupClose");
    stage.Settle();
    EXPECT_FALSE(pad);
    EXPECT_EQ(bus.Count(Event_NumberPad_InputNumber), 0);
}

TEST_F(InfoPopups, TheRewardListScrollsOnlyWhenItHasTo) {
    // Eighteen rewards are the most that fit without scrolling, so both sides of the limit are
    // tried.
    for (const int count : {18, 19}) {
        const auto info = New<Msg_RewardInfo>();
        info->Rewards = List<Ref<Msg_RewardInfo::Reward>>::Filled(count, New<Msg_RewardInfo::Reward>());
        const auto popup = Open<UIRewardInfo>(WindowUIName::RewardInfo, {{Event_RewardInfo_Info, info}});
        EXPECT_EQ(popup->Items->GetChildCount(), count);
        EXPECT_EQ(popup->ScrollView->Vertical, count > 18);
        // Compares the real heights as well, so that the scroll setting cannot drift away from the
        // layout.
        EXPECT_EQ(popup->Items->GetTransform()->GetHeight() > popup->ScrollView->GetTransform()->GetHeight(),
                  count > 18);
        CloseScreen();
        stage.Settle();
    }
}

TEST_F(InfoPopups, ConditionsAreExplainedAsFarAsThereAreLines) {
    const auto button = MakeWidget<UICommonAbnormalStateButton>(R"({ "look": "ConditionButton" })");
    const auto skill = New<Table_Skill_info>();
    // A skill without a text for its conditions and no skill at all both hide the button.
    for (const Ref<Table_Skill_info>& without : {skill, Ref<Table_Skill_info>()}) {
        button->SetConditionInfo(without);
        EXPECT_FALSE(IsShown(button));
    }
    // The keys are separated by "#". The second text has five pieces, the third of them empty, and
    // four lines are shown for it.
    const std::pair<const char*, const char*> cases[] = {
        {"ui_ok#ui_cancel", "Condition1 Condition2"},
        {"ui_ok#ui_cancel##ui_ok#ui_ok", "Condition1 Condition2 Condition3 Condition4"}};
    for (const auto& [keys, lines] : cases) {
        skill->skill_condition_expl = keys;
        // The same skill object is changed for each case, so it must be handed over again.
        button->SetConditionInfo(skill);
        button->OnClick();
        stage.Settle();
        // Searched for under the services rather than the scene, which proves where the popup was
        // put.
        const auto popup = stage.services->GetComponentInChildren<UIAbnormalState>();
        ASSERT_TRUE(popup) << "it belongs in front of the dialogs";
        EXPECT_EQ(ShownChildren(popup->GetGameObject()->FindDescendant("Slots")), lines);
        EXPECT_EQ(popup->Slots[1]->ConditionLabel->GetText(), TextManager::GetText("ui_cancel"));
        Tap("PopupClose");
        stage.Settle();
    }
}

TEST_F(InfoPopups, AnItemShowsItsCountAndItsPlaces) {
    // Empty pieces and "x" give no row: "3#" leads to one place, "12##x#40" to two.
    SetTable<Table_Item>({"id,item_name,navigation_get,navigation_use", "7,ui_ok,3#,12##x#40"});
    const auto item = Explain(ID_Currency::Item, 7);
    EXPECT_EQ(item->ItemName->GetText(), TextManager::GetText("ui_ok"));
    EXPECT_EQ(item->ItemCount->GetText(), "1,500");
    EXPECT_EQ(item->NavigationList->GetComponentsInChildren<UIListItemBase>().Count(), 1);
    EXPECT_EQ(item->UseNavigationList->GetComponentsInChildren<UIListItemBase>().Count(), 2);
    EXPECT_TRUE(item->GetGameObject()->IsWithin(stage.services)) << "it belongs in front of the dialogs";

    // Gold has no count line.
    EXPECT_FALSE(IsShown(Explain(ID_Currency::Gold, 0)->ItemCountText));
}

TEST_F(InfoPopups, AnEnchantmentListsTheStatsThatItChanges) {
    // Stat 1 has the value 1200 and reads "+1,200" in blue. Stat 4 has no value and is left out.
    // Stat 5 is kept in hundredths of a percent, so -250 reads "-2.50%" in red.
    SetTable<Table_Enchant>(
        {"id,enchant_explain,attribution1,attribution1_value,attribution2,attribution3,attribution3_value",
         "1,ui_ok,1,1200,4,5,-250"});
    EXPECT_EQ(Explain(ID_Currency::Enchant, 1)->ItemExplanation->GetText(),
              fmt::format("{} {}<color=#0099FF>+1,200</color> {}<color=#FF3300>-2.50%</color>",
                          TextManager::GetText("ui_ok"), GameUtil::GetStatName(Type_Attribution::Attack),
                          GameUtil::GetStatName(Type_Attribution::Critical)));
    // There is no row 2, which gives an empty text.
    EXPECT_EQ(Explain(ID_Currency::Enchant, 2)->ItemExplanation->GetText(), "");
}

TEST_F(InfoPopups, AShortcutClosesTheItemPopupAndNothingElse) {
    // Stands under the item popup and must outlive every round.
    const auto below = Open<UINumberPad>(WindowUIName::NumberPad, {});
    // The two messages may come alone or together, in either order.
    const std::vector<MessageID> roads[] = {{Call_Navigation_Goto},
                                            {Event_Navigation_SamePlace},
                                            {Event_Navigation_SamePlace, Call_Navigation_Goto},
                                            {Call_Navigation_Goto, Event_Navigation_SamePlace}};
    for (const std::vector<MessageID>& road : roads) {
        const auto item = Explain(ID_Currency::Gold, 0);
        bus.Clear();
        for (const MessageID msgID : road) Send(msgID, msgID == Call_Navigation_Goto ? Any(3) : nullptr);
        // Counted before anything settles. A move that comes first pops the item popup once; after
        // Event_Navigation_SamePlace no pop may be sent, not even by a move that follows, since it
        // could hit the number pad.
        EXPECT_EQ(bus.Count(Call_UI_Pop), road[0] == Call_Navigation_Goto);
        stage.Settle();
        EXPECT_FALSE(item);
        ASSERT_TRUE(below);
    }
}
