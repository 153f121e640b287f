/*
 * Gives the touring tests their common steps: entering the lobby in English, waiting for a web
 * page, and taking numbered pictures on several screen sizes.
 */
#include "tests/tour/Tour.h"

#include "engine/draw/Display.h"
#include "engine/web/WebView.h"
#include "game/core/TextManager.h"

void Tour::EnterLobby() {
    _game.PlayToLobby();
    TextManager::ChangeLanguage(TextManager::Language::EN, true);
    StepFrames(2);
}

void Tour::WaitForPage() {
    WaitFor("ImageRect");
    const auto page = FindActive("ImageRect")->GetComponent<WebView>();
    ASSERT_TRUE(StepWhileWaiting([&] { return !page->IsLoading(); }));
    EXPECT_FALSE(page->HasFailed());
}

Picture Tour::Look(std::string_view name) {
    SCOPED_TRACE(name);
    ExpectTextsFit();
    const char* road = testing::UnitTest::GetInstance()->current_test_info()->name();
    // The counter is raised before it is printed, so a road's first picture begins with 01.
    return TakePicture(fmt::format("tour/{}/{:02}-{}", road, ++_pictures, name));
}

void Tour::LookOnOtherScreens(std::string_view name) {
    for (const auto& [device, width, height] : {std::tuple("tablet", 1024, 768), {"wide-phone", 1560, 720}}) {
        Display::SetNativeSize(width, height);
        StepFrames(2);
        Look(fmt::format("{}-on-a-{}", name, device));
    }
    // Later taps and pictures of the same test count on the usual size being back.
    Display::SetNativeSize(1280, 720);
    StepFrames(2);
}
