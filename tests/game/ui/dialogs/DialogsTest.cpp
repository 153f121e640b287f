/*
 * Opens the larger dialogs, such as rewards, greeting change, skill details, grind results and
 * production, and checks what they show and send. Most tests send a request over the bus through
 * Open, which then looks the dialog up among the stage's services. The fixture's message log runs
 * through a whole test unless it is cleared, so several expected counts add up over the rounds of
 * a loop. Animations are stepped through or settled before a button is tapped.
 */
#include "game/ui/dialogs/Dialogs.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "game/battle/messages/Msg_BattleGetSkillValue.h"
#include "game/battle/screens/UISkillCard.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/skills/Data_Skill_Zovurari.h"
#include "game/screens/workshop/UIWorkshopZovurariPieceSlot.h"
#include "game/tables/GuideTables.h"
#include "game/ui/dialogs/PopupDialog_GreetingChange.h"
#include "game/ui/dialogs/PopupDialog_Reward.h"
#include "game/ui/dialogs/PopupDialog_SkillDetailView.h"
#include "game/ui/dialogs/ResultDialogs.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"
#include "game/ui/widgets/UICommonRewardSlot.h"
#include "tests/game/ui/widgets/Widgets.h"
#include "tests/support/Players.h"

using enum MessageID;
using testing::ElementsAre;

namespace {

class FeatureDialogs : public testing::Test {
protected:
    template <class Dialog>
    Ref<Dialog> Open(MessageID msgID, const Any& request) {
        // The dialog is looked up right after the message, with no frame between, so it has to be
        // active by the time Send returns. A dialog left open from before could be found instead.
        Send(msgID, request);
        return stage.services->GetComponentInChildren<Dialog>();
    }

    /// The counts of the slots that are seen.
    static std::vector<int> Counts(const Ref<Component>& dialog) {
        std::vector<int> counts;
        // Hidden slots are passed over before their text is read, since std::stoi throws on a text
        // that is not a number.
        for (const auto& slot : dialog->GetComponentsInChildren<UICommonRewardSlot>())
            if (IsShown(slot->Window)) counts.push_back(std::stoi(slot->Count->GetText()));
        return counts;
    }

    Ref<PopupDialog_SkillDetailView> Explain(const Ref<Data_Skill>& skill, bool levelUp, bool onlyMax) {
        // Clears away the details of an earlier round, so that Open finds the new dialog.
        Send(Call_Popup_HideAllPopup);
        const auto request = New<Msg_Popup_DetailView>();
        request->SkillData = skill;
        request->LevelUpInfo = levelUp;
        request->OnlyMaxLevelInfo = onlyMax;
        return Open<PopupDialog_SkillDetailView>(Call_Popup_ShowDialog_SkillDetailView, request);
    }

    // Members are built in this order: the stage needs the user, and the log comes last so that it
    // misses what is sent while the stage is set up.
    const Ref<Data_User> user = DemoPlayer();
    ScreenStage stage{user};
    BusLog bus;
};

/// With the counts 1, 2, 3 ...
Ref<Msg_Popup_Reward> Rewards(int count) {
    const auto request = New<Msg_Popup_Reward>();
    // Every count differs, so a list of the counts also shows the order of the slots. A count of 0
    // gives a request without rewards.
    for (int index = 1; index <= count; ++index) request->AddRewardInfo(ID_Currency::Gold, 0, index, true);
    return request;
}

std::vector<int> OneTo(int last) {
    std::vector<int> numbers;
    for (int number = 1; number <= last; ++number) numbers.push_back(number);
    return numbers;
}

} // namespace

TEST_F(FeatureDialogs, RewardsAppearInOrderUnderTheInputLock) {
    Time::SetScale(0);
    const struct {
        int count;
        float height, seconds;
    } cases[] = {{15, 306, 1.5f}, {23, 510, 2.4f}, {0, 306, 0}, {16, 408, 1.7f}, {2, 306, 0.2f}};
    // Slots stand five to a row of 102, with room for three rows: 15 need 306, 16 need a fourth
    // row and 408, 23 need five rows and 510. Each slot takes about a tenth of a second to appear.
    // Larger and smaller counts alternate, so slots or a height left over from the round before
    // would be noticed.
    for (const auto& [count, height, seconds] : cases) {
        SCOPED_TRACE(count);
        // Measured on the real clock, because the game clock stands still at scale 0.
        const double start = Time::GetNow(Clock::Real);
        const auto dialog = Open<PopupDialog_Reward>(Call_Popup_ShowDialog_Reward, Rewards(count));
        StepFrames(2);
        EXPECT_FALSE(Pointer::IsEnabled());
        EXPECT_THAT(Counts(dialog), testing::IsEmpty());
        // The input lock is lifted when the last slot has appeared, so its end marks the end of
        // the sequence.
        ASSERT_TRUE(StepUntil(Pointer::IsEnabled));

        EXPECT_NEAR(Time::GetNow(Clock::Real) - start - seconds, 0.25, 0.1); // the dialog's own entrance
        EXPECT_EQ(Counts(dialog), OneTo(count));
        EXPECT_EQ(dialog->Items->GetTransform()->GetHeight(), height);
        // The list has scrolled to its end: with 23 rewards it has moved by 510 - 306 = 204, with
        // 15 or fewer not at all.
        EXPECT_NEAR(dialog->Items->GetTransform()->GetAnchoredPosition().y, height - 306, 0.1f);
        EXPECT_EQ(dialog->ScrollView->IsEnabled(), count > 15);
        Tap("CloseButton");
        stage.Settle();
    }
    EXPECT_EQ(bus.Count(Event_Popup_CloseRewardDialog), 5);
}

TEST_F(FeatureDialogs, ClosedHalfwayTheRewardsFreeTheInput) {
    for (const MessageID road : {Call_Popup_HideAllPopup, Call_Popup_HideLastPopup}) {
        // The first moment falls into the dialog's entrance, the second among the slots. Twenty
        // rewards need about two seconds, so the sequence is unfinished at both.
        for (const float seconds : {0.05f, 0.6f}) {
            Send(Call_Popup_ShowDialog_Reward, Rewards(20));
            StepSeconds(seconds);
            // Without a lock at this point, the check after closing would prove nothing.
            ASSERT_FALSE(Pointer::IsEnabled());
            Send(road);
            StepSeconds(0.3f);
            EXPECT_TRUE(Pointer::IsEnabled());
        }
    }
}

TEST_F(FeatureDialogs, CharactersGlowByGradeAndConfirmingMovesOneTutorialOn) {
    const auto request = New<Msg_Popup_Reward>();
    request->Title = "Gifts";
    request->AddRewardInfo(ID_Currency::Zovurari, 34, 1, true);
    request->AddRewardInfo(ID_Currency::ZovurariAvatar, 1, 1, true);
    request->AddRewardInfo(ID_Currency::ZovurariAvatar, 4, 1, true);
    request->AddRewardInfo(ID_Currency::ZovurariPiece, 34, 1, true);
    const Ref<TutorialDataManager> tutorials = TutorialDataManager::Instance();
    // The rounds below write their tutorial_id into this record, so it must exist first.
    tutorials->CurrentTutorial = New<Table_Tutorial>();

    // The log is not cleared between rounds, so the one case that moves the tutorial on comes
    // last. The expected count is then 0, 0 and 1.
    for (const auto& [playing, id] : {std::pair(false, 3), {true, 4}, {true, 3}}) {
        tutorials->IsTutorialPlay = playing;
        tutorials->CurrentTutorial->tutorial_id = id;
        const auto dialog = Open<PopupDialog_Reward>(Call_Popup_ShowDialog_Reward, request);
        stage.Settle();
        EXPECT_EQ(dialog->Title->GetText(), "Gifts");
        std::vector<std::string> glows;
        for (const auto& slot : dialog->Items->GetChildren())
            glows.push_back(ShownChildren(slot->FindDescendant("AfterFxs")));
        // The glows follow the order of the request. The piece of 34 has none although the
        // character 34 glows, and the two avatars differ from each other.
        EXPECT_THAT(glows, ElementsAre("Glow5", "Glow3", "", ""));
        Tap("YesButton");
        stage.Settle();
        EXPECT_EQ(bus.Count(Call_Tutorial_Next), playing && id == 3);
    }
}

TEST_F(FeatureDialogs, AGreetingIsPostedOnceAndOnlyWhenItWillDo) {
    std::vector<bool> answers;
    const auto request = New<Msg_Popup>();
    request->Text = "Hello";
    request->CallBack = {nullptr, [&](bool yes, int) { answers.push_back(yes); }};
    const auto dialog = Open<PopupDialog_GreetingChange>(Call_Popup_ShowDialog_GreetingChange, request);
    stage.Settle();
    EXPECT_EQ(dialog->Input->GetText(), "Hello");

    // In turn: the greeting already in use, one character more than the 80 allowed, a banned word,
    // and an emoji. Each must bring up its own toast.
    const std::pair<String, const char*> refused[] = {{"Hello", "ui_change_greeting_error_1"},
                                                      {std::string(81, 'a'), "ui_change_greeting_error_2"},
                                                      {"You IDIOT", "ui_contain_slang"},
                                                      {"Hi 😀", "ui_change_name_error2"}};
    for (const auto& [greeting, key] : refused) {
        dialog->Input->SetText(greeting);
        Tap("YesButton");
        EXPECT_EQ(bus.Last(Call_Popup_ShowToast).ToString(), TextManager::GetText(key));
    }
    stage.Settle();
    // A refusal leaves the dialog open and the callback uncalled.
    EXPECT_TRUE(answers.empty());

    dialog->Input->SetText(std::string(80, 'a'));
    // The second call follows without a frame between, as a fast double click might, and must not
    // post again.
    dialog->OnClickReplace();
    dialog->OnClickReplace();
    stage.Settle();
    // The log still covers the refused greetings, so a count of 1 also shows that none of them was
    // sent.
    ASSERT_EQ(bus.Count(Request_Net_Packet), 1);
    EXPECT_EQ(bus.Last(Request_Net_Packet).As<Network::Packet_ProfileMessage>()->Request->profile_message.Length(), 80);
    EXPECT_THAT(answers, ElementsAre(true));
    EXPECT_FALSE(IsShown(dialog));
}

TEST_F(FeatureDialogs, ASkillIsExplainedForEachRankAtTwoLevels) {
    const Ref<Data_Skill> skill = user->GetZovurari(1)->Active1Skill;
    skill->SetLevel(3);
    // The expected texts read rank@level. At level 3 a level-up compares 3 with 4, the plain view
    // compares 2 with 3, and with both flags set a single level per rank is left.
    const std::tuple<bool, bool, const char*> cases[] = {{true, false, "1@3 1@4 2@3 2@4 3@3 3@4 "},
                                                         {true, true, "1@3 2@3 3@3 "},
                                                         {false, false, "1@2 1@3 2@2 2@3 3@2 3@3 "}};
    for (const auto& [levelUp, onlyMax, expected] : cases) {
        // Payloads of the round before would otherwise be answered again.
        bus.Clear();
        const auto dialog = Explain(skill, levelUp, onlyMax);
        StepFrames();
        EXPECT_EQ(bus.Last(Call_Info_SetCharcterSkillValue_ID), Any(1));
        for (const Any& payload : bus.Payloads(Call_Info_GetSkillValue)) {
            const auto asked = payload.As<Msg_BattleGetSkillValue>();
            EXPECT_EQ(asked->SkillID, 101);
            // The dialog asks for its values over the bus, and the test answers in place of the
            // battle code. Sending rank and level back as the text makes it visible which answer
            // landed in which label.
            asked->Callback(fmt::format("{}@{} ", asked->SkillRank, asked->SkillLevel));
        }
        String texts;
        for (const auto& row : dialog->GetComponentsInChildren<PopupDialog_SkillDetailView_SkillSlot>())
            for (const Ref<Label>& label : {row->LeftSkillInfo, row->RightSkillInfo})
                if (IsShown(label)) texts += label->GetText();
        EXPECT_EQ(texts, expected);
        EXPECT_EQ(dialog->SkillLevel->GetText(), "Lv.3");
    }
}

TEST_F(FeatureDialogs, OnlySkillsWithACardShowOneAndALevel) {
    const Ref<Data_Character_Zovurari> hero = user->GetZovurari(1);
    // Raised to its highest level, so that the label has to read Max instead of a number.
    hero->AwakenSkill->SetLevel(hero->AwakenSkill.As<Data_Skill_Zovurari>()->MaxLevel());
    const std::tuple<Ref<Data_Skill>, const char*, const char*> cases[] = {
        {hero->AwakenSkill, "SkillCard AwakenSkill", "Lv. Max"},
        {hero->PassiveSkill, "PassiveSkill", ""},
        {hero->LeaderSkill, "LeaderSkill", ""}};
    for (const auto& [skill, shown, level] : cases) {
        const auto dialog = Explain(skill, false, false);
        EXPECT_EQ(ShownChildren(dialog->ActiveSkill->GetParent()), shown);
        EXPECT_EQ(dialog->SkillLevel->GetText(), level);
        // An empty level marks the skills without a card, which show their explanation straight
        // away. The awakening skill has its left text still empty, since no value request is
        // answered here.
        EXPECT_EQ(dialog->GetComponentInChildren<PopupDialog_SkillDetailView_SkillSlot>()->LeftSkillInfo->GetText(),
                  *level ? "" : skill->Explication());
    }
}

TEST_F(FeatureDialogs, AGrindResultFillsItsSlotsInTheOrderOfTheMap) {
    Map<int, Map<int, int>> results = {
        {ID_Currency::Gold, {{0, 1}}}, {ID_Currency::Item, {}}, {ID_Currency::Diamond, {{0, 99}}}};
    // The keys fall from 98 to 83 while the counts rise from 2 to 17, so slots sorted by key would
    // come out backwards. Item already has its place between Gold and Diamond, which puts 99 last
    // of 18 entries, beyond the 15 that are shown.
    for (int count = 2; count <= 17; ++count) results[ID_Currency::Item].Set(100 - count, count);
    EXPECT_EQ(Counts(Open<PopupDialog_GrindResult>(Call_Popup_ShowDialog_GrindResult, results)), OneTo(15));

    Send(Call_Popup_HideAllPopup);
    // With Item gone, Diamond moves up and its 99 comes into view.
    results.Remove(ID_Currency::Item);
    EXPECT_THAT(Counts(Open<PopupDialog_GrindResult>(Call_Popup_ShowDialog_GrindResult, results)), ElementsAre(1, 99));
}

TEST_F(FeatureDialogs, AProductionShowsNewCharactersAsPortraitsAndOthersAsTokens) {
    List<Ref<UIWorkshopZovurariPieceSlot::SlotInfo>> made;
    for (const bool isNew : {true, false}) {
        // The list grows from round to round, so the second dialog holds a new character and a
        // known one, and the last slot is the one just added.
        made.Add(New<UIWorkshopZovurariPieceSlot::SlotInfo>());
        made.Last()->ZovurariID = 2;
        made.Last()->New = isNew;
        Send(Call_Popup_HideAllPopup);
        const auto dialog =
            Open<PopupDialog_ZovurariProductionComplete>(Call_Popup_ShowDialog_ZovurariProductionComplete, made);
        const auto slots = dialog->GetComponentsInChildren<UICommonRewardSlot>();
        ASSERT_EQ(slots.Count(), made.Count());
        EXPECT_EQ(IsShown(slots.Last()->CharacterSlot), isNew);
        EXPECT_EQ(IsShown(slots.Last()->ZovuryeImage), !isNew);
    }
}

TEST_F(FeatureDialogs, TrainedSkillsLeadToTheirDetails) {
    const auto dialog = Instantiate<PopupDialog_SkillTrainingComplete>(
        Template::Load("UI/SubUI/UIPopDialog_SkillTrainingComplete"), stage.scene);
    const auto skill = user->GetZovurari(1)->Active1Skill.As<Data_Skill_Zovurari>();
    // Of nine skills four are shown. The second Show on the same dialog passes one, and the three
    // slots left over must be hidden again.
    dialog->Show("Done", "", List<Ref<Data_Skill_Zovurari>>::Filled(9, skill), nullptr);
    EXPECT_EQ(ShownChildren(dialog->Content), "Skill1 Skill2 Skill3 Skill4");
    dialog->Show("Done", "", {skill}, nullptr);
    EXPECT_EQ(ShownChildren(dialog->Content), "Skill1");

    // Lets the dialog come to rest before its slot is tapped.
    stage.Settle();
    Tap("Skill1");
    EXPECT_EQ(stage.services->GetComponentInChildren<PopupDialog_SkillDetailView>()->SkillName->GetText(),
              skill->Name());
}
