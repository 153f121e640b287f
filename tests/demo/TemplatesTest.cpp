#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/files/Resources.h"
#include "engine/math/Random.h"
#include "engine/object/Enum.h"
#include "engine/text/Strings.h"
#include "game/core/TextManager.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"

namespace {

using enum TextManager::Language;

class EveryScreen : public testing::TestWithParam<std::string> {};

/// The parameter is a share of the templates, so that they are opened side by side.
class EveryOtherTemplate : public testing::TestWithParam<int> {};
constexpr int Shares = 8;

} // namespace

TEST_P(EveryScreen, OpensWithTextsThatFit) {
    for (const TextManager::Language language : {CN, KO, EN}) {
        SCOPED_TRACE(EnumName(language));
        Engine::Shutdown();
        TextManager::ChangeLanguage(language, false);
        const Ref<Data_User> user = LogInOffline();
        ScreenStage stage;
        OpenScreen(GetParam(), ScreenSample::For(GetParam(), user));
        StepSeconds(1);
        ExpectTextsFit();
        if (language == EN) TakePicture("screens/" + GetParam());
    }
}

TEST_P(EveryScreen, LeavesNothingBehind) {
    const Ref<Data_User> user = LogInOffline();
    ScreenStage stage;
    const List<ScreenMessage> arguments = ScreenSample::For(GetParam(), user);
    const auto openAndClose = [&](int times) {
        while (times-- > 0) {
            Random::Seed(1); // what is drawn by chance is loaded, and kept
            OpenPopup(GetParam(), arguments);
            StepSeconds(0.5f);
            CloseScreen();
            Send(MessageID::Call_Popup_HideAllPopup);
            StepSeconds(0.5f);
        }
        StepSeconds(10); // for toasts and whatever else ends by itself
        return CountObjects();
    };
    const int objects = openAndClose(1);
    EXPECT_LE(openAndClose(19), objects);
}

INSTANTIATE_TEST_SUITE_P(Templates, EveryScreen, testing::ValuesIn(ScreenNames()),
                         [](const auto& test) { return Strings::Replace(test.param, " ", "_").Str(); });

TEST_P(EveryOtherTemplate, OpensOnItsOwnForTheDemoPlayer) {
    const std::vector<std::string> screens = ScreenNames();
    const List<String> paths = Resources::FindAll("", {".template.json"}).FindAll([&](const String& path) {
        return std::ranges::none_of(screens, [&](const std::string& screen) { return path == "UI/" + screen; });
    });
    ASSERT_GE(paths.Count(), Shares);
    for (int index = GetParam(); index < paths.Count(); index += Shares) {
        SCOPED_TRACE(paths[index]);
        LogInOffline();
        MessageManager::SendMessage(MessageID::Call_Info_UserData); // comes before whatever the template posts
        ShowTemplate(paths[index]);
        Send(MessageID::Event_UI_Show, String(WindowUIName::Lobby));
        StepFrames(2);
        Engine::Shutdown();
    }
}

INSTANTIATE_TEST_SUITE_P(Templates, EveryOtherTemplate, testing::Range(0, Shares));
