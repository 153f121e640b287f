#include "game/content/WebImageController.h"

#include <gmock/gmock.h>

#include "engine/draw/Texture.h"
#include "engine/files/Folders.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/messages/Msg_WebImage.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/TempFolder.h"

using testing::ElementsAre;

namespace {

/// Pictures are told apart by their widths.
class WebImages : public testing::Test {
protected:
    WebImages() { GameObject::Create("Images")->AddComponent<WebImageController>(); }

    String UrlOf(const std::string& name) const { return "file://" + (web.GetPath() / name).string(); }
    static String Stored(const String& name) { return Files::Join(Folders::GetWritable(), name); }

    String Publish(const std::string& name, int width) const {
        Bitmap(width, 2, Color::White).SavePng(web.GetPath() / name);
        return UrlOf(name);
    }

    static void Ask(const String& url, const Callback<void(const Ref<Texture>&)>& callback) {
        const auto request = New<Msg_WebImage>();
        request->URL = url;
        request->CallBack = callback;
        MessageManager::SendMessageImmediate(MessageID::Request_Web_Image, request);
    }

    void Ask(const String& url) {
        Ask(url, {nullptr, [this](const Ref<Texture>& texture) { widths.push_back(texture->GetWidth()); }});
    }

    // Counts answers that reached the recording callback; a request with no callback or with a
    // throwing one adds nothing.
    bool Await(size_t count) const {
        return StepWhileWaiting([&] { return widths.size() >= count; });
    }

    TempFolder web;
    std::vector<int> widths;
};

} // namespace

TEST_F(WebImages, DownloadsComeInOrderAndStoredPicturesAtOnce) {
    // Asked for first, so it is stored by the time the two later downloads have answered, even
    // though nobody is told.
    Ask(Publish("quiet.png", 9), nullptr);
    Ask(Publish("a.png", 3));
    Ask(Publish("b", 4));
    ASSERT_TRUE(Await(2));
    EXPECT_EQ(Files::ReadText(Stored("a.png")), Files::ReadText((web.GetPath() / "a.png").string()));

    Ask(Publish("c.png", 5));
    // Stored pictures are found by the last part of the address: this one yields the old width 3,
    // not 6, and "gone/b" yields 4 although nothing was published there. Only "c.png" needs a
    // download, so it is answered last despite being asked first.
    Ask(Publish("elsewhere/a.png", 6));
    Ask(UrlOf("gone/b"));
    Ask("quiet.png");
    EXPECT_THAT(widths, ElementsAre(3, 4, 3, 4, 9));
    EXPECT_TRUE(Await(6));
}

TEST_F(WebImages, AFailureLeavesNoFileAndHoldsUpNobody) {
    web.Write("page.png", "<html>");
    for (const char* reason : {"missing.png", "no picture", "out of paint", "out of paint"}) ExpectError(reason);
    const Callback<void(const Ref<Texture>&)> failing(nullptr, [](auto&) { throw Error("out of paint"); });
    Ask(UrlOf("missing.png"));
    Ask(UrlOf("page.png"));
    Ask(Publish("a.png", 3), failing);
    Ask(Publish("b.png", 4));
    ASSERT_TRUE(Await(1));
    // The picture is stored by now, so the callback throws a second time on the direct path, which
    // is why its error is expected twice.
    Ask(UrlOf("a.png"), failing);
    EXPECT_THAT(Files::ListFiles(Folders::GetWritable()), ElementsAre(Stored("a.png"), Stored("b.png")));

    // The same address failed before; the 5 shows that the failure was not remembered.
    Ask(Publish("missing.png", 5));
    ASSERT_TRUE(Await(2));
    EXPECT_THAT(widths, ElementsAre(4, 5));
}

TEST_F(WebImages, ADamagedFileIsFetchedAgain) {
    const String url = Publish("a.png", 3);
    Files::WriteBytes(Stored("a.png"), ToBytes(ReadWholeFile(web.GetPath() / "a.png").substr(0, 40)));
    Ask(url);
    ASSERT_TRUE(Await(1));
    // No frame passes before the check, so the second 3 can only come from a stored file that has
    // been repaired.
    Ask(url);
    EXPECT_THAT(widths, ElementsAre(3, 3));
}

TEST_F(WebImages, AnAddressCannotNameAFileOfTheClientOrLeaveTheFolder) {
    const std::vector<std::string> own = {"temp.bin", "LOG0.log", "assets.json", "audio", "intro.mp4"};
    for (const std::string& name : own) {
        Files::WriteText(Stored(name), "mine");
        Ask(Publish(name, 3));
    }
    ASSERT_TRUE(Await(own.size()));
    for (const std::string& name : own) EXPECT_EQ(Files::ReadText(Stored(name)), "mine") << name;

    for (const char* url : {"http://host/..", "http://host/.", "http://host/..\\..\\a.png"}) {
        const auto request = New<WebImageController::RequestInfo>();
        request->SetURL(url);
        // A path ending in "/." normalises to the folder plus a slash, whose parent is the folder
        // itself. It would pass this check, so the next one also rules out a path that is a
        // folder.
        EXPECT_EQ(Files::ToNative(request->SavePath()).lexically_normal().parent_path(),
                  Files::ToNative(Folders::GetWritable()));
        EXPECT_FALSE(Files::FolderExists(request->SavePath())) << url;
    }
}
