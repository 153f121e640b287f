/*
 * Drives the skill page of the character screen by its buttons and reads back its texts, its
 * toasts and the messages on the bus. A small listener answers the page's questions for skill
 * values with the level and rank that were asked for, so a text such as "L3R1" shows which
 * question the page sent. The tests open the page with Show, some with JSON that changes the
 * player, then change the player's data directly, and a message makes the open page read it again.
 */
#include "game/battle/messages/Msg_BattleGetSkillValue.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "tests/game/screens/characters/CharacterPages.h"

using enum MessageID;
using testing::HasSubstr;

namespace {

const ScreenSample trained(WindowUIName::Lab_SkillTraining_Complete,
                           [](const Ref<Data_User>& user) -> List<ScreenMessage> {
                               return {{Event_Lab_SkillTraining_Complete_Popup, user->GetZovurari(1)->Active1Skill}};
                           });

/// Answers each value with the level and the rank that it was asked for.
class EchoingValues : public MessageListener {
protected:
    void AddMessageListener() override { AddListener(Call_Info_GetSkillValue); }

    void OnMessage(MessageID, const Any&, const Any& data) override {
        // The payload is the question itself, and the answer goes back through its Callback. A
        // question for level 3 and rank 2 is answered with "L3R2".
        const auto question = data.As<Msg_BattleGetSkillValue>();
        question->Callback(Format("L{0}R{1}", question->SkillLevel, question->SkillRank));
    }
};

class SkillsPage : public CharacterPages {
protected:
    // The listener is made before a test can call Show, so the first questions of the page already
    // find it.
    SkillsPage() { GameObject::Create("Values")->AddComponent<EchoingValues>(); }
};

} // namespace

TEST_F(SkillsPage, TheSelectedSlotOutlastsPagingAndOtherPages) {
    // The character shown is 1, but the JSON trains the second skill of character 3, which comes
    // in later.
    Show(1, Page::Skill, R"({"heroes":{"3":{"skill_levels":[1,6,1]}}})");
    EXPECT_TRUE(IsShown("FirstSkill/Selection"));
    EXPECT_EQ(TextOf("Value1/StatValue"), "L3R1/L3R2/L3R3%");
    EXPECT_EQ(TextOf("Value1/NextStatValue"), "L4R1/L4R2/L4R3%");
    EXPECT_FALSE(IsShown("Value3/Window"));

    Press("SecondSkill");
    Press("StatTab");
    // The character changes while the stat page is open, so the chosen slot has to survive both a
    // change of page and a change of character.
    const auto other = game->User()->GetZovurari(3);
    Send(Event_CharacterInfo_ZovurariData, other);
    Press("SkillTab");
    EXPECT_TRUE(IsShown("SecondSkill/Selection"));
    EXPECT_FALSE(IsShown("FirstSkill/Selection"));
    EXPECT_EQ(TextOf("Details/SkillName"), other->Active2Skill->Name().Str());
    EXPECT_THAT(TextOf("Value1/StatValue"), HasSubstr("L6R1"));

    // Level 6 is the last, so there is no next value and nothing to train. The first skill of the
    // same character is at level 1 and brings the button back.
    EXPECT_EQ(TextOf("SecondSkill/SkillLevel"), "MAX");
    EXPECT_FALSE(IsShown("Value1/Next"));
    EXPECT_FALSE(IsShown("Train"));
    Press("FirstSkill");
    EXPECT_TRUE(IsShown("Train"));
}

TEST_F(SkillsPage, WhatIsLackingIsToldInOrderAndExactlyEnoughTrains) {
    // The step from level 4 to 5 takes 8 of item 30, one of item 51 and 32000 gold.
    Show(1, Page::Skill, R"({"gold":32000,"heroes":{"1":{"skill_levels":[4,1,1]}}})"); // 8 books and a kit
    const Ref<Data_User> user = game->User();
    // Sets the exact stock and announces it before pressing, so the page decides on the new
    // amounts.
    const auto tryWith = [&](int books, int kits, int gold) {
        user->SetItem(30, books);
        user->SetItem(51, kits);
        user->Gold = gold;
        Send(Event_InfoUpdate_UserData, user);
        Press("Train");
    };
    // Here everything is lacking, yet the toast names the books, which come first in the order.
    tryWith(7, 0, 0);
    EXPECT_THAT(LastToast(), HasSubstr(TextManager::GetText("item_30_name").Str()));
    tryWith(8, 0, 0);
    EXPECT_THAT(LastToast(), HasSubstr(TextManager::GetText("item_51_name").Str()));
    EXPECT_EQ(TextOf("Kits/Amount"), "0/1");
    // One gold too few opens a dialog instead of a toast, and up to here no request may have gone
    // out.
    tryWith(8, 1, 31999);
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_LackGold), 1);
    EXPECT_EQ(CountRequests(), 0);
    stage->PressBack();

    tryWith(8, 1, 32000);
    AwaitAnswer();
    EXPECT_EQ(TextOf("TMP_SkillLevel"), "Lv5");
    Tap("Button_Close");
    stage->Settle();
    EXPECT_EQ(stage->GetScreens().Count(), 1);
    // The 8 books set above are all used, so the 32 come with the answer. The 10 are the price of
    // the next level.
    EXPECT_EQ(TextOf("Books/Amount"), "32/10");
    EXPECT_THAT(TextOf("Value1/StatValue"), HasSubstr("L5R1"));
}

TEST_F(SkillsPage, ALockedSkillIsExplainedAndThenNamesItsAwakening) {
    Show(2, Page::Skill);
    EXPECT_EQ(TextOf("SkillLockNotice"), "Awakening 1 opens the leader skill.");
    // The details open at once, while the toast has to wait. It is checked as absent first and is
    // due within the next 0.6 seconds.
    Tap("Page3/Passive");
    EXPECT_EQ(bus.Last(Call_Popup_ShowDialog_SkillDetailView).As<Msg_Popup_DetailView>()->SkillData,
              hero->PassiveSkill);
    EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 0);
    StepSeconds(0.6f);
    EXPECT_EQ(LastToast(), "Awakening 2 opens the passive skill.");
}

TEST_F(SkillsPage, EachDetailsButtonExplainsItsOwnSkill) {
    Show(1, Page::Skill);
    // The request is taken from the bus before the details are closed, and closing them makes the
    // page reachable for the next button.
    const auto explainedBy = [&](const String& button) {
        Press(button);
        const auto request = bus.Last(Call_Popup_ShowDialog_SkillDetailView).As<Msg_Popup_DetailView>();
        stage->PressBack();
        return request->SkillData;
    };
    EXPECT_EQ(explainedBy("Page3/Leader"), hero->LeaderSkill);
    Press("SecondSkill");
    EXPECT_EQ(explainedBy("Page3/Details"), hero->Active2Skill);
    Press("Train");
    AwaitAnswer();
    // The page has already asked for the details of this same skill. Without clearing the log,
    // that old request could pass for the one from the result popup.
    bus.Clear();
    EXPECT_EQ(explainedBy("Button_Detail"), hero->Active2Skill);
}
