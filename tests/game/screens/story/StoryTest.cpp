/*
 * Plays story scenes, browses the story lists and the picture album and turns the help pages on an
 * offline stage, judging each by what is shown and by the messages counted on the bus. Most scene
 * cases write their own steps into one scenario, let frames pass, and then look objects up by name
 * or tap onwards. Errors that a case provokes are announced before the step that reports them.
 * Where a reward is due, the case itself hands in the server's reply, so the order of request,
 * answer and repeated ending is under its control.
 */
#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/files/TextAsset.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/TimeManager.h"
#include "game/net/packets/RewardPackets.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/story/StoryManager.h"
#include "game/screens/story/album/UIECGViewer.h"
#include "game/screens/story/scenes/UIStoryScript_List.h"
#include "game/screens/story/scenes/UIStoryViewer.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/GuideTables.h"
#include "game/tables/StoryTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/figures/UICommonMoveImage.h"
#include "game/ui/stack/WindowUIName.h"
#include "tests/support/Game.h"
#include "tests/support/LogWatch.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/Pictures.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/Screens.h"
#include "tests/support/Tables.h"

#include <gmock/gmock.h>

using enum MessageID;

namespace {

// Pairs the viewer with the message that names its scenario. The player passed in is not used,
// because the scenario is picked by name alone.
const ScreenSample viewer(WindowUIName::StoryViewer, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    return {{Call_StoryViewer, "story_1_2"}};
});

// The viewer is handed a list with a single entry, whose album row is looked up by id 1, so this
// sample depends on that row being in the table.
const ScreenSample picture(WindowUIName::ECGViewer, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    const auto info = New<UIECGViewer::ECGInfo>();
    info->ListECG.Add(New<UIPhotoBook::ECGInfo>());
    info->ListECG.First()->TableAlbum = Table_Manager::Instance()->GetData<Table_Album>(1);
    return {{Event_ECGViewer_Enter, info}};
});

class Story : public OfflineScreen {
protected:
    // English is forced because later cases compare whole English sentences, such as the line "So
    // you learned to shoot."
    Story() {
        TextManager::ChangeLanguage(TextManager::Language::EN, true);
        TutorialDataManager::Instance()->SetTutorials({103});
    }

    /// Plays these steps, each "target,mode,kind,emotion,line,value,resource", in the place of a scenario's own.
    void Play(std::initializer_list<String> steps) {
        // This list shares its contents with the scenario that StoryManager holds, so clearing and
        // filling it here changes what PlayOver finds under the same name.
        const auto rows = StoryManager::Instance()->GetScenario("story_pip")->ListSequence;
        rows.Clear();
        // A step has seven fields. The row number in front and the skip mark behind make the nine
        // that a record needs, so "None,,Delay,,,9," becomes "1,None,,Delay,,,9,,False". The
        // number is taken from the count before adding, which makes the first row 1.
        for (const String& step : steps)
            rows.Add(
                New<Conversation_Sequence>(Strings::Split(fmt::format("{},{},False", rows.Count() + 1, step), ",")));
        UIStoryViewer::PlayOver("story_pip", Timing::AtOnce);
        StepFrames(4);
    }

    // Taps the middle of the scene every six frames until one more ending is counted, giving up
    // after 400 taps. The exact comparison afterwards catches a scene that does not end as well as
    // one that ends twice. A failed assertion leaves only this method, so the calling case goes
    // on.
    void TapToTheEnd() {
        const int ends = bus.Count(Event_Story_ScenarioEnd);
        for (int tap = 0; tap < 400 && bus.Count(Event_Story_ScenarioEnd) == ends; ++tap) {
            TapAt({640, 300});
            StepFrames(6);
        }
        ASSERT_EQ(bus.Count(Event_Story_ScenarioEnd), ends + 1);
        stage.Settle();
    }

    // Gives the graphic now standing at a place, or an empty reference when nothing stands there.
    // The image handed back through the parameter is not needed. The place itself must be active
    // and carry the component.
    static Ref<Graphic> Body(const String& place) {
        Ref<Image> face;
        return FindActive(place)->GetComponent<UICommonMoveImage>()->GetTargetObject(face);
    }

    // The index counts the children of the list from 0, locked cards included, so it follows the
    // order on screen and not the ids in the tables.
    static void TapCard(int index) {
        const List<Ref<GameObject>> cards = FindActive("ContentWindow")->GetChildren();
        TapAt(Canvas::LocalToScreen(cards[index], {}));
    }
};

} // namespace

// Spaces and a plus sign around the number are accepted, a target may be given as a number (5 is
// the text box), the skip mark may be in capitals, and a tenth field is ignored.
TEST(StoryRecords, ReadWhatIsWellFormedAndRefuseTheRest) {
    const auto step = New<Conversation_Sequence>(Strings::Split(" +7 ,5,,Text,joy,key,laugh_1,rowan,TRUE,more", ","));
    EXPECT_EQ(step->SeqId, 7);
    EXPECT_EQ(step->TargetObjectTag, TargetTag::TextBox);
    EXPECT_TRUE(step->IsSkipPoint);
    // The four lines fail for different reasons: too few fields, a row number that is no number,
    // an unknown target, and a skip mark that is neither true nor false.
    for (const char* line : {"1,Left,,Text", "x,Left,,Text,,,,,False", "1,Up,,Text,,,,,False", "1,Left,,Text,,,,,yes"})
        EXPECT_THROW(New<Conversation_Sequence>(Strings::Split(line, ",")), FormatError) << line;

    // The talk texts start at the seventh field, so language 1 reads the eighth, "one||two", where
    // the double bar stands for a line break. An empty talker is read as empty text and is no
    // error.
    const auto line = New<Conversation_Text>(Strings::Split("key,,,,,,ko,one||two,ja,tw", ","));
    EXPECT_EQ(line->TalkIn(1), "one\ntwo");
    EXPECT_EQ(line->TalkerIn(1), "");
    // Coordinates are parted by "#", and one that is left out counts as zero: "12.5#-3" gives
    // 12.5, -3 and 0.
    EXPECT_EQ(New<Story_Position>(List<String>{"pip", "12.5#-3", "1#1"})->Posistion, Vector3(12.5f, -3, 0));
}

// The first loop makes sure that each episode in the table names a scenario that can be found. The
// second goes by the scenario files instead, so a file that no episode mentions is played too.
TEST_F(Story, EveryScenarioPlaysToItsEnd) {
    for (const Ref<Table_Story_low>& episode : Table_Manager::Instance()->GetDataList<Table_Story_low>())
        EXPECT_TRUE(StoryManager::Instance()->GetScenario(episode->story_file_name)) << episode->id;
    for (const Ref<TextAsset>& scenario : ResourceLoad::GetScenarioDatas()) {
        SCOPED_TRACE(scenario->GetName().Str());
        UIStoryViewer::PlayOver(scenario->GetName(), Timing::AtOnce);
        TapToTheEnd();
        EXPECT_TRUE(stage.GetScreens().IsEmpty());
    }
}

// The game stands still while the question is open, and a Yes has to lift that pause as well as
// close the scene. The count at the end expects one ending for each scenario.
TEST_F(Story, EveryScenarioCanBeSkipped) {
    for (const Ref<TextAsset>& scenario : ResourceLoad::GetScenarioDatas()) {
        UIStoryViewer::PlayOver(scenario->GetName(), Timing::AtOnce);
        stage.Settle();
        Click({"SingleSkipButton"});
        EXPECT_TRUE(TimeManager::IsPause());
        Click({"YesButton"});
        EXPECT_FALSE(TimeManager::IsPause());
        EXPECT_TRUE(stage.GetScreens().IsEmpty()) << scenario->GetName().Str();
    }
    EXPECT_EQ(bus.Count(Event_Story_ScenarioEnd), ResourceLoad::GetScenarioDatas().Count());
}

TEST_F(Story, TheQuestionWhetherToSkipGoesWithItsScene) {
    const auto ask = [&](const String& button) {
        // A lone delay of nine seconds keeps the scene open with nothing to tap through, which
        // leaves time to bring up the buttons and ask the question.
        Play({"None,,Delay,,,9,"});
        Send(Call_StoryView_MultyUI_Eanble, true);
        Send(Call_StoryView_SingleUI_Eanble, button == "SingleSkipButton");
        stage.Settle();
        Click({button});
    };
    const std::pair<const char*, std::function<void()>> roads[] = {
        {"SkipButton", [] { StepSeconds(9); }}, // to the scene's own end
        {"SkipButton", [] { SetScreen(WindowUIName::Bag); }},
        {"SingleSkipButton", [] { CloseScreen(); }},
    };
    for (const auto& [button, leave] : roads) {
        ask(button);
        // A second dialog is laid over the question, so that leaving the scene has to remove the
        // lower one. If it merely closed the topmost, "Something else" would be gone and the
        // question would stay.
        ShowOKDialog("Something else");
        stage.Settle();
        EXPECT_EQ(stage.GetDialogs().Count(), 2);

        leave();
        stage.Settle();
        EXPECT_EQ(stage.GetDialogs().Count(), 1);
        EXPECT_EQ(TextOf("DialogFrame/Text"), "Something else");
        Click({"OKButton"});
    }

    // Here the question is hidden along with all popups before the scene is replaced. Nobody has
    // answered it, yet the pause must not outlive it.
    ask("SingleSkipButton");
    Send(Call_Popup_HideAllPopup); // as a navigation does
    SetScreen(WindowUIName::Bag);
    stage.Settle();
    EXPECT_FALSE(TimeManager::IsPause());
    EXPECT_EQ(stage.GetScreens().Count(), 1);
}

// Whichever of the two buttons comes first, the question must still be there to be answered, and a
// Yes must leave neither a screen nor a dialog behind.
TEST_F(Story, ASkipEndsTheSceneWhateverElseWasTappedWithIt) {
    const std::pair<const char*, const char*> taps[] = {
        {"SkipButton", "SkipButton"}, {"SkipButton", "ScriptButton"}, {"ScriptButton", "SkipButton"}};
    for (const auto& [first, second] : taps) {
        SCOPED_TRACE(fmt::format("{} {}", first, second));
        bus.Clear();
        Play({"None,,Delay,,,9,"});
        Send(Call_StoryView_MultyUI_Eanble, true);
        // Clicking the components directly lets both handlers run before a frame passes, so
        // nothing opened by the first can cover the second.
        for (const char* button : {first, second}) FindActive(button)->GetComponent<Button>()->Click();
        stage.Settle();
        Click({"YesButton"});
        EXPECT_EQ(bus.Count(Event_Story_ScenarioEnd), 1);
        EXPECT_TRUE(stage.GetScreens().IsEmpty());
        EXPECT_TRUE(stage.GetDialogs().IsEmpty());
    }
}

TEST_F(Story, ALineIsTypedFinishedAndEndedOnce) {
    // Both figures are brought in before the first line, so that one can be seen speaking while
    // the other is silent. The second line, by Pip, shows whether a hasty tap runs past it.
    Play({"Left,In,Fade,none,,,pip", "Right,In,Fade,none,,,bramble#", "TextBox,,Text,joy,story_pip_02,laugh_1,bramble",
          "TextBox,,Text,,story_pip_01,,pip"});
    StepFrames(12);
    // After these few frames the line has begun but its full stop has not been reached, which
    // proves that it is typed out letter by letter.
    EXPECT_THAT(TextOf("Talk"), testing::AllOf(testing::StartsWith("So"), testing::Not(testing::EndsWith("."))));
    EXPECT_EQ(TextOf("Talker"), "Bramble");
    // The step asks for laugh_1 but the voice sent is another name, so the value is translated for
    // the speaker before it is played.
    EXPECT_EQ(bus.Last(Call_Audio_Voice_LastOne).ToString(), "voice_bramble_cheer");
    // The listener is dimmed to half brightness while the speaker keeps the full colour.
    EXPECT_EQ(Body("Left")->GetColor().r, 0.5f);
    EXPECT_EQ(Body("Right")->GetColor().r, 1);
    EXPECT_FALSE(IsShown("Carot"));

    // The first tap only completes the text; the mark that invites a further tap appears with it.
    Tap("NextButton");
    EXPECT_EQ(TextOf("Talk"), "So you learned to shoot.");
    EXPECT_TRUE(IsShown("Carot"));
    // Two taps in quick succession: one ends the line, the other is surplus. The voice may be
    // stopped only once, and Pip's line must still be up half a second later.
    Tap("NextButton");
    Tap("NextButton");
    StepSeconds(0.6f);
    EXPECT_EQ(TextOf("Talker"), "Pip");
    EXPECT_EQ(bus.Count(Call_Audio_Stop_Voice_LastOne), 1);
}

// The text has to become visible together with its box. In the second round the last step before
// the line fades the box out, so the line itself must bring it back.
TEST_F(Story, ALineComesInWithItsBox) {
    for (const char* fade : {"In", "Out"}) {
        Play({"TextBox,Out_Immedi,Fade,,,,", "TextBox,In,Fade,,,,", fmt::format("TextBox,{},Fade,,,,", fade),
              "TextBox,,Text,,story_pip_01,,pip"});
        // Looks the part up afresh at each call, so the part has to be active at that moment.
        const auto alpha = [](const char* part) { return FindActive(part)->GetComponent<Graphic>()->GetAlpha(); };
        StepFrames(4);
        EXPECT_LT(alpha("TextBox"), 1);
        EXPECT_LT(alpha("Talk"), 1);
        StepSeconds(1.2f);
        EXPECT_EQ(alpha("TextBox"), 1);
        EXPECT_EQ(alpha("Talk"), 1);
        TapToTheEnd();
    }
}

TEST_F(Story, StepsTintMoveCoverAndWait) {
    // The cover takes 1 second and the delay 1.5, one after the other. At 2.3 seconds the screen
    // is therefore still white and the music has not been told to fade. The half second of
    // uncovering follows, and 1.2 seconds later all of it is over.
    Play({"Left,In_Immedi,Fade,none,,,pip", "Left,Black_Slow,Color,,,,pip", "Right,In,Fade,,,,moss",
          "Right,,Move,,,0.5#22#0,", "ScreenChange,,ScreenOut,,,1#1,", "None,,Delay,,,1.5,",
          "ScreenChange,,ScreenIn,,,0.5#1,", "BGM,Out,Fade,,,,", "Portrait_Left,White,Color,joy,,,keeper",
          "TextBox,,Text,sad,story_pip_01,,keeper"});
    StepSeconds(2.3f);
    EXPECT_EQ(Body("Left")->GetColor(), Color(0, 0, 0, 1));
    // The Move step has taken the figure away, so its old place must be empty and not hold a
    // second copy.
    EXPECT_FALSE(Body("Right"));
    EXPECT_EQ(FindActive("ScreenChange")->GetComponent<Image>()->GetColor(), Color(1, 1, 1, 1));
    EXPECT_EQ(bus.Count(Call_Audio_BGMFadeOut), 0);
    StepSeconds(1.2f);
    EXPECT_FALSE(IsShown("ScreenChange"));
    EXPECT_EQ(bus.Last(Call_Audio_BGMFadeOut).As<float>(), 1.0f);
    // The portrait came in with joy, but the line is spoken with sad, and the emotion of the line
    // wins.
    EXPECT_EQ(FindActive("keeper")->GetComponent<Image>()->Sprite, ResourceLoad::GetHalfPotraitImage("keeper", "sad"));
}

TEST_F(Story, AStepThatCannotBePlayedIsPassed) {
    AllowMissingContent();
    // These texts are matched against what is reported, so "Stript" has to keep its spelling. They
    // are announced before Play, which already runs the first steps.
    for (const char* reason : {"no picture nowhere", "no picture nobody", "no music silence", "no sound hush",
                               "Stript Text unwritten", "no object None", "\"soon\" is no number"})
        ExpectError(reason);
    Play({"Background,White,Color,,,,nowhere", "Left,In,Fade,,,,nobody", "BGM,,BGM,,,,silence",
          "None,,SoundEffect,,,,hush", "TextBox,,Text,,unwritten,,", "None,,ScreenOut,,,1#0,", "None,,Delay,,,soon,",
          "Left,,Shake,,,1,", "None,,Emotion,,,,"});
    // Nothing is tapped here: a line without text must not wait for the player, or the scene would
    // stay open.
    stage.Settle();
    EXPECT_EQ(bus.Count(Event_Story_ScenarioEnd), 1);
}

// The episode is built by hand because it names a scenario that does not exist. It still counts as
// ended, which brings the chapter list back, but no reward may be requested for it.
TEST_F(Story, AMissingScenarioEndsOnceAndEarnsNothing) {
    stage.Open(WindowUIName::Story);
    const auto episode = New<Table_Story_low>();
    episode->story_file_name = "lost";
    ExpectError("Story File Not Exist : [ lost ]");
    Send(Event_Story_LowstorySelect, episode);
    stage.Settle();
    EXPECT_EQ(bus.Count(Event_Story_ScenarioEnd), 1);
    EXPECT_TRUE(IsShown("ListChapter"));
    EXPECT_TRUE(Sent<Network::Packet_UserStories>().IsEmpty());
}

TEST_F(Story, ABattleWithoutARowIsNotEntered) {
    stage.Open(WindowUIName::Story);
    const auto episode = New<Table_Story_low>();
    episode->story_type = Table_Story_low::Battle;
    // Row 99 is missing and row 1 exists. The count runs on over both rounds, so it must be 0
    // after the first and 1 after the second.
    for (const int battle : {99, 1}) {
        episode->stage_story_id = battle;
        if (battle == 99) ExpectError("stage_story_id:99");
        Send(Event_Story_LowstorySelect, episode);
        StepFrames(2);
        EXPECT_EQ(bus.Count(Call_Scene_Load), battle == 99 ? 0 : 1);
    }
}

TEST_F(Story, AnEpisodeIsReadAndRewardedOnce) {
    // With no rewards on record, the episode counts as one not yet read, and its end leads to a
    // request.
    user->StoryRewardIds.Clear();
    stage.Open(WindowUIName::Story);
    TakePicture("story-chapters");
    TapCard(2); // opens at level 16
    stage.Settle();
    EXPECT_FALSE(IsShown("StoryWindow"));
    TapCard(1);
    stage.Settle();
    TakePicture("story-episodes");
    TapCard(0);
    StepSeconds(4);
    TakePicture("story-line");

    // The scene outlives the back key, as the script button is clicked straight after it.
    stage.PressBack();
    Click({"ScriptButton"});
    TakePicture("story-log");
    EXPECT_EQ(bus.Last(Event_Story_EnterScript).As<List<Ref<UIStoryStript_List_Item::ScriptInfo>>>().Count(), 6);
    // The question is declined and automatic play switched on, so the scene reaches its end, and
    // with it the request, without another tap.
    Click({"PopupClose", "SkipButton", "NoButton", "AutoButton"});
    ASSERT_TRUE(StepUntil([&] { return !Sent<Network::Packet_UserStories>().IsEmpty(); }, 60));
    EXPECT_EQ(Sent<Network::Packet_UserStories>().Last()->StoryId, 4);
    Answer<Network::Packet_UserStories>(
        R"({"rewards": [{"type": 1, "id": 0, "amount": 20}], "story_reward_ids": [4]})");
    stage.Settle();
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_Reward), 1);

    // The answer has put episode 4 among the rewarded ones, so a second ending of it must send
    // nothing.
    Send(Event_Story_ScenarioEnd, Table_Manager::Instance()->GetData<Table_Story_low>(4));
    stage.Settle();
    EXPECT_EQ(Sent<Network::Packet_UserStories>().Count(), 1);
}

TEST_F(Story, CompanionsComeOpenOnesFirstAndOnlyIfOwned) {
    // Rows 1 and 2 ask for 5 and rows 3 and 4 for 0, so plain table order would put the open ones
    // last. Four rows yield three cards, as one companion is not owned.
    SetTable<Table_Story>({"id,chapter_name,title_name,image,story_type,story_condition,story_low_num,low_condition",
                           "1,story_side,story_1_title,rowan,2,5,101,5", "2,story_side,story_2_title,bramble,2,5,101,5",
                           "3,story_side,story_pip_title,pip,2,0,102,0", "4,story_side,story_3_title,quill,2,0,103,0"});
    stage.Open(WindowUIName::Story);
    Click({"CharacterTab"});
    TakePicture("story-companions");
    std::vector<std::string> titles;
    for (const Ref<GameObject>& card : FindActive("ContentWindow")->GetChildren())
        titles.push_back(card->FindDescendant("Title")->GetComponent<Label>()->GetText());
    EXPECT_THAT(titles, testing::ElementsAre("The Highest Apple", "A Sea Without Boats", "The Lanterns Go Out"));

    TapCard(0);
    stage.Settle();
    TakePicture("story-companion");
    Click({"UnionTab"});
    EXPECT_TRUE(IsShown("story_none"));
}

TEST_F(Story, TheAlbumOpensWhatHasBeenEarned) {
    user->StoryRewardIds = {1, 6};
    stage.Open(WindowUIName::Collection);
    Click({"PicturesTab", "Picture2"});
    TakePicture("story-album");
    EXPECT_EQ(TextOf("Found/TMP_Count"), "3/6");
    EXPECT_EQ(LastToast(), "Finish chapter 1 to see this picture.");
    Click({"Button_Pre"});
    EXPECT_FALSE(IsShown("Picture3"));

    Click({"Picture1"});
    const Ref<Image> shown = FindActive("Image_ECG")->GetComponent<Image>();
    EXPECT_EQ(shown->Sprite, ResourceLoad::GetStoryBackgroundImage("story_village"));
    Click({"Button_Next"});
    EXPECT_EQ(shown->Sprite, ResourceLoad::GetStoryBackgroundImage("story_road"));
    // The picture follows the held pointer one to one. Letting go after such a drag must not count
    // as a tap, for a tap is what hides the controls, as the click on the glass then shows.
    PressAt({640, 360});
    StepSeconds(0.2f);
    MovePointer({100, 0}, 5);
    ReleasePointer();
    EXPECT_NEAR(shown->GetTransform()->GetAnchoredPosition().x, 100, 1);
    EXPECT_TRUE(IsShown("SideUI"));
    Click({"Glass"});
    EXPECT_FALSE(IsShown("SideUI"));
}

TEST_F(Story, TwoFingersOrTheWheelZoomAPictureWithinBounds) {
    using enum InputEvent::Kind;
    stage.Open(WindowUIName::Collection);
    Click({"PicturesTab", "Picture1"});
    const Ref<Transform> picture = FindActive("Image_ECG")->GetTransform();
    const float fitted = picture->GetLocalScale().x;
    // Waits two seconds after each event, so that the scale is read once it has come to rest.
    const auto scaleAfter = [&](const InputEvent& event) {
        Input::Post(event);
        StepSeconds(2);
        return picture->GetLocalScale().x;
    };

    // The fingers start 80 apart. At 100 the change is still too small to count, at 500 the scale
    // stops at its upper bound of 1.4, and at 20 it falls back to the fitted size, not below.
    Input::Post({.kind = PointerDown, .position = {600, 360}, .finger = 0});
    EXPECT_EQ(scaleAfter({.kind = PointerDown, .position = {680, 360}, .finger = 1}), fitted);
    EXPECT_EQ(scaleAfter({.kind = PointerMove, .position = {700, 360}, .finger = 1}), fitted);
    EXPECT_NEAR(scaleAfter({.kind = PointerMove, .position = {1100, 360}, .finger = 1}), 1.4f, 0.01f);
    EXPECT_NEAR(scaleAfter({.kind = PointerMove, .position = {620, 360}, .finger = 1}), fitted, 0.01f);
    Input::Post({.kind = PointerUp, .position = {620, 360}, .finger = 1});
    scaleAfter({.kind = PointerUp, .position = {600, 360}, .finger = 0});
    EXPECT_TRUE(IsShown("SideUI")) << "a pinch is no tap";
    EXPECT_EQ(picture->GetAnchoredPosition(), Vector2());

    EXPECT_FLOAT_EQ(scaleAfter({.kind = Wheel, .wheel = {0, 30}}), 1.4f);
    EXPECT_FLOAT_EQ(scaleAfter({.kind = Wheel, .wheel = {0, -30}}), fitted);

    // On a narrower display the smallest scale rises to 4/3, so the lower bound follows the shape
    // of the display and is not fixed when the picture opens.
    Display::SetNativeSize(960, 720);
    EXPECT_FLOAT_EQ(scaleAfter({.kind = Wheel, .wheel = {0, -30}}), 4.0f / 3);
}

TEST_F(Story, EveryPageOfTheHelpFitsAndHasItsPicture) {
    using enum TextManager::Language;
    stage.OpenAsPopup(WindowUIName::Help);
    // Texts differ in length between languages, so each topic is measured in all three while the
    // window stays open. Topics without a drawing are judged by their text alone.
    for (const auto language : {CN, EN, KO}) {
        TextManager::ChangeLanguage(language, true);
        for (const Ref<Table_Help>& topic : Table_Manager::Instance()->GetDataList<Table_Help>()) {
            SCOPED_TRACE(topic->id);
            Send(Event_Help_Tab_Change, topic->id);
            StepFrames(2);
            ExpectTextsFit();
            if (IsShown("Drawing")) EXPECT_TRUE(FindActive("Drawing")->GetComponent<Image>()->Sprite);
        }
    }
}

TEST_F(Story, TheHelpOpensOnATopic) {
    stage.OpenAsPopup(WindowUIName::Help, {{Event_Help_Tab_Change, 3}});
    TakePicture("help-picture");
    EXPECT_TRUE(IsShown("Drawing"));
    Send(Event_Help_Tab_Change, 36);
    stage.Settle();
    TakePicture("help-text");
    EXPECT_EQ(TextOf("TMP_Title"), "Wishing Lantern");
    EXPECT_EQ(TextOf("On/Caption"), "Wishing Lantern");
    // An unknown topic leaves the page as it was and does not clear it.
    Send(Event_Help_Tab_Change, 99);
    EXPECT_EQ(TextOf("TMP_Title"), "Wishing Lantern");
}
