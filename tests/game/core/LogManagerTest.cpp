/*
 * Follows log lines from their source to the encrypted files and to the dialog that ends a broken
 * game. Lines given to GameLog join the log at once, while those captured from the engine, on
 * whatever thread, wait for the next Update. Once a file's length is reached the log is written
 * and goes on in the next of five files, whose index is saved so that the next run continues
 * there. A captured null reference stops time and asks the player what to do. The last tests cover
 * the controller that saves the log on request.
 */
#include "game/core/LogManager.h"

#include <thread>

#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/text/DateTime.h"
#include "engine/text/Strings.h"
#include "engine/ui/Pointer.h"
#include "game/core/Encrypt.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/core/scenes/InputEventController.h"
#include "game/core/services/ShareController.h"
#include "tests/support/Bus.h"
#include "tests/support/Frames.h"
#include "tests/support/FullDisk.h"
#include "tests/support/LogWatch.h"

using testing::AllOf, testing::ElementsAre, testing::EndsWith, testing::HasSubstr, testing::IsEmpty, testing::Not;

namespace {

/// As at the start of a run.
Ref<LogManager> StartLog() {
    // A new object, not Instance(): a second call stands for the next run, which knows of the
    // first only through the files and the saved index.
    const auto log = New<LogManager>();
    log->Init();
    return log;
}

String FileOf(int index) {
    return Files::Join(Folders::GetWritable(), fmt::format("LOG{}.log", index));
}

std::string ReadLogFile(int index) {
    // Log files are written with the second key, so the plain AESDecrypt256 would throw here.
    return Encrypt::AESDecrypt256_Key2(Files::ReadText(FileOf(index)));
}

void FillFile(const Ref<LogManager>& log, char letter) {
    // The letters alone reach SaveLength, so a single call makes the log write its file and move
    // on to the next index.
    log->GameLog(LogManager::Tag::INFO, std::string(LogManager::SaveLength, letter));
}

Ref<Msg_Popup> Crash(const BusLog& bus) {
    LogManager::Instance()->Init();
    // Capturing only stores the line. The dialog comes from the Update below, so without that call
    // the bus would hold no popup to return.
    LogManager::Instance()->CaptureLogThread(NullReference("this is null").ToString(), "", LogLevel::Exception);
    LogManager::Instance()->Update();
    return bus.Last(MessageID::Call_Popup_ShowDialog_YesNo).As<Msg_Popup>();
}

} // namespace

TEST(LogManager, BeginsWithTheVersionAndEndsWithWhoPlaysWhere) {
    WallClock::Set(DateTime::FromParts(2024, 5, 1, 4, 2, 3), TimeSpan::FromHours(9));
    const Ref<LogManager> log = LogManager::Instance();
    // Before Init a line is lost, there is no log text and Save creates no file.
    LogManager::Log("lost");
    log->Save();
    EXPECT_TRUE(log->GetLog().IsNone());
    EXPECT_FALSE(Files::Exists(FileOf(0)));

    log->Init();
    LogManager::LogWarning("dropped");
    ExpectError("kept");
    LogManager::LogError("kept");
    log->Update();
    SaveManager::SetString(SaveManager::Key::UserID, "77");
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Log_StageInfo, 101);
    // The clock was set to 04:02:03 UTC with a zone of +9 hours, hence 13:02:03. The warning is
    // missing, and the block after the empty line is put behind the log when it is read.
    EXPECT_EQ(log->GetLog(), "2024-05-01 13:02:03.000\tINFO\tVer:1.7.4 mirel SERVER:43\n"
                             "2024-05-01 13:02:03.000\tERROR\tkept\n"
                             "\n1.7.4 mirel_43\nDesktop\n" +
                                 Device::GetModel() + "\n77\n101");
    // Two log lines, one empty line and five lines about version, device, user and stage make 8.
    // The count is kept, so "more" shows only after ResetLogLine.
    EXPECT_EQ(log->GetLogLine(), 8);
    LogManager::Log("more");
    EXPECT_EQ(log->GetLogLine(), 8);
    log->ResetLogLine();
    EXPECT_EQ(log->GetLogLine(), 9);
}

TEST(LogManager, WritesBattleLines) {
    const auto log = StartLog();
    log->GameLog_ConditionBegin("Pip", "Daze", Type_Condition::stun, "Boar");
    log->GameLog_Damage_Value("Pip", "Boar", Type_Attack::Physical, 1200, 5000, 3800);
    log->GameLog_Damage_Shield("Pip", "Boar", "Bark", Type_Attack::Dot, 1000, 2000, 1000);
    log->GameLog_Damage_AntiShield("Pip", "Boar", "Gore", "Bark", 2000, 0);
    log->GameLog_Recovery("Pip", "Moss", 1000, 3800, 4800);
    // The Korean words mean "begin" and "health". Numbers get thousands separators except in the
    // AntiShield line, which also names its third and fourth arguments in reverse order.
    for (const char* line :
         {"\tCONDITION\tPip [시작] Boar > Daze - stun\n",
          "\tDAMAGE\tPip Boar > Physical: 1,200 /체력: 5,000 -> 3,800\n",
          "\tDAMAGE\tPip Boar > Dot: 1,000 Bark: 2,000 -> 1,000\n", "\tDAMAGE\tPip Boar > Bark Gore: 2000 -> 0\n",
          "\tRECOVERY\tPip Moss > 1,000 /체력: 3,800 -> 4,800\n"})
        EXPECT_THAT(log->GetLog().Str(), HasSubstr(line));
}

TEST(LogManager, BlanksOutSecrets) {
    const auto log = StartLog();
    // An escaped quote must not end the secret early, and a value cut off before its closing quote
    // is blanked to the end. The number and the user id stay readable.
    log->GameLog(LogManager::Tag::LOG, R"({"user_id":"77","credential": "a\"hush","token":3,"access_token":"hush)");
    EXPECT_THAT(log->GetLog().Str(), HasSubstr(R"({"user_id":"77","credential": "***","token":3,"access_token":"***)"));
    EXPECT_THAT(log->GetLog().Str(), Not(HasSubstr("hush")));
}

TEST(LogManager, GoesRoundFiveFilesAndOnAcrossRuns) {
    SaveManager::SetString(SaveManager::Key::UserID, "77");
    const auto log = StartLog();
    // Five full files use the indices 0 to 4, so the next line goes to file 0 again.
    for (const char letter : {'a', 'b', 'c', 'd', 'e'}) FillFile(log, letter);
    EXPECT_THAT(ReadLogFile(0), EndsWith("aaa\n"));
    EXPECT_THAT(ReadLogFile(4), EndsWith("eee\n"));
    log->GameLog(LogManager::Tag::INFO, "unfinished");
    log->Save();

    const auto next = StartLog();
    // The new run takes up the saved text unchanged and adds no second version line.
    EXPECT_EQ(next->GetLog(), log->GetLog());
    // The current file holds little more than "unfinished", so this length is reached only with
    // text from the earlier files. What is sent is the tail of the whole log.
    EXPECT_EQ(next->GetNetSendLog().Length(), 51200);
    EXPECT_THAT(next->GetLog().Str(), EndsWith(next->GetNetSendLog().Str()));
    FillFile(next, 'f');
    // The file is filled up from where the last run stopped, not begun anew, and only then does
    // the index move to 1.
    EXPECT_THAT(ReadLogFile(0), AllOf(HasSubstr("unfinished"), EndsWith("fff\n")));
    EXPECT_EQ(SaveManager::GetInt(SaveManager::Key::LogIndex, 0), 1);
}

TEST(LogManager, OutlivesADamagedFileAndAFullDisk) {
    // Plain text where cipher text is expected: Init has to get past the failed decryption and
    // start a log of its own.
    Files::WriteText(FileOf(0), "torn");
    const auto log = StartLog();
    EXPECT_THAT(log->GetLog().Str(), HasSubstr("\tINFO\tVer:"));
    {
        // The disk is full only up to the closing brace, so the Save after it can write.
        const FullDisk disk(100);
        FillFile(log, 'a');
    }
    log->Save();
    // The text for file 0 could not be written, yet the log moved on to file 1 and noted there
    // which file had failed.
    EXPECT_THAT(ReadLogFile(1), AllOf(HasSubstr("\tERROR\t"), HasSubstr("LOG0.log")));
}

TEST(LogManager, TakesInTheEnginesLinesFromAnyThread) {
    const auto log = StartLog();
    Log::Warning("a warning");
    ExpectError("an error");
    // The line breaks of the stack trace are taken out, so that one entry remains one line in the
    // log.
    Log::Write(LogLevel::Error, "an error", "Inner\nOuter\n");
    EXPECT_THAT(log->GetLog().Str(), Not(HasSubstr("an error")));
    {
        // The threads are joined when the vector dies at the closing brace. Until then they
        // capture lines while the frames below call Update, which is the race under test.
        std::vector<std::jthread> writers;
        for (int writer = 0; writer < 4; ++writer)
            writers.emplace_back([&] {
                for (int line = 0; line < 500; ++line) log->CaptureLogThread("tick", "", LogLevel::Info);
            });
        for (int frame = 0; frame < 100; ++frame) log->Update();
    }
    // Takes in what the threads captured after the last Update of the loop.
    log->Update();
    EXPECT_THAT(log->GetLog().Str(),
                AllOf(HasSubstr("\tERROR\tan error\tStacktrace:InnerOuter\n"), Not(HasSubstr("a warning"))));
    // Four threads with 500 lines each make 2000 separators and so 2001 pieces; a lost or doubled
    // line would change the number.
    EXPECT_EQ(Strings::Split(log->GetLog(), "\tLOG\ttick\n").Count(), 2001);
}

TEST(LogManager, TheFirstNullReferenceStopsTheGameWithADialog) {
    const BusLog bus;
    const Ref<LogManager> log = LogManager::Instance();
    log->Init();
    // Neither line may open the dialog: the first is an exception of another kind, the second
    // names the null reference but is tagged as an error.
    log->GameLog(LogManager::Tag::EXCEPTION, "KeyNotFound");
    log->GameLog(LogManager::Tag::ERROR, "NullReferenceException");
    EXPECT_THAT(bus.Ids(), IsEmpty());

    ExpectError("a broken handler");
    // This handler throws on the second of the five messages. The three after it must still go
    // out, or the player would face a stopped game without a dialog.
    MessageManager::Instance()->AddListener(
        MessageID::Call_InputEvent_Unlock,
        {nullptr, [](MessageID, const Any&, const Any&) { throw Error("a broken handler"); }});
    const Ref<Msg_Popup> popup = Crash(bus);
    // A further null reference sends nothing, so each message appears once in the list below.
    log->GameLog(LogManager::Tag::EXCEPTION, "NullReferenceException again");
    EXPECT_THAT(bus.Ids(), ElementsAre(MessageID::Event_Exception_NullReferenceException,
                                       MessageID::Call_InputEvent_Unlock, MessageID::Call_InputEvent_BackKey_Lock,
                                       MessageID::Call_Net_DisableInputLock, MessageID::Call_Popup_ShowDialog_YesNo));
    EXPECT_THAT(log->GetLog().Str(), HasSubstr("a broken handler"));
    EXPECT_EQ(Time::GetScale(), 0);
    for (const String& text : {popup->Title, popup->Text, popup->YesText, popup->NoText}) EXPECT_FALSE(text.IsEmpty());

    // The "no" answer quits at once, without waiting for a frame.
    popup->CallBack(false, 0);
    EXPECT_TRUE(Application::IsQuitting());
}

TEST(LogManager, AskingForSupportQuitsOnceTheCallHasGoneOut) {
    const BusLog bus;
    Crash(bus)->CallBack(true, 0);
    // The support message is posted and arrives a frame later. Quitting inside the callback would
    // end the game before anyone had received it.
    EXPECT_FALSE(Application::IsQuitting());
    StepFrames();
    EXPECT_EQ(bus.Count(MessageID::Call_Corvane_CSCenter), 1);
    EXPECT_TRUE(Application::IsQuitting());
}

TEST(ShareController, WritesTheLogOutOnce) {
    const BusLog bus = {MessageID::Call_InputEvent_Unlock};
    GameObject::Create("Share")->AddComponent<ShareController>();
    LogManager::Instance()->Init();
    // Only the first of the four requests writes. "second" reaches the log but not the file, and
    // the input is unlocked a single time.
    for (const char* line : {"first", "second"}) {
        LogManager::Log(line);
        MessageManager::SendMessage(MessageID::Call_Share_Log);
        MessageManager::SendMessage(MessageID::Call_Share_Log);
        StepFrames(2);
    }
    EXPECT_THAT(ReadLogFile(0), EndsWith("first\n"));
    EXPECT_EQ(bus.All().size(), 1u);
}

TEST(ShareController, LeavesTheGameAllItsLocks) {
    // The crash dialog sends this message to switch the network's input lock off for good; sharing
    // must not, because the game goes on.
    const BusLog bus = {MessageID::Call_Net_DisableInputLock};
    GameObject::Create("Input")->AddComponent<InputEventController>();
    GameObject::Create("Share")->AddComponent<ShareController>();
    LogManager::Instance()->Init();
    MessageManager::SendMessage(MessageID::Call_Share_Log);
    StepFrames(2);
    MessageManager::SendMessageImmediate(MessageID::Call_InputEvent_Unlock); // as the developers' menu does at its end
    EXPECT_TRUE(InputEventController::IsBackKeyFree());
    // A lock asked for after sharing must still take hold.
    MessageManager::SendMessageImmediate(MessageID::Call_InputEvent_Lock);
    EXPECT_FALSE(Pointer::IsEnabled());
    EXPECT_TRUE(bus.All().empty()) << "requests would no longer keep off a second tap";
}
