/*
 * Runs the download screen against a local server that hands out a temporary folder. Serve writes
 * the archives and the encrypted list, Start begins a fresh run on the same device, and Outcome
 * steps until the screen reaches the title or a dialog. Files installed in one run stay for the
 * next, which lets the tests check repeated starts, repairs and resumed downloads. Faults are put
 * into the server, the archives, the list or the disk, and the tests compare the dialog, the
 * installed files and the number of fetches.
 */
#include "game/screens/download/UIContentsDownload.h"

#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/device/Application.h"
#include "engine/files/Cipher.h"
#include "engine/files/Folders.h"
#include "engine/files/Zip.h"
#include "engine/text/Format.h"
#include "engine/types/Json.h"
#include "engine/ui/Label.h"
#include "game/content/AssetBundleManager.h"
#include "game/core/Encrypt.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/ServerPackets.h"
#include "game/ui/stack/WindowUIName.h"
#include "tests/support/Bus.h"
#include "tests/support/FullDisk.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Screens.h"
#include "tests/support/StandInServer.h"
#include "tests/support/TempFolder.h"

using testing::HasSubstr;
using Fault = StandInServer::Fault;

namespace {

// The name is used for the entry in the list and for the archive, and the text is what the file
// holds once it is unpacked.
struct Content {
    std::string name;
    std::string text;
    Data_Asset::Type_Asset type = Data_Asset::Type_Asset::Bundle;
};

class ContentDownload : public testing::Test {
protected:
    /// The files and their list.
    void Serve(const std::vector<Content>& files, const std::string& listName = "assets.json") {
        const auto list = New<UIContentsDownload::DownloadContentsInfo>();
        for (const auto& [name, text, type] : files) {
            // A video is packed with its ending, while the list and the archive go by the bare
            // name.
            const std::string fileName = type == Data_Asset::Type_Asset::Video ? name + ".mp4" : name;
            _served.Write(name + ".bin", AsText(Zip::Write({{fileName, ToBytes(text)}})));

            const auto entry = New<Data_Asset>();
            entry->AssetType = type;
            entry->BundleName = name;
            // Despite its name the field takes an MD5 sum, and it is that of the unpacked text,
            // not of the archive.
            entry->CRC32 = Md5Hex(ToBytes(text));
            // This size is made up and the same for every file, so the amounts on the screen can
            // be foretold. Two files make 6,000,000 bytes, or 5.72MB. OriginSize is the true
            // length after unpacking.
            entry->Size = 3'000'000;
            entry->OriginSize = std::ssize(text);
            list->Infos.Add(entry);
        }
        _served.Write(listName, Encrypt::AESEncrypt256(Json::Write(list)));
    }

    /// A run of its own on the same device, up to the answer with the server's settings.
    void Start(const char* settings = "{}") {
        // The old stage goes before the engine is shut down, and the settings are made again for
        // the new run. The writable folder is left alone, as later starts build on it.
        _stage.reset();
        Engine::Shutdown();
        _bus.Clear();
        Application::SetSetting("server", _server.GetUrl());
        TextManager::ChangeLanguage(TextManager::Language::EN, false);
        _screen = _stage.emplace().Open(WindowUIName::ContentsDownload)->GetComponent<UIContentsDownload>();

        // The answer to the logout makes the screen ask for the settings. That very packet is
        // taken from the bus, filled with the given JSON and sent back as the answer.
        Send(MessageID::Response_Net_Packet, New<Network::Packet_UserLogout>());
        const auto packet = _bus.Last(MessageID::Request_Net_Packet).As<Network::Packet_Setting>();
        packet->SetResponseJsonText(settings);
        Send(MessageID::Response_Net_Packet, packet);
    }

    /// Steps until the screen asks for the title or shows a dialog, and gives "title" or the dialog's text.
    std::string Outcome() {
        // Clearing first keeps a dialog from an earlier step from passing for the new outcome.
        _bus.Clear();
        Any dialog;
        const bool hasEnded = StepWhileWaiting([&] {
            dialog = _bus.Last(MessageID::Call_Popup_ShowDialog_OK);
            if (!dialog) dialog = _bus.Last(MessageID::Call_Popup_ShowDialog_YesNo);
            return dialog || _bus.Count(MessageID::Call_Intro_Show) > 0;
        });
        // A dialog counts before the title. If neither comes in time, the result is "nothing",
        // which makes a failed comparison easy to read. The dialog is left open so that the caller
        // can press its buttons.
        if (!dialog) return hasEnded ? "title" : "nothing";
        _stage->Settle();
        return dialog.As<Msg_Popup>()->Text;
    }

    std::string StartAndAgree() {
        Start();
        // Agrees to the question about the download alone. Any other outcome, such as "title" or
        // an error, goes back to the test unchanged.
        if (const std::string outcome = Outcome(); !outcome.starts_with("The game needs")) return outcome;
        Tap("YesButton");
        return Outcome();
    }

    static String Installed(const String& name) {
        const String path = Files::Join(Folders::GetWritable(), name);
        // A missing file gives nullptr, so that the tests can tell it from one with content.
        return Files::Exists(path) ? Files::ReadText(path) : nullptr;
    }

    // The server outlives the single runs, so this counts the fetches of the whole test.
    size_t Fetches(const std::string& file) const { return _server.GetRequests("/content/" + file).size(); }

    // The order matters: the server needs the path of the folder when it is made, and as members
    // are destroyed in reverse, the screen and its stage are gone before the server, and the
    // folder goes last.
    TempFolder _served;
    StandInServer _server{{"--content", _served.GetPath().string()}};
    BusLog _bus;
    std::optional<ScreenStage> _stage;
    Ref<UIContentsDownload> _screen;
};

} // namespace

TEST_F(ContentDownload, AsksThenInstallsWithProgressAndOpensTheBundles) {
    // The bundle is an archive itself and is packed once more by Serve, so that what gets
    // installed can be loaded as a bundle.
    const std::string bundle(AsText(Zip::Write({{"assets/fx/spark.txt", ToBytes("spark")}})));
    Serve({{"fx", bundle}, {"films/opening", "film", Data_Asset::Type_Asset::Video}});
    // The delay holds the screen after the first of two files, long enough to read the half-way
    // progress.
    _server.InjectFault("/content/films/opening.bin", {.kind = Fault::Delay, .seconds = 1});
    Start();
    // 6,000,000 bytes are 5.72MB, and the question shows the whole part.
    EXPECT_THAT(Outcome(), HasSubstr("5MB"));
    TakePicture("download-question");

    Tap("YesButton");
    ASSERT_TRUE(StepWhileWaiting([&] { return _screen->ProgressRate->GetText() == "50.00%"; }));
    EXPECT_EQ(_screen->DownloadSpeed->GetText(), "0.00/5.72MB");
    TakePicture("download-progress");

    EXPECT_EQ(Outcome(), "title");
    EXPECT_EQ(Installed("films/opening.mp4"), "film");
    EXPECT_EQ(Installed("temp.bin"), nullptr);
    // The file is removed before the load, so the load can succeed only if the screen has already
    // opened the bundle.
    Files::Delete(Files::Join(Folders::GetWritable(), "fx"));
    EXPECT_TRUE(AssetBundleManager::Instance()->Load("fx", "spark"));
}

TEST_F(ContentDownload, ALaterStartFetchesOnlyWhatHasChanged) {
    Serve({{"same", "one"}, {"renewed", "old"}, {"cut", "whole"}});
    ASSERT_EQ(StartAndAgree(), "title");
    Start();
    EXPECT_EQ(Outcome(), "title");

    // "old" and "new" have the same length, so the change shows in the checksum alone. The entry
    // for "cut" stays as it was, but its file on the device is shortened from five bytes to two.
    Serve({{"same", "one"}, {"renewed", "new"}, {"cut", "whole"}});
    Files::WriteText(Files::Join(Folders::GetWritable(), "cut"), "wh");
    EXPECT_EQ(StartAndAgree(), "title");
    EXPECT_EQ(Installed("renewed"), "new");
    EXPECT_EQ(Installed("cut"), "whole");
    // Three runs and a single fetch: the unchanged file was left alone both times.
    EXPECT_EQ(Fetches("same.bin"), 1u);
}

TEST_F(ContentDownload, HighQualityTakesThePlaceOfTheNormalFile) {
    Serve({{"art", "plain"}});
    Serve({{"art_high_", "fine"}, {"more_high_", "finer"}}, "assets_high.json");
    Start();
    // With both lists on the server, a choice of quality opens as a second screen.
    ASSERT_TRUE(StepWhileWaiting([&] { return _stage->GetScreens().Count() == 2; }));
    _stage->Settle();
    EXPECT_EQ(FindActive("High/Caption")->GetComponent<Label>()->GetText(), "High Quality(5MB)");
    TakePicture("download-quality");

    Tap("High");
    EXPECT_EQ(Outcome(), "title");
    // The marker "_high_" is dropped from the name on installing, so the fine file lands where the
    // plain one would be.
    EXPECT_EQ(Installed("art"), "fine");
    EXPECT_EQ(Installed("art_high_"), nullptr);
    // The next start must accept the fine file under the plain name and not fetch the normal one
    // over it.
    Start();
    EXPECT_EQ(Outcome(), "title");
}

TEST_F(ContentDownload, AFileOfHighQualityThatItsArchiveLacksIsLeftToTheNextCheck) {
    Serve({{"art_high_", "fine"}});
    // Replaces the archive that Serve has just written. The list still names a file that the
    // archive does not hold, so there is nothing to move into place.
    _served.Write("art_high_.bin", AsText(Zip::Write({{"other", ToBytes("x")}})));
    EXPECT_EQ(StartAndAgree(), "title");
}

TEST_F(ContentDownload, AFileOfHighQualityThatCannotBeMovedIsAnError) {
    // A folder already stands where the finished file has to go, which makes the move fail.
    Files::MakeFolder(Files::Join(Folders::GetWritable(), "art"));
    Serve({{"art_high_", "fine"}});
    EXPECT_THAT(StartAndAgree(), HasSubstr("[8]"));
}

TEST_F(ContentDownload, RetriesFiveTimesInAllAndGoesOnAtTheNextStart) {
    Serve({{"first", "one"}, {"second", "two"}});
    // Two failures of the list and four of the second file make six: the first try and five
    // retries. The screen thus counts them together and does not start anew for each file.
    _server.InjectFault("/content/assets.json", {.kind = Fault::BadGateway, .count = 2});
    _server.InjectFault("/content/second.bin", {.kind = Fault::CutShort, .count = 4});
    for (int failure = 0; failure < 6; ++failure) ExpectError("");
    EXPECT_EQ(StartAndAgree(), TextManager::GetText("ui_check_network").Str());
    EXPECT_EQ(Installed("second"), nullptr);
    Tap("OKButton");
    EXPECT_TRUE(StepUntil(Application::IsQuitting));

    // The faults are used up, so this run succeeds. It has to keep the first file, although the
    // run that fetched it ended with an error.
    EXPECT_EQ(StartAndAgree(), "title");
    EXPECT_EQ(Installed("second"), "two");
    EXPECT_EQ(Fetches("first.bin"), 1u);
}

TEST_F(ContentDownload, ADamagedOrDangerousListIsNeverUsed) {
    // In turn: no encryption at all, no list, an empty entry, and two names that lead out of the
    // folder. The last one does so only after "_high_" is taken out of "._high_./preferences",
    // which leaves "../preferences".
    const String lists[] = {
        "<html>",
        Encrypt::AESEncrypt256("null"),
        Encrypt::AESEncrypt256(R"({"Infos": [null]})"),
        Encrypt::AESEncrypt256(R"({"Infos": [{"BundleName": "../preferences"}]})"),
        Encrypt::AESEncrypt256(R"({"Infos": [{"BundleName": "._high_./preferences"}]})"),
    };
    for (const String& list : lists) {
        _served.Write("assets.json", list);
        // A damaged list uses up the same six tries as a failing connection and ends in the same
        // dialog.
        for (int failure = 0; failure < 6; ++failure) ExpectError("The content list is damaged");
        EXPECT_EQ(StartAndAgree(), TextManager::GetText("ui_check_network").Str());
    }

    Serve({{"first", "one"}});
    // Damage to the record kept on the device must not stop the game, which then downloads as if
    // for the first time.
    SaveManager::SetString(SaveManager::Key::ContentInfo, "damaged on the device");
    EXPECT_EQ(StartAndAgree(), "title");
}

TEST_F(ContentDownload, WhatCannotBeUnpackedOrWrittenIsAnError) {
    Serve({{"first", "the text of the only file"}});
    std::string archive = ReadWholeFile(_served.GetPath() / "first.bin");
    // The name in the archive's header is five letters long, so the changed byte lies behind it.
    // One flipped bit spoils the archive while the name stays readable.
    archive[archive.find("first") + 8] ^= 1;
    _served.Write("first.bin", archive);
    EXPECT_THAT(StartAndAgree(), HasSubstr("[8]"));
    EXPECT_EQ(Installed("first"), nullptr);

    // The list still promises 25 bytes, but the archive now unpacks to 1,048,576.
    _served.Write("first.bin", AsText(Zip::Write({{"first", Bytes::Filled(1 << 20)}})));
    EXPECT_THAT(StartAndAgree(), HasSubstr("[8]")) << "it is larger than its list says";
    EXPECT_EQ(Installed("first"), nullptr);

    // The entry's name points above the writable folder, and it must be refused with an error that
    // names it.
    _served.Write("first.bin", AsText(Zip::Write({{"../outside", ToBytes("x")}})));
    ExpectError("../outside");
    EXPECT_THAT(StartAndAgree(), HasSubstr("[8]"));

    // Random bytes hardly shrink when packed, so the archive itself is far larger than the 100,000
    // bytes given to the disk.
    Serve({{"first", std::string(AsText(SecureRandomBytes(200'000)))}});
    const FullDisk disk(100'000);
    EXPECT_THAT(StartAndAgree(), HasSubstr("[7]"));
    EXPECT_EQ(Installed("first"), nullptr);
}

TEST_F(ContentDownload, ADiskThatTakesNothingKeepsOutNobodyWhoHasAll) {
    // A plain file takes the place of the folder, so nothing can be written. As the list is empty,
    // nothing needs to be, and the title must still come.
    Files::WriteText(Folders::GetUser() + "/files", "in the way of the writable folder");
    Serve({});
    for (int table = 0; table < 3; ++table) ExpectError("files cannot be made"); // the copies of the texts
    Start();
    EXPECT_EQ(Outcome(), "title");
}

TEST_F(ContentDownload, AnOutdatedFileThatCannotBeDeletedIsAnError) {
    // Not even the superuser can delete a file there.
    Files::MakeFolder(Folders::GetWritable());
    // Through the link, "locked/status" is a file that exists but does not match the list. The
    // screen therefore has to remove it first, and that fails.
    std::filesystem::create_directory_symlink("/proc/self", Files::Join(Folders::GetWritable(), "locked").Str());
    Serve({{"locked/status", "new"}});
    EXPECT_THAT(StartAndAgree(), HasSubstr("[7]"));
}

TEST_F(ContentDownload, WaitsWhenTheServerDoesNotLetThisClientIn) {
    for (const char* settings : {R"({"latest_version": 44})", R"({"service_maintenance": "Back soon"})"}) {
        Start(settings);
        // A second gives the screen time to fetch the list if it wrongly went on.
        StepSeconds(1);
        EXPECT_EQ(Fetches("assets.json"), 0u) << settings;
    }
}
