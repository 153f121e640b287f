#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/files/Resources.h"
#include "engine/object/Enum.h"
#include "engine/text/Strings.h"
#include "game/core/TextManager.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"

namespace {

using enum TextManager::Language;

/// The menu is part of its scene, and never pushed.
std::vector<std::string> ScreenNames() {
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(SOURCE_FOLDER "/demo/content/resources/UI")) {
        const std::string name = file.path().stem().stem();
        if (name.starts_with("UI") && file.path().stem().extension() == ".template" && name != "UIMegaMenu")
            names.push_back(name);
    }
    std::ranges::sort(names);
    return names;
}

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
