/*
 * Exercises developer tools through what a user or a listener would notice: a recorder of
 * delivered messages, a list of accounts, a debug menu laid over the game, a page that asks for
 * changes by packet, and a scene that shows one screen by itself. Messages, touches, keys and
 * clicks go in, frames are stepped so that posted input takes effect, and records, shown texts or
 * sent packets are compared at the end. The recorder has to be started, and the debug menu given
 * the options, before the steps that rely on them.
 */
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/files/Folders.h"
#include "engine/types/Json.h"
#include "engine/ui/Pointer.h"
#include "game/core/Data_Option.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"
#include "game/devtools/AnalyseBattleMessage.h"
#include "game/devtools/EditorGameAccountManager.h"
#include "game/devtools/GameDebugMode.h"
#include "game/devtools/UIDevPage.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/Data_User.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/WindowUIName.h"
#include "tests/support/Game.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/Overlays.h"
#include "tests/support/Screens.h"

using enum MessageID;
using MessageAnalysis::AnalyseBattleMessage;
using Network::Packet_UserEmergency;
using testing::ElementsAre;

namespace {

// The object's name matters: the recorder's list of receivers gives it back as "obj:Ear".
void Listen(std::initializer_list<MessageID> ids) {
    GameObject::Create("Ear")->AddComponent<MessageListenerMockup>()->AddListener(ids);
}

// All fingers share the height 400, so they differ in x alone. The event waits in the input queue
// until a frame is stepped.
void PutFinger(int finger, InputEvent::Kind kind, float x) {
    Input::Post({.kind = kind, .position = {x, 400}, .finger = finger});
}

} // namespace

// Of the five messages sent here, "before" comes too early and Call_Audio_StopBGM has no listener,
// so three records remain.
TEST(Recorder, KeepsWhatIsDeliveredWhileItIsOn) {
    const auto recorder = AnalyseBattleMessage::Instance();
    Listen({Call_Popup_ShowToast, Event_Battle_BeginTeamTurn, Request_Net_Packet});
    // This listener is a bare function with nullptr in place of an owner. The receivers expected
    // at the end name the component on "Ear" alone.
    MessageManager::Instance()->AddListener(Call_Popup_ShowToast, {nullptr, [](MessageID, const Any&, const Any&) {}});
    Send(Call_Popup_ShowToast, "before");

    recorder->SetStart(true);
    Send(Call_Audio_StopBGM); // which nobody hears
    Send(Call_Popup_ShowToast, "hello");
    Send(Request_Net_Packet, New<Packet_UserEmergency>());
    GameObject::Create("Mouth")->AddComponent<MessageListenerMockup>()->SendMessage(Event_Battle_BeginTeamTurn, 2);
    StepFrames();

    std::vector<std::string> lines;
    // Each line joins time, message type, sender and data with blanks. " No Sender" begins with a
    // blank of its own, hence the two blanks after the type in "0 2  No Sender".
    for (const auto& info : recorder->Infos())
        lines.push_back(fmt::format("{} {} {} {}", info->Time, info->MessageType, info->SenderName, info->DataType));
    EXPECT_THAT(lines, ElementsAre("0 2  No Sender String\n\t string:hello",
                                   "0 0  No Sender Packet_UserEmergency\n\t packet_id:UserEmergency",
                                   "1 1 MessageListenerMockup Int32\n\t value:2"));
    EXPECT_THAT(recorder->Infos()[0]->ReceiversNames, ElementsAre("MessageListenerMockup\t|||\t obj:Ear"));
}

TEST(Recorder, FiltersOldRecordsAndNewOnes) {
    const auto recorder = AnalyseBattleMessage::Instance();
    Listen({Call_Audio_StopBGM, Call_Share_Log});
    recorder->SetStart(true);
    const auto sendBoth = [&] {
        Send(Call_Audio_StopBGM);
        Send(Call_Share_Log);
        return recorder->FilterInfos().Count();
    };

    // Without a filter the filtered list stays empty, though records 0 and 1 are kept. Setting
    // "Share" then picks out record 1, and the next pair adds record 3, which gives 2. Clear drops
    // the records but not the filter, so one more pair gives 1.
    EXPECT_EQ(sendBoth(), 0);
    recorder->SetFilterString("Share");
    EXPECT_EQ(sendBoth(), 2);
    EXPECT_EQ(recorder->GetDataIndex(recorder->FilterInfos().Last()), 3);
    recorder->Clear();
    EXPECT_EQ(sendBoth(), 1);
    recorder->SetFilterString("");
    EXPECT_EQ(sendBoth(), 2) << "an empty filter takes only what was there";
}

TEST(EditorAccounts, AreKnownByTheirDevice) {
    const auto accounts = New<EditorGameAccountManager::InfoController>();
    accounts->SetLevel(30, "A00000042");
    // The level set before this call is not kept, as Level is 0 below. The first name brings the
    // entry into being and the second renames it, so AddNew makes the count 2 and not 3.
    accounts->SetName("Wren", "A00000042");
    accounts->SetName("Moss", "A00000042");
    accounts->AddNew();
    ASSERT_EQ(accounts->Infos.Count(), 2);
    EXPECT_EQ(accounts->Infos[0]->Name, "Moss");
    EXPECT_EQ(accounts->Infos[0]->Level, 0);
    EXPECT_THAT(accounts->Infos[1]->DeviceID.Str(), testing::MatchesRegex("A00[0-9]{6}"));

    // Selecting one entry takes the selection from the other. The list was made with New, apart
    // from the manager's Instance, which therefore still has no selected device.
    accounts->Select(accounts->Infos[0]);
    accounts->Select(accounts->Infos[1]);
    EXPECT_FALSE(accounts->Infos[0]->Selection);
    EXPECT_TRUE(accounts->Infos[1]->Selection);
    EXPECT_TRUE(EditorGameAccountManager::Instance()->GetSelectedDeviceID().IsNone());
}

TEST(DebugMenu, OpensForThreeFingersUnlessOneOnlyTrembles) {
    using enum InputEvent::Kind;
    GameObject::Create("Debug")->AddComponent<GameDebugMode>();
    PutFinger(0, PointerDown, 300);
    PutFinger(1, PointerDown, 400);
    StepFrames();
    // Finger 1 travels 500 here, but two fingers do not open the menu however far one goes. Once
    // the third is down, the menu shows after the second frame, not after the first.
    PutFinger(1, PointerMove, 900);
    StepFrames();
    EXPECT_FALSE(OverlayShows("x"));

    PutFinger(0, PointerMove, 350);
    PutFinger(2, PointerDown, 500);
    StepFrames();
    EXPECT_FALSE(OverlayShows("x"));
    StepFrames();
    EXPECT_TRUE(OverlayShows("x"));
    EXPECT_FALSE(OverlayShows("UI off"));
}

TEST(DebugMenu, SwitchesTheLanguageAndShowsTheLogToItsEnd) {
    ScreenStage stage;
    BusLog bus;
    LogManager::Instance()->Init();
    LogManager::Instance()->GetLogLine();
    GameObject::Create("Debug")->AddComponent<GameDebugMode>();
    PressKey(KeyCode::F12);
    StepFrames(2);
    EXPECT_FALSE(Pointer::IsEnabled());

    TapOverlay("Korean");
    EXPECT_EQ(bus.Count(Call_Option_Set), 0) << "it has not seen the options yet";
    // The menu changes the very object that it was handed and sends it back, so a language can be
    // set only after Event_Option_Data has brought one.
    const auto options = New<Data_Option>();
    Send(Event_Option_Data, options);
    TapOverlay("Japanese");
    EXPECT_EQ(bus.Last(Call_Option_Set).As<Data_Option>(), options);
    EXPECT_EQ(options->Language, TextManager::Language::JA);

    for (int line = 1; line <= 200; ++line) LogManager::Log(fmt::format("line {}.", line));
    const auto showsLine = [](const String& part) {
        return Overlay::GetShownTexts().Keys().Exists(
            [&](const String& text) { return Strings::Contains(text, part); });
    };
    TapOverlay("Log");
    TakePicture("devtools/debug-log");
    EXPECT_TRUE(showsLine("line 3."));
    TapAt({640, 400});
    // The limit of 100 turns lets a log that does not scroll fail the test instead of hanging it.
    for (int turn = 0; turn < 100 && !showsLine("line 200."); ++turn) {
        Input::Post({.kind = InputEvent::Kind::Wheel, .position = {640, 400}, .wheel = {0, -2}});
        StepFrames();
    }
    EXPECT_TRUE(showsLine("line 200."));

    TapOverlay("닫기");
    TapOverlay("x");
    EXPECT_TRUE(Overlay::GetShownTexts().IsEmpty());
    EXPECT_TRUE(Pointer::IsEnabled());
}

using DevPage = OfflineScreen;

TEST_F(DevPage, SendsOneChangeAtATimeAndIsFreeAgainAfterARefusal) {
    const auto page = stage.OpenAsPopup(WindowUIName::OnlyDevPage)->GetComponent<UIDevPage>();
    // The sum is 100 + 10,000 - 1 = 10,099 on top of a starting 1,300, which gives the 11,399
    // shown.
    Click({"Plus100", "Plus10000", "Minus1"});
    EXPECT_EQ(page->ApplyValue->GetText(), "11,399\n<color=#FFFFFF><size=20>(+10,099)</size></color>");

    Click({"Pieces"});
    // The buttons are told apart by their text alone, so the one with the name of character 3 is
    // renamed to give Click a path to it.
    for (const auto& entry : page->GetComponentsInChildren<UIDevSubButton>())
        if (entry->Name->GetText() ==
            TextManager::GetText(Table_Manager::Instance()->GetData<Table_Character>(3)->name))
            entry->GetGameObject()->SetName("Third");
    Click({"Third"});
    Click({"Minus1", "Apply"});
    // The first request has no answer yet, so this second try must not send another packet. The
    // amount is -1, so nothing of the earlier 10,099 has come along to the pieces.
    page->OnClickApply();
    StepFrames();
    TakePicture("devtools/page-pieces");
    EXPECT_EQ(page->ApplyValue->GetText(), "9\n<color=#FFFFFF><size=20>(-1)</size></color>");
    ASSERT_EQ(Sent<Packet_UserEmergency>().Count(), 1);
    EXPECT_EQ(Json::Write(Sent<Packet_UserEmergency>().Last()->Request), R"({"type":8,"id":3,"amount":-1})");

    Refuse<Packet_UserEmergency>();
    // Choosing the pieces again goes back to id 1 and amount 0. That this request is sent at all
    // shows that the refusal has ended the wait.
    Click({"Pieces", "Apply"});
    EXPECT_EQ(Json::Write(Sent<Packet_UserEmergency>().Last()->Request), R"({"type":8,"id":1,"amount":0})");
}

TEST(UITestScene, ShowsAScreenForItsMadeUpPlayer) {
    LaunchOptions options;
    options.userFolder = Folders::GetUser();
    options.firstScene = "UITestScene";
    // The scene takes the name of the screen to show from this setting. The test does no login, so
    // the gold comes from the scene's own player.
    options.settings.Set("screen", "UIBag");
    Application::Start(options);
    StepSeconds(2);
    TakePicture("devtools/ui-test");
    EXPECT_EQ(TextOf("GoldWindow/Gold"), "250,000");
    Application::End();
}
