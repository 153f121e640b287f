/*
 * Lets the real desktop tool, run by node, work on the running game: reading and setting labels,
 * exchanging a texture, moving files and patching a method. Inspect starts the tool in a second
 * thread while the game steps on, because the game has to answer it. ListeningAddresses proves
 * that the tool's port is open to this machine alone, and Price makes a patch visible as a number.
 * The order in the test matters, as the last part restarts the game to see when a stored patch is
 * applied.
 */
#include <unistd.h>

#include <future>

#include "engine/files/Files.h"
#include "engine/ui/RawImage.h"
#include "game/core/GameFormula.h"
#include "game/devtools/remote/MoxtorPlayerServer.h"
#include "tests/support/Patch.h"
#include "tests/support/TempFolder.h"
#include "tests/tour/Tour.h"

using Ostrel::Moxtor::MoxtorPlayerServer;
using testing::HasSubstr;

namespace {

/// Runs the desktop's end while the game goes on. Gives all that it prints, and "FAILED" behind it if it says so.
std::string Inspect(const std::string& words) {
    // The words go through the shell, so a value with a space needs quotes of its own. The tool's
    // error output is joined to the rest by 2>&1.
    const std::string command = fmt::format("node '{}/demo/inspector/main.js' --port {} {} 2>&1", SOURCE_FOLDER,
                                            MoxtorPlayerServer::Instance()->GetPort(), words);
    // Reading blocks until the tool ends, and the tool waits for the game. On this thread the two
    // would wait for each other for good.
    std::future<std::string> output = std::async(std::launch::async, [&] {
        FILE* program = popen(command.c_str(), "re");
        std::string text;
        // An int, since EOF has to differ from all 256 byte values.
        for (int byte; (byte = std::fgetc(program)) != EOF;) text += char(byte);
        return pclose(program) == 0 ? text : text + "FAILED";
    });
    EXPECT_TRUE(
        StepWhileWaiting([&] { return output.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }, 60));
    return output.get();
}

/// The addresses that this process listens on, as the system lists them: 127.0.0.1 is "0100007F".
std::string ListeningAddresses() {
    // Collects the numbers of this process's sockets and looks them up in the system's TCP tables.
    // There column 4 is the state, with 0A for listening, column 10 the socket's number and column
    // 2 the address. A listener on port 8080 gives "0100007F:1F90".
    const std::string command =
        fmt::format(R"sh(for socket in $(readlink /proc/{}/fd/* | grep socket | tr -dc '0-9\n'); do
        awk -v socket=$socket '$4 == "0A" && $10 == socket {{ print $2 }}' /proc/net/tcp*; done)sh",
                    getpid());
    const std::unique_ptr<FILE, int (*)(FILE*)> list(popen(command.c_str(), "re"), pclose);
    char text[256];
    return {text, std::fread(text, 1, sizeof text, list.get())};
}

int Price() {
    return GameFormula::GetBoxUnlockJewel(100, 10, 90);
}

} // namespace

TEST_F(Tour, RemoteTool) {
    const int price = Price();
    _game.options.settings.Set("remote-tool", "on");
    // Port 0 lets the system choose a free one, which is why Inspect asks the server for its port.
    _game.options.settings.Set("remote-port", "0");
    EnterLobby();
    // Exactly one line may come back, for one listener on the loopback address.
    EXPECT_THAT(ListeningAddresses(), testing::MatchesRegex("0100007F:....\n"));

    const std::string label = FindActive("LobbyScene/UserName")->GetPath();
    EXPECT_THAT(Inspect("tree UserName"), HasSubstr(label + "\n"));
    EXPECT_EQ(Inspect("set " + label + " Label.Text 'Far away'"), "");
    EXPECT_EQ(Inspect("set " + label + " Label.Color 1,0.8,0,1"), "");
    EXPECT_EQ(TextOf("LobbyScene/UserName"), "Far away");
    EXPECT_THAT(Inspect("show UserName"), HasSubstr("    Color: Color = 1,0.8,0,1\n"));
    const auto picture = GameObject::Create("Poster")->AddComponent<RawImage>();
    const auto mine = Texture::Load("StoryImages/Backgrounds/mine");
    EXPECT_EQ(Inspect("texture Poster Texture mine"), "");
    EXPECT_EQ(picture->Texture, mine);
    EXPECT_THAT(Inspect("show Services/UserController"), HasSubstr("\nUserController\n"));
    // The first 42 characters are the message with its line break; what follows is not compared.
    EXPECT_EQ(Inspect("call DoSomethingWrong").substr(0, 42), "(0)this exception is intentionally thrown\n");

    const TempFolder desktop;
    // The end differs from the filling, so a copy that is cut short or loses its last piece is
    // noticed.
    const std::string large = desktop.Write("large", std::string(600'000, 'x') + "end");
    EXPECT_EQ(Inspect("upload " + large + " pictures/large"), "");
    EXPECT_EQ(Inspect("download moxtor/pictures/large " + large + ".back"), "");
    // Compared inside EXPECT_TRUE, so that a failure does not print 600,003 characters twice.
    EXPECT_TRUE(Files::ReadText(large + ".back") == Files::ReadText(large));

    const std::string broken = desktop.Write("broken.bytes", "no patch");
    EXPECT_THAT(Inspect("patch " + broken), testing::EndsWith("FAILED"));
    const std::string patch = desktop.GetPath() / "mend.bytes";
    // The patch replaces the whole method with one that returns 7, whatever its arguments.
    Files::WriteBytes(patch,
                      Patch(".replace GameFormula::GetBoxUnlockJewel(Int32, Int32, Int32); Ldc_I4 7; Ret 1").ToBytes());
    EXPECT_EQ(Inspect("patch " + patch), "");
    EXPECT_EQ(Price(), 7);
    WallClock::Set(DateTime::UtcNow());
    for (int tap = 0; tap < 5; ++tap) TapAt({640, 600});
    StepFrames(2);
    Look("changed-and-patched");

    // Starts the game afresh with the tool on or off and gives the price that then holds.
    const auto priceAfterStart = [&](const char* tool) {
        _game.options.settings.Set("remote-tool", tool);
        _game.PlayToTitle();
        return Price();
    };
    // Without the tool the stored patch is not applied. With it the patch is back without a new
    // upload, until "clear" removes it.
    EXPECT_EQ(priceAfterStart(nullptr), price);
    EXPECT_EQ(ListeningAddresses(), "");
    EXPECT_EQ(priceAfterStart("on"), 7);
    EXPECT_EQ(Inspect("clear"), "");
    EXPECT_EQ(priceAfterStart("on"), price);
}
