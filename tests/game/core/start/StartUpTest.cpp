// The real first scene, up to the moment at which it asks for the logo.

#include <gmock/gmock.h>

#include "engine/device/Application.h"
#include "engine/files/Cipher.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Zip.h"
#include "engine/text/Format.h"
#include "engine/types/Replacements.h"
#include "game/content/patch/LoadResFromCDN.h"
#include "game/content/patch/PatchMgr.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/core/scenes/SceneName.h"
#include "game/core/start/ClientConfig.h"
#include "game/core/start/InitMgr.h"
#include "game/net/ServerMgr.h"
#include "game/net/records/AccountInfo.h"
#include "tests/support/Bus.h"
#include "tests/support/Patch.h"
#include "tests/support/Screens.h"
#include "tests/support/StandInServer.h"
#include "tests/support/TempFolder.h"

using testing::HasSubstr;

namespace {

constexpr char TwoServers[] = R"({"servers": [{"Name": "Lantern"}, {"Name": "Review"}]})";

// Starts the whole application against a local server and a folder of its own. Tests change the
// options or the served files first and then call Run, since the options are handed over at the
// start.
class StartUp : public testing::Test {
protected:
    StartUp() {
        _options.userFolder = Folders::GetUser();
        _options.settings.Set("server", _server.GetUrl());
    }

    /// None leaves the file out.
    void Configure(const String& text) {
        _options.readOnlyFolder = _data.GetPath().string();
        // The folder goes first, so that a configuration from an earlier call cannot stand in for
        // one that is to be absent.
        Files::DeleteFolder(_options.readOnlyFolder + "/conf");
        if (!text.IsNone()) _data.Write("conf/cliconf.json", text);
    }

    void ShipServerList(const String& text) {
        const auto copy = _data.GetPath() / "resources";
        // The resources are copied once, because the list is removed and rewritten below and the
        // shared folder must stay as it is. On later calls the options already point to the copy.
        if (!exists(copy))
            std::filesystem::copy(_options.resourceFolder.Str(), copy, std::filesystem::copy_options::recursive);
        _options.resourceFolder = copy.string();
        remove(copy / "Data/serverlist.json");
        if (!text.IsNone()) _data.Write("resources/Data/serverlist.json", text);
    }

    /// A run of its own on the same device.
    void Run() {
        // The last run ends before the bus is cleared and the new one starts after it, so the wait
        // below sees no message of an earlier run.
        Application::End();
        _bus.Clear();
        Application::Start(_options);
        // Either outcome ends the wait. A failed assertion leaves just this method, and the
        // calling test goes on.
        const bool hasCome = StepWhileWaiting([&] { return HasAskedForLogo() || !Errors().empty(); });
        ASSERT_TRUE(hasCome) << "the start hangs";
    }

    bool HasAskedForLogo() const { return _bus.Last(MessageID::Call_Scene_Load) == Any(SceneName::LogoScene); }

    /// "title code: text" of each error dialog.
    std::vector<std::string> Errors() const {
        // Covers the dialogs since the bus was last cleared, in the order in which they were asked
        // for.
        std::vector<std::string> errors;
        for (const Any& payload : _bus.Payloads(MessageID::Call_Popup_ShowDialog_Error)) {
            const auto popup = payload.As<Msg_Popup>();
            errors.push_back(Format("{0} {1}: {2}", popup->Title, popup->Value1, popup->Text));
        }
        return errors;
    }

    void ExpectHalt(const std::string& error) {
        // The expected log entry must be announced before the run that causes it.
        ExpectError("PopupError");
        Run();
        // Run returns as soon as the dialog is asked for. The extra second gives a start that
        // wrongly goes on the time to ask for the logo.
        StepSeconds(1);
        EXPECT_THAT(Errors(), testing::ElementsAre(HasSubstr(error)));
        EXPECT_FALSE(HasAskedForLogo()) << error;
    }

    TempFolder _data;
    // Must be declared before the server, which takes this folder's path when it is built.
    TempFolder _served;
    StandInServer _server{{"--content", _served.GetPath().string()}};
    LaunchOptions _options;
    BusLog _bus;
};

class Patching : public StartUp {
protected:
    // A desktop takes no patches, so these tests run as Android.
    Patching() { _options.platform = Platform::Android; }

    void ServeList(const std::string& text) { _served.Write("deploy/demo/demo_verlist.json", text); }

    /// Gives the entry of the version list.
    std::string ServeArchive(const std::string& target, const Bytes& archive) {
        // The md5 in the entry is that of the bytes given here. A test that overwrites the served
        // file afterwards gets a mismatch.
        _served.Write("patch/demo/" + target, AsText(archive));
        // The raw string needs the delimiter x, because the condition ends in a bracket and a
        // quote, which would close a plain one.
        return fmt::format(R"x({{"cond": "ge(v, '1.7')", "action": "update", "target": "{}", "md5": "{}"}})x", target,
                           Md5Hex(archive));
    }

    /// A script that makes the client's probe say `answer`.
    static Bytes ProbeScript(const std::string& answer) {
        // Tests read GetTextClz after a run to learn which script was the last to take hold.
        const auto script =
            fmt::format("Script.Replace(ClientConfig, 'GetTextClz', function() return '{}' end)", answer);
        return Zip::Write({{"probe.lua", ToBytes(script)}});
    }

    static String Cached(const String& target) {
        return Files::Join(Folders::GetWritable(), "cdn/patch/demo/" + target);
    }
};

/// Takes the place of a method for which there is not memory enough.
class OutOfMemory : public Replacement {
public:
    Any Call(const MethodInfo&, const Any&, std::span<Any>) override { throw std::bad_alloc(); }
};

} // namespace

TEST_F(StartUp, LoadsTheDataChoosesTheServerAndAsksForTheLogo) {
    Run();
    EXPECT_TRUE(HasAskedForLogo());
    EXPECT_EQ(_bus.Count(MessageID::Call_Audio_Ready), 1);
    EXPECT_EQ(_bus.Count(MessageID::Event_Init_LoadedStaticData), 1);
    EXPECT_EQ(ServerMgr::GetServerName(), "Lantern");
    EXPECT_FALSE(PatchMgr::s_LuaVM) << "a desktop takes no patches";
    EXPECT_TRUE(_server.GetRequests().empty());
}

TEST_F(StartUp, AnUnusableConfigurationEndsInADialogThatQuits) {
    // In order: no file, blanks alone, JSON that is null, and JSON that breaks off. Blanks and
    // null count as the same error, while a missing file and broken JSON have codes of their own.
    const std::pair<const char*, const char*> cases[] = {
        {nullptr, "LoadError code:404: load cliconf failed: "},
        {" \n", "LoadError code:405: load cliconf empty"},
        {"null", "LoadError code:405: load cliconf empty"},
        {R"({"Server": )", "LoadError code:406: load cliconf ex:"},
    };
    for (const auto& [text, error] : cases) {
        Configure(text);
        ExpectHalt(error);
    }
    TakePicture("start-up-error");
    Tap("UIPopDialog_Error/OKButton");
    EXPECT_TRUE(StepUntil(Application::IsQuitting));
}

TEST_F(StartUp, AnUnusableServerListEndsInADialog) {
    // The cast gives the list one element type; a bare nullptr beside string literals would not
    // compile here. A missing file, text that is not JSON, null and an object without servers all
    // end in the same code.
    for (const char* text : {static_cast<const char*>(nullptr), "<html>", "null", "{}"}) {
        ShipServerList(text);
        ExpectHalt("LoadError code:407");
    }
}

TEST_F(StartUp, QuittingLogsOutOnlyAPlayerWhoHasACredential) {
    // The case without a credential comes first, since one that was saved could still be there in
    // the next pass.
    for (const bool hasCredential : {false, true}) {
        Run();
        MessageManager::SendMessageImmediate(MessageID::Event_Net_SetServerURL, _server.GetUrl());
        if (hasCredential) SaveManager::SetString(SaveManager::Key::Credential, "secret");
        Application::End();
        EXPECT_EQ(_server.GetRequests("/user/logout").size(), hasCredential ? 1u : 0u);
    }
}

TEST(StartUpDialogs, TellWhyAPlayerIsNotLetIn) {
    const BusLog bus;
    const auto shown = [&] {
        const auto popup = bus.Last(MessageID::Call_Popup_ShowDialog_Error).As<Msg_Popup>();
        return Format("{0} {1}", popup->Value1, popup->Text).Str();
    };
    // For a ban the message holds the end of the ban as Unix seconds. 1700000000 falls on 14
    // November 2023 in UTC and on the 15th further east, so the tests compare the date just up to
    // its first digit of the day.
    const auto refuse = [&](int status, int code) {
        const auto answer = New<Network::AccountInfo>();
        std::tie(answer->status, answer->code, answer->message) = std::tuple(status, code, "1700000000");
        InitMgr::OnSDKLoginError(answer);
        return shown();
    };
    TextManager::ChangeLanguage(TextManager::Language::EN, false);
    EXPECT_THAT(refuse(-1011, 1003), testing::StartsWith("code:1003 This account is banned until 2023-11-1"));
    // Apart from the ban, the dialog shows the status as its code. A 401 has a text of its own,
    // and other answers print both numbers.
    EXPECT_EQ(refuse(401, -1003), "code:401 accessToken过期");
    EXPECT_EQ(refuse(500, -1003), "code:500 status:500, code:-1003");

    InitMgr::OnSDKKickoff(1009, 0);
    EXPECT_THAT(shown(), HasSubstr("another device"));
    InitMgr::OnSDKKickoff(1003, 1700000000);
    EXPECT_THAT(shown(), HasSubstr("banned until 2023-11-1"));
}

TEST_F(Patching, AScriptIsDownloadedOnceThenTakenFromTheCacheReplacedAndCleared) {
    // Neither clear entry may take effect: the first has no condition and the condition of the
    // second does not hold. If one did, the second run would have to download the archive again
    // and the count would rise to 2.
    ServeList(R"x({"LuaVer": [{"action": "clear"}, {"cond": "lt(v, '1.7')", "action": "clear"}, )x" +
              ServeArchive("lua/1.zip", ProbeScript("first")) + "]}");
    for (int run = 0; run < 2; ++run) {
        Run();
        EXPECT_EQ(ClientConfig::GetTextClz(), "first");
        EXPECT_EQ(_server.GetRequests("/content/patch/demo/lua/1.zip").size(), 1u);
    }

    // The cached bytes no longer match the md5 of the list, so they must not be run.
    Files::WriteText(Cached("lua/1.zip"), "damaged while it lay in the cache");
    Run();
    EXPECT_EQ(ClientConfig::GetTextClz(), "first");

    ServeList(R"({"LuaVer": [)" + ServeArchive("lua/2.zip", ProbeScript("second")) + "]}");
    Run();
    EXPECT_EQ(ClientConfig::GetTextClz(), "second");
    // The archive that the list no longer names is gone from the cache.
    EXPECT_THAT(Files::ListFiles(Cached("lua")), testing::ElementsAre(Cached("lua/2.zip")));

    ServeList(R"x({"LuaVer": [{"cond": "true", "action": "clear"}]})x");
    Run();
    // With the cache cleared and no script run, the client's built-in text is back.
    EXPECT_THAT(ClientConfig::GetTextClz().Str(), HasSubstr("hello"));
    EXPECT_FALSE(Files::FolderExists(Cached("lua")));
}

TEST_F(Patching, AScriptThatFailsDoesNotHoldUpTheNext) {
    // The failing script stands before the good one in the same archive.
    const Bytes archive = Zip::Write({{"a.lua", ToBytes("error('typo')")}, Zip::Read(ProbeScript("next")).First()});
    ServeList(R"({"LuaVer": [)" + ServeArchive("lua/1.zip", archive) + "]}");
    ExpectError({"LuaPatchManager.Load ex[", "typo"});
    Run();
    EXPECT_EQ(ClientConfig::GetTextClz(), "next");
}

TEST_F(Patching, ACodePatchForThisPlatformTakesHoldThoughTheOnesAroundItAreRefused) {
    const auto probe = [](const std::string& body) {
        return Patch(".replace ClientConfig::GetTextClz();" + body).ToBytes();
    };
    // The first entry is no patch at all and the third returns a value without having put one on
    // the stack. The third also aims at the method that the second has replaced, so its refusal
    // must leave that replacement in place. The last would change the answer if the platform
    // folder were ignored.
    const Bytes archive = Zip::Write({{"root/Android/a", ToBytes("no patch")},
                                      {"root/Android/b", probe("Ldstr \"mended\"; Ret 1")},
                                      {"root/Android/c", probe("Ret 1")},
                                      {"root/iOS/d", probe("Ldstr \"for another\"; Ret 1")}});
    ServeList(R"({"CodeVer": [)" + ServeArchive("ucs/1.zip", archive) + "]}");
    ExpectError({"UCSPatchManager.Load ex[", "no header"});
    ExpectError({"UCSPatchManager.Load ex[", "the stack holds too little"});
    Run();
    EXPECT_EQ(ClientConfig::GetTextClz(), "mended");
    EXPECT_TRUE(HasAskedForLogo());
}

TEST_F(Patching, ATargetOutsideTheCacheIsNeverStored) {
    ServeList(R"({"LuaVer": [)" + ServeArchive("../outside.zip", ProbeScript("run")) + "]}");
    Run();
    EXPECT_EQ(ClientConfig::GetTextClz(), "run");
    // Joined to the cache path, the target would land beside the demo folder, so the check takes
    // in the whole cdn folder. The script itself still runs from what was downloaded.
    EXPECT_FALSE(Files::FolderExists(Files::Join(Folders::GetWritable(), "cdn")));
}

TEST_F(Patching, ABadArchiveIsReportedAndNeitherRunNorStored) {
    const Bytes good = ProbeScript("run");
    // Each case spoils one thing about an archive that was served correctly just before. The
    // forged one is a proper zip with another md5; the fifteen bytes fail by size, before the md5
    // is looked at; the third breaks off on the way. The last has a matching md5 but is no zip, so
    // it fails on being opened.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { _served.Write("patch/demo/ucs/1.zip", AsText(ProbeScript("forged"))); },
         "Download bad patch md5, type:1"},
        {[&] { _served.Write("patch/demo/ucs/1.zip", "fifteen bytes.."); }, "Download bad patch size, type:1"},
        {[&] { _server.InjectFault("/content/patch/demo/ucs/1.zip", {StandInServer::Fault::CutShort}); },
         "Download patch failed, url:"},
        {[&] { ServeList(R"({"CodeVer": [)" + ServeArchive("ucs/1.zip", Bytes::Filled(99, 'x')) + "]}"); },
         "Bad patch archive"},
    };
    for (const auto& [spoil, error] : cases) {
        ServeList(R"({"CodeVer": [)" + ServeArchive("ucs/1.zip", good) + "]}");
        spoil();
        ExpectError("PopupError");
        Run();
        EXPECT_THAT(Errors(), testing::ElementsAre(HasSubstr(std::string("PatchError code:102: ") + error)));
        EXPECT_FALSE(Files::Exists(Cached("ucs/1.zip")));
        // Run may have returned at the dialog, so the logo needs a wait of its own.
        EXPECT_TRUE(StepUntil([&] { return HasAskedForLogo(); })) << "the start goes on behind the dialog";
        StepSeconds(0.5f);
        EXPECT_NO_THROW(FindActive("UIPopDialog_Error/OKButton")) << "a change of scenes answers no dialog";
    }
}

TEST_F(Patching, AnArchiveThatMemoryCannotHoldIsReportedToo) {
    ServeList(R"({"CodeVer": [)" + ServeArchive("ucs/1.zip", ProbeScript("run")) + "]}");
    // Run would start and wait in one go, but the method has to be replaced between the start and
    // the first step.
    Application::Start(_options);
    Replacements::Install(*TypeOf<LoadResFromCDN>().FindMethods("LoadPatchFromZip").at(0), ReplacementLayer::Patch,
                          New<OutOfMemory>());
    ExpectError("PopupError");
    EXPECT_TRUE(StepWhileWaiting([&] { return HasAskedForLogo(); }));
    EXPECT_THAT(Errors(), testing::ElementsAre(HasSubstr("Bad patch archive, type:1, err:std::bad_alloc")));
}

TEST_F(Patching, WithoutAUsableVersionListTheStartEnds) {
    ServeList("null");
    ExpectHalt("PatchError code:102: empty verlist");

    // These two are reported where they are found, and again by the pass.
    for (const char* text : {"<html>", ""}) {
        // The empty text stands for a list that cannot be fetched, with the server answering 502.
        if (*text) ServeList(text);
        else _server.InjectFault("", {StandInServer::Fault::BadGateway});
        ExpectError("PopupError");
        ExpectError("PopupError");
        Run();
        StepSeconds(1);
        EXPECT_THAT(Errors().front(), HasSubstr(*text ? "ParseVersionList ex" : "502"));
        EXPECT_FALSE(HasAskedForLogo());
    }

    ServeList(R"({"CodeVer": [{}]})");
    // "True" with a capital does not switch patching off, so the unreadable version is still met.
    // The lower-case "true" below does, and the start reaches the logo.
    Configure(R"({"Deploy": "demo", "CDNPathPrefixConfig": "/content", "CodeVer": "one", "Disable": "True"})");
    ExpectHalt("bad version");

    Configure(R"({"Disable": "true"})");
    Run();
    EXPECT_TRUE(HasAskedForLogo());
}

TEST_F(Patching, TheEntryForThisBuildHasTheLastWordOnTheServer) {
    ShipServerList(TwoServers);
    // Without a choice the first server of the list is taken. A name in the version list comes
    // before that, and the server of a matching entry before both. A name that the server list
    // lacks leaves no server.
    const std::pair<const char*, const char*> cases[] = {
        {R"({})", "Lantern"},
        {R"({"Server": "Review"})", "Review"},
        {R"({"Server": "Review", "CodeVer": [{"cond": "true", "server": "Lantern"}]})", "Lantern"},
        {R"({"Server": "Gone"})", ""},
    };
    for (const auto& [list, server] : cases) {
        ServeList(list);
        Run();
        EXPECT_EQ(ServerMgr::GetServerName(), server) << list;
    }
}

TEST(LoadResFromCDN, WritesTwoHexDigitsForEachByte) {
    // 0x00 and 0x0A would lose their leading zeros if the digits were not padded.
    const Bytes bytes = {0x00, 0x0A, 0xFF};
    EXPECT_EQ(LoadResFromCDN::ToHex(bytes, false), "000aff");
    EXPECT_EQ(LoadResFromCDN::ToHex(bytes, true), "000AFF");
}
