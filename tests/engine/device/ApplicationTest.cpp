/*
 * Starts, runs and ends the whole application inside the test process and checks what it reports,
 * both by exit code and through Probe components. Some tests call Start and End themselves and
 * step frames in between, while others use Run, which goes through the whole life and returns an
 * exit code. Life cycle events are posted to Input and take effect in the next frame. Real child
 * processes and signals stand in where a simulated event would prove nothing.
 */
#include <gmock/gmock.h>

#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <thread>

#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/files/DraftFile.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/net/HttpRequest.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Format.h"
#include "tests/engine/net/Peer.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Probe.h"
#include "tests/support/TempFolder.h"

using enum InputEvent::Kind;
using namespace std::chrono_literals;

namespace {

// Empties the journal first, so the result holds just what this one frame's events have caused.
std::string Step(std::initializer_list<InputEvent::Kind> kinds) {
    Probe::TakeJournal();
    for (const InputEvent::Kind kind : kinds) Input::Post({kind});
    StepFrames();
    return Probe::TakeJournal();
}

} // namespace

TEST(Application, StartsAsItsCommandLineSays) {
    const TempResources folder;
    folder.Write("packed/Scenes/Title.scene.json",
                 R"([{"name": "Logo", "components": [{"class": "Transform", "values": {}}]}])");
    const auto below = [&](const char* name) { return String((folder.GetPath() / name).string()); };
    // A setting is split at its first equals sign, so "key=a=b" gives the value "a=b". The
    // fallback is for names that were not set at all.
    Application::Start(LaunchOptions::Parse({"--platform", "iphone", "--resources", below("packed"), "--data",
                                             below("data"), "--user-data", below("user"), "--scene", "Title",
                                             "--window", "800x600", "--set", "key=a=b", "--set", "server="}));
    StepFrames();

    EXPECT_TRUE(Scenes::Find("Title") && GameObject::Find("Logo"));
    EXPECT_EQ(Device::GetPlatformName(), "IPhonePlayer");
    EXPECT_EQ(Folders::GetReadOnly(), below("data"));
    EXPECT_EQ(Folders::GetUser(), below("user"));
    EXPECT_EQ(Display::GetSize(), (Vector2{800, 600}));
    EXPECT_EQ(Application::GetSetting("key"), "a=b");
    EXPECT_EQ(Application::GetSetting("server", "fallback"), "");
    EXPECT_EQ(Application::GetSetting("other", "fallback"), "fallback");

    Application::End();
    // End forgets the settings and the platform as well, so the next start in this process begins
    // afresh.
    EXPECT_TRUE(Application::GetSetting("key").IsNone() && !Device::IsMobile());
}

TEST(Application, ClearsAwayWhatAKilledWriterHasLeft) {
    const TempResources folder;
    const String user = Folders::GetUser();
    // A draft's name carries the process number of its writer. The parent process is sure to be
    // alive during the test, so its draft must be left alone.
    const String ofLivingWriter = user + Format("/files/art/.draft-{0}-1", getppid());
    Files::WriteText(ofLivingWriter, "");
    const pid_t writer = fork();
    if (writer == 0) {
        DraftFile draft(user + "/files/art/film");
        // SIGKILL cannot be caught, so no destructor runs and the draft stays behind. It also
        // keeps the child from going on with the rest of the tests.
        raise(SIGKILL);
    }
    // Waiting makes sure that the draft has been written, and it reaps the child, whose process
    // number would otherwise stay in use as a zombie.
    waitpid(writer, nullptr, 0);
    ASSERT_EQ(Files::ListFiles(user + "/files/art").Count(), 2);

    Application::Start(LaunchOptions::Parse({"--resources", folder.GetPath().string(), "--user-data", user}));
    EXPECT_THAT(Files::ListFiles(user + "/files/art"), testing::ElementsAre(ofLivingWriter));
    Application::End();
}

// A following option is not taken for a missing value, as with "--data --scene". Sizes must be
// above zero and fit their type, which 99999999999 does not.
TEST(Application, AWrongCommandLineIsOneLineAndAFailure) {
    const std::pair<List<String>, std::string> cases[] = {
        {{"--fast"}, "--fast is no option"},
        {{"--scene"}, "--scene takes NAME"},
        {{"--data", "--scene", "Title"}, "--data takes FOLDER"},
        {{"--platform", "toaster"}, "--platform takes desktop|android|iphone"},
        {{"--window", "0x720"}, "--window takes WIDTHxHEIGHT"},
        {{"--window", "99999999999x720"}, "--window takes WIDTHxHEIGHT"},
        {{"--set", "key"}, "--set takes NAME=VALUE"},
        {{"--resources", "/no/such/folder"}, "no resource folder /no/such/folder"},
    };
    for (const auto& [words, complaint] : cases) {
        ExpectError(complaint);
        EXPECT_NE(Application::Run(words), 0) << complaint;
    }
}

// The application begins focused and running, so gaining focus or resuming at first changes
// nothing. Changes within one frame are reported one by one and not summed up, even if focus ends
// where it began. The probe's object is inactive and is told nevertheless.
TEST(Application, FocusAndPauseAreReportedOnlyWhenTheyChange) {
    Probe::Create("A")->GetGameObject()->SetActive(false);
    EXPECT_EQ(Step({FocusGained, Resumed}), "");
    EXPECT_EQ(Step({FocusLost, FocusLost, Paused}), "A.Unfocus A.Pause");
    EXPECT_EQ(Step({Resumed, FocusGained, FocusLost}), "A.Unpause A.Focus A.Unfocus");
}

TEST(Application, RestsInTheBackgroundUntilThereIsSomethingToReport) {
    Step({FocusLost});
    EXPECT_FALSE(Application::IsResting());
    Application::SetRunningInBackground(false);
    // A pointer move is no reason to wake up, but a focus gain or a quit that still waits in the
    // queue is. Otherwise the loop would sleep on and not get to handle it.
    Input::Post({PointerMove});
    EXPECT_TRUE(Application::IsResting());

    Input::Post({FocusGained});
    EXPECT_FALSE(Application::IsResting());
    // A pause makes it rest although focus has come back with the same step.
    Step({Paused});
    EXPECT_TRUE(Application::IsResting());
    Input::Post({Quit});
    EXPECT_FALSE(Application::IsResting());
}

TEST(Application, QuittingFinishesTheFrameAndTellsAllBeforeAnyIsDestroyed) {
    Probe::Create("A")->during["LateFrame"] = [] { Probe::Note("finished"); };
    Probe::Create("B");
    EXPECT_EQ(Step({Quit}), "finished");
    EXPECT_TRUE(Application::IsQuitting());

    Application::End();
    // Each component hears of the quit while the others still exist; only then are they disabled
    // and destroyed, one after the other.
    EXPECT_EQ(Probe::TakeJournal(), "A.Quit B.Quit A.Disable A.Destroy B.Disable B.Destroy");
    EXPECT_FALSE(Application::IsQuitting());
}

// The request is sent from within End and its last local reference goes away with the hook, so it
// has to stay alive and be sent without help from the scene.
TEST(Application, ARequestMadeAtQuitStillLeaves) {
    const ChildServer peer({"node", PeerScript});
    Probe::Create("A")->during["Quit"] = [&] {
        const auto logout = New<HttpRequest>("POST", peer.GetUrl("/print"));
        logout->SetBody(ToBytes("logout"), "text/plain");
        logout->Send();
    };
    Application::End();
    EXPECT_TRUE(StepWhileWaiting([&] { return peer.GetOutput().find("logout") != std::string::npos; }, 5));
}

TEST(Application, AWindowThatNobodySeesIsAFailure) {
    // With this driver SDL creates windows happily, but on no screen, so success in opening one is
    // not enough.
    const TempVariable driver("SDL_VIDEODRIVER", "offscreen");
    const TempResources folder;
    const String path = folder.GetPath().string();
    ExpectError("no screen to show a window on");
    EXPECT_NE(Application::Run({"--resources", path, "--user-data", path}), 0);
}

TEST(Application, InAWindowItKeepsItsPaceRestsWithoutFocusAndEndsOnASignal) {
    // The display number comes from the process number, so test runs side by side are unlikely to
    // meet on one screen.
    const std::string address = fmt::format(":{}", 1000 + getpid() % 50000);
    // With -displayfd 1 the server writes its number to standard output once it accepts clients.
    const ChildServer screen({"Xvfb", address, "-displayfd", "1", "-nolisten", "unix"});
    const TempVariable display("DISPLAY", address);
    const TempResources folder;
    folder.Write("Scenes/MainScene.scene.json", "[]");
    const Ref<Probe> probe = Probe::Create("A");
    // Lets the probe outlive the loading of the start scene.
    probe->GetGameObject()->SetLifetime(Lifetime::WholeRun);
    Probe::TakeJournal();

    std::vector<std::chrono::steady_clock::time_point> frames;
    // Declared out here because a jthread joins when destroyed: inside the hook it would hold up
    // the main loop for the 400 ms it sleeps.
    std::jthread outsider;
    probe->during["Frame"] = [&] {
        frames.push_back(std::chrono::steady_clock::now());
        if (frames.size() == 10) Input::Post({FocusLost});
    };
    probe->during["Unfocus"] = [&] {
        outsider = std::jthread([] {
            std::this_thread::sleep_for(400ms);
            kill(getpid(), SIGTERM);
        });
    };
    Application::SetTargetFrameRate(24);
    Application::SetRunningInBackground(false);
    const String path = folder.GetPath().string();
    EXPECT_EQ(Application::Run({"--resources", path, "--user-data", path, "--window", "64x36"}), 0);

    EXPECT_EQ(Probe::TakeJournal(), "A.Unfocus A.Quit A.Disable A.Destroy");
    // Ten frames until focus is lost and one more. Without resting, 400 ms at 24 frames a second
    // would have added about nine.
    ASSERT_EQ(frames.size(), 11u);
    // Eleven frames have ten gaps, of which nine are demanded: at least 375 ms. There is no upper
    // limit, since a busy machine may be slower.
    EXPECT_GE(frames.back() - frames.front(), 9000ms / 24);
}
