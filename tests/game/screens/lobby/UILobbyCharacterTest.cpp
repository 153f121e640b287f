/*
 * Plays the lobby's talking character on a test stage and checks what it says, for how long, where
 * it stands and whether its balloon can be read and touched. Messages and taps go in; the
 * balloon's text and the logged voice calls come out. The fixture takes the part of the audio side
 * by answering a voice call with a length, which decides how long a voiced line stays up. Each
 * test calls Enter before it touches or reads the character.
 */
#include "game/screens/lobby/UILobbyCharacter.h"

#include "engine/anim/Skeleton.h"
#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "game/core/SaveManager.h"
#include "game/player/TutorialDataManager.h"
#include "game/screens/lobby/UILobby_SpeechBalloon.h"
#include "game/tables/CharacterTables.h"
#include "tests/support/Players.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Tables.h"
#include "tests/support/Texts.h"

using enum MessageID;
using Key = SaveManager::Key;

class LobbyCharacterTest : public testing::Test {
protected:
    static constexpr float VoiceSeconds = 2;

    LobbyCharacterTest() {
        SetTable<Table_Voice>({"id,ui_login,ui_base", "1,hello,first#second#third"});
        SetTexts("ui_lobby_rowan_lines_0\tHello\nui_lobby_rowan_lines_1\tOne\nui_lobby_rowan_lines_2\tTwo\n"
                 "ui_lobby_rowan_lines_3\tThree\nui_lobby_rowan_lines_4\tFour\n"
                 "ui_lobby_pip_lines_0\tPip here\nui_lobby_pip_lines_3\tCheese");
        MessageManager::Instance()->AddListener(
            Call_Audio_Voice_LastOne,
            {nullptr, [](MessageID, const Any&, const Any&) { Send(Event_Audio_Voice_LastOne_Length, VoiceSeconds); }});
    }

    /// Up to the moment at which a new lobby has been shown.
    void Enter() {
        // The earlier character goes first; otherwise a second Enter would leave two of them
        // answering the same messages.
        if (_character) _character->GetGameObject()->GetParent()->Destroy();
        _character = ShowTemplate("UI/UILobby")->GetComponentInChildren<UILobbyCharacter>();
        Send(Event_UI_Showed, "UILobby");
    }

    /// What can be read in the balloon.
    std::string Said() const {
        const Ref<Label> speech = _character->SpeechBalloon->Speech;
        const bool readable = speech->IsRunning() && speech->GetAlpha() > 0 && !speech->GetText().IsEmpty();
        // The balloon's picture and its text have to come and go together, so reading the text
        // also checks that no empty balloon is left standing.
        EXPECT_EQ(_character->SpeechBalloon->GetComponent<Image>()->GetAlpha() > 0, readable);
        return readable ? speech->GetText() : "";
    }

    // The 0.3 seconds let the balloon appear, and they count towards the time the line has been
    // up.
    std::string Touch() {
        Tap("SpeechButton");
        StepSeconds(0.3f);
        return Said();
    }

    /// Wherever the character is put, nothing that takes touches lies over a corner of the balloon.
    void ExpectSpeechInView() {
        const Ref<GameObject> balloon = _character->SpeechBalloon->GetGameObject();
        // The middle, four places far out towards the corners, and one in between: the balloon has
        // to be kept in view even when the character itself is mostly off the screen.
        for (const Vector3 place : {Vector3{}, {-900, -600}, {-900, 600}, {900, -600}, {900, 600}, {300, 250}}) {
            _character->CharacterRoot->SetLocalPosition(place);
            // The balloon takes up its new place in a later frame, so its rectangle is stale until
            // then.
            StepFrames();
            const Rect rect = balloon->GetTransform()->GetRect();
            for (const Vector2 corner :
                 {rect.Min(), rect.Max(), Vector2{rect.x, rect.Max().y}, {rect.Max().x, rect.y}}) {
                const Vector2 point = Canvas::LocalToScreen(balloon, corner);
                EXPECT_TRUE(Display::GetSafeArea().Contains(point));
                // A raycast returns everything under the point, not just the topmost object, so a
                // panel hidden behind the balloon would fail this too.
                for (const Ref<GameObject>& hit : Pointer::Raycast(point))
                    EXPECT_THAT(hit->GetName().Str(), testing::AnyOf("SpeechButton", "Grip"))
                        << place.x << " " << place.y;
            }
        }
    }

    const Ref<Data_User> _user = DemoPlayer();
    // Logs from the start of the test, greeting included; a test that counts from a later moment
    // has to clear it first.
    BusLog _voices{Call_Audio_Voice_LastOne, Call_Audio_Stop_Voice_LastOne};
    Ref<UILobbyCharacter> _character;
};

TEST_F(LobbyCharacterTest, GreetsOnceARunForAsLongAsTheVoiceLasts) {
    Enter();
    StepSeconds(0.4f);
    EXPECT_EQ(_character->GetComponentInChildren<Skeleton>()->GetAlpha(), 1);
    EXPECT_EQ(Said(), "");
    // Two seconds of voice, still up at 2.4 seconds and gone at 2.8, mean that the greeting starts
    // between 0.4 and 0.8 seconds after the lobby is shown.
    StepSeconds(VoiceSeconds);
    EXPECT_EQ(Said(), "Hello");
    StepSeconds(0.4f);
    EXPECT_EQ(Said(), "");

    Enter();
    StepSeconds(1);
    EXPECT_EQ(Said(), "");
    EXPECT_THAT(_voices.Payloads(Call_Audio_Voice_LastOne), testing::ElementsAre("hello"));
    EXPECT_EQ(Touch(), "Two");
}

TEST_F(LobbyCharacterTest, GoesRoundItsLinesAndShowsOneWithoutAVoiceForFiveSeconds) {
    Enter();
    EXPECT_EQ(Touch(), "Two");
    StepSeconds(0.5f);
    EXPECT_EQ(Said(), "Two") << "the greeting that was about to come is dropped";
    EXPECT_EQ(Touch(), "Three");
    EXPECT_EQ(Touch(), "Four");
    // With the 0.3 seconds inside Touch the line has been up for 4.8 seconds here, and for 5.4
    // after the next step, on either side of the five.
    StepSeconds(4.5f);
    EXPECT_EQ(Said(), "Four");
    StepSeconds(0.6f);
    EXPECT_EQ(Said(), "");
    EXPECT_EQ(Touch(), "One");
    // Four is missing because it has no voice, and hello because the touch came before the
    // greeting.
    EXPECT_THAT(_voices.Payloads(Call_Audio_Voice_LastOne), testing::ElementsAre("second", "third", "first"));
}

TEST_F(LobbyCharacterTest, FallsSilentUnderOtherScreensAndInATutorial) {
    Enter();
    StepSeconds(1);
    // Drops the greeting's own calls, so the counts below start from zero.
    _voices.Clear();
    // These four may open without cutting the voice off. UIUserInfo below does cut it, once for
    // its showing and hiding together, but leaves the text up.
    for (const char* screen : {"UILobby", "UIEvent", "UINotice_Popup", "UIShop_popup"}) Send(Event_UI_Show, screen);
    EXPECT_EQ(_voices.Count(Call_Audio_Stop_Voice_LastOne), 0);
    Send(Event_UI_Show, "UIUserInfo");
    Send(Event_UI_Hide, "UIUserInfo");
    EXPECT_EQ(_voices.Count(Call_Audio_Stop_Voice_LastOne), 1);
    EXPECT_EQ(Said(), "Hello");

    Send(Event_UI_Hide, "UILobby");
    // The character is not waiting for a voice now, so a length on the bus must not bring its
    // balloon back.
    Send(Event_Audio_Voice_LastOne_Length, 3.0f); // somebody else's
    StepSeconds(0.3f);
    EXPECT_EQ(Said(), "");
    EXPECT_EQ(_voices.Count(Call_Audio_Stop_Voice_LastOne), 2);

    TutorialDataManager::Instance()->IsTutorialPlay = true;
    EXPECT_EQ(Touch(), "");
    EXPECT_EQ(_voices.Count(Call_Audio_Voice_LastOne), 0);
}

TEST_F(LobbyCharacterTest, FollowsTheCustomisation) {
    const BusLog bus{Event_LobbyChange_MainCharacterTransform};
    Enter();
    Send(Event_LobbyChange_Show);
    Send(Event_UI_Showed, "UILobby_Change");
    Send(Event_LobbyChange_Click_SelectionZovurari, 2);
    // The 999 must leave the choice of 2 in force, which is why Pip speaks below.
    Send(Event_LobbyChange_Click_SelectionZovurari, 999);
    StepSeconds(1);
    EXPECT_TRUE(Input::IsMultiTouchEnabled());
    EXPECT_EQ(bus.Last(Event_LobbyChange_MainCharacterTransform).As<Transform>(), _character->CharacterRoot);
    EXPECT_EQ(Said(), "Pip here");
    EXPECT_EQ(Touch(), "") << "this line has no text";
    EXPECT_EQ(Touch(), "Cheese");

    Send(Event_LobbyChange_Hide);
    EXPECT_FALSE(Input::IsMultiTouchEnabled());
}

TEST_F(LobbyCharacterTest, StandsWhereItWasPutUnlessThatCannotBeRead) {
    Enter();
    const Vector3 usualPlace = _character->CharacterRoot->GetLocalPosition();
    const Vector3 usualScale = _character->CharacterRoot->GetLocalScale();

    SaveManager::SetString(Key::MainCharacterPos, "(120.5, -40.0, 0.0)");
    SaveManager::SetString(Key::MainCharacterSize, "1.5");
    SaveManager::SetString(Key::MainCharacterRot, "30");
    Enter();
    EXPECT_EQ(_character->CharacterRoot->GetLocalPosition(), (Vector3{120.5f, -40, 0}));
    EXPECT_EQ(_character->CharacterRoot->GetLocalScale(), (Vector3{1.5f, 1.5f, 1.5f}));
    EXPECT_EQ(_character->CharacterRoot->GetLocalRotation().z, 30);
    // The balloon hangs from a point on the character, so it has to follow the saved place, size
    // and turn as well.
    EXPECT_LT((_character->SpeechRoot->GetPosition() - _character->SpeechCharacterPos->GetPosition()).Length(), 0.001f);

    // Text that stops early, has too few numbers or has none. Each is tried as place and as size,
    // and has to leave the template's own values rather than half of a vector.
    for (const char* damaged : {"(", "(1, 2)", "(1, 2, 3", "a,b,c"}) {
        for (const Key key : {Key::MainCharacterPos, Key::MainCharacterSize}) SaveManager::SetString(key, damaged);
        Enter();
        EXPECT_EQ(_character->CharacterRoot->GetLocalPosition(), usualPlace) << damaged;
        EXPECT_EQ(_character->CharacterRoot->GetLocalScale(), usualScale) << damaged;
    }
}

TEST_F(LobbyCharacterTest, SpeaksClearOfThePanelsWhereverItStands) {
    for (const auto& [width, height] : {std::pair(1024, 768), {1280, 720}, {1560, 720}}) {
        SCOPED_TRACE(width);
        // Set before Enter, so that the lobby is laid out for this size from the beginning.
        Display::SetNativeSize(width, height);
        Enter();
        ExpectSpeechInView();

        const Ref<GameObject> customisation = ShowTemplate("UI/UILobby_Change");
        Send(Event_LobbyChange_Show);
        ExpectSpeechInView();
        // Otherwise these panels would still lie over the lobby at the next size.
        customisation->GetParent()->Destroy();
    }
}

TEST_F(LobbyCharacterTest, BreaksLinesByTheCountOfTheLanguage) {
    Enter();
    const Ref<UILobby_SpeechBalloon> balloon = _character->SpeechBalloon;
    balloon->MaxHorizonCount_Kor = 3;
    // With a count of 3, seven letters break after the third and the sixth. A backslash and n in
    // the text become a break: after abc it is not doubled, and abcd keeps to one line although it
    // is over the count. A character outside the basic plane counts once, so the fourth case
    // breaks after three and the last one must not be cut in the middle of its third character.
    const std::pair<std::string, std::string> cases[] = {
        {"abcdefg", "abc\ndef\ng"},     {"abc\\ndef", "abc\nde\nf"}, {"abcd\\nef", "abcd\nef"},
        {"灯笼一直亮", "灯笼一\n直亮"}, {"ab𠮷c", "ab𠮷\nc"},
    };
    for (const auto& [text, broken] : cases) {
        SetTexts("line_1\t" + text);
        balloon->SetSpeech(true, 1, "line_", 0, false);
        EXPECT_EQ(balloon->Speech->GetText(), String(broken));
    }
}
